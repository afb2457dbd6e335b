using Starveil.App;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Menus.MenusScreenManager;

namespace Starveil.LevelPlay;

/// <summary>The button of the home screen that leads into the next level. On the first levels a hand points at it.</summary>
public sealed partial class PlayButtonHandler : Element
{
    private const float SecondsBeforeHand = 3;

    private Routine? m_Pointing;

    public PlayButtonHandler()
    {
        Name = "Play";
        Children = Parts;
        AddComponent(m_ShakeController);
        m_Button.OnClick = OnButtonClicked;
        m_EndlessLoopButton.Add(new Plate { Anchors = Anchors.Top, Children = [m_EndlessLoopTimer] });
    }

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>What the button leads to: the next level, or an endless loop.</summary>
    public string Text => (m_EndlessLoopButton.Active ? m_EndlessLoopButton : m_Button).Text;

    /// <summary>Shows the button for an endless loop in place of the one for the next level.</summary>
    public void ShowEndlessLoopButton(EventsApi.Event loop, Action onClick)
    {
        (m_Button.Active, m_DifficultyLabel.Active, m_EndlessLoopButton.Active) = (false, false, true);
        (m_EndlessLoopButton.Text, m_EndlessLoopButton.OnClick) = (TextFormatter.Translate(loop.endlessLoopDef?.m_NameTid ?? ""), onClick);
        m_EndlessLoopTimer.Setup(loop.endDate, onEnd: null, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
    }

    /// <summary>Shows the next level.</summary>
    public void UpdateLevel()
    {
        (m_Button.Active, m_EndlessLoopButton.Active) = (true, false);
        var next = Rules.GetNextLevels();
        if (next.inEndlessLoop) Managers.StartRoutine(Managers.m_PopupManager.LoadOnDemandPopup(PopupManager.PopupType.ENDLESS_LOOP));
        var isOver = !next.inEndlessLoop && GameUtils.DataManager.GetLevelDataPack(next.playerLevel) < 0;
        m_Button.Text = isOver ? LocalizedTexts.LevelsCompleted : LevelTexts.NextLevel();
        ShowDifficulty(Rules.GetNextLevelNumber(), isOver);

        if (next.playerLevel is not (2 or 3)) return;
        // The routine waits until home has finished everything else that it shows.
        m_Pointing?.Stop();
        m_Pointing = Managers.StartRoutine(PointAtButton());
    }

    /// <summary>Stops pointing at the button, because the player has found it.</summary>
    public void StopShowingHand()
    {
        m_Pointing?.Stop();
        m_Hand.Hide();
    }

    /// <summary>Plays the effect of a reward that arrives at the button.</summary>
    public void OnRewardGainedVFX()
    {
        m_ShakeController.Shake();
        m_OnRewardVFX.Particles.Play();
    }

    private static void OnButtonClicked()
    {
        if (GameUtils.PlayerData.m_Level != 1)
        {
            MenusScreenManager.Instance.ShowPlayLevelPopup();
        }
        else if (GameUtils.PlayerData.GetCurrentTries() < 1)
        {
            Managers.m_PopupManager.PushPopup(PopupManager.PopupType.MORE_LIVES);
        }
        else
        {
            GameUtils.PlayerLocalState.m_LevelToLoad = 1;
            GameMenusManager.Instance.StartLevel();
        }
    }

    private void ShowDifficulty(int number, bool isOver)
    {
        var level = Rules.GetLevel(number);
        m_DifficultyLabel.Text = level switch
        {
            { isB: true } => LocalizedTexts.BonusLevel,
            _ when GameUtils.IsNextLevelTutorialShownAsNew() => LocalizedTexts.LevelNewBlockers,
            { d: Level.DIFFICULTY.SUPER_DIFFICULT } => LocalizedTexts.SuperHard,
            { d: Level.DIFFICULTY.DIFFICULT } => LocalizedTexts.MenusHard,
            _ => "",
        };
        m_DifficultyLabel.Active = m_DifficultyLabel.Text.Length > 0;
        // The level may not be loaded yet.
        if (level != null || isOver) return;
        Managers.StartRoutine(GameUtils.DataManager.GetLevel(number, found =>
        {
            if (found != null && !IsDestroyed) ShowDifficulty(number, isOver);
        }));
    }

    private IEnumerator PointAtButton()
    {
        for (var idle = 0f; idle < SecondsBeforeHand; idle = IsPlayerIdle() ? idle + Managers.World.Clock.DeltaTime : 0)
        {
            yield return null;
            if (IsDestroyed) yield break;
        }
        while (!IsDestroyed)
        {
            if (IsPlayerIdle() != m_Hand.Active)
            {
                if (m_Hand.Active) m_Hand.Hide();
                else m_Hand.ShowHandClickingTargetStaticPosition();
            }
            yield return null;
        }
    }

    /// <summary>Whether the player is at home with nothing else asking for their attention.</summary>
    private static bool IsPlayerIdle() =>
        !Managers.m_TutorialManager.InProgress
            && MenusScreenManager.Instance is { m_CurrentSection: MenuSection.HOME }
            && Managers.m_PopupManager.GetCurrentPopup() == null;
}
