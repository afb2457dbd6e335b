using Starveil.Jewels;
using Starveil.Menus;

namespace Starveil.DevTools;

/// <summary>Switches for how the jewel in the viewer is drawn.</summary>
public static partial class DebugManager
{
    private const float CoarsestJewel = 0.1f;

    /// <summary>How many reflections are followed within a gem at most. Reduce it to see what they cost.</summary>
    public static int MaxReflexes { get; set; } = 5;

    private static Jewel? ViewedJewel => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel();

    /// <summary>
    /// Switches <see cref="DebugCommand.BLOOM"/> or <see cref="DebugCommand.REFLECTION_ENABLE"/> off to see what it costs, or on again. This device
    /// remembers the choice. If the device is too slow for the effect, it is off anyway.
    /// </summary>
    public static void SetButtonState(DebugCommand command, bool state)
    {
        PersistentManagers.Instance.Preferences.Set($"{command}", state ? 1 : 0);
        if (PerformanceManager.Instance is { } performance) ViewedJewel?.ApplyResolutionScale(performance.CurrentResolutionScale);
    }

    /// <summary>True unless the effect has been switched off.</summary>
    public static bool GetFlagState(DebugCommand command) => PersistentManagers.Instance.Preferences.GetInt($"{command}", otherwise: 1) == 1;

    /// <summary>Sets the resolution of a moving jewel, as a fraction of that of the screen.</summary>
    public static void ChangeJewelRenderScale(float scale)
    {
        if (ViewedJewel is { } jewel) jewel.m_Rendering = jewel.m_Rendering with { Scale = Math.Clamp(scale, CoarsestJewel, 1) };
    }
}
