/*
 * Draws the lit surfaces of the interface as extension methods on a canvas. Vertical and Radial
 * build gradient paints, the single-layer methods draw with these or with a plain paint, and
 * Panel, Card, Inset and Plate stack such layers. Later calls paint over earlier ones, so the
 * shadow comes first, then the fill, then the rim. No state is kept between calls, and the method
 * that draws with a paint also disposes of it.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Filled shapes with depth: everything is lit from above, shadows fall straight down in the interface.</summary>
public static class Surfaces
{
    private const float LargeSurface = 300;

    public static SKPaint Vertical(SKRect area, params SKColor[] colors) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateLinearGradient(new(0, area.Top), new(0, area.Bottom), colors, SKShaderTileMode.Clamp),
    };

    public static SKPaint Radial(float x, float y, float radius, SKColor[] colors, float[]? stops = null) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateRadialGradient(new(x, y), radius, colors, stops, SKShaderTileMode.Clamp),
    };

    public static void Round(this SKCanvas canvas, SKRect area, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    public static void Round(this SKCanvas canvas, SKRect area, float radius, params SKColor[] colors)
    {
        using var paint = Vertical(area, colors);
        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>A background with a lamp above its middle, for something on display.</summary>
    public static void Spotlit(this SKCanvas canvas, SKRect area, float radius, SKColor middle, SKColor edge)
    {
        // The bottom middle is 0.58 / 0.75, or 77%, of the way to the edge colour; points farther
        // from the lamp than the radius have it fully.
        using var light = Radial(area.MidX, area.Top + area.Height * 0.42f, area.Height * 0.75f, [middle, edge]);
        canvas.DrawRoundRect(area, radius, radius, light);
    }

    public static void Outline(this SKCanvas canvas, SKRect area, float radius, float width, params SKColor[] colors)
    {
        // A lone colour is doubled to give the gradient two ends; an empty list throws.
        using var paint = Vertical(area, colors.Length > 1 ? colors : [colors[0], colors[0]]);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        // A stroke is centred on its path, so the path moves in by half the width to keep the line
        // inside the area. At width 7, the path and its corner radius shrink by 3.5.
        area.Inflate(-width / 2, -width / 2);
        canvas.DrawRoundRect(area, radius - width / 2, radius - width / 2, paint);
    }

    /// <summary>The shadow of an opaque surface. Draw it before the surface itself.</summary>
    public static void Shadow(this SKCanvas canvas, SKRect area, float radius, float drop, float blur, double strength = 0.45)
    {
        // Taken before the offset, because the surface that hides the shadow does not drop with
        // it. At radius 40, an area counts as large from 380 by 380.
        var hidden = SKRect.Inflate(area, -radius, -radius);
        area.Offset(0, drop);
        using var paint = new SKPaint
        {
            Color = Palette.Night.Fade(strength),
            IsAntialias = true,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)
        };
        if (hidden.Width < LargeSurface || hidden.Height < LargeSurface)
        {
            canvas.DrawRoundRect(area, radius, radius, paint);
            return;
        }

        // On a large surface, most of the work would be to blur the part that is hidden, so only draw the edges.
        var reach = SKRect.Inflate(area, 3 * blur, 3 * blur);
        // Top and bottom bands span the full reach, the side bands only the height between them.
        // If they overlapped, the translucent shadow would be darker where it is drawn twice.
        ReadOnlySpan<SKRect> seen =
        [
            reach with { Bottom = hidden.Top }, reach with { Top = hidden.Bottom },
            new(reach.Left, hidden.Top, hidden.Left, hidden.Bottom), new(hidden.Right, hidden.Top, reach.Right, hidden.Bottom),
        ];
        foreach (var part in seen)
        {
            canvas.Save();
            canvas.ClipRect(part);
            canvas.DrawRoundRect(area, radius, radius, paint);
            canvas.Restore();
        }
    }

    /// <summary>A soft round light.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float radius, SKColor color, float squash = 1)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(1, squash);
        // Opacity falls to 42% at 42% of the radius, where an even fade would still have 58%, so
        // the light gathers in the middle.
        using var paint = Radial(0, 0, radius, [color, color.WithAlpha((byte)(color.Alpha * 0.42)), color.WithAlpha(0)], [0, 0.42f, 1]);
        canvas.DrawCircle(0, 0, radius, paint);
        canvas.Restore();
    }

    /// <summary>Ivory paper in a gold frame: popups and large cards.</summary>
    public static void Panel(this SKCanvas canvas, SKRect area, float radius = Radius.PANEL)
    {
        canvas.Shadow(area, radius, 22, 26, 0.6);
        // Measured inwards from the edge, gold covers 0 to 7, bronze 6 to 9.5, and paper starts at
        // 9. These overlaps leave no gaps, and each radius shrinks with its inset to keep the
        // corners parallel.
        canvas.Round(SKRect.Inflate(area, -9, -9), radius - 9, Palette.Ivory, Palette.Ivory, Palette.Cream);
        canvas.Outline(SKRect.Inflate(area, -6, -6), radius - 6, 3.5f, Palette.Bronze);
        canvas.Outline(area, radius, 7, Palette.GoldLight, Palette.Gold, Palette.Gold, Palette.GoldDeep);
    }

    /// <summary>A card lying on paper.</summary>
    public static void Card(this SKCanvas canvas, SKRect area, float radius = Radius.TILE)
    {
        canvas.Shadow(area, radius, 5, 5, 0.16);
        canvas.Round(area, radius, SKColors.White, Palette.Ivory);
        canvas.Outline(area, radius, 2.5f, Palette.Sand.Fade(0.55), Palette.Sand);
    }

    /// <summary>A hollow pressed into paper.</summary>
    public static void Inset(this SKCanvas canvas, SKRect area, float radius = Radius.TILE)
    {
        // Darker at the top and lighter at the bottom, the reverse of a raised card, so it looks
        // sunk.
        canvas.Round(area, radius, Palette.Sand.Fade(0.72), Palette.Cream);
        canvas.Outline(area, radius, 2.5f, Palette.Bronze.Fade(0.35), Palette.Ivory);
    }

    /// <summary>Dark velvet in a thin gold frame: HUD elements and title plates.</summary>
    public static void Plate(this SKCanvas canvas, SKRect area, float radius, float rim = 4)
    {
        canvas.Shadow(area, radius, 8, 9, 0.5);
        canvas.Round(area, radius, Palette.Velvet, Palette.Plum);
        canvas.Outline(area, radius, rim, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
    }

    /// <summary>The dashed edge of a place that is still free.</summary>
    public static void Dashes(this SKCanvas canvas, SKRect area, float radius, SKColor color)
    {
        // Round caps add 2 to both ends of a dash, so 18 on and 14 off looks like 22 and 10.
        using var dashes = SKPathEffect.CreateDash([18, 14], 0);
        using var line = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 4,
            StrokeCap = SKStrokeCap.Round,
            Color = color,
            PathEffect = dashes,
        };
        canvas.DrawRoundRect(SKRect.Inflate(area, -4, -4), radius, radius, line);
    }
}
