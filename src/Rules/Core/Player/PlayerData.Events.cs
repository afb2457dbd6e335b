namespace Starveil.Rules;

/// <summary>Finds the live events that the player takes part in. Events of one kind come in the order in which they were joined.</summary>
public sealed partial class PlayerData
{
    /// <summary>How many closed events of each kind stay in the document. Of the season passes, which are large, only one does.</summary>
    private const int KeptEvents = 4, KeptPasses = 1;

    /// <summary>How many older ones stay without their definition, which is nearly all of their size.</summary>
    private const int KeptStates = 12;

    private static readonly EVENT_TYPE[] KindsWithRecords =
    [
        EVENT_TYPE.BATTLEPASS,
        EVENT_TYPE.ENDLESS_LOOP,
        EVENT_TYPE.PROGRESIVE_PURCHASES,
        EVENT_TYPE.SOLO_PROGRESSION,
        EVENT_TYPE.GLOBAL_RANKING,
    ];

    /// <summary>Whether players take part in events of a kind. Servers may know kinds that this version doesn't.</summary>
    public static bool HasRecordOf(EVENT_TYPE type) => KindsWithRecords.Contains(type);

    /// <summary>Lets the player take part in an event from now on. Only a server does this.</summary>
    public IEvent EnterEvent(string eventID, EventDefBase definition, DateTimeOffset start, DateTimeOffset end)
    {
        return definition switch
        {
            BattlePassEvent.BattlePassDef pass => Enter(m_SubscribedBattlepass, record => record.InitializeData(pass, start, end)),
            EndlessLoopEvent.EndlessLoopDef loop => Enter(m_SubscribedEndlessLoop, record => record.InitializeData(loop, start, end)),
            ProgressivePurchaseEvent.ProgressivePurchaseDef offer =>
                Enter(m_SubscribedProgressivePurchase, record => record.InitializeData(offer, start, end)),
            GenericEvent.GenericEventDef tasks => Enter(m_SubscribedGenericEvents, record => record.InitializeData(tasks, start, end)),
            RankingEvent.RankingEventDef ranking => Enter(m_SubscribedRankingEvents, record => record.InitializeData(ranking, start, end)),
            _ => throw new ArgumentException($"{definition.GetType()} is not a kind of event that players can join", nameof(definition)),
        };

        IEvent Enter<TEvent>(OrderedDictionary<string, TEvent> events, Action<TEvent> begin) where TEvent : IEvent, new()
        {
            var record = events[eventID] = new TEvent();
            begin(record);
            return record;
        }
    }

    /// <summary>Removes the events that are missing in another document of the same player.</summary>
    internal void LeaveEventsMissingIn(PlayerData other)
    {
        RemoveEvents((id, record) => other.GetEvent(id, record.GetEventType()) == null);
        permanentEventsSubscribed.RemoveAll(id => !other.permanentEventsSubscribed.Contains(id));
    }

    /// <summary>
    /// Removes closed events that are over, except for the latest of each kind. Otherwise, they would soon be the largest part of the document. How
    /// long they have been over doesn't matter: if the clock is ahead, they still run, players have paid for them, and could earn the same rewards
    /// again.
    /// </summary>
    internal void ForgetClosedEvents()
    {
        var now = GetCurrentTimeOffset();
        var gone = new HashSet<string>();
        foreach (var kind in KindsWithRecords)
        {
            var older = EventsOf(kind).Where(IsClosed).SkipLast(kind == EVENT_TYPE.BATTLEPASS ? KeptPasses : KeptEvents).ToList();
            foreach (var (_, record) in older) record.SetEventDefBase(null);
            // Contests never open again. The latest stay only so that players can't enter them twice.
            var isContest = kind is EVENT_TYPE.ENDLESS_LOOP or EVENT_TYPE.GLOBAL_RANKING;
            gone.UnionWith(older.SkipLast(isContest ? 0 : KeptStates).Select(any => any.id));
        }
        RemoveEvents((id, _) => gone.Contains(id));

        // Events that still run were closed when the clock was ahead. The server opens them again, but may receive the start of the session first.
        bool IsClosed((string Id, IEvent Record) any) =>
            any.Record.GetEventStateBase() is { m_Claimed: true, m_Reward: null } state && state.HasEnded(now) && !IsAwaited(any.Id);

        // Whether the player has paid for something in the event, and the server's response hasn't arrived yet.
        bool IsAwaited(string id) => m_PendingServerEventsToValidate.Values.Any(change => change.m_StringData?.Contains(id) == true);
    }

    public BattlePassEvent? GetBattlePassEvent(string eventID) => m_SubscribedBattlepass.GetValueOrDefault(eventID);

    public EndlessLoopEvent? GetEndlessLoopEvent(string eventID) => m_SubscribedEndlessLoop.GetValueOrDefault(eventID);

    public ProgressivePurchaseEvent? GetProgressivePurchaseEvent(string eventID) =>
        m_SubscribedProgressivePurchase.GetValueOrDefault(eventID);

    public GenericEvent? GetGenericEvent(string eventID) => m_SubscribedGenericEvents.GetValueOrDefault(eventID);

    public RankingEvent? GetRankingEvent(string eventID) => m_SubscribedRankingEvents.GetValueOrDefault(eventID);

    /// <summary>The event record of a kind, or null for an unknown id and for kinds that keep no record.</summary>
    public IEvent? GetEvent(string eventID, EVENT_TYPE eventType) => eventType switch
    {
        EVENT_TYPE.BATTLEPASS => GetBattlePassEvent(eventID),
        EVENT_TYPE.ENDLESS_LOOP => GetEndlessLoopEvent(eventID),
        EVENT_TYPE.PROGRESIVE_PURCHASES => GetProgressivePurchaseEvent(eventID),
        EVENT_TYPE.SOLO_PROGRESSION => GetGenericEvent(eventID),
        EVENT_TYPE.GLOBAL_RANKING => GetRankingEvent(eventID),
        _ => null,
    };

    /// <summary>The first record with an id among some kinds.</summary>
    internal IEvent? FindEvent(string eventID, params ReadOnlySpan<EVENT_TYPE> kinds)
    {
        foreach (var kind in kinds)
        {
            if (GetEvent(eventID, kind) is { } found) return found;
        }

        return null;
    }

    public EventDefBase? GetEventDefBase(string eventID, EVENT_TYPE eventType) => GetEvent(eventID, eventType)?.GetEventDefBase();

    public EventStateBase? GetEventStateBase(string eventID, EVENT_TYPE eventType) => GetEvent(eventID, eventType)?.GetEventStateBase();

    public List<string> GetAllEventIDs() => [.. KindsWithRecords.SelectMany(EventsOf).Select(e => e.id)];

    public HashSet<string> GetAllEventsInPlayer() => [.. KindsWithRecords.SelectMany(EventsOf).Select(e => e.id)];

    public int GetTotalEventsCount() => KindsWithRecords.SelectMany(EventsOf).Count();

    /// <summary>
    /// Every event with its state and definition; without <paramref name="includeOld"/> only those that still run. Running events without a
    /// definition are left out: they were closed when the clock was ahead, and the server has yet to open them again.
    /// </summary>
    public List<(EventStateBase state, EventDefBase? def, string id, EVENT_TYPE type)> GetAllEventsStateBase(bool includeOld) =>
    [
        .. from e in KindsWithRecords.SelectMany(EventsOf)
        where includeOld || (IsRunning(e.record) && e.record.GetEventDefBase() != null)
        select (e.record.GetEventStateBase(), e.record.GetEventDefBase(), e.id, e.record.GetEventType()),
    ];

    public bool IsSubscribedToActiveBattlepass() => m_SubscribedBattlepass.Values.Any(IsRunning);

    /// <summary>Whether a battle pass with this client template is running, and its id.</summary>
    public bool IsBattlepassEventByTemplateActive(string template, out string? serverEventId)
    {
        serverEventId = m_SubscribedBattlepass.FirstOrDefault(e => IsRunning(e.Value) && e.Value.m_Def?.m_TemplateId == template).Key;
        return serverEventId != null;
    }

    /// <summary>The first running event of a kind that counts as permanent, or an empty text.</summary>
    public string GetActivePermanentEvent(EVENT_TYPE type) =>
        EventsOf(type).FirstOrDefault(e => permanentEventsSubscribed.Contains(e.id) && IsRunning(e.record)).id ?? "";

    /// <summary>The first running endless loop, or an empty text.</summary>
    public string GetActiveEndlessLoop() => m_SubscribedEndlessLoop.FirstOrDefault(e => IsRunning(e.Value)).Key ?? "";

    /// <summary>Whether the player can still use the elements that a battle pass has granted for its duration.</summary>
    internal bool IsBattlePassRunning(string? eventId) => !string.IsNullOrEmpty(eventId)
        && m_SubscribedBattlepass.TryGetValue(eventId, out var pass) && !pass.m_State.HasEnded(GetCurrentTimeOffset());

    internal IEnumerable<(string id, IEvent record)> EventsOf(EVENT_TYPE type)
    {
        return type switch
        {
            EVENT_TYPE.BATTLEPASS => Records(m_SubscribedBattlepass),
            EVENT_TYPE.ENDLESS_LOOP => Records(m_SubscribedEndlessLoop),
            EVENT_TYPE.PROGRESIVE_PURCHASES => Records(m_SubscribedProgressivePurchase),
            EVENT_TYPE.SOLO_PROGRESSION => Records(m_SubscribedGenericEvents),
            EVENT_TYPE.GLOBAL_RANKING => Records(m_SubscribedRankingEvents),
            _ => [],
        };

        static IEnumerable<(string, IEvent)> Records<T>(IEnumerable<KeyValuePair<string, T>> events)
            where T : IEvent => events.Select(e => (e.Key, (IEvent)e.Value));
    }

    private void RemoveEvents(Func<string, IEvent, bool> isGone)
    {
        RemoveFrom(m_SubscribedBattlepass);
        RemoveFrom(m_SubscribedEndlessLoop);
        RemoveFrom(m_SubscribedProgressivePurchase);
        RemoveFrom(m_SubscribedGenericEvents);
        RemoveFrom(m_SubscribedRankingEvents);

        void RemoveFrom<TEvent>(OrderedDictionary<string, TEvent> events) where TEvent : IEvent
        {
            foreach (var (id, record) in events.ToArray())
                if (isGone(id, record)) events.Remove(id);
        }
    }

    // Screens stop offering an event at its very end date, while a level finished at that moment still counts for it.
    private bool IsRunning(IEvent record) =>
        record.GetEventStateBase() is var state && state.m_EndDate > GetCurrentTimeOffset() && state.IsRunning(GetCurrentTimeOffset());
}
