/*
 * Two small elements that pair a name with a value, one stacked and one side by side. Each builds
 * its children once in the constructor and keeps the two labels in fields. Callers then change the
 * strings through Text and Value, which write straight to those labels, so no children are rebuilt
 * when a value changes.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A number below its name. If it has an icon, both are in a hollow of the paper.</summary>
internal sealed class FactSheet : Element
{
    private readonly bool m_IsHollow;
    private readonly Label m_Name = new() { Style = TypeScale.Caption, Color = Palette.InkSoft, MaxLines = 1, Overflow = TextOverflow.SHRINK };
    private readonly Label m_Value = new() { Style = TypeScale.Number, Color = Palette.Ink, MaxLines = 1, Overflow = TextOverflow.SHRINK };

    public FactSheet(SKPath? sign = null)
    {
        // Decided once here, so Paint draws the hollow for exactly the sheets that got an icon.
        m_IsHollow = sign != null;
        // With an icon the sheet grows to share its row and centres its content. The return at the
        // end of this branch keeps the plain, left-aligned column below from replacing these
        // children.
        if (sign != null)
        {
            (Grow, Padding) = (1, new Edges(14, 16));
            Children =
            [
                new Column
                {
                    Gap = 8,
                    Justify = Justify.CENTER,
                    Children =
                    [
                        new Row
                        {
                            Gap = 8,
                            Justify = Justify.CENTER,
                            Children = [new Glyph(sign, 27) { Color = Palette.InkSoft, AlignY = Align.CENTER }, m_Name],
                        },
                        m_Value,
                    ],
                },
            ];
            return;
        }
        (m_Name.AlignX, m_Value.AlignX) = (Align.START, Align.START);
        Children = [new Column { Gap = 2, Children = [m_Name, m_Value] }];
    }

    public string Text { get => m_Name.Text; set => m_Name.Text = value; }
    public string Value { get => m_Value.Text; set => m_Value.Text = value; }

    /// <summary>The colour of the text, for backgrounds other than paper.</summary>
    public SKColor Ink
    {
        get => m_Value.Color;
        // The value takes the full colour and the name the same colour through Fade(0.8). The
        // getter reads the value's label, so it gives back the colour as it was set. An icon keeps
        // its own colour.
        set => (m_Value.Color, m_Name.Color) = (value, value.Fade(0.8));
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (m_IsHollow) canvas.Inset(area);
    }
}

/// <summary>A number to the right of its name.</summary>
internal sealed class FactLine : Element
{
    private readonly Label m_Name = new()
    {
        Style = TypeScale.Body,
        Color = Palette.InkSoft,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_Value = new() { Style = TypeScale.Number, Color = Palette.Ink };

    public FactLine()
    {
        Grow = 1;
        // The name sits in a growing element, which takes the spare width and pushes the value to
        // the right. Only the name is set to shrink when space is short.
        Children = [new Row { Gap = Space.S, Children = [new Element { Grow = 1, Children = [m_Name] }, m_Value] }];
    }

    public string Text { get => m_Name.Text; set => m_Name.Text = value; }
    public string Value { get => m_Value.Text; set => m_Value.Text = value; }
}
