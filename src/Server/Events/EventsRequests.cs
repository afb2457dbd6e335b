using Run = Starveil.Rules.EventCalendar.Run;

namespace Starveil.Backend.Events;

/// <summary>Requests to list and enter live events, to claim their rewards, and to see how everybody is doing.</summary>
internal static class EventsRequests
{
    public static void MapEvents(this IEndpointRouteBuilder api, ServerSettings settings)
    {
        api.MapGet("events", (Caller caller, PlayerStore players) => Change(players, caller, change => List(change, settings.HasPracticeStore)));
        api.MapPut("events/subscribe/{id}", (string id, Caller caller, PlayerStore players) => Change(players, caller, change => Join(change, id)));
        api.MapPut("events/claim", (Caller caller, PlayerStore players) => Change(players, caller, EventEnds.Claim));
        api.MapPut("events/claim/{id}", (string id, int slot, Caller caller, PlayerStore players) =>
            Change(players, caller, change => EventEnds.ClaimChest(change, id, slot)));
        api.MapGet("events/leaderboard/{id}/{pool}", (string id, string pool, string? teamId, Caller caller, PlayerStore players) =>
            Change(players, caller, change => Rank(change, id, pool, teamId)));
        if (settings.IsAtHome || settings.HasTestControls) api.MapPost("events", Announce);
    }

    private static Task<T> Change<T>(PlayerStore players, Caller caller, Func<PlayerChange, Task<T>> act)
    {
        // Load the definitions first: it takes a while, and the player must not be locked meanwhile.
        _ = GameContent.Definitions;
        return players.Change(caller.Id, act);
    }

    /// <summary>Returns the running events, after entering the player into those that need no decision.</summary>
    private static async Task<GetActiveEventsResponse> List(PlayerChange change, bool hasStore)
    {
        var player = change.Document;
        List<(Run Run, EventsApi.Event Event)> running = [.. (await ListRunning(change)).Select(run => (run, Describe(run)))];
        // A loop takes the place of the next level, so it must stay hidden from players who still have one.
        running.RemoveAll(any => any.Event.type == EVENT_TYPE.ENDLESS_LOOP && !IsOpen(change, any.Run));
        // Without a store, nobody would get past the first step that costs money.
        if (!hasStore) running.RemoveAll(any => any.Event.type == EVENT_TYPE.PROGRESIVE_PURCHASES);
        foreach (var (run, announced) in running)
        {
            if (player.GetEvent(run.Id, announced.type) is { } record) Resume(record, run, change.Now);
            else if (announced.autoActivate && IsOpen(change, run)) Enter(change, run);
        }

        return new()
        {
            events = [.. running.Select(any => any.Event)],
            battlePassStates = OfThese(player.m_SubscribedBattlepass),
            genericEventStates = OfThese(player.m_SubscribedGenericEvents),
            progressivePurchaseStates = OfThese(player.m_SubscribedProgressivePurchase),
            endlessLoopStates = OfThese(player.m_SubscribedEndlessLoop),
            rankingEventStates = OfThese(player.m_SubscribedRankingEvents),
        };

        Dictionary<string, T> OfThese<T>(OrderedDictionary<string, T> all) =>
            all.Where(any => running.Exists(one => one.Run.Id == any.Key)).ToDictionary(any => any.Key, any => any.Value);
    }

    /// <summary>
    /// Corrects what a clock that was ahead has done to a running event. If it has closed the event, the event opens again, with what has been paid
    /// by then. Contests stay closed, because their prizes have been awarded.
    /// </summary>
    private static void Resume(IEvent record, Run run, DateTimeOffset now)
    {
        var state = record.GetEventStateBase();
        if (state.m_InscriptionDate > now) state.m_InscriptionDate = now;
        if (!state.m_Claimed || state.HasEnded(now) || record is RankingEvent or EndlessLoopEvent) return;
        state.m_Claimed = false;
        if (record.GetEventDefBase() == null) record.SetEventDefBase(FindDefinition(run.TemplateId));
        // The state knows which steps have been paid, but not that the bonus has.
        (record as BattlePassEvent)?.SpendExtraPoints();
    }

    /// <summary>Enters the player into a contest. The server doesn't do this by itself, because contests have a limited number of places.</summary>
    private static async Task<SubscribeToEventResponse> Join(PlayerChange change, string id)
    {
        var run = (await ListRunning(change)).Find(run => run.Id == id && !Describe(run).autoActivate)
            ?? throw new Refusal(StatusCodes.Status404NotFound);
        var record = (IEvent?)change.Document.GetRankingEvent(id) ?? change.Document.GetEndlessLoopEvent(id);
        if (record == null)
        {
            if (!IsOpen(change, run)) throw new Refusal(StatusCodes.Status403Forbidden);
            record = Enter(change, run);
            await Pools.TakePlace(change, run, new Contest(id, record));
        }
        return new() { eventType = record.GetEventType(), endlessLoopEvent = record as EndlessLoopEvent, rankingEvent = record as RankingEvent };
    }

    /// <summary>Returns the standings of a pool. Only players who compete in it may see them.</summary>
    private static async Task<object> Rank(PlayerChange change, string id, string pool, string? team)
    {
        var contest = Contest.Of(change.Document).FirstOrDefault(any => any.Id == id && any.PoolId == pool)
            ?? throw new Refusal(StatusCodes.Status404NotFound);
        return contest.Kind == EventDefBase.POOL_TYPE.TEAMS && string.IsNullOrEmpty(team)
            ? await change.Work.RankTeams(contest, change.Now)
            : await change.Work.RankPlayers(contest, team, change.Now);
    }

    /// <summary>Lets an event of the content take place at another time as well.</summary>
    private static Task Announce(CreateEventRequest request, Database database)
    {
        var template = new EventsApi.Event
        {
            type = request.type,
            battlePassDef = request.battlePassDef,
            endlessLoopDef = request.endlessLoopDef,
            genericEventDef = request.genericEventDef,
            progressiveEventDef = request.progressiveEventDef,
            rankingEventDef = request.rankingEventDef,
        }.GetTemplateId();
        if (template == null || request.id.Length == 0 || FindDefinition(template) == null) throw new Refusal(StatusCodes.Status400BadRequest);
        return database.Change(work => work.Announce(new(request.id, template, request.requiredLevel, request.startDate, request.endDate,
            request.inscriptionEndDate, request.playTimeOnStart > 0 ? TimeSpan.FromMilliseconds(request.playTimeOnStart) : null)));
    }

    private static async Task<List<Run>> ListRunning(PlayerChange change)
    {
        var announced = await change.Work.ListAnnounced(change.Now.ToUnixTimeMilliseconds());
        // The content may have changed since they were announced.
        announced.RemoveAll(run => FindDefinition(run.TemplateId) == null);
        return [.. GameContent.Definitions.m_Calendar.RunningAt(change.Now), .. announced];
    }

    private static bool IsOpen(PlayerChange change, Run run) => change.Document.m_Level >= run.Level && change.Now <= (run.EntryEnd ?? run.End);

    private static IEvent Enter(PlayerChange change, Run run)
    {
        var end = run.Play is { } time && change.Now + time < run.End ? change.Now + time : run.End;
        return change.Document.EnterEvent(run.Id, FindDefinition(run.TemplateId)!, change.Now, end);
    }

    private static EventDefBase? FindDefinition(string template) =>
        GameContent.Definitions.GetEventDefs().FirstOrDefault(def => def.m_TemplateId == template);

    private static EventsApi.Event Describe(Run run)
    {
        var definition = FindDefinition(run.TemplateId);
        var type = definition switch
        {
            BattlePassEvent.BattlePassDef => EVENT_TYPE.BATTLEPASS,
            ProgressivePurchaseEvent.ProgressivePurchaseDef => EVENT_TYPE.PROGRESIVE_PURCHASES,
            EndlessLoopEvent.EndlessLoopDef => EVENT_TYPE.ENDLESS_LOOP,
            GenericEvent.GenericEventDef => EVENT_TYPE.SOLO_PROGRESSION,
            _ => EVENT_TYPE.GLOBAL_RANKING,
        };
        return new()
        {
            id = run.Id,
            creationTime = run.Start,
            type = type,
            available = true,
            startDate = run.Start,
            endDate = run.End,
            inscriptionEndDate = run.EntryEnd ?? run.End,
            playTimeOnStart_ms = (long)(run.Play?.TotalMilliseconds ?? 0),
            requiredLevel = run.Level,
            autoActivate = type is not (EVENT_TYPE.GLOBAL_RANKING or EVENT_TYPE.ENDLESS_LOOP),
            purchaseDefId = (definition as BattlePassEvent.BattlePassDef)?.m_PremiumPurchaseId,
            battlePassDef = definition as BattlePassEvent.BattlePassDef,
            progressiveEventDef = definition as ProgressivePurchaseEvent.ProgressivePurchaseDef,
            endlessLoopDef = definition as EndlessLoopEvent.EndlessLoopDef,
            genericEventDef = definition as GenericEvent.GenericEventDef,
            rankingEventDef = definition as RankingEvent.RankingEventDef,
        };
    }
}
