/*
 * Draws plants that frame a picture: growth along the bottom edge, single tufts, ferns and leaves,
 * and a bough from an upper corner. Undergrowth chooses one planting by its kind and leans on Fern
 * and the Plants helpers, while the other methods stand on their own. Positions are mirrored about
 * x = 540 by a side factor of 1 or -1, and the easel supplies light, accent colour and random
 * variation.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>What grows at the viewer's feet and hangs into the picture.</summary>
internal static partial class Frames
{
    /// <summary>What grows at the viewer's feet: flowers, ferns, bushes in bloom, poppies in high grass, or mushrooms on a log.</summary>
    private static void Undergrowth(Easel e, float full, int kind)
    {
        switch (kind)
        {
            case 0:
                // The tall flowers stay at least 90 from the middle, and the three short ones
                // opposite at least 380, which leaves the centre open.
                for (var i = 0; i < 9; i++) Plants.Flower(e, "any", 540 + full * e.Between(90, 530), 1935, e.Between(110, 300));
                for (var i = 0; i < 3; i++) Plants.Flower(e, "any", 540 - full * e.Between(380, 530), 1935, e.Between(90, 170));
                break;
            case 1:
                // The tallest fern, 330, stands at the outer edge; the last, 154 high, is 174 from
                // the middle.
                for (var i = 0; i < 5; i++) Fern(e, 540 + full * (510 - i * 84), 1945, 330 - i * 44);
                Fern(e, 540 - full * 490, 1945, 210);
                break;
            case 2:
                // The bushes step down towards the middle: the first is centred at 1810 with a
                // width value of 130, the fifth at 1930 with 82. The bloom colour hangs on the
                // seed, not on i, so the five match.
                for (var i = 0; i < 5; i++)
                {
                    e.Crown(
                        540 + full * (510 - i * 100), 1930 - (4 - i) * 30, 130 - i * 12, 92 - i * 9,
                        Hex(0x35584A), 0.8f,
                        e.Accent ?? Hex(new[] { 0xF28CA8u, 0xFFE8D8u, 0xB48AE0u }[e.Seed % 3]));
                }
                break;
            case 3:
                for (var i = 0; i < 34; i++)
                {
                    float x = 540 + full * e.Between(-100, 540), high = e.Between(110, 330), lean = e.Between(-40, 40);
                    e.Line(
                        Paths.Open(x, 1940, x + lean * 0.4f, 1940 - high * 0.6f, x + lean, 1940 - high),
                        5, e.Seen(Hex(0x6E8A4A)).Blend(e.Shaded(Hex(0x2E5A40)), e.Between(0, 0.8f)));
                    // One blade in four carries a poppy, nine of the 34. Its outline is built
                    // around the blade's tip at x + lean, 1940 - high, so both must use the same
                    // lean and high.
                    if (i % 4 == 0)
                    {
                        e.Solid(
                            Paths.Smooth(
                                x + lean - 26, 1930 - high, x + lean - 14, 1908 - high,
                                x + lean + 14, 1906 - high, x + lean + 27, 1930 - high, x + lean, 1946 - high),
                            e.Accent ?? Hex(0xE0483E));
                    }
                }
                break;
            default:
                // The log goes down first, because the mushrooms stand on it. It sinks towards the
                // middle, and their feet follow with 12 more per step.
                e.Turned(Paths.Tube(540 + full * 560, 1880, 70, 540 + full * 330, 1900, 62, 540 + full * 170, 1930, 50), Hex(0x6A4A44));
                for (var i = 0; i < 5; i++)
                    Plants.Mushroom(e, 540 + full * (500 - i * 76), 1850 + i * 12, 130 - i % 3 * 34, Hex(i % 2 == 0 ? 0xC8404Au : 0xE0A058u));
                break;
        }
    }

    /// <summary>Dry grass as it grows on sand.</summary>
    public static void Tussock(Easel e, float x, float foot, float height)
    {
        // Fifteen blades fan out; the outermost keep 0.58 of the height before the random factor.
        // Half the lean is used by 0.7 of tall and the rest over the last 0.16, so the tips bend
        // over.
        for (var i = -7; i <= 7; i++)
        {
            float lean = i / 7f * height * 0.7f + e.Between(-14, 14), tall = height * (1 - MathF.Abs(i) * 0.06f) * e.Between(0.8f, 1.1f);
            e.Line(
                Paths.Open(x + i * height * 0.03f, foot, x + lean * 0.5f, foot - tall * 0.7f, x + lean, foot - tall * 0.86f),
                height * 0.028f,
                e.Chance(0.4f) ? e.Lit(Hex(0xC8B070)) : e.Seen(Hex(0x8A8A50)).Blend(e.Shaded(Hex(0x5E6A48)), 0.4f));
        }
    }

    private static void Fern(Easel e, float x, float foot, float height)
    {
        var own = Hex(0x37604C);
        // Five fronds of thirteen leaflet pairs, with t running from 0.1 at the foot to about 0.94
        // at the tip. The sideways shift grows faster than t while the sine flattens the rise,
        // which makes the frond arch; leaflets shorten and thin out towards the tip.
        for (var frond = -2; frond <= 2; frond++)
            for (var t = 0.1f; t < 1; t += 0.07f)
            {
                float lean = frond * 0.34f, px = x + lean * height * t * (0.5f + t * 0.6f);
                float py = foot - height * MathF.Sin(t * 1.5f) * (1 - MathF.Abs(frond) * 0.14f);
                float length = height * 0.17f * (1 - t * 0.8f);
                e.Line(
                    Paths.Open(px - length, py + length * 0.5f, px, py, px + length, py + length * 0.5f),
                    7 * (1.2f - t),
                    (lean * e.Side > 0 ? e.Seen(own) : e.Shaded(own)).Blend(e.Lit(own), t * 0.3f));
            }
    }

    /// <summary>
    /// lean is a share of the height, not a distance: 0.2 with a height of 300 moves the tip 60
    /// sideways.
    /// </summary>
    private static void BroadLeaf(Easel e, float x, float foot, float height, float lean)
    {
        var own = Hex(0x2C6450);
        float tx = x + lean * height, ty = foot - height;
        e.Solid(
            Paths.Smooth(
                x, foot, x - height * 0.2f + lean * height * 0.3f, foot - height * 0.5f,
                tx, ty, x + height * 0.24f + lean * height * 0.4f, foot - height * 0.44f),
            own);
        e.Line(Paths.Open(x, foot, (x + tx) / 2 + 4, (foot + ty) / 2, tx, ty), 5, e.Lit(own));
    }

    /// <summary>A leafy bough that hangs into the sky from one upper corner.</summary>
    public static void Bough(Easel e, int side)
    {
        float x = 540 + side * 600;
        var own = Land.Leaf(e).Blend(Hex(0x24304A), 0.35f);
        e.Line(Paths.Open(x, 60, x - side * 170, 120, x - side * 330, 96), 17, e.Shaded(Hex(0x4A3038)));
        e.Line(Paths.Open(x - side * 120, 100, x - side * 220, 190, x - side * 270, 250), 9, e.Shaded(Hex(0x4A3038)));
        // Nine crowns hide the main branch, shrinking from 92 by 66 to 58 by 46 towards its end.
        // The one after the loop covers the tip of the hanging twig.
        for (var i = 0; i < 9; i++)
        {
            var t = i / 8f;
            e.Crown(
                x - side * (40 + t * 330) + e.Between(-20, 20),
                60 + e.Between(-40, 60) + MathF.Sin(t * 5) * 30, 92 - t * 34, 66 - t * 20, own, 0.85f);
        }
        e.Crown(x - side * 260, 236, 64, 46, own, 0.9f);
    }

    private static void RoseAt(Easel e, float x, float y, float r) => Plants.RoseHead(e, x, y, r, e.Accent ?? Hex(0xE2587C));
}
