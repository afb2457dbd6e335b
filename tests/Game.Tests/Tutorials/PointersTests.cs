/*
 * Checks the highlight arrow and the video step of tutorials in a headless app. The arrow tests
 * build a small screen with Show, call ShowHighlightArrow and compare the result with fixed
 * coordinates. The video test launches a tutorial of one step for each way its preparation can go,
 * and moves the clock by hand between the assertions.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>What lessons can use besides words and the hand: an arrow, and a film.</summary>
public sealed class PointersTests : IDisposable
{
    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    /// <summary>
    /// The card is 200 high, and the expected tip lies 5 beyond its edge: 1520 - 100 - 5 = 1415
    /// above a low card, 420 + 100 + 5 = 525 below a high one.
    /// </summary>
    [Theory]
    [InlineData(1520, 1415, 0)]
    [InlineData(420, 525, 180)]
    public void AnArrowIsPlacedOnTheSideTowardsTheMiddleOfTheScreen(float middleOfThing, float tip, float rotation)
    {
        var (arrow, thing) = Show(new Vector2(540, middleOfThing));
        arrow.ShowHighlightArrow(true, thing);
        Assert.Equal((new Vector2(540, tip), rotation, true), (arrow.Position, arrow.Rotation, arrow.Active));
        arrow.ShowHighlightArrow(false, thing);
        Assert.False(arrow.IsActive);
    }

    /// <summary>
    /// With an offset of 1 the expected point lies exactly on the edge of the card, such as 540 -
    /// 100 = 440 on the left.
    /// </summary>
    [Theory]
    [InlineData(ArrowDirection.TOP, 540, 800, 0)]
    [InlineData(ArrowDirection.BOTTOM, 540, 1000, 180)]
    [InlineData(ArrowDirection.LEFT, 440, 900, -90)]
    [InlineData(ArrowDirection.RIGHT, 640, 900, 90)]
    public void AnArrowPointsAtAThingFromAnySide(ArrowDirection side, float x, float y, float rotation)
    {
        var (arrow, thing) = Show(new Vector2(540, 900));
        arrow.ShowHighlightArrow(true, thing, side, offset: 1);
        Assert.Equal((new Vector2(x, y), rotation), (arrow.Position, arrow.Rotation));
        Pictures.Save(m_App.Host, $"arrow-{side}");
    }

    [Fact]
    public void ALessonContinuesAfterItsVideoEvenIfTheVideoFails()
    {
        GameUtils.AreTutorialsSkipped = false;
        using var errors = new ErrorLog();
        m_App.StartOffline();
        var tutorials = m_App.Managers.m_TutorialManager;
        Func<Task> ready = () => Task.CompletedTask, never = () => new TaskCompletionSource().Task,
            broken = () => Task.FromException(new IOException("gone"));
        // The film lasts 2 seconds. A failed preparation has ended the lesson by the first check
        // at 0.5 s, a finished one plays until before 3.5 s, and one that never completes must be
        // given up by 11.5 s.
        foreach (var (prepare, seconds) in new[] { (ready, 3), (broken, 1), (never, 11) })
        {
            // Starts at zero for each film, so a time drawn by the previous one can't count for
            // this one.
            var shown = 0f;
            tutorials.LaunchCustomTutorial(new()
            {
                m_Steps =
                [
                    new()
                    {
                        m_TextConfiguration = TextConfiguration.HIDE,
                        m_AdvanceRequirement = AdvanceRequirement.WATCH_VIDEO,
                        m_Video = new(2, prepare, (_, _, time) => shown = time),
                    },
                ],
            });
            m_App.Host.Advance(0.5);
            Assert.Equal((prepare != broken, prepare != broken), (tutorials.InProgress, tutorials.m_VideoController.IsActive));
            Pictures.Save(m_App.Host, $"film-{seconds}");
            m_App.Host.Advance(seconds);
            Assert.Equal((false, false), (tutorials.InProgress, tutorials.m_VideoController.IsActive));
            Assert.Equal(prepare == ready, shown > 0);
        }
    }

    private (TutorialArrowHandler Arrow, Element Thing) Show(Vector2 middle)
    {
        var screen = m_App.Host.Root.Add(new Canvas());
        screen.Add(new Artwork(canvas => canvas.Quiet()));
        var thing = screen.Add(new Card { Width = 200, Height = 200, Anchors = Anchors.TopLeft, Position = middle });
        return (screen.Add(new TutorialArrowHandler()), thing);
    }
}
