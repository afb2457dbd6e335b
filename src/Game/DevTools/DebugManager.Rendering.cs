using Starveil.Jewels;
using Starveil.Menus;

namespace Starveil.DevTools;

/// <summary>Switches for how the jewel in the viewer is drawn.</summary>
public static partial class DebugManager
{
    private const float CoarsestJewel = 0.1f;

    /// <summary>How often light is followed within a gem at most. Fewer show what that costs.</summary>
    public static int MaxReflexes { get; set; } = 5;

    private static Jewel? ViewedJewel => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel();

    /// <summary>
    /// Turns <see cref="DebugCommand.BLOOM"/> or <see cref="DebugCommand.REFLECTION_ENABLE"/> off to see what it costs, or on again.
    /// It stays like that on this device; on one that is too slow for it, it is off anyway.
    /// </summary>
    public static void SetButtonState(DebugCommand command, bool state)
    {
        PersistentManagers.Instance.Preferences.Set($"{command}", state ? 1 : 0);
        if (PerformanceManager.Instance is { } performance) ViewedJewel?.ApplyResolutionScale(performance.CurrentResolutionScale);
    }

    /// <summary>On, unless somebody has switched it off.</summary>
    public static bool GetFlagState(DebugCommand command) => PersistentManagers.Instance.Preferences.GetInt($"{command}", otherwise: 1) == 1;

    /// <summary>How many pixels a moving jewel is drawn with for every pixel that is shown.</summary>
    public static void ChangeJewelRenderScale(float scale)
    {
        if (ViewedJewel is { } jewel) jewel.m_Rendering = jewel.m_Rendering with { Scale = Math.Clamp(scale, CoarsestJewel, 1) };
    }
}
