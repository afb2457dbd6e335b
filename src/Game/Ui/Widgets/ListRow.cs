using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>One line of a <see cref="RowList"/>: an icon, a text and, at its end, a switch, or an arrow if the line leads somewhere.</summary>
public class ListRow : PressableButton
{
    private const float TextStart = 130, ArrowWidth = 88;

    private readonly SKPath m_Icon;
    private readonly bool m_LeadsOn;
    private readonly Label m_Text = new() { Color = Palette.Ink, AlignX = Align.START, Overflow = TextOverflow.SHRINK, MaxLines = 1 };

    /// <param name="toggle">The switch at the end of the line. A tap anywhere on the line changes it.</param>
    public ListRow(SKPath icon, Toggle? toggle = null)
    {
        (m_Icon, m_LeadsOn, Height) = (icon, toggle == null, 112);
        var end = m_LeadsOn ? ArrowWidth : toggle!.Width!.Value + 2 * Space.S;
        m_Text.Margin = new Edges(TextStart, 0, end, 0);
        Children = [m_Text];
        if (toggle == null) return;
        (toggle.Anchors, toggle.Pivot, toggle.Position) = (Anchors.MiddleRight, new Vector2(1, 0.5f), new Vector2(-Space.S, 0));
        toggle.TouchMargin = new Edges(700, 23, Space.S, 23);
        Add(toggle);
    }

    public string Text { get => m_Text.Text; set => m_Text.Text = value; }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, Radius.CHIP, Palette.Sand.Fade(0.35 * Math.Clamp(Sink, 0, 1)));
        canvas.Icon(m_Icon, area.Left + 66, area.MidY, 58, Palette.Mauve, Palette.Plum);
        if (m_LeadsOn) canvas.Icon(Icons.Forward, area.Right - ArrowWidth / 2, area.MidY, 40, Palette.InkSoft);
        if (Parent!.Children.First(row => row.Active) != this)
            canvas.Round(new SKRect(TextStart, area.Top, area.Right - Space.S, area.Top + 2.5f), 1, Palette.Sand.Fade(0.7));
    }
}

/// <summary>Lines below each other on a card.</summary>
public sealed class RowList : Element
{
    public RowList(params ListRow[] rows) => Children = [new Card(), new Column { Margin = new Edges(Space.S, 8), Children = [.. rows] }];
}
