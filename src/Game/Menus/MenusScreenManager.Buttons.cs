using Starveil.Economy;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Menus;

/// <summary>Actions for the buttons of the menus and of other screens.</summary>
public sealed partial class MenusScreenManager
{
    /// <summary>Offers the next level.</summary>
    public void ShowPlayLevelPopup()
    {
        var level = GameUtils.GameLogic.GetNextLevelNumber();
        var pack = GameUtils.DataManager.GetLevelDataPack(level);
        var isThere = pack >= 0 && GameUtils.DataManager.IsDataPackLoaded(pack);
        if (pack < 0)
        {
            Popups.PopAndPushPopup(PopupType.MORE_LEVELS);
        }
        else
        {
            GameUtils.PlayerLocalState.m_LevelToLoad = -1;
            Popups.PopAndPushPopup(isThere ? PopupType.LEVEL_PLAY : PopupType.DOWNLOAD);
        }
        // Last, because these tutorials explain what is in the level's popup.
        if (isThere && !GameUtils.GameLogic.GetNextLevels().inEndlessLoop) CheckOnPlayTutorialTriggers(level);
        m_HomeScreenController.m_PlayButtonHandler.StopShowingHand();
    }

    public void NavigateToShop()
    {
        if (!Managers.m_TutorialManager.InProgress) ShopPopupHandler.Open("shop_fromMenus");
    }

    /// <summary>Opens the side menu, which leads to the settings.</summary>
    public void ShowSettingsPopup() => Popups.PushPopup(PopupType.LATERAL_SECTIONS);

    /// <summary>Opens a popup about lives. Players with full lives can give some away; the others can get more.</summary>
    public void OnLivesVisorClicked()
    {
        var player = GameUtils.PlayerData;
        Popups.PushPopup(player.HasMaxLives() || player.HasInfiniteLives() ? PopupType.FREE_LIVES : PopupType.MORE_LIVES);
    }

    /// <summary>Explains where diamonds come from.</summary>
    public void ShowDiamondsPopup() =>
        Popups.PushPopup(PopupType.DIAMONDS, onSetup: popup => popup.GetComponent<PopupNotEnoughDiamonds>()!.SetEarnDiamonds());

    /// <summary>Shows a mark on the settings button if something waits behind it.</summary>
    public void SetupOptionsExclamation() =>
        m_HomeScreenController.m_OptionsExclamation.Active = OndineInstagramHandler.IsExclamationActive() || GameUtils.ShouldSuggestSaveProgress();

    /// <summary>Makes the counters of coins and lives follow the player's balance, or freezes them while something flies to them.</summary>
    public static void SetTrackStatusOfCurrencies(bool track)
    {
        // A flight to the counters can also end together with the program.
        if (Instance is not { m_HomeScreenController: var home }) return;
        foreach (var counter in new[] { home.m_GoldTracker, home.m_LivesTracker })
        {
            if (track) counter.Track();
            else counter.Untrack();
        }
    }

    /// <summary>Starts the first tutorial for this level that the player has not seen.</summary>
    private static void CheckOnPlayTutorialTriggers(int level)
    {
        var tutorials = GameUtils.DataManager.GetTutorialData().m_MenusTutorials;
        var number = Enumerable.Range(0, tutorials.Count).FirstOrDefault(IsDue, -1);
        if (number < 0) return;
        GameUtils.GameLogic.SetMenusTutorialFlag(number, true);
        Managers.m_TutorialManager.LaunchMenusTutorial(number, tutorials[number], force: false);

        bool IsDue(int number) => tutorials[number].m_Trigger == TutorialConfigMenus.TutorialTrigger.LEVEL_STARTED
            && tutorials[number].m_TriggerValue == level && !GameUtils.PlayerData.GetMenusTutorialFlag(number);
    }
}
