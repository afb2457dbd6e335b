/*
 * Checks the timer event of the managers, which fires about once per second of game time. Each
 * test drives a fresh TestApp by advancing its simulated clock, so no real time passes, and counts
 * ticks or reads the play time kept for the next session.
 */
namespace Starveil.Game.Tests.App.Managers;

public sealed class TimerTests : IDisposable
{
    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void OneFailingHandlerNeverStopsTheOthers()
    {
        var (before, after, faults) = (0, 0, new List<string>());
        m_App.Host.World.Faults.Reported += (message, _) => faults.Add(message);
        m_App.Managers.m_OnTimerEvent += () => before++;
        m_App.Managers.m_OnTimerEvent += () => throw new InvalidOperationException("broken label");
        m_App.Managers.m_OnTimerEvent += () => after++;

        // Five whole seconds fit into 5.5, so each handler runs 5 times. The third handler still
        // counts 5, and every throw arrives as one report.
        m_App.Host.Advance(5.5);
        Assert.Equal((5, 5, 5), (before, after, faults.Count));
    }

    [Fact]
    public void TheTimerStopsWhileTheGameIsPaused()
    {
        var ticks = 0;
        m_App.Managers.m_OnTimerEvent += () => ticks++;
        m_App.Host.World.TellPause(true);
        m_App.Host.Advance(5);
        Assert.Equal(0, ticks);
        m_App.Host.World.TellPause(false);
        m_App.Host.Advance(2.5);
        Assert.InRange(ticks, 2, 3);
    }

    [Fact]
    public void TheNextSessionKnowsThePlayTimeOfThePreviousOne()
    {
        Assert.Null(m_App.Managers.m_PreviousSessionDuration);
        m_App.Host.Advance(100);

        // Five minutes on the phone do not count.
        m_App.Host.World.TellPause(true);
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddMinutes(5));
        m_App.Host.World.TellPause(false);
        // Play time is 100 + 200 = 300 seconds. With the pause it would be 600, far outside the
        // accepted range of 240 to 300.
        m_App.Host.Advance(200);

        m_App.Restart(after: TimeSpan.FromHours(8));
        Assert.InRange(m_App.Managers.m_PreviousSessionDuration!.Value, 240, 300);
        m_App.Restart(after: TimeSpan.Zero);
        Assert.Null(m_App.Managers.m_PreviousSessionDuration);
    }
}
