namespace Starveil.Rules;

/// <summary>
/// An offer made of a chain of slots, taken strictly in order: free slots open by themselves once everything before them
/// is open, paid ones when the player buys them. Levels don't advance it.
/// </summary>
public class ProgressivePurchaseEvent
    : IEvent<ProgressivePurchaseEvent.ProgressivePurchaseDef, ProgressivePurchaseEvent.ProgressivePurchaseState>
{
    public class ProgressivePurchaseDef : EventDefBase
    {
        /// <summary>The slots. A slot whose reward has an id is sold under that id, one without is free.</summary>
        public List<Level.Pair<PurchaseDef, int>>? m_MainProgression { get; set; }
    }

    public class ProgressivePurchaseState : EventStateBase
    {
        /// <summary>The number of open slots: one for each purchase and each free slot that has been passed.</summary>
        public int m_CurrentPoints { get; set; }

        /// <summary>How many slots are claimed, which is also the index of the next one.</summary>
        public int m_LastClaimedSlot { get; set; }
    }

    public ProgressivePurchaseState m_State { get; set => field = value ?? new(); } = new();
    public ProgressivePurchaseDef? m_Def { get; set; }

    public EVENT_TYPE GetEventType() => EVENT_TYPE.PROGRESIVE_PURCHASES;

    public ProgressivePurchaseState InitializeData(ProgressivePurchaseDef evDef, DateTimeOffset startDate, DateTimeOffset endDate)
    {
        m_Def = evDef;
        m_State = new ProgressivePurchaseState { m_InscriptionDate = startDate, m_EndDate = endDate };
        GoToNextPaidSlot(evDef.m_MainProgression, m_State);
        return m_State;
    }

    public void Setup(ProgressivePurchaseDef? evDef) => m_Def = evDef ?? m_Def;

    public ProgressivePurchaseState ProcessGameplayData(Simulator.GameplayStats data) => m_State;

    /// <summary>Opens the slot that was bought, and the free slots after it.</summary>
    public bool ApplyPurchase(string? purchaseDefId)
    {
        if (!IsPurchaseValid(purchaseDefId)) return false;

        m_State.m_CurrentPoints++;
        GoToNextPaidSlot(m_Def!.m_MainProgression, m_State);
        return true;
    }

    /// <summary>A paid slot is for sale once every slot before it is claimed, and only until it is open.</summary>
    public bool IsPurchaseValid(string? purchaseDefId) =>
        !string.IsNullOrEmpty(purchaseDefId) && NextTrack() is { } track
        && track[m_State.m_LastClaimedSlot].f.m_Id == purchaseDefId && !NextIsOpen(track);

    public void AdvanceEvent(int amount)
    {
        m_State.m_CurrentPoints += amount;
        m_State.m_Modified = true;
    }

    public ProgressivePurchaseDef? GetEventDef() => m_Def;

    public ProgressivePurchaseState GetEventState() => m_State;

    /// <summary>Claims the next slot; null when it isn't open or none is left.</summary>
    public PurchaseDef? ClaimStep()
    {
        if (NextTrack() is not { } track || !NextIsOpen(track)) return null;

        m_State.m_Modified = true;
        return track[m_State.m_LastClaimedSlot++].f;
    }

    public List<PurchaseDef> ClaimAllAvaliableSteps()
    {
        var rewards = new List<PurchaseDef>();
        while (ClaimStep() is { } reward) rewards.Add(reward);

        return rewards;
    }

    /// <summary>Opens the free slots that follow the last open one. One point opens one slot.</summary>
    public void GoToNextPaidSlot(List<Level.Pair<PurchaseDef, int>>? track, ProgressivePurchaseState state)
    {
        while (track != null && state.m_CurrentPoints < track.Count && string.IsNullOrEmpty(track[state.m_CurrentPoints].f.m_Id))
        {
            state.m_CurrentPoints++;
            state.m_Modified = true;
        }
    }

    /// <summary>Returns the last open slot, the cost of the next one and the points that are still missing for it.</summary>
    public (int lastOpen, int nextSlot, int missing) GetMaxProgression()
    {
        var track = m_Def?.m_MainProgression ?? [];
        int next = track.FirstUnreached(m_State.m_CurrentPoints, stackable: true, out int missing);
        return next < track.Count ? (next - 1, track[next].s, missing) : (next - 1, -1, -1);
    }

    public int GetLastClaimedStep() => m_State.m_LastClaimedSlot - 1;

    public int GetNextStep() => m_State.m_LastClaimedSlot;

    // The track; null if all of its slots have been claimed.
    private List<Level.Pair<PurchaseDef, int>>? NextTrack() =>
        m_Def?.m_MainProgression is { } track && m_State.m_LastClaimedSlot < track.Count ? track : null;

    private bool NextIsOpen(List<Level.Pair<PurchaseDef, int>> track) =>
        m_State.m_CurrentPoints >= track.PointsToReach(m_State.m_LastClaimedSlot, stackable: true);
}
