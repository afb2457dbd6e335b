using Starveil.DevTools;
using Starveil.Menus;
using DebugCommand = Starveil.DevTools.DebugManager.DebugCommand;

namespace Starveil.Jewels;

/// <summary>
/// How finely a jewel is drawn while it moves: as the device can bear it. <see cref="PerformanceManager"/> measures that and says how finely the 3D
/// world is to be drawn; the jewel makes a level of quality out of it. At rest it always looks its best.
/// </summary>
public sealed partial class Jewel
{
    // From so many frames a second on there is time for smooth edges in a moving picture.
    private const int SmoothFrameRate = 41;

    /// <summary>From all that there is to less and less.</summary>
    public enum CompatibilityMode { ALL = 0, NO_ANTIALIASING = 1, NO_REFLECTION = 2, NO_BLOOM = 3, UNDEFINED = 4 }

    /// <summary>What is drawn of a moving jewel.</summary>
    /// <param name="IsSmooth">Its edges.</param>
    /// <param name="IsMirrored">The floor follows it. Otherwise it shows what it showed at rest.</param>
    /// <param name="Blooms">What is very bright shines into its surroundings.</param>
    /// <param name="Scale">Pixels for every pixel that is shown.</param>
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

    /// <summary>Follows the scale of the 3D world, from 1 for the finest.</summary>
    public void ApplyResolutionScale(float scale)
    {
        // While a step is made, everything is drawn elsewhere.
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

    /// <summary>Chooses a level.</summary>
    /// <param name="isOverride">It stays whatever the device can do, until UNDEFINED is chosen.</param>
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
