/*
 * Paints the foreground of a still-water picture straight onto the easel. Bank lays lily pads,
 * lets the seed choose one centrepiece (boat, landing, floating lights or swans), then closes the
 * side away from e.Side with boulders, or with reeds and sometimes a bough. Later shapes cover
 * earlier ones, so the order of the calls is part of the picture. Heights count down from
 * e.Foot.Y, and a local near value makes things larger as they approach the viewer.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The near bank of still water, and what is on it.</summary>
internal static partial class Frames
{
    /// <summary>The near bank of still water: reeds on one side, lilies, and a boat that waits.</summary>
    public static void Bank(Easel e, string place)
    {
        Near(e);
        var full = -e.Side;
        for (var i = 0; i < 9; i++)         // lily pads, larger as they come nearer
        {
            // near runs from 0.25 to about 0.92, so the pad radius r grows from 33.5 to 69.5. The
            // i % 3 term spreads the pads over three columns, 120, 270 and 420 from the middle,
            // before the random shift.
            float near = 0.25f + i / 12f, x = 540 + full * (120 + i % 3 * 150) + e.Between(-50, 50);
            float y = e.Foot.Y + 180 + near * 640, r = 20 + near * 54;
            // These places get no pads. The test stands after x is computed, so e.Between has
            // already been called once; moving it ahead of the loop would change the number of
            // those calls.
            if (place is "sea" or "harbour" or "ice" or "cave") break;
            e.Fill(Paths.Oval(x, y + r * 0.1f, r * 1.1f, r * 0.34f), e.Light.Shade.Fade(0.35f));
            e.Solid(
                Paths.Smooth(
                    x - r, y, x - r * 0.5f, y - r * 0.28f, x + r * 0.5f, y - r * 0.28f, x + r, y,
                    x + r * 0.2f, y + r * 0.06f, x + r * 0.4f, y + r * 0.3f, x - r * 0.5f, y + r * 0.28f),
                Hex(0x5E9A68));
            // Pads 0, 3 and 6 go on to bear a flower, and these are the ones in the innermost
            // column.
            if (i % 3 != 0) continue;
            // Five petals fan out from the pad: the middle one rises 0.62 r and the outermost 0.38
            // r.
            for (var j = -2; j <= 2; j++)
            {
                e.Solid(
                    Paths.Smooth(
                        x, y - r * 0.05f, x + j * r * 0.2f - r * 0.1f, y - r * 0.4f,
                        x + j * r * 0.3f, y - r * (0.62f - MathF.Abs(j) * 0.12f), x + j * r * 0.2f + r * 0.1f, y - r * 0.36f),
                    e.Accent ?? Hex(0xF7B6CC));
            }
        }
        // If an animal or a boat is on this water, nothing else is added.
        if (e.Taken.Share(new SKRect(100, e.Foot.Y + 90, 980, e.Foot.Y + 600)) > 0) return;
        // Bough below needs an even seed, so with a non-negative seed it can join the rowboat or
        // the lights, but not the landing or the swans.
        switch (e.Seed % 4)
        {
            case 0: Rowboat(e, 540 + e.Side * 210, e.Foot.Y + 560, 210); break;
            case 1: Landing(e, 540 + e.Side * 40, e.Foot.Y + 470); break;
            case 2:         // lights that somebody has set on the water
                for (var i = 0; i < 9; i++)
                {
                    float near = i / 9f;
                    // The lights run from the door's foot towards 540 + e.Side * 190, stepping
                    // left and right of that line in turn. For i = 3, near is 1/3 and the light
                    // stands about 83 to the right of it.
                    float x = e.Foot.X + (540 + e.Side * 190 - e.Foot.X) * near + (i % 2 * 2 - 1) * (40 + near * 130);
                    // Squaring near crowds the far lights and spreads the near ones: the drop is
                    // 120 at i = 0 and about 610 at i = 8.
                    float y = e.Foot.Y + 120 + near * near * 620;
                    Floating(e, x, y, 22 + near * 46, i);
                }
                break;
            default:
                Figure.All["swan"].Draw(e, 540 + e.Side * 190, e.Foot.Y + 520, 210, e.Side > 0, null, "");
                Figure.All["swan"].Draw(e, 540 + e.Side * 20, e.Foot.Y + 440, 150, e.Side < 0, null, e.Chance(0.5f) ? "rise" : "");
                // Ripples for the two swans: x and y repeat the swans' offsets, two units lower,
                // so a swan that moves needs its entry here changed too. Four lines widen from 0.8
                // w to 1.4 w while their opacity falls from 0.5 to 0.2.
                foreach (var (x, y, w) in new[] { (190f, 522f, 170f), (20f, 442f, 120f) })
                    for (var i = 0; i < 4; i++)
                    {
                        e.Line(
                            Paths.Open(
                                540 + e.Side * x - w * (0.8f + i * 0.2f), e.Foot.Y + y + i * 9,
                                540 + e.Side * x, e.Foot.Y + y + 5 + i * 11,
                                540 + e.Side * x + w * (0.8f + i * 0.2f), e.Foot.Y + y + i * 9),
                            3, e.Light.Low.Blend(SKColors.White, 0.3f).Fade(0.5f - i * 0.1f));
                    }
                break;
        }
        // Rocks replace the reeds here, and the return also rules out the bough. "city" is in this
        // list but not in the one above, so it has both lily pads and boulders.
        if (place is "harbour" or "sea" or "ice" or "cave" or "city")
        {
            for (var i = 0; i < 3; i++) Besides.Boulder(e, 540 + full * (520 - i * 110), 1960, 180 - i * 44, Hex(0x5C4A6A));
            return;
        }
        for (var i = 0; i < 22; i++) Plants.Reed(e, 540 + full * e.Between(330, 560), 1940, e.Between(230, 620));
        if (e.Seed % 2 == 0) Bough(e, (int)full);
    }

    /// <summary>The end of a jetty, with a lamp.</summary>
    private static void Landing(Easel e, float x, float y)
    {
        var plank = Hex(0x9A6E58);
        for (float i = 0, py = y; py < 1930; i++)
        {
            float near = (py - y) / (1930 - y), half = 90 + near * 150, high = 17 + near * 34, px = x + e.Side * near * near * 120;
            // The dark underside reaches below the plank's face, which ends at 0.86 high. The next
            // plank begins at 1.0 high, so a thin dark joint stays visible between them, about 2.4
            // deep at the far end.
            e.Fill(Paths.Box(px - half, py + high * 0.3f, px + half, py + high * 1.2f, 3), e.Shaded(plank.Lift(-0.3f)));
            e.Fill(
                Paths.Box(px - half, py, px + half, py + high * 0.86f, 3),
                e.Seen(plank.Lift(e.Between(-0.08f, 0.08f))).Blend(e.Lit(plank), 0.45f - near * 0.3f));
            // Every sixth plank gets a pair of posts, drawn before the next plank so that the
            // nearer planks cut across their inner sides.
            if ((int)i % 6 == 0)
            {
                foreach (var side in new[] { -1, 1 })
                {
                    e.Turned(
                        Paths.Box(px + side * half - high * 0.3f, py - high * 2, px + side * half + high * 0.3f, py + high * 2, 3),
                        plank.Lift(-0.25f));
                }
            }
            py += high;
        }
        Things.StreetLamp(e, x + e.Side * 96, y + 30, 430);
    }

    /// <summary>
    /// Draws one light with its base at y. The reflection goes down first and the glow last, over
    /// the finished body; without an accent, nth cycles through three colours and must not be
    /// negative.
    /// </summary>
    private static void Floating(Easel e, float x, float y, float r, int nth)
    {
        var own = e.Accent ?? Hex(new[] { 0xF7A070u, 0xFFC668u, 0xF28CA8u }[nth % 3]);
        e.Shine(x, y + r * 0.5f, r * 2.4f, own.Fade(0.5f), flat: 0.4f);
        e.Down(Paths.Box(x - r * 0.7f, y - r * 1.5f, x + r * 0.7f, y, r * 0.16f), own.Lift(0.3f), own.Lift(0.65f), own);
        e.Fill(
            Paths.Smooth(x - r, y - r * 0.1f, x, y, x + r, y - r * 0.1f, x + r * 0.7f, y + r * 0.2f, x - r * 0.7f, y + r * 0.2f),
            e.Shaded(Hex(0x8A5A42)));
        e.Glow(x, y - r * 0.7f, r * 3.4f, Hex(0xFFB060).Fade(0.5f));
    }

    /// <summary>A rowing boat with a lantern at its bow, and its own reflection.</summary>
    public static void Rowboat(Easel e, float x, float line, float half)
    {
        var wood = e.Accent ?? Hex(0xA8484E);
        e.Fill(
            Paths.Smooth(
                x - half * 0.9f, line, x, line - 6, x + half * 0.9f, line,
                x + half * 0.5f, line + half * 0.34f, x - half * 0.5f, line + half * 0.34f),
            e.Light.Shade.Fade(0.45f));
        e.Solid(
            Paths.Smooth(
                x - half, line - half * 0.36f, x - half * 0.5f, line - half * 0.26f, x + half * 0.5f, line - half * 0.26f,
                x + half, line - half * 0.4f, x + half * 0.76f, line + 4, x, line + half * 0.06f, x - half * 0.76f, line + 4),
            wood);
        e.Fill(
            Paths.Smooth(
                x - half * 0.9f, line - half * 0.34f, x, line - half * 0.28f, x + half * 0.9f, line - half * 0.37f,
                x + half * 0.4f, line - half * 0.2f, x - half * 0.4f, line - half * 0.2f),
            e.Shaded(wood.Lift(-0.3f)));
        e.Line(
            Paths.Open(x - half, line - half * 0.36f, x, line - half * 0.22f, x + half, line - half * 0.4f), half * 0.05f, e.Lit(wood.Lift(0.3f)));
        // The pole stands at the end towards e.Side and rises to 0.86 half above the water; the
        // lantern is placed at 0.5 half. For half = 210 that is about 181 and 105.
        e.Line(
            Paths.Open(x + e.Side * half * 0.84f, line - half * 0.36f, x + e.Side * half * 0.9f, line - half * 0.86f),
            half * 0.04f, e.Seen(Hex(0x6E4236)));
        Things.Lantern(e, x + e.Side * half * 0.9f, line - half * 0.5f, half * 0.5f);
    }
}
