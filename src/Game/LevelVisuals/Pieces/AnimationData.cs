using SkiaSharp;
using Starveil.Audio;

namespace Starveil.LevelVisuals;

/// <summary>What a visual plays at a moment.</summary>
public sealed record AnimationData
{
    public Clip? m_Animation { get; init; }

    /// <summary>Starts with the clip.</summary>
    public EffectStyle? m_OnStart { get; init; }

    /// <summary>Starts when the clip calls for it.</summary>
    public EffectStyle? m_OnEventTriggered { get; init; }

    /// <summary>What the piece itself says. Hits without one have the sound of the piece.</summary>
    public SoundClip? m_AudioClip { get; init; }

    /// <summary>What versions from 1 on play instead.</summary>
    public IReadOnlyList<OptionalAnimationData> m_OptionalAnimations { get; init; } = [];
}

/// <summary>What golden boosters play in place of the clip and its first effect.</summary>
public sealed record OptionalAnimationData(Clip? m_Animation, EffectStyle? m_OnStart = null);

/// <summary>What happens when a piece loses one point of its value, and how it looks from then on: the end of the clip.</summary>
/// <param name="m_AudioClip">Heard in place of the other sounds of a hit.</param>
/// <param name="m_DisableObjects">Chunks that fall off, by their pictures.</param>
public sealed record BreakValueData(Clip? m_Animation, EffectStyle? m_OnStart = null, SoundClip? m_AudioClip = null, params Sprite[] m_DisableObjects)
{
    /// <summary>Colours the chunks.</summary>
    public SKColor m_Tint { get; init; } = SKColors.White;
}
