/*
 * Draws small controls from the values passed in, such as an amount or a sink, and stores none of
 * them, so the caller repaints when one changes. Each method lays its shapes from back to front,
 * and measures taken from the area's height keep ends round at different sizes.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>The small recurring parts: counters, badges, bars, switches, list rows.</summary>
public static class Parts
{
    /// <summary>Currency counter: icon overlapping a dark pill, amount, and a plus when more can be bought.</summary>
    public static void Counter(this SKCanvas canvas, IPicture? icon, SKRect area, string amount, bool canAdd, float sink)
    {
        canvas.Plate(area, area.Height / 2, 3.5f);
        icon?.Draw(canvas, SKRect.Create(area.Left - area.Height * 0.2f, area.MidY - area.Height * 0.62f, area.Height * 1.24f, area.Height * 1.24f));
        // Leaves room for the plus: at a height of 60 the text ends 51.6 from the right, and the
        // button begins at 49.2.
        var right = canAdd ? area.Right - area.Height * 0.86f : area.Right - area.Height * 0.2f;
        // Large amounts become smaller instead of growing into the icon.
        var (left, style) = (area.Left + area.Height, TypeScale.Number);
        // Only shrinks: 90 of space for a text of 120 gives a factor of 0.75, while a short text
        // keeps 1. The area must be wide enough that right stays beyond left.
        style = style with { Size = style.Size * MathF.Min(1, (right - left) / style.Measure(amount)) };
        canvas.Text(amount, (left + right) / 2, area.MidY, style, Palette.Ivory);
        if (canAdd) canvas.RoundButton(area.Right - area.Height * 0.48f, area.MidY, area.Height * 0.68f, Icons.Plus, Palette.Go, sink);
    }

    public static void BadgeBody(this SKCanvas canvas, SKRect area, Tone tone)
    {
        canvas.Shadow(area, 26, 4, 4);
        canvas.Round(area, 26, SKColors.White);
        area.Inflate(-4, -4);
        // 26 - 4 = 22 keeps the inner corners parallel to the white rim.
        canvas.Round(area, 22, tone.Light, tone.Base);
    }

    public static void TagBody(this SKCanvas canvas, SKRect area, Tone tone)
    {
        var corner = area.Height / 2;
        canvas.Shadow(area, corner, 4, 4);
        canvas.Round(area, corner, tone.Base, tone.Deep);
        canvas.Outline(area, corner, 3.5f, Palette.GoldLight, Palette.Gold);
    }

    public static void Progress(this SKCanvas canvas, SKRect area, float amount, Tone tone)
    {
        var radius = area.Height / 2;
        canvas.Round(area, radius, Palette.Night, Palette.Plum);
        canvas.Outline(area, radius, 3, Palette.GoldDeep, Palette.Gold);
        var fill = area;
        fill.Inflate(-6, -6);
        // Never shorter than it is high, so that both ends stay round: in a bar of 200 x 32 the
        // fill has 188 x 20, and 0.05 gives 20 instead of 9.4. Amounts go up to 1; more would run
        // past the track.
        fill.Right = fill.Left + MathF.Max(fill.Height, fill.Width * amount);
        // At 0 the minimum length must not show, so only the track is drawn.
        if (amount > 0)
        {
            canvas.Round(fill, fill.Height / 2, tone.Light, tone.Base);
            var shine = new SKRect(fill.Left + fill.Height * 0.35f, fill.Top + fill.Height * 0.14f, fill.Right - fill.Height * 0.35f,
                fill.Top + fill.Height * 0.40f);
            canvas.Round(shine, shine.Height / 2, SKColors.White.Fade(0.35));
        }
    }

    /// <summary>What the finger drags on switches and sliders.</summary>
    public static void Knob(this SKCanvas canvas, float x, float y, float radius)
    {
        var area = SKRect.Create(x - radius, y - radius, radius * 2, radius * 2);
        canvas.Shadow(area, radius, 4, 4, 0.5);
        canvas.Round(area, radius, SKColors.White, Palette.Cream);
        canvas.Outline(area, radius, 3, Palette.GoldLight, Palette.GoldDeep);
    }
}
