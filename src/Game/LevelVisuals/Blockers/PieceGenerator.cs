using Starveil.Economy;

namespace Starveil.LevelVisuals;

/// <summary>How pieces fly that a generator throws onto the board. Add this to the generator's visual.</summary>
public sealed class PieceGenerator : Component
{
    public AnimatedCoinsController.PathProperties m_PathProperties { get; init; } = new(AnimatedCoinsController.PathProperties.CoinPathType.HERMITE)
    {
        m_UseLocalSpace = true,
        m_CoinEase = Ease.IN_OUT_SINE,
        m_OriginVelocityMagnitude = 6,
        m_GoalVelocityMagnitude = 6,
        m_OriginVelocityAngleOffset = 35,
        m_OriginVelocityAngleRandomness = 20,
    };

    /// <summary>Seconds between two pieces.</summary>
    public float m_GenerationDelay { get; init; } = 0.05f;

    /// <summary>Seconds in which a piece grows to its size.</summary>
    public float m_ScaleDuration { get; init; } = 0.2f;
}
