using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    private Vector2 m_Size;
    private Vector2 m_Corner;
    private bool m_IsArranged;

    // The last two measurements. A layout measures an element for two or three different spaces at most, one after the other.
    private (Vector2 Available, Vector2 Wanted)? m_Measured, m_MeasuredBefore;

    /// <summary>A fixed width. If null, the element takes the space that it is given, or what its content needs.</summary>
    public float? Width { get; set => Relayout(ref field, value); }

    public float? Height { get; set => Relayout(ref field, value); }

    public float MinWidth { get; set => Relayout(ref field, value); }

    public float MinHeight { get; set => Relayout(ref field, value); }

    public float MaxWidth { get; set => Relayout(ref field, value); } = float.PositiveInfinity;

    public float MaxHeight { get; set => Relayout(ref field, value); } = float.PositiveInfinity;

    /// <summary>Width divided by height. The element becomes as large as its space allows while keeping this ratio.</summary>
    public float? AspectRatio { get; set => Relayout(ref field, value); }

    /// <summary>The part of the parent that the element may use. Rows, columns and grids ignore this and divide the space themselves.</summary>
    public Anchors Anchors { get; set => Relayout(ref field, value); } = Anchors.Fill;

    /// <summary>The distance to the edges of the space that the element is given.</summary>
    public Edges Margin { get; set => Relayout(ref field, value); }

    /// <summary>The distance between the element's edges and its children.</summary>
    public Edges Padding { get; set => Relayout(ref field, value); }

    /// <summary>The horizontal position in space that is wider than needed. An element of fixed width cannot fill it and is centred.</summary>
    public Align AlignX { get; set => Relayout(ref field, value); }

    public Align AlignY { get; set => Relayout(ref field, value); }

    /// <summary>The element's share of the space that is left in a row or column.</summary>
    public float Grow { get; set => Relayout(ref field, value); }

    /// <summary>Whether rows, columns and grids skip the element and place it by its anchors. It then adds nothing to its parent's size.</summary>
    public bool Floating { get; set => Relayout(ref field, value); }

    /// <summary>The size after layout. Reading it first lays out whatever has changed on the canvas.</summary>
    public Vector2 Size
    {
        get
        {
            Canvas?.LayoutNow();
            return m_Size;
        }
    }

    /// <summary>The element's area in its own coordinates: from the origin to its size.</summary>
    public SKRect Area
    {
        get
        {
            Canvas?.LayoutNow();
            return SettledArea;
        }
    }

    /// <summary>The size as of the last layout, for use during layout and drawing.</summary>
    internal Vector2 SettledSize => m_Size;

    private SKRect SettledArea => new(0, 0, m_Size.X, m_Size.Y);

    /// <summary>The length that a <see cref="Line"/> has computed for the element.</summary>
    internal float Slot { get; set; }

    /// <summary>Whether the element is laid out together with its siblings.</summary>
    internal bool IsInFlow => Active && !Floating;

    /// <summary>Returns the size that the element needs, without its margin, if this much space is available.</summary>
    public Vector2 Measure(Vector2 available)
    {
        if (m_Measured is { } last && Holds(last, available)) return last.Wanted;
        if (m_MeasuredBefore is { } before && Holds(before, available)) return before.Wanted;
        var wanted = FindSize(available);
        m_MeasuredBefore = m_Measured;
        m_Measured = (available, wanted);
        return wanted;
    }

    /// <summary>
    /// Whether a measurement can be reused: the available space is the same, or the height was unlimited then and there is enough of it now. So
    /// when a list gets another row, only that row is measured.
    /// </summary>
    private static bool Holds((Vector2 Available, Vector2 Wanted) found, Vector2 available) =>
        found.Available == available || (found.Available == available with { Y = float.PositiveInfinity } && found.Wanted.Y <= available.Y);

    /// <summary>Requests a new layout, because the size of the element or the positions of its children may have changed.</summary>
    public void Relayout() => TreeChanged();

    /// <summary>Returns the size that the content needs in the available space. An element without a fixed size becomes that large.</summary>
    protected virtual Vector2 MeasureContent(Vector2 available)
    {
        var size = Vector2.Zero;
        foreach (var child in Children)
        {
            if (child is not Element { IsInFlow: true } element) continue;
            var anchors = element.Anchors;
            var share = new Vector2(anchors.MaxX - anchors.MinX, anchors.MaxY - anchors.MinY);
            if (share.X <= 0) share.X = 1;
            if (share.Y <= 0) share.Y = 1;
            size = Vector2.Max(size, element.MeasureWithMargin(available * share) / share);
        }
        return size;
    }

    /// <summary>Gives every child its space with <see cref="Place"/>, in coordinates of this element.</summary>
    protected virtual void ArrangeContent(SKRect room)
    {
        foreach (var child in Children)
            if (child is Element { Active: true } element) PlaceByAnchors(element, room);
    }

    /// <summary>Places a child within a space, according to its margin and alignment.</summary>
    protected static void Place(Element child, SKRect room)
    {
        var margin = child.Margin;
        room = new SKRect(room.Left + margin.Left, room.Top + margin.Top, room.Right - margin.Right, room.Bottom - margin.Bottom);
        var size = child.SizeIn(new Vector2(room.Width, room.Height));
        child.Settle(new Vector2(Start(room.Left, room.Width, size.X, child.AlignX), Start(room.Top, room.Height, size.Y, child.AlignY)), size);
    }

    private protected static void PlaceByAnchors(Element child, SKRect parent)
    {
        if (child.m_Held is { } held && held.By == child.Parent)
        {
            child.Settle(Vector2.Zero, held.Size);
            return;
        }

        var (anchors, margin) = (child.Anchors, child.Margin);
        var room = new SKRect(parent.Left + parent.Width * anchors.MinX + margin.Left, parent.Top + parent.Height * anchors.MinY + margin.Top,
            parent.Left + parent.Width * anchors.MaxX - margin.Right, parent.Top + parent.Height * anchors.MaxY - margin.Bottom);
        var (isLineX, isLineY) = (anchors.MinX >= anchors.MaxX, anchors.MinY >= anchors.MaxY);
        var available = new Vector2(isLineX ? parent.Width : room.Width, isLineY ? parent.Height : room.Height);
        var size = child.SizeIn(available, isLineX, isLineY);
        child.Settle(new Vector2(
            isLineX ? room.MidX - size.X * child.Pivot.X : Start(room.Left, room.Width, size.X, child.AlignX),
            isLineY ? room.MidY - size.Y * child.Pivot.Y : Start(room.Top, room.Height, size.Y, child.AlignY)), size);
    }

    /// <summary>Sets a field that the layout depends on.</summary>
    protected void Relayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Relayout();
    }

    internal Vector2 MeasureWithMargin(Vector2 available) => Measure(available - Margin.Sum) + Margin.Sum;

    private protected override void TreeChanged()
    {
        m_IsArranged = false;
        m_Measured = m_MeasuredBefore = null;
        base.TreeChanged();
    }

    /// <summary>Takes a position and size in the parent, and lays out the children if anything has changed.</summary>
    private protected void Settle(Vector2 corner, Vector2 size)
    {
        m_Corner = corner;
        if (size != m_Size)
        {
            m_Size = size;
            m_IsArranged = false;
            Repaint();
        }
        if (m_IsArranged) return;
        m_IsArranged = true;
        ArrangeContent(new SKRect(Padding.Left, Padding.Top, size.X - Padding.Right, size.Y - Padding.Bottom));
    }

    private static float Start(float start, float room, float size, Align align) =>
        start + (room - size) * align switch { Align.START => 0, Align.END => 1, _ => 0.5f };

    /// <summary>
    /// Returns the size that the element takes in a space: all of it, or what it needs. It never fills an axis on
    /// which its anchors are a point.
    /// </summary>
    private Vector2 SizeIn(Vector2 room, bool isLineX = false, bool isLineY = false)
    {
        var fillsX = AlignX == Align.FILL && Width == null && !isLineX;
        var fillsY = AlignY == Align.FILL && Height == null && !isLineY;
        if (AspectRatio != null || !fillsX || !fillsY)
        {
            var wanted = Measure(room);
            if (AspectRatio != null) return wanted;
            if (!fillsX) room.X = wanted.X;
            if (!fillsY) room.Y = wanted.Y;
        }
        if (fillsX) room.X = Between(room.X, MinWidth, MaxWidth);
        if (fillsY) room.Y = Between(room.Y, MinHeight, MaxHeight);
        return room;
    }

    private Vector2 FindSize(Vector2 available)
    {
        if (Width is { } width && Height is { } height) return new Vector2(width, height);
        var limit = new Vector2(Width ?? Math.Min(available.X, MaxWidth), Height ?? Math.Min(available.Y, MaxHeight));
        if (AspectRatio is { } ratio && Math.Min(limit.X, limit.Y) < float.PositiveInfinity)
        {
            var shaped = Width ?? (Height is { } fixedHeight ? fixedHeight * ratio : Math.Min(limit.X, limit.Y * ratio));
            return new Vector2(shaped, shaped / ratio);
        }
        var wanted = MeasureContent(Vector2.Max(limit - Padding.Sum, Vector2.Zero)) + Padding.Sum;
        return new Vector2(Width ?? Between(wanted.X, MinWidth, MaxWidth), Height ?? Between(wanted.Y, MinHeight, MaxHeight));
    }

    private static float Between(float value, float least, float most) => Math.Max(Math.Min(value, most), least);
}
