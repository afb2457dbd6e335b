/*
 * Plays the client's side of live events against a test server and checks each answer. LookAround
 * uploads the game, settles ended events, fetches the running ones, joins what is open and
 * compares points with the leaderboards; ClaimSteps takes rewards while events run. What arrives
 * is collected by event id in m_Received, and when an event closes, ClaimEnded compares the total
 * with what GetDeserved works out from the definition. Requests that change something go through
 * Twice, so repeating them must not pay or join twice.
 */
using System.Net;
using Starveil.Backend.Tests.Progress;
using Starveil.Rules.Tests;
using static Starveil.Net.TeamApi;
using static Starveil.Rules.EventDefBase;

namespace Starveil.Backend.Tests.Events;

/// <summary>
/// A player's game, as far as live events are concerned: it keeps their states, claims rewards until the events end, and then lets the server close
/// them. The first response to each request is lost. All rewards are recorded by event.
/// </summary>
internal sealed class EventGame(PlayedGame game)
{
    private readonly Dictionary<string, List<PurchaseDef.Item>> m_Received = [];

    /// <summary>The team for which the player has competed, even if they have left it.</summary>
    private string? m_Team;

    public PlayedGame Game => game;
    /// <summary>
    /// The document as the game knows it. The server's copy can differ until the next upload.
    /// </summary>
    public PlayerData Player => game.Document;

    /// <summary>The templates of the running events in which the player takes part.</summary>
    public IEnumerable<string> Joined =>
        Player.GetAllEventsStateBase(includeOld: false).Where(any => !any.state.m_Claimed).Select(any => any.def!.m_TemplateId!);

    /// <summary>The number of ended events with the right reward, by template.</summary>
    public Dictionary<string, int> Settled { get; } = [];

    /// <summary>Returns what the calendar says.</summary>
    public static IEnumerable<(EventCalendar.Run Run, EventDefBase Definition)> GetRunning(DateTimeOffset now) =>
        from run in GameContent.Definitions.m_Calendar.RunningAt(now)
        select (run, GameContent.Definitions.GetEventDefs().First(definition => definition.m_TemplateId == run.TemplateId));

    public static async Task<EventGame> Begin(TestServer server, int level)
    {
        // The level also serves as the seed, so each level plays the same way in each run of the
        // test.
        var game = await PlayedGame.Begin(server, seed: level);
        await game.Upload();
        // Level and wealth are set directly on the server, after the upload has brought it the new
        // game. The collection value grows by the same amount as the extra wealth.
        await server.Change(game.Document.id, change =>
        {
            (change.Document.m_Level, change.Document.m_RealPlayerExtraWealth) = (level, 1000 * level);
            change.Document.m_RealCollectionValue += 1000 * level;
        });
        // The game must continue from the changed document, or it would go on with its old level
        // and wealth.
        game.Install(await game.GetServersDocument());
        return new(game);
    }

    public static async Task FoundTeam(EventGame leader, EventGame member)
    {
        var team = await leader.Game.Post<Team>("teams",
            new CreateTeamRequest { name = "Night Shift", description = "", logoId = 1, type = Global.TEAM_TYPE.OPEN });
        // The game books the price of the team itself. Otherwise its balance would differ from the
        // server's at the end.
        leader.Game.Rules.AddCurrency(Global.CURRENCY_TYPE.SOFT, -Global.TEAM_CREATION_PRICE);
        await member.Game.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));
        foreach (var game in new[] { leader, member })
        {
            game.Game.Rules.SetTeam(team.id, team.name);
            game.m_Team = team.id;
        }
    }

    /// <summary>What the home screen does.</summary>
    /// <returns>The templates of all events that run.</returns>
    public async Task<List<string>> LookAround()
    {
        // The order matters: the server must know the latest points before it closes events, and
        // ended events must be closed before the running ones are compared.
        await game.Upload();
        await ClaimEnded();
        // Asking for the events can also create their states, so two answers are thrown away
        // before the third is used. Repeating must not start anything anew.
        await Twice(() => game.Get<GetActiveEventsResponse>("events"));
        var seen = await game.Get<GetActiveEventsResponse>("events");
        Adopt(Player.m_SubscribedBattlepass, seen.battlePassStates!, pass => pass.m_State.m_CurrentPoints);
        Adopt(Player.m_SubscribedGenericEvents, seen.genericEventStates!, tasks => (tasks.m_State.m_CurrentPoints, tasks.m_State.m_LastClaimedSlot));
        Adopt(Player.m_SubscribedProgressivePurchase, seen.progressivePurchaseStates!, offer => offer.m_State.m_LastClaimedSlot);
        // Events with autoActivate come with their states in the response, so only the others have
        // to be joined.
        var open = seen.events!.Where(any => !any.autoActivate && any.requiredLevel <= Player.m_Level);
        foreach (var contest in open.Where(any => Player.GetEvent(any.id, any.type) == null))
            await Join(contest);
        // For contests of wealth, the board must show the current total wealth, for others the
        // points collected since joining. Ended contests are already claimed at this point and are
        // left out.
        foreach (var (id, ranking) in Player.m_SubscribedRankingEvents.Where(any => !any.Value.m_State.m_Claimed))
            await CheckPoints(id, ranking.m_State.m_PoolId!, RanksWealth(ranking) ? Player.GetTotalWealth() : ranking.m_State.m_Progression);
        foreach (var (id, loop) in Player.m_SubscribedEndlessLoop.Where(any => !any.Value.m_State.m_Claimed))
            await CheckPoints(id, loop.m_State.m_PoolId!, loop.GetEventProgression());
        return [.. seen.events!.Select(any => any.GetTemplateId()!)];
    }

    /// <summary>Claims whatever the player has reached, as long as the events run.</summary>
    public async Task ClaimSteps()
    {
        // Each call claims one step, so the loop runs until the rules refuse. The server hears of
        // it with the next upload.
        foreach (var id in Player.m_SubscribedGenericEvents.Where(any => IsRunning(any.Value)).Select(any => any.Key).ToArray())
            while (game.Rules.ClaimGenericStep(id) is { claimed: true, reward: var reward }) Receive(id, reward);
        foreach (var (id, ranking) in Player.m_SubscribedRankingEvents.Where(any => IsRunning(any.Value)).ToArray())
        {
            // Steps of team contests are claimed by the game's own rules, but chests of
            // cooperative ones by a request, because they depend on the points of the whole pool.
            if (ranking.m_State.m_PoolType == POOL_TYPE.TEAMS)
                while (game.Rules.ClaimRankingTeamsVsStep(id) is { claimed: true, reward: var reward }) Receive(id, reward);
            if (ranking.m_State.m_PoolType == POOL_TYPE.COOP) await ClaimChests(id, ranking);
        }
    }

    private async Task Join(EventsApi.Event contest)
    {
        // Without a team, the server must refuse. The player stays outside and tries again at the
        // next look around.
        if (contest.rankingEventDef?.m_RankingSubtype is POOL_TYPE.TEAMS or POOL_TYPE.COOP && Player.m_CurrentTeamId == null)
        {
            Assert.Equal(HttpStatusCode.Forbidden, await game.Try(HttpMethod.Put, $"events/subscribe/{contest.id}"));
            return;
        }
        // The second response counts, so joining again has to return a usable state.
        var joined = await Twice(() => game.Put<SubscribeToEventResponse>($"events/subscribe/{contest.id}"));
        // The response carries the state of either a ranking or an endless loop, and the other one
        // is null.
        if (joined.rankingEvent != null) Player.m_SubscribedRankingEvents[contest.id] = joined.rankingEvent;
        else Player.m_SubscribedEndlessLoop[contest.id] = joined.endlessLoopEvent!;
    }

    private async Task CheckPoints(string id, string pool, int points) =>
        Assert.Equal(points, (await Rank(id, pool)).Find(any => any.Id == Player.id).Points);

    private async Task ClaimChests(string id, RankingEvent ranking)
    {
        // Chests open by the sum of all points in the pool, not by the player's own.
        var reached = (await Rank(id, ranking.m_State.m_PoolId!)).Sum(any => any.Points);
        var (slot, goal) = (0, 0);
        foreach (var chest in ranking.m_Def!.m_SecondaryRewards!)
        {
            // Each chest adds to the goal of the one before. With steps of 10 and 20, the goals
            // are 10 and 30, so 25 points open only slot 0.
            goal += chest.s;
            var path = $"events/claim/{id}?slot={slot}";
            // Chests that are out of reach or already taken are requested as well, to see that the
            // server refuses both.
            if (reached < goal || ranking.m_State.m_ClaimedProgressivesSecondary.Contains(slot))
            {
                Assert.Equal(HttpStatusCode.BadRequest, await game.Try(HttpMethod.Put, path));
            }
            else
            {
                // The first grant is lost, so the server has to hand it out again instead of
                // answering that the slot is taken.
                var grant = await Twice(() => game.Put<PlayerData.PendingServerEvents>(path));
                ranking.m_State.m_ClaimedProgressivesSecondary.Add(slot);
                Assert.True(game.Rules.ProcessServerEventTracked(grant));
                Receive(id, chest.f);
                // The upload tells the server that the grant has been booked before the next chest
                // is requested.
                await game.Upload();
            }
            slot++;
        }
    }

    private async Task ClaimEnded()
    {
        // Without an ended and unclaimed event there is nothing to ask for.
        if (!Player.GetAllEventsStateBase(includeOld: true).Exists(any => any.state.HasEnded(GameClock.UtcNow) && !any.state.m_Claimed)) return;
        var reply = await Twice(() => game.Put<GetEventRewardsResponse>("events/claim"));
        // Ids and rewards belong together by position, and a null reward means that the event
        // closed without one.
        foreach (var (id, reward) in reply.ids!.Zip(reply.rewards!))
        {
            var ended = game.Rules.FindEventOfReward(id);
            // Skips events that the game doesn't know or has already closed, so that a reply
            // naming them again pays nothing.
            if (ended?.GetEventStateBase() is not { m_Claimed: false } state) continue;
            (state.m_Claimed, state.m_Reward) = (true, reward);
            if (reward != null)
            {
                Assert.True(game.Rules.ClaimReward(id).claimed);
                Receive(id, reward.m_PurchaseDef);
            }
            // Compares everything received for the event, steps claimed earlier included. A step
            // paid twice or forgotten shows up here.
            Assert.Equal(Describe(await GetDeserved(id, ended)), Describe(m_Received.GetValueOrDefault(id, [])));
            var template = ended.GetEventDefBase()!.m_TemplateId!;
            // An event without any reward counts too, as long as nothing was deserved.
            Settled[template] = Settled.GetValueOrDefault(template) + 1;
        }
        await game.Upload();
    }

    /// <summary>Returns the rewards that the definition of an event promises for the player's result.</summary>
    private async Task<List<PurchaseDef.Item>> GetDeserved(string id, IEvent ended)
    {
        var items = new List<PurchaseDef.Item>();
        switch (ended)
        {
            case GenericEvent tasks:
                AddSteps(tasks.m_Def!.m_MainProgression!, tasks.m_State.m_CurrentPoints);
                break;
            case BattlePassEvent pass:
                AddSteps(pass.m_Def!.m_MainProgression!, pass.m_State.m_CurrentPoints);
                // Beyond the full track, each complete 10 points bring 100 of the soft currency:
                // 27 extra points give 27 / 10 * 100 = 200. Below the end of the track, the result
                // is zero or negative and adds nothing.
                var bonus = (pass.m_State.m_CurrentPoints - pass.m_Def.m_MainProgression!.Sum(step => step.s)) / 10 * 100;
                if (bonus > 0) items.Add(new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, bonus));
                break;
            case ProgressivePurchaseEvent offer:
                // The player hasn't bought the second slot.
                items.AddRange(offer.m_Def!.m_MainProgression![0].f.m_Items!);
                break;
            case EndlessLoopEvent loop:
                AddPlace(loop.m_Def!.m_Rewards!, (await Rank(id, loop.m_State.m_PoolId!)).FindIndex(any => any.Id == Player.id));
                break;
            case RankingEvent ranking:
                var isOfTeams = ranking.m_State.m_PoolType == POOL_TYPE.TEAMS;
                var order = await (isOfTeams ? RankTeams(id, ranking.m_State.m_PoolId!) : Rank(id, ranking.m_State.m_PoolId!));
                // Somebody without points gets no reward for their place, except in contests of
                // wealth, which don't count progress.
                if (ranking.m_State.m_Progression > 0 || RanksWealth(ranking))
                    AddPlace(ranking.m_Def!.m_Rewards!, order.FindIndex(any => any.Id == (isOfTeams ? m_Team : Player.id)));
                // Team contests pay steps by the player's own points, the others by the sum of the
                // pool.
                AddSteps(ranking.m_Def!.m_SecondaryRewards!, isOfTeams ? ranking.m_State.m_Progression : order.Sum(any => any.Points));
                break;
        }
        return items;

        void AddSteps(List<Level.Pair<PurchaseDef, int>> track, int points)
        {
            // Subtracts the cost of each step in turn. With steps of 5 and 10, 12 points leave 7
            // after the first, which is paid, and -3 after the second, which is not.
            foreach (var step in track)
                if ((points -= step.s) >= 0) items.AddRange(step.f.m_Items!);
        }

        // Each pair holds a reward and the number of consecutive places that get it. With (A, 1)
        // and (B, 2), index 0 gets A, 1 and 2 get B, and 3 gets nothing. Neither does -1, for
        // somebody who isn't on the board.
        void AddPlace(List<Level.Pair<PurchaseDef, int>> runs, int index) =>
            items.AddRange(runs.SelectMany(run => Enumerable.Repeat(run.f, run.s)).ElementAtOrDefault(index)?.m_Items ?? []);
    }

    private async Task<List<(string Id, int Points)>> Rank(string id, string pool)
    {
        var board = await game.Get<PoolLeaderboardResponse>($"events/leaderboard/{id}/{pool}?teamId={Player.m_CurrentTeamId}");
        // Places are read from the order of the list, so it has to be sorted by points, highest
        // first.
        Assert.Equal(board.leaderboardPoints!.OrderDescending(), board.leaderboardPoints);
        return [.. board.leaderboardProfiles!.Zip(board.leaderboardPoints!, (profile, points) => (profile.uId!, points))];
    }

    private async Task<List<(string Id, int Points)>> RankTeams(string id, string pool)
    {
        var board = await game.Get<TeamPoolLeaderboardResponse>($"events/leaderboard/{id}/{pool}");
        return [.. board.leaderboardTeams!.Zip(board.leaderboardPoints!, (team, points) => (team.id, points))];
    }

    /// <summary>Adds events that are new on the server. For all others, the player's progress must be the same on both sides.</summary>
    private static void Adopt<T, TDone>(OrderedDictionary<string, T> own, Dictionary<string, T> sent, Func<T, TDone> getDone)
    {
        // TryAdd leaves an existing state alone, so the game's own progress isn't overwritten by
        // the server's, only compared with it.
        foreach (var (id, there) in sent)
            if (!own.TryAdd(id, there)) Assert.Equal(getDone(own[id]), getDone(there));
    }

    private void Receive(string id, PurchaseDef? reward)
    {
        if (!m_Received.TryGetValue(id, out var items)) m_Received[id] = items = [];
        items.AddRange(reward!.m_Items!);
    }

    private static bool IsRunning(IEvent any) => !any.GetEventStateBase().HasEnded(GameClock.UtcNow) && !any.GetEventStateBase().m_Claimed;

    private static bool RanksWealth(RankingEvent ranking) => ranking.m_Def!.m_ConditionType == GameplayProgressiveEventDefBase.CONDITION_TYPE.WEALTH;

    /// <summary>
    /// Adds up amounts by type and id and sorts the lines, so two items of 50 equal one of 100 and
    /// their order doesn't matter. Text also makes a failed comparison readable.
    /// </summary>
    private static string Describe(IEnumerable<PurchaseDef.Item> items) =>
        string.Join('\n',
            items.GroupBy(item => $"{item.m_ItemType} {item.m_ItemId}").Select(kind => $"{kind.Key}: {kind.Sum(item => item.m_Amount)}").Order());

    /// <summary>
    /// Drops the first answer as if the connection had failed and returns the second.
    /// </summary>
    private static async Task<T> Twice<T>(Func<Task<T>> ask)
    {
        await ask();
        return await ask();
    }
}
