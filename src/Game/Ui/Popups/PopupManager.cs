using Starveil.App;

namespace Starveil.Ui;

/// <summary>
/// Shows every popup of the game. One popup is active, those that it covers are in a stack behind it, and others wait in a queue until the stack is
/// empty. Only one popup opens or closes at a time. Meanwhile, pushes and pops are refused; <see cref="Show"/> and
/// <see cref="PopPopup(PopupHandler, bool)"/> wait instead.
/// </summary>
public sealed partial class PopupManager : Manager
{
    // In front of loading screens, during which the player may have to be asked.
    public const int LAYER_ORDER = 1010;

    // The last one is the next to return.
    private readonly List<PopupHandler> m_PopupStack = [];
    private readonly Queue<PopupHandler> m_PopupQueue = [];
    private readonly HashSet<PopupHandler> m_PopupsToCloseLater = [];

    private readonly SceneObject m_InstantiatedPopupsTransform = new() { Name = "LoadedPopups", Active = false };
    private readonly Element m_BackgroundCanvas = new() { Name = "CoveredPopups" };
    private readonly Element m_ForegroundCanvas = new() { Name = "ActivePopup" };
    private readonly Element m_DarkLayer = new Artwork(canvas => canvas.Dim()) { Name = "DarkLayer" };

    /// <summary>After this many seconds, nothing moves any more on the board behind a popup, so the board need not be drawn again.</summary>
    private const float SecondsToSettle = 1.5f;

    private readonly CameraScreenshot m_CameraScreenshot = new() { m_BlurrTexelMult = 8 };

    private PopupHandler? m_ActivePopup;
    private float m_SecondsOverBoard;
    private PopupHandler? m_MovingPopup;
    private bool m_ShowNextSkipAnimation;

    /// <summary>Whether a level is behind the popups. Its board stands still then.</summary>
    public Func<bool> m_IsOverLevel { get; set; } = () => false;

    /// <summary>Whether the menus are behind the popups. They are shown as a blurred picture then.</summary>
    public Func<bool> m_IsOverMenus { get; set; } = () => false;

    /// <summary>Raised with whether the menus can be seen. While the popup that covers them is opening or closing, they can.</summary>
    public event Action<bool>? OnMenusVisible;

    /// <summary>Whether a popup is opening or closing.</summary>
    public bool m_IsInTransition => m_MovingPopup != null;

    protected override string TimeLabel => "08_PopupsManager";

    public override void Initialize()
    {
        BeginInitialization();
        Owner.Add(m_CameraScreenshot);
        SetDarkLayer(false);
        m_DarkLayer.OnTap = _ => OnBackgroundClicked();
        Owner.Add(new Canvas
        {
            Name = "Popups",
            Order = LAYER_ORDER,
            Children = [m_InstantiatedPopupsTransform, m_BackgroundCanvas, m_DarkLayer, m_ForegroundCanvas],
        });
        FinishInitialization();
    }

    protected override void OnUpdate()
    {
        var isOverBoard = m_ActivePopup != null && !m_IsInTransition && m_IsOverLevel();
        m_SecondsOverBoard = isOverBoard ? m_SecondsOverBoard + World.Clock.RealDeltaTime : 0;
        World.Layers.FrozenBelow = m_CameraScreenshot.IsStill || m_SecondsOverBoard > SecondsToSettle ? LAYER_ORDER : null;
    }

    /// <summary>
    /// The way to show a popup from a routine. Waits until it can be shown, sets it up, and ends when it has closed completely. If the popup cannot
    /// be loaded, this logs an error and does not wait.
    /// </summary>
    public IEnumerator Show(PopupType popupType, Action<PopupHandler>? onSetup = null)
    {
        yield return LoadOnDemandPopup(popupType);
        // The same popup may be in use elsewhere.
        yield return Wait.Until(() => !m_IsInTransition && !(Find(popupType) is { } popup && IsDisplayed(popup)));
        if (PushPopup(popupType, onSetup: onSetup) is not { } shown) yield break;
        var showing = shown.Showing;
        yield return Wait.Until(() => !shown.IsOpen || shown.Showing != showing);
    }

    /// <summary>Shows a popup above the active one. Null if it is not loaded, or if another popup is opening or closing.</summary>
    /// <param name="onSetup">Called after the popup's own set-up, even if the popup was already open.</param>
    public PopupHandler? PushPopup(PopupType popupType, bool skipAnimation = false, Action<PopupHandler>? onSetup = null)
    {
        if (m_IsInTransition || GetPopupFromType(popupType) is not { } popup) return null;
        var previous = m_ActivePopup;
        if (popup != previous)
        {
            if (previous != null) m_PopupStack.Add(previous);
            m_PopupStack.Remove(popup);
            m_ActivePopup = popup;
            previous?.Owner.SetParent(m_BackgroundCanvas);
        }
        if (!popup.IsOpen) ShowPopup(popup, skipAnimation);
        else if (popup != previous) BringForward(popup);
        onSetup?.Invoke(popup);
        return popup;
    }

    /// <summary>Closes the active popup and shows another one in its place. Null when that is not possible or the active one refuses.</summary>
    /// <param name="onSetup">Called before anything moves, so before the popup's own set-up.</param>
    public PopupHandler? PopAndPushPopup(PopupType popupType, bool skipAnimation = false, Action<PopupHandler>? onSetup = null)
    {
        if (m_IsInTransition || GetPopupFromType(popupType) is not { } popup) return null;
        if (popup == m_ActivePopup)
        {
            Log.Warning("[PopupManager] Attempting to perform PopAndPush with a popup that is already the active popup, this is not allowed. Use Push instead.");
            return null;
        }
        if (m_ActivePopup is not { } closing) return PushPopup(popupType, skipAnimation, onSetup);
        if (!AgreesToClose(closing)) return null;
        m_PopupStack.Remove(popup);
        m_ActivePopup = popup;
        World.Faults.Raise(() => onSetup?.Invoke(popup), "the set-up of a popup");
        BeginClose(closing, skipAnimation);
        return popup;
    }

    /// <summary>Shows a popup the next time that a closing popup leaves the stack empty.</summary>
    public void EnqueuePopup(PopupType popupType)
    {
        if (GetPopupFromType(popupType) is { } popup) m_PopupQueue.Enqueue(popup);
    }

    /// <summary>Closes the active popup unless it refuses.</summary>
    public void PopPopup(bool skipAnimation = false)
    {
        if (m_IsInTransition) return;
        if (m_ActivePopup is not { } closing)
        {
            Log.Warning("[PopupManager] Trying to pop a popup from the stack while it is empty.");
            return;
        }
        if (AgreesToClose(closing)) CloseActive(skipAnimation);
    }

    /// <summary>
    /// Closes a popup as soon as nothing covers it and no popup is opening or closing. Answers of the server can use this, because they arrive at any
    /// time.
    /// </summary>
    /// <param name="skipAnimation">Only matters if the popup can close now.</param>
    public void PopPopup(PopupHandler? popup, bool skipAnimation = false)
    {
        if (popup == null || popup.IsDestroyed) Log.Error("[PopupManager] Trying to pop a null popup.", withStackTrace: true);
        else if (popup == m_ActivePopup && popup.IsOpen && !m_IsInTransition) PopPopup(skipAnimation);
        else if (IsDisplayed(popup)) m_PopupsToCloseLater.Add(popup);
        else if (m_ActivePopup == null && popup != m_MovingPopup)
            Log.Error("[PopupManager] Trying to pop a popup while the active popup is null.", withStackTrace: true);
    }

    /// <summary>Closes every popup at once, even those that refuse and those in the queue.</summary>
    public void PopAllPopups()
    {
        var closed = new HashSet<PopupHandler>();
        FinishTransition();
        while (m_ActivePopup is { } popup && closed.Add(popup))
        {
            popup.AllowsClose();
            if (m_ActivePopup == popup) CloseActive(skipAnimation: true);
            FinishTransition();
        }
        // A popup that opens again whenever it is closed would go on for ever.
        PutAllAway();
    }

    /// <summary>Closes one popup after another, then shows the given one, unless its type is undefined.</summary>
    public IEnumerator PopAllAndPush(PopupType popupType, Action<PopupHandler>? onSetup = null)
    {
        yield return WaitUntilPopupAnimationIsCompleted();
        while (m_ActivePopup is { } popup)
        {
            PopPopup(popup);
            // A popup that refuses is asked again in the next frame.
            if (!m_IsInTransition) yield return null;
            yield return WaitUntilPopupAnimationIsCompleted();
        }
        if (popupType == PopupType.UNDEFINED) yield break;
        PushPopup(popupType, onSetup: onSetup);
        yield return WaitUntilPopupAnimationIsCompleted();
    }

    public PopupHandler? GetCurrentPopup() => m_ActivePopup;

    /// <summary>Whether the popup is active or covered by others.</summary>
    public bool IsDisplayed(PopupHandler popup) => popup == m_ActivePopup || m_PopupStack.Contains(popup);

    /// <summary>Whether any popup is active, covered or queued.</summary>
    public bool HasAnyPopup() => m_ActivePopup != null || m_PopupStack.Count > 0 || m_PopupQueue.Count > 0;

    /// <summary>Whether the menus can be seen, because no popup covers them completely.</summary>
    public bool ShouldShowMenus() => m_ActivePopup is not { m_IsFullscreen: true } && !m_PopupStack.Exists(popup => popup.m_IsFullscreen);

    /// <summary>Waits until the last popup has disappeared, so that another one can be shown at once.</summary>
    public IEnumerator WaitUntilAllPopupsAreClosed()
    {
        yield return Wait.Until(() => m_ActivePopup == null && !m_IsInTransition);
    }

    public IEnumerator WaitUntilPopupAnimationIsCompleted()
    {
        yield return Wait.Until(() => !m_IsInTransition);
    }

    /// <summary>Darkens everything behind the active popup and keeps touches off it. The menus are blurred, too.</summary>
    public void SetDarkLayer(bool show)
    {
        var isBlurred = show && m_IsOverMenus();
        if (!isBlurred) m_CameraScreenshot.HideImage();
        else if (!m_CameraScreenshot.IsShown) StartRoutine(m_CameraScreenshot.StartBlurrRoutine());
        // The blurred picture is dark already, but the popups in front of it are not.
        SetDarkLayerAlpha(show && (!isBlurred || m_PopupStack.Count > 0) ? 1 : 0);
        m_DarkLayer.BlocksTouches = m_DarkLayer.Interactable = show;
    }

    /// <summary>Shows again what is behind the popups, because the menus are about to make way for a level or a jewel.</summary>
    public void HideBlurredMenus() => m_CameraScreenshot.HideImage();

    public void SetDarkLayerAlpha(float alpha) => m_DarkLayer.Alpha = alpha;

    public void OnBackgroundClicked()
    {
        if (m_ActivePopup is { m_BackgroundClosesPopup: true }) PopPopup();
    }

    private void ShowPopup(PopupHandler popup, bool skipAnimation)
    {
        Log.Info($"Showing popup {popup.Owner.Name}", toCrashReport: true);
        if (!skipAnimation) m_MovingPopup = popup;
        BringForward(popup);
        popup.Owner.Active = true;
        popup.SetInput(false);
        popup.PerformOnShowOperations(skipAnimation);
    }

    private void BringForward(PopupHandler popup)
    {
        SetDarkLayer(popup.m_ShowBackground);
        popup.Owner.SetParent(m_ForegroundCanvas);
    }

    private void OnIntroFinished(PopupHandler popup)
    {
        popup.SetInput(true);
        if (m_MovingPopup == popup) m_MovingPopup = null;
        ShowOrHideMenus();
        popup.TellOpened();
        CloseIfAskedEarlier();
    }

    /// <summary>Asks a popup whether it may close. If it opens another popup above itself in reply, it will close after that one.</summary>
    private bool AgreesToClose(PopupHandler popup)
    {
        if (!popup.AllowsClose()) return false;
        if (popup == m_ActivePopup && !m_IsInTransition) return true;
        if (m_PopupStack.Contains(popup)) m_PopupsToCloseLater.Add(popup);
        return false;
    }

    private void CloseActive(bool skipAnimation)
    {
        var closing = m_ActivePopup!;
        if (m_PopupStack.Count > 0)
        {
            m_ActivePopup = m_PopupStack[^1];
            m_PopupStack.RemoveAt(m_PopupStack.Count - 1);
        }
        else
        {
            m_ActivePopup = m_PopupQueue.TryDequeue(out var next) ? next : null;
        }
        BeginClose(closing, skipAnimation);
    }

    private void BeginClose(PopupHandler closing, bool skipAnimation)
    {
        m_PopupsToCloseLater.Remove(closing);
        m_ShowNextSkipAnimation = skipAnimation;
        if (!skipAnimation) m_MovingPopup = closing;
        ShowOrHideMenus();
        closing.PerformOnHideOperations(skipAnimation);
    }

    private void OnOutroFinished(PopupHandler popup)
    {
        var skipAnimation = m_ShowNextSkipAnimation;
        popup.PutAway(m_InstantiatedPopupsTransform);
        if (m_ActivePopup != null) BringForward(m_ActivePopup);
        else SetDarkLayer(false);
        if (m_MovingPopup == popup) m_MovingPopup = null;
        ShowOrHideMenus();
        popup.TellClosed();

        // A callback may already have opened another popup. The next one is then covered, and shown later.
        if (m_IsInTransition) return;
        if (m_ActivePopup is not { } next) m_PopupsToCloseLater.Clear();
        else if (!next.IsOpen) ShowPopup(next, skipAnimation);
        else CloseIfAskedEarlier();
    }

    /// <summary>Closes the active popup if a caller wanted that when it was not possible yet.</summary>
    private void CloseIfAskedEarlier()
    {
        if (!m_IsInTransition && m_ActivePopup != null && m_PopupsToCloseLater.Remove(m_ActivePopup)) PopPopup();
    }

    /// <summary>Completes the opening or closing that is in progress, and whatever follows from it.</summary>
    private void FinishTransition()
    {
        while (m_MovingPopup is { } moving)
        {
            (IsDisplayed(moving) ? moving.m_IntroAnimation : moving.m_OutroAnimation).Complete();
            if (m_MovingPopup == moving) m_MovingPopup = null;
        }
    }

    /// <summary>Removes all popups from the screen without asking or notifying them, and empties the queue.</summary>
    private void PutAllAway()
    {
        var open = new List<PopupHandler?>(m_PopupStack) { m_ActivePopup, m_MovingPopup };
        m_PopupQueue.Clear();
        m_PopupStack.Clear();
        m_PopupsToCloseLater.Clear();
        m_ActivePopup = m_MovingPopup = null;
        foreach (var popup in open) popup?.PutAway(m_InstantiatedPopupsTransform);
        SetDarkLayer(false);
        ShowOrHideMenus();
    }

    private void ShowOrHideMenus() => OnMenusVisible?.Invoke(ShouldShowMenus() || m_MovingPopup is { m_IsFullscreen: true });
}
