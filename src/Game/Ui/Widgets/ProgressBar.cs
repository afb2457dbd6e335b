/*
 * Splits its area into equal bars, fills each by FillOf, and writes one text across them all. On a
 * bright tone the text is painted twice, each time clipped to one side of the point that Value
 * reaches.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Shows progress as a bar, or as a row of short bars if there are several segments.</summary>
public sealed class ProgressBar : ProgressBase
{
    private const float Gap = 10;

    public ProgressBar() => Height = 54;

    public Tone Tone { get; set => Repaint(ref field, value); } = Palette.Info;

    /// <summary>The text on the bar.</summary>
    public string? Text { get; set => Repaint(ref field, value); }

    public override string? ShownText => Text;

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // With 3 segments in a width of 320, each is (320 - 20) / 3 = 100 wide, and they start at
        // 0, 110 and 220.
        var width = (area.Width - Gap * (Segments - 1)) / Segments;
        for (var i = 0; i < Segments; i++)
        {
            canvas.Progress(SKRect.Create(area.Left + i * (width + Gap), area.Top, width, area.Height), FillOf(i), Tone);
        }
        if (Text == null) return;
        if (!IsBright(Tone.Base))
        {
            Write(area, SKColors.White, Palette.Ink);
            return;
        }
        // White cannot be read on gold.
        var end = area.Left + area.Width * Value;
        // Both passes centre the text on the whole area, so its two parts join exactly at the cut.
        Write(area with { Left = end }, SKColors.White, Palette.Ink);
        Write(area with { Right = end }, Palette.Ink, Palette.GoldLight);

        void Write(SKRect part, SKColor color, SKColor edge)
        {
            canvas.Save();
            canvas.ClipRect(part);
            var style = TypeScale.Label with { Size = MathF.Min(32, area.Height * 0.66f) };
            canvas.Text(Text!, area.MidX, area.MidY, style, color, finish: TextFinish.Edge(edge));
            canvas.Restore();
        }
    }

    /// <summary>
    /// A weighted brightness from 0 to 255. Pure green gives 0.587 * 255, about 149.7, and just
    /// misses the limit.
    /// </summary>
    private static bool IsBright(SKColor color) => 0.299f * color.Red + 0.587f * color.Green + 0.114f * color.Blue > 150;
}
