using Starveil.Analytics;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>The ways into a level and back. Whatever is built or removed for them is hidden by a loading screen or the curtain.</summary>
public sealed partial class GameMenusManager
{
    /// <summary>Keeps the player off the board until the level has begun.</summary>
    private IDisposable? m_BoardBlock;

    private static SceneController Scenes => SceneController.Instance;
    private static LoadingScreenManager LoadingScreen => PersistentManagers.Instance.m_LoadingScreenManager;

    /// <summary>Enters the player's next level, from the menus or from another level.</summary>
    public void StartLevel() => StartRoutine(StartLevelRoutine());

    /// <summary>Enters the player's next level, and ends when they can play.</summary>
    public IEnumerator StartLevelRoutine()
    {
        // While the player is being loaded again, popups can still be tapped in front of the loading screen.
        if (IsChangingScene || PersistentManagers.Instance.m_Reloading && Scenes.IsChangingScene) yield break;
        IsChangingScene = IsLoadingScene = true;
        PersistentManagers.Instance.m_PopupManager.HideBlurredMenus();
        TrackLevelStart();
        var entry = StartRoutine(EnterLevel());
        yield return entry;
        if (entry.Error == null) yield break;
        // Whatever went wrong, the player must not be left behind the curtain.
        TellThatLevelCannotBeOpened();
        yield return GoHome();
    }

    /// <summary>Closes the level and goes home.</summary>
    public void GoToMenus()
    {
        if (IsChangingScene) return;
        IsChangingScene = IsLoadingScene = true;
        World.Faults.Raise(() => GameUtils.GameLogic.TriggerEndOfLevel(onlyLocalSave: false), "the end of a level");
        StartRoutine(LeaveLevel());
    }

    /// <summary>Tells the player, and rebuilds the menus when they have read it.</summary>
    private static void TellThatLevelCannotBeOpened()
    {
        var managers = PersistentManagers.Instance;
        managers.StartRoutine(managers.m_PopupManager.Show(PopupManager.PopupType.CONFIRMATION,
            popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            LocalizedTexts.Error, LocalizedTexts.ErrorLoadingLevel, managers.Reload, null, showConfirm: true, showCancel: false, null, null,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true)));
    }

    private static void TrackLevelStart()
    {
        var next = GameUtils.GameLogic.GetNextLevels();
        if (!next.inEndlessLoop && GameUtils.PlayerData.m_Streak >= 0) TrackingService.TrackLevelStart(next.playerLevel);
    }

    private IEnumerator EnterLevel()
    {
        // The preload may be for another level, and would unload the pieces of this one.
        m_Preload?.Stop();
        var assets = StartRoutine(Gameplay.LoadLevelAssets(() => { }));
        Scenes.SetSliderValues(0, 50, 100);
        Scenes.NextSliderValue();
        if (m_IsInLevel)
        {
            yield return m_Curtain.Close();
        }
        else
        {
            yield return Menus.HideMenus();
            yield return LoadingScreen.StartLoading();
        }
        yield return assets;
        Scenes.NextSliderValue();
        yield return PrepareLevel();
        Scenes.NextSliderValue();
        if (!m_IsInLevel)
        {
            TellThatLevelCannotBeOpened();
            yield return ReturnToMenus();
            yield break;
        }
        yield return Uncover();
        yield return ShowLevel();
    }

    /// <summary>Removes the menus or the last level, and builds the new one. If that cannot be played, the menus stay.</summary>
    private IEnumerator PrepareLevel()
    {
        var game = Gameplay.m_GameManager;
        Gameplay.Owner.Active = true;
        m_BoardBlock ??= game.m_SimulatorInputManager.m_InputBlock.Take("start of a level");
        game.Reset();
        game.ResetBoard();
        // What the jewel at home was too heavy for says nothing about the board.
        PerformanceManager.Instance?.ResetQuality();
        yield return Gameplay.InitializeLevel();
        if (LoadingScreen.IsCovering) yield return m_Curtain.Rehearse();
        m_IsInLevel = game.m_CurrentLevel != null;
        if (m_IsInLevel) Menus.Owner.Active = false;
    }

    /// <summary>Shows the level and lets the player play.</summary>
    private IEnumerator ShowLevel()
    {
        IsLoadingScene = false;
        yield return Gameplay.OnShowScene();
        ReleaseBoard();
        IsChangingScene = false;
    }

    private IEnumerator LeaveLevel()
    {
        yield return m_Curtain.Close();
        yield return GoHome();
        // A player who has just won the last level can join an endless loop from now on, so show them what comes next.
        var hasWonAll = GameUtils.PlayerLocalState.m_WonLastGame
            && GameUtils.DataManager.GetLevelDataPack(GameUtils.GameLogic.GetNextLevelNumber()) < 0;
        if (!hasWonAll) yield break;
        var managers = PersistentManagers.Instance;
        managers.StartRoutine(managers.m_EventManager.UpdateEvents(forceUpdate: true, isSetup: false));
        if (IsInMenus && !managers.m_PopupManager.HasAnyPopup()) Menus.ShowPlayLevelPopup();
    }

    /// <summary>Brings the player home. If the menus fail to come back, they are rebuilt.</summary>
    private IEnumerator GoHome()
    {
        var way = StartRoutine(ReturnToMenus());
        yield return way;
        if (way.Error == null || !IsChangingScene) yield break;
        Scenes.SetSliderValues(0, 100);
        Scenes.NextSliderValue();
        Scenes.FadeAndLoadScene(SceneType.MENUS);
    }

    /// <summary>Prepares the menus behind whatever covers the screen, and then shows them.</summary>
    private IEnumerator ReturnToMenus()
    {
        TakeLevelAway();
        yield return PrepareMenus();
        Menus.ShowMenus(afterCraft: false);
        yield return Uncover();
        IsChangingScene = IsLoadingScene = false;
        yield return OnShowSceneMenus();
    }

    /// <summary>Prepares the menus for being shown. New players have not seen them before their first level.</summary>
    private IEnumerator PrepareMenus()
    {
        m_Preload = StartRoutine(PreloadNextLevelPieces());
        Menus.Owner.Active = true;
        yield return m_MenusInitialized ? Menus.Rehearse() : Menus.Initialize();
        m_MenusInitialized = true;
    }

    private IEnumerator Uncover()
    {
        if (LoadingScreen.IsCovering) yield return LoadingScreen.Uncover();
        yield return m_Curtain.Open();
    }

    private void TakeLevelAway()
    {
        m_IsInLevel = false;
        ReleaseBoard();
        Gameplay.m_GameManager.Reset();
        Gameplay.m_GameManager.ResetBoard();
        Gameplay.m_VisualizationManager.m_Constants.ResetEnvironment();
        Gameplay.Owner.Active = false;
        GameUtils.GameLogic.TakeOwnGameBack();
    }

    private void ReleaseBoard()
    {
        m_BoardBlock?.Dispose();
        m_BoardBlock = null;
    }

    /// <summary>Prepares what the next level needs, while the player looks around at home.</summary>
    private static IEnumerator PreloadNextLevelPieces()
    {
        LoadingScreen.PrepareNextLevel();
        var level = GameUtils.GameLogic.GetNextLevelNumber();
        if (GameUtils.DataManager.GetLevelDataPack(level) >= 0) yield return GameUtils.DataManager.LoadAllPiecesFromLevel(level);
    }
}
