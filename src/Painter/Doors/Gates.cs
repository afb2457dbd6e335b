/*
 * Paints four entrances that are walked through, drawing on the Easel passed in and returning
 * nothing. Coordinates put x = 0 at the middle of the opening and y = 0 at the ground, with
 * negative y going up. Shapes are laid from back to front, so the order of the calls decides what
 * hides what. The optional color replaces a default that differs from method to method, and what
 * it tints differs too. No mutable state is held here, so whatever varies comes from the easel or
 * the colour.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Entrances to walk through: arches, gates and a bridge.</summary>
internal static partial class Buildings
{
    private static void Arch(Easel e, SKColor? color)
    {
        var own = color ?? Stone.Lift(0.1f);
        using (var wall = Paths.Box(-270, -560, 270, 6, 4))
        {
            // Solid gets a copy because wall is needed again by Courses and is disposed by the
            // using block.
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 34, 0.3f);
        }
        // Each pair is a band's height and half its width; the band runs from y - 20 to y + 8. The
        // first one covers -580 to -552 and so hides the wall's top edge at -560.
        foreach (var (y, half) in new[] { (-560f, 300f), (-586f, 316f), (-440f, 286f) })
            e.Solid(Paths.Box(-half, y - 20, half, y + 8, 4), own.Lift(0.12f));
        for (var side = -1; side <= 1; side += 2)
        {
            foreach (var x in new[] { 172f, 240f })
            {
                // The sign is applied to the centre only, so the left edge stays smaller than the
                // right one on both sides: -172 gives -193 to -151.
                e.Turned(Paths.Box(side * x - 21, -434, side * x + 21, -20, 3), own.Lift(0.14f));
                e.Solid(Paths.Box(side * x - 29, -446, side * x + 29, -420, 4), own.Lift(0.2f));
                e.Solid(Paths.Box(side * x - 30, -26, side * x + 30, 8, 4), own.Lift(0.1f));
            }
            Things.Lantern(e, side * 206, -228, 76);
        }
        // Comparing the remainder with 0 works for negative i as well, where -1 % 2 is -1. The
        // null leaves the colour to Jewel.
        for (var i = -2; i <= 2; i++) Things.Jewel(e, i * 84, -478, i == 0 ? 66 : 42, i % 2 == 0 ? null : Hex(0x6DA6FA));
        e.Solid(Paths.Smooth(-130, -606, -90, -660, 0, -690, 90, -660, 130, -606), own.Lift(0.08f));
        Ivy(e, -262, -20, 52, 420);
        Doorway.Open(e, 176, 350, steps: 4);
    }

    private static void Gate(Easel e, SKColor? color)
    {
        var iron = color ?? Hex(0x4A3658);
        // A bright garden path behind the bars.
        e.Shine(0, -200, 330, Hex(0xFFD08A).Fade(0.9f));
        for (var side = -1; side <= 1; side += 2)
        {
            using var pillar = Paths.Box(side * 196 - 56, -460, side * 196 + 56, 10, 4);
            e.Turned(new SKPath(pillar), Stone);
            Doorway.Courses(e, pillar, Stone, 36, 0.4f);
            e.Solid(Paths.Box(side * 196 - 74, -486, side * 196 + 74, -452, 5), Stone.Lift(0.15f));
            e.Solid(Paths.Oval(side * 196, -528, 44, 44), Gold);
            Things.Lantern(e, side * 196, -236, 100);
            Ivy(e, side * 244, 0, 44, 420);
            // The leaf hangs at 138, just inside the pillar's inner edge at 196 - 56 = 140.
            var swing = side * 138f;
            for (var i = 0; i < 6; i++)
            {
                // Bars step 17 towards the middle, from 138 to 53, which leaves 106 open between
                // the two leaves. Their tops climb from -330 to about -419; 5f keeps the division
                // from being cut to whole numbers.
                float x = swing - side * i * 17, top = -330 - 90 * MathF.Sin(i / 5f * 1.4f);
                e.Line(Paths.Open(x, 10 - i * 2, x, top), 7, e.Seen(iron));
                e.Fill(Paths.Poly(x - 7, top, x, top - 26, x + 7, top), e.Lit(Gold));
            }
            foreach (var y in new[] { -40f, -230f, -310f }) e.Line(Paths.Open(swing, y, swing - side * 90, y + 4), 7, e.Seen(iron));
            e.Line(Paths.Oval(swing - side * 44, -135, 34, 44), 5, e.Lit(Gold));
        }
        e.Line(Paths.Open(-150, -452, -100, -560, 0, -604, 100, -560, 150, -452), 13, e.Seen(iron));
        e.Line(Paths.Open(-150, -420, -88, -516, 0, -556, 88, -516, 150, -420), 7, e.Seen(iron));
        for (var i = -3; i <= 3; i++) e.Line(Paths.Oval(i * 36, -560 + i * i * 7, 13, 13), 4, e.Lit(Gold));
        Things.Jewel(e, 0, -596, 74);
        Doorway.Steps(e, 0, 0, 300, 3);
        Things.Jewel(e, 0, -70, 74);
        e.Solid(Paths.Smooth(-30, 0, -20, -40, -34, -68, 34, -68, 20, -40, 30, 0), Stone.Lift(0.2f));
        e.Glow(0, -140, 420, Hex(0xFFB060).Fade(0.55f));
    }

    private static void MoonGate(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xF0E0D8);
        using (var wall = Paths.Smooth(-400, 10, -400, -300, -260, -330, -190, -460, 0, -540, 190, -460, 260, -330, 400, -300, 400, 10))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 30, 0.12f);
        }
        // The coping repeats the top points of the wall, 6 to 12 higher, so a change to one
        // outline must be made to the other.
        e.Line(
            Paths.Open(-404, -306, -262, -338, -192, -470, 0, -552, 192, -470, 262, -338, 404, -306),
            24, e.Snowy ? e.Lit(Hex(0xF4F5FF)) : e.Seen(Hex(0x5A4A78)));
        // With the same centre as the hole, radius 210 against 182 leaves a rim 28 wide.
        e.Solid(Paths.Oval(0, -232, 210, 210), Stone.Lift(0.2f));
        var hole = Paths.Oval(0, -232, 182, 182);
        e.Down(new SKPath(hole), Hex(0xF2A860), Hex(0xFFDC9A), Hex(0xFFF4D4));
        e.Within(hole, () =>
        {
            e.Depth = 0.4f;
            for (var i = 0; i < 5; i++) e.Crown(-170 + i * 85, -96 - i % 2 * 20, 70, 60, Hex(0x5E8A58), 0.9f, e.Accent ?? Hex(0xF2A0BC));
            Plants.Tree(e, 86, -60, 300, e.Accent ?? Hex(0xF2A0BC));
            e.Depth = 0.1f;
            e.Fill(Paths.Poly(-60, -40, -20, -110, 20, -110, 60, -40), e.Lit(Hex(0xFFE6C0)));
        });
        Things.Jewel(e, 0, -104, 76);
        Doorway.Steps(e, 0, -52, 190, 4);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 300, -130, 92);
        Ivy(e, -360, -10, 56, 330);
        e.Glow(0, -210, 420, Hex(0xFFB468).Fade(0.5f));
    }

    /// <summary>How far from its door the side arches of a bridge are.</summary>
    public const float BRIDGE_ARCH = 330;

    private static void Bridge(Easel e, SKColor? color)
    {
        var own = color ?? Stone;
        using (var deck = Paths.Smooth(
            -620, -160, -420, -250, -200, -340, 0, -372, 200, -340, 420, -250,
            620, -160, 620, 20, 400, 20, 300, 10, -300, 10, -400, 20, -620, 20))
        {
            e.Solid(new SKPath(deck), own);
            Doorway.Courses(e, deck, own, 30, 0.4f);
        }
        for (var side = -1; side <= 1; side += 2)       // two more arches, with the water shining through
        {
            var x = side * BRIDGE_ARCH;
            e.Solid(Paths.Arch(x, 12, 190, 178), own.Lift(0.14f));
            var hole = Paths.Arch(x, 16, 150, 154);
            e.Down(new SKPath(hole), e.Light.Low.Blend(e.Light.Haze, 0.4f), e.Light.Haze, e.Light.Middle);
            e.Within(hole, () =>
            {
                for (var i = 0; i < 14; i++)
                    e.Line(Paths.Open(x + e.Between(-80, 40), -60 + i * 6, x + e.Between(-10, 80), -60 + i * 6), 3, e.Light.Sun.Fade(0.4f));
            });
        }
        // These points are the deck's top edge raised by 12.
        e.Line(Paths.Open(-620, -172, -420, -262, -200, -352, 0, -384, 200, -352, 420, -262, 620, -172), 24, e.Lit(own));
        for (var i = -5; i <= 5; i++)
        {
            // The parabola follows the deck's hump: the middle post stands at -392 and the
            // outermost, at x = 440, at about -260.
            float x = i * 88, y = -392 + x * x * 0.00068f;
            e.Solid(Paths.Box(x - 11, y - 50, x + 11, y + 6, 3), own.Lift(0.1f));
            if (i % 2 == 0) Things.Lantern(e, x, y - 48, 80);
        }
        e.Line(Paths.Open(-600, -226, -400, -322, -200, -408, 0, -440, 200, -408, 400, -322, 600, -226), 11, e.Lit(own.Lift(0.1f)));
        Doorway.Open(e, 210, 268, 0, color ?? e.Accent ?? Hex(0x6A3A66), own.Lift(0.14f), 3);
        Ivy(e, -300, -100, 60, 160);
    }
}
