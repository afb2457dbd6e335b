using Starveil.Jewels;
using Starveil.Menus;

namespace Starveil.DevTools;

/// <summary>Switches for how the jewel in the viewer is drawn.</summary>
public static partial class DebugManager
{
    private const float CoarsestJewel = 0.1f;

    private static Jewel? ViewedJewel => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel();

    /// <summary>Whether the floor follows a moving jewel.</summary>
    public static void SwitchPlanarReflection(bool on)
    {
        if (ViewedJewel is { } jewel) jewel.m_Rendering = jewel.m_Rendering with { IsMirrored = on };
    }

    /// <summary>How many pixels a moving jewel is drawn with for every pixel that is shown.</summary>
    public static void ChangeJewelRenderScale(float scale)
    {
        if (ViewedJewel is { } jewel) jewel.m_Rendering = jewel.m_Rendering with { Scale = Math.Clamp(scale, CoarsestJewel, 1) };
    }
}
