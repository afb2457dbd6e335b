using Starveil.Analytics;
using Starveil.LevelPlay;

namespace Starveil.Ui;

/// <summary>Switches between the menus and a level, and from one level to the next.</summary>
public sealed class GameMenusManager : Singleton<GameMenusManager>
{
    private bool m_IsInLevel;

    /// <summary>A switch is under way. Until it is over, nobody can ask for another one.</summary>
    public bool IsChangingScene { get; private set; }

    public bool IsInGameplay => m_IsInLevel && !IsChangingScene;

    public StageCurtain m_Curtain { get; } = new();

    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    /// <summary>Enters the level that the player plays next.</summary>
    public void StartLevel() => StartRoutine(StartLevelRoutine());

    /// <summary>The same, for whoever waits until the player can play.</summary>
    /// <param name="reveal">Takes away what covers the screen; the curtain by default.</param>
    public IEnumerator StartLevelRoutine(Func<IEnumerator>? reveal = null)
    {
        if (IsChangingScene) yield break;
        IsChangingScene = true;
        var next = GameUtils.GameLogic.GetNextLevels();
        if (!next.inEndlessLoop && GameUtils.PlayerData.m_Streak >= 0) TrackingService.TrackLevelStart(next.playerLevel);
        yield return EnterLevel(reveal ?? m_Curtain.Open);
    }

    /// <summary>Closes the level and goes on to the next one.</summary>
    public void GoToMenus()
    {
        if (IsChangingScene) return;
        GameUtils.GameLogic.TriggerEndOfLevel(onlyLocalSave: false);
        StartLevel();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!IsDestroyed) Owner.Add(m_Curtain);
    }

    private IEnumerator EnterLevel(Func<IEnumerator> reveal)
    {
        using var block = Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.Take("start of a level");
        var isLoaded = false;
        StartRoutine(Gameplay.LoadLevelAssets(() => isLoaded = true));
        if (m_IsInLevel)
        {
            yield return m_Curtain.Close();
            Gameplay.m_GameManager.Reset();
            Gameplay.m_GameManager.ResetBoard();
        }
        yield return Wait.Until(() => isLoaded);
        while (Gameplay.GetCurrentLevel() == null)
        {
            yield return TellThatNoLevelOpens();
            yield return Gameplay.LoadLevelAssets(() => { });
        }
        yield return Gameplay.InitializeLevel();
        yield return reveal();
        yield return Gameplay.OnShowScene();
        m_IsInLevel = true;
        IsChangingScene = false;
    }

    /// <summary>The player has won them all, or the next one is damaged. Ends with the answer, which is always to try again.</summary>
    private static IEnumerator TellThatNoLevelOpens()
    {
        var level = GameUtils.GameLogic.GetLevelToStart();
        var message = GameUtils.DataManager.GetLevelDataPack(level) < 0 ? LevelTexts.EveryLevelWon : LocalizedTexts.ErrorLoadingLevel;
        return PersistentManagers.Instance.m_PopupManager.Show(PopupManager.PopupType.CONFIRMATION, popup =>
            popup.GetComponent<PopupConfirmationHandler>()!.Setup($"{LevelTexts.Level} {level}", message, onConfirm: () => { }, onCancel: null,
                showConfirm: true, showCancel: false, LocalizedTexts.MenusTryAgain, cancelText: null, closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true));
    }
}
