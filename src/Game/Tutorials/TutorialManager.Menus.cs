using System.Numerics;
using Starveil.Analytics;
using Starveil.Characters;
using Starveil.Events;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Menus.MenusScreenManager;
using static Starveil.Tutorials.TutorialConfigMenus;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// The lessons of the menus. A step is shown as soon as the screen is at rest and the element that it is about is visible. It lasts until the player
/// has done or seen what it asks for. If that becomes impossible, the lesson ends, so that the player is never stuck. Questions that the player has
/// to answer come first.
/// </summary>
public sealed partial class TutorialManager
{
    /// <summary>The layers of a lesson: its background, what it lifts, and who speaks.</summary>
    private const int GroundOrder = PopupManager.LAYER_ORDER + 10, LiftedOrder = GroundOrder + 1, SpeechOrder = GroundOrder + 2;

    private const float SecondsOfPatience = 5, SecondsOfGround = 0.75f, SecondsOfLongWait = 1.125f,
        SecondsBeforeMenuHand = 0.5f, HalfDrag = 200, SecondsOfScroll = 0.3f;

    // The numbers of the tutorials that unlock a section. Tracking counts those sections.
    private const int GalleryTutorial = 4, SocialTutorial = 5, TeamTutorial = 6;

    // All active ones, the newest last.
    private readonly List<TutorialHighlightHandler> m_HighlightElements = [];
    private readonly TutorialBackground m_Background = new();
    private readonly List<ScrollView> m_LockedLists = [];

    private TutorialConfigMenus? m_CurrentMenusTutorial;
    private TutorialHighlightHandler? m_CurrentHighlight;

    // Null for a tutorial that is not in the list.
    private int? m_MenusTutorialIndex;

    // What the step is waiting for; null once it has happened.
    private AdvanceRequirement? m_WaitingFor;
    private float m_SecondsShown;

    /// <summary>Plays full-screen clips, which can be part of a lesson.</summary>
    public VideoController m_VideoController { get; } = new();

    private MenuTutorialStep? MenuStep => m_CurrentMenusTutorial?.m_Steps.ElementAtOrDefault(m_CurrentStepIndex);

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    /// <summary>Whether the player has to answer a question that has nothing to do with the lesson.</summary>
    private static bool IsPlayerAsked => Popups.GetCurrentPopup()?.GetComponent<PopupConfirmationHandler>() != null;

    /// <summary>Starts a tutorial of the menus.</summary>
    /// <param name="number">The index in the base list, which is also the number of the tutorial's flag in the player's document.</param>
    /// <param name="config">The entry of the base list, or its replacement for the player's test group.</param>
    /// <param name="force">Whether to start the tutorial even if tutorials are switched off.</param>
    /// <param name="firstStep">The index of the step to start with.</param>
    public void LaunchMenusTutorial(int number, TutorialConfigMenus config, bool force, int firstStep = 0)
    {
        if (config.m_Disable || GameUtils.AreTutorialsSkipped && !force) return;
        switch (number)
        {
            case GalleryTutorial: TrackingService.TrackUnlockGallery(); break;
            case SocialTutorial: TrackingService.TrackUnlockSocial(); break;
            case TeamTutorial: TrackingService.TrackUnlockTeam(); break;
        }
        Launch(config, number, firstStep);
    }

    /// <summary>Starts a tutorial that is not in the list and sets no flag, such as a remark about a season.</summary>
    public void LaunchCustomTutorial(TutorialConfigMenus config)
    {
        if (!GameUtils.AreTutorialsSkipped) Launch(config, number: null, firstStep: 0);
    }

    public void AddHighlightElement(TutorialHighlightHandler element) => m_HighlightElements.Add(element);
    public void RemoveHighlightElement(TutorialHighlightHandler element) => m_HighlightElements.Remove(element);

    /// <summary>Whether an element with this key is on the screen.</summary>
    public bool ExistsHighlightElement(HighlightedElement key) => m_HighlightElements.Exists(element => element.m_ElementKey == key);

    public void VideoFinished() => Happened(AdvanceRequirement.WATCH_VIDEO);

    /// <summary>Call this when the animation of a crafting step is over.</summary>
    public void JewelAnimationFinished() => Happened(AdvanceRequirement.WATCH_JEWEL_ANIM);

    /// <summary>Call this when the player has entered a gallery.</summary>
    public void GalleryCutsceneFinished() => Happened(AdvanceRequirement.WATCH_GALLERY_CUTSCENE);

    public void CloseJewelCompletedPopupFinished() => Happened(AdvanceRequirement.CLOSE_JEWEL_COMPLETED_POPUP);

    public void ViewerLoaded() => Happened(AdvanceRequirement.VIEWER_IS_OPEN);

    /// <summary>Call this when the player begins to turn a jewel.</summary>
    public void RotateJewelFinished() => Happened(AdvanceRequirement.ROTATE_JEWEL);

    /// <summary>Call this when the player lets go of a jewel.</summary>
    public void StopRotatingJewelFinished() => Happened(AdvanceRequirement.STOP_ROTATING_JEWEL);

    /// <summary>Call this when the player has chosen the first entrance of their gallery.</summary>
    public void PredefinedGalleryChosen() => Happened(AdvanceRequirement.SELECT_PREDEFINED_GALLERY);

    private void Launch(TutorialConfigMenus config, int? number, int firstStep)
    {
        ForceTutorialEnd();
        (m_CurrentMenusTutorial, m_CurrentStepIndex, m_MenusTutorialIndex) = (config, firstStep, number);
        TrackMenus("START");
        foreach (var step in config.m_Steps) SpeakingFigure.Paint($"{step.m_DialogueImage}");
        StartRoutine(TeachInMenus());
    }

    private void Happened(AdvanceRequirement what)
    {
        if (m_WaitingFor == what) m_WaitingFor = null;
    }

    private IEnumerator TeachInMenus()
    {
        while (MenuStep is { } step)
        {
            TrackMenus($"STEP_{m_CurrentStepIndex}");
            m_WaitingFor = step.m_AdvanceRequirement;
            yield return Guide(step);
        }
    }

    /// <summary>Shows a step as soon as possible, and again after a question, until the player has done it or it has become impossible.</summary>
    private IEnumerator Guide(MenuTutorialStep step)
    {
        var (isShown, isNew) = (false, true);
        for (var secondsInVain = 0f; MenuStep == step; secondsInVain += World.Clock.DeltaTime)
        {
            if (IsPlayerAsked)
            {
                HideMenuStep();
                isShown = false;
            }
            else if (!isShown && IsReady(step))
            {
                if (isNew && step.m_WaitBriefly) yield return BringGround(step);
                ShowMenuStep(step);
                if (isNew) yield return Begin(step);
                (isShown, isNew) = (true, false);
            }
            else if (isShown && IsDone(step))
            {
                ResumeTutorial();
                yield break;
            }
            else if (!isShown)
            {
                // The player must not go anywhere else while the next screen opens.
                m_Background.Kind = step.m_BackgroundConfiguration == BackgroundConfiguration.NONE
                    ? BackgroundConfiguration.NONE : BackgroundConfiguration.INPUT_BLOCK;
            }
            PointAt(step);
            if (IsPlayerAsked || World.Input.IsBlocked || isShown && CanStillBeDone(step)) secondsInVain = 0;
            if (secondsInVain > SecondsOfPatience)
            {
                Abort(step);
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Ends the current step, and the tutorial if it was the last one.</summary>
    private void ResumeTutorial()
    {
        HideMenuStep();
        m_CurrentStepIndex++;
        if (m_CurrentMenusTutorial is { m_SaveAfterStep: true } tutorial && m_CurrentStepIndex == tutorial.m_StepToSave) MarkDone(true);
        if (MenuStep != null) return;
        TrackMenus("END");
        m_CurrentMenusTutorial = null;
    }

    /// <summary>Whether the screen is at rest and the element of the step is visible. Steps that show nothing are always ready.</summary>
    private bool IsReady(MenuTutorialStep step)
    {
        if (step is { m_TextConfiguration: TextConfiguration.HIDE, m_HighlightedElement: HighlightedElement.NONE }) return true;
        return !World.Input.IsBlocked && !Popups.m_IsInTransition && GameMenusManager.Instance is not { IsChangingScene: true }
            && (step.m_HighlightedElement == HighlightedElement.NONE || FindElement(step) != null);
    }

    private TutorialHighlightHandler? FindElement(MenuTutorialStep step) =>
        m_HighlightElements.FindLast(element => element.m_ElementKey == step.m_HighlightedElement && element.Element.IsVisible);

    /// <summary>Fades in the background behind the lifted element. The player can only watch meanwhile.</summary>
    private IEnumerator BringGround(MenuTutorialStep step)
    {
        using var block = World.Input.HardBlock.Take("a lesson begins");
        if (step.m_LongWait) yield return Wait.Seconds(SecondsOfLongWait);
        Lift(step);
        m_Background.Kind = step.m_BackgroundConfiguration;
        yield return m_Background.FadeTo(1, SecondsOfGround).From(0f).With(Ease.LINEAR);
    }

    private void ShowMenuStep(MenuTutorialStep step)
    {
        HideMenuStep();
        m_SecondsShown = 0;
        m_Background.Alpha = 1;
        m_Background.Kind = step.m_BackgroundConfiguration;
        Lift(step);
        // If the player has to tap something, the lesson itself must not take touches.
        m_Lesson.Order = SpeechOrder;
        m_Lesson.BlocksTouches = m_Lesson.Solid = step.m_BackgroundConfiguration != BackgroundConfiguration.NONE
            && !step.m_ShowHand && step.m_AdvanceRequirement != AdvanceRequirement.PLAYER_ACTION;
        if (step.m_TextConfiguration != TextConfiguration.HIDE) AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.DIALOGUE_TEXT);
        Speak(step);
    }

    private void Lift(MenuTutorialStep step)
    {
        LetGoOfElement();
        m_CurrentHighlight = FindElement(step);
        if (m_CurrentHighlight is not { } highlight) return;
        m_LiftedElement = highlight.Element.Lift(LiftedOrder);
        m_Background.Lifted = highlight;
        for (var at = highlight.Owner.Parent; at != null; at = at.Parent)
        {
            if (at is not ScrollView list) continue;
            // If the player could scroll the element off the screen, there would be nothing left for them to tap.
            list.IsLocked = true;
            m_LockedLists.Add(list);
            if (!list.CanvasArea.Contains(highlight.Element.CanvasArea)) list.CenterOn(highlight.Element, SecondsOfScroll).Play();
        }
    }

    private void HideMenuStep()
    {
        if (m_CurrentHighlight != null) LetGoOfElement();
        m_CurrentHighlight = null;
        m_Speech.Hide();
        m_TutorialHand.Hide();
        m_Background.Lifted = null;
        m_Background.Kind = BackgroundConfiguration.NONE;
        m_Lesson.BlocksTouches = m_Lesson.Solid = false;
    }

    /// <summary>Runs what a step does by itself, such as playing a video or scrolling a list.</summary>
    private IEnumerator Begin(MenuTutorialStep step)
    {
        if (step.m_AdvanceRequirement == AdvanceRequirement.WATCH_VIDEO) m_VideoController.PlayTutorialClip(step.m_Video!);
        if (step.m_AdvanceRequirement is not (AdvanceRequirement.FRIENDS_AUTOSCROLL
            or AdvanceRequirement.BATTLEPASS_AUTOSCROLL_TO_PREMIUM or AdvanceRequirement.BATTLEPASS_AUTOSCROLL_TO_FREE)) yield break;

        var pass = Popups.GetCurrentPopup()?.GetComponent<PopupBattlePassHandler>();
        using var block = World.Input.SoftBlock.Take("a lesson scrolls");
        yield return step.m_AdvanceRequirement switch
        {
            AdvanceRequirement.FRIENDS_AUTOSCROLL => Menus.m_LeaderboardController.HandleTutorialScroll(),
            AdvanceRequirement.BATTLEPASS_AUTOSCROLL_TO_PREMIUM => pass?.HandleScrollToPremiumJewel(),
            _ => pass?.HandleScrollToFreeReward(),
        };
        Happened(step.m_AdvanceRequirement);
    }

    private bool IsDone(MenuTutorialStep step) => step.m_AdvanceRequirement switch
    {
        AdvanceRequirement.CLICK_ANYWHERE => World.Input.WasAnythingPressed && GameMenusManager.Instance is not { IsChangingScene: true },
        AdvanceRequirement.TIMER => m_SecondsShown >= step.m_Timer || World.Input.WasAnythingPressed,
        AdvanceRequirement.TEAM_IS_OPEN => Menus.m_CurrentSection == MenuSection.CLUBS,
        AdvanceRequirement.GIVE_LIKE => PlayerApi.CanGiveSocialPoint(MadeUpFriends.CORVIN) == PlayerApi.SocialPointResult.ALREADY_GIVEN,
        AdvanceRequirement.WATCH_GALLERY_CUTSCENE => m_WaitingFor == null && !PersistentManagers.Instance.m_GalleryCutsceneManager.IsPlaying,
        _ => m_WaitingFor == null,
    };

    /// <summary>Whether the step can still be completed: what it waits for is there or on its way.</summary>
    private bool CanStillBeDone(MenuTutorialStep step) => step.m_AdvanceRequirement switch
    {
        AdvanceRequirement.CLICK_ANYWHERE or AdvanceRequirement.TIMER => true,
        AdvanceRequirement.PLAYER_ACTION => m_CurrentHighlight is { Element: { IsVisible: true } and not ButtonBase { IsClickable: false } },
        AdvanceRequirement.SELECT_PREDEFINED_GALLERY => Menus.m_CurrentSection == MenuSection.GALLERY,
        AdvanceRequirement.ROTATE_JEWEL or AdvanceRequirement.STOP_ROTATING_JEWEL =>
            Menus.m_ViewerController.m_ViewerHandler.IsActive || CraftingPopup != null,
        _ => Popups.HasAnyPopup() || Menus.m_ChestController.InProgress() || m_VideoController.IsActive
            || PersistentManagers.Instance.m_GalleryCutsceneManager.IsPlaying,
    };

    private void PointAt(MenuTutorialStep step)
    {
        m_SecondsShown += World.Clock.DeltaTime;
        if (m_CurrentHighlight is not { } highlight || m_SecondsShown < SecondsBeforeMenuHand) return;
        var area = highlight.Element.CanvasArea;
        var place = new Vector2(area.MidX, area.MidY);
        if (step.m_AdvanceRequirement == AdvanceRequirement.ROTATE_JEWEL)
        {
            var half = new Vector2(HalfDrag, 0);
            if (!m_TutorialHand.Active) m_TutorialHand.ShowHandDragging(place - half, place + half);
        }
        else if (step.m_ShowHand)
        {
            if (!m_TutorialHand.Active) m_TutorialHand.ShowHandClickingTarget(place);
            m_TutorialHand.Position = place;
        }
    }

    /// <summary>
    /// Continues the lesson when the player taps what the hand points at. This happens before the tap itself, so that whatever the tap opens already
    /// finds the next step.
    /// </summary>
    private void OnTapping(SceneObject tapped)
    {
        if (MenuStep is not { m_AdvanceRequirement: AdvanceRequirement.PLAYER_ACTION } || m_CurrentHighlight is not { } highlight) return;
        if (tapped is ButtonBase { IsClickable: false }) return;
        for (var at = tapped; at != null; at = at.Parent)
        {
            if (at != highlight.Owner) continue;
            ResumeTutorial();
            return;
        }
    }

    /// <summary>Ends the lesson, because what the step needs does not appear. The player will see the lesson again.</summary>
    private void Abort(MenuTutorialStep step)
    {
        if (step.m_HighlightedElement != HighlightedElement.NONE && FindElement(step) == null)
        {
            var reason = ExistsHighlightElement(step.m_HighlightedElement) ? "the highlighted gameobject is disabled." : "it wasn't found.";
            Log.Error($"TUTORIAL ABORTED: Trying to highlight the element {step.m_HighlightedElement}, but {reason}", withStackTrace: true);
        }
        else
        {
            Log.Warning($"[TutorialManager] Tutorial {m_MenusTutorialIndex} ends, because {step.m_AdvanceRequirement} does not come.");
        }
        if (m_CurrentMenusTutorial is { m_SaveAfterStep: false }) MarkDone(false);
        ForceTutorialEnd();
    }

    private void MarkDone(bool isDone)
    {
        if (m_MenusTutorialIndex is { } number) GameUtils.GameLogic.SetMenusTutorialFlag(number, isDone);
    }

    private void TrackMenus(string moment)
    {
        if (m_MenusTutorialIndex is { } number) Track($"MENUS_TUTORIAL_{number}", moment);
    }
}
