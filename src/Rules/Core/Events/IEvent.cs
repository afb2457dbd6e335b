namespace Starveil.Rules;

/// <summary>
/// One live event that the player takes part in: the server's definition of it and the player's state. Both come from the server inside the player's
/// document; the rules only change the state. Nothing here checks the time, so callers must check whether the event is still running.
/// </summary>
public interface IEvent
{
    EVENT_TYPE GetEventType();

    /// <summary>Applies a real-money purchase made for this event; false when it doesn't belong to it or can't be made now.</summary>
    bool ApplyPurchase(string? purchaseDefId);

    bool IsPurchaseValid(string? purchaseDefId);

    /// <summary>Adds progress that the server sent.</summary>
    void AdvanceEvent(int amount);

    EventDefBase? GetEventDefBase();

    /// <summary>Replaces or removes the definition. Without it, the event stands still.</summary>
    void SetEventDefBase(EventDefBase? definition);

    EventStateBase GetEventStateBase();

    /// <summary>Claims every step that can be claimed now. Granting the rewards is up to the caller. Contests have no such steps.</summary>
    List<PurchaseDef> ClaimAllAvaliableSteps() => [];

    /// <summary>Counts a finished level.</summary>
    void CountLevel(Simulator.GameplayStats data);
}

/// <summary>A live event of one kind, with that kind's own definition and state.</summary>
public interface IEvent<TDef, TState> : IEvent
    where TDef : EventDefBase
    where TState : EventStateBase
{
    TDef? m_Def { get; set; }

    /// <summary>Starts the event afresh for a player who joins it now.</summary>
    TState InitializeData(TDef evDef, DateTimeOffset startDate, DateTimeOffset endDate);

    /// <summary>Replaces the definition; null keeps the one that is there.</summary>
    void Setup(TDef? evDef);

    /// <summary>Counts a finished level and returns the state.</summary>
    TState ProcessGameplayData(Simulator.GameplayStats data);

    TDef? GetEventDef();

    TState GetEventState();

    EventDefBase? IEvent.GetEventDefBase() => GetEventDef();

    void IEvent.SetEventDefBase(EventDefBase? definition) => m_Def = (TDef?)definition;

    EventStateBase IEvent.GetEventStateBase() => GetEventState();

    void IEvent.CountLevel(Simulator.GameplayStats data) => ProcessGameplayData(data);
}
