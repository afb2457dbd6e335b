namespace Starveil.Engine;

/// <remarks>
/// The pointer goes to what lies in front: an element with its area, or a body of the 3D world that can be picked. Of that and everything
/// above it in the tree, the nearest that listens gets the event.
/// </remarks>
public partial class SceneObject
{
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

    private protected bool ListensToPointer =>
        (OnPress ?? OnRelease ?? OnTap ?? OnEnter ?? OnLeave ?? OnDragBegin ?? OnDrag ?? OnDragEnd ?? OnScroll) != null;

    internal bool IsOrHolds(SceneObject? other)
    {
        for (; other != null; other = other.Parent)
            if (other == this) return true;
        return false;
    }
}
