namespace Starveil.Rules;

/// <summary>
/// A ranking of players by their points, either alone, in competing teams or as one team. The server forms the pools and decides the final places.
/// The rules keep the player's own points and know the rewards for points and for places.
/// </summary>
public class RankingEvent : IEvent<RankingEvent.RankingEventDef, RankingEvent.RankingState>
{
    public class RankingEventDef : GameplayProgressiveEventDefBase
    {
        public POOL_TYPE m_RankingSubtype { get; set; }

        /// <summary>Tunes how the server forms pools, like the pool size.</summary>
        public float m_ConditionOffset { get; set; }
        public int m_PoolSize { get; set; }
        public List<Level.Pair<PurchaseDef, int>>? m_Rewards { get; set; }
        public List<Level.Pair<PurchaseDef, int>>? m_SecondaryRewards { get; set; }

        public int GetTotalAmountOfPointsForSecondaryRewards() => m_SecondaryRewards?.PointsToFinish(stackable: true) ?? 0;
    }

    public class RankingState : EventStateBase
    {
        public EventDefBase.POOL_TYPE m_PoolType { get; set; }

        /// <summary>The server's name for the pool that the player is in; empty once they have left it.</summary>
        public string? m_PoolId { get; set; }
        public int m_Progression { get; set; }
        public List<int> m_ClaimedProgressives { get; set => field = value ?? []; } = [];
        public List<int> m_ClaimedProgressivesSecondary { get; set => field = value ?? []; } = [];

        public override EventDefBase.POOL_TYPE GetPoolType() => m_PoolType;
    }

    public RankingState m_State { get; set => field = value ?? new(); } = new();
    public RankingEventDef? m_Def { get; set; }

    /// <summary>Whether a finished level has added points. The server reads this.</summary>
    public bool m_Modified { get; set; }

    public EVENT_TYPE GetEventType() => EVENT_TYPE.GLOBAL_RANKING;

    public RankingState InitializeData(RankingEventDef evDef, DateTimeOffset startDate, DateTimeOffset endDate)
    {
        m_Def = evDef;
        return m_State = new RankingState { m_InscriptionDate = startDate, m_EndDate = endDate, m_PoolType = evDef.m_RankingSubtype };
    }

    public void Setup(RankingEventDef? evDef) => m_Def = evDef ?? m_Def;

    public RankingState ProcessGameplayData(Simulator.GameplayStats data)
    {
        int amount = m_Def?.GetAmountProgressed(data) ?? 0;
        if (amount > 0)
        {
            m_State.m_Progression += amount;
            m_Modified = true;
        }

        return m_State;
    }

    /// <summary>This event sells nothing.</summary>
    public bool ApplyPurchase(string? purchaseDefId) => false;

    public bool IsPurchaseValid(string? purchaseDefId) => false;

    public void AdvanceEvent(int amount) => m_State.m_Progression += amount;

    public RankingEventDef? GetEventDef() => m_Def;

    public RankingState GetEventState() => m_State;

    public int GetEventProgression() => m_State.m_Progression;

    /// <summary>
    /// Returns the player's progress on a track: the points collected for the current step, the points that it costs, its index, the number of steps
    /// and the reward.
    /// </summary>
    public (int collected, int needed, int step, int steps, PurchaseDef? reward) GetData(bool isSecondary)
    {
        var track = Track(isSecondary) ?? [];
        int step = track.FirstUnreached(m_State.m_Progression, stackable: true, out int missing);
        if (step < track.Count) return (track[step].s - missing, track[step].s, step, track.Count, track[step].f);

        // Beyond the last step the bar stays full.
        int rest = m_State.m_Progression - track.PointsToFinish(stackable: true);
        return (rest, rest, track.Count, track.Count, null);
    }

    /// <summary>The reward for a final place, counted from 1.</summary>
    public PurchaseDef? GetPositionBasedReward(int position, bool isSecondary) => Track(isSecondary)?.RewardAtPosition(position);

    /// <summary>Claims the first unclaimed step, or gives null when the points don't reach it.</summary>
    public PurchaseDef? ClaimProgressionBasedRewardNext(bool isSecondary)
    {
        int steps = Track(isSecondary)?.Count ?? 0;
        var claimed = Claimed(isSecondary);
        for (int i = 0; i < steps; i++)
        {
            if (!claimed.Contains(i)) return ClaimProgressionBasedRewardTarget(m_State.m_Progression, i, isSecondary);
        }

        return null;
    }

    /// <summary>Claims one step that the points reach, whether or not the steps before it are claimed.</summary>
    public PurchaseDef? ClaimProgressionBasedRewardTarget(int points, int target, bool isSecondary)
    {
        var track = Track(isSecondary);
        var claimed = Claimed(isSecondary);
        if (track == null || target < 0 || target >= track.Count || claimed.Contains(target)
            || points < track.PointsToReach(target, stackable: true))
        {
            return null;
        }

        claimed.Add(target);
        return track[target].f;
    }

    private List<Level.Pair<PurchaseDef, int>>? Track(bool isSecondary) => isSecondary ? m_Def?.m_SecondaryRewards : m_Def?.m_Rewards;

    private List<int> Claimed(bool isSecondary) =>
        isSecondary ? m_State.m_ClaimedProgressivesSecondary : m_State.m_ClaimedProgressives;
}
