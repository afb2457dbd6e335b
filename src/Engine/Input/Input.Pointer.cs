namespace Starveil.Engine;

public partial class Input
{
    // A finger never lies quite still; what moves less than this on the logical screen is no drag.
    private const float DragStart = 16;

    private readonly PointerEvent m_Event = new();
    private SceneObject? m_Hovered;
    private SceneObject? m_PressTarget;
    private SceneObject? m_TapTarget;
    private SceneObject? m_DragTarget;
    private bool m_MayDrag;

    /// <summary>Something is about to take a tap.</summary>
    public event Action<SceneObject>? Tapping;

    /// <summary>What lies in front at a point of the logical screen and takes the pointer there.</summary>
    public SceneObject? At(Vector2 position) => m_Layers.Pick(position);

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

        // Whoever was pressed gives way to a drag above it, as a button in a list does.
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

    /// <summary>The wheel goes to the nearest that listens under the pointer.</summary>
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

    /// <summary>Things also move away from under a pointer that rests, so this runs every frame.</summary>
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

    /// <summary>Whoever fails is reported and keeps nobody else from hearing of the pointer.</summary>
    private void Tell(SceneObject? listener, PointerKind kind)
    {
        try
        {
            listener?.Take(kind, m_Event);
        }
        catch (Exception cause)
        {
            m_Faults.Report($"{listener} failed when the pointer did {kind}", cause);
        }
    }

    /// <summary>The lowest from an object upwards that may react, because nothing above it is switched to be no longer interactable.</summary>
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
