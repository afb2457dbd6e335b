namespace Starveil.Engine;

public partial class Element
{
    /// <summary>Whether the element takes the pointer even without a listener, as a card does. Frames and labels let it through.</summary>
    public bool Solid { get; set; }

    /// <summary>How far outside the element a touch still counts.</summary>
    public Edges TouchMargin { get; set; }

    /// <summary>Whether a point in its own coordinates is on it.</summary>
    protected virtual bool Covers(Vector2 point) =>
        point.X >= -TouchMargin.Left && point.X < m_Size.X + TouchMargin.Right
        && point.Y >= -TouchMargin.Top && point.Y < m_Size.Y + TouchMargin.Bottom;

    /// <summary>Returns what takes the pointer at a point, given in coordinates of the parent: the frontmost child or the element itself.</summary>
    internal Element? Pick(Vector2 point) => IsTakenOut ? null : PickHere(point);

    internal Element? PickHere(Vector2 point)
    {
        if (!Active || !BlocksTouches || !Matrix3x2.Invert(PlaceInParent, out var fromParent)) return null;
        point = Vector2.Transform(point, fromParent);
        if (Clip && !(point.X >= 0 && point.Y >= 0 && point.X < m_Size.X && point.Y < m_Size.Y)) return null;
        if (PickChild(point) is { } hit) return hit;
        return Covers(point) && (Solid || ListensToPointer) ? this : null;
    }

    private protected virtual Element? PickChild(Vector2 point)
    {
        for (var i = Children.Count - 1; i >= 0; i--)
            if (Children[i] is Element child && child.Pick(point) is { } hit) return hit;
        return null;
    }
}
