using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Shows a part of its first child, which may be larger than the view. The player scrolls it by dragging, flinging or with the wheel.
/// Floating children stay where they are.
/// </summary>
public partial class ScrollView : Element
{
    private const float NotchLength = 160;

    public ScrollView() => Clip = true;

    public bool ScrollsX { get; set => Relayout(ref field, value); }

    public bool ScrollsY { get; set => Relayout(ref field, value); } = true;

    /// <summary>How far the content has moved, to the left and up.</summary>
    public Vector2 Offset
    {
        get
        {
            Canvas?.LayoutNow();
            return m_Offset;
        }
        set
        {
            Canvas?.LayoutNow();
            m_Velocity = Vector2.Zero;
            Scroll(Vector2.Clamp(value, Vector2.Zero, m_MaxOffset));
        }
    }

    /// <summary>The offset at the end of the content.</summary>
    public Vector2 MaxOffset
    {
        get
        {
            Canvas?.LayoutNow();
            return m_MaxOffset;
        }
    }

    /// <summary>The scroll position from 0 to 1: from left to right, and from the bottom to the top. Content that fits is at the top left.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var (offset, most) = (Offset, m_MaxOffset);
            return new Vector2(most.X > 0 ? offset.X / most.X : 0, most.Y > 0 ? 1 - offset.Y / most.Y : 1);
        }
        set => Offset = new Vector2(value.X, 1 - value.Y) * MaxOffset;
    }

    /// <summary>Whether the player is kept from scrolling. The game still can.</summary>
    public bool IsLocked { get; set; }

    /// <summary>Called when a drag begins. If it returns false, the drag goes to the elements around the view.</summary>
    public Func<PointerEvent, bool>? AllowsDrag { get; set; }

    /// <summary>Called when the content has moved, for whatever reason.</summary>
    public Action? OnScrolled { get; set; }

    private Element? Content
    {
        get
        {
            foreach (var child in Children)
                if (child is Element { IsInFlow: true } element) return element;
            return null;
        }
    }

    /// <summary>Scrolls to an offset, starting from wherever the content is when the tween begins. A touch of the player ends the motion.</summary>
    public ValueTween ScrollTo(Vector2 offset, float seconds)
    {
        m_Motion?.Kill();
        return m_Motion = new ValueTween(this, () => Offset, value => Offset = value, offset, seconds);
    }

    /// <summary>Returns the offset at which an element of the content is centred, or as near to that as the content allows.</summary>
    public Vector2 OffsetOf(Element element)
    {
        var middle = FromCanvas(element.ToCanvas(element.Size / 2)) + Offset;
        return Vector2.Clamp(middle - Size / 2, Vector2.Zero, MaxOffset);
    }

    /// <summary>Scrolls an element of the content to the middle.</summary>
    public ValueTween CenterOn(Element element, float seconds) => ScrollTo(OffsetOf(element), seconds);

    protected override Vector2 MeasureContent(Vector2 available) =>
        Content is { } content ? Vector2.Min(content.MeasureWithMargin(RoomOf(available)), available) : Vector2.Zero;

    protected override void ArrangeContent(SKRect room)
    {
        var content = Content;
        foreach (var child in Children)
            if (child is Element { Active: true } element && element != content) PlaceByAnchors(element, room);
        if (content == null) return;

        // The content is at least as large as the view, so that short content can still fill it.
        var size = new Vector2(room.Width, room.Height);
        var wanted = content.MeasureWithMargin(RoomOf(size));
        var inner = new Vector2(ScrollsX ? Math.Max(wanted.X, size.X) : size.X, ScrollsY ? Math.Max(wanted.Y, size.Y) : size.Y);
        Place(content, SKRect.Create(room.Left, room.Top, inner.X, inner.Y));
        m_MaxOffset = inner - size;
        Scroll(Vector2.Clamp(m_Offset, Vector2.Zero, m_MaxOffset));
    }

    private Vector2 RoomOf(Vector2 size) => new(ScrollsX ? float.PositiveInfinity : size.X, ScrollsY ? float.PositiveInfinity : size.Y);
}
