namespace Starveil.Rules;

/// <summary>A fixed list of levels that replaces the player's next level and is played over and over while the event runs.</summary>
public class EndlessLoopEvent : IEvent<EndlessLoopEvent.EndlessLoopDef, EndlessLoopEvent.EndlessLoopState>
{
    public class EndlessLoopDef : GameplayProgressiveEventDefBase
    {
        /// <summary>The rewards in order, each with the number of levels that it covers.</summary>
        public List<Level.Pair<PurchaseDef, int>>? m_Rewards { get; set; }
        public List<int>? m_Levels { get; set; }
    }

    public class EndlessLoopState : EventStateBase
    {
        public string? m_PoolId { get; set; }

        /// <summary>The place of the current level in the list of levels.</summary>
        public int m_Progression { get; set; }

        /// <summary>How often the whole list has been played.</summary>
        public int m_Loops { get; set; }
    }

    public EndlessLoopState m_State { get; set => field = value ?? new(); } = new();
    public EndlessLoopDef? m_Def { get; set; }

    public EVENT_TYPE GetEventType() => EVENT_TYPE.ENDLESS_LOOP;

    public EndlessLoopState InitializeData(EndlessLoopDef evDef, DateTimeOffset startDate, DateTimeOffset endDate)
    {
        m_Def = evDef;
        return m_State = new EndlessLoopState { m_InscriptionDate = startDate, m_EndDate = endDate };
    }

    public void Setup(EndlessLoopDef? evDef) => m_Def = evDef ?? m_Def;

    /// <summary>A won level moves the loop by one, however difficult it was; other conditions move it by what they count.</summary>
    public EndlessLoopState ProcessGameplayData(Simulator.GameplayStats data)
    {
        int amount = m_Def?.GetAmountProgressed(data) ?? 0;
        if (amount > 0) AdvanceEvent(m_Def!.m_ConditionType == GameplayProgressiveEventDefBase.CONDITION_TYPE.COMPLETE_LEVEL ? 1 : amount);

        return m_State;
    }

    /// <summary>This event sells nothing.</summary>
    public bool ApplyPurchase(string? purchaseDefId) => false;

    public bool IsPurchaseValid(string? purchaseDefId) => false;

    /// <summary>Moves on by any number of levels, round the list as often as it takes.</summary>
    public void AdvanceEvent(int amount)
    {
        if (LevelCount > 0)
        {
            (m_State.m_Loops, m_State.m_Progression) = Math.DivRem(Math.Max(0, GetEventProgression() + amount), LevelCount);
            m_State.m_Modified = true;
        }
    }

    public EndlessLoopDef? GetEventDef() => m_Def;

    public EndlessLoopState GetEventState() => m_State;

    /// <summary>The level to play now. The server may have shortened the list since the player got this far.</summary>
    public int GetCurrentLevel() => m_Def!.m_Levels![m_State.m_Progression % LevelCount];

    /// <summary>How many levels the player has been through in all.</summary>
    public int GetEventProgression() => m_State.m_Progression + (m_State.m_Loops * LevelCount);

    public PurchaseDef? GetReward(int position) => m_Def?.m_Rewards?.RewardAtPosition(position);

    internal int LevelCount => m_Def?.m_Levels?.Count ?? 0;
}
