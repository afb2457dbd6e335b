/*
 * Paints whole grounds and the light effects that go over them or behind single things, straight
 * onto the canvas and without keeping state between calls. Salon and Quiet fill the whole screen
 * first, so they come before anything else in a frame, and both end with Vignette. The niche and
 * its gold lines get their outline from Arch, which keeps them parallel.
 */
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>Backgrounds and light effects on the 1080 x 1920 canvas.</summary>
public static class Backdrop
{
    private static readonly SKRect Whole = new(0, 0, 1080, 1920);

    /// <summary>The salon: velvet wall, lit niche, polished floor. Light is the height of the lamp behind the jewel.</summary>
    public static void Salon(this SKCanvas canvas, float floor, float light)
    {
        canvas.Round(Whole, 0, Palette.Plum, Palette.Velvet, Palette.Velvet, Palette.Plum);
        // Fluted velvet wall.
        using (var paint = new SKPaint { IsAntialias = true })
        {
            // 1080 / 72 gives exactly 15 flutes. Each needs its own gradient, dark at both sides
            // and lighter in the middle, because the shader is fixed to canvas coordinates.
            for (var x = 0; x < 1080; x += 72)
            {
                paint.Shader = SKShader.CreateLinearGradient(new(x, 0), new(x + 72, 0), [Palette.Night.Fade(0.30), SKColors.White.Fade(0.045),
                    Palette.Night.Fade(0.30)], SKShaderTileMode.Clamp);
                canvas.DrawRect(x, 0, 72, floor, paint);
            }
        }

        var area = NicheArea(floor);
        using var niche = Niche(floor);
        using (var paint = Surfaces.Radial(540, light, 640, [new(0xFF, 0xDD, 0xAE), new(0xD0, 0x85, 0x7E), Palette.Mauve, Palette.Velvet],
            [0, 0.34f, 0.68f, 1]))
            canvas.DrawPath(niche, paint);
        // The rays and the blurred stroke both reach beyond the niche. The clip keeps only what
        // falls inside, so half of the 60 wide stroke remains as a shadow along the inner edge. It
        // has to end before the gold lines, which lie outside.
        canvas.Save();
        canvas.ClipPath(niche, antialias: true);
        canvas.Rays(540, light, 900, Palette.Candle.Fade(0.15), 18);
        using (var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 60,
            Color = Palette.Night.Fade(0.5),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 30)
        })
        {
            canvas.DrawPath(niche, paint);
        }

        canvas.Restore();
        // A thick and a thin line around the niche. Growing the area by 8 makes it 712 wide with a
        // radius of 356 from a top of 322, so the arch's centre stays at 678, as in the niche
        // itself (330 + 348), and the curves run parallel.
        foreach (var (grow, width) in new[] { (8f, 9f), (26f, 3f) })
        {
            using var line = Surfaces.Vertical(new SKRect(0, 330, 0, floor), Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            line.Style = SKPaintStyle.Stroke;
            line.StrokeWidth = width;
            canvas.DrawPath(Arch(new SKRect(area.Left - grow, area.Top - grow, area.Right + grow, area.Bottom)), line);
        }

        // Comes after the niche, to cover the bottom edge of its outline; the gold strip then
        // hides the seam.
        canvas.Round(new SKRect(0, floor, 1080, 1920), 0, Palette.Velvet, Palette.Plum, Palette.Night);
        canvas.Round(new SKRect(0, floor - 3, 1080, floor + 5), 0, Palette.GoldLight.Fade(0.8), Palette.GoldDeep.Fade(0.8));
        canvas.Glow(540, floor + 70, 560, Palette.Candle.Fade(0.42), 0.24f);
        Vignette(canvas);
    }

    /// <summary>The salon's niche, which ends in a half circle above.</summary>
    public static SKPath Niche(float floor) => Arch(NicheArea(floor));

    /// <summary>Quiet ground behind the board: no detail that could compete with the pieces.</summary>
    public static void Quiet(this SKCanvas canvas)
    {
        canvas.Round(Whole, 0, Palette.Mauve, Palette.Velvet, Palette.Plum);
        canvas.Glow(540, 330, 760, Palette.Candle.Fade(0.38), 0.7f);
        canvas.Glow(540, 1750, 620, Palette.Rose.Fade(0.22), 0.5f);
        Vignette(canvas);
    }

    /// <summary>Soft light beams from one point; turn them slowly behind rewards.</summary>
    public static void Rays(this SKCanvas canvas, float x, float y, float radius, SKColor color, int count, float turn = 0)
    {
        // Even entries are scaled to 0 and odd ones are beams, alternately at full strength and
        // 0.55. The extra entry makes the list end as it begins, so no seam shows where the sweep
        // closes. A count of 18 gives 37 colours 10 degrees apart, thus a beam every 20 degrees.
        var colors = new SKColor[count * 2 + 1];
        for (var i = 0; i < colors.Length; i++) colors[i] = color.Scaled(i % 2 == 0 ? 0 : i % 4 == 1 ? 1 : 0.55f);
        // Turn counts full revolutions, so 0.25 is 90 degrees. Without positions the colours are
        // spread evenly.
        using var beams = SKShader.CreateSweepGradient(new(x, y), colors, null, SKMatrix.CreateRotationDegrees(turn * 360, x, y));
        using var fade = SKShader.CreateRadialGradient(new(x, y), radius, [SKColors.White, SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp);
        // SrcIn keeps the colour of the beams and multiplies it by the alpha of the fade, so they
        // die out towards the radius. Plus then adds them to what is already there, which can only
        // brighten it.
        using var paint = new SKPaint { Shader = SKShader.CreateCompose(fade, beams, SKBlendMode.SrcIn), BlendMode = SKBlendMode.Plus };
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Four-pointed glints; positions come from the seed, so they stand still between frames.</summary>
    public static void Glints(this SKCanvas canvas, SKRect area, int count, int seed)
    {
        // Each glint takes four numbers in a fixed order: x, y, size, brightness. A larger count
        // keeps the earlier glints in place, but one more call inside the loop would move those
        // after it.
        var random = new Random(seed);
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < count; i++)
        {
            // The third power favours small glints: a random 0.5 gives 6 + 16 * 0.125 = 8, in a
            // range from 6 to 22.
            float x = area.Left + area.Width * random.NextSingle(), y = area.Top + area.Height * random.NextSingle(),
                r = 6 + 16 * MathF.Pow(random.NextSingle(), 3);
            paint.Color = Palette.GoldLight.Fade(0.35 + 0.6 * random.NextDouble());
            using var star = new SKPathBuilder();
            // Each side bends towards the centre, its control point, which makes the points thin.
            star.MoveTo(x, y - r);
            star.QuadTo(x, y, x + r, y);
            star.QuadTo(x, y, x, y + r);
            star.QuadTo(x, y, x - r, y);
            star.QuadTo(x, y, x, y - r);
            using var glint = star.Detach();
            canvas.DrawPath(glint, paint);
        }
    }

    /// <summary>Dims the screen behind a popup.</summary>
    public static void Dim(this SKCanvas canvas, double strength = 0.72) => canvas.Round(Whole, 0, Palette.Night.Fade(strength));

    /// <summary>Darkens the corners, so that the eye goes to the middle.</summary>
    public static void DarkCorners(this SKCanvas canvas, double strength)
    {
        // Clear up to 0.35 * 1180 = 413 from the centre, then darker up to the given strength.
        using var paint = Surfaces.Radial(540, 900, 1180,
            [Palette.Night.Fade(0), Palette.Night.Fade(0), Palette.Night.Fade(strength)], [0, 0.35f, 1]);
        canvas.DrawRect(Whole, paint);
    }

    /// <summary>Red light along the edges of the screen.</summary>
    public static void Alarm(this SKCanvas canvas)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 40,
            Color = Palette.Craft.Base,
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 28),
        };
        // The stroke is centred on the screen's edge, so its outer half falls outside and the blur
        // carries the rest inwards.
        canvas.DrawRect(Whole, paint);
    }

    /// <summary>Warm light around something that is lifted or ready.</summary>
    public static void Halo(this SKCanvas canvas, SKRect area, float radius)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = Palette.Gold.Fade(0.9),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 15),
        };
        // This is a filled shape, so draw it before the thing it surrounds. The radius grows with
        // the area to keep the corners parallel.
        canvas.DrawRoundRect(SKRect.Inflate(area, 5, 5), radius + 5, radius + 5, paint);
    }

    private static void Vignette(SKCanvas canvas)
    {
        // The middle stays clear up to 625. The farthest corners are about 1190 away, so they come
        // close to the full 0.62.
        using var paint = Surfaces.Radial(540, 860, 1250, [Palette.Night.Fade(0), Palette.Night.Fade(0), Palette.Night.Fade(0.62)],
            [0, 0.5f, 1]);
        canvas.DrawRect(Whole, paint);
    }

    /// <summary>
    /// Reaches 4 below the floor line, so that no gap can open between wall and floor.
    /// </summary>
    private static SKRect NicheArea(float floor) => new(192, 330, 888, floor + 4);

    private static SKPath Arch(SKRect area)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(area.Left, area.Bottom);
        // The sides stop half a width below the top, where the half circle begins: 330 + 348 = 678
        // for the niche. The area must be at least that tall, or the sides would run the wrong
        // way.
        path.LineTo(area.Left, area.Top + area.Width / 2);
        path.ArcTo(SKRect.Create(area.Left, area.Top, area.Width, area.Width), 180, 180, false);
        path.LineTo(area.Right, area.Bottom);
        path.Close();
        return path.Detach();
    }
}
