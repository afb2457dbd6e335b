using System.Text.Json;
using Starveil.Net;

namespace Starveil.DevTools;

/// <summary>Tools for developers.</summary>
public static partial class DebugManager
{
    /// <summary>The commands of the panel in development builds. The game uses some of them, too.</summary>
    public enum DebugCommand
    {
        FPS = 1,
        BLOOM = 3,
        JEWEL_ROTATION = 5,
        WIN_LEVEL = 7,
        RESET_PLAYER = 8,
        ADD_DIAMOND = 9,
        UNLOCK_ALL_JEWELS = 10,
        TRIGGER_COINS = 11,
        LOSE_LEVEL = 13,
        ADD_COINS = 14,
        REFLEXES = 15,
        REFLECTION_ENABLE = 16,
        ADD_LEVEL = 17,
        DECREASE_LEVEL = 18,
        JEWELS_RENDER_SCALE = 19,
        SET_LEVEL = 20,
        SAVE_REPLAY = 21,
        START_REPLAY = 22,
        RESET_PLAYER_FTUE = 23,
        FINISH_CURRENT_JEWEL = 24,
        SET_STEP = 25,
        WELCOME_BACK = 26,
        CARD_MINIGAME = 28,
        SKIP_TUTORIALS = 29,
        LOGOUT = 30,
        FULL_RESET = 31,
        TRIGGER_TUTORIAL = 32,
        SET_JEWEL = 33,
        ADD_BP_PROGRESS = 34,
        ADD_LIKES = 35,
        GC_COLLECT = 36,
        RESOURCES_UNLOAD = 37,
        CLEAR_POOLS = 38,
        AUTO_PLAY = 39,
        SET_FPS = 40,
        LEVEL_EDITOR = 41,
        SET_DIFFICULTY = 42,
        DISABLE_VFX = 43,
        ONLINE_STATE = 44,
        ADD_WEALTH = 45,
        DISABLE_JEWEL_THINGS = 46,
        ROTATE_DOWNGRADE = 48,
        ADD_COMPLETED_JEWEL = 49,
    }

    /// <summary>Whether levels are played without their particles.</summary>
    public static bool m_DisableGameplayVFX { get; set; }

    /// <summary>Adds the panel in a development build. Other builds have none.</summary>
    public static void Start(SceneObject owner) => AddPanel(owner);

    /// <summary>Sends a replay of the running level to the server. If that is not possible, the replay is added to the crash report.</summary>
    /// <param name="onSaved">Gets the id of the replay on the server.</param>
    public static void SaveReplay(Action<string>? onSaved = null)
    {
        if (GameUtils.GameLogic?.GetReplayData() is not { } replay) return;
        PersistentManagers.Instance.StartRoutine(PlayerApi.UploadReplay(replay, (_, id, _) =>
        {
            Log.Info($"ReplayID: {id}", toCrashReport: true);
            if (id.Length > 0) onSaved?.Invoke(id);
            else CrashReport.Add(JsonSerializer.Serialize(replay, GameLogicManager.GetCachedSerializer()));
        }));
    }

    static partial void AddPanel(SceneObject owner);
}
