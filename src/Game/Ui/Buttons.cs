/*
 * Paints buttons directly onto a canvas and keeps no state, so callers pass the look and the
 * spinner's turn with each call. Button lets ButtonBody draw shadow, lip and face, then centres a
 * label or Spinner on the point it returns. RoundButton builds its own circular body in the same
 * layers and puts an icon on it.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// BUSY keeps the colours and raised face of ENABLED. Button replaces the label with a spinner for
/// it, while RoundButton draws it just like ENABLED.
/// </summary>
public enum ButtonLook { ENABLED, PRESSED, BUSY, DISABLED }

/// <summary>Buttons are cabochons: a bright face on a darker lip. Pressing sinks the face into the lip.</summary>
public static class Buttons
{
    private const float Lip = 11;

    /// <summary>Draws the body and returns the middle of its face, where the label belongs.</summary>
    public static SKPoint ButtonBody(this SKCanvas canvas, SKRect area, Tone tone, ButtonLook state = ButtonLook.ENABLED, float radius = Radius.BUTTON)
    {
        if (state == ButtonLook.DISABLED) tone = Palette.Off;
        var pressed = state == ButtonLook.PRESSED;
        canvas.Shadow(area, radius, pressed ? 3 : 9, pressed ? 4 : 9, state == ButtonLook.DISABLED ? 0.22 : 0.45);
        canvas.Round(area, radius, tone.Deep);
        var face = area;
        face.Bottom -= Lip;
        // The face is 11 shorter than the area, so moving it down by 8 leaves 3 of the lip visible
        // below and keeps the face inside the area.
        if (pressed) face.Offset(0, Lip - 3);
        canvas.Round(face, radius, pressed ? [tone.Base, tone.Base] : [tone.Light, tone.Base, tone.Base]);
        // Light caught by the upper edge, and a faint return at the lower one.
        canvas.Outline(face, radius, 3.5f, SKColors.White.Fade(pressed ? 0.15 : 0.62), SKColors.White.Fade(0.08), SKColors.White.Fade(0), SKColors.White.Fade(0.18));
        // Taken after the offset, so the label sinks with a pressed face.
        return new SKPoint(face.MidX, face.MidY);
    }

    public static void Button(this SKCanvas canvas, SKRect area, string label, Tone tone, ButtonLook state = ButtonLook.ENABLED,
        TextStyle? style = null, float busyTurn = 0.1f)
    {
        var middle = canvas.ButtonBody(area, tone, state);
        if (state == ButtonLook.BUSY) canvas.Spinner(middle.X, middle.Y, area.Height * 0.24f, busyTurn, SKColors.White);
        else if (state == ButtonLook.DISABLED) canvas.Text(label, middle.X, middle.Y, style ?? TypeScale.Button, SKColors.White.Fade(0.85));
        else
        {
            canvas.TextOn(label, middle.X, middle.Y, style ?? TypeScale.Button, tone == Palette.Prize ? Palette.Ink : SKColors.White,
            tone == Palette.Prize ? SKColors.White.Fade(0.35) : tone.Deep.Fade(0.75));
        }
    }

    /// <summary>Small round button with a glyph: close, add, settings.</summary>
    public static void RoundButton(this SKCanvas canvas, float x, float y, float diameter, SKPath glyph, Tone tone, ButtonLook state = ButtonLook.ENABLED)
    {
        var area = SKRect.Create(x - diameter / 2, y - diameter / 2, diameter, diameter);
        var lip = diameter * 0.07f;
        if (state == ButtonLook.DISABLED) tone = Palette.Off;
        canvas.Shadow(area, diameter / 2, diameter * 0.06f, diameter * 0.06f);
        canvas.Round(area, diameter / 2, tone.Deep);
        area.Bottom -= lip;
        // Narrows the face by as much as the lip shortened it, which keeps it circular: a diameter
        // of 100 gives a lip of 7 and a face of 93 by 93.
        area.Inflate(-lip / 2, 0);
        if (state == ButtonLook.PRESSED) area.Offset(0, lip * 0.7f);
        canvas.Round(area, diameter / 2, tone.Light, tone.Base);
        canvas.Outline(area, diameter / 2, 3, SKColors.White.Fade(0.65), SKColors.White.Fade(0));
        canvas.Icon(glyph, area.MidX, area.MidY + 2, diameter * 0.52f, tone.Deep.Fade(0.6));
        canvas.Icon(glyph, area.MidX, area.MidY, diameter * 0.52f, SKColors.White);
    }

    public static void Spinner(this SKCanvas canvas, float x, float y, float radius, float turn, SKColor color)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = radius * 0.34f,
            StrokeCap = SKStrokeCap.Round,
            Color = color.Fade(0.28)
        };
        canvas.DrawCircle(x, y, radius, paint);
        paint.Color = color;
        // The turn is a fraction of a full circle: 0.25 starts the arc at 90 degrees, and it spans
        // 100 degrees from there. The caller must change the turn between frames for the spinner
        // to move.
        canvas.DrawArc(SKRect.Create(x - radius, y - radius, radius * 2, radius * 2), turn * 360, 100, false, paint);
    }
}
