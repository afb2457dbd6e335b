using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The behaviour of an event's popup. Whoever opens the popup tells it which event to show.</summary>
public abstract class EventPopupBase : CustomPopupBehaviour
{
    /// <summary>The player has opened it.</summary>
    public virtual void Initialize(string eventId, EVENT_TYPE type) { }

    /// <summary>It has opened by itself, because the event has begun or the player has come back.</summary>
    public virtual void InitializeSessionStart(string eventId, EVENT_TYPE type) => Initialize(eventId, type);
}
