using Starveil.Analytics;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>Runs the tutorials of the menus and of the levels, one at a time.</summary>
public sealed partial class TutorialManager : Component
{
    private readonly TutorialTextHandler m_Speech = new();
    private readonly TutorialHandHandler m_TutorialHand = new() { Anchors = Anchors.TopLeft };

    /// <summary>Holds the speaking character and the hand.</summary>
    private readonly Canvas m_Lesson = new() { Name = "Lesson", BlocksTouches = false };

    private int m_CurrentStepIndex;
    private IDisposable? m_LiftedElement;

    /// <summary>Whether a tutorial shows something, waits for something, or restricts what the player can do.</summary>
    public bool InProgress => m_CurrentMenusTutorial != null || IsLevelTutorialInProgress;

    /// <summary>Ends the running tutorial, whichever step it has reached.</summary>
    public void ForceTutorialEnd()
    {
        StopRoutines();
        if (m_VideoController.IsActive) m_VideoController.RequestStopVideo();
        HideStep();
        HideMenuStep();
        m_CurrentGameplayTutorial = null;
        m_CurrentMenusTutorial = null;
    }

    /// <summary>Whether a tutorial waits for the player, or for something that they are watching.</summary>
    public bool IsTutorialWaiting() => IsLevelTutorialInProgress
        || MenuStep is { m_AdvanceRequirement: AdvanceRequirement.WATCH_VIDEO or AdvanceRequirement.WATCH_JEWEL_ANIM } && m_WaitingFor != null;

    protected override void OnCreated()
    {
        m_Lesson.Children = [m_Speech, m_TutorialHand];
        Owner.Add(m_Lesson);
        Owner.Add(new Canvas { Name = "LessonGround", Order = GroundOrder, Children = [m_Background] });
        Owner.Add(new Canvas { Name = "Video", Order = SpeechOrder + 1, Children = [m_VideoController] });
        World.Input.Tapping += OnTapping;
    }

    protected override void OnDestroyed() => World.Input.Tapping -= OnTapping;

    private void Speak(TutorialStep step)
    {
        if (step.m_TextConfiguration == TextConfiguration.HIDE) return;
        // Corvin introduces himself when the player can have friends. Until then, Ondine speaks in his place.
        var isStranger = step.m_DialogueImage is DialogueImage.CORVIN && GameUtils.PlayerData.m_Level < Global.FRIENDS_UNLOCK_LEVEL;
        m_Speech.Show(step.m_TextConfiguration, Ui.TextFormatter.Translate(isStranger ? $"{step.m_TextTID}_ONDINE" : step.m_TextTID),
            isStranger ? DialogueImage.ONDINE : step.m_DialogueImage);
    }

    private void LetGoOfElement()
    {
        m_LiftedElement?.Dispose();
        m_LiftedElement = null;
        foreach (var list in m_LockedLists) list.IsLocked = false;
        m_LockedLists.Clear();
    }

    /// <summary>Tracks how far players get: a tutorial has started, reached a step, or ended.</summary>
    private static void Track(string tutorial, string moment) => TrackingService.TrackCheckpoint($"{tutorial}_{moment}");
}
