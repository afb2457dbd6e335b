/*
 * Centres a glyph and words as one row on the button's body. Changes to Text, Style or Wraps go
 * through Rewrite, which drops the cached TextBlock; Words builds it again on next use, for
 * measuring, painting and ShownText alike. While the button is busy, a spinner replaces the row.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>A large button with a text, a glyph, or both. The text may hold icons; it becomes smaller when a language needs more room.</summary>
public sealed class Button : PressableButton
{
    private const float GlyphSize = 1.3f, Gap = 0.35f;

    private static readonly TextFlow OneLine = new() { Wraps = false, Overflow = TextOverflow.SHRINK };
    private static readonly TextFlow SomeLines = new() { LineHeight = 1.24f, Overflow = TextOverflow.SHRINK };

    private TextBlock? m_Words;

    public string Text { get; set => Rewrite(ref field, value); } = "";

    public SKPath? Glyph { get; set => Change(ref field, value); }

    public TextStyle Style { get; set => Rewrite(ref field, value); } = TypeScale.Button;

    /// <summary>Whether to break the text into lines where that is better than making it smaller.</summary>
    public bool Wraps { get; set => Rewrite(ref field, value); }

    public override string? ShownText => Words.Text;

    private TextBlock Words => m_Words ??= new TextBlock(Text, Style, Wraps ? SomeLines : OneLine);

    /// <summary>
    /// Includes the gap only beside a text: at size 46 that is 46 * 1.65 = 75.9, against 59.8 for a
    /// glyph alone.
    /// </summary>
    private float GlyphWidth => Glyph == null ? 0 : Style.Size * (GlyphSize + (Text.Length > 0 ? Gap : 0));

    protected override Vector2 MeasureContent(Vector2 available) =>
        new(Words.Size.X + GlyphWidth + 2 * Space.L, Style.Size * 1.4f + 2 * Space.S);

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
        // The row is centred by the size of the fitted words, which can differ from the measured
        // one when the area is narrow.
        var words = Words.Within(new Vector2(area.Width - GlyphWidth - 2 * Space.S, area.Height));
        var left = middle.X - (words.Size.X + GlyphWidth) / 2;
        if (Glyph != null)
        {
            var size = Style.Size * GlyphSize;
            // The copy in the edge colour lies 3 lower and comes first, or it would cover the
            // glyph.
            canvas.Icon(Glyph, left + size / 2, middle.Y + 3, size, edge);
            canvas.Icon(Glyph, left + size / 2, middle.Y, size, color);
        }
        words.Draw(canvas, left + GlyphWidth, middle.Y - words.Size.Y / 2, color, TextFinish.Edge(edge));
    }

    private void Rewrite<T>(ref T field, T value)
    {
        m_Words = null;
        Change(ref field, value);
    }
}
