using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>A door so near that it fills the picture: its wall, its lamps, what grows there, and a look inside.</summary>
internal static class CloseDoor
{
    public const float WIDTH = 370;

    private const float Height = 800;

    private sealed record Style(uint Wall, Action<Easel, SKColor> Surface, float Point, uint Leaf, uint Frame);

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
        var wall = building.Color ?? Colors.Hex(style.Wall);
        e.Depth = 0;
        e.Down(Shapes.Box(-10, -10, 1090, foot + 20), e.Seen(wall).Mix(e.Shaded(wall), 0.55f), e.Seen(wall), e.Seen(wall).Mix(e.Lit(wall), 0.35f));
        style.Surface(e, wall);
        // Light falls in from the upper corner, broken by leaves; lamps warm the wall beside the door.
        e.Shine(540 + e.Side * 620, 60, 1050, e.Light.Sun.Fade(0.42f));
        for (var i = 0; i < 60; i++) e.Shine(e.Between(0, 1080), e.Between(0, 1300), e.Between(30, 110), e.Light.Shade.Fade(0.2f), SKBlendMode.SrcOver, 0.7f);
        e.Shine(x, foot - Height * 0.5f, 560, Colors.Hex(0xFFB468).Fade(0.22f + 0.3f * e.Light.Lamps));
        Floor(e, foot);
        e.At(x, foot, size, () =>
        {
            Window(e, e.Side * 425, -330, building.Name);
            Door(e, style, 0, 0, Room(building.Name, e.Seed));
            if (building.Name is not ("tent" or "pagoda")) Above(e, 0, -Height - 120, building.Name);
            foreach (var side in new[] { -1, 1 })
            {
                var lamp = side * (WIDTH * 0.5f + 77);
                e.Line(Shapes.Open(lamp, -690, lamp + side * 6, -744, lamp, -770), 9, e.Seen(Colors.Hex(0x4A3A58)));
                Things.Lantern(e, lamp, -540, 170);
            }
        });
    }

    /// <summary>What one sees through the open door.</summary>
    private static string Room(string building, int seed) => building switch
    {
        "bookhouse" => "books",
        "castle" or "tower" or "lighthouse" or "observatory" or "clocktower" or "theatre" or "lift" => "stairs",
        "greenhouse" or "moongate" or "gate" or "arcade" or "hollow" => "garden",
        _ => new[] { "jewels", "stairs", "jewels", "garden" }[seed % 4],
    };

    private static void Door(Easel e, Style style, float x, float foot, string room)
    {
        SKColor frame = Colors.Hex(style.Frame), leaf = e.Accent ?? Colors.Hex(style.Leaf);
        var point = style.Point;
        foreach (var (grow, color) in new[] { (130f, frame.Lift(-0.12f)), (96f, frame), (44f, frame.Lift(0.14f)) }) e.Solid(Shapes.Arch(x, foot, WIDTH + grow, Height + grow * 0.55f, point), color);
        if (point >= 0)
            for (var i = 0; i <= 12; i++)       // the stones of the arch
            {
                var (sin, cos) = MathF.SinCos(i / 12f * MathF.PI);
                float cy = foot - Height + WIDTH / 2;
                e.Line(Shapes.Open(x + cos * WIDTH * 0.53f, cy - sin * WIDTH * 0.53f, x + cos * WIDTH * 0.67f, cy - sin * WIDTH * 0.66f), 4, e.Shaded(frame.Lift(-0.3f)).Fade(0.6f));
            }
        for (var side = -1; side <= 1; side += 2)
            for (var y = foot - 40f; y > foot - Height + WIDTH * 0.5f; y -= 92) e.Line(Shapes.Open(x + side * WIDTH * 0.54f, y, x + side * WIDTH * 0.67f, y), 4, e.Shaded(frame.Lift(-0.3f)).Fade(0.6f));
        Inside(e, x, foot, point, room);
        for (var side = -1; side <= 1; side += 2) Leaf(e, x, foot, side, leaf, point);
        Doorway.Steps(e, x, foot, WIDTH * 1.4f, 4);
        if (point >= 0) Things.Jewel(e, x, foot - Height + 6, 120);
        e.Glow(x, foot - Height * 0.4f, 620, Colors.Hex(0xFFA050).Fade(0.34f + 0.26f * e.Light.Lamps));
    }

    /// <summary>One leaf of the door, swung towards the viewer.</summary>
    private static void Leaf(Easel e, float x, float foot, int side, SKColor own, float point)
    {
        float hinge = x + side * WIDTH * 0.5f, free = x + side * (WIDTH * 0.5f + 118), spring = point < 0 ? Height : Height - WIDTH * 0.42f, top = point < 0 ? Height * 1.04f : Height * 0.99f;
        using var leaf = point < 0
            ? Shapes.Poly(hinge, foot, free, foot + 34, free, foot - top, hinge, foot - spring)
            : Shapes.Poly(hinge, foot, free, foot + 34, free, foot - top, hinge + side * 74, foot - spring - 118, hinge + side * 30, foot - spring - 66, hinge, foot - spring);
        e.Solid(new SKPath(leaf), own);
        e.Within(new SKPath(leaf), () =>
        {
            var grain = new Dabs(Brushes.Kind.Stroke);
            for (var i = 0; i < 60; i++) grain.Add(e.Random, e.Between(MathF.Min(hinge, free), MathF.Max(hinge, free)), foot - e.Between(0, 1) * Height, e.Between(50, 130), MathF.PI / 2, (e.Chance(0.5f) ? e.Lit(own) : e.Shaded(own)).Fade(0.3f));
            grain.Draw(e.Canvas);
        });
        for (var i = 0; i < 3; i++)
        {
            float low = foot - 50 - i * 226, high = low - 186, a = hinge + side * 22, b = free - side * 18;
            e.Solid(Shapes.Poly(a, low, b, low + 20, b, high - 4, a, high), own.Lift(-0.18f));
            e.Line(Shapes.Poly(a, low, b, low + 20, b, high - 4, a, high), 4, e.Lit(own.Lift(0.2f)).Fade(0.8f));
            float mx = (a + b) / 2, my = (low + high) / 2;
            e.Fill(Shapes.Star(mx, my, 30, 4, 0.3f), e.Lit(Doorway.Gold).Fade(0.85f));
        }
        e.Solid(Shapes.Oval(free - side * 12, foot - 330, 11, 15), Doorway.Gold);
        e.Line(Shapes.Oval(free - side * 12, foot - 300, 14, 20), 6, e.Lit(Doorway.Gold));
    }

    /// <summary>A hall with a chandelier and shelves, a staircase, or a garden; the best jewel stands on its stand.</summary>
    private static void Inside(Easel e, float x, float foot, float point, string room) => e.Within(Shapes.Arch(x, foot, WIDTH, Height, point), () =>
    {
        e.Down(Shapes.Box(x - WIDTH, foot - Height, x + WIDTH, foot), Colors.Hex(0x7A3440), Colors.Hex(0xD98048), Colors.Hex(0xFFD08A), Colors.Hex(0xFFE9B8));
        float back = foot - 150, half = WIDTH * 0.27f, head = foot - Height * 0.76f;
        e.Fill(Shapes.Poly(x - WIDTH, foot + 60, x - half, back, x - half, head, x - WIDTH, foot - Height * 1.25f), Colors.Hex(0xB8583E).Fade(0.55f));
        e.Fill(Shapes.Poly(x + WIDTH, foot + 60, x + half, back, x + half, head, x + WIDTH, foot - Height * 1.25f), Colors.Hex(0xC8683E).Fade(0.45f));
        for (var row = 0; row < 6; row++)       // a floor of light and dark tiles
            for (var i = -4; i < 4; i++)
            {
                if ((row + i & 1) == 0) continue;
                float a = back + (foot - back) * row * row / 36f, b = back + (foot - back) * (row + 1) * (row + 1) / 36f, wa = half * 0.34f * (1 + (a - back) / 110), wb = half * 0.34f * (1 + (b - back) / 110);
                e.Fill(Shapes.Poly(x + i * wa, a, x + (i + 1) * wa, a, x + (i + 1) * wb, b, x + i * wb, b), Colors.Hex(0x9A4A4A).Fade(0.55f));
            }
        switch (room)
        {
            case "stairs": Staircase(e, x, back, half); break;
            case "garden": Garden(e, x, foot, back); break;
            default:
                e.Fill(Shapes.Arch(x, back, half * 1.3f, Height * 0.46f), Colors.Hex(0xFFF2CC));       // a window at the end of the hall
                for (var i = 0; i < 4; i++) e.Crown(x - half * 0.5f + i * half * 0.33f, back - 26 - i % 2 * 20, 26, 30, Colors.Hex(0x8AA860), 0.9f, Colors.Hex(0xF6B0BE));
                Shelves(e, x, back, half, room == "books");
                break;
        }
        if (room == "garden") return;
        float lamp = foot - Height * 0.7f;
        e.Line(Shapes.Open(x, foot - Height, x, lamp), 4, Colors.Hex(0x8A4A3A));
        e.Line(Shapes.Open(x - 66, lamp - 10, x - 40, lamp + 26, x, lamp + 34, x + 40, lamp + 26, x + 66, lamp - 10), 6, Colors.Hex(0xE8A850));
        for (var i = -2; i <= 2; i++)
        {
            e.Fill(Shapes.Oval(x + i * 33, lamp - 18 + (2 - Math.Abs(i)) * 14, 7, 12), Colors.Hex(0xFFFBE0));
            e.Glow(x + i * 33, lamp - 18, 80, Colors.Hex(0xFFD890).Fade(0.5f));
        }
        if (room == "stairs") return;
        e.Solid(Shapes.Smooth(x - 52, foot - 40, x - 30, foot - 90, x - 44, foot - 196, x + 44, foot - 196, x + 30, foot - 90, x + 52, foot - 40), Colors.Hex(0x7A2A4E));
        e.Solid(Shapes.Oval(x, foot - 198, 54, 13), Colors.Hex(0xF2C46A));
        Things.Jewel(e, x, foot - 204, 116, e.Accent ?? Colors.Hex(0xE2365E));
    });

    private static readonly uint[] StoneColors = [0xE2466C, 0x4E7EE6, 0x2FAE7C, 0xF2B446, 0x9A62E0];

    private static void Shelves(Easel e, float x, float back, float half, bool books)
    {
        for (var side = -1; side <= 1; side += 2)
            for (var shelf = 0; shelf < 4; shelf++)
            {
                float far = back - 60 - shelf * 82, near = far - (shelf - 0.6f) * 34 + 40;
                if (books)
                    for (var i = 0; i < 11; i++)
                    {
                        float t = i / 11f, wide = (WIDTH * 0.5f - half) / 11, bx = x + side * (half + t * (WIDTH * 0.5f - half)), by = far + (near - far) * t, high = 44 + t * 26 - i % 3 * 7;
                        e.Fill(Shapes.Poly(bx, by, bx + side * wide * 0.9f, by + (near - far) / 11, bx + side * wide * 0.9f, by + (near - far) / 11 - high - 2, bx, by - high), Colors.Hex(StoneColors[(i + shelf * 2) % 5]).Mix(Colors.Hex(0x7A2E36), 0.35f));
                    }
                else
                    for (var i = 0; i < 3; i++)
                    {
                        float t = 0.2f + i * 0.3f, size = 30 + t * 22, jx = x + side * (half + (WIDTH * 0.5f - half) * t), jy = far + (near - far) * t - 3;
                        e.Fill(Shapes.Poly(jx - size * 0.24f, jy - size * 0.7f, jx + size * 0.24f, jy - size * 0.7f, jx + size * 0.42f, jy - size * 0.42f, jx, jy, jx - size * 0.42f, jy - size * 0.42f), Colors.Hex(StoneColors[(i + shelf + (side > 0 ? 2 : 0)) % 5]));
                        e.Fill(Shapes.Poly(jx - size * 0.24f, jy - size * 0.7f, jx + size * 0.05f, jy - size * 0.7f, jx - size * 0.08f, jy - size * 0.42f, jx - size * 0.42f, jy - size * 0.42f), SKColors.White.Fade(0.6f));
                    }
                e.Line(Shapes.Open(x + side * half, far, x + side * WIDTH * 0.5f, near), 7, Colors.Hex(0x6A2E36));
            }
    }

    /// <summary>A staircase with a runner that turns out of sight, below a round window.</summary>
    private static void Staircase(Easel e, float x, float back, float half)
    {
        e.Fill(Shapes.Oval(x + half * 0.2f, back - 470, 62, 62), Colors.Hex(0x6A3A4E));
        e.Down(Shapes.Oval(x + half * 0.2f, back - 470, 50, 50), Colors.Hex(0x5E7EC8), Colors.Hex(0xF6D8C0));
        e.Line(Shapes.Open(x + half * 0.2f, back - 520, x + half * 0.2f, back - 420), 5, Colors.Hex(0x6A3A4E));
        e.Line(Shapes.Open(x + half * 0.2f - 50, back - 470, x + half * 0.2f + 50, back - 470), 5, Colors.Hex(0x6A3A4E));
        var side = e.Side;
        for (var i = 13; i >= 0; i--)
        {
            float up = i / 13f, y = back + 66 - up * 380, wide = half * (1.5f - up * 0.7f), sx = x - side * (up * up * 74 - 16);
            e.Fill(Shapes.Box(sx - wide, y, sx + wide, y + 40, 2), Colors.Hex(0xB8684A).Mix(Colors.Hex(0xF2B070), up));
            e.Fill(Shapes.Box(sx - wide, y, sx + wide, y + 9, 2), Colors.Hex(0xFFE2AC));
            e.Fill(Shapes.Box(sx - wide * 0.52f, y, sx + wide * 0.52f, y + 40, 2), (e.Accent ?? Colors.Hex(0xB8304E)).Lift(0.12f * up));
            e.Fill(Shapes.Box(sx - wide * 0.52f, y, sx + wide * 0.52f, y + 8, 2), (e.Accent ?? Colors.Hex(0xB8304E)).Lift(0.3f));
        }
        foreach (var rail in new[] { -1, 1 })
        {
            List<float> line = [];
            for (var i = 0; i <= 13; i++)
            {
                float up = i / 13f, y = back + 66 - up * 380, px = x - side * (up * up * 74 - 16) + rail * half * (1.5f - up * 0.7f);
                line.AddRange([px, y - 74 + up * 20]);
                e.Line(Shapes.Open(px, y + 4, px, y - 74 + up * 20), 5 - up * 2, Colors.Hex(0x7A3A3E));
            }
            e.Line(Shapes.Open([.. line]), 10, Colors.Hex(0xE8A850));
        }
    }

    /// <summary>A walled garden behind the house, with a tree in bloom.</summary>
    private static void Garden(Easel e, float x, float foot, float back)
    {
        e.Down(Shapes.Box(x - WIDTH, foot - Height, x + WIDTH, back), Colors.Hex(0xF6B878), Colors.Hex(0xFFE6B4), Colors.Hex(0xFFF6D8));
        for (var i = 0; i < 6; i++) e.Crown(x - 190 + i * 76, back - 50 - i % 2 * 30, 66, 80, Colors.Hex(0x8AA45C), 0.8f, e.Accent ?? Colors.Hex(0xF2A0B4));
        Plants.Tree(e, x + e.Side * 70, back + 6, 470, (e.Accent ?? Colors.Hex(0xF6A8C0)).Lift(0.15f));
        e.Fill(Shapes.Poly(x - WIDTH, foot, x - WIDTH, back - 6, x + WIDTH, back - 6, x + WIDTH, foot), Colors.Hex(0x9AAE58));
        e.Fill(Shapes.Smooth(x - 90, foot + 10, x - 46, back + 60, x - 20, back - 4, x + 22, back - 4, x + 44, back + 60, x + 90, foot + 10), Colors.Hex(0xFFE2B0));
        for (var i = 0; i < 26; i++)
        {
            float near = e.Random.NextSingle(), side = e.Chance(0.5f) ? -1 : 1;
            Plants.Flower(e, "any", x + side * (60 + near * 40 + e.Between(0, 90)), back + 10 + near * 140, 40 + near * 60);
        }
    }

    private static void Floor(Easel e, float foot)
    {
        var own = e.Soil is Soil.Grass or Soil.Sand or Soil.Sea && !e.Snowy ? Colors.Hex(0xB79C98) : e.Earth;
        e.Down(Shapes.Box(-10, foot, 1090, 1940), e.Seen(own).Mix(e.Lit(own), 0.4f), e.Seen(own), e.Shaded(own));
        var row = 0;
        for (float y = foot, high = 44; y < 1940; y += high, high *= 1.3f, row++)
            for (var x = -120f + row % 2 * 70; x < 1100; x += high * 3.1f)
            {
                var stone = own.Lift(e.Between(-0.12f, 0.12f));
                e.Fill(Shapes.Box(x + 4, y + 4, x + high * 3.1f - 5, y + high - 4, high * 0.22f), e.Seen(stone).Mix(e.Lit(stone), e.Between(0, 0.5f)).Mix(e.Shaded(stone), row * 0.1f));
                if (e.Chance(0.35f) && e.Soil == Soil.Grass) e.Hem(x, y + 8, 60, 0.7f);
            }
        e.Shine(e.Foot.X, foot + 130, 470, Colors.Hex(0xFFB060).Fade(0.3f + 0.2f * e.Light.Lamps), flat: 0.5f);
        e.Down(Shapes.Box(-10, foot - 70, 1090, foot + 6), e.Light.Shade.Fade(0), e.Light.Shade.Fade(0.45f));
    }

    /// <summary>A window beside the door; somebody has put out the best pieces.</summary>
    private static void Window(Easel e, float x, float sill, string building)
    {
        if (building is "greenhouse" or "tent" or "theatre") return;
        var frame = e.Accent ?? Colors.Hex(0x6A3E4A);
        float half = 118, high = 330;
        e.Solid(Shapes.Arch(x, sill + 14, half * 2 + 50, high + 40), Doorway.Stone.Lift(0.1f));
        var pane = Shapes.Arch(x, sill, half * 2, high);
        e.Down(new SKPath(pane), Colors.Hex(0xF2A860), Colors.Hex(0xFFE2A0), Colors.Hex(0xFFD08A));
        e.Within(pane, () =>
        {
            for (var i = -1; i <= 1; i++) Things.Jewel(e, x + i * 70, sill - 8, i == 0 ? 96 : 70, Colors.Hex(new[] { 0x4E7EE6u, 0xE2466Cu, 0x2FAE7Cu }[i + 1]));
            for (var side = -1; side <= 1; side += 2)
                for (var i = 0; i < 3; i++) e.Solid(Shapes.Smooth(x + side * (half - i * 16 + 6), sill - high, x + side * (half - i * 16 - 26), sill - high * 0.9f, x + side * (half + 6 - i * 3), sill - high * 0.4f), frame.Lift(0.2f - i * 0.1f));
        });
        e.Line(Shapes.Open(x, sill, x, sill - high), 9, e.Seen(frame));
        e.Line(Shapes.Open(x - half, sill - high * 0.56f, x + half, sill - high * 0.56f), 8, e.Seen(frame));
        e.Line(Shapes.Arch(x, sill, half * 2, high), 13, e.Seen(frame));
        e.Solid(Shapes.Box(x - half - 34, sill + 6, x + half + 34, sill + 66, 6), Doorway.Wood);
        for (var i = 0; i < 6; i++) e.Crown(x - half + i * half * 0.4f, sill - 2 + i % 2 * 12, 52, 34, Colors.Hex(0x44704C), 0.9f, e.Accent ?? Colors.Hex(new[] { 0xF28CA8u, 0xFFE0B0u, 0xE25A78u }[i % 3]));
        for (var i = 0; i < 4; i++) e.Crown(x - half * 0.8f + i * half * 0.55f, sill + 74 + i % 2 * 20, 26, 44, Colors.Hex(0x4C7C54), 0.9f);
        e.Glow(x, sill - high / 2, 300, Colors.Hex(0xFFB060).Fade(0.36f * MathF.Max(0.4f, e.Light.Lamps)));
    }

    /// <summary>What hangs over the door: a sign on an iron arm, an awning or a clock.</summary>
    private static void Above(Easel e, float x, float y, string building)
    {
        var iron = Colors.Hex(0x4A3A58);
        var side = e.Side;
        if (building is "clocktower" or "giantclock" or "lift") Things.Dial(e, x, y - 110, 120);
        float arm = x + side * 300, top = y + 60;
        e.Line(Shapes.Open(540 + side * 560, top, arm - side * 60, top), 12, e.Seen(iron));
        e.Line(Shapes.Open(540 + side * 560, top + 90, arm + side * 90, top + 46, arm + side * 20, top + 4), 8, e.Seen(iron));
        foreach (var dx in new[] { -56f, 56f }) e.Line(Shapes.Open(arm + side * 40 + dx, top, arm + side * 40 + dx, top + 46), 4, e.Shaded(iron));
        var own = e.Accent ?? Colors.Hex(0x7A2E52);
        e.Solid(Shapes.Smooth(arm + side * 40 - 96, top + 50, arm + side * 40, top + 40, arm + side * 40 + 96, top + 50, arm + side * 40 + 88, top + 150, arm + side * 40, top + 196, arm + side * 40 - 88, top + 150), own);
        e.Line(Shapes.Smooth(arm + side * 40 - 84, top + 60, arm + side * 40, top + 52, arm + side * 40 + 84, top + 60, arm + side * 40 + 76, top + 144, arm + side * 40, top + 184, arm + side * 40 - 76, top + 144), 4, e.Lit(Doorway.Gold));
        Things.Jewel(e, arm + side * 40, top + 164, 88, Colors.Hex(0xFFD070));
    }

    /// <summary>Roses that climb over the door, or ivy that hangs from above; pots, and a bench.</summary>
    public static void Near(Easel e, string place)
    {
        e.Depth = 0;
        float side = -e.Side, size = e.DoorWidth / WIDTH;
        var leaf = e.Snowy ? Colors.Hex(0x8FA4B8) : place == "underwater" ? Colors.Hex(0x2E8474) : Colors.Hex(0x3A6A4C);
        e.At(e.Foot.X, e.Foot.Y, size, () =>
        {
            if (place is not ("ice" or "space" or "cave") && e.Seed % 3 != 0)
                for (var i = 0; i < 30; i++)
                {
                    // Up beside the door, then along its arch.
                    float t = i / 29f, bow = MathF.Max(0, t - 0.52f) / 0.48f * 2.2f, rise = MathF.Min(t, 0.52f) / 0.52f * (Height - WIDTH * 0.5f), r = WIDTH * 0.5f + 128;
                    var (sin, cos) = MathF.SinCos(bow);
                    float px = side * (cos * r + (t < 0.5f ? 30 * MathF.Sin(t * 17) : 0)), py = -rise - sin * r * 0.96f;
                    e.Crown(px, py, 78 - t * 26, 70 - t * 20, leaf.Lift(e.Between(-0.1f, 0.06f)), 0.62f);
                    if (!e.Snowy && i % 2 == 0) Plants.RoseHead(e, px + e.Between(-44, 44), py + e.Between(-36, 36), e.Between(17, 31), e.Accent ?? Colors.Hex(0xE2587C));
                }
            Things.Tub(e, side * 330, 130, 300);
            Things.Tub(e, -side * 300, 74, 210);
            if (e.Seed % 3 == 0) Bench(e, -side * 520, 120, 150);
        });
        if (place is not ("ice" or "space" or "cave") && e.Seed % 3 == 0)
            for (var i = 0; i < 15; i++)        // ivy hanging from the eaves
            {
                float x = i * 78 + e.Between(-20, 20), drop = 90 + 230 * MathF.Pow(MathF.Abs(i - 7) / 7f, 1.6f) + e.Between(0, 90);
                for (var y = -20f; y < drop; y += 42) e.Crown(x + e.Between(-12, 12), y, 58 - y * 0.08f, 46, leaf.Lift(e.Between(-0.1f, 0.08f)), 0.7f, i % 3 == 0 ? e.Accent ?? Colors.Hex(0xB48AE0) : null);
            }
        Things.Tub(e, e.Foot.X + side * 470, e.Foot.Y + 330, 400);
        e.Hem(540 - side * 400, 1930, 330, 1.4f);
    }

    private static void Bench(Easel e, float x, float foot, float half)
    {
        var own = e.Accent ?? Colors.Hex(0x5E8A86);
        foreach (var dx in new[] { -half * 0.8f, half * 0.8f }) e.Solid(Shapes.Box(x + dx - 8, foot - 90, x + dx + 8, foot, 3), own.Lift(-0.3f));
        for (var i = 0; i < 4; i++) e.Solid(Shapes.Box(x - half, foot - 190 + i * 26, x + half, foot - 172 + i * 26, 4), own);
        e.Solid(Shapes.Poly(x - half, foot - 92, x + half, foot - 92, x + half + 14, foot - 70, x - half - 14, foot - 70), own.Lift(0.14f));
        e.Solid(Shapes.Smooth(x - half * 0.8f, foot - 92, x - half * 0.86f, foot - 150, x - half * 0.3f, foot - 160, x - half * 0.24f, foot - 92), Colors.Hex(0xE2587C));
    }

    private static void Stones(Easel e, SKColor own) => Doorway.Courses(e, Shapes.Box(-10, -10, 1090, e.Foot.Y), own, 78, 0.42f);

    private static void Bricks(Easel e, SKColor own) => Doorway.Courses(e, Shapes.Box(-10, -10, 1090, e.Foot.Y), own, 34, 0.45f);

    private static void Timber(Easel e, SKColor own)
    {
        Doorway.Courses(e, Shapes.Box(-10, -10, 1090, e.Foot.Y), own, 60, 0.12f);
        var beam = Doorway.Wood.Lift(-0.2f);
        void Beam(float ax, float ay, float bx, float by) => e.Line(Shapes.Open(ax, ay, (ax + bx) / 2 + 3, (ay + by) / 2, bx, by), 44, e.Seen(beam));
        foreach (var y in new[] { 120f, 480f }) Beam(-20, y, 1100, y + 6);
        foreach (var x in new[] { 60f, 360f, 700f, 1020f }) Beam(x, -20, x, e.Foot.Y);
        Beam(80, 460, 340, 140);
        Beam(1000, 460, 720, 140);
    }

    private static void Boards(Easel e, SKColor own, float wide, bool rivets)
    {
        for (var x = -10f; x < 1090; x += wide)
        {
            var board = own.Lift(e.Between(-0.1f, 0.1f));
            e.Turned(Shapes.Box(x, -10, x + wide - 4, e.Foot.Y, 2), board);
            if (!rivets) continue;
            for (var y = 30f; y < e.Foot.Y; y += 190)
            {
                e.Line(Shapes.Open(x, y, x + wide - 4, y), 5, e.Shaded(board));
                foreach (var dx in new[] { 16f, wide - 20 }) e.Fill(Shapes.Oval(x + dx, y + 24, 7, 7), e.Lit(Doorway.Gold));
            }
        }
        var grain = new Dabs(Brushes.Kind.Stroke);
        for (var i = 0; i < 420; i++) grain.Add(e.Random, e.Between(0, 1080), e.Between(0, e.Foot.Y), e.Between(60, 190), MathF.PI / 2 + e.Between(-0.03f, 0.03f), (e.Chance(0.5f) ? e.Lit(own) : e.Shaded(own)).Fade(0.25f));
        grain.Draw(e.Canvas);
    }

    private static void Planks(Easel e, SKColor own) => Boards(e, own, 74, false);

    private static void Plates(Easel e, SKColor own)
    {
        Boards(e, own, 180, true);
        for (var i = 0; i < 4; i++) Things.Gear(e, 120 + i * 290, 330 + i % 2 * 130, 250 + i % 2 * 110);
    }

    private static void Cloth(Easel e, SKColor own)
    {
        for (var i = 0; i < 15; i++)
        {
            float x = i * 78 - 30;
            e.Turned(Shapes.Smooth(x - 10, -20, x + 88, -20, x + 78, 640, x + 90, e.Foot.Y + 10, x - 12, e.Foot.Y + 10, x, 640), i % 2 == 0 ? own : own.Mix(Colors.Hex(0xFFE8CC), 0.82f));
        }
        for (var i = 0; i < 10; i++)
        {
            e.Solid(Shapes.Smooth(i * 124 - 70, -20, i * 124 + 62, -20, i * 124 + 52, 120, i * 124 - 4, 190, i * 124 - 60, 120), own.Lift(i % 2 * 0.1f - 0.08f));
            e.Fill(Shapes.Oval(i * 124 - 4, 196, 14, 16), e.Lit(Doorway.Gold));
        }
    }

    private static void Screens(Easel e, SKColor own)
    {
        var red = e.Accent ?? Colors.Hex(0x9A3038);
        e.Down(Shapes.Box(-10, 200, 1090, e.Foot.Y - 240), Colors.Hex(0xFFE6B8).Mix(e.Seen(own), 0.3f), Colors.Hex(0xF8C080).Mix(e.Seen(own), 0.3f));
        for (var x = 0f; x < 1100; x += 90) e.Line(Shapes.Open(x, 200, x, e.Foot.Y - 240), 7, e.Seen(Doorway.Wood.Lift(-0.2f)));
        for (var y = 200f; y < e.Foot.Y - 200; y += 130) e.Line(Shapes.Open(-10, y, 1090, y), 7, e.Seen(Doorway.Wood.Lift(-0.2f)));
        foreach (var y in new[] { 150f, e.Foot.Y - 236 }) e.Solid(Shapes.Box(-10, y, 1090, y + 54), red);
        foreach (var x in new[] { 30f, 1050f }) e.Turned(Shapes.Box(x - 36, -10, x + 36, e.Foot.Y), red);
        for (var i = 0; i < 6; i++) Things.PaperLantern(e, 110 + i * 172, 40 + i % 2 * 30, 150, i % 2 == 0 ? Colors.Hex(0xF2605A) : Colors.Hex(0xFFC668));
    }

    private static void Tiles(Easel e, SKColor own)
    {
        for (var y = 0; y < 15; y++)
            for (var x = 0; x < 12; x++)
            {
                float px = x * 96 + 10, py = y * 96 + 20;
                var blue = Colors.Hex((x + y) % 2 == 0 ? 0x3E7EB4u : 0x35A0A0u);
                e.Fill(Shapes.Star(px, py, 46, 4, 0.44f), e.Seen(blue).Fade(0.75f));
                e.Fill(Shapes.Oval(px + 48, py + 48, 9, 9), e.Lit(Doorway.Gold));
            }
    }

    private static void Glass(Easel e, SKColor own)
    {
        e.Down(Shapes.Box(-10, -10, 1090, e.Foot.Y), Colors.Hex(0xFFE6B0).Mix(e.Light.Low, 0.4f), Colors.Hex(0xF2C888).Mix(e.Seen(own), 0.3f), e.Seen(own));
        for (var i = 0; i < 26; i++) e.Crown(e.Between(0, 1080), e.Between(500, e.Foot.Y), e.Between(70, 130), e.Between(70, 120), Colors.Hex(0x4E8A5C), 0.7f, i % 3 == 0 ? e.Accent ?? Colors.Hex(0xF28CA8) : null);
        Plants.Palm(e, 150, e.Foot.Y, 1230);
        Plants.Palm(e, 930, e.Foot.Y, 1080);
        var frame = Colors.Hex(0xF2EAD8);
        for (var x = 30f; x < 1100; x += 170) e.Line(Shapes.Open(x, -10, x, e.Foot.Y), 13, e.Seen(frame));
        foreach (var y in new[] { 150f, 420f, 690f, 960f }) e.Line(Shapes.Open(-10, y, 1090, y), 11, e.Lit(frame));
        for (var i = 0; i < 6; i++) e.Line(Shapes.Open(60 + i * 190, 380, 170 + i * 190, 170), 26 - i * 3, SKColors.White.Fade(0.16f));
        e.Solid(Shapes.Box(-10, e.Foot.Y - 130, 1090, e.Foot.Y + 6), Colors.Hex(0xC48A78));
    }

    private static void Bark(Easel e, SKColor own)
    {
        for (var i = 0; i < 90; i++)
        {
            float x = e.Between(-20, 1100), bend = (x - e.Foot.X) * 0.16f;
            e.Line(Shapes.Open(x - bend, -20, x + e.Between(-24, 24), 500, x + e.Between(-20, 20), 900, x + bend, e.Foot.Y + 10), e.Between(6, 26), (e.Chance(0.45f) ? e.Lit(own) : e.Shaded(own.Lift(-0.25f))).Fade(0.42f));
        }
        foreach (var (x, y, r) in new[] { (150f, 300f, 70f), (940f, 240f, 56f) })
            for (var i = 0; i < 4; i++) e.Line(Shapes.Oval(x, y, r - i * 15, (r - i * 15) * 1.3f), 7, e.Shaded(own.Lift(-0.3f)).Fade(0.7f));
        for (var i = 0; i < 5; i++) Plants.Mushroom(e, 540 - e.Side * (470 - i % 2 * 50), 430 + i * 130, 90, Colors.Hex(0xE8A060));
    }

    private static void Rocks(Easel e, SKColor own)
    {
        for (var row = 0; row < 9; row++)
            for (var i = 0; i < 6; i++) Besides.Boulder(e, i * 220 - 20 + row % 2 * 110 + e.Between(-30, 30), 190 + row * 156, e.Between(130, 170), own.Lift(e.Between(-0.1f, 0.08f)));
    }
}
