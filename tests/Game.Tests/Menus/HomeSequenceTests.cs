/*
 * Checks what the player meets on arriving at home: the daily reward, waiting prizes, new events
 * and counters that catch up with the balance. Each test sets up a HomeStage, changes the player,
 * the popups or the events, and lets time pass. Waiting things are looked at on arrival, so
 * ArriveAgain repeats that step within the same session. The tests then compare the open popup,
 * the queue of updates or the counters.
 */
using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Home;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests;

public sealed class HomeSequenceTests
{
    [Fact]
    public void TheDailyRewardOpensFirstAndOnlyOncePerSession()
    {
        using var stage = new HomeStage(level: 12);
        Assert.True(stage.Host.Shows("Claim"));
        var coins = HomeStage.Player.GetCurrentSoftCurrency();
        stage.Host.Tap("Claim");
        stage.Host.Advance(3);
        Assert.Null(stage.Managers.m_PopupManager.GetCurrentPopup());
        Assert.Equal(1, HomeStage.Player.dailyRewardAmount);
        Assert.True(HomeStage.Player.GetCurrentSoftCurrency() > coins);
        Assert.False(GameUtils.IsInputDisabled());

        // Without a time of the last claim, the date can no longer hold the reward back. If the
        // popup still stays closed, the session itself remembers that it was shown.
        HomeStage.Player.dailyRewardTime = default;
        ArriveAgain(stage);
        Assert.Null(stage.Managers.m_PopupManager.GetCurrentPopup());
    }

    [Fact]
    public void AWaitingRewardOpensWhenThePlayerReturnsFromAnotherSection()
    {
        using var stage = new HomeStage();
        var menus = MenusScreenManager.Instance;
        // The player has to leave home before the prize is added, so that only the return can open
        // it.
        menus.SetSection(MenusScreenManager.MenuSection.COLLECTION);
        stage.Host.Advance(1);
        var prize = new PurchaseDef.Item { m_ItemType = Global.ITEM_TYPE.CURRENCY, m_ItemId = (int)Global.CURRENCY_TYPE.SOFT, m_Amount = 70 };
        stage.Join("lanterns",
            new() { m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD, m_PurchaseDef = new() { m_Id = "prize", m_Items = [prize] } });

        menus.SetSection(MenusScreenManager.MenuSection.HOME);
        stage.Host.Advance(1);
        Assert.NotNull(stage.Managers.m_PopupManager.GetCurrentPopup());
    }

    [Fact]
    public void NewEventsAppearOnlyAfterAnOpenPopupCloses()
    {
        using var stage = new HomeStage();
        stage.Run(stage.Hub.Initialize());
        stage.Join("lanterns");
        stage.Hub.AddPendingUpdateEvent("lanterns", EventUpdateType.NEW, EVENT_TYPE.SOLO_PROGRESSION, openPopup: false);
        stage.Managers.m_PopupManager.PushPopup(PopupType.CONFIRMATION);
        ArriveAgain(stage);
        // The update is kept and not dropped while the popup is open, so the next arrival can
        // still show it.
        Assert.Single(stage.Hub.GetPendingUpdates());

        // Skipping the animation closes the popup at once, before the next arrival looks for one.
        stage.Managers.m_PopupManager.PopPopup(skipAnimation: true);
        ArriveAgain(stage);
        Assert.Empty(stage.Hub.GetPendingUpdates());
        // After two arrivals the diary has a single entry, so the first one showed nothing.
        Assert.Equal(["lanterns appears at 1"], stage.Diary);
    }

    [Fact]
    public void CountersShowTheBalanceAfterAnInterruptedArrivalAtHome()
    {
        using var stage = new HomeStage();
        var (local, home, player) = (GameUtils.PlayerLocalState, stage.Home, HomeStage.Player);
        player.m_RealHardCurrency = 3;
        (local.m_WonLastGame, local.m_CoinsLastGame, local.m_WealthLastGame) = (true, 15, 40);
        // Read before the arrival starts: these are the amounts that the counters must show in the
        // end.
        var balance = (player.GetCurrentSoftCurrency(), 3, TextFormatter.FormatWealth(player.GetTotalWealth()));

        var arrival = stage.Managers.StartRoutine(MenusScreenManager.Instance.OnShowScene());
        stage.Host.RunFrames();
        // During the arrival the counters begin at the amounts from before the last game: 15 coins
        // less, 2 diamonds instead of 3, and 40 less wealth.
        Assert.Equal((balance.Item1 - 15, 2, TextFormatter.FormatWealth(player.GetTotalWealth() - 40)), Shown());
        // Stopping the routine cuts off the animations that would have counted up. The counters
        // must reach the true balance without them.
        arrival.Stop();
        stage.Host.Advance(1);
        Assert.Equal(balance, Shown());

        (int, int, string?) Shown() => (home.m_GoldTracker.GetAmount(), home.m_DiamondTracker.GetAmount(), home.m_CollectionValueTracker.ShownText);
    }

    /// <summary>
    /// The three seconds give the steps of the arrival time to open their popups before a test
    /// looks.
    /// </summary>
    private static void ArriveAgain(HomeStage stage)
    {
        MenusScreenManager.Instance.ForceSetHome();
        stage.Host.Advance(3);
    }
}
