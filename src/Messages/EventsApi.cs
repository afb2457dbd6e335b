namespace Starveil.Net;

/// <summary>The live events' area of the server. The game adds the requests.</summary>
public static class EventsApi
{
    /// <summary>A live event as the server announces it.</summary>
    public sealed class Event
    {
        public string id { get; set; } = "";
        public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;
        public EVENT_TYPE type { get; set; }
        public bool available { get; set; }
        public DateTimeOffset startDate { get; set; }
        public DateTimeOffset endDate { get; set; }

        /// <summary>Until when players can enter; any time when there is none.</summary>
        public DateTimeOffset? inscriptionEndDate { get; set; }

        public long playTimeOnStart_ms { get; set; }
        public bool isPermanent { get; set; }
        public int requiredLevel { get; set; }

        /// <summary>The server enters the player by itself, as soon as that is possible.</summary>
        public bool autoActivate { get; set; } = true;

        public string? purchaseDefId { get; set; }

        // One of these is given: the one of the event's kind.
        public BattlePassEvent.BattlePassDef? battlePassDef { get; set; }
        public ProgressivePurchaseEvent.ProgressivePurchaseDef? progressiveEventDef { get; set; }
        public EndlessLoopEvent.EndlessLoopDef? endlessLoopDef { get; set; }
        public GenericEvent.GenericEventDef? genericEventDef { get; set; }
        public RankingEvent.RankingEventDef? rankingEventDef { get; set; }

        /// <summary>By which the game knows what the event looks like.</summary>
        public string? GetTemplateId() => type switch
        {
            EVENT_TYPE.BATTLEPASS => battlePassDef?.m_TemplateId,
            EVENT_TYPE.PROGRESIVE_PURCHASES => progressiveEventDef?.m_TemplateId,
            EVENT_TYPE.ENDLESS_LOOP => endlessLoopDef?.m_TemplateId,
            EVENT_TYPE.SOLO_PROGRESSION => genericEventDef?.m_TemplateId,
            EVENT_TYPE.GLOBAL_RANKING => rankingEventDef?.m_TemplateId,
            _ => null,
        };

        /// <summary>Somebody made up who takes part in a contest, and how the points grow in an hour.</summary>
        public sealed class BotDefinition
        {
            public string name { get; set; } = "";
            public int startingPoints { get; set; }
            public int flatPointsIncrease { get; set; }
            public float proportionPointsIncrease { get; set; }
        }
    }
}

/// <summary>An event to announce. The definition of its kind is given, the others are not.</summary>
public sealed class CreateEventRequest
{
    public string id { get; set; } = "";
    public EVENT_TYPE type { get; set; }
    public EVENT_FAMILY family { get; set; }
    public string minVersion { get; set; } = "0.0.0";
    public DateTimeOffset startDate { get; set; }
    public DateTimeOffset endDate { get; set; }
    public int requiredLevel { get; set; }
    public string? purchaseDefId { get; set; }
    public bool autoActivate { get; set; }
    public DateTimeOffset? inscriptionEndDate { get; set; }
    public long playTimeOnStart { get; set; }
    public bool isPermanent { get; set; }

    /// <summary>The player meets nobody else in it.</summary>
    public bool isOnlyBots { get; set; }

    public BattlePassEvent.BattlePassDef? battlePassDef { get; set; }
    public EndlessLoopEvent.EndlessLoopDef? endlessLoopDef { get; set; }
    public GenericEvent.GenericEventDef? genericEventDef { get; set; }
    public ProgressivePurchaseEvent.ProgressivePurchaseDef? progressiveEventDef { get; set; }
    public RankingEvent.RankingEventDef? rankingEventDef { get; set; }
    public List<EventsApi.Event.BotDefinition> botDefinitions { get; set; } = [];
}

/// <summary>Every event that is announced, and the state of those that the player takes part in, by their ids.</summary>
public sealed class GetActiveEventsResponse
{
    public List<EventsApi.Event>? events { get; set; }
    public Dictionary<string, BattlePassEvent>? battlePassStates { get; set; } = [];
    public Dictionary<string, GenericEvent>? genericEventStates { get; set; } = [];
    public Dictionary<string, ProgressivePurchaseEvent>? progressivePurchaseStates { get; set; } = [];
    public Dictionary<string, EndlessLoopEvent>? endlessLoopStates { get; set; } = [];
    public Dictionary<string, RankingEvent>? rankingEventStates { get; set; } = [];
}

/// <summary>The state in which the player has entered an event, by its type.</summary>
public sealed class SubscribeToEventResponse
{
    public EVENT_TYPE eventType { get; set; }
    public EndlessLoopEvent? endlessLoopEvent { get; set; }
    public RankingEvent? rankingEvent { get; set; }
}

/// <summary>The ids of events that are over, and what each has brought; null for nothing.</summary>
public sealed class GetEventRewardsResponse
{
    public List<string>? ids { get; set; }
    public List<PlayerData.PendingServerEvents?>? rewards { get; set; }
}

/// <summary>The players of a contest with their points, the first one leading.</summary>
public sealed class PoolLeaderboardResponse
{
    public List<Profile>? leaderboardProfiles { get; set; }
    public List<int>? leaderboardPoints { get; set; }
}

/// <summary>The teams of a contest with their points, the first one leading.</summary>
public sealed class TeamPoolLeaderboardResponse
{
    public List<TeamApi.Team>? leaderboardTeams { get; set; }
    public List<int>? leaderboardPoints { get; set; }
}
