/*
 * Checks who gets what from events of teams when members leave or are kicked, before and after the
 * end. The first test sends plain requests for three players, with Join, Claim and Describe as its
 * helpers. The others use BeginBattle, where leader and member each have a game with a document of
 * its own that can lag behind the server's. Points are written straight into the documents instead
 * of being won in levels, and Advance moves the clock from one event to the next.
 */
using System.Net;
using static Starveil.Net.TeamApi;

namespace Starveil.Backend.Tests.Events;

public sealed class TeamEventsTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task FormerMembersPointsCountButOnlyMembersAtTheEndAreRewarded(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben, cleo) = (await SignUp(server), await SignUp(server), await SignUp(server));
        var team = await anna.Post<Team>("teams", new CreateTeamRequest { name = "Night Shift", description = "", type = Global.TEAM_TYPE.OPEN });
        foreach (var player in new[] { ben, cleo }) await player.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));

        // From Tuesday on teams compete with each other. Ben leaves before the end, and nobody knows yet how it ends.
        Advance(server, days: 1);
        var (boats, pool) = await Join("boats", anna, ben, cleo);
        await Score(anna, boats, 3);
        await Score(ben, boats, 6);
        await ben.Post<object>("teams/current/leave");
        var board = await anna.Get<TeamPoolLeaderboardResponse>($"events/leaderboard/{boats}/{pool}");
        // The 3 points of Anna and the 6 of Ben still make 9 for the team, although Ben has left.
        Assert.Equal((team.id, 9), (Assert.Single(board.leaderboardTeams!).id, Assert.Single(board.leaderboardPoints!)));
        // Within the team, Ben keeps his place at the top with 6. Cleo is listed with 0, as she
        // has joined but not scored.
        Assert.Equal([6, 3, 0], (await anna.Get<PoolLeaderboardResponse>($"events/leaderboard/{boats}/{pool}?teamId={team.id}")).leaderboardPoints);
        // Ben's points count for the team, but he can no longer see its pool.
        Assert.Equal(HttpStatusCode.NotFound, await ben.Try(HttpMethod.Get, $"events/leaderboard/{boats}/{pool}"));

        // On Friday their treasure is filled. Cleo is sent away when it is over, before she has seen what she got.
        Advance(server, days: 3);
        // Ben gets nothing because he was no member at the end, Cleo because she has no points. In
        // both replies the event is listed with null for a reward, otherwise Claim would throw.
        Assert.Equal(("GAMEPLAY_BOOSTER 4 2, SOFT 210, HARD 2", null, null),
            (await Claim(anna, boats), await Claim(ben, boats), await Claim(cleo, boats)));
        var (strongbox, _) = await Join("strongbox", anna, cleo);
        Assert.Equal(HttpStatusCode.Forbidden, await ben.Try(HttpMethod.Put, $"events/subscribe/{strongbox}"));
        // Anna's 50 points do not open slot 0, but with Cleo's 10 the team has 60 and it opens.
        // Slot 1 needs more than that.
        await Score(anna, strongbox, 50);
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Put, $"events/claim/{strongbox}?slot=0"));
        await Score(cleo, strongbox, 10);
        Assert.Equal("SOFT 50, CUSTOMIZATION 40", Describe(await anna.Put<PlayerData.PendingServerEvents>($"events/claim/{strongbox}?slot=0")));
        Assert.Equal(HttpStatusCode.BadRequest, await anna.Try(HttpMethod.Put, $"events/claim/{strongbox}?slot=1"));

        Advance(server, days: 3);
        // Days have passed since her last login, and the kick is sent before Claim would log her
        // in again.
        await anna.Login();
        await anna.Put<Team>($"teams/current/members/{cleo.Id}/kick");
        // Anna has already taken the customization items of slot 0, so only Cleo finds them in the
        // final reward. Being kicked after the end costs her nothing.
        Assert.Equal(("SOFT 150", "SOFT 150, CUSTOMIZATION 40"), (await Claim(anna, strongbox), await Claim(cleo, strongbox)));

        // Changes the server's document only, which is enough here because these players claim by
        // plain requests.
        Task Score(TestPlayer player, string id, int points) => server.Change(player.Id,
            change => change.Document.GetRankingEvent(id)!.AdvanceEvent(points));
    }

    [Theory, OnSqlite]
    public async Task AKickedMemberKeepsRewardsClaimedBeforeNoticingTheKick(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (leader, member, boats) = await BeginBattle(server, days: 1);
        // Server and game both get the 7 points. The game needs them to claim the steps, and the
        // server to accept the claims.
        await server.Change(member.Player.id, change => change.Document.GetRankingEvent(boats.Key)!.AdvanceEvent(7));
        boats.Value.AdvanceEvent(7);

        await leader.Game.Put<Team>($"teams/current/members/{member.Player.id}/kick");
        var coins = member.Player.m_RealSoftCurrency;
        // The game has not been told of the kick and still pays the steps, 60 coins for 7 points.
        // After the upload the server must have the same coins.
        await member.ClaimSteps();
        Assert.Equal(coins + 60, member.Player.m_RealSoftCurrency);
        await member.Game.Upload();
        Assert.Equal(coins + 60, (await member.Game.GetServersDocument()).m_RealSoftCurrency);
    }

    /// <summary>
    /// The player starts the game again and again, with a clock that is as far ahead as the server accepts, to make it forget the contest.
    /// </summary>
    [Theory, OnSqlite]
    public async Task WhoLeavesATeamCannotBeginItsContestAgain(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (leader, member, boats) = await BeginBattle(server, days: 1);
        await member.Game.Post<object>("teams/current/leave", new());
        // Many settled events crowd the contest in the server's document. If it were dropped, the
        // player could enter again as if for the first time.
        await server.Change(member.Player.id, change =>
        {
            for (var i = 0; i < 20; i++) change.Document.m_SubscribedRankingEvents[$"later {i}"] = new() { m_State = { m_Claimed = true } };
        });

        // This clock stands still, nine minutes ahead of the server. It is used only for the
        // sessions and their upload, and then the game gets the server's clock back.
        member.Game.Clock = new FakeTimeProvider(server.Clock.GetUtcNow().AddMinutes(9));
        for (var i = 0; i < 3; i++) member.Game.Rules.StartSession("GOOGLE_1.0.0", "device", "", "en", "", null, Global.ABTestingIDs.A, out _);
        await member.Game.Upload();
        member.Game.Clock = server.Clock;
        await member.Game.Post<Team>($"teams/{leader.Player.m_CurrentTeamId}/join", new JoinTeamRequest(null));
        // The reply must bring back the old entry, which is already settled. A fresh one would not
        // be marked as claimed.
        Assert.True((await member.Game.Put<SubscribeToEventResponse>($"events/subscribe/{boats.Key}")).rankingEvent!.m_State.m_Claimed);
    }

    /// <summary>The player has not been at home since the event has ended.</summary>
    [Theory, OnSqlite]
    public async Task AMemberWhoLeavesAfterTheEventStillGetsTheReward(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasTown = true });
        foreach (var isSentAway in new[] { false, true })
        {
            // Both rounds use the same server, and its clock runs on. The first begins on day 1
            // and ends on day 4. Four more days lead to day 8, the same weekday as day 1, so the
            // battle of teams is on again.
            var (leader, member, boats) = await BeginBattle(server, days: isSentAway ? 4 : 1);
            await server.Change(member.Player.id, change => change.Document.GetRankingEvent(boats.Key)!.AdvanceEvent(7));
            boats.Value.AdvanceEvent(7);

            Advance(server, days: 3);
            if (isSentAway)
            {
                await leader.Game.Put<Team>($"teams/current/members/{member.Player.id}/kick");
                // A kicked player's game hears of it only from the server's document. In the other
                // case the game has asked to leave, so it removes the team itself.
                member.Game.Rules.CatchUp(await member.Game.GetServersDocument());
            }
            else
            {
                await member.Game.Post<object>("teams/current/leave", new());
                member.Game.Rules.RemoveTeam();
            }
            await member.LookAround();
            // Settled exactly once: neither lost with the team nor paid twice. The player is new
            // in each round, so nothing is left over from the round before.
            Assert.Equal(1, member.Settled["boats"]);
        }
    }

    private static async Task<TestPlayer> SignUp(TestServer server)
    {
        var player = await server.SignUp();
        await server.Change(player.Id, change => change.Document.m_Level = 25);
        return player;
    }

    /// <summary>Founds a team of two. After some days, it takes part in a battle of teams.</summary>
    private static async Task<(EventGame Leader, EventGame Member, KeyValuePair<string, RankingEvent> Boats)> BeginBattle(TestServer server, int days)
    {
        var (leader, member) = (await EventGame.Begin(server, level: 25), await EventGame.Begin(server, level: 26));
        await EventGame.FoundTeam(leader, member);
        Advance(server, days);
        await member.LookAround();
        return (leader, member, member.Player.m_SubscribedRankingEvents.Single(any => any.Value.m_State.m_PoolType == EventDefBase.POOL_TYPE.TEAMS));
    }

    private static void Advance(TestServer server, int days) => server.Clock.Advance(TimeSpan.FromDays(days));

    /// <summary>
    /// Looks up the running event by its template, since its id is not known beforehand. Players of
    /// one team land in the same pool, so the values of the last player stand for all.
    /// </summary>
    private static async Task<(string Id, string Pool)> Join(string template, params TestPlayer[] players)
    {
        var (id, pool) = ("", "");
        foreach (var player in players)
        {
            await player.Login();
            id = (await player.Get<GetActiveEventsResponse>("events")).events!.Find(any => any.GetTemplateId() == template)!.id;
            pool = (await player.Put<SubscribeToEventResponse>($"events/subscribe/{id}")).rankingEvent!.m_State.m_PoolId!;
        }
        return (id, pool);
    }

    /// <summary>
    /// Returns null if the event is listed without a reward. If it isn't listed at all, the index
    /// is -1 and the call throws, so a missing event can't pass for an empty reward.
    /// </summary>
    private static async Task<string?> Claim(TestPlayer player, string id)
    {
        await player.Login();
        var reply = await player.Put<GetEventRewardsResponse>("events/claim");
        return reply.rewards![reply.ids!.IndexOf(id)] is { } reward ? Describe(reward) : null;
    }

    /// <summary>
    /// Adds up items of the same kind, so the text doesn't depend on how a reward is split: SOFT
    /// 100 and SOFT 110 become "SOFT 210". The groups keep the order in which they first occur.
    /// </summary>
    private static string Describe(PlayerData.PendingServerEvents reward) => string.Join(", ", reward.m_PurchaseDef!.m_Items!
        .GroupBy(item => item.m_ItemType == Global.ITEM_TYPE.CURRENCY
            ? $"{(Global.CURRENCY_TYPE)item.m_ItemId}"
            : $"{item.m_ItemType} {item.m_ItemId}")
        .Select(kind => $"{kind.Key} {kind.Sum(item => item.m_Amount)}"));
}
