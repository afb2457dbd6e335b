using System.Numerics;
using Starveil.App;
using Starveil.Characters;
using Starveil.Engine;
using Starveil.Tutorials;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>A player who doesn't read anything. They tap where the hand points or, if a character is only speaking, anywhere.</summary>
internal sealed class Pupil(TestApp app)
{
    private static readonly Vector2 Anywhere = new(540, 960);

    private HeadlessHost Host => app.Host;
    private static TutorialManager Tutorials => PersistentManagers.Instance.m_TutorialManager;
    private Canvas Lesson => Host.Get<Canvas>("Lesson");

    public TutorialHandHandler Hand => Lesson.GetComponentInChildren<TutorialHandHandler>()!;

    public TutorialTextHandler Speech => Lesson.GetComponentInChildren<TutorialTextHandler>()!;

    /// <summary>Goes through a lesson to its end, and keeps a picture of every step.</summary>
    public void Follow(string name)
    {
        app.WaitFor(() => Tutorials.InProgress);
        for (var step = 0; Tutorials.InProgress; step++)
        {
            Assert.True(step < 20, $"{name} does not end.");
            Look();
            Pictures.Save(Host, $"{name}-{step}");
            if (Speech.IsActive && Host.Find<TutorialBackground>(nameof(TutorialBackground))?.Lifted is { } lifted)
                Assert.False(Speech.CanvasArea.IntersectsWith(lifted.Element.CanvasArea),
                    $"In {name} the words of step {step} cover what they speak of.");
            DoWhatIsShown();
        }
    }

    /// <summary>Waits until the hand shows something, or nobody does for a while.</summary>
    public void Look()
    {
        for (var seconds = 0; seconds < 8 && !Hand.IsActive; seconds++)
        {
            Host.Advance(1);
            if (Speech.IsActive) break;
        }
        Host.Advance(0.5);
        // The characters and the hand are painted in the background.
        if (Speech.GetComponentInChildren<SpeakingFigure>() is { IsActive: true } figure)
            app.WaitFor(() => SpeakingFigure.Paint(figure.Pose)?.IsCompleted != false);
        if (Hand.IsActive) app.WaitFor(() => Hand.Alpha == 1);
    }

    public void DoWhatIsShown()
    {
        Host.Tap(Hand.IsActive ? Hand.CanvasPosition : Anywhere);
        Host.Advance(0.3);
    }

    /// <summary>Checks that nothing of a lesson is left on the screen or blocks the player.</summary>
    public void AssertFree()
    {
        Host.Advance(2);
        Assert.Equal((false, false, false), (Tutorials.InProgress, Hand.IsActive, Speech.IsActive));
        Assert.Equal((false, null), (Lesson.Solid, Host.Find<TutorialBackground>(nameof(TutorialBackground))));
        Assert.Empty(Host.World.Input.SoftBlock.Holders.Concat(Host.World.Input.HardBlock.Holders));
    }
}
