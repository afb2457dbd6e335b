using Starveil.Events;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The popup before a level: its goals and rewards, Maribel's present, and the boosters to take along.</summary>
[Popup(PopupManager.PopupType.LEVEL_PLAY, PopupManager.PopupMemoryMode.MENU_ONLY)]
public partial class PopupPlayLevelHandler : CustomPopupBehaviour
{
    private const int FirstLevelWithPresent = 10;

    /// <summary>The level that the popup starts.</summary>
    private int m_LevelNumber;

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;
    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static PlayerData Player => GameUtils.PlayerData;

    protected internal override void Setup()
    {
        var chosen = GameUtils.PlayerLocalState.m_LevelToLoad;
        m_LevelNumber = chosen != -1 ? chosen : Rules.GetNextLevelNumber();

        ShowLevel();
        ShowRewards(GameUtils.GetNextLevelDifficulty().Difficulty);
        foreach (var booster in m_Preboosters) booster.UpdateValues();
    }

    /// <summary>Starts the level, if the player has a life for it.</summary>
    private void PlayLevel()
    {
        // Ends a level that the player has given up, even if no new one starts.
        if (Player.IsPlaying()) Rules.TriggerEndOfLevel(onlyLocalSave: false);
        if (Player.GetCurrentTries() < 1)
        {
            Popups.PopAndPushPopup(PopupManager.PopupType.MORE_LIVES);
            return;
        }
        // An endless loop can end before its next level begins.
        if (GameUtils.DataManager.GetLevelDataPack(Rules.GetNextLevelNumber()) < 0)
        {
            GameUtils.ShowToast(LocalizedTexts.EventEnded);
            m_PopupHandler.ClosePopup();
            if (GameMenusManager.Instance.IsInGameplay) GameMenusManager.Instance.GoToMenus();
            return;
        }
        GameUtils.PlayerLocalState.m_LevelToLoad = m_LevelNumber;
        Log.Info($"Go to level {m_LevelNumber}");
        m_PopupHandler.ClosePopup();
        GameUtils.DataManager.ClearGalleries();
        MenusScreenManager.Instance?.CloseEverythingAndGoHome();
        GameMenusManager.Instance.StartLevel();
    }

    private static void OnRankingClicked() => PopupEndlessLoopHandler.Open();

    private static void OnButtonInfoMaribelClicked() => Popups.PushPopup(PopupManager.PopupType.MARIBELS_HELP);
}
