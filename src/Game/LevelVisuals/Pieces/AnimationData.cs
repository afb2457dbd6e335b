using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>What a visual plays for one trigger.</summary>
public sealed record AnimationData
{
    public Clip? m_Animation { get; init; }

    /// <summary>Starts with the clip.</summary>
    public EffectStyle? m_OnStart { get; init; }

    /// <summary>Starts when the clip calls for it.</summary>
    public EffectStyle? m_OnEventTriggered { get; init; }

    /// <summary>The sound of this trigger. A hit without one uses the hit sound of the piece.</summary>
    public SoundClip? m_AudioClip { get; init; }

    /// <summary>What animation versions from 1 on play instead.</summary>
    public IReadOnlyList<OptionalAnimationData> m_OptionalAnimations { get; init; } = [];
}

/// <summary>What golden boosters play in place of the clip and its first effect.</summary>
public sealed record OptionalAnimationData(Clip? m_Animation, EffectStyle? m_OnStart = null);

/// <summary>What a piece plays when it loses one point of its value. The end of the clip is how the piece looks from then on.</summary>
/// <param name="m_AudioClip">Heard in place of the other sounds of a hit.</param>
/// <param name="m_DisableObjects">The sprites of the chunks that fall off.</param>
public sealed record BreakValueData(Clip? m_Animation, EffectStyle? m_OnStart = null, SoundClip? m_AudioClip = null, params Sprite[] m_DisableObjects)
{
    /// <summary>Colours the chunks.</summary>
    public SKColor m_Tint { get; init; } = SKColors.White;
}
