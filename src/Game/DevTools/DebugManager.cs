namespace Starveil.DevTools;

/// <summary>Switches for those who make the game.</summary>
public static class DebugManager
{
    /// <summary>Levels play without their particles.</summary>
    public static bool m_DisableGameplayVFX { get; set; }
}
