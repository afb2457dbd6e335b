using Starveil.App;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The behaviour of an event's popup. Whoever opens the popup tells it which event to show.</summary>
public abstract class EventPopupBase : CustomPopupBehaviour
{
    /// <summary>The player has opened it.</summary>
    public virtual void Initialize(string eventId, EVENT_TYPE type) { }

    /// <summary>It has opened by itself, because the event has begun or the player has come back.</summary>
    public virtual void InitializeSessionStart(string eventId, EVENT_TYPE type) => Initialize(eventId, type);

    /// <summary>Closes this popup and no other one: once it has come up, and once nothing covers it any more.</summary>
    protected void Leave(bool skipAnimation = true)
    {
        var (managers, popup, showing) = (PersistentManagers.Instance, m_PopupHandler, m_PopupHandler.Showing);
        managers.StartRoutine(LeaveWhenPossible());

        IEnumerator LeaveWhenPossible()
        {
            yield return managers.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
            if (popup.IsOpen && popup.Showing == showing) managers.m_PopupManager.PopPopup(popup, skipAnimation);
        }
    }
}
