namespace Starveil.Engine;

/// <summary>What can happen with the pointer. Begin, move and end of a drag go to the same object, press and release too.</summary>
public enum PointerKind { PRESS, RELEASE, TAP, ENTER, LEAVE, DRAG_BEGIN, DRAG, DRAG_END, SCROLL }

/// <remarks>
/// The pointer goes to what lies in front: an element with its area, or a body of the 3D world that can be picked. Of that and everything
/// above it in the tree, the nearest that listens gets the event.
/// </remarks>
public partial class SceneObject
{
    private static readonly PointerKind[] PointerKinds = Enum.GetValues<PointerKind>();

    public Action<PointerEvent>? OnPress { get; set; }

    /// <summary>The press that began here has ended: the finger went up, or a drag above took over.</summary>
    public Action<PointerEvent>? OnRelease { get; set; }

    /// <summary>Pressed and released here, without a drag that went elsewhere or was resolved.</summary>
    public Action<PointerEvent>? OnTap { get; set; }

    /// <summary>The pointer came here or to something below.</summary>
    public Action<PointerEvent>? OnEnter { get; set; }

    public Action<PointerEvent>? OnLeave { get; set; }

    public Action<PointerEvent>? OnDragBegin { get; set; }

    public Action<PointerEvent>? OnDrag { get; set; }

    public Action<PointerEvent>? OnDragEnd { get; set; }

    /// <summary>The wheel was turned.</summary>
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

    /// <summary>Whether it wants events of a kind. Widgets with a behaviour of their own add theirs.</summary>
    protected internal virtual bool ListensTo(PointerKind kind) => kind switch
    {
        PointerKind.PRESS or PointerKind.RELEASE => (OnPress ?? OnRelease) != null,
        PointerKind.DRAG_BEGIN or PointerKind.DRAG or PointerKind.DRAG_END => (OnDragBegin ?? OnDrag ?? OnDragEnd) != null,
        _ => ListenerOf(kind) != null,
    };

    /// <summary>Takes an event: behaviour first, then whoever listens from outside.</summary>
    protected internal virtual void Take(PointerKind kind, PointerEvent pointer) => ListenerOf(kind)?.Invoke(pointer);

    /// <summary>Whether it wants the drag that is about to begin. One that is refused goes to the next listener above.</summary>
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
