namespace Starveil.Engine;

public partial class Input
{
    // A finger never rests quite still: movements shorter than this on the logical screen are not a drag.
    private const float DragStart = 16;

    private readonly PointerEvent m_Event = new();
    private SceneObject? m_Hovered;
    private SceneObject? m_PressTarget;
    private SceneObject? m_TapTarget;
    private SceneObject? m_DragTarget;
    private bool m_MayDrag;

    /// <summary>Raised before an object gets a tap.</summary>
    public event Action<SceneObject>? Tapping;

    /// <summary>Returns the frontmost object that takes the pointer at a point; null outside the logical screen, where nothing is visible.</summary>
    public SceneObject? At(Vector2 position) =>
        position is { X: >= 0 and < Canvas.WIDTH, Y: >= 0 and < Canvas.HEIGHT } ? m_Layers.Pick(position) : null;

    private void Press(Vector2 position)
    {
        Point(position, Vector2.Zero);
        CancelPress();
        if (IsBlocked) return;
        m_Event.PressPosition = position;
        m_Event.Target = At(position);
        m_Event.IsResolved = false;
        if (Focus is { } field && !field.IsOrHolds(m_Event.Target)) Focus = null;

        var listener = FirstInteractable(m_Event.Target);
        m_MayDrag = listener != null;
        m_TapTarget = Nearest(listener, PointerKind.TAP);
        m_PressTarget = Nearest(listener, PointerKind.PRESS);
        Tell(m_PressTarget, PointerKind.PRESS);
    }

    private void Move(Vector2 position)
    {
        Point(position, position - PointerPosition);
        if (m_DragTarget != null)
        {
            if (m_DragTarget.IsActive) Tell(m_DragTarget, PointerKind.DRAG);
            return;
        }
        if (!m_MayDrag || Vector2.Distance(position, m_Event.PressPosition) < DragStart) return;
        m_MayDrag = false;
        m_DragTarget = Nearest(FirstInteractable(m_Event.Target), PointerKind.DRAG);
        while (m_DragTarget is { } taker && !taker.AcceptsDrag(m_Event)) m_DragTarget = Nearest(taker.Parent, PointerKind.DRAG);
        if (m_DragTarget == null) return;

        // A drag of a parent ends the press of its child, as when a list is scrolled with the finger on a button.
        if (m_TapTarget != m_DragTarget) m_TapTarget = null;
        if (m_PressTarget != m_DragTarget) EndPress();
        Tell(m_DragTarget, PointerKind.DRAG_BEGIN);
        Tell(m_DragTarget, PointerKind.DRAG);
    }

    private void Release(Vector2 position)
    {
        Point(position, position - PointerPosition);
        var tapped = m_TapTarget;
        CancelPress();
        if (tapped is not { IsActive: true } || m_Event.IsResolved) return;
        if (Nearest(FirstInteractable(At(position)), PointerKind.TAP) != tapped) return;
        m_Faults.Raise(() => Tapping?.Invoke(tapped), "a tap");
        Tell(tapped, PointerKind.TAP);
    }

    /// <summary>Sends the wheel's movement to the nearest listener under the pointer.</summary>
    private void Turn(Vector2 position, Vector2 amount)
    {
        Point(position, Vector2.Zero);
        if (IsBlocked) return;
        m_Event.Scroll = amount;
        Tell(Nearest(FirstInteractable(At(position)), PointerKind.SCROLL), PointerKind.SCROLL);
    }

    private void CancelPress()
    {
        m_MayDrag = false;
        m_TapTarget = null;
        var dragged = m_DragTarget;
        m_DragTarget = null;
        if (dragged is { IsDestroyed: false }) Tell(dragged, PointerKind.DRAG_END);
        EndPress();
    }

    private void EndPress()
    {
        var pressed = m_PressTarget;
        m_PressTarget = null;
        if (pressed is { IsDestroyed: false }) Tell(pressed, PointerKind.RELEASE);
    }

    /// <summary>Runs every frame, because objects may move away from under a resting pointer.</summary>
    private void UpdateHover()
    {
        var now = IsBlocked ? null : FirstInteractable(At(PointerPosition));
        if (now == m_Hovered) return;
        var before = m_Hovered;
        m_Hovered = now;
        for (var at = before; at != null && !at.IsOrHolds(now); at = at.Parent)
            if (!at.IsDestroyed) Tell(at, PointerKind.LEAVE);
        for (var at = now; at != null && !at.IsOrHolds(before); at = at.Parent) Tell(at, PointerKind.ENTER);
    }

    private void Point(Vector2 position, Vector2 delta)
    {
        PointerPosition = m_Event.Position = position;
        m_Event.Delta = delta;
        m_Event.Scroll = default;
    }

    /// <summary>Passes an event to a listener. An exception is reported and does not affect other listeners.</summary>
    private void Tell(SceneObject? listener, PointerKind kind)
    {
        try
        {
            listener?.Take(kind, m_Event);
        }
        catch (Exception cause)
        {
            m_Faults.Report($"{listener} failed while handling the pointer event {kind}", cause);
        }
    }

    /// <summary>Returns the nearest object, from the target upwards, that is interactable together with everything above it.</summary>
    private static SceneObject? FirstInteractable(SceneObject? target)
    {
        for (var at = target; at != null; at = at.Parent)
            if (at is Element { Interactable: false }) target = at.Parent;
        return target;
    }

    private static SceneObject? Nearest(SceneObject? from, PointerKind kind)
    {
        while (from != null && !from.ListensTo(kind)) from = from.Parent;
        return from;
    }
}
