using Starveil.Events;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The live events of the game server.</summary>
public static partial class EventsApi
{
    /// <summary>A live event as the server announces it.</summary>
    public sealed class Event
    {
        public string id { get; set; } = "";
        public EVENT_TYPE type { get; set; }

        /// <summary>Until when players can enter; any time when there is none.</summary>
        public DateTimeOffset? inscriptionEndDate { get; set; }

        public bool isPermanent { get; set; }
        public int requiredLevel { get; set; }

        /// <summary>The server enters the player by itself, as soon as he may.</summary>
        public bool autoActivate { get; set; }

        /// <summary>Null for events that are no ranking.</summary>
        public RankingEvent.RankingEventDef? rankingEventDef { get; set; }

        public DateTimeOffset startDate { get; set; }
        public DateTimeOffset endDate { get; set; }

        /// <summary>By which the game knows what the event looks like.</summary>
        public string? GetTemplateId() => rankingEventDef?.m_TemplateId;
    }

    /// <summary>Enters the player for an event. His document has its state when this calls back with success.</summary>
    public static IEnumerator SubscribeToEvent(string eventId, Action<ResponseCode, SubscribeToEventResponse?, string> callback)
    {
        return Ask<SubscribeToEventResponse>(response => Server.Put(response, $"events/subscribe/{Escape(eventId)}"), Take);

        void Take(ResponseCode code, SubscribeToEventResponse? reply, string message)
        {
            if (reply is { eventType: EVENT_TYPE.GLOBAL_RANKING, rankingEvent: { } ranking }) Begin(GameUtils.PlayerData.m_SubscribedRankingEvents, eventId, ranking);
            else if (reply is { eventType: EVENT_TYPE.ENDLESS_LOOP, endlessLoopEvent: { } loop }) Begin(GameUtils.PlayerData.m_SubscribedEndlessLoop, eventId, loop);
            callback(code, reply, message);
        }
    }

    /// <summary>The player takes part from now on, and sees it when he is home.</summary>
    private static void Begin<T>(OrderedDictionary<string, T> subscribed, string id, T joined) where T : IEvent
    {
        subscribed[id] = joined;
        var template = GameUtils.DataManager.GetEventDataDef(joined.GetEventDefBase()?.m_TemplateId);
        PersistentManagers.Instance.m_EventManager.AddPendingUpdateEvent(
            id, EventUpdateType.NEW, joined.GetEventType(), template?.m_OpenPopupOnBubbleAppear == true);
    }
}

/// <summary>The state in which the player has entered an event, by its type.</summary>
public sealed class SubscribeToEventResponse
{
    public EVENT_TYPE eventType { get; set; }
    public EndlessLoopEvent? endlessLoopEvent { get; set; }
    public RankingEvent? rankingEvent { get; set; }
}
