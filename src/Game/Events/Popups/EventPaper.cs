using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// The body of an event's popup: paper with the event's banner on top, and a cross at the corner. It is as high as its rows unless it has a height.
/// </summary>
public sealed class EventPaper : Element
{
    private const float Overhang = 78;

    private readonly Column m_Rows = new() { Grow = 1, Gap = Space.M, Padding = new Edges(Space.L, Space.M, Space.L, Space.L) };

    /// <param name="banner">The popup's own, if it is not an ordinary one.</param>
    public EventPaper(EventBanner? banner = null)
    {
        Banner = banner ?? new EventBanner();
        (Anchors, Width) = (Anchors.Middle, 960);
        Children = [new Panel { Padding = 0 }, new Column { Margin = EventBanner.RIM_OF_PAPER, Children = [Banner, m_Rows] }, CloseButton];
    }

    public EventBanner Banner { get; }

    /// <summary>Below the banner, from top to bottom. One that grows takes the room that is left.</summary>
    public ChildList Rows { get => m_Rows.Children; set => m_Rows.Children = value; }

    public float Gap { get => m_Rows.Gap; set => m_Rows.Gap = value; }

    /// <summary>Between the rows and the rim of the paper.</summary>
    public Edges RoomAround { get => m_Rows.Padding; set => m_Rows.Padding = value; }

    /// <summary>Closes the popup unless it is given something else to do.</summary>
    public CloseButton CloseButton { get; } = new() { Anchors = Anchors.TopRight, Position = new(-28, 26) };

    /// <summary>Hangs over the lower edge.</summary>
    public Element? Foot
    {
        get;
        set
        {
            field?.SetParent(null);
            field = value;
            if (value == null) return;
            (value.Anchors, m_Rows.Padding) = (Anchors.Bottom, m_Rows.Padding with { Bottom = Space.M + Overhang });
            Add(value);
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Glow(area.MidX, area.MidY, 860, Palette.Rose.Fade(0.3));
}
