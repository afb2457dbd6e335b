using SkiaSharp;

namespace Starveil.Ui;

/// <summary>How buttons are drawn: cabochons with a bright face on a darker lip, into which the face sinks when they are pressed.</summary>
public static class Buttons
{
    private const float Lip = 11;

    /// <summary>Draws the body and returns the middle of its face, where the label belongs.</summary>
    /// <param name="sink">How far the face is pressed in, 0 to 1; a little less than 0 when it springs back.</param>
    public static SKPoint ButtonBody(this SKCanvas canvas, SKRect area, Tone tone, float sink = 0, float radius = Radius.BUTTON)
    {
        var depth = Math.Clamp(sink, 0, 1);
        canvas.Shadow(area, radius, 9 - 6 * depth, 9 - 5 * depth, tone == Palette.Off ? 0.22 : 0.45);
        canvas.Round(area, radius, tone.Deep);
        var face = area;
        face.Bottom -= Lip;
        face.Offset(0, (Lip - 3) * sink);
        canvas.Round(face, radius, tone.Light.Blend(tone.Base, depth), tone.Base, tone.Base);
        // Light caught by the upper edge, and a faint return at the lower one.
        canvas.Outline(face, radius, 3.5f, SKColors.White.Fade(0.62 - 0.47 * depth), SKColors.White.Fade(0.08), SKColors.White.Fade(0),
            SKColors.White.Fade(0.18));
        return new SKPoint(face.MidX, face.MidY);
    }

    /// <summary>Small round button with a glyph: close, add, settings.</summary>
    public static void RoundButton(this SKCanvas canvas, float x, float y, float diameter, SKPath glyph, Tone tone, float sink = 0)
    {
        var area = SKRect.Create(x - diameter / 2, y - diameter / 2, diameter, diameter);
        var lip = diameter * 0.07f;
        canvas.Shadow(area, diameter / 2, diameter * 0.06f, diameter * 0.06f);
        canvas.Round(area, diameter / 2, tone.Deep);
        area.Bottom -= lip;
        area.Inflate(-lip / 2, 0);
        area.Offset(0, lip * 0.7f * sink);
        canvas.Round(area, diameter / 2, tone.Light, tone.Base);
        canvas.Outline(area, diameter / 2, 3, SKColors.White.Fade(0.65), SKColors.White.Fade(0));
        canvas.Icon(glyph, area.MidX, area.MidY + 2, diameter * 0.52f, tone.Deep.Fade(0.6));
        canvas.Icon(glyph, area.MidX, area.MidY, diameter * 0.52f, SKColors.White);
    }

    /// <summary>A spinner for waiting: an arc that grows to a full ring and is then erased from its beginning. Turn counts these cycles.</summary>
    public static void Spinner(this SKCanvas canvas, float x, float y, float radius, float turn, SKColor color)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = radius * 0.34f,
            StrokeCap = SKStrokeCap.Round,
            Color = color.Fade(0.28),
        };
        canvas.DrawCircle(x, y, radius, paint);
        paint.Color = color;
        var (from, to) = (Math.Max(turn % 1 * 2 - 1, 0) * 360, Math.Min(turn % 1 * 2, 1) * 360);
        canvas.DrawArc(SKRect.Create(x - radius, y - radius, radius * 2, radius * 2), from - 90, to - from, false, paint);
    }
}
