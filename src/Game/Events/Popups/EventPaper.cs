using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// The body of an event's popup: a paper with the event's banner at the top and a close button in the corner. Without a fixed height, it is as high
/// as its rows.
/// </summary>
public sealed class EventPaper : Element
{
    private const float Overhang = 78;

    private readonly Column m_Rows = new() { Grow = 1, Gap = Space.M, Padding = new Edges(Space.L, Space.M, Space.L, Space.L) };

    /// <param name="banner">The banner to use; null for an ordinary one.</param>
    public EventPaper(EventBanner? banner = null)
    {
        Banner = banner ?? new EventBanner();
        (Anchors, Width) = (Anchors.Middle, 960);
        Children = [new Panel { Padding = 0 }, new Column { Margin = EventBanner.RIM_OF_PAPER, Children = [Banner, m_Rows] }, CloseButton];
    }

    public EventBanner Banner { get; }

    /// <summary>The rows below the banner, from top to bottom. A row that grows takes the remaining height.</summary>
    public ChildList Rows { get => m_Rows.Children; set => m_Rows.Children = value; }

    public float Gap { get => m_Rows.Gap; set => m_Rows.Gap = value; }

    /// <summary>Between the rows and the rim of the paper.</summary>
    public Edges RoomAround { get => m_Rows.Padding; set => m_Rows.Padding = value; }

    /// <summary>Closes the popup unless it is given something else to do.</summary>
    public CloseButton CloseButton { get; } = new() { Anchors = Anchors.TopRight, Position = new(-28, 26) };

    /// <summary>An element that overlaps the lower edge, such as a button.</summary>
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
