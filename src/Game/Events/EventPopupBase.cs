using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The base class for popups of events. The code that opens the popup tells it which event to show.</summary>
public abstract class EventPopupBase : CustomPopupBehaviour
{
    /// <summary>Called when the player has opened the popup.</summary>
    public virtual void Initialize(string eventId, EVENT_TYPE type) { }

    /// <summary>Called when the popup has opened automatically, because the event has begun or the player has come back.</summary>
    public virtual void InitializeSessionStart(string eventId, EVENT_TYPE type) => Initialize(eventId, type);
}
