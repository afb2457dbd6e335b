using Starveil.Net;
using static Starveil.Rules.PurchaseDef;

namespace Starveil.Events;

/// <summary>Holds the live events, and keeps the news about them until the player is at home to see it.</summary>
public sealed partial class EventManager : Component
{
    private readonly List<PendingEventUpdate> m_PendingUpdates = [];
    private readonly List<EventsApi.Event> m_ActiveEvents = [];

    /// <summary>Returns the events that the server has announced since the login.</summary>
    public List<EventsApi.Event> GetActiveEvents() => m_ActiveEvents;

    /// <summary>Returns the first running event of a type. The list also contains events that have ended since the login.</summary>
    public EventsApi.Event? GetActiveEventOfType(EVENT_TYPE type) =>
        m_ActiveEvents.Find(announced => announced.type == type && announced.endDate > GameClock.UtcNow);

    public EventsApi.Event? GetActiveEventWithId(string id) => m_ActiveEvents.Find(announced => announced.id == id);

    /// <summary>Returns the news that has not been shown yet, oldest first. Callers remove what they have shown.</summary>
    public List<PendingEventUpdate> GetPendingUpdates() => m_PendingUpdates;

    /// <summary>
    /// Adds news about an event, unless the same type of news about it is already waiting. Its start and its end can both be waiting.
    /// </summary>
    public void AddPendingUpdateEvent(string id, EventUpdateType updateType, EVENT_TYPE eventType, bool openPopup)
    {
        if (m_PendingUpdates.Exists(u => u.m_Id == id && u.m_Data is EventUpdateData data && data.m_UpdateType == updateType)) return;
        m_PendingUpdates.Add(new PendingEventUpdate(id, PendingUpdateKind.EVENT, new EventUpdateData(id, updateType, eventType, openPopup)));
    }

    /// <param name="sourceId">
    /// The event or the server's change that still has to be claimed. If the player already has the reward, the template of its event.
    /// </param>
    /// <returns>The new entry; null if the reward was already waiting.</returns>
    public PendingEventUpdate? AddPendingUpdateReward(
        string id, string title, string subtitle, IReadOnlyList<Item> items, RewardUpdateSource source, string? sourceId)
    {
        if (m_PendingUpdates.Exists(u => u.m_Id == id && u.m_Kind == PendingUpdateKind.REWARD)) return null;
        var update = new PendingEventUpdate(id, PendingUpdateKind.REWARD, new RewardUpdateData(items, title, subtitle, source, sourceId));
        m_PendingUpdates.Add(update);
        return update;
    }
}
