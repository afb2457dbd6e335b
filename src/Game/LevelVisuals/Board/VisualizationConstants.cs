namespace Starveil.LevelVisuals;

/// <summary>Settings for the animations of the board. Times are in seconds, lengths in cells, angles in degrees.</summary>
public sealed partial class VisualizationConstants
{
    public float m_SwitchAnimationOvershoot { get; init; }

    /// <summary>Used for every switch, refused or not.</summary>
    public Ease m_NotSwitchableAnimationEase { get; init; } = Ease.IN_OUT_QUAD;

    public float m_NotSwitchableAnimationOvershoot { get; init; }

    /// <summary>The time in which the two pieces of a refused switch swap which one is in front.</summary>
    public float m_NotSwitchableBounceDuration { get; init; } = 0.03f;

    /// <summary>How far one switching piece moves forwards and the other one back, so that they can pass each other.</summary>
    public float m_NotSwitchableBounceHeight { get; init; } = 0.5f;

    public Ease m_ShuffleAnimationEase { get; init; } = Ease.IN_OUT_BACK;
    public float m_ShuffleAnimationDuration { get; init; } = 0.6f;
    public float m_ShuffleAnimationOvershoot { get; init; } = 1;

    /// <summary>A short pause before the game continues.</summary>
    public float m_ShuffleAnimationPostDuration { get; init; } = 0.2f;

    public Ease m_BoosterCreationAnimationEase { get; init; } = Ease.IN_BACK;
    public float m_BoosterCreationAnimationOvershoot { get; init; } = 1;

    public float m_GoToObjectiveAnimationDuration { get; init; } = 1.1f;
    public AnimationCurve m_GoToObjectiveAnimationMoveCurveX { get; init; } = AnimationCurve.Through((0, 0), (0.5f, 0.3f), (1, 1));
    public AnimationCurve m_GoToObjectiveAnimationMoveCurveY { get; init; } = AnimationCurve.Through((0, 0), (0.2f, -0.03f), (1, 1));

    /// <summary>The delay between pieces that leave one after another.</summary>
    public float m_GoToObjectiveChainDelay { get; init; } = 0.045f;

    /// <summary>The flight time of the trail from a new booster to the golden booster gauge.</summary>
    public float m_AbsorbUpgradeTrailTime { get; init; } = 0.5f;

    public float m_HitWallAnimationDuration { get; init; } = 0.12f;
    public AnimationCurve m_HitWallAnimationMoveCurve { get; init; } = AnimationCurve.Through((0, 0), (0.4f, 1), (1, 0));
    public float m_HitWallAnimationMoveAmplitude { get; init; } = 0.14f;
    public AnimationCurve m_HitWallAnimationScaleCurve { get; init; } = AnimationCurve.Through((0, 0), (0.3f, 1), (1, 0));
    public float m_HitWallAnimationScaleAmplitude { get; init; } = 0.85f;

    /// <summary>The progress of a drone over its flight. It accelerates and arrives a little before the end, when the board strikes.</summary>
    public AnimationCurve m_DroneMovementCurve { get; init; } = AnimationCurve.Through((0, 0), (0.2f, 0.1f), (0.5f, 0.5f), (0.86f, 1), (1, 1));

    public float m_SmallShakeDuration { get; init; } = 0.15f;
    public float m_SmallShakeStrength { get; init; } = 0.1f;
    public int m_SmallShakeVibrato { get; init; } = 20;
    public float m_BigShakeDuration { get; init; } = 0.25f;
    public float m_BigShakeStrength { get; init; } = 0.2f;
    public int m_BigShakeVibrato { get; init; } = 20;
    public float m_ShakeRandomness { get; init; } = 90;
    public bool m_ShakeFadeOut { get; init; } = true;
    public ShakeMode m_ShakeRandomnessMode { get; init; } = ShakeMode.FULL;

    /// <summary>The points that one match adds to the score for praise.</summary>
    public int m_MatchValue { get; init; } = 1;
}
