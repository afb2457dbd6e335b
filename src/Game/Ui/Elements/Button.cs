/*
 * Paints a body, then either a spinner or one centred row of glyph and text. MeasureContent and
 * Paint both build the row's width from Style.Measure and GlyphWidth, so a change to one has to be
 * made in the other. Everything is placed from the middle that ButtonBody returns, so the row
 * moves with the face as Sink changes.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A large button with a text, a glyph, or both.</summary>
public sealed class Button : PressableButton
{
    private const float GlyphSize = 1.3f, Gap = 0.35f;

    public string Text { get; set => Change(ref field, value); } = "";

    public SKPath? Glyph { get; set => Change(ref field, value); }

    public TextStyle Style { get; set => Change(ref field, value); } = TypeScale.Button;

    /// <summary>
    /// The gap counts only beside text: at a text size of 40, 40 * 1.65 = 66 with text, 52 without.
    /// </summary>
    private float GlyphWidth => Glyph == null ? 0 : Style.Size * (GlyphSize + (Text.Length > 0 ? Gap : 0));

    protected override Vector2 MeasureContent(Vector2 available) => new(Style.Measure(Text) + GlyphWidth + 2 * Space.L, Style.Size * 1.4f + 2 * Space.S);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var tone = ShownTone;
        var middle = canvas.ButtonBody(area, tone, Sink, MathF.Min(Radius.BUTTON, area.Height * 0.4f));
        if (State == ButtonState.BUSY)
        {
            canvas.Spinner(middle.X, middle.Y, area.Height * 0.24f, SpinnerTurn, SKColors.White);
            return;
        }

        var (color, edge) = InkOn(tone);
        var width = Style.Measure(Text);
        var left = middle.X - (width + GlyphWidth) / 2;
        if (Glyph != null)
        {
            var size = Style.Size * GlyphSize;
            // Goes under the coloured glyph, so only a rim 3 lower shows.
            canvas.Icon(Glyph, left + size / 2, middle.Y + 3, size, edge);
            canvas.Icon(Glyph, left + size / 2, middle.Y, size, color);
        }
        canvas.Text(Text, left + GlyphWidth + width / 2, middle.Y, Style, color, finish: TextFinish.Edge(edge));
    }
}
