namespace Starveil.Engine;

/// <summary>The kinds of pointer events. All events of a drag go to one object, and so do press and release.</summary>
public enum PointerKind { PRESS, RELEASE, TAP, ENTER, LEAVE, DRAG_BEGIN, DRAG, DRAG_END, SCROLL }

/// <remarks>
/// A pointer event starts at the frontmost object: an element, or a body of the 3D world that can be touched. From there upwards in the tree,
/// the nearest listener gets the event.
/// </remarks>
public partial class SceneObject
{
    private static readonly PointerKind[] PointerKinds = Enum.GetValues<PointerKind>();

    public Action<PointerEvent>? OnPress { get; set; }

    /// <summary>Called when a press that began here has ended: the finger went up, or a parent took over with a drag.</summary>
    public Action<PointerEvent>? OnRelease { get; set; }

    /// <summary>Called when the object was pressed and released, unless a drag went to another object or was resolved.</summary>
    public Action<PointerEvent>? OnTap { get; set; }

    /// <summary>Called when the pointer has moved onto this object or one below it.</summary>
    public Action<PointerEvent>? OnEnter { get; set; }

    public Action<PointerEvent>? OnLeave { get; set; }

    public Action<PointerEvent>? OnDragBegin { get; set; }

    public Action<PointerEvent>? OnDrag { get; set; }

    public Action<PointerEvent>? OnDragEnd { get; set; }

    /// <summary>Called when the wheel was turned.</summary>
    public Action<PointerEvent>? OnScroll { get; set; }

    internal bool ListensToPointer
    {
        get
        {
            foreach (var kind in PointerKinds)
                if (ListensTo(kind)) return true;
            return false;
        }
    }

    /// <summary>Whether the object wants events of a kind. Widgets override this for the events that they handle themselves.</summary>
    protected internal virtual bool ListensTo(PointerKind kind) => kind switch
    {
        PointerKind.PRESS or PointerKind.RELEASE => (OnPress ?? OnRelease) != null,
        PointerKind.DRAG_BEGIN or PointerKind.DRAG or PointerKind.DRAG_END => (OnDragBegin ?? OnDrag ?? OnDragEnd) != null,
        _ => ListenerOf(kind) != null,
    };

    /// <summary>Handles an event. Widgets override this: first they react themselves, then the base method calls the listener.</summary>
    protected internal virtual void Take(PointerKind kind, PointerEvent pointer) => ListenerOf(kind)?.Invoke(pointer);

    /// <summary>Whether the object wants the drag that is about to begin. If not, the next listener above is asked.</summary>
    protected internal virtual bool AcceptsDrag(PointerEvent pointer) => true;

    internal bool IsOrHolds(SceneObject? other)
    {
        for (; other != null; other = other.Parent)
            if (other == this) return true;
        return false;
    }

    private Action<PointerEvent>? ListenerOf(PointerKind kind) => kind switch
    {
        PointerKind.PRESS => OnPress,
        PointerKind.RELEASE => OnRelease,
        PointerKind.TAP => OnTap,
        PointerKind.ENTER => OnEnter,
        PointerKind.LEAVE => OnLeave,
        PointerKind.DRAG_BEGIN => OnDragBegin,
        PointerKind.DRAG => OnDrag,
        PointerKind.DRAG_END => OnDragEnd,
        _ => OnScroll,
    };
}
