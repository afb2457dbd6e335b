namespace Starveil.Ui;

/// <summary>
/// The look and the behaviour of one popup. The object lives as long as the popup stays loaded, and is used for every showing. So
/// <see cref="Setup"/>, or the method with which the opener sets it up, must reset whatever depends on the showing.
/// </summary>
public abstract class CustomPopupBehaviour : Component
{
    /// <summary>The popup to which this behaviour belongs. Set at every showing, right before <see cref="Setup"/>.</summary>
    public PopupHandler m_PopupHandler { get; private set; } = null!;

    /// <summary>Finds the popup. An opener's own set-up method may run before the popup is shown, so it must call this first.</summary>
    public void GetDependencies() => m_PopupHandler = GetComponent<PopupHandler>()!;

    /// <summary>
    /// Creates the content, once. A <see cref="CloseButton"/> anywhere in it closes the popup. The popup's settings, such as its animations, can be
    /// changed here, too.
    /// </summary>
    protected internal virtual Element? Layout(PopupHandler popup) => null;

    /// <summary>Called when the popup is about to appear, but not when it only comes to the front again.</summary>
    protected internal virtual void Setup() { }

    /// <summary>Called before the popup closes. The popup stays open only if all its behaviours return false.</summary>
    protected internal virtual bool OnClose() => true;

    /// <summary>Called when the popup has appeared.</summary>
    protected internal virtual void OnAfterOpen() { }

    /// <summary>Called when the popup has disappeared.</summary>
    protected internal virtual void OnAfterClose() { }

    /// <summary>Closes this popup, but no other one, as soon as it has appeared and nothing covers it.</summary>
    protected void Leave(bool skipAnimation = true)
    {
        var popups = PersistentManagers.Instance.m_PopupManager;
        if (popups.IsDisplayed(m_PopupHandler)) popups.PopPopup(m_PopupHandler, skipAnimation);
    }
}
