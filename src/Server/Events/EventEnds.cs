using static Starveil.Rules.EventDefBase;

namespace Starveil.Backend.Events;

/// <summary>
/// Closes a player's events when they are over. Until then the game claims the rewards itself. Whatever is left, and whatever depends on other
/// players, is stored as a single reward in the event's state.
/// </summary>
internal static class EventEnds
{
    /// <summary>
    /// Closes what is over and returns all closed events, including those of earlier calls, because a reply may have been lost. Events without a
    /// reward, or whose reward was already taken, have null.
    /// </summary>
    public static async Task<GetEventRewardsResponse> Claim(PlayerChange change)
    {
        var player = change.Document;
        foreach (var contest in Contest.Of(player).Where(any => IsDue(any.State)).ToArray()) await Close(change, contest);
        foreach (var (id, pass) in player.m_SubscribedBattlepass.Where(any => IsDue(any.Value.m_State)))
        {
            var steps = pass.ClaimAllAvaliableSteps();
            if (!pass.m_State.m_Claimed && pass.GetReward() is { } bonus) steps.Add(bonus);
            Close(change, id, pass, steps);
        }
        foreach (var (id, tasks) in player.m_SubscribedGenericEvents.Where(any => IsDue(any.Value.m_State)))
            Close(change, id, tasks, tasks.ClaimAllAvaliableSteps());
        foreach (var (id, offer) in player.m_SubscribedProgressivePurchase.Where(any => IsDue(any.Value.m_State)))
            Close(change, id, offer, offer.ClaimAllAvaliableSteps());
        var closed = player.GetAllEventsStateBase(includeOld: true).FindAll(any => any.state.m_Claimed);
        return new() { ids = closed.ConvertAll(any => any.id), rewards = closed.ConvertAll(any => any.state.m_Reward) };

        // A closed event is checked again if it has no reward: a last-minute purchase, or a level that arrives late, can unlock more steps.
        bool IsDue(EventStateBase state) => state.HasEnded(change.Now) && state.m_Reward == null;
    }

    /// <summary>
    /// Grants a chest that the player's team has filled together. If the reply gets lost, the game asks again and gets the same grant.
    /// </summary>
    public static async Task<PlayerData.PendingServerEvents> ClaimChest(PlayerChange change, string id, int slot)
    {
        var contest = Contest.Of(change.Document).FirstOrDefault(any => any.Id == id) ?? throw new Refusal(StatusCodes.Status404NotFound);
        var chest = contest.Kind == POOL_TYPE.COOP ? contest.Ranking!.m_Def!.m_SecondaryRewards!.ElementAtOrDefault(slot).f : null;
        if (chest == null) throw new Refusal(StatusCodes.Status400BadRequest);
        var waiting = change.Document.m_PendingServerEventsToValidate.Values;
        var given = waiting.FirstOrDefault(any => any.m_PurchaseDef?.m_Id == chest.m_Id && any.m_StringData?[0] == id);
        if (given != null) return given;

        var points = (await change.Work.GetStandings(contest, change.Now)).Order.Sum(any => any.Points);
        if (contest.State.HasEnded(change.Now) || contest.Ranking!.ClaimProgressionBasedRewardTarget(points, slot, isSecondary: true) == null)
            throw new Refusal(StatusCodes.Status400BadRequest);
        return change.Grant(PlayerData.SERVER_EVENTS.EVENT_REWARD, chest, [id]);
    }

    /// <summary>
    /// Ends the player's part in the events of the team that they leave. What had already ended by then is paid when the game asks for it.
    /// </summary>
    public static async Task LeaveTeam(PlayerChange change, DateTimeOffset then)
    {
        foreach (var contest in Contest.Of(change.Document).Where(any => any.IsOfTeams).ToArray())
        {
            // Fixes the result, which would not count the team any more if its last player left.
            if (contest.State.HasEnded(then)) await change.Work.GetStandings(contest, change.Now);
            else contest.State.m_Claimed = true;
        }
        change.Rules.RemoveTeam();
    }

    /// <summary>Closes a contest, with the prize for the player's place and the rewards for what they reached on the way.</summary>
    private static async Task Close(PlayerChange change, Contest contest)
    {
        if (contest.State.m_Claimed)
        {
            if (contest.Kind == POOL_TYPE.TEAMS) Close(change, contest.Id, contest.Record, ClaimSteps(contest.Ranking!));
            return;
        }
        var (order, isFinal) = await change.Work.GetStandings(contest, change.Now);
        if (!isFinal) return;
        var own = contest.Kind == POOL_TYPE.TEAMS ? await change.Work.FindTeamOfPlace(contest.PoolId, change.PlayerId) : change.PlayerId;
        var (place, points) = (order.FindIndex(any => any.Id == own) + 1, contest.CountPoints(change.Document));
        var (template, days) = (contest.Definition.m_TemplateId!, Math.Max(1, (contest.State.m_EndDate - contest.State.m_InscriptionDate).TotalDays));
        if (contest.RanksWealth && place == 1) change.Notes.WindowsWon++;
        if (!contest.RanksWealth) await change.Work.SetHabit(change.PlayerId, template, (long)Math.Round(points / days));

        var rewards = contest.Kind switch
        {
            POOL_TYPE.TEAMS => ClaimSteps(contest.Ranking!),
            POOL_TYPE.COOP => ClaimChests(contest.Ranking!, order.Sum(any => any.Points)),
            _ => [],
        };
        if (place > 0 && contest.GetReward(place, points) is { } prize) rewards.Insert(0, prize);
        Close(change, contest.Id, contest.Record, rewards, place);
    }

    private static void Close(PlayerChange change, string id, IEvent record, List<PurchaseDef> rewards, int place = 0)
    {
        var state = record.GetEventStateBase();
        state.m_Claimed = true;
        if (rewards.Count == 0) return;
        var reward = new PurchaseDef
        {
            m_Id = $"{record.GetEventDefBase()!.m_TemplateId}_end",
            m_Items = [.. rewards.SelectMany(any => any.m_Items ?? [])],
            m_Source = rewards[0].m_Source,
        };
        state.m_Reward = change.Describe(PlayerData.SERVER_EVENTS.EVENT_REWARD, reward, [id], place > 0 ? [place] : null);
    }

    private static List<PurchaseDef> ClaimChests(RankingEvent ranking, int points) =>
    [
        .. Enumerable.Range(0, ranking.m_Def!.m_SecondaryRewards!.Count)
            .Select(chest => ranking.ClaimProgressionBasedRewardTarget(points, chest, isSecondary: true)).OfType<PurchaseDef>(),
    ];

    private static List<PurchaseDef> ClaimSteps(RankingEvent battle)
    {
        var rewards = new List<PurchaseDef>();
        while (battle.ClaimProgressionBasedRewardNext(isSecondary: true) is { } reward) rewards.Add(reward);
        return rewards;
    }
}
