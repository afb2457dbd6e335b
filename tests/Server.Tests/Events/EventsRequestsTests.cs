/*
 * Tests the requests for live events one by one: listing, joining, ranking, claiming and creating
 * them. The tests find an event by its template in the list of running ones and move the server's
 * clock to end it or to go back in time. Levels, wealth and points are written directly into the
 * players' documents with Change, so no game has to be played. Claim replies hold ids and rewards
 * as parallel lists, so a reward is looked up by the index of its event.
 */
using System.Net;

namespace Starveil.Backend.Tests.Events;

public sealed class EventsRequestsTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task PlayersJoinTheEventsThatTheirLevelAllows(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (beginner, player) = (await server.SignUp(), await server.SignUp());
        await server.Change(player.Id, change => change.Document.m_Level = 35);

        // Nobody can pay here, and nobody has finished the last level.
        var running = EventGame.GetRunning(server.Clock.GetUtcNow())
            .Where(any => any.Definition is not (EndlessLoopEvent.EndlessLoopDef or ProgressivePurchaseEvent.ProgressivePurchaseDef)).ToList();
        var seen = await player.Get<GetActiveEventsResponse>("events");
        // All running events are listed whatever their level, and all but the rankings start by
        // themselves.
        Assert.Equal(running.Select(any => (any.Run.Id, any.Run.End, any.Definition is not RankingEvent.RankingEventDef)).Order(),
            seen.events!.Select(any => (any.id, any.endDate, any.autoActivate)).Order());
        // States exist only for those whose level the player has reached, and the next line of
        // checks shows that they are stored in the document as well.
        Assert.Equal(running.Where(any => any.Run.Level <= 35 && any.Definition is not RankingEvent.RankingEventDef).Select(any => any.Run.Id).Order(),
            [.. seen.genericEventStates!.Keys.Concat(seen.battlePassStates!.Keys).Order()]);
        Assert.Equal(seen.genericEventStates!.Keys, (await player.OpenSession()).player!.m_SubscribedGenericEvents.Keys);
        // The beginner sees as many events but takes part in none.
        Assert.Equal(running.Count, (await beginner.Get<GetActiveEventsResponse>("events")).events!.Count);
        Assert.Equal(0, (await beginner.OpenSession()).player!.GetTotalEventsCount());

        var window = seen.events!.Find(any => any.GetTemplateId() == "window")!.id;
        var joined = await player.Put<SubscribeToEventResponse>($"events/subscribe/{window}");
        // Joining again returns the same pool, so a repeated request can't move the player to
        // other opponents.
        Assert.Equal((EVENT_TYPE.GLOBAL_RANKING, joined.rankingEvent!.m_State.m_PoolId),
            (joined.eventType, (await player.Put<SubscribeToEventResponse>($"events/subscribe/{window}")).rankingEvent!.m_State.m_PoolId));
        Assert.Equal(HttpStatusCode.Forbidden, await beginner.Try(HttpMethod.Put, $"events/subscribe/{window}"));
        Assert.Equal(HttpStatusCode.NotFound, await player.Try(HttpMethod.Put, "events/subscribe/squall-1"));
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task RanksAreUniqueEvenIfManyPlayersJoinAndClaimAtOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        List<TestPlayer> players = [];
        while (players.Count < 25) players.Add(await server.SignUp());
        // The index serves as wealth, 0 to 24, so no two players are tied.
        foreach (var (wealth, player) in players.Index())
        {
            await server.Change(player.Id, change =>
            {
                (change.Document.m_Level, change.Document.m_RealPlayerExtraWealth) = (10, wealth);
                change.Document.m_RealCollectionValue += wealth;
            });
        }
        var window = (await players[0].Get<GetActiveEventsResponse>("events")).events!.Find(any => any.GetTemplateId() == "window")!.id;

        // One player joins alone first, and the other 24 then compete for the places that are
        // left.
        var joined = new List<SubscribeToEventResponse> { await players[0].Put<SubscribeToEventResponse>($"events/subscribe/{window}") };
        joined.AddRange(await Task.WhenAll(players.Skip(1).Select(player => player.Put<SubscribeToEventResponse>($"events/subscribe/{window}"))));
        var pools = joined.CountBy(any => any.rankingEvent!.m_State.m_PoolId!).Select(pool => pool.Value).Order().ToList();
        // The sorted sizes end with the largest pool. It must hold exactly 20, and the sum of 25
        // shows that nobody was lost when many joined at once.
        Assert.Equal((20, 25), (pools[^1], pools.Sum()));

        server.Clock.Advance(TimeSpan.FromDays(5));
        foreach (var player in players) await player.Login();
        // All claim at the same time, so places have to be settled once for each pool and not
        // differently for each request.
        var rewards = await Task.WhenAll(players.Select(player => player.Put<GetEventRewardsResponse>("events/claim")));
        // The place is the first number in the reward, or null without a reward. A pool of 20 must
        // yield 1 to 10 and one of 5 must yield 1 to 5, without gaps or duplicates.
        var places = rewards.Select((reply, player) =>
            (joined[player].rankingEvent!.m_State.m_PoolId, Place: reply.rewards![reply.ids!.IndexOf(window)]?.m_IntData![0]));
        // The first ten places get a reward.
        Assert.All(places.Where(any => any.Place != null).GroupBy(any => any.m_PoolId), pool =>
            Assert.Equal(Enumerable.Range(1, Math.Min(10, joined.Count(any => any.rankingEvent!.m_State.m_PoolId == pool.Key))),
                pool.Select(any => any.Place!.Value).Order()));
    }

    [Theory, OnSqlite]
    public async Task PointsAreNeverNegativeAfterTheClockIsSetBack(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true });
        server.Clock.Advance(TimeSpan.FromDays(5));
        var player = await server.SignUp();
        await server.Change(player.Id, change => change.Document.m_Level = 14);
        var squall = (await player.Get<GetActiveEventsResponse>("events")).events!.Find(any => any.GetTemplateId() == "squall")!.id;
        var pool = (await player.Put<SubscribeToEventResponse>($"events/subscribe/{squall}")).rankingEvent!.m_State.m_PoolId;

        // The clock now shows a time before the player joined, so points that grow with elapsed
        // time would fall below zero.
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddHours(-10));
        await player.Login();
        var board = await player.Get<PoolLeaderboardResponse>($"events/leaderboard/{squall}/{pool}");
        // Only one player signed up, so the other 14 entries come from the server itself. Their
        // points are the ones at risk.
        Assert.Equal((15, 0), (board.leaderboardPoints!.Count, board.leaderboardPoints.Min()));
    }

    /// <summary>The clock was ahead, which ended a season pass and a task event. Then somebody sets it right.</summary>
    [Theory, OnSqlite]
    public async Task AnEventReopenedByAClockCorrectionPaysNothingTwice(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { IsAtHome = true });
        var (player, now) = (await server.SignUp(), server.Clock.GetUtcNow());
        await server.Change(player.Id, change => change.Document.m_Level = 35);
        var seen = await player.Get<GetActiveEventsResponse>("events");
        // A day after the latest end, all events seen here are over.
        var (pass, tasks, end) = (seen.battlePassStates!.Single(), seen.genericEventStates!.First(), seen.events!.Max(any => any.endDate).AddDays(1));
        var track = pass.Value.m_Def!.m_MainProgression!;

        // Fills the whole track of the pass and adds 27 keys, which is worth two bonuses of 100.
        // The task event gets just enough for its first step.
        await Earn(track.Sum(step => step.s) + 27, tasks.Value.m_Def!.m_MainProgression![0].s);
        var first = await Close();
        // One item more than the track holds: the bonus of 200 comes last.
        Assert.Equal((track.Sum(step => step.f.m_Items!.Count) + 1, 200), (first.OfPass!.Count, first.OfPass[^1].m_Amount));
        Assert.Single(first.OfTasks!);

        server.Clock.AdjustTime(now);
        await player.Login();
        seen = await player.Get<GetActiveEventsResponse>("events");
        // Both events are open again, although they were closed and paid before.
        Assert.Equal((false, false), (seen.battlePassStates![pass.Key].m_State.m_Claimed, seen.genericEventStates![tasks.Key].m_State.m_Claimed));
        // 3 more keys make 30 beyond the track, which is worth 300 in all. As 200 were paid, only
        // 100 may follow, and the tasks bring nothing new.
        await Earn(3, 0);
        var second = await Close();
        Assert.Equal((100, null), (Assert.Single(second.OfPass!).m_Amount, second.OfTasks));

        Task Earn(int keys, int points) => server.Change(player.Id, change =>
        {
            change.Document.m_SubscribedBattlepass[pass.Key].AdvanceEvent(keys);
            change.Document.m_SubscribedGenericEvents[tasks.Key].AdvanceEvent(points);
        });

        // Returns the rewards, which the player then claims.
        async Task<(List<PurchaseDef.Item>? OfPass, List<PurchaseDef.Item>? OfTasks)> Close()
        {
            server.Clock.AdjustTime(end);
            await player.Login();
            var reply = await player.Put<GetEventRewardsResponse>("events/claim");
            // Clearing the stored rewards has the effect of the player taking them, so the second
            // round starts without leftovers from the first.
            await server.Change(player.Id, change =>
            {
                foreach (var (state, _, _, _) in change.Document.GetAllEventsStateBase(includeOld: true)) state.m_Reward = null;
            });
            return (Find(pass.Key), Find(tasks.Key));

            // Null means that the event closed without a reward. An event missing from the reply
            // gives index -1 and fails the test.
            List<PurchaseDef.Item>? Find(string id) => reply.rewards![reply.ids!.IndexOf(id)]?.m_PurchaseDef!.m_Items;
        }
    }

    /// <summary>The next version of the content may have renamed or removed the event.</summary>
    [Theory, OnSqlite]
    public async Task AContestRemovedFromTheContentStillPaysItsRewards(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        await server.Change(player.Id, change => change.Document.m_Level = 10);
        var window = (await player.Get<GetActiveEventsResponse>("events")).events!.Find(any => any.GetTemplateId() == "window")!.id;
        await player.Put<SubscribeToEventResponse>($"events/subscribe/{window}");
        // The state keeps its definition, but no template in the content has this name any more.
        // The reward must therefore not depend on finding it there.
        await server.Change(player.Id, change => change.Document.m_SubscribedRankingEvents[window].m_Def!.m_TemplateId = "gone");

        server.Clock.Advance(TimeSpan.FromDays(5));
        await player.Login();
        var closed = await player.Put<GetEventRewardsResponse>("events/claim");
        Assert.NotNull(closed.rewards![closed.ids!.IndexOf(window)]);
    }

    [Theory, OnSqlite]
    public async Task AnEventCanRunOutsideTheCalendar(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, now) = (await server.SignUp(), server.Clock.GetUtcNow());
        // The request names just the template. The five steps checked below must be filled in from
        // the content.
        var moths = new CreateEventRequest
        {
            id = "moths-now",
            type = EVENT_TYPE.SOLO_PROGRESSION,
            genericEventDef = new() { m_TemplateId = "moths" },
            startDate = now,
            endDate = now.AddHours(1),
        };
        await player.Post<object>("events", moths);
        Assert.Equal(5, (await player.Get<GetActiveEventsResponse>("events")).genericEventStates!["moths-now"].m_Def!.m_MainProgression!.Count);

        moths.genericEventDef.m_TemplateId = "bats";
        // A template that the content doesn't have is refused at once, before a player could meet
        // an event without a definition.
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Post, "events", moths));
        // Moves exactly to the end date, at which the event must already be gone: the end is not
        // part of the run.
        server.Clock.Advance(TimeSpan.FromHours(1));
        await player.Login();
        Assert.DoesNotContain((await player.Get<GetActiveEventsResponse>("events")).events!, any => any.id == "moths-now");
    }
}
