/*
 * Paints a door that fills the picture, with its wall, floor, window and lamps, and in a separate
 * pass the plants in front. Paint looks up a Style by the building's name, covers the wall through
 * its Surface and lays the floor. It then moves to the door's foot for the window, the door and
 * what hangs above. Door works from the outside in: frame, view inside, leaves, steps, glow. Near
 * adds climbers, tubs and a bench, and takes its scale from the easel's DoorWidth. Both passes
 * share the WIDTH and Height measures and the easel's Side, Seed and Accent.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>A door so near that it fills the picture: its wall, its lamps, what grows there, and a look inside.</summary>
internal static partial class CloseDoor
{
    /// <summary>
    /// The door's width in its own units, before any scaling. Near divides DoorWidth by it, so a
    /// DoorWidth of 185 gives a size of 0.5.
    /// </summary>
    public const float WIDTH = 370;

    private const float Height = 800;

    /// <summary>
    /// Wall yields to the building's own colour and Leaf to the easel's accent, while Frame is used
    /// as given. Point goes to Paths.Arch; below zero the leaves also get a straight top, and the
    /// arch stones and top jewel are left out.
    /// </summary>
    private sealed record Style(uint Wall, Action<Easel, SKColor> Surface, float Point, uint Leaf, uint Frame);

    /// <summary>
    /// Names that no case lists fall to the last one, a stone wall with Point 0, so a new building
    /// paints without an entry here.
    /// </summary>
    private static Style Of(string building) => building switch
    {
        "castle" or "tower" or "arch" or "arcade" => new(0xA892A8, Stones, 1, 0x7A3A5E, 0xD2BEC6),
        "house" or "windmill" or "bookhouse" or "twins" => new(0xEBCFB8, Timber, 0, 0x2E6A5E, 0xB98C6A),
        "shop" or "clocktower" or "observatory" => new(0xC07A70, Bricks, 0, 0x24566E, 0xE8D2C0),
        "lighthouse" or "igloo" => new(0xDCE4F4, Stones, 0, 0xB83A4E, 0xF4EEF2),
        "hollow" or "toadstool" => new(0x7A5448, Bark, 0, 0x3E6E4A, 0xA87A58),
        "grotto" or "geode" or "giantshell" => new(0x74688C, Rocks, 0, 0x3A6E7E, 0xA898B4),
        "greenhouse" => new(0x5E8A64, Glass, 0, 0x2E7A5E, 0xF2EAD8),
        "tent" or "theatre" => new(0xA82440, Cloth, 0, 0x7A1E3A, 0xE0A24C),
        "pagoda" or "moongate" => new(0xF0DCC4, Screens, -1, 0x9A2E36, 0xB83A40),
        "store" => new(0x8A5A46, Planks, -1, 0x3E6478, 0xC8A888),
        "lift" or "giantclock" or "rocket" => new(0xB07A4A, Plates, 0, 0x6A3A4A, 0xE8B45C),
        "palace" => new(0xF2DCD2, Tiles, 1, 0x2E6A8E, 0xF1C066),
        _ => new(0xE4D2CE, Stones, 0, 0x7A2E52, 0xF0E2DC),
    };

    public static void Paint(Easel e, Named building, float size)
    {
        var (x, foot) = (e.Foot.X, e.Foot.Y);
        var style = Of(building.Name);
        var wall = building.Color ?? Hex(style.Wall);
        e.Depth = 0;
        // A wash under the surface. It reaches 20 below the foot so that no gap opens above the
        // floor.
        e.Down(Paths.Box(-10, -10, 1090, foot + 20), e.Seen(wall).Blend(e.Shaded(wall), 0.55f), e.Seen(wall), e.Seen(wall).Blend(e.Lit(wall), 0.35f));
        style.Surface(e, wall);
        // Light falls in from the upper corner, broken by leaves; lamps warm the wall beside the door.
        e.Shine(540 + e.Side * 620, 60, 1050, e.Light.Sun.Fade(0.42f));
        // Sixty soft patches of shade over the light break it up. They use SrcOver, unlike the
        // plain Shine calls around them.
        for (var i = 0; i < 60; i++)
            e.Shine(e.Between(0, 1080), e.Between(0, 1300), e.Between(30, 110), e.Light.Shade.Fade(0.2f), SKBlendMode.SrcOver, 0.7f);
        // The warm light does not vanish by day: with Lamps at 0 the strength is 0.22, with 1 it
        // is 0.52.
        e.Shine(x, foot - Height * 0.5f, 560, Hex(0xFFB468).Fade(0.22f + 0.3f * e.Light.Lamps));
        // The floor must come before the door, since its band of shadow reaches 70 up the wall and
        // would otherwise darken the door and steps.
        Floor(e, foot);
        // From here the door's foot is the origin, so heights above it are negative.
        e.At(x, foot, size, () =>
        {
            Window(e, e.Side * 425, -330, building.Name);
            Door(e, style, 0, 0, Room(building.Name, e.Seed));
            if (building.Name is not ("tent" or "pagoda")) Above(e, 0, -Height - 120, building.Name);
            foreach (var side in new[] { -1, 1 })
            {
                // 262 from the middle, just outside the widest frame, which reaches 250.
                var lamp = side * (WIDTH * 0.5f + 77);
                e.Line(Paths.Open(lamp, -690, lamp + side * 6, -744, lamp, -770), 9, e.Seen(Hex(0x4A3A58)));
                Things.Lantern(e, lamp, -540, 170);
            }
        });
    }

    private static void Door(Easel e, Style style, float x, float foot, string room)
    {
        SKColor frame = Hex(style.Frame), leaf = e.Accent ?? Hex(style.Leaf);
        var point = style.Point;
        // From the widest to the narrowest, so that each arch leaves a rim of the one behind. grow
        // is added to the whole width, so 130 shows as 65 on each side.
        foreach (var (grow, color) in new[] { (130f, frame.Lift(-0.12f)), (96f, frame), (44f, frame.Lift(0.14f)) })
            e.Solid(Paths.Arch(x, foot, WIDTH + grow, Height + grow * 0.55f, point), color);
        if (point >= 0)
            for (var i = 0; i <= 12; i++)       // the stones of the arch
            {
                // Thirteen joints, 15 degrees apart, on a half circle around a centre 615 above
                // the foot. They run from about 196 to 248 from that centre, across the frame.
                var (sin, cos) = MathF.SinCos(i / 12f * MathF.PI);
                float cy = foot - Height + WIDTH / 2;
                e.Line(
                    Paths.Open(x + cos * WIDTH * 0.53f, cy - sin * WIDTH * 0.53f, x + cos * WIDTH * 0.67f, cy - sin * WIDTH * 0.66f),
                    4, e.Shaded(frame.Lift(-0.3f)).Fade(0.6f));
            }
        for (var side = -1; side <= 1; side += 2)
            for (var y = foot - 40f; y > foot - Height + WIDTH * 0.5f; y -= 92)
                e.Line(Paths.Open(x + side * WIDTH * 0.54f, y, x + side * WIDTH * 0.67f, y), 4, e.Shaded(frame.Lift(-0.3f)).Fade(0.6f));
        // The view goes first, then the leaves over its edges, then the steps over the feet of the
        // leaves. The glow comes last and warms them all.
        Inside(e, x, foot, point, room);
        for (var side = -1; side <= 1; side += 2) Leaf(e, x, foot, side, leaf, point);
        Doorway.Steps(e, x, foot, WIDTH * 1.4f, 4);
        if (point >= 0) Things.Jewel(e, x, foot - Height + 6, 120);
        e.Glow(x, foot - Height * 0.4f, 620, Hex(0xFFA050).Fade(0.34f + 0.26f * e.Light.Lamps));
    }

    /// <summary>One leaf of the door, swung towards the viewer.</summary>
    private static void Leaf(Easel e, float x, float foot, int side, SKColor own, float point)
    {
        // The leaf stands open, so it is only 118 across instead of half the door, and its free
        // edge lies outside the opening.
        float hinge = x + side * WIDTH * 0.5f, free = x + side * (WIDTH * 0.5f + 118);
        // spring is the height of the hinge edge and top that of the free edge. A straight leaf
        // rises from 800 to 832; an arched one follows a curve from about 645 to 792.
        float spring = point < 0 ? Height : Height - WIDTH * 0.42f, top = point < 0 ? Height * 1.04f : Height * 0.99f;
        // The free edge ends 34 below the foot because it is nearer to the viewer. The calls below
        // get copies of the path, so leaf stays usable until the method disposes of it.
        using var leaf = point < 0
            ? Paths.Poly(hinge, foot, free, foot + 34, free, foot - top, hinge, foot - spring)
            : Paths.Poly(
                hinge, foot, free, foot + 34, free, foot - top, hinge + side * 74, foot - spring - 118,
                hinge + side * 30, foot - spring - 66, hinge, foot - spring);
        e.Solid(new SKPath(leaf), own);
        e.Within(new SKPath(leaf), () =>
        {
            e.Scatter(Brushes.Kind.Stroke, 60, _ => (
                e.Between(MathF.Min(hinge, free), MathF.Max(hinge, free)), foot - e.Between(0, 1) * Height,
                e.Between(50, 130), MathF.PI / 2, e.Broken(own).Fade(0.3f)));
        });
        for (var i = 0; i < 3; i++)
        {
            // Panels are 186 tall with 40 between them. The third ends 688 above the foot, just
            // under the arched edge, which is about 693 high at that x; a taller one would stick
            // out.
            float low = foot - 50 - i * 226, high = low - 186, a = hinge + side * 22, b = free - side * 18;
            // The free side reaches lower and higher than the hinge side, in keeping with the
            // leaf's perspective.
            e.Solid(Paths.Poly(a, low, b, low + 20, b, high - 4, a, high), own.Lift(-0.18f));
            e.Line(Paths.Poly(a, low, b, low + 20, b, high - 4, a, high), 4, e.Lit(own.Lift(0.2f)).Fade(0.8f));
            float mx = (a + b) / 2, my = (low + high) / 2;
            e.Fill(Paths.Star(mx, my, 30, 4, 0.3f), e.Lit(Doorway.Gold).Fade(0.85f));
        }
        e.Solid(Paths.Oval(free - side * 12, foot - 330, 11, 15), Doorway.Gold);
        e.Line(Paths.Oval(free - side * 12, foot - 300, 14, 20), 6, e.Lit(Doorway.Gold));
    }

    private static void Floor(Easel e, float foot)
    {
        // The patterns joined by or are tested as one, then the snow: unsnowed grass, sand or sea
        // gets paving, and anything else keeps the easel's Earth.
        var own = e.Soil is Soil.Grass or Soil.Sand or Soil.Sea && !e.Snowy ? Hex(0xB79C98) : e.Earth;
        e.Down(Paths.Box(-10, foot, 1090, 1940), e.Seen(own).Blend(e.Lit(own), 0.4f), e.Seen(own), e.Shaded(own));
        var row = 0;
        // y moves by the old height before high grows, so rows meet exactly: 44, 57.2, 74.4 and so
        // on. Stone length follows at 3.1 times the height, which makes the floor come forward.
        for (float y = foot, high = 44; y < 1940; y += high, high *= 1.3f, row++)
            for (var x = -120f + row % 2 * 70; x < 1100; x += high * 3.1f)
            {
                var stone = own.Lift(e.Between(-0.12f, 0.12f));
                // Each stone is drawn smaller than its cell, so the wash shows as joints, and rows
                // darken by a further 0.1 towards the viewer.
                e.Fill(
                    Paths.Box(x + 4, y + 4, x + high * 3.1f - 5, y + high - 4, high * 0.22f),
                    e.Seen(stone).Blend(e.Lit(stone), e.Between(0, 0.5f)).Blend(e.Shaded(stone), row * 0.1f));
                // Chance is asked first, for each stone on any soil. Swapping the tests would skip
                // it off grass and could change later random picks.
                if (e.Chance(0.35f) && e.Soil == Soil.Grass) e.Hem(x, y + 8, 60, 0.7f);
            }
        e.Shine(e.Foot.X, foot + 130, 470, Hex(0xFFB060).Fade(0.3f + 0.2f * e.Light.Lamps), flat: 0.5f);
        // Shadow that deepens from nothing at 70 above the foot to 0.45 at the bottom, where wall
        // and floor meet.
        e.Down(Paths.Box(-10, foot - 70, 1090, foot + 6), e.Light.Shade.Fade(0), e.Light.Shade.Fade(0.45f));
    }

    /// <summary>A window beside the door; somebody has put out the best pieces.</summary>
    private static void Window(Easel e, float x, float sill, string building)
    {
        // These walls are glass or cloth, so they get no window.
        if (building is "greenhouse" or "tent" or "theatre") return;
        var frame = e.Accent ?? Hex(0x6A3E4A);
        float half = 118, high = 330;
        e.Solid(Paths.Arch(x, sill + 14, half * 2 + 50, high + 40), Doorway.Stone.Lift(0.1f));
        var pane = Paths.Arch(x, sill, half * 2, high);
        // Down gets a copy so that pane is still whole for Within; the frame further down builds
        // its own arch.
        e.Down(new SKPath(pane), Hex(0xF2A860), Hex(0xFFE2A0), Hex(0xFFD08A));
        e.Within(pane, () =>
        {
            for (var i = -1; i <= 1; i++)
                Things.Jewel(e, x + i * 70, sill - 8, i == 0 ? 96 : 70, Hex(new[] { 0x4E7EE6u, 0xE2466Cu, 0x2FAE7Cu }[i + 1]));
            // Three folds of curtain on each side. Each later one lies 16 further in at the top
            // and is darker by 0.1.
            for (var side = -1; side <= 1; side += 2)
                for (var i = 0; i < 3; i++)
                {
                    e.Solid(
                        Paths.Smooth(
                            x + side * (half - i * 16 + 6), sill - high, x + side * (half - i * 16 - 26), sill - high * 0.9f,
                            x + side * (half + 6 - i * 3), sill - high * 0.4f),
                        frame.Lift(0.2f - i * 0.1f));
                }
        });
        // Bars and frame follow the jewels and curtains, which puts the goods behind them.
        e.Line(Paths.Open(x, sill, x, sill - high), 9, e.Seen(frame));
        e.Line(Paths.Open(x - half, sill - high * 0.56f, x + half, sill - high * 0.56f), 8, e.Seen(frame));
        e.Line(Paths.Arch(x, sill, half * 2, high), 13, e.Seen(frame));
        e.Solid(Paths.Box(x - half - 34, sill + 6, x + half + 34, sill + 66, 6), Doorway.Wood);
        for (var i = 0; i < 6; i++)
        {
            e.Crown(
                x - half + i * half * 0.4f, sill - 2 + i % 2 * 12, 52, 34, Hex(0x44704C), 0.9f,
                e.Accent ?? Hex(new[] { 0xF28CA8u, 0xFFE0B0u, 0xE25A78u }[i % 3]));
        }
        for (var i = 0; i < 4; i++) e.Crown(x - half * 0.8f + i * half * 0.55f, sill + 74 + i % 2 * 20, 26, 44, Hex(0x4C7C54), 0.9f);
        // The window keeps a glow of at least 0.144 (0.36 * 0.4) when the lamps are out, and
        // reaches 0.36 with Lamps at 1.
        e.Glow(x, sill - high / 2, 300, Hex(0xFFB060).Fade(0.36f * MathF.Max(0.4f, e.Light.Lamps)));
    }

    /// <summary>What hangs over the door: a sign on an iron arm, an awning or a clock.</summary>
    private static void Above(Easel e, float x, float y, string building)
    {
        var iron = Hex(0x4A3A58);
        var side = e.Side;
        if (building is "clocktower" or "giantclock" or "lift") Things.Dial(e, x, y - 110, 120);
        // With side at 1 the bar comes in from 1100 and ends at 240, while the sign hangs around
        // 340 and spans 244 to 436, so the bar covers its whole width.
        float arm = x + side * 300, top = y + 60;
        var wall = x + side * 1100;         // beyond the edge of the picture
        e.Line(Paths.Open(wall, top, arm - side * 60, top), 12, e.Seen(iron));
        e.Line(Paths.Open(wall, top + 90, arm + side * 90, top + 46, arm + side * 20, top + 4), 8, e.Seen(iron));
        foreach (var dx in new[] { -56f, 56f }) e.Line(Paths.Open(arm + side * 40 + dx, top, arm + side * 40 + dx, top + 46), 4, e.Shaded(iron));
        var own = e.Accent ?? Hex(0x7A2E52);
        // The sign is painted after its two hangers and hides their lower ends. The gold line
        // repeats its shape, 12 further in at the sides.
        e.Solid(
            Paths.Smooth(
                arm + side * 40 - 96, top + 50, arm + side * 40, top + 40, arm + side * 40 + 96, top + 50,
                arm + side * 40 + 88, top + 150, arm + side * 40, top + 196, arm + side * 40 - 88, top + 150),
            own);
        e.Line(
            Paths.Smooth(
                arm + side * 40 - 84, top + 60, arm + side * 40, top + 52, arm + side * 40 + 84, top + 60,
                arm + side * 40 + 76, top + 144, arm + side * 40, top + 184, arm + side * 40 - 76, top + 144),
            4, e.Lit(Doorway.Gold));
        Things.Jewel(e, arm + side * 40, top + 164, 88, Hex(0xFFD070));
    }

    /// <summary>Roses that climb over the door, or ivy that hangs from above; pots, and a bench.</summary>
    public static void Near(Easel e, string place)
    {
        e.Depth = 0;
        // Plants take the side opposite to Side, away from the light that Paint lets in.
        float side = -e.Side, size = e.DoorWidth / WIDTH;
        var leaf = e.Snowy ? Hex(0x8FA4B8) : place == "underwater" ? Hex(0x2E8474) : Hex(0x3A6A4C);
        e.At(e.Foot.X, e.Foot.Y, size, () =>
        {
            // Climbing roses and hanging ivy exclude each other: a seed divisible by 3 gives ivy
            // and a bench, any other gives roses. Ice, space and cave get neither plant, though
            // the bench can still appear.
            if (place is not ("ice" or "space" or "cave") && e.Seed % 3 != 0)
                for (var i = 0; i < 30; i++)
                {
                    // Up beside the door, then along its arch.
                    float t = i / 29f, bow = MathF.Max(0, t - 0.52f) / 0.48f * 2.2f;
                    float rise = MathF.Min(t, 0.52f) / 0.52f * (Height - WIDTH * 0.5f), r = WIDTH * 0.5f + 128;
                    var (sin, cos) = MathF.SinCos(bow);
                    // The sway of up to 30 applies to the lower stretch alone; along the arch the
                    // branch keeps to its radius of 313.
                    float px = side * (cos * r + (t < 0.5f ? 30 * MathF.Sin(t * 17) : 0)), py = -rise - sin * r * 0.96f;
                    e.Crown(px, py, 78 - t * 26, 70 - t * 20, leaf.Lift(e.Between(-0.1f, 0.06f)), 0.62f);
                    if (!e.Snowy && i % 2 == 0)
                        Plants.RoseHead(e, px + e.Between(-44, 44), py + e.Between(-36, 36), e.Between(17, 31), e.Accent ?? Hex(0xE2587C));
                }
            // A positive y lies below the door's foot, so the tubs and bench stand in front of the
            // threshold.
            Things.Tub(e, side * 330, 130, 300);
            Things.Tub(e, -side * 300, 74, 210);
            if (e.Seed % 3 == 0) Bench(e, -side * 520, 120, 150);
        });
        // Outside the At block, so the ivy is placed in picture coordinates and does not scale
        // with the door.
        if (place is not ("ice" or "space" or "cave") && e.Seed % 3 == 0)
            for (var i = 0; i < 15; i++)        // ivy hanging from the eaves
            {
                // Strands hang shortest over the door. The middle one drops 90 to 180, the
                // outermost 320 to 410.
                float x = i * 78 + e.Between(-20, 20), drop = 90 + 230 * MathF.Pow(MathF.Abs(i - 7) / 7f, 1.6f) + e.Between(0, 90);
                for (var y = -20f; y < drop; y += 42)
                {
                    e.Crown(
                        x + e.Between(-12, 12), y, 58 - y * 0.08f, 46, leaf.Lift(e.Between(-0.1f, 0.08f)),
                        0.7f, i % 3 == 0 ? e.Accent ?? Hex(0xB48AE0) : null);
                }
            }
        Things.Tub(e, e.Foot.X + side * 470, e.Foot.Y + 330, 400);
        e.Hem(540 - side * 400, 1930, 330, 1.4f);
    }

    /// <summary>
    /// half is half the seat's width, and foot is where the legs stand.
    /// </summary>
    private static void Bench(Easel e, float x, float foot, float half)
    {
        var own = e.Accent ?? Hex(0x5E8A86);
        foreach (var dx in new[] { -half * 0.8f, half * 0.8f }) e.Solid(Paths.Box(x + dx - 8, foot - 90, x + dx + 8, foot, 3), own.Lift(-0.3f));
        for (var i = 0; i < 4; i++) e.Solid(Paths.Box(x - half, foot - 190 + i * 26, x + half, foot - 172 + i * 26, 4), own);
        // The seat covers the tops of the legs, and is 14 wider on each side at its front edge to
        // show its depth.
        e.Solid(Paths.Poly(x - half, foot - 92, x + half, foot - 92, x + half + 14, foot - 70, x - half - 14, foot - 70), own.Lift(0.14f));
        e.Solid(
            Paths.Smooth(x - half * 0.8f, foot - 92, x - half * 0.86f, foot - 150, x - half * 0.3f, foot - 160, x - half * 0.24f, foot - 92),
            Hex(0xE2587C));
    }
}
