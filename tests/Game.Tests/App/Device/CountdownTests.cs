/*
 * Checks a countdown timer against the simulated clock. Begin sets the timer up so that its end
 * raises m_Ends and each update adds the current text to m_Labels; the tests then move the clock
 * and read both.
 */
using static Starveil.App.CountdownTimer;

namespace Starveil.Game.Tests.App.Device;

public sealed class CountdownTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly CountdownTimer m_Timer = new();
    private readonly List<string> m_Labels = [];
    private int m_Ends;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void TheCountdownUpdatesEverySecondAndEndsOnce()
    {
        Begin(seconds: 3, CountdownEndState.COMPLETED);
        m_Timer.Start();
        m_App.Host.Advance(10);
        Assert.Equal(("COMPLETED", 1), (m_Labels[^1], m_Ends));
        Assert.InRange(m_Labels.Count, 3, 4);
        Assert.All(m_Labels.SkipLast(1), label => Assert.StartsWith("00:00:0", label));
    }

    [Fact]
    public void TheRemainingTimeFollowsClockChanges()
    {
        Begin(seconds: 7200, CountdownEndState.ENDED);
        m_App.Host.Advance(1.5);
        Assert.StartsWith("01:59:5", m_Labels[^1]);
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddHours(2));
        // The text is worked out from the clock when asked for, so it shows the jump at once. The
        // end callback waits for the next update.
        Assert.Equal(("FINISHED", 0), (m_Timer.GetRemainingText(), m_Ends));
        m_App.Host.Advance(1.5);
        Assert.Equal(1, m_Ends);
    }

    [Fact]
    public void ACountdownThatExpiresWhileStoppedEndsAfterRestarting()
    {
        Begin(seconds: 5, CountdownEndState.ENDED);
        m_Timer.Stop();
        m_App.Host.Advance(10);
        Assert.Empty(m_Labels);
        m_Timer.Start();
        m_App.Host.Advance(1.5);
        // The seconds missed while stopped aren't made up for: one update notices the end.
        Assert.Equal((1, 1), (m_Labels.Count, m_Ends));
    }

    [Fact]
    public void ACountdownCanBeRestartedFromItsEndCallback()
    {
        // The first end calls Begin and doesn't count itself, so m_Ends is 1 after the second
        // countdown, about four seconds in.
        m_Timer.Setup(GameClock.UtcNow.AddSeconds(2), () => Begin(seconds: 2, CountdownEndState.ENDED), null, CountdownEndState.ENDED);
        m_App.Host.Advance(6);
        Assert.Equal(1, m_Ends);
    }

    private void Begin(int seconds, CountdownEndState endState) =>
        m_Timer.Setup(GameClock.UtcNow.AddSeconds(seconds), () => m_Ends++, () => m_Labels.Add(m_Timer.GetRemainingText()), endState);
}
