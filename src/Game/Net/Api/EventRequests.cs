using Starveil.Events;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The live events of the game server.</summary>
public static partial class EventRequests
{
    extension(EventsApi)
    {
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
