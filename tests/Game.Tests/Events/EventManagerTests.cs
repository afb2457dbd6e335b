/*
 * Plays the game's handling of live events against a scripted server, without any screens. A test
 * registers the server's answers first, then runs routines of the game frame by frame until a
 * request has been sent or a routine is done, and finally reads the result from the event manager
 * and from the global GameUtils.PlayerData. Several tests hold back the reply to "PUT
 * events/claim", so that something else can happen while it is under way. The constructor has
 * already loaded the game's data, but no player is logged in until a test does that itself.
 */
using System.Net;
using Starveil.App;
using Starveil.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Change = Starveil.Rules.PlayerData.PendingServerEvents;
using Kind = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Game.Tests.Events;

public sealed class EventManagerTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public EventManagerTests()
    {
        m_App = new TestApp(m_Server);
        m_App.Preferences.Set(DeviceIdentity.UniqueId, 1);
        // The tests use events and rewards as soon as they begin, so the constructor blocks until
        // the data collection is there.
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded, m_Errors);
    }

    private EventManager Hub => m_App.Managers.m_EventManager;
    /// <summary>
    /// Reads the clock of the host each time, so it moves with SetUtcNow. An expected date has to
    /// be computed on the same side of a clock change as the value it is compared with.
    /// </summary>
    private DateTimeOffset Now => m_App.Host.Clock.UtcNow;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ALoginFetchesEventsAndRewardsFromTheServer()
    {
        var player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1);
        // Ended yesterday and is still unclaimed, which is what makes the game send "PUT
        // events/claim" during the login.
        player.m_SubscribedGenericEvents["over"] = new GenericEvent { m_State = { m_EndDate = Now.AddDays(-1), m_CurrentPoints = 5 } };
        m_Server.On("GET server/info", Answer.Ok(new ServerInfoResponse()));
        m_Server.On("POST auth/guest/login", ScriptedServer.TokenFor("ada"));
        m_Server.On("GET players/self/session", Answer.Ok(new SessionResponse { player = player }));
        // The two kinds are treated differently: the 70 coins of the SERVER_ITEM are paid at once,
        // while the SERVER_REWARD with 900 stays pending under its id, "2".
        m_Server.On("GET players/self/rewards", Answer.Ok(new List<Change>
        {
            new() { m_Id = 1, m_Event = Kind.SERVER_ITEM, m_PurchaseDef = Coins(70) },
            new() { m_Id = 2, m_Event = Kind.SERVER_REWARD, m_PurchaseDef = Coins(900) },
        }));
        // A function instead of a fixed answer, so that the end date is computed anew for each
        // request. Once the clock has moved on by a day, the same script announces an end that is
        // a day later.
        m_Server.On("GET events", _ => Answer.Ok(new GetActiveEventsResponse
        {
            events =
            [
                new() { id = "pass", type = EVENT_TYPE.BATTLEPASS, isPermanent = true },
                new() { id = "race", type = EVENT_TYPE.GLOBAL_RANKING },
                new() { id = "of a later version", type = (EVENT_TYPE)99, autoActivate = true, endDate = Now.AddDays(7) },
            ],
            battlePassStates = new() { ["pass"] = new() { m_Def = new(), m_State = { m_EndDate = Now.AddDays(7), m_CurrentPoints = 1 } } },
            rankingEventStates = new() { ["race"] = new() },
        }));
        // Ids and rewards belong together by position: "over" gets reward 3. The player has no
        // event "unknown", so reward 4 must be passed over without an error.
        m_Server.On("PUT events/claim",
            Answer.Ok(new GetEventRewardsResponse { ids = ["over", "unknown"], rewards = [new() { m_Id = 3 }, new() { m_Id = 4 }] }));

        m_App.Managers.StartRoutine(m_App.Managers.StartApplication());
        m_App.WaitFor(() => m_Server.Sent("PUT events/claim").Count > 0, m_Errors);
        var played = GameUtils.PlayerData;
        // The game works on its own copy of the player. The scripted one keeps its old amount and
        // can serve as the baseline.
        Assert.Equal(player.m_RealSoftCurrency + 70, played.m_RealSoftCurrency);
        Assert.Equal(["2"], played.m_PendingServerEventsToValidate.Keys); // waits until the player is home
        Assert.Equal(["pass", "race", "of a later version"], Hub.GetActiveEvents().Select(announced => announced.id));
        Assert.Equal(["pass"], played.permanentEventsSubscribed);
        Assert.Empty(played.m_SubscribedRankingEvents); // players enter it themselves
        // Only the pass is reported as new. The race has not been entered, and the event with type
        // 99 is listed but must not lead to an update, although it has autoActivate.
        Assert.Equal([("pass", EventUpdateType.NEW)],
            Hub.GetPendingUpdates().Select(update => (update.m_Id, ((EventUpdateData)update.m_Data).m_UpdateType)));
        Assert.Equal((true, 3L),
            (played.m_SubscribedGenericEvents["over"].m_State.m_Claimed, played.m_SubscribedGenericEvents["over"].m_State.m_Reward?.m_Id));

        // After that, only the end date can change. The player keeps the points earned in the meantime.
        played.m_SubscribedBattlepass["pass"].m_State.m_CurrentPoints = 12;
        m_App.Host.Clock.SetUtcNow(Now.AddDays(1));
        // The server still says 1 point in this second answer, so the 12 points below survive only
        // if the game takes nothing but the end date from it.
        m_App.Run(Hub.UpdateEvents(forceUpdate: true, isSetup: false), m_Errors);
        Assert.Equal((12, Now.AddDays(7)),
            (played.m_SubscribedBattlepass["pass"].m_State.m_CurrentPoints, played.m_SubscribedBattlepass["pass"].m_State.m_EndDate));
        Assert.Equal(3, Hub.GetActiveEvents().Count);
        // Otherwise, the game would ask for it whenever the player comes home.
        Assert.False(Hub.HasEventsToProcess());
    }

    /// <summary>For example, the player has changed the language. Otherwise, the game would know of no events for up to an hour.</summary>
    [Fact]
    public void ALoginFetchesEventsEvenIfAnEarlierUpdateIsUnanswered()
    {
        m_Server.On("GET events", Answer.Ok(new GetActiveEventsResponse { events = [new() { id = "race", type = EVENT_TYPE.GLOBAL_RANKING }] }));
        // The request counts as sent, but its reply is held back until SetResult is called.
        var reply = m_Server.Delay("PUT events/claim");
        m_Server.On("PUT players/self/recover", Answer.Ok());
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_SaveTimeTicks) = (12, 1);
            // An ended, unclaimed event, so that the start of the game sends the claim that will
            // hang.
            player.m_SubscribedGenericEvents["over"] = new GenericEvent { m_State = { m_EndDate = Now.AddDays(-1) } };
        });
        m_App.WaitFor(() => m_Server.Sent("PUT events/claim").Count > 0, m_Errors);

        // Loads the player again while the claim is still unanswered. The late reply then belongs
        // to the earlier update and must not keep the new one from fetching "race".
        m_App.Run(m_App.Managers.ReloadPlayer(), m_Errors);
        m_App.Host.Advance(2);
        reply.SetResult();
        m_App.Host.Advance(2);
        Assert.Equal(["race"], Hub.GetActiveEvents().Select(announced => announced.id));
    }

    /// <summary>
    /// The server has closed the event before it had the journal, and its reply arrives after that. The reward still contains what the player has
    /// claimed, so a public server would refuse the player if they got it.
    /// </summary>
    /// <param name="upload">The request that brings the journal: the usual one, or that of a login.</param>
    [Theory]
    [InlineData("POST players/self/validate")]
    [InlineData("PUT players/self/recover")]
    public void AnOutdatedRewardOfAnEventIsIgnored(string upload)
    {
        const string end = "PUT events/claim";
        var player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1);
        player.m_SubscribedGenericEvents["over"] = new GenericEvent { m_State = { m_EndDate = Now.AddDays(-1) } };
        m_Server.On("GET server/info", Answer.Ok(new ServerInfoResponse()));
        m_Server.On("POST auth/guest/login", ScriptedServer.TokenFor("ada"));
        m_Server.On("GET players/self/session", Answer.Ok(new SessionResponse { player = player }));
        // Uploads of the journal fail at first, so the step added to it below stays unknown to the
        // server.
        m_Server.On("POST players/self/validate", HttpStatusCode.ServiceUnavailable);
        m_Server.On(end, Answer.Ok(new GetEventRewardsResponse { ids = ["over"], rewards = [new() { m_Id = 3 }] }));
        // The steps of a login are run one by one here, which leaves the test in control of when
        // claims and uploads are sent.
        m_App.Managers.m_CloudManager.Setup();
        m_App.Run(m_App.Managers.CheckConnection(), m_Errors);
        m_App.Run(m_App.Managers.Login(), m_Errors);
        // Kept for the whole test: both the ignored and the accepted reward are looked for on this
        // same object.
        var state = GameUtils.PlayerData.m_SubscribedGenericEvents["over"].m_State;
        GameUtils.PlayerData.m_PendingEventsToValidate!.Add(new() { m_Event = PlayerData.PLAYER_EVENTS.CLAIM_STEP_GENERIC, m_Params = ["over"] });

        var reply = m_Server.Delay(end);
        var request = m_App.Managers.StartRoutine(EventsApi.ClaimEventRewards((_, _, _) => { }));
        // The claim has to leave while the journal still holds the step, since that is what makes
        // its reply outdated. Only then may the upload succeed.
        m_App.WaitFor(() => m_Server.Sent(end).Count > 0, m_Errors);
        m_Server.On(upload, Answer.Ok(new ValidatePlayerDataResponse()));
        m_App.Host.RunFrames();
        // Brings the journal to the server in one of two ways: a new login uses "recover", and
        // waiting for the journal uses "validate".
        m_App.Run(upload.EndsWith("recover") ? m_App.Managers.Login() : m_App.Managers.WaitForJournal(), m_Errors);
        Assert.Empty(GameUtils.PlayerData.m_PendingEventsToValidate);
        reply.SetResult();
        m_App.WaitFor(() => request.IsDone, m_Errors);
        // The reply has arrived by now, but it was computed without the claimed step, so the event
        // must still be without a reward.
        Assert.Null(state.m_Reward);

        // Asked again with an empty journal, the server gives the very same answer, and now it
        // counts. This shows that the time of the request decides, not the content of the reply.
        m_App.Run(EventsApi.ClaimEventRewards((_, _, _) => { }), m_Errors);
        Assert.Equal(3, state.m_Reward?.m_Id);
    }

    [Fact]
    public void TheRewardsOfEventsCanArriveWhileThePlayerIsLoadedAgain()
    {
        // Nobody has logged in during this test, so the reply names an event for which no player
        // has been loaded. The routine must still finish without an exception, which would be
        // found in request.Error.
        m_Server.On("PUT events/claim", Answer.Ok(new GetEventRewardsResponse { ids = ["over"], rewards = [new() { m_Id = 3 }] }));
        var request = m_App.Managers.StartRoutine(EventsApi.ClaimEventRewards((_, _, _) => { }));
        m_App.WaitFor(() => request.IsDone, m_Errors);
        Assert.Null(request.Error);
    }

    /// <summary>
    /// A purchase of one item, so the amount is exactly what the player's soft currency grows by
    /// when it is paid.
    /// </summary>
    private static PurchaseDef Coins(int amount) =>
        new() { m_Id = "gift", m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, amount)] };
}
