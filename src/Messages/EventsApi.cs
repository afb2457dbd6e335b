namespace Starveil.Net;

/// <summary>The messages about live events. The game adds the methods that send them.</summary>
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

        /// <summary>Players can enter until then; null if they always can.</summary>
        public DateTimeOffset? inscriptionEndDate { get; set; }

        public long playTimeOnStart_ms { get; set; }
        public bool isPermanent { get; set; }
        public int requiredLevel { get; set; }

        /// <summary>Whether the server enters players by itself, as soon as they are eligible.</summary>
        public bool autoActivate { get; set; } = true;

        public string? purchaseDefId { get; set; }

        // Only the definition that belongs to the event's type is set.
        public BattlePassEvent.BattlePassDef? battlePassDef { get; set; }
        public ProgressivePurchaseEvent.ProgressivePurchaseDef? progressiveEventDef { get; set; }
        public EndlessLoopEvent.EndlessLoopDef? endlessLoopDef { get; set; }
        public GenericEvent.GenericEventDef? genericEventDef { get; set; }
        public RankingEvent.RankingEventDef? rankingEventDef { get; set; }

        /// <summary>The template of the event, by which the game knows how to display it.</summary>
        public string? GetTemplateId() => type switch
        {
            EVENT_TYPE.BATTLEPASS => battlePassDef?.m_TemplateId,
            EVENT_TYPE.PROGRESIVE_PURCHASES => progressiveEventDef?.m_TemplateId,
            EVENT_TYPE.ENDLESS_LOOP => endlessLoopDef?.m_TemplateId,
            EVENT_TYPE.SOLO_PROGRESSION => genericEventDef?.m_TemplateId,
            EVENT_TYPE.GLOBAL_RANKING => rankingEventDef?.m_TemplateId,
            _ => null,
        };

        /// <summary>A bot that competes in a contest. The flat increase is in points an hour, the proportional one in points a day.</summary>
        public sealed class BotDefinition
        {
            public string name { get; set; } = "";
            public int startingPoints { get; set; }
            public int flatPointsIncrease { get; set; }
            public float proportionPointsIncrease { get; set; }
        }
    }
}

/// <summary>An event to announce. Only the definition that belongs to its type is set.</summary>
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

    /// <summary>Whether the player competes with bots only.</summary>
    public bool isOnlyBots { get; set; }

    public BattlePassEvent.BattlePassDef? battlePassDef { get; set; }
    public EndlessLoopEvent.EndlessLoopDef? endlessLoopDef { get; set; }
    public GenericEvent.GenericEventDef? genericEventDef { get; set; }
    public ProgressivePurchaseEvent.ProgressivePurchaseDef? progressiveEventDef { get; set; }
    public RankingEvent.RankingEventDef? rankingEventDef { get; set; }
    public List<EventsApi.Event.BotDefinition> botDefinitions { get; set; } = [];
}

/// <summary>All announced events, and the player's state in those that they have entered, by event id.</summary>
public sealed class GetActiveEventsResponse
{
    public List<EventsApi.Event>? events { get; set; }
    public Dictionary<string, BattlePassEvent>? battlePassStates { get; set; } = [];
    public Dictionary<string, GenericEvent>? genericEventStates { get; set; } = [];
    public Dictionary<string, ProgressivePurchaseEvent>? progressivePurchaseStates { get; set; } = [];
    public Dictionary<string, EndlessLoopEvent>? endlessLoopStates { get; set; } = [];
    public Dictionary<string, RankingEvent>? rankingEventStates { get; set; } = [];
}

/// <summary>The player's state in an event that they have entered. Only the one that belongs to the event's type is set.</summary>
public sealed class SubscribeToEventResponse
{
    public EVENT_TYPE eventType { get; set; }
    public EndlessLoopEvent? endlessLoopEvent { get; set; }
    public RankingEvent? rankingEvent { get; set; }
}

/// <summary>The ids of the player's events that are over, and the reward of each; null if there is none.</summary>
public sealed class GetEventRewardsResponse
{
    public List<string>? ids { get; set; }
    public List<PlayerData.PendingServerEvents?>? rewards { get; set; }
}

/// <summary>The players of a contest and their points, the leader first.</summary>
public sealed class PoolLeaderboardResponse
{
    public List<Profile>? leaderboardProfiles { get; set; }
    public List<int>? leaderboardPoints { get; set; }
}

/// <summary>The teams of a contest and their points, the leader first.</summary>
public sealed class TeamPoolLeaderboardResponse
{
    public List<TeamApi.Team>? leaderboardTeams { get; set; }
    public List<int>? leaderboardPoints { get; set; }
}
