namespace Starveil.Rules;

/// <summary>A personal points event with one track of rewards, claimed strictly in order.</summary>
public class GenericEvent : IEvent<GenericEvent.GenericEventDef, GenericEvent.GenericEventState>
{
    public class GenericEventDef : GameplayProgressiveEventDefBase
    {
        /// <summary>Whether the track's numbers are the cost of each step, instead of running totals.</summary>
        public bool m_Stackable { get; set; }
        public List<Level.Pair<PurchaseDef, int>>? m_MainProgression { get; set; }
    }

    public class GenericEventState : EventStateBase
    {
        public int m_CurrentPoints { get; set; }

        /// <summary>How many steps are claimed, which is also the index of the next one.</summary>
        public int m_LastClaimedSlot { get; set; }
    }

    public GenericEventState m_State { get; set => field = value ?? new(); } = new();
    public GenericEventDef? m_Def { get; set; }

    public EVENT_TYPE GetEventType() => EVENT_TYPE.SOLO_PROGRESSION;

    public GenericEventState InitializeData(GenericEventDef evDef, DateTimeOffset startDate, DateTimeOffset endDate)
    {
        m_Def = evDef;
        return m_State = new GenericEventState { m_InscriptionDate = startDate, m_EndDate = endDate };
    }

    public void Setup(GenericEventDef? evDef) => m_Def = evDef ?? m_Def;

    public GenericEventState ProcessGameplayData(Simulator.GameplayStats data)
    {
        int amount = m_Def?.GetAmountProgressed(data) ?? 0;
        if (amount > 0) AdvanceEvent(amount);

        return m_State;
    }

    /// <summary>This event sells nothing.</summary>
    public bool ApplyPurchase(string? purchaseDefId) => false;

    public bool IsPurchaseValid(string? purchaseDefId) => false;

    public void AdvanceEvent(int amount)
    {
        m_State.m_CurrentPoints += amount;
        m_State.m_Modified = true;
    }

    public GenericEventDef? GetEventDef() => m_Def;

    public GenericEventState GetEventState() => m_State;

    /// <summary>Claims the next step; null when the points don't reach it or none is left.</summary>
    public PurchaseDef? ClaimStep()
    {
        int next = m_State.m_LastClaimedSlot;
        if (NextTrack() is not { } track || m_State.m_CurrentPoints < track.PointsToReach(next, m_Def!.m_Stackable)) return null;

        m_State.m_Modified = true;
        m_State.m_LastClaimedSlot = next + 1;
        return track[next].f;
    }

    public List<PurchaseDef> ClaimAllAvaliableSteps()
    {
        var rewards = new List<PurchaseDef>();
        while (ClaimStep() is { } reward) rewards.Add(reward);

        return rewards;
    }

    /// <summary>Returns the length and the filled part of the progress bar to the next step; (-1, -1) if there is none.</summary>
    public (int target, int collected) GetNextClaimCost()
    {
        if (NextTrack() is not { } track) return (-1, -1);

        int next = m_State.m_LastClaimedSlot;
        int spent = m_Def!.m_Stackable && next > 0 ? track.PointsToReach(next - 1, stackable: true) : 0;
        return (track[next].s, Math.Max(0, m_State.m_CurrentPoints - spent));
    }

    // The track; null if all of its steps have been claimed.
    private List<Level.Pair<PurchaseDef, int>>? NextTrack() =>
        m_Def?.m_MainProgression is { } track && m_State.m_LastClaimedSlot < track.Count ? track : null;
}
