using Starveil.Content;
using Starveil.Net;

namespace Starveil.App;

/// <summary>
/// Shortcuts to what every screen needs. For pointer and keys, see <see cref="World.Input"/>. To wait for another routine, simply yield it.
/// </summary>
public static partial class GameUtils
{
    /// <summary>Set on the device once the player has followed <see cref="ShouldSuggestSaveProgress"/>.</summary>
    public const string SAVE_PROGRESS_CLICKED_KEY = "SaveProgressClicked";

    /// <summary>Whether this build is for players, not for developers.</summary>
    public static bool IsProductionBuild =>
#if DEBUG
        false;
#else
        true;
#endif

    /// <summary>Whether the player has accepted a licence agreement, the current one or an earlier one.</summary>
    public static bool IsLicenceAccepted => PersistentManagers.Instance.Preferences.Has(DeviceIdentity.UniqueId);

#nullable disable annotations // Null before the start and after the end. Code that runs in between need not check.
    public static OrrinDataManager DataManager => PersistentManagers.Instance?.m_OrrinDataManager;
    public static GameLogicManager GameLogic => DataManager?.m_GameLogicManager;

    /// <summary>Also null until a player is loaded.</summary>
    public static PlayerData PlayerData => GameLogic?.m_PlayerData;

    public static PlayerLocalState PlayerLocalState => GameLogic?.m_PlayerLocalState;
    public static Profile GetProfile() => PlayerData == null ? null : GameLogic.GetProfile();
#nullable restore annotations

    /// <summary>The player's id in the cloud; <see cref="PlayerData.LOCAL_ID"/> when nobody is signed in.</summary>
    public static string GetUserId() => PersistentManagers.Instance?.m_CloudManager.GetUserID() ?? PlayerData.LOCAL_ID;

    /// <summary>The version of the program, such as 1.4.2, followed by the number of the player's test group if wanted.</summary>
    public static string GetVersionString(bool withGroup)
    {
        var version = typeof(GameUtils).Assembly.GetName().Version!.ToString(3);
        return withGroup && PlayerData is { abSelection: not Global.ABTestingIDs.DEFAULT } player ? $"{version}.{(int)player.abSelection}" : version;
    }

    /// <summary>Whether the player has come far, but would lose everything together with this device.</summary>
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

    /// <summary>Disables or enables the player's input. Only a hard call can lift a hard block.</summary>
    public static void BlockInput(bool block, bool hard = false)
    {
        // Clean-up code may enable input when the managers have already gone.
        if (PersistentManagers.Instance?.m_InputManager is not { } input) return;
        if (hard) input.HardBlockInput(block);
        else if (block) input.DisableInput();
        else input.EnableInput();
    }

    public static bool IsInputDisabled() => !PersistentManagers.Instance.m_InputManager.IsInputEnabled();

    /// <summary>Two things that belong together in a list that a designer fills.</summary>
    public readonly record struct Pair<T1, T2>(T1 first, T2 second);
}
