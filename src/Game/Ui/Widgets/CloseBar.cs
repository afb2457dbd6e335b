/*
 * Puts a painted cross and one label in a centred row on a button, and paints the bar's shadow,
 * fill and gold edge behind them.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Replaces the menus' bar while something fills the screen, and says what that is. A tap anywhere on it goes back.</summary>
public sealed class CloseBar : PressableButton
{
    public const float HEIGHT = 124;

    private const float CrossSize = 72, Gap = 20;

    private readonly Label m_Text = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.GoldLight,
        MaxWidth = 760,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    public CloseBar()
    {
        (Name, Tone, Solid, Height, AlignY) = ("Back", Palette.Calm, true, HEIGHT, Align.END);
        Add(new Row
        {
            Gap = Gap,
            Justify = Justify.CENTER,
            Children = [new Artwork(PaintCross) { Width = CrossSize, Height = CrossSize, AlignY = Align.CENTER }, m_Text],
        });
    }

    public string Text { get => m_Text.Text; set => m_Text.Text = value; }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // The offset of -10 throws the shadow upwards, over what lies above the bar.
        canvas.Shadow(area, 0, -10, 14, 0.6);
        canvas.Round(area, 0, Palette.Velvet, Palette.Plum, Palette.Night);
        // Six units high, from 3 above to 3 below y = 0, so it straddles the top edge only while
        // area.Top is 0.
        canvas.Round(area with { Top = -3, Bottom = 3 }, 0, Palette.GoldLight, Palette.GoldDeep);
    }

    private static void PaintCross(SKCanvas canvas) => canvas.RoundButton(CrossSize / 2, CrossSize / 2, CrossSize, Icons.Cross, Palette.Calm);
}
