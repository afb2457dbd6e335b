using Starveil.Content;
using Starveil.Net;

namespace Starveil.App;

/// <summary>
/// Short ways to what every screen needs. Pointer and keys are asked at <see cref="World.Input"/>; routines that wait for other routines
/// simply yield them.
/// </summary>
public static partial class GameUtils
{
    /// <summary>Set on the device once the player has followed <see cref="ShouldSuggestSaveProgress"/>.</summary>
    public const string SAVE_PROGRESS_CLICKED_KEY = "SaveProgressClicked";

    /// <summary>A build for players and not for those who make the game.</summary>
    public static bool IsProductionBuild =>
#if DEBUG
        false;
#else
        true;
#endif

    /// <summary>The player has accepted the licence agreement, this one or an earlier one.</summary>
    public static bool IsLicenceAccepted => PersistentManagers.Instance.Preferences.Has(DeviceIdentity.UniqueId);

#nullable disable annotations // Null before the start and after the end. Whoever runs in between need not ask.
    public static OrrinDataManager DataManager => PersistentManagers.Instance?.m_OrrinDataManager;
    public static GameLogicManager GameLogic => DataManager?.m_GameLogicManager;

    /// <summary>Null until a player is loaded, too.</summary>
    public static PlayerData PlayerData => GameLogic?.m_PlayerData;

    public static PlayerLocalState PlayerLocalState => GameLogic?.m_PlayerLocalState;
    public static Profile GetProfile() => PlayerData == null ? null : GameLogic.GetProfile();
#nullable restore annotations

    /// <summary>The player's id in the cloud; <see cref="PlayerData.LOCAL_ID"/> when nobody is signed in.</summary>
    public static string GetUserId() => PersistentManagers.Instance?.m_CloudManager.GetUserID() ?? PlayerData.LOCAL_ID;

    /// <summary>The version of the program, such as 1.4.2, and behind it the player's test group if they are in one.</summary>
    public static string GetVersionString(bool withGroup)
    {
        var version = typeof(GameUtils).Assembly.GetName().Version!.ToString(3);
        return withGroup && PlayerData is { abSelection: not Global.ABTestingIDs.DEFAULT } player ? $"{version}.{(int)player.abSelection}" : version;
    }

    /// <summary>The player has come far and could still lose it all with the device.</summary>
    public static bool ShouldSuggestSaveProgress() =>
        !PlayerLocalState.HasVelkId()
        && PlayerData.m_Level >= Global.SHOW_SAVE_MY_PROGRESS_DOT_LEVEL
        && PersistentManagers.Instance.Preferences.GetInt(SAVE_PROGRESS_CLICKED_KEY) == 0;

    /// <summary>How hard the next level is, and whether it is a bonus level.</summary>
    public static (Level.DIFFICULTY Difficulty, bool IsBonus) GetNextLevelDifficulty()
    {
        if (GameLogic?.GetNextLevels() is not { inEndlessLoop: false } next) return (Level.DIFFICULTY.NORMAL, false);
        return GameLogic.GetLevel(next.playerLevel) is { } level ? (level.d, level.isB) : (Level.DIFFICULTY.NORMAL, false);
    }

    /// <summary>Takes the player's input away, or gives it back. What was blocked hard, only a hard call gives back.</summary>
    public static void BlockInput(bool block, bool hard = false)
    {
        // Whoever gives it back while cleaning up may be the last one in the program.
        if (PersistentManagers.Instance?.m_InputManager is not { } input) return;
        if (hard) input.HardBlockInput(block);
        else if (block) input.DisableInput();
        else input.EnableInput();
    }

    public static bool IsInputDisabled() => !PersistentManagers.Instance.m_InputManager.IsInputEnabled();

    /// <summary>Two things that belong together in a list that a designer fills.</summary>
    public readonly record struct Pair<T1, T2>(T1 first, T2 second);
}
