using Starveil.Gallery;
using Starveil.Tutorials;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Menus;

/// <summary>
/// Everything that may wait for the player at home, in order. Each step begins when whatever the previous one opened has been closed. Once the
/// winnings of the last level have been shown, the sequence stops if the player begins something else. The next arrival starts again from the top.
/// </summary>
public sealed partial class MenusScreenManager
{
    private const float SecondsAfterTutorial = 0.5f;

    private readonly Hold m_HomeSequence = new();
    private bool m_IsFirstHomeEntry = true;

    // Whether a tutorial has ended the sequence since the menus appeared. It may do so only once.
    private bool m_TutorialStopUsed;

    private IEnumerator HomePopupSequence(bool fromGameplay)
    {
        if (m_HomeSequence.IsHeld)
        {
            Tell("is under way already");
            yield break;
        }
        using (m_HomeSequence.Take(nameof(HomePopupSequence)))
        {
            foreach (var step in ListHomeSteps(fromGameplay))
            {
                if (step.IsOnlyAtHome && ShouldStopHomeSequence())
                {
                    Tell($"ends before \"{step.Name}\", because the player does something else");
                    yield break;
                }
                var isDue = step.IsDue?.Invoke() != false;
                Tell(isDue ? $"\"{step.Name}\"" : $"no \"{step.Name}\"");
                if (!isDue) continue;
                yield return step.Run();
                if (step.IsLast) yield break;
            }
        }
        if (!m_SceneShowDone && !ShouldStopHomeSequence() && m_HomeScreenController.UpdateAndCheckAutoCraft()
            && !Managers.m_TutorialManager.InProgress)
            GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.CRAFT_OPEN_AUTO, markDone: true);

        static void Tell(string decision) => Log.Info($"[MenusScreenManager] Home sequence: {decision}", toCrashReport: true);
    }

    private HomeStep[] ListHomeSteps(bool fromGameplay)
    {
        var (home, player) = (m_HomeScreenController, GameUtils.PlayerData);
        var isFirstEntry = m_IsFirstHomeEntry;
        m_IsFirstHomeEntry = false;
        // Read once, because taking the daily present would suppress the news.
        var isNewDay = player.IsDailyRewardAvailable();
        var speed = home.GetAnimsSpeed(fromGameplay);
        return
        [
            // Left out if the player has begun something else, but the sequence continues, because the winnings of the last level may follow.
            new("painted entrance", OfferPaintedEntrance,
                () => !ShouldStopHomeSequence() && GalleryCreatorManager.HasUnseenPicture && Managers.IsOnline()),
            new("rewards of events", QueuePendingEventRewards),
            new("rankings to enter", EnterRankings, Managers.IsOnline),
            new("chest or finished jewel", () => Wait.Until(() => !IsCelebrating()), IsCelebrating),
            new("daily present", () => Popups.Show(PopupType.DAILY_LOGIN), () => isFirstEntry && isNewDay),
            new("winnings of the level", ShowWinnings, () => fromGameplay),
            // Always, because the game may have been closed before the player came home from their last level.
            new("progress in events", () => home.ShowEventsProgress(speed)),
            new("news in popups only", () =>
            {
                home.SetupHomeMenusButtons();
                home.m_CollectionValueTracker.SetupExclamation();
                return home.HandlePopupEvents();
            }, IsOnlyAtHome: true),
            new("rating", AskForRating, () => Managers.IsOnline() && FindRatingKey() != null, IsOnlyAtHome: true),
            // Before the new events, which may need the places of the ended ones.
            new("ended events", home.HandleEndedEvents, IsOnlyAtHome: true),
            new("new events", () => home.HandleNewEvents(speed), IsOnlyAtHome: true),
            new("tutorial", StopForTutorial,
                () => !m_TutorialStopUsed && (GameUtils.TryLaunchDueMenusTutorial() || Managers.m_TutorialManager.InProgress),
                IsOnlyAtHome: true, IsLast: true),
            new("rewards", home.HandleRewards, IsOnlyAtHome: true),
            new("news", ShowNews, () => isNewDay && FindNews() != null, IsOnlyAtHome: true),
        ];

        bool IsCelebrating() => m_ChestController.InProgress() || CraftingPopup is { m_ChestAnimationPending: true };

        object? StopForTutorial()
        {
            m_TutorialStopUsed = true;
            StartRoutine(ContinueAfterTutorial());
            return null;
        }

        // The remaining steps can be urgent: the time of endless lives, for example, is already running.
        IEnumerator ContinueAfterTutorial()
        {
            yield return Wait.Until(() => !Managers.m_TutorialManager.InProgress);
            // The last tap of a tutorial often opens a popup, which may have to be loaded.
            yield return Wait.Seconds(SecondsAfterTutorial);
            yield return Wait.Until(() => !Popups.HasAnyPopup() && !Managers.m_TutorialManager.InProgress);
            RepeatHomeSequence();
        }

        // In the background, so that the player does not wait for the server.
        object? EnterRankings()
        {
            StartRoutine(AutoSubscribeRankingEvents());
            return null;
        }

        IEnumerator ShowWinnings()
        {
            // From here on, the player can leave at any moment, unless a tutorial is due, which may only fit this level.
            m_MainPanel.Interactable = !GameUtils.IsMenusTutorialDue();
            var local = GameUtils.PlayerLocalState;
            return HandleCurrenciesAfterHomeShown(local.m_WonLastGame, local.m_CoinsLastGame,
                local.m_WealthLastGame, local.m_CustomizationCurrencyLastGame);
        }
    }

    /// <summary>
    /// Shows what has come up since the player arrived at home, unless they have begun something else. After a tutorial, this happens by itself.
    /// </summary>
    public void RepeatHomeSequence()
    {
        if (!ShouldStopHomeSequence() && !Managers.m_TutorialManager.InProgress) OnHomeEnter(resetJewel: false, runEntry: true);
    }

    /// <summary>Whether the player is busy with something else, or on the way to it. During a visit to a gallery, the menus are hidden.</summary>
    public bool ShouldStopHomeSequence() => GameMenusManager.Instance is { IsLoadingScene: true } or { IsInMenus: false }
        || Popups.HasAnyPopup() || m_CurrentSection != MenuSection.HOME || IsLeaving(MenuSection.HOME) || m_ViewerController.IsCrafting
        || !m_MainPanel.Active;

    /// <summary>One step of the sequence at home.</summary>
    /// <param name="Run">Returns what the next step has to wait for.</param>
    /// <param name="IsDue">Called when the step's turn comes. If null, the step is always due.</param>
    /// <param name="IsOnlyAtHome">Whether the sequence stops before this step if the player has begun something else.</param>
    /// <param name="IsLast">Whether the sequence ends after this step.</param>
    private sealed record HomeStep(string Name, Func<object?> Run, Func<bool>? IsDue = null, bool IsOnlyAtHome = false, bool IsLast = false);
}
