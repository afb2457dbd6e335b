/*
 * Feeds events, rewards and limited offers to a running home screen and checks which buttons,
 * popups and payments follow. A test changes the player's data with Join, the hub's queue with
 * Tell or the list of offers. Then Run takes a routine of the screen to its end, or a refresh and
 * passing time let the screen react. Results are read from the ids still queued, the stage's diary
 * and the buttons in the containers.
 */
using Starveil.Events;
using Starveil.Game.Tests.Events;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Rules.PurchaseDef;

namespace Starveil.Game.Tests.Home;

/// <summary>What happens at home to the news of events.</summary>
public sealed class HomeNewsTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no queue or player carries
    /// over.
    /// </summary>
    private readonly HomeStage m_Stage = new();

    /// <summary>
    /// Ids in the order of the queue, with repeated ones kept: "a a gone" means three updates. An
    /// empty queue gives an empty text.
    /// </summary>
    private string Waiting => string.Join(' ', m_Stage.Hub.GetPendingUpdates().Select(update => update.m_Id));

    public void Dispose() => m_Stage.Dispose();

    [Fact]
    public void AnEventBarCanBeMadeWhileAnotherSectionIsOpen()
    {
        var (bars, id) = (m_Stage.Home.m_EventContainerManager, HomeStage.Player.Join("hoard", points: 5));
        m_Stage.Home.m_ContainerContent.Active = false;
        bars.InitializeEvents(1, HomeStage.Player.GetAllEventsStateBase(includeOld: false));
        // Throws if a routine cannot start.
        m_Stage.Host.RunFrames();
        Assert.True(bars.HasEvent(id));
    }

    [Fact]
    public void AnEventCanBeginAndEndBeforeThePlayerIsHome()
    {
        m_Stage.Run(m_Stage.Hub.Initialize());
        m_Stage.Host.Advance(1);
        m_Stage.Join("a");
        // Four calls leave three updates: the second NEW for "a" adds nothing, but its ENDED is
        // queued beside the first NEW.
        foreach (var news in new[] { EventUpdateType.NEW, EventUpdateType.NEW, EventUpdateType.ENDED }) Tell("a", news);
        Tell("gone", EventUpdateType.ENDED);
        Assert.Equal("a a gone", Waiting);

        // The order matters, since a button must exist before it can show a win or end. The 2 is
        // the speed that the diary repeats in "appears at 2".
        m_Stage.Run(m_Stage.Home.HandleNewEvents(2));
        m_Stage.Run(m_Stage.Home.ShowEventsProgress(1));
        m_Stage.Run(m_Stage.Home.HandleEndedEvents());
        Assert.Equal(["a appears at 2", "a wins", "a ends"], m_Stage.Diary);
        // This event has no button that could disappear.
        Assert.Equal("gone", Waiting);
    }

    [Fact]
    public void OnlyRewardsThatAreGrantedLeaveTheQueue()
    {
        var prize = new Item { m_ItemType = Global.ITEM_TYPE.CURRENCY, m_ItemId = (int)Global.CURRENCY_TYPE.SOFT, m_Amount = 70 };
        m_Stage.Join("a", new() { m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD, m_PurchaseDef = new() { m_Id = "prize", m_Items = [prize] } });
        var before = HomeStage.Player.GetCurrentSoftCurrency();
        // Two of the four entries leave the queue, but the balance grows by 70 once, not twice:
        // "a" is backed by the reward in its joined event, while CLAIMED_REWARD stands for
        // something the player already has. No joined event backs "lost" or "unknown", so they
        // stay.
        foreach (var (id, source) in new[] { ("lost", RewardUpdateSource.EVENT), ("a", RewardUpdateSource.EVENT),
            ("unknown", RewardUpdateSource.SERVER_EVENT), ("had", RewardUpdateSource.CLAIMED_REWARD) })
            m_Stage.Hub.AddPendingUpdateReward($"Rewards_{id}", "Title", "", [prize], source, id);

        m_Stage.Run(m_Stage.Home.HandleRewards());
        Assert.Equal(("Rewards_lost Rewards_unknown", before + 70), (Waiting, HomeStage.Player.GetCurrentSoftCurrency()));
    }

    [Fact]
    public void ThePopupOfAnEventWithoutAButtonIsNotOpened()
    {
        Tell("a", EventUpdateType.POPUP_ONLY);
        m_Stage.Run(m_Stage.Home.HandlePopupEvents());
        Assert.Equal("a", Waiting);
    }

    /// <summary>
    /// One to three new events give (n + 1) / 2, so 3 gives 2. Seven would give 4 that way but is
    /// held at 3, and without new events the result is 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 1.5)]
    [InlineData(3, 2)]
    [InlineData(7, 3)]
    public void AnimationsRunFasterIfThereAreMoreEventsToShow(int events, float expected)
    {
        for (var i = 0; i < events; i++) Tell($"{i}", EventUpdateType.NEW);
        // An ended event does not count: in the first row it is the only update, and 0 is
        // expected.
        Tell("over", EventUpdateType.ENDED);
        Assert.Equal(expected, m_Stage.Home.GetAnimsSpeed(fromGameplay: false));
    }

    [Fact]
    public void NewEventButtonsUseTheOtherSideIfTheirSideIsFull()
    {
        for (var i = 0; i < 11; i++) m_Stage.Join($"{i}");
        var events = m_Stage.Home.m_EventContainerManager;
        events.InitializeEvents(0, HomeStage.Player.GetAllEventsStateBase(includeOld: false));
        m_Stage.Host.RunFrames();
        // 6 + 5 = 11: what one side cannot take goes to the other, and no event is left out.
        Assert.Equal((6, 5), (events.m_LeftContainer.Children.Count, events.m_RightContainer.Children.Count));
        m_Stage.Home.ClearAllEvents();
        Assert.Equal((0, 0), (events.m_LeftContainer.Children.Count, events.m_RightContainer.Children.Count));
    }

    [Fact]
    public void TheDailyTasksButtonAppearsAtTheUnlockLevelAndShowsProgress()
    {
        m_Stage.Run(m_Stage.Home.HandleNewEvents(1));
        Assert.Null(m_Stage.Host.Find<Element>("DailyTasks"));

        HomeStage.Player.m_Level = Global.DAILY_TASKS_UNLOCK;
        m_Stage.Run(m_Stage.Home.HandleNewEvents(1));
        Assert.NotNull(m_Stage.Host.Find<Element>("DailyTasks"));

        // What the last level has won is shown once, and the rewards that it reaches are granted with it.
        var tasks = HomeStage.Player.m_UserQuests[$"{QuestDef.QUEST_TIME.DAILY}"];
        tasks.m_CurrentPoints = m_Stage.Managers.m_OrrinDataManager.GetQuestGroup(QuestDef.QUEST_TIME.DAILY)!.m_Reward.logicProgression[0].s;
        // One progress to show gives the speed 1. Showing it brings m_LastClaimedPoints up to
        // m_CurrentPoints, so the same points give 0 afterwards.
        Assert.Equal(1, m_Stage.Home.GetAnimsSpeed(fromGameplay: true));
        m_Stage.Run(m_Stage.Home.ShowEventsProgress(1));
        Assert.Equal((0, tasks.m_CurrentPoints), (m_Stage.Home.GetAnimsSpeed(fromGameplay: true), tasks.m_LastClaimedPoints));

        // A player who has done all tasks and stays at home gets new ones when the day is over.
        foreach (var task in tasks.m_Quests!.m_QStates) task.m_CurrentValue = 1000;
        // The day began 24 hours less 2 seconds ago. The finished tasks are therefore still shown
        // after the refresh, and the 4 seconds below go past the end of the day.
        tasks.m_Quests.m_StartDate = GameClock.UtcNow.AddDays(-1).AddSeconds(2);
        m_Stage.Home.RefreshEventsDisplay();
        Assert.True(m_Stage.Host.Shows(EventTexts.Done));
        m_Stage.Host.Advance(4);
        Assert.False(m_Stage.Host.Shows(EventTexts.Done));
    }

    [Fact]
    public void OffersCanArriveDuringALevel()
    {
        var offer = new ShopApi.PurchaseResponse { id = "Starter_Bench", limitedTime = true };
        m_Stage.Managers.m_OrrinDataManager.SetAvailablePurchases([offer]);
        MenusScreenManager.Instance.Owner.Active = false;
        m_Stage.Home.RefreshEventsDisplay();
        // Throws if a routine cannot start.
        m_Stage.Host.RunFrames();
        Assert.True(m_Stage.Home.m_EventContainerManager.HasEvent(offer.id));
    }

    [Fact]
    public void ALimitedOfferHasAButtonUntilItEndsOrIsBoughtForGood()
    {
        var now = GameClock.UtcNow;
        var (hamper, starter) = (Offer("Friday_Hamper", now.AddHours(1)), Offer("Starter_Bench", now.AddDays(3)));
        m_Stage.Managers.m_OrrinDataManager.SetAvailablePurchases([hamper, starter, new() { id = "Coins_1" }]);
        m_Stage.Home.RefreshEventsDisplay();
        Assert.Equal("Friday_Hamper Starter_Bench", Shown());

        m_Stage.Host.Tap("Starter_Bench");
        m_Stage.Host.Advance(1);
        Assert.Equal($"{PopupManager.PopupType.PURCHASE_EVENT}", m_Stage.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name);
        m_Stage.Managers.m_PopupManager.PopAllPopups();

        // The offer is oneTime, so once bought it must go, although its end is three days away.
        starter.bought = true;
        m_Stage.Home.RefreshEventsDisplay();
        m_Stage.Host.Advance(1);
        Assert.Equal("Friday_Hamper", Shown());
        // The hamper ended after one hour. No refresh is called here, so its button has to go by
        // itself.
        m_Stage.Host.Clock.SetUtcNow(now.AddHours(2));
        m_Stage.Host.Advance(2);
        Assert.Equal("", Shown());

        // The player bought the offer on another device, so it is no longer in the list.
        foreach (var offers in new List<ShopApi.PurchaseResponse>[] { [Offer("Starter_Bench", now.AddDays(3))], [] })
        {
            // A new offer object without the bought mark brings the button back (1 child), then
            // the empty list must remove it (0).
            m_Stage.Managers.m_OrrinDataManager.SetAvailablePurchases(offers);
            m_Stage.Home.RefreshEventsDisplay();
            Assert.Equal(offers.Count, m_Stage.Home.m_EventContainerManager.m_RightContainer.Children.Count);
        }

        string Shown() => string.Join(' ', m_Stage.Home.m_EventContainerManager.m_RightContainer.Children.Select(button => button.Name));

        // The id must belong to a purchase in the game's rules, where the contents come from. It
        // also forms the text key, such as SHOP/OFFERS/TID_FRIDAY_HAMPER.
        static ShopApi.PurchaseResponse Offer(string id, DateTimeOffset end) => new()
        {
            id = id,
            name = $"SHOP/OFFERS/TID_{id.ToUpperInvariant()}",
            limitedTime = true,
            oneTime = true,
            endDate = end,
            purchaseDef = GameUtils.GameLogic.GetPurchaseDef(id)!,
        };
    }

    /// <summary>
    /// Queues news without joining the event, so that a test can also have updates for events that
    /// the player does not take part in.
    /// </summary>
    private void Tell(string id, EventUpdateType news) => m_Stage.Hub.AddPendingUpdateEvent(id, news, EVENT_TYPE.SOLO_PROGRESSION, openPopup: false);
}
