/*
 * Paints the parts of the "street" composition: the paving with two rows of house fronts, the
 * entrance, and the garlands and pots close to the viewer. Everything shares one perspective whose
 * vanishing point is (EndX, EndY), and a point at distance d along the street is scaled by Focus /
 * (Start + d). Paint and Door get this from canvas matrices, while Near works it out by hand and
 * draws in picture coordinates. e.Side mirrors the scene, so the row with the entrance is opposite
 * the light. Each painter sets or inherits e.Depth, which Paint leaves at 0.05.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>A street in perspective that runs away to one side; the entrance is one of its fronts.</summary>
internal static class SideStreet
{
    /// <summary>
    /// Views.Street puts the foot of the entrance this far from the middle. It has to agree with
    /// the wall: Door paints at distance 320, where the scale is 780 / 920 = 0.85, so the door
    /// lands 669 * 0.85 - 330, about 237, from the middle. Change it together with that 320, Focus,
    /// Start, WallAway or the 330 in EndX.
    /// </summary>
    public const float DOOR_ASIDE = 239;

    // The fronts begin at this distance. The vanishing point is on the side of the light.
    private const float Start = 600, Focus = 780, Eye = 235, WallAway = 669, FarWall = 165;

    /// <summary>
    /// The vanishing point is at x = 870 when the light is on the right and at 210 when it is on
    /// the left.
    /// </summary>
    private static float EndX(Easel e) => 540 + e.Side * 330;

    /// <summary>
    /// Whatever is Eye (235) above the ground lands on this height at any distance, because the
    /// matrices add Eye before they divide.
    /// </summary>
    private const float EndY = 1040;

    /// <summary>Paints on a wall along the street: x runs into the distance, and y is negative above the ground, as on every front.</summary>
    private static void OnWall(Easel e, bool far, Action paint)
    {
        // The two walls are on opposite sides of the vanishing point, so x runs to the right on
        // one and to the left on the other.
        float end = EndX(e), away = far ? e.Side * FarWall : -e.Side * WallAway;
        e.Canvas.Save();
        // After the division by x + Start, a point lands at end + Focus * away / (x + Start) and
        // EndY + Focus * (y + Eye) / (x + Start). At x = 180 the scale is exactly 1. x must stay
        // above -600, where the divisor becomes zero.
        var wall = new SKMatrix(end, 0, end * Start + Focus * away, EndY, Focus, EndY * Start + Focus * Eye, 1, 0, Start);
        e.Canvas.Concat(in wall);
        paint();
        e.Canvas.Restore();
    }

    public static void Paint(Easel e, string place)
    {
        float end = EndX(e);
        e.Depth = 0.4f;
        e.Shine(end, EndY - 60, 460, e.Light.Sun.Fade(0.5f));
        // The ground, seen along the street.
        e.Canvas.Save();
        // The same projection for the plane y = 0, with x across the street and the second
        // coordinate running into the distance. The ground therefore meets the walls exactly at
        // -WallAway and FarWall, or mirrored.
        var floor = new SKMatrix(Focus, end, end * Start, 0, EndY, EndY * Start + Focus * Eye, 0, 1, Start);
        e.Canvas.Concat(in floor);
        e.Depth = 0.1f;
        var own = e.Snowy ? Hex(0xDDE2F4) : Hex(0xA08C98);
        float left = e.Side > 0 ? -WallAway : -FarWall, right = e.Side > 0 ? FarWall : WallAway;
        // The near edge is at -480, not -600, to keep the divisor positive (120). The 900 on both
        // sides lets the ground continue under the fronts.
        e.Fill(Paths.Box(left - 900, -Start * 0.8f, right + 900, 9000), e.Shaded(own));
        // Each row is 3.5 % deeper than the one before, so about 70 rows reach 6000 where rows of
        // 24 would take 270. Distant stones are small in the picture anyway.
        for (var (z, deep) = (-Start * 0.78f, 24f); z < 6000; z += deep, deep *= 1.035f)
            for (var x = left - 60 + e.Between(-30, 0); x < right + 60; x += deep * 1.7f)
            {
                var stone = own.Lift(e.Between(-0.14f, 0.14f));
                var near = Math.Clamp(1 - z / 1500, 0, 1);
                e.Fill(
                    Paths.Box(x + 2, z + 2, x + deep * 1.7f - 3, z + deep - 3, deep * 0.26f),
                    e.Lit(stone).Blend(e.Seen(stone), 0.3f + near * 0.5f).Blend(e.Shaded(stone), near * 0.35f).Fade(0.85f));
            }
        e.Canvas.Restore();
        // Fronts on both sides, from the far end to the viewer.
        for (var i = 9; i >= 0; i--)
        {
            // Further fronts get a greater depth, from 0.12 up to the limit of 0.7, which only the
            // last pair reaches (0.75 before clamping). Going from far to near lets close fronts
            // cover those behind them.
            e.Depth = Math.Clamp(0.12f + i * 0.07f, 0, 0.7f);
            // The row starts at 790 and its fronts are at most 336 wide, so everything before 622
            // stays free for the entrance at 320. The opposite row has no such gap and starts at
            // -100.
            float at = 790 + i * 330, width = e.Between(300, 336), height = e.Between(560, 900);
            OnWall(e, false, () => Front(e, at, width, height));
            var opposite = -100 + i * 330;
            OnWall(e, true, () => Front(e, opposite, width, e.Between(520, 860)));
        }
        e.Depth = 0.05f;
    }

    private static readonly uint[]
        Walls = [0xD9A08A, 0xC98AA0, 0xE6BE96, 0xA98AB8, 0xD8B2B0, 0xB87A7E, 0xB8C0A0],
        Roofs = [0x8A3F56, 0x5C4A8C, 0xA4563E, 0x6B3A6E, 0x4A5A86];

    /// <summary>A house front with shop windows, balconies or an awning.</summary>
    private static void Front(Easel e, float x, float width, float height)
    {
        SKColor wall = Hex(Walls[e.Random.Next(Walls.Length)]);
        SKColor roof = e.Snowy ? Hex(0xEEF0FC) : Hex(Roofs[e.Random.Next(Roofs.Length)]);
        SKColor own = Hex(Roofs[e.Random.Next(Roofs.Length)]);
        float left = x - width / 2, right = x + width / 2;
        using (var front = Paths.Box(left, -height, right, 10))
        {
            // Solid gets a copy, since the outline is needed again for the courses and is disposed
            // at the end of the block.
            e.Solid(new SKPath(front), wall, 0.6f);
            Doorway.Courses(e, front, wall, 28, 0.2f);
        }
        if (e.Chance(0.5f)) e.Solid(Paths.Poly(left - 8, -height + 4, x, -height - width * 0.62f, right + 8, -height + 4), roof);
        else e.Solid(Paths.Poly(left - 10, -height + 6, left + 26, -height - 110, right - 26, -height - 110, right + 10, -height + 6), roof);
        // Rows of windows start above the awning and stop 90 below the eaves: a height of 560
        // gives two rows (300 and 450), one of 900 gives four.
        for (var y = 300f; y < height - 90; y += 150)
            for (var column = -1; column <= 1; column++)
            {
                Town.Window(e, x + column * width * 0.3f, -y, 44, 84, e.Chance(0.25f + e.Light.Lamps * 0.45f));
                if (e.Chance(0.3f)) e.Crown(x + column * width * 0.3f, -y + 6, 34, 14, Hex(0x4C7E4A), 1, e.Accent ?? Hex(0xF28CA8));
            }
        e.Down(
            Paths.Box(left + 22, -190, right - 100, -40, 5),
            Hex(0xFFF0C0).Blend(e.Light.Haze, e.Depth * 0.5f),
            Hex(0xF2A860).Blend(e.Light.Haze, e.Depth * 0.5f));
        e.Line(Paths.Box(left + 22, -190, right - 100, -40, 5), 8, e.Shaded(own));
        e.Solid(Paths.Box(right - 84, -190, right - 22, 6, 4), own);
        if (e.Chance(0.6f))
            for (var i = 0; i < 8; i++)
            {
                // Eight stripes, each sharing its edges with the next. The lower edge is 4 wider
                // on both sides, so the awning flares, and it ends just below the top of the shop
                // window.
                e.Solid(
                    Paths.Poly(
                        left + 8 + i * (width - 16) / 8, -250, left + 8 + (i + 1) * (width - 16) / 8, -250,
                        left + 4 + (i + 1) * (width - 8) / 8, -188, left + 4 + i * (width - 8) / 8, -188),
                    i % 2 == 0 ? own.Lift(0.1f) : Hex(0xFFF0DC));
            }
        e.Glow(x - 30, -110, 130, Hex(0xFFAE5C).Fade(0.3f * e.Light.Lamps));
    }

    /// <summary>
    /// The size comes from the wall and not from the parameter: 0.85 at this distance times 1.16 is
    /// about 0.98. Moving before scaling keeps the 320 in units of the wall, and OnWall restores
    /// the canvas afterwards.
    /// </summary>
    public static void Door(Easel e, Named building, float size) => OnWall(e, false, () =>
    {
        e.Canvas.Translate(320, 0);
        e.Canvas.Scale(1.16f, 1.16f);
        Buildings.All[building.Name].Paint(e, building.Color);
    });

    /// <summary>Lamps and lines of lanterns over the street, pots at the wall.</summary>
    public static void Near(Easel e, string place)
    {
        e.Depth = 0.02f;
        var end = EndX(e);
        for (var i = 3; i >= 1; i--)
        {
            // The lines hang at distances 200, 820 and 1440, with scales of about 0.98, 0.55 and
            // 0.38. Each is fixed 560 above the ground, and the furthest is painted first.
            float scale = Focus / (Start + i * 620 - 420), y = EndY + scale * Eye - scale * 560;
            float from = end - e.Side * WallAway * scale, to = end + e.Side * FarWall * scale;
            e.Line(Paths.Open(from, y, (from + to) / 2, y + 110 * scale, to, y - 20 * scale), 3, e.Shaded(Hex(0x4A3A58)));
            SKColor[] colors = [e.Accent ?? Hex(0xF2708A), Hex(0xFFC668), Hex(0x8AB4F6)];
            var pennants = e.Light.Lamps < 0.5f || e.Seed % 3 == 0;
            for (var j = 1; j < (pennants ? 14 : 6); j++)
            {
                var t = j / (pennants ? 14f : 6f);
                // Follows the sag of the line: halfway along, an item hangs 100 * scale below the
                // start, and towards the end it rises to 20 * scale above it. j starts at 1, so
                // nothing hangs on the walls themselves.
                float hx = from + (to - from) * t, hy = y + 110 * scale * MathF.Sin(t * MathF.PI) - 20 * scale * t, wide = 27 * scale;
                if (pennants) e.Solid(Paths.Poly(hx - wide, hy, hx + wide, hy, hx, hy + wide * 2.3f), colors[j % 3]);
                else Things.PaperLantern(e, hx, hy, 92 * scale, colors[j % 3]);
            }
        }
        Things.StreetLamp(e, 540 + e.Side * 470, 1800, 880);
        Things.Tub(e, 540 + e.Side * 440, 1880, 230);
        Things.Tub(e, 540 - e.Side * 500, 1640, 210);
    }
}
