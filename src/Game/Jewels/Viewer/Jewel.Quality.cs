using Starveil.DevTools;
using Starveil.Menus;
using DebugCommand = Starveil.DevTools.DebugManager.DebugCommand;

namespace Starveil.Jewels;

/// <summary>
/// The quality with which a jewel is drawn while it moves. <see cref="PerformanceManager"/> measures what the device can do and scales the 3D world
/// accordingly; the jewel derives its quality level from that scale. At rest it always looks its best.
/// </summary>
public sealed partial class Jewel
{
    // From this target frame rate on, moving jewels are drawn with smooth edges.
    private const int SmoothFrameRate = 41;

    /// <summary>The levels of quality. Each one leaves out one more effect.</summary>
    public enum CompatibilityMode { ALL = 0, NO_ANTIALIASING = 1, NO_REFLECTION = 2, NO_BLOOM = 3, UNDEFINED = 4 }

    /// <summary>How a moving jewel is drawn.</summary>
    /// <param name="IsSmooth">Whether its edges are anti-aliased.</param>
    /// <param name="IsMirrored">Whether its reflection in the floor moves along. Otherwise the reflection stays as it was at rest.</param>
    /// <param name="Blooms">Whether very bright spots glow.</param>
    /// <param name="Scale">Texture pixels for each screen pixel, in one direction.</param>
    public readonly record struct Rendering(bool IsSmooth, bool IsMirrored, bool Blooms, float Scale);

    /// <summary>A level that developers have chosen; UNDEFINED while the device decides.</summary>
    public CompatibilityMode m_CompatibiliotyOverride { get; private set; } = CompatibilityMode.UNDEFINED;

    internal Rendering m_Rendering { get; set; } = new(IsSmooth: true, IsMirrored: true, Blooms: true, Scale: 1);

    private void SubscribeToResolutionScale()
    {
        if (PerformanceManager.Instance is not { } performance) return;
        performance.OnResolutionScaleChanged += ApplyResolutionScale;
        ApplyResolutionScale(performance.CurrentResolutionScale);
    }

    private void UnsubscribeFromResolutionScale()
    {
        if (PerformanceManager.Instance is { } performance) performance.OnResolutionScaleChanged -= ApplyResolutionScale;
    }

    /// <summary>Chooses the level of quality that fits the scale of the 3D world. A scale of 1 is the finest.</summary>
    public void ApplyResolutionScale(float scale)
    {
        // While a step is made, the jewel is drawn elsewhere, with settings of its own.
        if (m_IsInAnimation || GameMenusManager.Instance == null) return;
        var (level, fineness) = scale switch
        {
            > 0.95f => (CompatibilityMode.ALL, 1f),
            > 0.9f => (CompatibilityMode.NO_ANTIALIASING, 0.9f),
            > 0.85f => (CompatibilityMode.NO_REFLECTION, 0.8f),
            _ => (CompatibilityMode.NO_BLOOM, 0.75f),
        };
        SetJewelSetting(level, isOverride: false);
        DebugManager.ChangeJewelRenderScale(fineness);
    }

    /// <summary>Sets the level of quality.</summary>
    /// <param name="isOverride">Whether the level stays until UNDEFINED is set, whatever the device can do.</param>
    public void SetJewelSetting(CompatibilityMode level, bool isOverride)
    {
        if (isOverride) m_CompatibiliotyOverride = level;
        else if (m_CompatibiliotyOverride != CompatibilityMode.UNDEFINED) return;
        if (level == CompatibilityMode.UNDEFINED) return;
        var rate = PerformanceManager.Instance?.GetCurrentTargetFramerate() ?? SmoothFrameRate;
        m_Rendering = m_Rendering with
        {
            IsSmooth = level == CompatibilityMode.ALL && rate >= SmoothFrameRate,
            IsMirrored = level <= CompatibilityMode.NO_ANTIALIASING && DebugManager.GetFlagState(DebugCommand.REFLECTION_ENABLE),
            Blooms = level <= CompatibilityMode.NO_REFLECTION && DebugManager.GetFlagState(DebugCommand.BLOOM),
        };
    }
}
