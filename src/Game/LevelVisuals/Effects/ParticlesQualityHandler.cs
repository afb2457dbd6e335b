namespace Starveil.LevelVisuals;

/// <summary>
/// Leaves out parts of a <see cref="ParticleEffect"/> when the picture would become too slow: while the resolution is lowered, while a level
/// ends, and while many effects play at once.
/// </summary>
public sealed class ParticlesQualityHandler : Component
{
    /// <summary>How much is left, in percent. Parts that name a level go when the quality falls to it.</summary>
    public enum ParticleQualityLevel { DISABLED = -1, LOWEST = 85, LOW = 90, MID = 95 }

    /// <summary>What one play counts in the budget of the level.</summary>
    public int m_ParticleCost { get; init; } = 1;

    public void Play(float resolutionScale) => throw new NotImplementedException();
}
