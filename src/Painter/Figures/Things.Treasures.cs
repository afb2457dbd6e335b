/*
 * Draws precious objects as stacks of filled shapes and lines on the easel, using sizes that are
 * mostly fractions of the given height, so that an object keeps its proportions at any scale.
 * Since y grows downwards, foot is the lowest line of an object and parts above it are subtracted
 * from it. Later shapes cover earlier ones, so the order of the calls decides what is in front.
 * Ring sets a Jewel on its band and Clock puts a Dial on its case. The methods keep no state of
 * their own; the side of the light, the accent and the lamps come from the easel.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Jewels, clocks and other precious things.</summary>
internal static partial class Things
{
    /// <summary>
    /// Five shards fan out from nearly the same foot. With |i - 2| as 0, 1 and 2 they are 1, 0.78
    /// and 0.56 of the height, so the middle one is the tallest.
    /// </summary>
    public static void Crystal(Easel e, float x, float foot, float height, SKColor own)
    {
        SKColor bright = e.Lit(own.Lift(0.35f)).Fade(0.94f), dark = e.Shaded(own).Fade(0.94f);
        for (var i = 0; i < 5; i++)
        {
            float lean = (i - 2) * 0.24f, tall = height * (1 - MathF.Abs(i - 2) * 0.22f), w = height * 0.1f;
            // At moves the origin to the foot of the shard, so the points inside are relative to
            // it and negative y is up. The factor 57 turns radians into degrees roughly: the
            // outermost lean of 0.48 becomes a turn of about 27.
            e.At(x + (i - 2) * w * 0.9f, foot, 1, () =>
            {
                // The two long facets share the middle line and the tip, and the one on the side
                // of the light gets the bright colour.
                e.Fill(Paths.Poly(-w, 0, -w * 1.1f, -tall * 0.76f, 0, -tall, 0, 0), e.Side < 0 ? bright : dark);
                e.Fill(Paths.Poly(w, 0, w * 1.1f, -tall * 0.72f, 0, -tall, 0, 0), e.Side > 0 ? bright : dark);
                e.Fill(
                    Paths.Poly(-w * 0.4f, 0, -w * 0.5f, -tall * 0.7f, 0, -tall, w * 0.24f, -tall * 0.66f, w * 0.2f, 0),
                    e.Seen(own.Lift(0.22f)).Fade(0.8f));
            }, turn: lean * 57);
        }
        e.Glow(x, foot - height * 0.5f, height * 1.1f, own.Lift(0.15f).Fade(0.42f));
        e.Sparkle(x + e.Side * height * 0.08f, foot - height * 0.86f, height * 0.13f);
    }

    /// <summary>A cut stone standing on its point.</summary>
    public static void Jewel(Easel e, float x, float foot, float height, SKColor? color = null)
    {
        // A colour from the caller wins over the accent of the picture, and the fixed one is used
        // only if both are null.
        var own = color ?? e.Accent ?? Hex(0xE2466C);
        float w = height * 0.62f, top = foot - height, girdle = top + height * 0.32f;
        // Four factors bound three facets. The middle one, i = 1, runs from -0.17 w to 0.17 w at
        // the top and from -0.36 w to 0.36 w at the girdle. Both rows of facets use edge, so they
        // meet there without a gap.
        float[] table = [-0.5f, -0.17f, 0.17f, 0.5f], edge = [-1, -0.36f, 0.36f, 1];
        for (var i = 0; i < 3; i++)
        {
            e.Fill(
                Paths.Poly(x + table[i] * w, top, x + table[i + 1] * w, top, x + edge[i + 1] * w, girdle, x + edge[i] * w, girdle),
                own.Lift(0.5f - 0.2f * ((i * e.Side + 3) % 3)));
            // The shades are read from left to right if the light is on the left and backwards
            // otherwise, so that 0.24 lands on the lit side and -0.3 on the far one.
            e.Fill(
                Paths.Poly(x + edge[i] * w, girdle, x + edge[i + 1] * w, girdle, x, foot),
                own.Lift(new[] { 0.24f, -0.06f, -0.3f }[e.Side < 0 ? i : 2 - i]));
        }
        // This lies over the middle lower facet, and its notched upper edge leaves a small
        // triangle of that facet visible below the girdle.
        e.Fill(Paths.Poly(x - w * 0.36f, girdle, x, girdle + height * 0.1f, x + w * 0.36f, girdle, x, foot), own.Lift(0.12f).Fade(0.7f));
        e.Line(Paths.Poly(x - w * 0.5f, top, x + w * 0.5f, top, x + w, girdle, x, foot, x - w, girdle), height * 0.012f, own.Lift(0.6f).Fade(0.8f));
        e.Glow(x, foot - height * 0.55f, height * 1.3f, own.Lift(0.2f).Fade(0.45f));
        e.Sparkle(x + e.Side * w * 0.55f, top + height * 0.12f, height * 0.3f);
    }

    public static void Ring(Easel e, float x, float foot, float height, SKColor? color = null)
    {
        float r = height * 0.36f, y = foot - r;
        e.Line(Paths.Oval(x, y, r, r), height * 0.085f, e.Shaded(Gold));
        e.Line(Paths.Oval(x - 1, y - 1, r, r), height * 0.045f, e.Lit(Gold));
        // The stone's point is at 1.9 r, or 0.684 of the height, which is within the thickness of
        // the band, and its top is at 0.984. It comes last to cover the gold. A null colour is
        // passed on, so Jewel chooses it.
        Jewel(e, x, y - r * 0.9f, height * 0.3f, color);
    }

    /// <summary>
    /// The colour only changes the middle stone of the band; the metal stays gold. w is half the
    /// width between the outer tips.
    /// </summary>
    public static void Crown(Easel e, float x, float foot, float height, SKColor? color = null)
    {
        float w = height * 0.72f, top = foot - height;
        e.Solid(
            Paths.Poly(
                x - w * 0.8f, foot, x - w, top + height * 0.3f, x - w * 0.45f, foot - height * 0.42f,
                x, top, x + w * 0.45f, foot - height * 0.42f, x + w, top + height * 0.3f, x + w * 0.8f, foot),
            Gold);
        // The band sags in the middle like the front of a hoop, so it reaches a tenth of the
        // height below foot.
        e.Solid(
            Paths.Smooth(
                x - w * 0.84f, foot - height * 0.2f, x, foot - height * 0.1f, x + w * 0.84f, foot - height * 0.2f,
                x + w * 0.8f, foot, x, foot + height * 0.1f, x - w * 0.8f, foot),
            Gold.Lift(0.1f));
        // One pass sets a ball on a tip and a stone in the band below. The outer tips are lower
        // than the middle one, hence the two heights.
        for (var i = -1; i <= 1; i++)
        {
            e.Fill(
                Paths.Oval(x + i * w * 0.98f, i == 0 ? top - height * 0.03f : top + height * 0.28f, height * 0.08f, height * 0.08f), Hex(0xFFF4E4));
            e.Fill(
                Paths.Oval(x + i * w * 0.5f, foot - height * 0.06f, height * 0.07f, height * 0.07f),
                i == 0 ? color ?? Hex(0xE2466C) : Hex(0x4E7EE6));
        }
        e.Sparkle(x - w * 0.5f, top + height * 0.4f, height * 0.3f);
        e.Glow(x, foot - height / 2, height * 1.2f, Warm.Fade(0.35f));
    }

    /// <summary>
    /// Everything is measured in r, and the upper shell ends at 3.1 r, or 0.93 of the height.
    /// </summary>
    public static void Pearl(Easel e, float x, float foot, float height)
    {
        float r = height * 0.3f;
        // The lower half of the shell lies flat, the upper one stands behind the pearl.
        e.Solid(
            Paths.Smooth(
                x - r * 2.1f, foot - r * 0.5f, x, foot - r * 0.1f, x + r * 2.1f, foot - r * 0.5f,
                x + r * 1.2f, foot, x, foot + r * 0.3f, x - r * 1.2f, foot),
            Hex(0xE8B0C0));
        e.Solid(
            Paths.Smooth(
                x - r * 2, foot - r * 0.6f, x - r * 1.8f, foot - r * 2, x - r * 0.8f, foot - r * 2.9f, x, foot - r * 3.1f,
                x + r * 0.8f, foot - r * 2.9f, x + r * 1.8f, foot - r * 2, x + r * 2, foot - r * 0.6f, x, foot - r * 0.2f),
            Hex(0xE8B0C0));
        // The ribs spread from 0.2 r apart at the hinge to 0.5 r apart at the rim. The outer ones
        // end lower, at 1.95 r instead of 2.7 r, to follow the round edge. The pearl is painted
        // after them and hides their lower ends.
        for (var i = -3; i <= 3; i++)
        {
            e.Line(
                Paths.Open(x + i * r * 0.2f, foot - r * 0.5f, x + i * r * 0.5f, foot - r * 2.7f + MathF.Abs(i) * r * 0.25f),
                r * 0.09f, e.Shaded(Hex(0xC87E9A)).Fade(0.6f));
        }
        e.Down(Paths.Oval(x, foot - r * 0.9f, r * 0.8f, r * 0.8f), SKColors.White, Hex(0xFFEDF2), Hex(0xC4A8D8));
        e.Sparkle(x - r * 0.3f, foot - r * 1.3f, r * 0.9f);
        e.Glow(x, foot - r, r * 4, Hex(0xFFE0EC).Fade(0.4f));
    }

    /// <summary>
    /// The legs come first because the frame has to cover their upper ends.
    /// </summary>
    public static void Mirror(Easel e, float x, float foot, float height)
    {
        float w = height * 0.27f, y = foot - height * 0.56f;
        e.Line(Paths.Open(x - w * 0.9f, foot, x - w * 0.5f, foot - height * 0.2f), height * 0.03f, e.Seen(Gold));
        e.Line(Paths.Open(x + w * 0.9f, foot, x + w * 0.5f, foot - height * 0.2f), height * 0.03f, e.Seen(Gold));
        e.Solid(Paths.Oval(x, y, w * 1.16f, height * 0.44f), Gold);
        var glass = Paths.Oval(x, y, w, height * 0.39f);
        // Down gets a copy of the path, because glass is needed again for the reflections.
        e.Down(new SKPath(glass), e.Light.Top.Lift(0.35f), e.Light.Low.Lift(0.4f), e.Light.Middle.Lift(0.2f));
        // The streaks begin outside the oval, at its left edge but below its middle, so they must
        // be kept within the glass.
        e.Within(glass, () =>
        {
            for (var i = 0; i < 3; i++)
            {
                e.Line(
                    Paths.Open(x - w + i * w * 0.34f, y + height * 0.2f, x + i * w * 0.34f, y - height * 0.3f),
                    w * (0.2f - i * 0.06f), SKColors.White.Fade(0.32f));
            }
        });
        e.Solid(Paths.Oval(x, y - height * 0.45f, height * 0.04f, height * 0.04f), e.Accent ?? Hex(0xE2466C));
        e.Sparkle(x + w * 0.5f, y - height * 0.2f, height * 0.1f);
    }

    /// <summary>A clock face; the hands always show ten past ten.</summary>
    public static void Dial(Easel e, float x, float y, float r)
    {
        e.Solid(Paths.Oval(x, y, r * 1.16f, r * 1.16f), Gold);
        e.Down(Paths.Oval(x, y, r, r), Hex(0xFFF8E2), Hex(0xFFE2A8));
        for (var i = 0; i < 12; i++)
        {
            // Using sin for x and -cos for y puts i = 0 at twelve o'clock and goes clockwise in
            // steps of 30 degrees, so i = 3 is at three o'clock. Every third mark is thicker.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 6);
            e.Line(
                Paths.Open(x + sin * r * 0.74f, y - cos * r * 0.74f, x + sin * r * 0.9f, y - cos * r * 0.9f),
                r * (i % 3 == 0 ? 0.08f : 0.045f), Hex(0x5A2442));
        }
        e.Line(Paths.Open(x, y, x - r * 0.42f, y - r * 0.26f), r * 0.1f, Hex(0x381542));
        e.Line(Paths.Open(x, y, x + r * 0.56f, y - r * 0.36f), r * 0.07f, Hex(0x381542));
        e.Fill(Paths.Oval(x, y, r * 0.09f, r * 0.09f), e.Seen(Gold));
        // The glow grows with the strength of the lamps and vanishes when that is zero.
        e.Glow(x, y, r * 2.1f, Warm.Fade(0.3f * e.Light.Lamps));
    }

    /// <summary>
    /// The hood starts at 0.68 of the height, a little below the top of the case at 0.7, so that no
    /// gap shows between them. The rod's thickness and the rounding of the boxes are fixed and
    /// don't grow with the clock.
    /// </summary>
    public static void Clock(Easel e, float x, float foot, float height)
    {
        float w = height * 0.17f;
        e.Solid(Paths.Box(x - w, foot - height * 0.7f, x + w, foot, 5), Wood);
        e.Down(Paths.Box(x - w * 0.56f, foot - height * 0.56f, x + w * 0.56f, foot - height * 0.14f, 4), Hex(0xFFDCA0), Hex(0x8A4A3E));
        e.Line(Paths.Open(x, foot - height * 0.56f, x + w * 0.2f, foot - height * 0.28f), 3, e.Seen(Gold));
        e.Fill(Paths.Oval(x + w * 0.2f, foot - height * 0.26f, w * 0.3f, w * 0.3f), e.Lit(Gold));
        e.Solid(
            Paths.Smooth(
                x - w * 1.35f, foot - height * 0.68f, x - w * 1.25f, foot - height * 0.9f, x, foot - height,
                x + w * 1.25f, foot - height * 0.9f, x + w * 1.35f, foot - height * 0.68f),
            Wood.Lift(0.06f));
        // Dial takes a centre, not a foot. Its gold rim is 1.16 times its radius, and 0.86 * 1.16
        // is almost 1, so the rim is just as wide as the case.
        Dial(e, x, foot - height * 0.82f, w * 0.86f);
    }

    public static void Gear(Easel e, float x, float foot, float height)
    {
        float r = height * 0.42f, y = foot - r;
        using var builder = new SKPathBuilder();
        for (var i = 0; i < 48; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 48f * MathF.Tau);
            // Two points outside and two inside make one tooth, so 48 points give 12 teeth.
            // Changing the count to something that four doesn't divide would break the pattern
            // where the outline closes.
            var away = i % 4 < 2 ? r : r * 0.84f;
            if (i == 0) builder.MoveTo(x + sin * away, y - cos * away); else builder.LineTo(x + sin * away, y - cos * away);
        }
        builder.Close();
        e.Solid(builder.Detach(), Gold);
        e.Line(Paths.Oval(x, y, r * 0.56f, r * 0.56f), r * 0.12f, e.Shaded(Gold));
        e.Fill(Paths.Oval(x, y, r * 0.2f, r * 0.2f), e.Shaded(Iron));
    }

    public static void Chest(Easel e, float x, float foot, float height)
    {
        float w = height * 0.82f;
        e.Solid(
            Paths.Smooth(
                x - w, foot - height * 0.58f, x - w * 0.96f, foot - height * 0.9f, x, foot - height * 1.02f,
                x + w * 0.96f, foot - height * 0.9f, x + w, foot - height * 0.58f),
            Wood.Lift(-0.14f));
        // The heap follows a sine: it peaks near i = 3 at about 0.7 of the height and sinks to
        // 0.42 at i = 10, below the rim of the box. Odd pieces are gold, and the even ones
        // alternate between red and blue.
        for (var i = 0; i < 15; i++)
        {
            e.Fill(
                Paths.Oval(x + (i - 7) * w * 0.125f, foot - height * (0.56f + 0.14f * MathF.Sin(i * 0.45f)), height * 0.08f, height * 0.075f),
                i % 4 == 0 ? Hex(0xE2466C) : i % 4 == 2 ? Hex(0x6DA6FA) : Hex(0xFFD070));
        }
        // The box must follow the treasure, since it hides whatever lies below its rim. The gold
        // bands then go over the box.
        e.Solid(Paths.Box(x - w, foot - height * 0.54f, x + w, foot, 5), Wood);
        foreach (var at in new[] { -0.86f, 0f, 0.86f })
            e.Solid(Paths.Box(x + at * w - height * 0.06f, foot - height * 0.56f, x + at * w + height * 0.06f, foot, 2), Gold);
        e.Glow(x, foot - height * 0.7f, height * 1.7f, Warm.Fade(0.5f));
        e.Sparkle(x + w * 0.3f, foot - height * 0.74f, height * 0.24f);
    }

    /// <summary>
    /// The outline starts at the lower tip and runs up the left side, through the notch at 0.24
    /// below the top, and down the right.
    /// </summary>
    public static void Heart(Easel e, float x, float foot, float height, SKColor own)
    {
        float w = height * 0.54f, top = foot - height;
        e.Solid(
            Paths.Smooth(
                x, foot, x - w * 0.8f, foot - height * 0.48f, x - w, top + height * 0.24f, x - w * 0.5f, top,
                x, top + height * 0.24f, x + w * 0.5f, top, x + w, top + height * 0.24f, x + w * 0.8f, foot - height * 0.48f),
            own);
        // This highlight stays on the left lobe wherever the light is.
        e.Line(
            Paths.Open(x - w * 0.7f, top + height * 0.34f, x - w * 0.62f, top + height * 0.2f, x - w * 0.42f, top + height * 0.14f),
            height * 0.06f, own.Lift(0.7f).Fade(0.8f));
        e.Glow(x, foot - height * 0.55f, height * 1.2f, own.Lift(0.2f).Fade(0.45f));
    }

    /// <summary>
    /// Here y is the bottom of the star and its centre is half the height above, so a caller can
    /// set it on top of something, as on a fir. Without a colour, the star and its glow have
    /// different defaults.
    /// </summary>
    public static void Star(Easel e, float x, float y, float height, SKColor? color = null)
    {
        e.Fill(Paths.Star(x, y - height / 2, height / 2, 5, 0.46f), (color ?? Hex(0xFFE08A)).Lift(0.25f));
        e.Glow(x, y - height / 2, height * 1.4f, (color ?? Warm).Fade(0.6f));
    }
}
