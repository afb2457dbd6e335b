/*
 * Ends the program in the middle of menu lessons and checks that the player's possessions survive
 * and that they can still play. Each test gives LeaveAtEveryStep a starting player and the lessons
 * to come; it loads a save, lets the Pupil go some steps, restarts, compares, and finishes the
 * lesson if it returns. The rounds share one TestApp without a server, so each one writes its save
 * over the last in the same data folder.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>Players who end the program in the middle of a lesson.</summary>
public sealed class InterruptedLessonsTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly Pupil m_Pupil;

    public InterruptedLessonsTests()
    {
        m_Pupil = new Pupil(m_App);
        // TestApp's constructor switches lessons off, so they can only be allowed after it.
        GameUtils.AreTutorialsSkipped = false;
    }

    private static PlayerData Player => GameUtils.PlayerData;
    private TutorialManager Tutorials => m_App.Managers.m_TutorialManager;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void TheFirstDiamondIsSpentOnceEvenIfItsLessonIsInterrupted() =>
        LeaveAtEveryStep(steps: 5, new() { m_Level = 2, m_RealHardCurrency = 1 }, () => { }, lessons: 9);

    [Fact]
    public void TheFinishedRingIsKeptEvenIfItsLessonIsInterrupted() => LeaveAtEveryStep(steps: 9, new() { m_Level = 4, m_RealHardCurrency = 1 }, () =>
    {
        m_App.Host.Tap("Craft");
        m_App.Host.Advance(2);
        m_App.Host.Tap(m_App.Host.Get<Button>("Craft"));
        // Through the chest and the applause.
        m_App.WaitFor(() =>
        {
            m_App.Host.Tap(new Vector2(540, 1376));
            return Tutorials.InProgress;
        });
    }, 0, 1, 13);

    [Fact]
    public void TheLessonAboutMaribelsPresentCanBeInterrupted() =>
        LeaveAtEveryStep(steps: 3, new() { m_Level = 40, m_Streak = 2 }, () => { }, lessons: 17);

    /// <param name="like">The level, the diamonds and the streak of the player.</param>
    /// <param name="begin">What the player does until the first lesson begins.</param>
    private void LeaveAtEveryStep(int steps, PlayerData like, Action begin, params int[] lessons)
    {
        // Both ends count: with 3 steps there are four rounds, leaving after 0, 1, 2 and 3 steps.
        for (var step = 0; step <= steps; step++)
        {
            m_App.BeginWithSave(player =>
            {
                (player.m_Level, player.m_RealHardCurrency, player.m_Streak, player.m_MenusTutorialFlags) =
                    (like.m_Level, like.m_RealHardCurrency, like.m_Streak, -1);
                // The -1 above sets all bits, so lessons count as seen except those cleared here.
                foreach (var lesson in lessons) player.SetMenusTutorialFlag(lesson, false);
                if (like.m_Level == 4) player.m_Jewels[0].steps = [0, 1];
            });
            ArriveAtHome();
            begin();
            for (var i = 0; i < step; i++)
            {
                m_Pupil.Look();
                m_Pupil.DoWhatIsShown();
            }
            // Plain numbers, taken before the restart, because Player gives the newly loaded
            // document afterwards.
            var before = (Player.GetCurrentHardCurrency(), Player.m_Jewels[0].steps.Count, Player.GetTotalWealth());

            m_App.Restart(TimeSpan.FromMinutes(1));
            m_App.Begin();
            Assert.Equal(before, (Player.GetCurrentHardCurrency(), Player.m_Jewels[0].steps.Count, Player.GetTotalWealth()));
            ArriveAtHome();
            // Whoever leaves before the first step must get the lesson again. Later it may already
            // count as done.
            Assert.True(step > 0 || Tutorials.InProgress, $"Lesson {lessons[0]} is lost for whoever leaves when it begins.");
            if (Tutorials.InProgress) m_Pupil.Follow($"menus-{lessons[0]}-again-{step}");
            m_Pupil.AssertFree();
            m_App.CloseWhatWaitsAtHome();
            m_App.Host.Advance(1);
            MenusScreenManager.Instance.ShowPlayLevelPopup();
            m_App.Host.Advance(1);
            Assert.True(m_App.Host.Shows("Play"), $"Nobody can play on after leaving at step {step}.");
            // The next round's BeginWithSave runs the start itself, so it needs a program that has
            // only been opened.
            m_App.Restart(TimeSpan.FromMinutes(1));
        }
    }

    /// <summary>Closes what waits there until a lesson begins or the player is free.</summary>
    private void ArriveAtHome() => m_App.WaitFor(() =>
    {
        // Looking for the lesson first keeps a popup open if a lesson has begun on it.
        if (Tutorials.InProgress) return true;
        m_App.Managers.m_PopupManager.GetCurrentPopup()?.ClosePopup();
        return !GameMenusManager.Instance.IsHandlingMenusOnShowScene;
    });
}
