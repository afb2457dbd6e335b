/*
 * Draws a round gold badge with a number and the matching word under it. Setting Moves rewrites
 * both labels, and setting IsRed recolours them and asks for a repaint, because Paint reads IsRed
 * for the glow and the inner disc. Neither property changes the other, so the caller decides when
 * the badge turns red.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The number of moves left, the largest number on the screen. It turns red when there are few.</summary>
public sealed class MovesCounter : Element
{
    private readonly Label m_Number = new() { Style = new TextStyle(108, Swell: 0.03f), Anchors = Anchors.Middle, Position = new(0, -10) };
    private readonly Label m_Word = new()
    {
        Style = TypeScale.Label with { Size = 29 },
        Anchors = Anchors.Middle,
        Position = new(0, 64),
        MaxWidth = 160,
        Overflow = TextOverflow.SHRINK,
    };

    public MovesCounter()
    {
        Width = Height = 232;
        Children = [m_Number, m_Word];
        // Runs the setter although false is already the default, because the setter is what gives
        // both labels their first colours.
        IsRed = false;
    }

    /// <summary>A sign before the number, such as the plus of an offer.</summary>
    public string Sign { get; init; } = "";

    public int Moves
    {
        get;
        set
        {
            field = value;
            // Sign is read only here, so an object initializer that sets both has to name Sign
            // before Moves.
            m_Number.Text = $"{Sign}{value}";
            m_Word.Text = value == 1 ? LevelTexts.Move : LevelTexts.Moves;
        }
    }

    public bool IsRed
    {
        get;
        set
        {
            field = value;
            m_Number.Color = value ? Palette.Craft.Base : Palette.Ink;
            m_Word.Color = value ? Palette.Craft.Base : Palette.InkSoft;
            Repaint();
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var radius = area.Width / 2;
        if (IsRed) canvas.Glow(area.MidX, area.MidY, radius * 1.7f, Palette.Craft.Base);
        canvas.Shadow(area, radius, 10, 12, 0.5);
        canvas.Round(area, radius, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // The radius shrinks by as much as the area, which keeps the circles concentric: 116, 106
        // and 103 at a width of 232.
        canvas.Round(SKRect.Inflate(area, -10, -10), radius - 10, IsRed ? Palette.Craft.Deep : Palette.Bronze);
        canvas.Round(SKRect.Inflate(area, -13, -13), radius - 13, SKColors.White, Palette.Cream);
    }
}
