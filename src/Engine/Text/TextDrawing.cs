using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Text placed by the middle of its capitals, so that labels centre by eye in buttons and pills.</summary>
public static class TextDrawing
{
    private const float HalfCapital = 0.364f;

    public static float Measure(this TextStyle style, string text) =>
        Fonts.Runs(text, style).Sum(run => run.Font.MeasureText(run.Text)) + style.Tracking * style.Size * text.Length;

    public static void Text(this SKCanvas canvas, string text, float x, float middle, TextStyle style, SKColor color,
        SKTextAlign align = SKTextAlign.Center)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.Text(text, x, middle, style, paint, align);
    }

    /// <summary>Text in a paint of the caller's: gradients, blurs. A swell larger than the style's own makes a rim behind the letters.</summary>
    public static void Text(this SKCanvas canvas, string text, float x, float middle, TextStyle style, SKPaint paint,
        SKTextAlign align = SKTextAlign.Center)
    {
        var width = style.Measure(text);
        x -= align switch { SKTextAlign.Center => width / 2, SKTextAlign.Right => width, _ => 0 };
        paint.Style = style.Swell > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = style.Swell * style.Size;
        foreach (var (run, font) in Fonts.Runs(text, style))
        {
            if (style.Tracking == 0)
            {
                canvas.DrawText(run, x, middle + style.Size * HalfCapital, SKTextAlign.Left, font, paint);
                x += font.MeasureText(run);
                continue;
            }
            foreach (var letter in run)
            {
                canvas.DrawText(letter.ToString(), x, middle + style.Size * HalfCapital, SKTextAlign.Left, font, paint);
                x += font.MeasureText(letter.ToString()) + style.Tracking * style.Size;
            }
        }
    }

    /// <summary>Text on a coloured or busy ground: a soft dark edge keeps it legible.</summary>
    public static void TextOn(this SKCanvas canvas, string text, float x, float middle, TextStyle style, SKColor color, SKColor edge,
        SKTextAlign align = SKTextAlign.Center)
    {
        using var paint = new SKPaint { Color = edge, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
        canvas.Text(text, x, middle + style.Size * 0.05f, style with { Swell = style.Swell + 0.11f }, paint, align);
        canvas.Text(text, x, middle, style, color, align);
    }

    /// <summary>Wraps text into lines no wider than the given width; returns the lower edge.</summary>
    public static float Paragraph(this SKCanvas canvas, string text, float x, float top, float width, TextStyle style, SKColor color,
        SKTextAlign align = SKTextAlign.Left)
    {
        var line = "";
        var middle = top + style.Size * 0.5f;
        foreach (var word in text.Split(' ').Append("\n"))
        {
            var longer = line.Length == 0 ? word : line + " " + word;
            if (word != "\n" && style.Measure(longer) <= width)
            {
                line = longer;
                continue;
            }
            canvas.Text(line, x, middle, style, color, align);
            middle += style.Size * 1.36f;
            line = word;
        }
        return middle - style.Size * 0.5f;
    }
}
