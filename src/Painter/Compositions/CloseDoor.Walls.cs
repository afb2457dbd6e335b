/*
 * Holds the wall surfaces that a building's Style can name; each takes the easel and the wall's
 * colour. Paint has already washed the wall with that colour, so gaps between boards, stars or
 * boulders show the wash. These methods work in picture coordinates, before Paint moves to the
 * door's own, and run past 0 and 1080 so that no edge shows. Some draw below the door's foot; the
 * floor, painted afterwards, covers that.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The wall around the door, up to the edges of the picture.</summary>
internal static partial class CloseDoor
{
    /// <summary>
    /// Stones, Bricks and Timber share Doorway.Courses over the same box and differ in its last two
    /// numbers.
    /// </summary>
    private static void Stones(Easel e, SKColor own) => Doorway.Courses(e, Paths.Box(-10, -10, 1090, e.Foot.Y), own, 78, 0.42f);

    private static void Bricks(Easel e, SKColor own) => Doorway.Courses(e, Paths.Box(-10, -10, 1090, e.Foot.Y), own, 34, 0.45f);

    private static void Timber(Easel e, SKColor own)
    {
        Doorway.Courses(e, Paths.Box(-10, -10, 1090, e.Foot.Y), own, 60, 0.12f);
        var beam = Doorway.Wood.Lift(-0.2f);
        // The middle point is moved 3 to the right, which gives upright beams a slight bow: one at
        // x = 60 passes through 63.
        void Beam(float ax, float ay, float bx, float by) => e.Line(Paths.Open(ax, ay, (ax + bx) / 2 + 3, (ay + by) / 2, bx, by), 44, e.Seen(beam));
        foreach (var y in new[] { 120f, 480f }) Beam(-20, y, 1100, y + 6);
        foreach (var x in new[] { 60f, 360f, 700f, 1020f }) Beam(x, -20, x, e.Foot.Y);
        // The two braces fit between the outer and inner uprights and between the two cross beams
        // at 120 and 480.
        Beam(80, 460, 340, 140);
        Beam(1000, 460, 720, 140);
    }

    /// <summary>
    /// Shared by Planks and Plates. wide must be above zero, or x would not advance; 74 gives 15
    /// boards and 180 gives 7.
    /// </summary>
    private static void Boards(Easel e, SKColor own, float wide, bool rivets)
    {
        for (var x = -10f; x < 1090; x += wide)
        {
            var board = own.Lift(e.Between(-0.1f, 0.1f));
            // Each board stops 4 short of the next one, and the wash shows there as a dark seam or
            // a light one.
            e.Turned(Paths.Box(x, -10, x + wide - 4, e.Foot.Y, 2), board);
            if (!rivets) continue;
            for (var y = 30f; y < e.Foot.Y; y += 190)
            {
                e.Line(Paths.Open(x, y, x + wide - 4, y), 5, e.Shaded(board));
                // The board is wide - 4 across, so wide - 20 puts the right rivet 16 from its
                // edge, the same as the left one.
                foreach (var dx in new[] { 16f, wide - 20 }) e.Fill(Paths.Oval(x + dx, y + 24, 7, 7), e.Lit(Doorway.Gold));
            }
        }
        // The strokes are turned upright, give or take 0.03 radians, so they read as grain along
        // the boards.
        e.Scatter(Brushes.Kind.Stroke, 420, _ => (
            e.Between(0, 1080), e.Between(0, e.Foot.Y), e.Between(60, 190), MathF.PI / 2 + e.Between(-0.03f, 0.03f), e.Broken(own).Fade(0.25f)));
    }

    private static void Planks(Easel e, SKColor own) => Boards(e, own, 74, false);

    private static void Plates(Easel e, SKColor own)
    {
        Boards(e, own, 180, true);
        // The gears go on last, over boards and rivets, alternating between 250 and 360 in size
        // and between two heights.
        for (var i = 0; i < 4; i++) Things.Gear(e, 120 + i * 290, 330 + i % 2 * 130, 250 + i % 2 * 110);
    }

    private static void Cloth(Easel e, SKColor own)
    {
        for (var i = 0; i < 15; i++)
        {
            // Strips start every 78 but are about 100 across, so each overlaps the one before.
            // They draw in a little at 640, like hanging folds.
            float x = i * 78 - 30;
            e.Turned(
                Paths.Smooth(x - 10, -20, x + 88, -20, x + 78, 640, x + 90, e.Foot.Y + 10, x - 12, e.Foot.Y + 10, x, 640),
                i % 2 == 0 ? own : own.Blend(Hex(0xFFE8CC), 0.82f));
        }
        for (var i = 0; i < 10; i++)
        {
            // A row of pointed flaps over the tops of the strips. Each is 132 wide at a pitch of
            // 124, and the gold drop hangs from its tip at i * 124 - 4.
            e.Solid(
                Paths.Smooth(i * 124 - 70, -20, i * 124 + 62, -20, i * 124 + 52, 120, i * 124 - 4, 190, i * 124 - 60, 120),
                own.Lift(i % 2 * 0.1f - 0.08f));
            e.Fill(Paths.Oval(i * 124 - 4, 196, 14, 16), e.Lit(Doorway.Gold));
        }
    }

    private static void Screens(Easel e, SKColor own)
    {
        var red = e.Accent ?? Hex(0x9A3038);
        e.Down(Paths.Box(-10, 200, 1090, e.Foot.Y - 240), Hex(0xFFE6B8).Blend(e.Seen(own), 0.3f), Hex(0xF8C080).Blend(e.Seen(own), 0.3f));
        for (var x = 0f; x < 1100; x += 90) e.Line(Paths.Open(x, 200, x, e.Foot.Y - 240), 7, e.Seen(Doorway.Wood.Lift(-0.2f)));
        for (var y = 200f; y < e.Foot.Y - 200; y += 130) e.Line(Paths.Open(-10, y, 1090, y), 7, e.Seen(Doorway.Wood.Lift(-0.2f)));
        // The beams come after the lattice so that they cover its upper ends, and any low bar that
        // falls behind them. Pillars and lanterns then go in front of both.
        foreach (var y in new[] { 150f, e.Foot.Y - 236 }) e.Solid(Paths.Box(-10, y, 1090, y + 54), red);
        foreach (var x in new[] { 30f, 1050f }) e.Turned(Paths.Box(x - 36, -10, x + 36, e.Foot.Y), red);
        for (var i = 0; i < 6; i++) Things.PaperLantern(e, 110 + i * 172, 40 + i % 2 * 30, 150, i % 2 == 0 ? Hex(0xF2605A) : Hex(0xFFC668));
    }

    private static void Tiles(Easel e, SKColor own)
    {
        for (var y = 0; y < 15; y++)
            for (var x = 0; x < 12; x++)
            {
                // Stars sit 96 apart in both directions, and the dot at + 48, + 48 lands in the
                // middle of four of them.
                float px = x * 96 + 10, py = y * 96 + 20;
                var blue = Hex((x + y) % 2 == 0 ? 0x3E7EB4u : 0x35A0A0u);
                e.Fill(Paths.Star(px, py, 46, 4, 0.44f), e.Seen(blue).Fade(0.75f));
                e.Fill(Paths.Oval(px + 48, py + 48, 9, 9), e.Lit(Doorway.Gold));
            }
    }

    private static void Glass(Easel e, SKColor own)
    {
        e.Down(Paths.Box(-10, -10, 1090, e.Foot.Y), Hex(0xFFE6B0).Blend(e.Light.Low, 0.4f), Hex(0xF2C888).Blend(e.Seen(own), 0.3f), e.Seen(own));
        // Plants first, frame and glints after, so that the greenery appears to stand behind the
        // glass.
        for (var i = 0; i < 26; i++)
        {
            e.Crown(
                e.Between(0, 1080), e.Between(500, e.Foot.Y), e.Between(70, 130), e.Between(70, 120),
                Hex(0x4E8A5C), 0.7f, i % 3 == 0 ? e.Accent ?? Hex(0xF28CA8) : null);
        }
        Plants.Palm(e, 150, e.Foot.Y, 1230);
        Plants.Palm(e, 930, e.Foot.Y, 1080);
        var frame = Hex(0xF2EAD8);
        for (var x = 30f; x < 1100; x += 170) e.Line(Paths.Open(x, -10, x, e.Foot.Y), 13, e.Seen(frame));
        foreach (var y in new[] { 150f, 420f, 690f, 960f }) e.Line(Paths.Open(-10, y, 1090, y), 11, e.Lit(frame));
        for (var i = 0; i < 6; i++) e.Line(Paths.Open(60 + i * 190, 380, 170 + i * 190, 170), 26 - i * 3, SKColors.White.Fade(0.16f));
        // A low wall in front hides the feet of the palms and the lower ends of the bars.
        e.Solid(Paths.Box(-10, e.Foot.Y - 130, 1090, e.Foot.Y + 6), Hex(0xC48A78));
    }

    private static void Bark(Easel e, SKColor own)
    {
        for (var i = 0; i < 90; i++)
        {
            // Lines lean away from the door as they go down, like a trunk spreading into roots.
            // With Foot.X at 540, a line at 940 has a bend of 64 and runs from 876 at the top to
            // 1004 at the bottom.
            float x = e.Between(-20, 1100), bend = (x - e.Foot.X) * 0.16f;
            e.Line(
                Paths.Open(x - bend, -20, x + e.Between(-24, 24), 500, x + e.Between(-20, 20), 900, x + bend, e.Foot.Y + 10),
                e.Between(6, 26),
                e.Broken(own, 0.45f, -0.25f).Fade(0.42f));
        }
        foreach (var (x, y, r) in new[] { (150f, 300f, 70f), (940f, 240f, 56f) })
            for (var i = 0; i < 4; i++) e.Line(Paths.Oval(x, y, r - i * 15, (r - i * 15) * 1.3f), 7, e.Shaded(own.Lift(-0.3f)).Fade(0.7f));
        for (var i = 0; i < 5; i++) Plants.Mushroom(e, 540 - e.Side * (470 - i % 2 * 50), 430 + i * 130, 90, Hex(0xE8A060));
    }

    private static void Rocks(Easel e, SKColor own)
    {
        // Rows run from top to bottom, so lower boulders overlap the ones above. Odd rows shift by
        // 110, half the pitch, before the random offset.
        for (var row = 0; row < 9; row++)
            for (var i = 0; i < 6; i++)
            {
                Besides.Boulder(
                    e, i * 220 - 20 + row % 2 * 110 + e.Between(-30, 30), 190 + row * 156, e.Between(130, 170), own.Lift(e.Between(-0.1f, 0.08f)));
            }
    }
}
