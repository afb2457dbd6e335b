/*
 * Sizes and places the parts of a popup body around a sheet whose height follows from its content.
 * FindPaper computes the sheet's rectangle from the measured title, rows and foot. MeasureContent
 * and ArrangeContent both use it, so the space asked for matches the space filled. ArrangeContent
 * also keeps the rectangle in m_Paper, from which Paint centres the glow.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// The body of most popups: paper as high as its rows, the title on its upper edge, a cross at the corner, and at the foot the main buttons,
/// which hang over the lower edge.
/// </summary>
public sealed class PopupPaper : Element
{
    private const float Overhang = 70, TitleRise = 84, GuestHeight = 780, GuestShown = 0.8f;

    private readonly TitlePlate m_Title = new();
    private readonly Panel m_Sheet = new();
    private readonly Column m_Rows = new() { Gap = Space.M };
    private SKRect m_Paper;

    public PopupPaper()
    {
        (Anchors, Width) = (Anchors.Middle, 960);
        Children = [m_Sheet, m_Rows, m_Title, Remark, CloseButton];
    }

    public string Title { get => m_Title.Text; set => m_Title.Text = value; }

    /// <summary>A tag on the lower edge of the title, if it is active.</summary>
    public Tag Remark { get; } = new() { Active = false };

    /// <summary>From top to bottom.</summary>
    public ChildList Rows { get => m_Rows.Children; set => m_Rows.Children = value; }

    public float Gap { get => m_Rows.Gap; set => m_Rows.Gap = value; }

    /// <summary>Closes the popup unless it is given something else to do.</summary>
    public CloseButton CloseButton { get; } = new();

    public Element? Foot
    {
        get;
        set
        {
            field?.SetParent(null);
            field = value;
            if (value != null) Add(value);
        }
    }

    /// <summary>A character who stands behind the paper.</summary>
    public Element? Guest
    {
        get;
        set
        {
            field?.SetParent(null);
            field = value;
            // Index 0 puts the guest before the sheet among the children, so the sheet covers its
            // lower part.
            value?.SetParent(this, 0);
        }
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var paper = FindPaper(available.X, out var foot);
        // The foot hangs 70 below the sheet, which must be counted here or it would stick out of
        // the measured height.
        return new Vector2(available.X, paper.Bottom + (foot > 0 ? Overhang : 0));
    }

    protected override void ArrangeContent(SKRect room)
    {
        m_Paper = FindPaper(room.Width, out var foot);
        var title = m_Title.Measure(TitleRoom(room.Width));
        Place(m_Sheet, m_Paper);
        Place(m_Title, SKRect.Create(m_Paper.MidX - title.X / 2, m_Paper.Top - TitleRise, title.X, title.Y));
        if (Remark.Active)
        {
            var remark = Remark.Measure(TitleRoom(room.Width));
            Place(Remark, SKRect.Create(m_Paper.MidX - remark.X / 2, m_Paper.Top - TitleRise + title.Y - remark.Y / 2, remark.X, remark.Y));
        }
        // The rows start below the part of the title that reaches into the sheet. This offset must
        // equal head in FindPaper, or the rows no longer fit the sheet.
        Place(m_Rows, new SKRect(m_Paper.Left + Space.L, m_Paper.Top + title.Y - TitleRise + BelowTitle, m_Paper.Right - Space.L, m_Paper.Bottom));
        Place(CloseButton, SKRect.Create(m_Paper.Right - 28 - 46, m_Paper.Top + 26 - 46, 92, 92));
        if (Foot is { Active: true })
            Place(Foot, new SKRect(m_Paper.Left, m_Paper.Bottom + Overhang - foot, m_Paper.Right, m_Paper.Bottom + Overhang));
        if (Guest is { Active: true })
        {
            var width = GuestHeight * 9 / 11;
            // With a guest, the sheet's top is 84 + 624 = 708, so the guest starts at 708 - 84 -
            // 624 = 0 and its last 156 units lie below the title's upper edge.
            Place(Guest, SKRect.Create(m_Paper.MidX - width / 2, m_Paper.Top - TitleRise - GuestHeight * GuestShown, width, GuestHeight));
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Glow(m_Paper.MidX, m_Paper.MidY, 860, Palette.Rose.Fade(0.32));

    private float BelowTitle => Remark.Active ? Space.M + Space.S : Space.M;

    private static Vector2 TitleRoom(float width) => new(width - 180, float.PositiveInfinity);

    private SKRect FindPaper(float width, out float foot)
    {
        var top = TitleRise + (Guest is { Active: true } ? GuestHeight * GuestShown : 0);
        // Only what the title takes up inside the sheet counts: a title 130 high rises 84 above
        // the edge and leaves 46, plus the gap.
        var head = m_Title.Measure(TitleRoom(width)).Y - TitleRise + BelowTitle;
        var rows = m_Rows.Measure(new Vector2(width - 2 * Space.L, float.PositiveInfinity)).Y;
        foot = Foot is { Active: true } ? Foot.Measure(new Vector2(width, float.PositiveInfinity)).Y : 0;
        // A foot 120 high adds Space.M + 50 to the sheet, as the other 70 hang over the edge.
        // Without a foot, Space.L is the lower margin.
        return SKRect.Create(0, top, width, head + rows + (foot > 0 ? Space.M + foot - Overhang : Space.L));
    }
}
