/*
 * Paints sky, clouds, mist, tree crowns and the edge of the ground from gradients and random brush
 * marks in the colours of the light. Stars take two steps: Sky picks their places and keeps a
 * small picture of the sky before the heaped clouds, and Stars later paints those that the
 * finished picture leaves uncovered, so Sky has to run first. The choices come from the easel's
 * shared Random, so one draw more or less changes what is painted afterwards.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Sky, clouds, leaves and hills: what most places share.</summary>
internal sealed partial class Easel
{
    private readonly List<(SKPoint At, float Size, float Strength)> m_Stars = [];
    /// <summary>
    /// The sky at a quarter of its size, without heaped clouds; null until Sky has run. Dispose
    /// frees it.
    /// </summary>
    private SKBitmap? m_Sky;

    public void Sky(float stars, float clouds, float low = 0.9f)
    {
        // The five colours are spaced evenly, so giving Low twice keeps the last quarter, from
        // 1440 to 1920, in one flat colour.
        Down(Paths.Box(0, 0, WIDTH, HEIGHT), light.Top, light.Top.Blend(light.Middle, 0.55f), light.Middle, light.Low, light.Low);
        // Broad, slow sweeps of the brush: no sky is one smooth ramp.
        Scatter(Brushes.Kind.Puff, 60, _ =>
        {
            float y = Between(-60, Horizon), share = y / Horizon;
            return (
                Between(-80, 1160), y, Between(260, 560), Between(-0.3f, 0.3f),
                (Chance(0.5f) ? light.Middle : share < 0.5f ? light.Top : light.Low).Fade(0.16f));
        });
        Shine(light.At.X, light.At.Y, 900, light.Sun.Fade(0.42f));
        Shine(light.At.X, light.At.Y, 260 + light.Disc * 2, light.Sun.Fade(light.Lamps > 0.95f ? 0.3f : 0.5f));
        var streaks = new Dabs(Brushes.Kind.Stroke);        // thin high clouds
        for (var i = 0; i < 5 + clouds * 5; i++)
        {
            float x = Between(0, WIDTH), y = Between(60, Horizon * 0.7f), turn = Between(-0.12f, 0.12f) - 0.1f * Side;
            for (var j = 0; j < 7; j++)
            {
                streaks.Add(
                    Random, x + Between(-190, 190), y + Between(-22, 22), Between(150, 380), turn, light.Low.Blend(light.Sun, 0.4f).Fade(0.11f));
            }
        }
        streaks.Draw(canvas);
        if (light.Disc > 0) Disc();
        // Must stay before the clouds: what is painted later differs from this picture, and that
        // is how Stars knows a place is covered.
        using (var now = surface.Snapshot()) m_Sky = Small(now);
        for (var i = 0; i < stars * 300; i++)
        {
            // The power pulls stars upwards: a draw of 0.5 becomes about 0.41, so half of them lie
            // in the upper 41 percent of their range.
            float y = MathF.Pow(Random.NextSingle(), 1.3f) * Horizon * low, size = Chance(0.07f) ? Between(3, 5.5f) : Between(1, 2.4f);
            m_Stars.Add((new(Between(0, WIDTH), y), size, Between(0.45f, 1)));
        }
        var count = (int)(clouds * 6 + Between(0, 2));
        for (var i = 0; i < count; i++)
        {
            // Far clouds come first, so that near ones overlap them. With four clouds near runs
            // from 0.125 to 0.875, and the base height rises from 0.75 to 0.23 of the horizon.
            // With none, the division is not reached.
            var near = (i + 0.5f) / count;
            float y = Horizon * (0.84f - 0.7f * near) + Between(-40, 40), width = 90 + 200 * near * Between(0.6f, 1.2f);
            float x = i % 2 == 0 ? Between(-60, 400) : Between(680, 1140);
            // A cloud that would touch the sun or moon moves below it.
            if (MathF.Abs(x - light.At.X) < width + light.Disc && MathF.Abs(y - light.At.Y) < 90 + light.Disc)
                y = light.At.Y + light.Disc + 90 + Between(0, 40);
            Cloud(x, y, width, 0.8f);
        }
    }

    private void Disc()
    {
        var (x, y, r) = (light.At.X, light.At.Y, light.Disc);
        var moon = light.Lamps > 0.95f;
        Down(
            Paths.Oval(x, y, r, r),
            moon ? light.Sun.Blend(light.Low, 0.1f) : light.Sun.Blend(SKColors.White, 0.45f),
            moon ? light.Sun.Blend(light.Middle, 0.34f) : light.Sun.Blend(light.Low, 0.55f));
        if (!moon) return;
        var seas = light.Sun.Blend(light.Middle, 0.55f);
        // Needs an oval of its own, because Down has disposed the first one.
        Within(Paths.Oval(x, y, r, r), () =>
        {
            // Offsets and sizes are shares of the radius: for r = 100 the first spot lies 34 left
            // and 30 up and reaches 51. Screen, the default mode of Shine, could only lighten the
            // disc.
            foreach (var (dx, dy, size) in new[]
            {
                (-0.34f, -0.3f, 0.34f), (0.02f, -0.42f, 0.2f), (0.36f, -0.1f, 0.3f),
                (0.1f, 0.24f, 0.24f), (-0.3f, 0.34f, 0.2f), (0.5f, 0.42f, 0.16f), (-0.62f, 0.06f, 0.14f),
            })
                Shine(x + dx * r, y + dy * r, r * size * 1.5f, seas.Fade(0.5f), SKBlendMode.SrcOver);
        });
    }

    /// <summary>
    /// Shrinks a picture to 270 by 480. Stars and Settle divide coordinates by 4 to find a pixel in
    /// it, so the scale must match theirs. The caller owns the bitmap.
    /// </summary>
    private static SKBitmap Small(SKImage picture, SKSamplingOptions? sampling = null)
    {
        var small = new SKBitmap(new SKImageInfo((int)WIDTH / 4, (int)HEIGHT / 4, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var onto = new SKCanvas(small);
        onto.DrawImage(
            picture, new SKRect(0, 0, small.Width, small.Height), sampling ?? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small;
    }

    /// <summary>Stars, wherever the finished picture still shows bare sky.</summary>
    public void Stars(SKImage under)
    {
        if (m_Sky == null || m_Stars.Count == 0) return;
        using var now = Small(under);
        foreach (var (at, size, strength) in m_Stars)
        {
            int x = Math.Clamp((int)at.X / 4, 0, now.Width - 1), y = Math.Clamp((int)at.Y / 4, 0, now.Height - 1);
            SKColor a = m_Sky.GetPixel(x, y), b = now.GetPixel(x, y);
            // The differences of the channels are added: 8 in each makes 24 and the star stays, 9
            // in each makes 27 and it is left out.
            if (Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) > 26) continue;
            Shine(at.X, at.Y, size * 2.6f, SKColors.White.Blend(light.Sun, 0.4f).Fade(strength));
        }
    }

    /// <summary>One heaped cloud with a flat foot, bright on the side of the light.</summary>
    public void Cloud(float x, float y, float width, float cover)
    {
        // y is the height of the foot, and width the reach to each side, so the cloud is about
        // twice as wide. cover scales the opacity.
        SKColor bright = light.Low.Blend(light.Sun, 0.7f).Blend(SKColors.White, 0.12f);
        SKColor middle = light.Low.Blend(light.Middle, 0.45f), dark = light.Middle.Blend(light.Shade, 0.2f);
        var puffs = new Dabs(Brushes.Kind.Puff);
        var heaps = 5 + Random.Next(4);
        var heads = Enumerable.Range(0, heaps).Select(i =>
        {
            // Five heaps give -0.8, -0.4, 0, 0.4 and 0.8. The factor for the radius falls from
            // 1.05 in the middle to 0.65 at 0.8, which makes the ends low.
            var across = (i + 0.5f) / heaps * 2 - 1;
            return (
                X: x + across * width * 0.92f + Between(-0.08f, 0.08f) * width, R: width * Between(0.17f, 0.34f) * (1.05f - 0.62f * across * across));
        }).OrderByDescending(head => head.R).ToArray();
        foreach (var (hx, r) in heads)
        {
            var hy = y - r * 0.72f;
            for (var i = 0; i < 26; i++)
            {
                var (sin, cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
                float away = MathF.Sqrt(Random.NextSingle()) * 0.92f, dx = cos * away, dy = sin * away;
                // Makes the flat foot: the heap's middle is 0.72 r above y and its marks are
                // centred at most 0.66 r below that, so none is centred under y.
                if (dy > 0.66f) continue;
                // 0 is dark, 0.5 middle and 1 bright. A mark 0.6 towards the light and 0.6 up gets
                // 0.46 + 0.20 + 0.30 = 0.96 before the random part.
                var toLight = Math.Clamp(0.46f + dx * Side * 0.34f - dy * 0.5f + Between(-0.1f, 0.1f), 0, 1);
                puffs.Add(
                    Random, hx + dx * r, hy + dy * r, r * Between(0.62f, 0.95f), Between(0, 6),
                    (toLight < 0.5f ? dark.Blend(middle, toLight * 2) : middle.Blend(bright, toLight * 2 - 1)).Fade(cover * 0.8f));
            }
        }
        for (var i = 0; i < 9; i++)
        {
            puffs.Add(
                Random, x + Between(-0.85f, 0.85f) * width, y + Between(-0.02f, 0.05f) * width,
                width * Between(0.2f, 0.36f), Between(0, 6), dark.Blend(light.Haze, 0.4f).Fade(cover * 0.34f));
        }
        puffs.Draw(canvas);
    }

    /// <summary>Mist lying over the ground, between two layers of land.</summary>
    public void Mist(float y, float height, float strength, SKColor? color = null)
    {
        // Two gradients meet at full strength on y. With a height of 100 they fade out at y - 100
        // and y + 35.
        var haze = color ?? light.Haze.Blend(light.Sun, 0.12f);
        Down(Paths.Box(0, y - height, WIDTH, y), haze.Fade(0), haze.Fade(strength));
        Down(Paths.Box(0, y, WIDTH, y + height * 0.35f), haze.Fade(strength), haze.Fade(0));
        Scatter(Brushes.Kind.Puff, 16, _ => (
            Between(-80, 1160), y + Between(-0.35f, 0.2f) * height, Between(180, 420), Between(0, 6), haze.Fade(strength * 0.22f)));
    }

    /// <summary>Leaves heaped into a round crown, lit from one side.</summary>
    public void Crown(float x, float y, float rx, float ry, SKColor own, float leaf = 1, SKColor? blossom = null)
    {
        // These wait for their Draw at the end, while Scatter paints the coat at once, so the
        // leaves end up over it.
        var leaves = new Dabs(Brushes.Kind.Leaves);
        var size = MathF.Min(rx, ry) * 0.62f * leaf;
        // Depends on shape and leaf size, not on the size of the crown: a round one gets 39 marks
        // with leaf 1 and 156 with leaf 0.5.
        var count = (int)Math.Clamp(rx * ry / (size * size) * 15, 26, 420);
        SKColor dark = Shaded(own).Lift(-0.12f * (1 - Depth)), middle = Seen(own), bright = Lit(own.Lift(0.12f));
        // A soft dark coat first, so that no light falls through the middle.
        Scatter(Brushes.Kind.Puff, 14, _ =>
        {
            var (sin, cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
            var away = MathF.Sqrt(Random.NextSingle()) * 0.62f;
            return (x + cos * away * rx, y + sin * away * ry, MathF.Min(rx, ry) * 1.15f, Between(0, 6), dark.Blend(middle, 0.5f - sin * away * 0.5f));
        });
        for (var i = 0; i < count; i++)
        {
            // Runs from 0 to almost 1. Early leaves are larger, darker and may reach the rim;
            // later ones are smaller, brighter and further in, so light lies over shadow.
            var late = i / (float)count;
            var (sin, cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
            var away = MathF.Sqrt(Random.NextSingle()) * (1 - late * 0.12f);
            var toLight = (cos * away * Side * 0.55f - sin * away * 0.8f) * 0.5f + 0.5f + Between(-0.16f, 0.16f) - (1 - late) * 0.3f;
            var color = toLight < 0.5f ? dark.Blend(middle, toLight * 2) : middle.Blend(bright, toLight * 2 - 1);
            // Only the last 30 percent can become blossom, so that few leaves are painted over it.
            if (blossom is { } petal && late > 0.7f && Chance(0.5f)) color = Seen(petal).Blend(bright, 0.25f);
            leaves.Add(Random, x + cos * away * rx, y + sin * away * ry, size * Between(0.6f, 1.15f) * (1.15f - late * 0.45f), Between(0, 6), color);
        }
        leaves.Draw(canvas);
    }

    /// <summary>Grass, pebbles, drifts or reeds along a line, so that nothing stands on a bare edge.</summary>
    public void Hem(float x, float y, float width, float size = 1)
    {
        // Snow replaces grass, stone, sand and rock; cloud, sea and water keep their own case even
        // when it is snowy.
        switch (Snowy && Soil is not (Soil.Cloud or Soil.Sea or Soil.Water) ? Soil.Snow : Soil)
        {
            case Soil.Grass:
                Scatter(Brushes.Kind.Grass, (int)MathF.Ceiling(width / 14), _ =>
                {
                    float at = Between(-0.5f, 0.5f), tall = Between(34, 74) * size;
                    return (
                        x + at * width, y - tall * 0.32f + Between(0, 12) * size, tall, Between(-0.2f, 0.2f),
                        Seen(Hex(0x4F7A3E)).Blend(Chance(0.4f) ? Lit(Hex(0x8FA84C)) : Shaded(Hex(0x2E5A40)), Between(0.2f, 0.9f)));
                });
                break;
            case Soil.Snow or Soil.Cloud:
                Scatter(Brushes.Kind.Puff, (int)MathF.Ceiling(width / 22), _ => (
                    x + Between(-0.52f, 0.52f) * width, y + Between(0, 16) * size, Between(44, 96) * size,
                    Between(0, 6), (Chance(0.5f) ? Lit(Hex(0xF4F3FF)) : Seen(Hex(0xD8DCF4))).Fade(0.9f)));
                break;
            case Soil.Water: break;
            default:
                // One stone for every 38 pixels begun, so a width of 100 gives three. Solid shades
                // each one by its own bounds.
                for (var i = 0; i < width / 38; i++)
                {
                    float at = x + Between(-0.52f, 0.52f) * width, r = Between(7, 22) * size;
                    Solid(
                        Paths.Smooth(at - r, y + r * 0.5f, at - r * 0.6f, y - r * 0.5f, at + r * 0.2f, y - r * 0.7f, at + r, y + r * 0.3f),
                        Earth.Blend(Hex(0x8E8196), 0.5f));
                }
                break;
        }
    }

    /// <summary>The colour of the ground.</summary>
    public SKColor Earth => Snowy ? Hex(0xE9ECFA) : Soil switch
    {
        Soil.Grass => Hex(0x5E8A4A),
        Soil.Stone => Hex(0xA08C98),
        Soil.Sand => Hex(0xE8BE86),
        Soil.Snow => Hex(0xE9ECFA),
        Soil.Sea => Hex(0xD8CFA0),
        Soil.Cloud => Hex(0xF6E8F0),
        Soil.Water => Hex(0x4A7896),
        _ => Hex(0x7C6A86),
    };

    /// <summary>Land with a rough upper edge, from one side of the picture to the other.</summary>
    /// <param name="salt">Makes each ridge of a picture different.</param>
    public SKPath Ridge(float y, float height, float hills, int salt, float rough = 0.5f, int octaves = 5) =>
        Below(x => RidgeAt(x, y, height, hills, salt, rough, octaves), 12);

    /// <summary>Returns the height of the upper edge of a <see cref="Ridge"/> at x.</summary>
    public float RidgeAt(float x, float y, float height, float hills, int salt, float rough = 0.5f, int octaves = 5) =>
        y - height * (0.5f + 0.5f * Noise.Rough(x / WIDTH * hills, seed * 31 + salt, octaves, rough));
}
