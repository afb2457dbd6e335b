/*
 * Follows live events on the home screen: their buttons, their reward popups and the coins they
 * pay. Offer scripts what the server announces, Play feeds the results of a level into the game
 * without playing it, and Arrive brings the player home and closes popups until nothing is left to
 * show. Arrive also notes the title of each reward popup, so a reward that is shown twice or not
 * at all changes the list. The constructor starts with two running events and one finished visit
 * at home, and the tests go on from there by moving the clock and changing the server's answers.
 */
using System.Net;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Stats = Starveil.Simulation.Simulator.GameplayStats;

namespace Starveil.Game.Tests.Events;

/// <summary>Live events as a player of level 35 meets them at home, from their beginning to their end.</summary>
public sealed class EventsAtHomeTests : IDisposable
{
    /// <summary>
    /// Indices into the piece counts of a level. In these tests, 7 created drones complete a step
    /// of the moths, and 35 broken sapphires one of the glints.
    /// </summary>
    private const int Drone = 11, Sapphire = 3;

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();
    /// <summary>
    /// The definitions from which Offer builds the events, so that they have real steps and
    /// rewards.
    /// </summary>
    private readonly ServerDatabase m_Content = RulesContent.ReadForPlayers(ContentFiles.Folder);
    /// <summary>
    /// Titles of the reward popups in the order in which they opened. The list is not cleared
    /// between visits, so its count covers the whole test.
    /// </summary>
    private readonly List<string> m_Rewards = [];

    public EventsAtHomeTests()
    {
        m_App = new TestApp(m_Server);
        m_Server.On("GET players/self/rewards", Answer.Ok(new List<PlayerData.PendingServerEvents>()));
        m_Server.On("PUT events/claim", Answer.Ok(new GetEventRewardsResponse()));
        // Must come before the start, which already asks for events. The ends are chosen so that
        // 40 hours later the moths (30 hours) are over and the glints (72 hours) still run.
        Offer(("moths-1", Now.AddHours(30)), ("glints-1", Now.AddDays(3)));
        m_App.StartWithSave(player => player.m_Level = 35);
        // Gets everything out of the way that opens on the first visit, so that the tests see only
        // what they cause.
        Arrive();
    }

    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    private static EventContainerManager Events => Menus.m_HomeScreenController.m_EventContainerManager;
    private DateTimeOffset Now => m_App.Host.Clock.UtcNow;

    /// <summary>
    /// The names of the event buttons, joined in the order top, left, right. Other children of the
    /// containers are skipped, and a second button for the same event would show up as a repeated
    /// name.
    /// </summary>
    private string Shown => string.Join(' ',
        new[] { Events.m_TopContainer, Events.m_LeftContainer, Events.m_RightContainer }.SelectMany(side => side.Children)
            .OfType<HomeEventHandler>().Select(button => button.Name));

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void EachEventHasOneButtonAndEachRewardOnePopup()
    {
        Assert.Equal("glints moths", Shown);

        // Completes one step of both events in a single level, so two popups are due on the next
        // visit and none on the one after it.
        Play(new() { m_CreatedPieces = { [Drone] = 7 }, m_BrokenPieces = { [Sapphire] = 35 } });
        Arrive();
        Assert.Equal(["Glint Rush", "Moths at the Lamp"], m_Rewards.Order());
        Arrive();
        Assert.Equal(2, m_Rewards.Count);

        // The moths are over, and the next event is there.
        m_App.Host.Clock.SetUtcNow(Now.AddHours(40));
        // The glints are missing from this answer, but the player has already joined them and they
        // have not ended, so their button has to stay.
        Offer(("purse-1", Now.AddHours(9)));
        m_Server.On("PUT events/claim", Answer.Ok(new GetEventRewardsResponse { ids = ["moths-1"], rewards = [Prize(7)] }));
        // Read before the visit that pays the prize, because the sum is checked against it twice:
        // it may grow by 70 only once.
        var coins = GameUtils.PlayerData.GetCurrentSoftCurrency();
        Arrive();
        Arrive();
        Assert.Equal("glints purse", Shown);
        Assert.Equal(["Glint Rush", "Moths at the Lamp", "Moths at the Lamp"], m_Rewards.Order());

        // The connection was lost and is back, but the server doesn't know yet that the reward has been claimed.
        m_App.Run(m_App.Managers.m_EventManager.Initialize(), m_Errors);
        // The claim is answered with reward 7 again. The player has had that id, so neither a
        // fourth popup nor another 70 coins may follow.
        Arrive();
        Assert.Equal("glints purse", Shown);
        Assert.Equal((3, coins + 70), (m_Rewards.Count, GameUtils.PlayerData.GetCurrentSoftCurrency()));
        Assert.Empty(m_App.Managers.m_EventManager.GetPendingUpdates());
    }

    /// <summary>The server closes the event before it has the journal, so the reward still contains a step that the player has claimed.</summary>
    [Fact]
    public void AClaimedStepIsNotPaidAgainWhenItsEventEnds()
    {
        // Keeps the claimed step in the journal: the server can't know about it when it closes the
        // event.
        m_Server.On("POST players/self/validate", HttpStatusCode.ServiceUnavailable);
        Play(new() { m_CreatedPieces = { [Drone] = 7 } });
        Arrive();
        Assert.Single(m_Rewards);
        // Taken after the step was paid, so anything above it comes from the reward of the ended
        // event.
        var coins = GameUtils.PlayerData.GetCurrentSoftCurrency();
        m_App.Host.Clock.SetUtcNow(Now.AddHours(40));
        m_Server.On("PUT events/claim", Answer.Ok(new GetEventRewardsResponse { ids = ["moths-1"], rewards = [Prize(7)] }));
        Arrive();
        Arrive();
        // The reward was offered during both visits, but it is held off as long as the journal has
        // not been uploaded.
        Assert.Equal(coins, GameUtils.PlayerData.GetCurrentSoftCurrency());

        m_Server.On("POST players/self/validate", Answer.Ok(new ValidatePlayerDataResponse()));
        // With the journal delivered, the game asks again and gets the same reward 7, which is now
        // paid in full.
        m_App.Run(m_App.Managers.m_EventManager.Initialize(), m_Errors);
        Arrive();
        Assert.Equal(coins + 70, GameUtils.PlayerData.GetCurrentSoftCurrency());
    }

    /// <summary>A purchase or a level has reached the server after the player had claimed the reward.</summary>
    [Fact]
    public void AnEndedEventCanHaveAnotherReward()
    {
        m_App.Host.Clock.SetUtcNow(Now.AddHours(40));
        Offer();
        var coins = GameUtils.PlayerData.GetCurrentSoftCurrency();
        // The id decides whether a reward is new. Reward 7 pays 70, reward 8 pays another 70,
        // which makes 140, and the repeated 8 adds nothing.
        foreach (var (id, paid) in new[] { (7, 70), (8, 140), (8, 140) })
        {
            m_Server.On("PUT events/claim", Answer.Ok(new GetEventRewardsResponse { ids = ["moths-1"], rewards = [Prize(id)] }));
            m_App.Run(m_App.Managers.m_EventManager.Initialize(), m_Errors);
            Arrive();
            Arrive();
            Assert.Equal(coins + paid, GameUtils.PlayerData.GetCurrentSoftCurrency());
        }
    }

    [Fact]
    public void EventRewardsAreShownLaterIfThePlayerOpensTheNextLevelFirst()
    {
        Play(new() { m_CreatedPieces = { [Drone] = 7 } });
        // The step of the moths contains a booster. The count is copied before the visit, because
        // the booster is credited during it.
        var rockets = GameUtils.PlayerData.m_PreBoosters![0];
        // Not awaited, unlike in Arrive: the player has to be able to tap while the menus are
        // still busy showing things.
        m_App.Managers.StartRoutine(GameMenusManager.Instance.OnShowSceneMenus());
        m_App.WaitFor(() => Menus.m_MainPanel.Interactable, m_Errors);
        m_App.Host.Tap("Play");
        m_App.Host.Advance(3);
        Assert.Equal($"{PopupManager.PopupType.LEVEL_PLAY}", m_App.Managers.m_PopupManager.GetCurrentPopup()?.Owner.Name);
        // The booster already belongs to the player although its popup has not been seen. Only the
        // popup is put off.
        Assert.Equal(rockets + 1, GameUtils.PlayerData.m_PreBoosters[0]);

        m_App.Managers.m_PopupManager.PopPopup(skipAnimation: true);
        Arrive();
        Assert.Equal(["Moths at the Lamp"], m_Rewards);
    }

    [Fact]
    public void EndedEventsAreReplacedWhileThePlayerStaysAtHome()
    {
        m_App.Host.Clock.SetUtcNow(Now.AddHours(40));
        Offer(("purse-1", Now.AddHours(9)));
        // There is no new visit here. The buttons have to change while frames pass on the same
        // screen.
        m_App.WaitFor(() => Shown == "glints purse", m_Errors);
    }

    [Fact]
    public void EventsStillBeginAfterTheClockWasSetBack()
    {
        m_App.Host.Clock.SetUtcNow(Now.AddDays(-2));
        // Gives the game time to notice the jump back before the new event is offered.
        m_App.Host.Advance(3);
        Offer(("purse-1", Now.AddHours(9)));
        // Three half hours add up to 90 minutes, more than the hour for which the game may go
        // without asking for events.
        for (var i = 0; i < 3; i++)
        {
            // Too short to be taken for another change of the clock.
            m_App.Host.Clock.SetUtcNow(Now.AddMinutes(30));
            m_App.Host.Advance(1);
        }
        m_App.WaitFor(() => Shown.Contains("purse"), m_Errors);
    }

    [Fact]
    public void EventButtonsCanBeRemovedWhileTheirRewardsAreShown()
    {
        Play(new() { m_CreatedPieces = { [Drone] = 7 }, m_BrokenPieces = { [Sapphire] = 35 } });
        // Two rewards are waiting, and the buttons vanish right after the routine has started, so
        // it has to go on without them.
        var showing = m_App.Managers.StartRoutine(Events.ShowEventRewards(1));
        Events.ClearAllEvents();
        m_App.WaitFor(() =>
        {
            // The routine waits for its popups, so each one is closed as it comes up. Otherwise,
            // the test would never see it finish.
            m_App.Managers.m_PopupManager.GetCurrentPopup()?.ClosePopup();
            return showing.IsDone;
        }, m_Errors);
        Assert.Null(showing.Error);
    }

    /// <summary>Makes the server offer events that it has entered the player for, starting now.</summary>
    private void Offer(params (string Id, DateTimeOffset End)[] events) => m_Server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse
    {
        genericEventStates = events.ToDictionary(offered => offered.Id, offered =>
        {
            var joined = new GenericEvent();
            // Finds the first definition whose template id the offered id starts with, so
            // "moths-1" becomes an event of the moths. An id without a matching definition can't
            // be offered. The start is the time of the request, while the end was fixed when Offer
            // was called.
            joined.InitializeData(m_Content.m_GenericEvents.Find(definition => offered.Id.StartsWith(definition.m_TemplateId!))!, Now, offered.End);
            return joined;
        }),
    }));

    /// <summary>
    /// The amount is the same for each prize, so tests tell prizes apart by id alone and count
    /// payments in steps of 70.
    /// </summary>
    private static PlayerData.PendingServerEvents Prize(long id) => new()
    {
        m_Id = id,
        m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD,
        m_PurchaseDef = new() { m_Id = "prize", m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 70)] },
    };

    private static void Play(Stats level)
    {
        // The game logic gets the same results as its last game and as the argument, as if the
        // level had just ended.
        GameUtils.GameLogic.m_LastGameStats = level;
        GameUtils.GameLogic.ProcessEndOfLevelResults(level);
    }

    /// <summary>The player comes home, and closes what opens there.</summary>
    private void Arrive()
    {
        Menus.m_HomeScreenController.OnShowMenus(afterCraft: false);
        m_App.Managers.StartRoutine(GameMenusManager.Instance.OnShowSceneMenus());
        // The popup of the previous check. The condition runs many times while a popup is open or
        // closing, and this keeps it from being counted more than once.
        PopupHandler? seen = null;
        m_App.WaitFor(() =>
        {
            var popup = m_App.Managers.m_PopupManager.GetCurrentPopup();
            if (popup != seen && popup?.GetComponent<PopupGenericRewardsHandler>() != null)
                m_Rewards.Add(popup.Owner.GetComponentsInChildren<Label>().First().Text);
            seen = popup;
            popup?.ClosePopup();
            // Both parts are needed: between two popups there is none on the screen, but the
            // routine still has more to show.
            return !GameMenusManager.Instance.IsHandlingMenusOnShowScene && !m_App.Managers.m_PopupManager.HasAnyPopup();
        }, m_Errors);
        m_App.Host.Advance(1);
    }
}
