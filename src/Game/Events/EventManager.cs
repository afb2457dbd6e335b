using Starveil.Net;
using static Starveil.Rules.PurchaseDef;

namespace Starveil.Events;

/// <summary>Knows the live events, and keeps what has happened in them until the player is home to see it.</summary>
public sealed partial class EventManager : Component
{
    private readonly List<PendingEventUpdate> m_PendingUpdates = [];
    private readonly List<EventsApi.Event> m_ActiveEvents = [];

    /// <summary>What the server has announced since the login.</summary>
    public List<EventsApi.Event> GetActiveEvents() => m_ActiveEvents;

    /// <summary>The first running event of a kind. Those that are over stay announced until the next login.</summary>
    public EventsApi.Event? GetActiveEventOfType(EVENT_TYPE type) =>
        m_ActiveEvents.Find(announced => announced.type == type && announced.endDate > GameClock.UtcNow);

    public EventsApi.Event? GetActiveEventWithId(string id) => m_ActiveEvents.Find(announced => announced.id == id);

    /// <summary>Oldest first. Whoever has shown one takes it out.</summary>
    public List<PendingEventUpdate> GetPendingUpdates() => m_PendingUpdates;

    /// <summary>Each kind of news about an event waits only once; that it has ended can wait behind that it has begun.</summary>
    public void AddPendingUpdateEvent(string id, EventUpdateType updateType, EVENT_TYPE eventType, bool openPopup)
    {
        if (m_PendingUpdates.Exists(u => u.m_Id == id && u.m_Data is EventUpdateData data && data.m_UpdateType == updateType)) return;
        m_PendingUpdates.Add(new PendingEventUpdate(id, PendingUpdateKind.EVENT, new EventUpdateData(id, updateType, eventType, openPopup)));
    }

    /// <param name="sourceId">
    /// The event, or the server's message, that has to be claimed first. Of a reward that the player has, its event's template.
    /// </param>
    /// <returns>What waits now; null when the reward was waiting already.</returns>
    public PendingEventUpdate? AddPendingUpdateReward(
        string id, string title, string subtitle, IReadOnlyList<Item> items, RewardUpdateSource source, string? sourceId)
    {
        if (m_PendingUpdates.Exists(u => u.m_Id == id && u.m_Kind == PendingUpdateKind.REWARD)) return null;
        var update = new PendingEventUpdate(id, PendingUpdateKind.REWARD, new RewardUpdateData(items, title, subtitle, source, sourceId));
        m_PendingUpdates.Add(update);
        return update;
    }
}
