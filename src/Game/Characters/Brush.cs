/*
 * Gives flat outlines a modelled look through extension methods on the canvas. A part is usually
 * painted with Cast, for its shadow on what lies below, and then Form, for its body; Fill, Ramp,
 * Strokes and Ball add details. Cast and Melt colour only pixels that are already painted, so
 * callers draw a figure in its own layer, from back to front. Tone turns one colour into the
 * light, base and deep shades that Form and Ball use.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Paints rounded forms: lit from the upper left, warm shade to the lower right.</summary>
internal static class Brush
{
    private static readonly SKColor Wine = new(0x4A, 0x10, 0x2C), Cool = new(0xD8, 0xB8, 0xF4);

    /// <summary>A rounded body. Depth is how far the rounding reaches in from the edge.</summary>
    public static void Form(this SKCanvas canvas, SKPath path, Tone tone, float depth, double edge = 0.35)
    {
        // Tight bounds follow the curve itself, not its control points, so the gradient spans the
        // visible shape.
        var area = path.TightBounds;
        using (var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(new(area.Left, area.Top), new(area.Left + area.Width * 0.5f, area.Bottom),
            [Colors.Blend(tone.Base, tone.Light, 0.3f), tone.Base, Colors.Blend(tone.Base, tone.Deep, 0.3f)], SKShaderTileMode.Clamp)
        })
        {
            canvas.DrawPath(path, paint);
        }

        using var frame = new SKPathBuilder();
        // The plate must reach well past the path, or its own blurred outer edge would show
        // inside. At a depth of 34 the margin is 224, against a shift of about 20 and a blur of
        // 17.
        frame.AddRect(SKRect.Inflate(area, depth * 6 + 20, depth * 6 + 20));
        using var plate = frame.Detach();
        // Everything around the shape. Shifted, blurred and clipped to the shape, it becomes a
        // soft band along the inside of one edge.
        using var outside = plate.Op(path, SKPathOp.Difference);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        // Moving the surroundings up and left lets them enter at the lower right, which gives the
        // shade. The next call moves them the other way for the light at the upper left, and the
        // last adds a thin cool gleam over the shade.
        Rim(tone.Deep.Fade(0.85), -depth * 0.55f, -depth * 0.6f, depth * 0.5f);
        Rim(tone.Light.Fade(0.9), depth * 0.28f, depth * 0.34f, depth * 0.26f);
        Rim(Cool.Fade(0.4), -depth * 0.13f, -depth * 0.02f, depth * 0.09f);
        if (edge > 0)
        {
            // Half of the 4 units falls outside the clip, so a line of 2 remains within the shape.
            // An edge of 0 leaves it out.
            using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 4, Color = Colors.Blend(tone.Deep, Wine, 0.4f).Fade(edge) };
            canvas.DrawPath(path, line);
        }
        canvas.Restore();

        void Rim(SKColor color, float x, float y, float blur)
        {
            canvas.Save();
            canvas.Translate(x, y);
            using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) };
            canvas.DrawPath(outside, paint);
            canvas.Restore();
        }
    }

    /// <summary>The soft shadow of a part on whatever of the figure lies below it.</summary>
    public static void Cast(this SKCanvas canvas, SKPath path, float drop, double strength = 0.4)
    {
        canvas.Save();
        // Right and down, away from the light. Call this before painting the part itself, or the
        // shadow lands on it.
        canvas.Translate(drop * 0.6f, drop);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Wine.Fade(strength),
            BlendMode = SKBlendMode.SrcATop,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, drop * 0.6f)
        };
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>
    /// A blur of 0 means no filter and a crisp edge.
    /// </summary>
    public static void Fill(this SKCanvas canvas, SKPath path, SKColor color, float blur = 0)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null };
        canvas.DrawPath(path, paint);
    }

    public static void Ramp(this SKCanvas canvas, SKPath path, SKColor top, SKColor bottom)
    {
        using var paint = Surfaces.Vertical(path.TightBounds, top, bottom);
        canvas.DrawPath(path, paint);
    }

    /// <summary>Pointed pen strokes; the curves are cubic pieces of a path.</summary>
    public static void Strokes(this SKCanvas canvas, SKPath curves, float width, SKColor color, float blur = 0)
    {
        // The tapering is in the geometry: the curves become closed outlines, which are then
        // filled, not stroked.
        using var path = Shapes.Strokes(curves, width);
        canvas.Fill(path, color, blur);
    }

    /// <summary>A soft patch that hides a seam without leaving the figure.</summary>
    public static void Melt(this SKCanvas canvas, SKPath path, SKColor color, float blur)
    {
        // The blurred patch fades out within the painted figure and leaves empty pixels empty, as
        // in Cast but without a shift.
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            BlendMode = SKBlendMode.SrcATop,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Dyes what lies below, keeping its light and shade.</summary>
    public static void Multiply(this SKCanvas canvas, SKPath path, uint rgb)
    {
        // The colour is made opaque, since rgb carries no alpha. White changes nothing and darker
        // colours darken. Empty pixels would take the plain colour, so keep the path on the
        // figure.
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0xFF000000 | rgb), BlendMode = SKBlendMode.Multiply };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Gold cord along a path; points of no length become buttons.</summary>
    public static void Piping(this SKCanvas canvas, SKPath path, float width)
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        // Four strokes from wide and dark to narrow and bright, the bright ones shifted towards
        // the light. A width of 10 gives 13.5, 10, 7.5 and 3. The round cap is what turns a point
        // into a button.
        foreach (var (color, part, shift) in new[] { (Palette.Bronze.Fade(0.75), 1.35f, 1f), (Palette.GoldShade, 1f, 0f), (Palette.Gold, 0.75f, -0.8f),
            (Palette.GoldLight, 0.3f, -1.6f) })
        {
            (paint.Color, paint.StrokeWidth) = (color, width * part);
            canvas.Save();
            canvas.Translate(shift, shift * 1.2f);
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
    }

    public static void Ball(this SKCanvas canvas, float x, float y, float radius, Tone tone)
    {
        // The highlight sits about 0.53 of the radius up and left of the middle. The far edge is
        // thus 1.53 radii away, just past the 1.45 where the deep tone is reached.
        using var paint = Surfaces.Radial(x - radius * 0.35f, y - radius * 0.4f, radius * 1.45f, [SKColors.White, tone.Light, tone.Base, tone.Deep],
            [0, 0.16f, 0.55f, 1]);
        canvas.DrawCircle(x, y, radius, paint);
    }


    /// <summary>Light and shade of a colour under the studio light: warm above, wine below.</summary>
    public static Tone Tone(uint rgb, float gloss = 0.4f, float shade = 0.5f)
    {
        var color = new SKColor(0xFF000000 | rgb);
        // Green is cut most and red least, so shade drifts towards wine instead of grey: white
        // gives 132, 76, 107.
        var dark = new SKColor((byte)(color.Red * 0.52f), (byte)(color.Green * 0.30f), (byte)(color.Blue * 0.42f));
        var pale = (color.Red + color.Green + color.Blue) / 765f;
        // Pale colours take less shade. The factor is 1.5 for black and 0.6 for white, so the
        // default of 0.5 becomes 0.75 and 0.3. A shade above two thirds would push black past a
        // full blend.
        return new(Colors.Blend(color, new(0xFF, 0xF2, 0xDC), gloss), color, Colors.Blend(color, dark, shade * (1.5f - pale * pale * 0.9f)));
    }
}
