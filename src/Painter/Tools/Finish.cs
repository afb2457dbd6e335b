/*
 * Gives a smooth picture the look of paint. Strokes divides it into cells of 4 by 4 pixels, for
 * which Flow finds a stroke direction and an amount of detail; Layer uses both to lay three sizes
 * of stroke, and a mask made from the detail then brings back part of the drawing. Varnish works
 * on what the surface holds and adds glow, shadow colour, dark corners, stronger colour and grain,
 * in that order. The cell arrays share one layout, row by row and CW wide.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>
/// Turns smooth colour into brush work: covers the whole picture with strokes, large ones first, and small ones only where there is detail. The
/// strokes follow the edges of things or, where there are none, a slow drift.
/// </summary>
internal static class Finish
{
    /// <summary>
    /// There are 270 by 480 cells. Step divides both sides exactly, so each cell covers 16 whole
    /// pixels.
    /// </summary>
    private const int W = (int)Easel.WIDTH, H = (int)Easel.HEIGHT, Step = 4, CW = W / Step, CH = H / Step;

    public static void Strokes(SKCanvas canvas, SKImage under, int seed)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(W, H, SKColorType.Rgba8888, SKAlphaType.Premul));
        under.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        var pixels = bitmap.GetPixelSpan();
        var (angles, detail) = Flow(pixels, seed);
        var random = new Random(seed);
        // One averaged pixel per cell, so that fine detail does not speckle the strokes.
        using var soft = new SKBitmap(new SKImageInfo(CW, CH, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var calm = new SKCanvas(soft))
            calm.DrawImage(under, new SKRect(0, 0, CW, CH), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        var mean = soft.GetPixelSpan();

        // Large strokes must come first, or they would cover the small ones. The ranges overlap to
        // mix the sizes: detail of 0.02 gets only large strokes, 0.1 all three, 0.3 only small
        // ones, and above 0.5 there are none.
        Layer(canvas, mean, angles, detail, random, gap: 20, size: 74, least: 0, most: 0.13f, cover: 0.82f, broken: 0.045f);
        Layer(canvas, mean, angles, detail, random, gap: 10, size: 36, least: 0.03f, most: 0.24f, cover: 0.82f, broken: 0.04f);
        Layer(canvas, mean, angles, detail, random, gap: 5, size: 17, least: 0.075f, most: 0.5f, cover: 0.8f, broken: 0.03f);

        // Where things are small, the drawing itself shows through the strokes.
        using var mask = new SKBitmap(new SKImageInfo(CW, CH, SKColorType.Rgba8888, SKAlphaType.Premul));
        var cells = new uint[CW * CH];
        for (var i = 0; i < cells.Length; i++)
        {
            // Detail up to 0.05 gives 0, 0.1 gives 89, and from about 0.164 it stays at 204, so
            // the drawing never fully replaces what lies below.
            var share = (uint)(Math.Clamp((detail[i] - 0.05f) * 7, 0, 0.8f) * 255);
            // White, premultiplied by its alpha: the four bytes are equal, so their order does not
            // matter.
            cells[i] = share << 24 | share << 16 | share << 8 | share;
        }
        System.Runtime.InteropServices.MemoryMarshal.AsBytes(cells.AsSpan()).CopyTo(mask.GetPixelSpan());
        using var shape = SKImage.FromBitmap(mask);
        // The layer starts empty, so SrcIn keeps the drawing only where the mask is. Straight on
        // the canvas it would go by the alpha of the strokes.
        canvas.SaveLayer();
        canvas.DrawImage(shape, new SKRect(0, 0, W, H), new SKSamplingOptions(SKFilterMode.Linear));
        using var inside = new SKPaint { BlendMode = SKBlendMode.SrcIn };
        canvas.DrawImage(under, 0, 0, SKSamplingOptions.Default, inside);
        canvas.Restore();
    }

    /// <summary>Paints strokes of one size, where the amount of detail suits them.</summary>
    /// <param name="pixels">The colours, small and without detail.</param>
    /// <param name="cover">The opacity of the strokes.</param>
    /// <param name="broken">How much the colours of neighbouring strokes differ.</param>
    private static void Layer(
        SKCanvas canvas, ReadOnlySpan<byte> pixels, float[] angles, float[] detail, Random random,
        int gap, float size, float least, float most, float cover, float broken)
    {
        var dabs = new Dabs(Brushes.Kind.Stroke);
        var order = new List<(int X, int Y)>();
        // Starts before the edge and ends beyond it to cover the borders. Each point strays by up
        // to half a gap, for gap 5 by -2 to 2.
        for (var y = -gap / 2; y < H + gap; y += gap)
            for (var x = -gap / 2; x < W + gap; x += gap)
                order.Add((x + random.Next(-gap / 2, gap / 2 + 1), y + random.Next(-gap / 2, gap / 2 + 1)));
        // Shuffles the points, because strokes laid row by row would overlap like roof tiles.
        for (var i = order.Count - 1; i > 0; i--)
        {
            var other = random.Next(i + 1);
            (order[i], order[other]) = (order[other], order[i]);
        }
        foreach (var (px, py) in order)
        {
            // Only the lookup is clamped; the stroke may lie outside the picture. For x = 9 and y
            // = 10 the cell is 2 * 270 + 2 = 542.
            int x = Math.Clamp(px, 0, W - 1), y = Math.Clamp(py, 0, H - 1), cell = y / Step * CW + x / Step;
            if (detail[cell] < least || detail[cell] > most) continue;
            var at = cell * 4;
            var lift = (random.NextSingle() * 2 - 1) * broken;
            float warm = (random.NextSingle() * 2 - 1) * broken * 0.6f;
            // With lift 0.045 and no warmth, 100 becomes 105.31, cut to 105. The clamp keeps the
            // cast within a byte.
            byte Channel(byte value, float change) => (byte)Math.Clamp(value * (1 + lift + change) + lift * 18, 0, 255);
            var color = new SKColor(Channel(pixels[at], warm), Channel(pixels[at + 1], 0), Channel(pixels[at + 2], -warm), (byte)(cover * 255));
            dabs.Add(random, px, py, size * (0.8f + 0.5f * random.NextSingle()), angles[cell] + (random.NextSingle() - 0.5f) * 0.35f, color);
        }
        dabs.Draw(canvas);
    }

    /// <summary>Returns the direction of strokes and the amount of detail for each small square of the picture.</summary>
    private static (float[] Angles, float[] Detail) Flow(ReadOnlySpan<byte> pixels, int seed)
    {
        var grey = new float[CW * CH];
        var spread = new float[CW * CH];
        for (var cy = 0; cy < CH; cy++)
            for (var cx = 0; cx < CW; cx++)
            {
                float sum = 0, low = 1, high = 0;
                for (var y = 0; y < Step; y++)
                    for (var x = 0; x < Step; x++)
                    {
                        var at = ((cy * Step + y) * W + cx * Step + x) * 4;
                        var value = (pixels[at] * 0.35f + pixels[at + 1] * 0.5f + pixels[at + 2] * 0.15f) / 255f;
                        sum += value;
                        (low, high) = (MathF.Min(low, value), MathF.Max(high, value));
                    }
                grey[cy * CW + cx] = sum / (Step * Step);
                spread[cy * CW + cx] = high - low;
            }
        float[] xx = new float[CW * CH], xy = new float[CW * CH], yy = new float[CW * CH];
        for (var y = 1; y < CH - 1; y++)
            for (var x = 1; x < CW - 1; x++)
            {
                var i = y * CW + x;
                // Products can be averaged where slopes cannot: on the two sides of a thin line
                // the slopes are opposite and would cancel out, but their squares add up.
                float dx = grey[i + 1] - grey[i - 1], dy = grey[i + CW] - grey[i - CW];
                (xx[i], xy[i], yy[i]) = (dx * dx, dx * dy, dy * dy);
                // An edge exactly between two cells shows in the spread of neither, so the slope
                // counts too.
                spread[i] = MathF.Max(spread[i], MathF.Sqrt(dx * dx + dy * dy));
            }
        foreach (var field in new[] { xx, xy, yy }) Blur(field, 3);
        Blur(spread, 2);
        var angles = new float[CW * CH];
        for (var y = 0; y < CH; y++)
            for (var x = 0; x < CW; x++)
            {
                var i = y * CW + x;
                // The drift, as the double angle, so that it can be mixed with the direction of edges.
                var drift = Noise.At(x * 0.012f, y * 0.016f, seed) * 0.9f;
                var (sin, cos) = MathF.SinCos(drift * 2);
                const float quiet = 0.00006f;
                // Turns the slope into the direction along the edge: an upright edge has only xx,
                // and atan2(0, -xx) / 2 is a quarter turn; a level one gives 0. quiet is so small
                // that the drift decides only where grey changes by less than about 0.008.
                angles[i] = MathF.Atan2(-2 * xy[i] + sin * quiet, yy[i] - xx[i] + cos * quiet) / 2;
            }
        return (angles, spread);
    }

    /// <summary>
    /// Replaces each value with the mean of 2 * radius + 1 cells in both directions, repeating the
    /// edge cells beyond the border. field must hold CW * CH values.
    /// </summary>
    private static void Blur(float[] field, int radius)
    {
        var copy = new float[field.Length];
        for (var pass = 0; pass < 2; pass++)
        {
            // Rows go into copy, then columns back into field, so the result ends in the caller's
            // array.
            var (from, to) = pass == 0 ? (field, copy) : (copy, field);
            int width = pass == 0 ? CW : CH, height = pass == 0 ? CH : CW, along = pass == 0 ? 1 : CW, across = pass == 0 ? CW : 1;
            for (var row = 0; row < height; row++)
            {
                float sum = 0;
                var start = row * across;
                for (var i = -radius; i <= radius; i++) sum += from[start + Math.Clamp(i, 0, width - 1) * along];
                for (var i = 0; i < width; i++)
                {
                    to[start + i * along] = sum / (radius * 2 + 1);
                    // Moves the window on without a new sum. With radius 2 at i = 0, cell 3 comes
                    // in and cell 0, counted three times, goes out once.
                    sum += from[start + Math.Min(width - 1, i + radius + 1) * along] - from[start + Math.Max(0, i - radius) * along];
                }
            }
        }
    }

    /// <summary>Soft light around bright things, plum in the shadows, dark corners and the grain of the canvas.</summary>
    public static void Varnish(SKCanvas canvas, SKSurface surface, Light light, int seed)
    {
        // canvas has to paint on surface, because the second snapshot below must contain the glow
        // and the corners.
        using (var whole = surface.Snapshot())
        {
            using var small = SKSurface.Create(new SKImageInfo(W / 8, H / 8));
            // Keeps only bright parts: red of 0.8 becomes 0.48, and red under 0.48 becomes 0. At
            // an eighth of the size, a blur of 5 acts like 40.
            using (var bright = new SKPaint
            {
                ColorFilter = SKColorFilter.CreateColorMatrix(
                [
                    1.5f, 0, 0, 0, -0.72f,
                    0, 1.5f, 0, 0, -0.74f,
                    0, 0, 1.5f, 0, -0.78f,
                    0, 0, 0, 1, 0,
                ]),
                ImageFilter = SKImageFilter.CreateBlur(5, 5),
            })
            {
                small.Canvas.DrawImage(
                    whole, new SKRect(0, 0, W / 8, H / 8), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), bright);
            }
            using var bloom = small.Snapshot();
            using var screen = new SKPaint { BlendMode = SKBlendMode.Screen, Color = SKColors.White.Fade(0.55f) };
            canvas.DrawImage(bloom, new SKRect(0, 0, W, H), new SKSamplingOptions(SKCubicResampler.Mitchell), screen);
        }
        // Lighten takes the higher value of each channel, so black becomes this plum and bright
        // colours stay.
        using (var plum = new SKPaint { BlendMode = SKBlendMode.Lighten, Color = Hex(0x1E0E2C) }) canvas.DrawRect(0, 0, W, H, plum);
        // Multiplying by white changes nothing, so the darkening starts about 659 pixels from the
        // middle, beyond the middle of the left and right edges.
        using (var corners = new SKPaint
        {
            BlendMode = SKBlendMode.Multiply,
            Shader = SKShader.CreateRadialGradient(
                new(W / 2f, H * 0.5f), H * 0.66f,
                [SKColors.White, SKColors.White, light.Shade.Blend(SKColors.White, 0.42f - light.Lamps * 0.1f)],
                [0, 0.52f, 1], SKShaderTileMode.Clamp),
        }) canvas.DrawRect(0, 0, W, H, corners);
        // A little more colour and depth, as varnish gives to dry paint.
        const float more = 1.16f, r = 0.21f * (1 - more), g = 0.72f * (1 - more), b = 0.07f * (1 - more), deep = 1.06f, down = -0.022f;
        // The colours are read from a copy, and Src replaces the canvas with the result. The
        // weights of a row add up to 1 before deep, so red and green of a grey go from 0.5 to
        // 0.508 and from 0.2 to 0.19. Blue is lowered less.
        using (var dry = surface.Snapshot())
        using (var wet = new SKPaint
        {
            BlendMode = SKBlendMode.Src,
            ColorFilter = SKColorFilter.CreateColorMatrix(
            [
                (r + more) * deep, g * deep, b * deep, 0, down,
                r * deep, (g + more) * deep, b * deep, 0, down,
                r * deep, g * deep, (b + more) * deep, 0, down * 0.4f,
                0, 0, 0, 1, 0,
            ]),
        })
            canvas.DrawImage(dry, 0, 0, SKSamplingOptions.Default, wet);
        using var grain = new SKPaint { BlendMode = SKBlendMode.SoftLight, Shader = Canvas(seed), Color = SKColors.White.Fade(0.5f) };
        canvas.DrawRect(0, 0, W, H, grain);
    }

    private static SKShader Canvas(int seed)
    {
        // Has to be a multiple of 4 and 8, the periods of the weave, or seams would show between
        // tiles.
        const int size = 256;
        using var weave = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var random = new Random(seed);
        var pixels = weave.GetPixelSpan();
        for (var i = 0; i < size * size; i++)
        {
            int x = i % size, y = i / size;
            // The wave is 0, 13, 0, -13 and changes sign every four rows. With the noise, values
            // stay between about 98 and 158, around the grey that soft light hardly changes.
            var value = (byte)(128 + 13 * MathF.Sin(x * MathF.Tau / 4) * (y % 8 < 4 ? 1 : -1) + random.Next(-17, 18));
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (value, value, value, 255);
        }
        using var image = SKImage.FromBitmap(weave);
        return image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
    }
}
