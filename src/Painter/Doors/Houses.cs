/*
 * Paints five buildings on an Easel, from a cottage to a playhouse, in units where y = 0 is the
 * ground and negative y is up. The methods settle their colours, lay down the walls, then add
 * windows, trim and lights over them. Where Doorway.Open falls in that order matters, since Temple
 * and Theatre paint columns or curtains after it while the other three call it last. Smoke serves
 * only House. A null color falls back to a default, in some places by way of the easel's accent.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Houses for people, goods, plants, gods and plays.</summary>
internal static partial class Buildings
{
    private static void House(Easel e, SKColor? color)
    {
        var own = color ?? Plaster;
        // Snow wins over the accent here, because the ?? belongs to the last branch of the
        // conditional.
        var roof = e.Snowy ? Hex(0xE9ECFC) : e.Accent ?? Hex(0x9A4458);
        // The chimney goes first so that the gable roof, painted later, can cover its foot at
        // -380.
        e.Solid(Paths.Box(118, -560, 168, -380, 3), Stone.Lift(-0.1f));
        e.Solid(Paths.Box(108, -572, 178, -552, 3), Stone);
        Smoke(e, 143, -580);
        using (var wall = Paths.Poly(-220, 6, -214, -290, 0, -500, 214, -290, 220, 6))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 30, 0.12f);
        }
        foreach (var (ax, ay, bx, by) in new[]
        {
            (-216f, -280f, 216f, -280f), (-214f, 0f, -208f, -284f), (214f, 0f, 208f, -284f),
            (-110f, -282f, -60f, -430f), (110f, -282f, 60f, -430f),
        })
            e.Line(Paths.Open(ax, ay, bx, by), 17, e.Seen(Wood));
        Doorway.Gable(e, 0, -272, 286, 266, roof, 0.14f);
        Town.Window(e, 0, -312, 64, 84, true);
        for (var side = -1; side <= 1; side += 2)
        {
            Town.Window(e, side * 148, -110, 62, 84, true);
            e.Solid(Paths.Box(side * 148 - 52, -106, side * 148 + 52, -84, 3), Wood);
            e.Crown(side * 148, -112, 54, 20, Hex(0x4C7E4A), 1, e.Accent ?? Hex(0xF28CA8));
            Things.Lantern(e, side * 86, -168, 52);
        }
        Ivy(e, e.Side * -196, 0, 46, 380);
        Doorway.Open(e, 104, 184);
    }

    /// <summary>Smoke from a chimney.</summary>
    private static void Smoke(Easel e, float x, float y)
    {
        // The sideways drift grows with the square of i, so the plume bends over, away from
        // e.Side. Puff 0 sits at the chimney with 40 as its third value; puff 15 is 285 higher,
        // about 158 to the side, at 220, and its fade is down from 0.4 to 0.025.
        e.Scatter(Brushes.Kind.Puff, 16, i => (
            x + i * i * 0.7f * -e.Side + e.Between(-8, 8), y - i * 19, 40 + i * 12,
            e.Between(0, 6), e.Light.Low.Blend(e.Light.Middle, 0.4f).Fade(0.4f * (1 - i / 16f))));
    }

    private static void Shop(Easel e, SKColor? color)
    {
        var own = color ?? e.Accent ?? Hex(0x2E6A5E);
        using (var wall = Paths.Box(-240, -610, 240, 6))
        {
            e.Solid(new SKPath(wall), Plaster.Blend(Hex(0xD98A78), 0.5f));
            Doorway.Courses(e, wall, Plaster, 24, 0.2f);
        }
        e.Solid(Paths.Poly(-276, -600, -170, -770, 170, -770, 276, -600), e.Snowy ? Hex(0xEEF0FC) : Hex(0x6A3A66));
        e.Solid(Paths.Box(-258, -616, 258, -592, 4), Stone.Lift(0.2f));
        foreach (var x in new[] { -90f, 90f })
        {
            e.Solid(Paths.Poly(x - 44, -640, x - 44, -716, x, -756, x + 44, -716, x + 44, -640), Plaster);
            Town.Window(e, x, -646, 44, 62, true);
        }
        foreach (var x in new[] { -150f, 0f, 150f })
        {
            Town.Window(e, x, -408, 66, 122, true, 0);
            for (var side = -1; side <= 1; side += 2) e.Solid(Paths.Box(x + side * 53 - 13, -526, x + side * 53 + 13, -404, 2), own);
            e.Crown(x, -400, 52, 18, Hex(0x4C7E4A), 1, Hex(0xF28CA8));
        }
        e.Solid(Paths.Box(-246, -372, 246, -310, 4), own.Lift(-0.2f));
        Things.Jewel(e, 0, -318, 46);
        for (var side = -1; side <= 1; side += 2) e.Line(Paths.Open(side * 50, -341, side * 210, -341), 4, e.Lit(Gold));
        for (var i = 0; i < 10; i++)
        {
            // Ten scallops at a pitch of 51.6 span 516, from -258 to 258. Each is 52 wide, so
            // neighbours overlap slightly and no gap shows; changing the count means changing the
            // pitch.
            float x = -258 + i * 51.6f;
            e.Solid(
                Paths.Smooth(x + 8, -312, x + 46, -312, x + 52, -250, x + 26, -222, x, -250),
                i % 2 == 0 ? e.Accent ?? Hex(0xC8364E) : Hex(0xFFF0DC));
        }
        for (var side = -1; side <= 1; side += 2)
        {
            e.Solid(Paths.Box(side * 158 - 82, -216, side * 158 + 82, 4, 4), own);
            e.Down(Paths.Box(side * 158 - 64, -204, side * 158 + 64, -66, 4), Hex(0xFFF0C0), Hex(0xFFBE6A));
            // The array is indexed by i, so the loop may not run past its three colours. The
            // jewels sit 40 apart around the middle of the pane.
            for (var i = 0; i < 3; i++) Things.Jewel(e, side * 158 - 40 + i * 40, -70, 36, new[] { Hex(0xE2466C), Hex(0x3FAE7F), Hex(0x4E7EE6) }[i]);
            e.Line(Paths.Open(side * 158, -204, side * 158, -66), 4, e.Shaded(own));
            e.Glow(side * 158, -130, 170, Hex(0xFFAE5C).Fade(0.4f));
            Things.Lantern(e, side * 262, -216, 78);
        }
        Doorway.Open(e, 104, 196, -1, own.Lift(0.06f), own);
    }

    private static void Greenhouse(Easel e, SKColor? color)
    {
        var frame = color ?? Hex(0xF2EAD8);
        using var builder = new SKPathBuilder();
        builder.MoveTo(-262, 0);
        builder.LineTo(-262, -240);
        builder.CubicTo(-256, -430, -130, -560, 0, -586);
        builder.CubicTo(130, -560, 256, -430, 262, -240);
        builder.LineTo(262, 0);
        builder.Close();
        // Detach hands the finished path over from the builder, and both are disposed at the end
        // of the method; the painting calls get copies.
        using var glass = builder.Detach();
        e.Down(
            new SKPath(glass), Hex(0xFFF2C8).Blend(e.Light.Low, 0.35f),
            Hex(0xFFD08A).Blend(e.Light.Low, 0.3f), Hex(0xE8A868).Blend(e.Seen(Hex(0x5E8A5A)), 0.4f));
        e.Within(new SKPath(glass), () =>
        {
            // The remainder steps the bushes through -60, -120 and -180; even ones pass an accent
            // colour and odd ones null.
            for (var i = 0; i < 9; i++)
                e.Crown(-240 + i * 60, -60 - i % 3 * 60, 66, 90, Hex(0x3E7E54), 0.8f, i % 2 == 0 ? e.Accent ?? Hex(0xF28CA8) : null);
            Plants.Palm(e, -130, 0, 430);
            Plants.Palm(e, 140, 0, 380);
            e.Shine(0, -260, 330, Hex(0xFFE0A0).Fade(0.55f));
            for (var i = 0; i < 3; i++) e.Line(Paths.Open(-230 + i * 50, -180, -110 + i * 60, -500), 26 - i * 7, SKColors.White.Fade(0.2f));
        });
        foreach (var x in new[] { -1f, -0.62f, -0.28f, 0.28f, 0.62f, 1f })
        {
            e.Line(Paths.Open(x * 262, 0, x * 262, -240), 7, e.Seen(frame));
            // Each rib is the same curve scaled by x, so all of them meet at the ridge, (0, -586).
            // The factor 0 is left out, which keeps the middle clear for the door.
            e.Line(Paths.Open(x * 262, -240, x * 244, -350, x * 196, -450, x * 110, -536, 0, -586), 7, e.Seen(frame));
        }
        // The half widths must match the curve of the glass at those heights, or the bars would
        // stop short or stick out.
        foreach (var (y, half) in new[] { (-120f, 262f), (-240f, 262f), (-390f, 226f), (-500f, 148f) })
            e.Line(Paths.Open(-half, y, 0, y - 8, half, y), 6, e.Lit(frame));
        e.Solid(Paths.Box(-274, -40, 274, 8, 3), Hex(0xC48A78));
        Doorway.Dome(e, 0, -582, 40, 70, Gold, onion: true);
        // The floor of 0.4 keeps a glow when Lamps is low: the strength does not drop below 0.16.
        e.Glow(0, -260, 520, Hex(0xFFB870).Fade(0.4f * MathF.Max(0.4f, e.Light.Lamps)));
        Doorway.Open(e, 124, 222, 0, e.Accent ?? Hex(0x2E7A5E), frame);
    }

    private static void Temple(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xEEDCD2);
        e.Solid(Paths.Box(-250, -400, 250, 4), own.Lift(-0.3f));
        e.Down(Paths.Box(-230, -380, 230, 0), Hex(0x6A3650), Hex(0xC8784E));
        Doorway.Open(e, 130, 280, 0, color, own, 1);
        for (var i = 0; i < 6; i++)
        {
            var x = (i - 2.5f) * 96;
            if (MathF.Abs(x) < 60) x *= 2f;
            // Six slots lie 96 apart from -240 to 240, but the middle two are skipped so the door
            // stays in view; columns stand at -240, -144, 144 and 240.
            if (i is 2 or 3) continue;
            e.Turned(Paths.Poly(x - 27, 0, x - 22, -390, x + 22, -390, x + 27, 0), own);
            for (var j = -2; j <= 2; j++) e.Line(Paths.Open(x + j * 9, -8, x + j * 8, -382), 2, e.Shaded(own).Fade(0.4f));
            e.Solid(Paths.Box(x - 34, -404, x + 34, -382, 4), own.Lift(0.1f));
            e.Solid(Paths.Box(x - 34, -16, x + 34, 6, 4), own.Lift(0.05f));
        }
        e.Solid(Paths.Box(-292, -452, 292, -400, 4), own);
        e.Solid(Paths.Poly(-312, -450, 0, -590, 312, -450), own.Lift(0.06f));
        e.Solid(Paths.Poly(-226, -462, 0, -562, 226, -462), (color ?? e.Accent ?? Hex(0x8E2A52)).Lift(-0.1f));
        Things.Jewel(e, 0, -468, 66);
        for (var i = -6; i <= 6; i++) e.Fill(Paths.Oval(i * 43, -426, 7, 7), e.Lit(Gold));
        foreach (var (x, y) in new[] { (-312f, -450f), (0f, -592f), (312f, -450f) }) e.Solid(Paths.Oval(x, y - 10, 17, 20), Gold);
        Doorway.Steps(e, 0, 6, 620, 4);
    }

    private static void Theatre(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Hex(0xA82440);
        e.Solid(Paths.Box(-280, -470, 280, 6), Plaster);
        e.Down(Paths.Arch(0, 0, 330, 400), Hex(0x7A2A3A), Hex(0xE89050), Hex(0xFFE6A8));
        Doorway.Open(e, 120, 210, 0, red.Lift(-0.2f), Gold, 1);
        e.Within(Paths.Arch(0, 4, 330, 400), () =>
        {
            for (var side = -1; side <= 1; side += 2)
                for (var i = 0; i < 6; i++)
                {
                    // Each fold runs from the top to a waist and down to the floor. The innermost
                    // starts at 10, swings out to 112 and comes back to 94, which opens the
                    // curtain in the middle; the outermost goes 160, 167, 169.
                    float top = side * (10 + i * 30), waist = side * (112 + i * 11), low = side * (94 + i * 15);
                    e.Turned(
                        Paths.Tube(top, -410, 19, (top + waist) / 2 + side * 12, -250, 15, waist, -140, 9, low, 10, 15),
                        red.Lift(i % 2 * 0.08f - 0.04f));
                }
            // The swags come after the folds to hide their upper ends; at 60 wide and 52 apart
            // they overlap by 8.
            for (var i = 0; i < 7; i++)
            {
                e.Solid(
                    Paths.Smooth(-180 + i * 52, -412, -120 + i * 52, -412, -124 + i * 52, -346, -150 + i * 52, -322, -176 + i * 52, -346),
                    red.Lift(0.08f));
            }
        });
        // This slightly larger arch goes over the line where the curtains were cut off.
        e.Line(Paths.Arch(0, 4, 340, 408), 17, e.Lit(Gold));
        for (var side = -1; side <= 1; side += 2)
            foreach (var x in new[] { 204f, 258f })
            {
                e.Turned(Paths.Box(side * x - 20, -440, side * x + 20, 0, 3), Stone.Lift(0.22f));
                e.Solid(Paths.Box(side * x - 28, -458, side * x + 28, -430, 4), Gold);
            }
        e.Solid(Paths.Box(-306, -524, 306, -456, 5), Stone.Lift(0.15f));
        for (var i = -7; i <= 7; i++)
        {
            e.Fill(Paths.Oval(i * 40, -490, 10, 10), Hex(0xFFF2C0));
            e.Glow(i * 40, -490, 44, Hex(0xFFB860).Fade(0.6f));
        }
        e.Solid(Paths.Poly(-318, -522, 0, -666, 318, -522), Stone.Lift(0.2f));
        e.Solid(Paths.Poly(-232, -534, 0, -638, 232, -534), red);
        Things.Jewel(e, 0, -542, 70, Hex(0xFFD070));
        Doorway.Steps(e, 0, 4, 480, 4);
    }
}
