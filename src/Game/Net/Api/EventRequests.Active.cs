using Starveil.Events;
using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>Keeps the player's events in step with the server.</summary>
public static partial class EventRequests
{
    extension(EventsApi)
    {
        /// <summary>
        /// Requests the active events. The server enters the player for most of them; on success, these are in the document before the callback is
        /// called. Players enter endless loops and rankings themselves.
        /// </summary>
        public static IEnumerator GetActiveEvents(Action<ResponseCode, GetActiveEventsResponse?, string> callback) =>
            Ask<GetActiveEventsResponse>(response => Server.Get(response, "events"), callback, isNeeded: true, onSuccess: reply =>
            {
                if (GameUtils.PlayerData is not { } player) return;
                Merge(player.m_SubscribedBattlepass, reply!.battlePassStates, mayBegin: true);
                Merge(player.m_SubscribedProgressivePurchase, reply.progressivePurchaseStates, mayBegin: true);
                Merge(player.m_SubscribedGenericEvents, reply.genericEventStates, mayBegin: true);
                Merge(player.m_SubscribedEndlessLoop, reply.endlessLoopStates, mayBegin: false);
                Merge(player.m_SubscribedRankingEvents, reply.rankingEventStates, mayBegin: false);
                player.permanentEventsSubscribed.AddRange((reply.events ?? [])
                    .Where(announced => announced.isPermanent && player.GetEventDefBase(announced.id, announced.type) != null)
                    .Select(announced => announced.id).Except(player.permanentEventsSubscribed).ToArray());
                GameUtils.GameLogic.Save();
            });

        /// <summary>Makes the server close the events that are over. Their rewards are in the events' states before the callback is called.</summary>
        public static IEnumerator ClaimEventRewards(Action<ResponseCode, GetEventRewardsResponse?, string> callback)
        {
            WebRequestClient.RequestResponse<StarveilResponse<GetEventRewardsResponse>>? answer = null;
            return Ask<GetEventRewardsResponse>(response => Server.Put(answer = response, "events/claim"), callback, onSuccess: reply =>
            {
                if (GameUtils.PlayerData == null) return;
                foreach (var (id, reward) in (reply?.ids ?? []).Zip(reply?.rewards ?? []))
                    if (!HasNewClaims(id, answer!.m_SentAt)) Claim(id, reward);
            });
        }
    }

    private static void Merge<T>(OrderedDictionary<string, T> own, Dictionary<string, T>? sent, bool mayBegin) where T : IEvent
    {
        foreach (var (id, state) in sent ?? [])
        {
            var (known, servers) = (own.GetValueOrDefault(id)?.GetEventStateBase(), state.GetEventStateBase());
            // The server has opened an event again that was closed when the clock was ahead. Only the server knows which steps have been paid.
            var isReopened = known?.m_Claimed == true && !servers.m_Claimed;
            if (mayBegin && (known == null || isReopened)) Begin(own, id, state);
            // The device knows best what the player has done in the event, so only take the dates.
            else if (known != null) (known.m_InscriptionDate, known.m_EndDate) = (servers.m_InscriptionDate, servers.m_EndDate);
        }
    }

    private static void Claim(string id, PlayerData.PendingServerEvents? reward)
    {
        if (GameUtils.GameLogic.FindEventOfReward(id) is not { } closed) return;
        // The server sent this before it knew that the reward has been claimed.
        if (reward != null && GameUtils.GameLogic.IsServerEventApplied($"{reward.m_Id}")) return;
        var state = closed.GetEventStateBase();
        if (state.m_Reward?.m_PurchaseDef is { m_Items.Count: > 0 })
            PersistentManagers.Instance.m_EventManager.AddPendingUpdateEvent(id, EventUpdateType.ENDED, closed.GetEventType(), openPopup: false);
        (state.m_Claimed, state.m_Reward) = (true, reward);
        // The reward contains them. If the clock is ahead, the event will go on, and must not pay for them again.
        closed.ClaimAllAvaliableSteps();
    }

    /// <summary>
    /// Whether the player has claimed something in an event that the server may not have known when it got a request. The reward that it sends then
    /// still contains it. Later, it sends the rest.
    /// </summary>
    /// <param name="sentAt">When the request was sent, in real time.</param>
    private static bool HasNewClaims(string id, double sentAt) =>
        PersistentManagers.Instance.m_Confirmations.GetValueOrDefault(id) > sentAt
        || GameUtils.PlayerData.m_PendingEventsToValidate?.Exists(entry => entry.m_Params is [var about, ..] && about == id) == true;
}
