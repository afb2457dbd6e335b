/*
 * Tests how lives are lost, refilled over time, made unlimited and capped. The player reads the
 * time from the static GameClock, which the constructor points at a fake clock before each test;
 * Wait moves that clock, so no test really waits. Refill times are stored in m_TimesTillNextTry,
 * and GetCurrentTries credits those that are due, so the tests ask for the lives before they look
 * at the remaining refills. m_Announced collects what OnLivesChanged reports.
 */
using Microsoft.Extensions.Time.Testing;

namespace Starveil.Rules.Tests;

public class LivesTests
{
    private readonly FakeTimeProvider m_Clock = new(new DateTimeOffset(2031, 5, 20, 12, 0, 0, TimeSpan.Zero));
    private readonly PlayerData m_Player;
    private readonly List<int> m_Announced = [];

    public LivesTests()
    {
        GameClock.Source = m_Clock;
        m_Player = TestPlayer.New();
        m_Player.OnLivesChanged += m_Announced.Add;
    }

    [Fact]
    public void LostLivesComeBackOneAfterTheOther()
    {
        m_Player.AddTries(-1);
        Wait(10);
        m_Player.AddTries(-1);

        // The first life is due 30 minutes after its loss, and 10 have passed, so 20 remain. The
        // second starts its 30 minutes only when the first is back: 20 + 30 = 50.
        Assert.Equal([20, 50], MinutesToRefills());
        Wait(20);
        Assert.Equal(4, m_Player.GetCurrentTries());

        m_Announced.Clear();
        Wait(30);
        Assert.Equal(5, m_Player.GetCurrentTries());
        // Asking again must neither add another life nor announce the same one twice.
        Assert.Equal(5, m_Player.GetCurrentTries());
        Assert.Equal([5], m_Announced);
        Assert.Equal(0, m_Player.GetNextLifeTimeTicks());
    }

    [Fact]
    public void AReturnedLifeCancelsTheLatestRefill()
    {
        // The refills are now due in 30 and 60 minutes. The returned life removes the later one,
        // so the wait for the next life doesn't start over.
        m_Player.AddTries(-2);

        m_Player.AddTries(1);

        Assert.Equal((4, 4), (m_Player.GetCurrentTries(), m_Announced[^1]));
        Assert.Equal([30], MinutesToRefills());
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(1, 3)]
    [InlineData(10, 5)]
    public void UnlimitedLivesAreNotSpentButGiftsAreKept(int change, int livesAfterwards)
    {
        // Five lives less three leave 2. While lives are unlimited a loss is ignored, but a gift
        // counts: 2 + 1 = 3, and 2 + 10 is cut to the limit of 5. The 6 minutes outlast the
        // unlimited time but not the first refill.
        m_Player.AddTries(-3);
        m_Player.AddLifesInfTime(5);

        m_Player.AddTries(change);

        Assert.Equal(int.MaxValue, m_Player.GetCurrentTries());
        Wait(6);
        Assert.Equal(livesAfterwards, m_Player.GetCurrentTries());
    }

    [Fact]
    public void TimeWithUnlimitedLivesAddsUpEvenDuringABuff()
    {
        m_Player.m_AccountBuffs.Add(new() { m_BuffId = PlayerData.ACCOUNT_BUFFS.INF_LIFES });
        m_Player.AddLifesInfTime(10);
        m_Player.AddLifesInfTime(10);
        // The buff has no end of its own, hence long.MaxValue. The two spans of 10 minutes still
        // add up to 20 behind it, and at exactly 20 minutes they are over.
        Assert.Equal(long.MaxValue, m_Player.GetInfiniteLivesTime());

        m_Player.m_AccountBuffs.Clear();
        Wait(19);
        Assert.True(m_Player.HasInfiniteLives());
        Wait(1);
        Assert.False(m_Player.HasInfiniteLives());
    }

    [Fact]
    public void TheLifeLimitDropsWhenTheSeasonPassEnds()
    {
        m_Player.m_SubscribedBattlepass["pass"] = new() { m_State = { m_EndDate = GameClock.UtcNow.AddMinutes(1) } };
        (m_Player.m_MaxLives, m_Player.m_MaxLivesEvent) = (Global.MAX_LIVES_BATTLEPASS, "pass");
        m_Player.m_Tries = Global.MAX_LIVES_BATTLEPASS;
        // The pass allows 8 lives, so 2 are left and 6 refills wait. Once it ends the limit is 5,
        // and only the first 3 refills are kept, now 2 minutes closer.
        m_Player.AddTries(-6);
        Assert.Equal((2, 6), (m_Player.GetCurrentTries(), m_Player.m_TimesTillNextTry.Count));

        Wait(2);

        Assert.Equal((2, 5, ""), (m_Player.GetCurrentTries(), m_Player.m_MaxLives, m_Player.m_MaxLivesEvent));
        Assert.Equal([28, 58, 88], MinutesToRefills());
    }

    [Fact]
    public void LivesStillRefillAfterTheClockWasSetBack()
    {
        var today = m_Clock.GetUtcNow();
        m_Clock.Advance(TimeSpan.FromDays(365));
        m_Player.AddTries(-2);

        // Advance accepts no negative span, so a second clock takes over. The stored refills now
        // lie a year ahead and have to be planned again from the current time, 30 minutes apart.
        GameClock.Source = new FakeTimeProvider(today);

        Assert.Equal(3, m_Player.GetCurrentTries());
        Assert.Equal([30, 60], MinutesToRefills());
    }

    private void Wait(double minutes) => m_Clock.Advance(TimeSpan.FromMinutes(minutes));

    private IEnumerable<double> MinutesToRefills() =>
        m_Player.m_TimesTillNextTry.Select(time => TimeSpan.FromTicks(time - GameClock.UtcNow.UtcTicks).TotalMinutes);
}
