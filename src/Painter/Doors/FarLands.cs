/*
 * Paints the pagoda, the pyramid and the palace, which the table of entrances refers to by name.
 * All three work from back to front around a threshold at the origin, with negative y upwards, and
 * put the door on last so that nothing covers it. Towers, domes, windows and lanterns come from
 * the shared helpers; only the torch is painted here.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Entrances of far lands.</summary>
internal static partial class Buildings
{
    private static void Pagoda(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Hex(0xB83A40);
        SKColor roof = e.Snowy ? Hex(0xEDF0FC) : Hex(0x4A4A78);
        // From the top storey down, so that each roof covers the foot of the storey above. Storeys
        // are 178 apart and a roof rises 216 above its own foot, which leaves an overlap of 38.
        // Half the width shrinks from 172 at the ground to 82 at the top.
        for (var floor = 3; floor >= 0; floor--)
        {
            float foot = -floor * 178, half = 172 - floor * 30, head = foot - 150;
            e.Solid(Paths.Box(-half, head, half, foot + 6), Plaster);
            for (var i = -2; i <= 2; i++) e.Turned(Paths.Box(i * half * 0.48f - 8, head, i * half * 0.48f + 8, foot + 4), red);
            // The ground floor has no windows because the door goes there.
            if (floor > 0) for (var i = -1; i <= 1; i++) Town.Window(e, i * half * 0.48f, foot - 30, half * 0.3f, 62, true, -1);
            e.Solid(
                Paths.Smooth(
                    -half * 1.74f, head - 12, -half * 1.3f, head - 16, -half * 0.8f, head - 46,
                    -half * 0.5f, head - 66, half * 0.5f, head - 66, half * 0.8f, head - 46, half * 1.3f, head - 16,
                    half * 1.74f, head - 12, half * 1.3f, head + 14, 0, head + 20, -half * 1.3f, head + 14),
                roof);
            e.Line(
                Paths.Open(-half * 1.7f, head - 10, -half * 1.3f, head + 12, 0, head + 18, half * 1.3f, head + 12, half * 1.7f, head - 10),
                5, e.Lit(Gold));
            for (var side = -1; side <= 1; side += 2) Things.PaperLantern(e, side * half * 1.44f, head + 6, 46, red.Lift(0.2f));
        }
        // The mast starts 10 below the top of the highest roof (-750), so no gap shows between
        // them.
        e.Line(Paths.Open(0, -740, 0, -880), 7, e.Seen(Gold));
        for (var i = 0; i < 4; i++) e.Solid(Paths.Oval(0, -770 - i * 24, 17 - i * 3, 6), Gold);
        Doorway.Open(e, 110, 142, -1, red.Lift(-0.2f), red, 4);
    }

    private static void Pyramid(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xE8B878);
        using (var body = Paths.Poly(-470, 20, 0, -640, 470, 20))
        {
            e.Solid(new SKPath(body), own);
            // Darkens the flank that is turned away from the light: the left one if the light is
            // on the right.
            e.Fill(e.Side > 0 ? Paths.Poly(-470, 20, 0, -640, -90, 20) : Paths.Poly(470, 20, 0, -640, 90, 20), e.Shaded(own).Fade(0.8f));
            Doorway.Courses(e, body, own, 36, 0.4f);
        }
        // The golden tip follows the slope: 80 below the top, the body is 470 * 80 / 660 = 57 wide
        // to each side, and 58 just covers its edges.
        e.Fill(Paths.Poly(-58, -560, 0, -642, 58, -560), e.Lit(Hex(0xFFE08A)));
        e.Glow(0, -600, 180, Hex(0xFFD070).Fade(0.6f));
        e.Sparkle(0, -640, 46);
        e.Solid(Paths.Poly(-150, 14, -128, -300, 128, -300, 150, 14), own.Lift(0.14f));
        e.Solid(Paths.Box(-150, -330, 150, -292, 4), own.Lift(0.25f));
        for (var i = -3; i <= 3; i++) Things.Jewel(e, i * 36, -298, 26, i % 2 == 0 ? Hex(0x35B0A0) : Hex(0xD84A58));
        Doorway.Open(e, 124, 236, -1, color, own.Lift(0.2f), 4);
        for (var side = -1; side <= 1; side += 2) Torch(e, side * 196, 10, 200);
    }

    /// <summary>
    /// Heights are shares of the given height, but widths are fixed. With a height of 200, the bowl
    /// is 136 to 164 above the foot and the flame reaches up to 240.
    /// </summary>
    private static void Torch(Easel e, float x, float foot, float height)
    {
        e.Turned(Paths.Poly(x - 12, foot, x - 9, foot - height * 0.7f, x + 9, foot - height * 0.7f, x + 12, foot), Stone);
        e.Solid(
            Paths.Smooth(x - 34, foot - height * 0.82f, x - 20, foot - height * 0.68f, x + 20, foot - height * 0.68f, x + 34, foot - height * 0.82f),
            Gold);
        e.Fill(
            Paths.Smooth(
                x - 22, foot - height * 0.82f, x - 14, foot - height, x + 2, foot - height * 1.2f,
                x + 10, foot - height, x + 22, foot - height * 0.84f),
            Hex(0xFFA040));
        e.Fill(Paths.Smooth(x - 11, foot - height * 0.82f, x - 3, foot - height * 1.04f, x + 10, foot - height * 0.82f), Hex(0xFFF0A8));
        e.Glow(x, foot - height * 0.95f, height * 0.9f, Hex(0xFF9A48).Fade(0.6f));
    }

    private static void Palace(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xF2DCD2);
        // In each half the tower comes first, as the wing overlaps its inner edge (256 to 270).
        // The middle block, painted after the loop, then covers the inner edges of both wings.
        foreach (var side in new[] { -1f, 1f })
        {
            Doorway.Tower(e, side * 290, 6, 34, 30, 560, own, 0);
            e.Turned(Paths.Box(side * 290 - 42, -430, side * 290 + 42, -414, 3), Gold);
            Doorway.Dome(e, side * 290, -552, 40, 90);
            using var wing = Paths.Box(side * 178 - 92, -330, side * 178 + 92, 6);
            e.Solid(new SKPath(wing), own.Lift(-0.04f));
            foreach (var x in new[] { -42f, 42f }) Town.Window(e, side * 178 + x, -90, 44, 130, true, 1);
            e.Solid(Paths.Box(side * 178 - 100, -348, side * 178 + 100, -322, 3), own.Lift(0.14f));
            Doorway.Dome(e, side * 180, -344, 72, 150);
        }
        // The drum under the great dome reaches down to -420, behind the top of the middle block
        // at -440, so that the two join without a gap.
        e.Turned(Paths.Box(-116, -560, 116, -420), own);
        for (var i = -2; i <= 2; i++) Town.Window(e, i * 43, -446, 25, 74, true, 1);
        Doorway.Dome(e, 0, -556, 128, 270);
        e.Solid(Paths.Box(-140, -440, 140, 8, 3), own.Lift(0.05f));
        e.Solid(Paths.Box(-152, -458, 152, -432, 3), Gold);
        // The lowest bit tells odd from even for negative numbers, too, so the colors alternate
        // across the middle.
        for (var i = -5; i <= 5; i++) e.Fill(Paths.Oval(i * 25, -410, 7, 7), (i & 1) == 0 ? Hex(0xE2466C) : Hex(0x4EB4C0));
        // A color that was asked for tints the walls, not the door, which gets null here.
        Doorway.Open(e, 144, 320, 1, null, own.Lift(0.15f), 4);
    }
}
