/*
 * Draws a title in the middle of a plate, in letters sized to the width. MeasureContent and Paint
 * both go through WordsIn, which picks the size when m_Words is empty and otherwise only fits the
 * existing block to the width; setting Text empties it.
 */
using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Festive letters on velvet. They never become small: a long title takes a second line instead.</summary>
public sealed class TitlePlate : Element
{
    private const float LargestLetters = 80, LineHeight = 78;

    private static readonly TextFlow Flow = new()
    {
        LineHeight = LineHeight / TypeScale.Title.Size,
        Overflow = TextOverflow.SHRINK,
        SmallestSize = TypeScale.Heading.Size,
    };

    private TextBlock? m_Words;

    public TitlePlate() => (Padding, MinWidth, MinHeight) = (new Edges(55, 30), 480, 140);

    public string Text
    {
        get;
        set
        {
            m_Words = null;
            Change(ref field, value);
        }
    } = "";

    public override string? ShownText => Text;

    protected override Vector2 MeasureContent(Vector2 available) => WordsIn(available.X).Size;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Plate(area, 52, 7);
        var words = WordsIn(area.Width - Padding.Horizontal);
        words.Draw(canvas, area.MidX - words.Size.X / 2, area.MidY - words.Size.Y / 2, SKColors.White, FestiveText.Gold);
    }

    private TextBlock WordsIn(float width)
    {
        if (m_Words == null)
        {
            // Scales from the width at the largest size: text that measures 1000 at 80 gets 80 *
            // 800 / 1000 = 64 in a width of 800. The clamp then keeps it from going below
            // Title.Size.
            var letters = LargestLetters * width / (TypeScale.Title with { Size = LargestLetters }).Measure(Text);
            m_Words = new TextBlock(Text, TypeScale.Title with { Size = Math.Clamp(letters, TypeScale.Title.Size, LargestLetters) }, Flow);
        }
        // The spare unit keeps a line that was scaled to exactly this width from wrapping through
        // rounding.
        return m_Words = m_Words.Within(new Vector2(width + 1, float.PositiveInfinity));
    }
}
