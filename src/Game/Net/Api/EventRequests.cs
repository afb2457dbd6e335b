using Starveil.Events;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>The live events of the game server.</summary>
public static partial class EventRequests
{
    extension(EventsApi)
    {
        /// <summary>Enters the player for an event. On success, its state is in the document before the callback is called.</summary>
        public static IEnumerator SubscribeToEvent(string eventId, Action<ResponseCode, SubscribeToEventResponse?, string> callback) =>
            Ask<SubscribeToEventResponse>(response => Server.Put(response, $"events/subscribe/{Escape(eventId)}"), callback, onSuccess: reply =>
            {
                switch (reply)
                {
                    case { eventType: EVENT_TYPE.GLOBAL_RANKING, rankingEvent: { } ranking }:
                        Begin(GameUtils.PlayerData.m_SubscribedRankingEvents, eventId, ranking);
                        break;
                    case { eventType: EVENT_TYPE.ENDLESS_LOOP, endlessLoopEvent: { } loop }:
                        Begin(GameUtils.PlayerData.m_SubscribedEndlessLoop, eventId, loop);
                        break;
                }
            });

        /// <summary>
        /// Claims a reward that a team has reached together. On success, the event's state is updated before the callback is called.
        /// </summary>
        public static IEnumerator ClaimEventSlotReward(
            string eventId, int slot, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.Put(response, $"events/claim/{Escape(eventId)}?slot={slot}"), callback,
                Says((BAD_REQUEST, LocalizedTexts.CredentialsError)),
                onSuccess: _ => GameUtils.PlayerData.GetRankingEvent(eventId)?.m_State.m_ClaimedProgressivesSecondary.Add(slot));

        /// <summary>Requests the ranking of the players in a contest.</summary>
        /// <param name="teamId">Only shows the players of this team; empty for all.</param>
        public static IEnumerator GetPoolLeaderboard(
            string eventId, string poolId, string teamId, Action<ResponseCode, PoolLeaderboardResponse?, string> callback)
        {
            var path = $"events/leaderboard/{Escape(eventId)}/{Escape(poolId)}" + (teamId == "" ? "" : $"?teamId={Escape(teamId)}");
            return Ask<PoolLeaderboardResponse>(
                response => Server.Get(response, path), callback, Says((BAD_REQUEST, LocalizedTexts.CredentialsError)),
                onSuccess: reply => reply?.leaderboardProfiles?.Find(profile => profile?.uId == GameUtils.PlayerData.id)?.isPlayer = true);
        }

        /// <summary>Requests the ranking of the teams in a contest.</summary>
        public static IEnumerator GetTeamPoolLeaderboard(
            string eventId, string poolId, Action<ResponseCode, TeamPoolLeaderboardResponse?, string> callback) =>
            Ask<TeamPoolLeaderboardResponse>(response => Server.Get(response, $"events/leaderboard/{Escape(eventId)}/{Escape(poolId)}"), callback,
                Says((BAD_REQUEST, LocalizedTexts.CredentialsError)));

        /// <summary>Announces an event, on servers that allow it.</summary>
        public static void CreateEvent(CreateEventRequest request, Action<ResponseCode, string> callback) =>
            PersistentManagers.Instance.StartRoutine(Tell(response => Server.PostWithBody(response, request, "events"), callback));
    }

    /// <summary>Adds an event to the player's own, and announces it at home.</summary>
    private static void Begin<T>(OrderedDictionary<string, T> subscribed, string id, T joined) where T : IEvent
    {
        subscribed[id] = joined;
        var template = GameUtils.DataManager.GetEventDataDef(joined.GetEventDefBase()?.m_TemplateId);
        PersistentManagers.Instance.m_EventManager.AddPendingUpdateEvent(
            id, EventUpdateType.NEW, joined.GetEventType(), template?.m_OpenPopupOnBubbleAppear == true);
    }
}
