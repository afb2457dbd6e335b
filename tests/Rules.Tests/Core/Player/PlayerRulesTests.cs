/*
 * Checks the player's stored state and the rules that change it: balances, boosters, power-ups,
 * wealth and streaks. xUnit creates a new instance for each test case, so the constructor gives
 * each one a player fresh from TestPlayer.New. It also hands a fake clock to the static
 * GameClock.Source, which code outside the test reads too, so time passes only when a test
 * advances m_Clock. Most tests call one rule on m_Player and then compare several values as one
 * tuple, which fails if any of them is off.
 */
using Microsoft.Extensions.Time.Testing;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules.Tests;

public class PlayerRulesTests
{
    private readonly FakeTimeProvider m_Clock = new();
    private readonly PlayerData m_Player;

    public PlayerRulesTests()
    {
        // The clock is replaced before the player is built, so that a time read during the reset
        // comes from the fake clock as well.
        GameClock.Source = m_Clock;
        m_Player = TestPlayer.New();
    }

    [Fact]
    public void ANewPlayerStartsWithLivesCurrencyAndAJewel()
    {
        Assert.Equal((1, 5, 5), (m_Player.m_Level, m_Player.GetCurrentTries(), m_Player.m_MaxLives));
        Assert.Equal((600, 0, 300, 2), (m_Player.GetCurrentSoftCurrency(), m_Player.GetCurrentHardCurrency(),
            m_Player.GetCurrentCustomizationCurrency(), m_Player.GetCurrentAITickets()));
        Assert.Equal([null, null, null, null], m_Player.m_GallerySlots);
        Assert.Equal("1", Assert.Single(m_Player.m_Jewels).instanceId);
        Assert.True(m_Player.m_CurrentJewel == m_Player.m_FavouriteJewels[0] && m_Player.m_Jewels[0].IsEqual(m_Player.m_CurrentJewel));
    }

    [Fact]
    public void AResetKeepsThePlayersIdentityAndPendingEvents()
    {
        // A player with something in every collection is needed here, because on a new one an
        // emptied list and a kept list would look the same.
        var player = TestPlayer.InFullUse();
        (player.id, player.abSelection, player.m_Seed) = ("server-id", Global.ABTestingIDs.C, 77);

        player.ResetToDefault(0);

        Assert.Equal(("server-id", Global.ABTestingIDs.C, 77), (player.id, player.abSelection, player.m_Seed));
        Assert.Single(player.m_PendingEventsToValidate!);
        Assert.Single(player.m_SubscribedEndlessLoop);
        Assert.Single(player.m_SubscribedRankingEvents);
        Assert.Empty(player.m_SubscribedBattlepass);
        // The recorded maximum still stands at the 300 that InFullUse assigned as collection
        // value, so it outlives the reset just as the identity does.
        Assert.Equal(300, player.m_RealMaxCollectionValue);
    }

    [Fact]
    public void AnUnlimitedBoosterIsNotUsedUp()
    {
        m_Player.AddPowerUpInfTime((int)PreBooster.BOMB, 10);
        // A second grant extends the first: 10 and 5 minutes end 15 minutes after the unmoved
        // clock's time, not 5. While it runs, the amount reads int.MaxValue.
        m_Player.AddPowerUpInfTime((int)PreBooster.BOMB, 5);
        Assert.Equal((int.MaxValue, true, GameClock.UtcNow.AddMinutes(15).UtcTicks), m_Player.GetBoosterAmount(PreBooster.BOMB));
        Assert.True(m_Player.UseBooster(PreBooster.BOMB));

        // At exactly 15 minutes the unlimited time is already over, so the end instant no longer
        // belongs to it.
        m_Clock.Advance(TimeSpan.FromMinutes(15));
        // The stock is still the 4 the player started with, which shows that the use during the
        // unlimited time was not deducted.
        Assert.Equal((4, false, 0), m_Player.GetBoosterAmount(PreBooster.BOMB));
        // Each element of this sequence is one call: four uses empty the stock and the fifth is
        // refused.
        Assert.Equal([true, true, true, true, false], Enumerable.Range(0, 5).Select(_ => m_Player.UseBooster(PreBooster.BOMB)));
    }

    [Theory]
    [InlineData(PreBooster.UNDEFINED)]
    [InlineData(PreBooster.DRONE)]
    [InlineData((PreBooster)99)]
    public void InvalidPreLevelBoostersAreIgnored(PreBooster kind)
    {
        // m_PreBoosters has only three counts and these kinds own none of them. Adding one must
        // neither throw nor land in another kind's count, which the untouched [4, 4, 4] confirms.
        m_Player.AddBooster((int)kind, 3);
        m_Player.AddPowerUpInfTime((int)kind, 3);

        Assert.Equal((0, false, 0), m_Player.GetBoosterAmount(kind));
        Assert.False(m_Player.UseBooster(kind));
        Assert.Equal([4, 4, 4], m_Player.m_PreBoosters);
    }

    [Fact]
    public void PowerUpsAreCountedByKind()
    {
        var changes = 0;
        m_Player.OnPowerUpsChanged += () => changes++;

        // A negative amount takes away: 4 - 3 leaves one, so the first use below succeeds and the
        // second fails.
        m_Player.AddPowerUp((int)PowerUp.POWERUP_TYPE.GOLDIFIER, -3);

        Assert.True(m_Player.UsePowerUp(PowerUp.POWERUP_TYPE.GOLDIFIER));
        Assert.False(m_Player.UsePowerUp(PowerUp.POWERUP_TYPE.GOLDIFIER));
        Assert.False(m_Player.UsePowerUp(PowerUp.POWERUP_TYPE.UNDEFINED));
        Assert.Equal([4, 4, 4, 4, 0], m_Player.m_PowerUps);
        // One notification comes from the addition and one from the successful use; the two
        // refused uses raise none.
        Assert.Equal(2, changes);
    }

    [Fact]
    public void CoinsCannotBeOverspentAndListenersAreNotifiedOfChanges()
    {
        var told = new List<string>();
        // The handler notes both the balance it is given and the one the player still reports. The
        // expected "0, before 600" therefore fixes that this event is raised before the new
        // balance is stored.
        m_Player.OnSoftCurrencyChanged += balance => told.Add($"{balance}, before {m_Player.GetCurrentSoftCurrency()}");
        m_Player.OnSoftCurrencyChangedTracking += (change, source) => told.Add($"{change} for {source}");

        // One coin more than the 600 owned is refused as a whole, and no entry for it appears in
        // the list below.
        Assert.False(m_Player.SubstractSoftCurrency(601, "dream"));
        Assert.True(m_Player.SubstractSoftCurrency(600, "moves"));
        m_Player.AddSoftCurrency(50);

        Assert.Equal(["0, before 600", "-600 for moves", "50, before 0", "50 for "], told);
    }

    [Fact]
    public void ThePreviousAndTheHighestWealthAreRemembered()
    {
        m_Player.m_CollectionValue = 100;
        // Cleared so that the next assignment has to fill it: going from 100 to 150 records 100.
        m_Player.m_PreviousCollectionValue = null;

        m_Player.m_CollectionValue = 150;
        // Wealth peaks here at 150 + 30 = 180. Lowering the extra to 10 brings the total to 160
        // but leaves the maximum at 180.
        m_Player.m_PlayerExtraWealth = 30;
        m_Player.m_PlayerExtraWealth = 10;

        Assert.Equal((160, 180, 100, 10), (m_Player.GetTotalWealth(), m_Player.m_RealMaxCollectionValue,
            m_Player.m_PreviousCollectionValue, m_Player.m_RealPlayerExtraWealth));
    }

    [Theory]
    [InlineData(-2, 1, 0)]
    [InlineData(0, 1, 1)]
    [InlineData(3, 4, 1)]
    public void AWinGrowsTheStreakAndGivesTheLifeBack(int streak, int streakAfterwards, int firstTimeWins)
    {
        // A negative streak counts losses, so a win from -2 starts again at 1 instead of going to
        // -1, and it is not counted as a first-time win. From 0 or 3 the streak grows by one and
        // the win is counted.
        m_Player.m_Streak = streak;
        // Takes the lives from 5 to 3, so there is room to see the win give one back and end at 4.
        m_Player.AddTries(-2);

        m_Player.OnLevelWin(increaseLevel: true, inEndlessLoop: false);

        Assert.Equal((streakAfterwards, firstTimeWins), (m_Player.m_Streak, m_Player.m_Stats.m_FistTimeWins));
        Assert.Equal((4, 1, 2), (m_Player.GetCurrentTries(), m_Player.GetCurrentHardCurrency(), m_Player.m_Level));
    }

    [Fact]
    public void LossesTurnTheStreakNegativeAndEndMaribelsGift()
    {
        (m_Player.m_Streak, m_Player.m_Level) = (5, Global.MARIBELS_GIFT_EVENT_UNLOCK);
        Assert.True(m_Player.HasMaribelsGiftActive());

        // The first loss drops the whole streak of 5 to -1 and the second makes it -2; it does not
        // count down from 5 to 3.
        m_Player.OnLevelLose();
        m_Player.OnLevelLose();

        Assert.Equal(-2, m_Player.m_Streak);
        Assert.False(m_Player.HasMaribelsGiftActive());
        Assert.Equal(1, m_Player.NeededLevelsToAccessMaribelsGift());
    }
}
