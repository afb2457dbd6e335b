namespace Starveil.Ui;

/// <summary>
/// What one popup looks like and does. It lives as long as the popup stays loaded and serves every showing, so <see cref="Setup"/>, or the
/// method with which its opener sets it up, resets whatever a showing depends on.
/// </summary>
public abstract class CustomPopupBehaviour : Component
{
    /// <summary>The popup that it belongs to. Set at every showing, right before <see cref="Setup"/>.</summary>
    public PopupHandler m_PopupHandler { get; private set; } = null!;

    /// <summary>Finds its popup. An opener's set-up may run before the popup is shown, so such a method calls this first.</summary>
    public void GetDependencies() => m_PopupHandler = GetComponent<PopupHandler>()!;

    /// <summary>
    /// Makes the content, once. A <see cref="CloseButton"/> anywhere in it closes the popup. The popup's own settings, such as other motions
    /// than the usual ones, can be changed here.
    /// </summary>
    protected internal virtual Element? Layout(PopupHandler popup) => null;

    /// <summary>The popup is about to appear. It does not run when the popup only comes forward again.</summary>
    protected internal virtual void Setup() { }

    /// <summary>Asked before the popup closes. It stays only when every behaviour on it says no.</summary>
    protected internal virtual bool OnClose() => true;

    /// <summary>The popup has appeared.</summary>
    protected internal virtual void OnAfterOpen() { }

    /// <summary>The popup has disappeared.</summary>
    protected internal virtual void OnAfterClose() { }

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
