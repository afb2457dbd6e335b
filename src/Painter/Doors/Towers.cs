/*
 * Paints tall buildings on an Easel, working upwards from y = 0 through negative heights. Shafts,
 * cones and domes from Doorway are stacked with overlaps of a few units, so that the joins stay
 * hidden. The small methods serve the large ones: Beam and SideHouse belong to Lighthouse, Corbels
 * to Tower and Castle, and Banner to Castle. Parts that stand farther back are painted first, and
 * the door comes late so that it ends up in front. A null color is handed on to Doorway.Cone in
 * places, which leaves the choice there.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Tall entrances that can be seen from far away.</summary>
internal static partial class Buildings
{
    private static void Lighthouse(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Hex(0xC23A50);
        const float low = 122, high = 74, height = 690;
        // The cottage stands on the side opposite to e.Side and is painted first, so the tower
        // overlaps it.
        SideHouse(e, e.Side < 0 ? 190 : -190, 130);
        using var wall = Paths.Smooth(
            -low, 0, -low * 0.93f, -height * 0.2f, -high, -height * 0.98f, -high, -height,
            high, -height, high, -height * 0.98f, low * 0.93f, -height * 0.2f, low, 0, 0, 8);
        e.Turned(new SKPath(wall), Hex(0xF8EADC));
        e.Within(new SKPath(wall), () =>
        {
            for (var i = 0; i < 3; i++)
            {
                // The bands start at roughly -248, -414 and -580 and are 82 tall. They are drawn
                // 150 to each side, wider than the tower, so the clip shapes their ends.
                float y = -height * (0.36f + i * 0.24f);
                e.Turned(Paths.Smooth(-150, y, 0, y + 16, 150, y, 150, y - 82, 0, y - 70, -150, y - 82), red);
            }
            Doorway.Courses(e, Paths.Box(-130, -height, 130, 0), Hex(0xE8D2CC), 24, 0.16f);
        });
        foreach (var at in new[] { 0.44f, 0.68f }) Town.Window(e, e.Side * -8, -height * at, 26, 44, true);
        e.Turned(Paths.Smooth(-high - 8, -height + 26, -high - 30, -height - 2, high + 30, -height - 2, high + 8, -height + 26), Hex(0x5A3A5E));
        for (var i = -5; i <= 5; i++) e.Line(Paths.Open(i * 19, -height - 2, i * 19, -height - 38), 3, e.Seen(Gold));
        e.Line(Paths.Open(-100, -height - 38, 0, -height - 34, 100, -height - 38), 4, e.Lit(Gold));
        e.Down(Paths.Box(-50, -height - 112, 50, -height - 2, 8), Hex(0xFFF6D0), Hex(0xFFCC70));
        e.Shine(0, -height - 56, 62, SKColors.White);
        for (var i = -2; i <= 2; i++) e.Line(Paths.Open(i * 24, -height - 110, i * 24, -height - 4), 4, e.Shaded(Hex(0x4A3050)));
        Doorway.Cone(e, 0, -height - 110, 74, 92, red);
        Beam(e, 0, -height - 56);
        Doorway.Open(e, 96, 178, 0, red.Lift(-0.15f), steps: 4);
    }

    /// <summary>The two arms of a beacon's light.</summary>
    private static void Beam(Easel e, float x, float y)
    {
        // The second angle is half a turn from the first, so both arms lie on one line through the
        // lamp; the 0.8 shortens it from 900 to 720.
        foreach (var (angle, reach) in new[] { (e.Side * -0.16f, 1f), (MathF.PI + e.Side * -0.16f, 0.8f) })
        {
            var (sin, cos) = MathF.SinCos(angle);
            float tx = x + cos * 900 * reach, ty = y + sin * 900 * reach;
            using var beam = Paths.Poly(x, y - 12, tx - sin * 130, ty + cos * 130, tx + sin * 130, ty - cos * 130, x, y + 12);
            // Screen can only lighten what is already painted, and the blur softens the edges. The
            // gradient reaches zero opacity at 860, before the longer arm ends at 900, so that arm
            // shows no hard end. With Lamps below 0.4 the peak stays at 0.7 * 0.4 = 0.28.
            using var paint = new SKPaint
            {
                IsAntialias = true,
                BlendMode = SKBlendMode.Screen,
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12),
                Shader = SKShader.CreateRadialGradient(
                    new(x, y), 860, [Hex(0xFFEFC0).Fade(0.7f * MathF.Max(0.4f, e.Light.Lamps)), Hex(0xFFE2A8).Fade(0)], SKShaderTileMode.Clamp),
            };
            e.Canvas.DrawPath(beam, paint);
        }
        e.Glow(x, y, 330, Hex(0xFFE0A0).Fade(0.85f));
    }

    /// <summary>
    /// x is the middle and half is half the width. Widths scale with half but heights are fixed;
    /// for 130 the eaves reach about 151 to either side.
    /// </summary>
    private static void SideHouse(Easel e, float x, float half)
    {
        e.Solid(Paths.Box(x - half, -130, x + half, 6), Plaster);
        Town.Window(e, x - half * 0.4f, -34, 34, 50, true);
        Town.Window(e, x + half * 0.4f, -34, 34, 50, true);
        e.Solid(
            Paths.Poly(x - half * 1.16f, -122, x - half * 0.72f, -214, x + half * 0.72f, -214, x + half * 1.16f, -122),
            e.Snowy ? Hex(0xF0F2FF) : Hex(0x8A4458));
        e.Solid(Paths.Box(x + half * 0.3f, -250, x + half * 0.5f, -200), Stone);
    }

    private static void Tower(Easel e, SKColor? color)
    {
        Doorway.Tower(e, -96, 0, 56, 46, 400, Stone.Lift(-0.06f), 20);
        Doorway.Cone(e, -96, -396, 62, 150, color);
        Doorway.Tower(e, 0, 0, 134, 104, 620, Stone, 25);
        // The corbels widen from 104 to 104 * 1.2, about 125, and so carry the upper storey, which
        // is wider at its foot, 122, than the shaft below.
        Corbels(e, 0, -612, 104);
        Doorway.Tower(e, 0, -628, 122, 118, 100, Stone.Lift(0.06f), 22);
        for (var i = -1; i <= 1; i++) Town.Window(e, i * 66, -648, 32, 54, true, 1);
        Doorway.Cone(e, 0, -724, 146, 250, color);
        Town.Window(e, 14, -350, 38, 72, true, 1);
        Town.Window(e, -34, -480, 30, 54, true, 1);
        Town.Window(e, -98, -290, 24, 44, true, 1);
        Ivy(e, 92, 0, 50, 330);
        Doorway.Open(e, 108, 200, 1, steps: 4);
    }

    private static void Corbels(Easel e, float x, float y, float half)
    {
        e.Turned(Paths.Poly(x - half, y + 28, x - half * 1.2f, y - 20, x + half * 1.2f, y - 20, x + half, y + 28), Stone.Lift(-0.14f));
    }

    private static void Castle(Easel e, SKColor? color)
    {
        // These two stand behind the wall: they are painted first, start at -100 where the wall
        // hides their feet, and are blended towards the haze to look farther away.
        foreach (var (x, half, height) in new[] { (-70f, 44f, 700f), (96f, 52f, 790f) })
        {
            Doorway.Tower(e, x, -100, half, half * 0.94f, height - 100, Stone.Lift(-0.05f).Blend(e.Light.Haze, 0.15f), 20);
            // With base -100 and height - 100 the shaft ends at -height; the cone starts 4 lower
            // to cover the join. For half 44 the cone is about 141 tall, and the flag is set 3.3 *
            // 44, about 145, above -height, just past the tip.
            Doorway.Cone(e, x, -height + 4, half * 1.34f, half * 3.2f, color);
            Town.Window(e, x, -height + 110, 24, 46, true, 1);
            Flag(e, x, -height - half * 3.3f, color);
        }
        using (var wall = Paths.Box(-270, -350, 270, 6))
        {
            e.Solid(new SKPath(wall), Stone);
            Doorway.Courses(e, wall, Stone, 26);
        }
        // Nine merlons 34 wide with gaps of 24: x runs from -262 to 202, since the next value,
        // 260, fails the test.
        for (var x = -262; x < 260; x += 58) e.Solid(Paths.Box(x, -386, x + 34, -344, 2), Stone.Lift(0.08f));
        for (var side = -1; side <= 1; side += 2)
        {
            Doorway.Tower(e, side * 256, 8, 88, 78, 480, Stone.Lift(0.03f), 24);
            Corbels(e, side * 256, -470, 78);
            for (var i = -2; i <= 2; i++) e.Turned(Paths.Box(side * 256 + i * 40 - 13, -528, side * 256 + i * 40 + 13, -484, 2), Stone.Lift(0.08f));
            Doorway.Cone(e, side * 256, -520, 84, 200, color);
            Town.Window(e, side * 256, -330, 30, 60, true, 1);
            Town.Window(e, side * 256, -170, 30, 60, true, 1);
            // Banner needs a definite colour, so the fallback is settled here, whereas the cones
            // are given color even when it is null.
            Banner(e, side * 132, -290, 46, 150, color ?? e.Accent ?? Hex(0xB02A52));
        }
        Doorway.Open(e, 150, 240, 1, Wood.Lift(-0.2f), steps: 3);
    }

    private static void Banner(Easel e, float x, float top, float width, float height, SKColor own)
    {
        // The bottom edge is notched: for a height of 150 the corners hang to 150 and the middle
        // only to 126.
        e.Solid(
            Paths.Poly(x - width / 2, top, x + width / 2, top, x + width / 2, top + height, x, top + height * 0.84f, x - width / 2, top + height),
            own);
        e.Fill(Paths.Star(x, top + height * 0.36f, width * 0.32f, 4, 0.2f), e.Lit(Gold));
        e.Line(Paths.Open(x - width * 0.6f, top, x + width * 0.6f, top), 5, e.Seen(Gold));
    }

    private static void Windmill(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xF2DCC4);
        Doorway.Tower(e, 0, 4, 150, 92, 470, own, 26);
        e.Turned(Paths.Poly(-150, -176, -134, -206, 134, -206, 150, -176), Wood);
        for (var i = -6; i <= 6; i++) e.Line(Paths.Open(i * 24, -204, i * 25, -236), 4, e.Seen(Wood));
        e.Line(Paths.Open(-150, -236, 0, -230, 150, -236), 5, e.Lit(Wood));
        Doorway.Dome(e, 0, -462, 104, 120, e.Accent ?? Hex(0x8E3A56), onion: false);
        Town.Window(e, 0, -330, 38, 56, true);
        Town.Window(e, -62, -262, 30, 46, true);
        var hub = new SKPoint(0, -500);
        // The seed picks one of five rest angles, 0.42 to 0.82 radians for remainders 0 to 4, so a
        // given seed gives the same pose.
        var turn = 0.42f + (e.Seed % 5) * 0.1f;
        for (var i = 0; i < 4; i++)
        {
            // Each sail is drawn pointing up from a local origin at the hub and turned into place.
            // Quarter turns are added in radians and 57.3 converts the sum to degrees: 0.42 + 1.57
            // becomes about 114.
            e.At(hub.X, hub.Y, 1, () =>
            {
                e.Line(Paths.Open(0, 0, 0, -360), 11, e.Seen(Wood));
                e.Solid(Paths.Poly(5, -70, 66, -74, 60, -350, 3, -352), Hex(0xFFF0DA));
                for (var y = -90; y > -350; y -= 43) e.Line(Paths.Open(4, y, 64, y - 2), 4, e.Shaded(Wood).Fade(0.8f));
                e.Line(Paths.Open(34, -74, 31, -350), 3, e.Shaded(Wood).Fade(0.8f));
            }, turn: (turn + i * MathF.PI / 2) * 57.3f);
        }
        e.Solid(Paths.Oval(hub.X, hub.Y, 22, 22), Gold);
        Doorway.Open(e, 104, 160, steps: 3);
    }

    private static void ClockTower(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xC89A92);
        using (var wall = Paths.Box(-124, -600, 124, 8, 2))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 24, 0.4f);
        }
        // Centred at 118 and 40 wide, the strips cover the wall's side edges at 124.
        for (var side = -1; side <= 1; side += 2) e.Turned(Paths.Box(side * 118 - 20, -610, side * 118 + 20, 8, 3), Stone.Lift(0.1f));
        e.Solid(Paths.Box(-156, -400, 156, -376, 4), Stone.Lift(0.16f));
        e.Solid(Paths.Box(-160, -626, 160, -594, 4), Stone.Lift(0.16f));
        Things.Dial(e, 0, -494, 84);
        e.Solid(Paths.Box(-100, -724, 100, -620, 3), own.Lift(0.05f));
        foreach (var x in new[] { -52f, 0f, 52f }) Town.Window(e, x, -634, 34, 74, true, 1);
        Doorway.Gable(e, 0, -716, 140, 10, Stone.Lift(0.1f));
        Doorway.Cone(e, 0, -720, 132, 250);
        for (var side = -1; side <= 1; side += 2) Doorway.Cone(e, side * 130, -622, 28, 100);
        foreach (var x in new[] { -54f, 54f }) Town.Window(e, x, -262, 34, 80, true, 0);
        Doorway.Open(e, 112, 210, steps: 4);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 106, -170, 62);
    }

    private static void Observatory(Easel e, SKColor? color)
    {
        var own = color ?? Plaster;
        Doorway.Tower(e, 0, 6, 216, 204, 300, own, 28);
        for (var side = -1; side <= 1; side += 2) Town.Window(e, side * 138, -110, 44, 96, true, 0);
        // The gold ring spans -322 to -290 and hides the seam between the shaft, which ends at
        // -294, and the dome's foot at -320.
        e.Turned(Paths.Box(-222, -322, 222, -290, 5), Gold);
        var dome = e.Accent ?? Hex(0x4A6AA8);
        e.Turned(Paths.Smooth(-208, -320, -196, -420, -120, -520, 0, -556, 120, -520, 196, -420, 208, -320), dome);
        for (var i = -3; i <= 3; i++) e.Line(Paths.Open(i * 64, -320, i * 60, -420, i * 34, -516, 0, -556), 4, e.Lit(dome).Fade(0.6f));
        var turn = e.Side;
        e.Fill(
            Paths.Smooth(turn * 40, -330, turn * 56, -440, turn * 66, -530, turn * 128, -512, turn * 140, -420, turn * 124, -330),
            e.Shaded(Hex(0x2A1A3C)));
        // The telescope is built upright around its own pivot, then tilted by 32 degrees with the
        // sign of e.Side, the same side on which the slit was painted just before.
        e.At(turn * 92, -400, 1, () =>
        {
            e.Turned(Paths.Poly(-32, 40, -25, -230, 25, -230, 32, 40), Gold);
            foreach (var y in new[] { -246f, -150f, -50f }) e.Turned(Paths.Box(-36, y, 36, y + 24, 4), Gold.Lift(0.22f));
            e.Down(Paths.Oval(0, -248, 30, 9), Hex(0xDDF0FF), Hex(0x7AA8E6));
        }, turn: turn * 32);
        e.Glow(turn * 92, -400, 150, Hex(0xFFB870).Fade(0.5f));
        Doorway.Open(e, 126, 214, steps: 4);
    }
}
