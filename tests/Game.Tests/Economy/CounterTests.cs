/*
 * Plays reward animations on the home screen and checks what the counters for coins, customization
 * currency, lives and wealth show during and after them. The screen begins with 1000 coins, 300
 * customization currency and five lives. Winning coins here only starts the animation: the counter
 * drops by the amount and climbs back to the balance as icons arrive. Tests that need another
 * balance set it on the player directly. Time passes only when the host advances, so the values in
 * between can be predicted.
 */
using Starveil.App;
using Starveil.Economy;
using Starveil.Home;
using Starveil.Ui;
using static Starveil.Game.Tests.Economy.RewardsScreen;

namespace Starveil.Game.Tests.Economy;

/// <summary>
/// Counters must end up with the player's real balance, even if currencies are flying to them or the screen closes in the meantime.
/// </summary>
public sealed class CounterTests : IDisposable
{
    private readonly RewardsScreen m_Screen = new();

    private HeadlessHost Host => m_Screen.Host;
    private HomeScreenController Home => m_Screen.Home;

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void TheCoinCounterRisesWithEachArrivingCoin()
    {
        var shown = new List<int>();
        var flight = Home.StartRoutine(Home.WinCoins(25));
        // The condition is evaluated repeatedly while the flight lasts, which makes it a
        // convenient place to record the counter.
        Host.RunUntil(() =>
        {
            shown.Add(Home.m_GoldTracker.GetAmount());
            return flight.IsDone;
        });
        // The 25 coins fly as 12 icons: eleven are worth 2 and the last one 3. The counter thus
        // shows 975, 977 and so on up to 997, and then 1000.
        Assert.Equal(Enumerable.Range(975, 25).Where((_, i) => i % 2 == 0 && i < 23).Append(1000),
            shown.Append(Home.m_GoldTracker.GetAmount()).Distinct());
        Assert.False(Home.m_CoinsAnimationInProgress);
    }

    [Theory]
    [InlineData(9, 9)]
    [InlineData(10, 10)]
    [InlineData(20, 11)]
    [InlineData(21, 12)]
    [InlineData(199, 29)]
    [InlineData(200, 20)]
    public void LargeAmountsNeedFewIcons(int amount, int icons)
    {
        // The number of icons does not simply grow with the amount: 199 coins need 29, but 200
        // only 20. Whatever the number, the shares must add up to the exact amount.
        var (count, sum) = (0, 0);
        Home.m_GoldSpawner.m_OnCurrencySpawnedAction = share => (count, sum) = (count + 1, sum + share);
        var flight = Home.StartRoutine(Home.WinCoins(amount));
        Host.RunUntil(() => flight.IsDone);
        Assert.Equal((icons, amount), (count, sum));
    }

    [Theory]
    [InlineData("the flight is stopped")]
    [InlineData("a level takes the screen")]
    [InlineData("the counter is hidden")]
    [InlineData("a second flight begins")]
    [InlineData("the player pays")]
    [InlineData("somebody forgets to let it follow again")]
    public void CountersShowTheBalanceAfterAnInterruptedAnimation(string what)
    {
        var flight = Home.StartRoutine(Home.WinCoins(100));
        Home.StartRoutine(Home.WinCustomizationCurrency(95));
        Host.Advance(0.9);
        // After 0.9 seconds some coins have arrived but not all, so each interruption below
        // happens in the middle of the count from 900 to 1000.
        Assert.InRange(Home.m_GoldTracker.GetAmount(), 901, 999);
        switch (what)
        {
            case "the flight is stopped": flight.Stop(); break;
            case "a level takes the screen": ShowMenus(false); break;
            case "the counter is hidden": Home.m_GoldTracker.Active = false; break;
            case "a second flight begins":
                // The balance rises to 1050 before the second flight begins, as its coins belong
                // to the player already. The counter must not jump to the balance while icons are
                // still on their way.
                Player.m_RealSoftCurrency += 50;
                Home.StartRoutine(Home.WinCoins(50));
                Home.StartRoutine(Home.WinCustomizationCurrency(5));
                Assert.InRange(Home.m_GoldTracker.GetAmount(), 901, 999);
                break;
            case "the player pays": Player.m_RealSoftCurrency = 30; break;
            // Covers the last case: the counter is left untracked, and closing and opening the
            // menus has to make it follow the balance again.
            default:
                Home.m_GoldTracker.Untrack();
                ShowMenus(false);
                break;
        }
        Host.RunFrames();
        ShowMenus(true);
        Home.m_GoldTracker.Active = true;
        // In these two cases no animation is left to wait for, so the balance has to be right as
        // soon as the menus are back.
        if (what is "the flight is stopped" or "a level takes the screen") Assert.Equal(Player.m_RealSoftCurrency, Home.m_GoldTracker.GetAmount());
        // Both flags must be cleared even after an interruption; otherwise this never ends well
        // and the test fails.
        Host.RunUntil(() => !Home.m_CoinsAnimationInProgress && !Home.m_CustomizationAnimationInProgress);
        Host.Advance(0.5);
        Home.m_CustomizationTracker.Active = true;
        Assert.Equal((Player.m_RealSoftCurrency, 300), (Home.m_GoldTracker.GetAmount(), Home.m_CustomizationTracker.GetAmount()));
        // Icons that were in the air during the interruption must not stay on the screen.
        Assert.DoesNotContain(m_Screen.Scene.GetComponentsInChildren<AnimatedCoin>(), coin => coin.IsActive);
    }

    [Fact]
    public void AnUntrackedCounterFollowsOnlyExplicitChanges()
    {
        var gold = Home.m_GoldTracker;
        gold.Untrack();
        Player.m_RealSoftCurrency = 500;
        gold.IncreaseAmount(-30);
        Host.RunFrames();
        // The counter shows 1000 - 30 and ignores the balance of 500 until it is tracked again.
        Assert.Equal(970, gold.GetAmount());
        gold.Track();
        Assert.Equal(500, gold.GetAmount());

        // The balance is changed first, and the animation begins before another frame runs, so it
        // counts from the 500 still shown up to the new balance.
        Player.m_RealSoftCurrency = 510;
        var counting = gold.StartRoutine(gold.IncreaseAmountAnimated(10));
        Host.Advance(0.15);
        Assert.InRange(gold.GetAmount(), 502, 509);
        Host.RunUntil(() => counting.IsDone, 0.2);
        Assert.Equal(510, gold.GetAmount());
    }

    [Fact]
    public void TheLivesCounterShowsTheTimeUntilTheNextLife()
    {
        var lives = Home.m_LivesTracker;
        Assert.Equal("5 Max", lives.ShownText);
        Player.AddTries(-5);
        Host.RunFrames();
        Assert.Equal("0 29:59", lives.ShownText);
        var seen = new HashSet<string>();
        for (var second = 0; second < 10; second++)
        {
            Host.Advance(1);
            seen.Add(lives.ShownText);
        }
        // Ten different texts in ten seconds, from 29:59 down to 29:50, mean that no second is
        // skipped or shown twice.
        Assert.Equal(10, seen.Count);
        Assert.Equal("0 29:50", lives.ShownText);

        // With the ten seconds above and the one that SkipTime adds, 30:05 have passed. One life
        // is back, and the next is due in 29:55.
        SkipTime(TimeSpan.FromMinutes(29.9));
        Assert.Equal("1 29:55", lives.ShownText[..7]);
        // A life stored from a friend is announced by an exclamation mark, which is why the text
        // above is compared only up to its seventh character.
        Player.m_StoredTries["friend"] = "";
        Host.Advance(1);
        Assert.True(Host.Shows("!"));
    }

    [Fact]
    public void EndlessLivesShowTheRemainingTime()
    {
        var lives = Home.m_LivesTracker;
        // This counter shows one life more than the player has, so 4 lives appear as the full 5.
        var withTheOneInPlay = m_Screen.Scene.Add(new LivesTracker { m_FakeOneMoreLive = true });
        Player.AddTries(-1);
        Host.RunFrames();
        Assert.Equal(("4 29:59", "5 Max"), (lives.ShownText, withTheOneInPlay.ShownText));
        Player.AddLifesInfTime(130);
        Host.RunFrames();
        Assert.Equal("2h 2:09:59", lives.ShownText);
        // After 131 minutes the 130 endless ones are over, and the missing life has been regained
        // in the meantime.
        SkipTime(TimeSpan.FromMinutes(131));
        Assert.Equal("5 Max", lives.ShownText);

        Player.m_AccountBuffs.Add(new() { m_BuffId = PlayerData.ACCOUNT_BUFFS.INF_LIFES });
        Host.RunFrames();
        Assert.Equal("", lives.ShownText);
    }

    [Fact]
    public void WealthCountsUpToTheLatestValue()
    {
        // The counter is handled manually, so the values set here are not replaced by the player's
        // own wealth.
        var counter = m_Screen.Scene.Add(new CollectionValueTracker(isLarge: true) { m_HandleManually = true });
        counter.SetValue(400, animate: false);
        Assert.True(Host.Shows("Newcomer") && Host.Shows("1,000"));
        counter.SetValue(900, animate: true);
        Host.Advance(0.4);
        // 650 is halfway between 400 and 900.
        Assert.Equal("$650", counter.ShownText);
        // A new target during the count does not start it over: 1400 is reached within the time
        // that the first count had left.
        counter.SetValue(1400, animate: true);
        Host.Advance(0.42);
        Assert.Equal("$1,400", counter.ShownText);
        Assert.True(Host.Shows("Apprentice"));

        // Nobody celebrates a loss.
        counter.SetValue(100, animate: true);
        Assert.Equal("$100", counter.ShownText);
        counter.SetValue(int.MaxValue, animate: false);
        Assert.False(counter.GetComponentInChildren<ProgressBar>()!.IsActive);
    }

    [Fact]
    public void WealthIsUpToDateWhenTheMenusOpenAgain()
    {
        var counter = Home.m_CollectionValueTracker;
        Player.m_RealCollectionValue = 500;
        counter.Untrack();
        counter.SetValue(200, animate: false);
        Host.Advance(2);
        // An untracked counter keeps its value for as long as the menus stay open, although the
        // player's wealth is 500.
        Assert.Equal("$200", counter.ShownText);
        ShowMenus(false);
        ShowMenus(true);
        Host.Advance(1);
        Assert.Equal("$500", counter.ShownText);
    }

    /// <summary>Popups stay loaded when the player changes the language, and their counters with them.</summary>
    [Fact]
    public void WealthIsWrittenAsIsUsualInTheChosenLanguage()
    {
        Player.m_RealCollectionValue = 1500;
        Host.Advance(2);
        Assert.Equal("$1,500", Home.m_CollectionValueTracker.ShownText);
        ShowMenus(false);
        Localization.CurrentLanguage = (int)SettingsManager.GameLanguage.German;
        // The wealth itself has not changed, so opening the menus must rewrite the text even for
        // an equal value, and before a frame runs.
        ShowMenus(true);
        Assert.Equal(TextFormatter.FormatWealth(1500), Home.m_CollectionValueTracker.ShownText);
    }

    /// <summary>
    /// Switches the whole scene off and on, as happens when a level takes the screen.
    /// </summary>
    private void ShowMenus(bool on) => m_Screen.Scene.Active = on;

    private void SkipTime(TimeSpan time)
    {
        // The clock jumps without any frames in between. The second that follows lets the counters
        // notice, and has to be included when calculating expected times.
        Host.Clock.SetUtcNow(Host.Clock.UtcNow + time);
        Host.Advance(1);
    }
}
