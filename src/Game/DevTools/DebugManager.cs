using System.Text.Json;

namespace Starveil.DevTools;

/// <summary>Switches for those who make the game.</summary>
public static partial class DebugManager
{
    /// <summary>Levels play without their particles.</summary>
    public static bool m_DisableGameplayVFX { get; set; }

    /// <summary>Keeps what it takes to play the running level again to the same end, for a report of what went wrong in it.</summary>
    public static void SaveReplay()
    {
        if (GameUtils.GameLogic?.GetReplayData() is { } replay) CrashReport.Add(JsonSerializer.Serialize(replay, GameLogicManager.GetCachedSerializer()));
    }
}
