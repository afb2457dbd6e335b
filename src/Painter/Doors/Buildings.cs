using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The entrances. Each stands on its threshold, which is the origin; the composer puts it into the picture.</summary>
internal static partial class Buildings
{
    /// <summary>How each is painted, and how wide its door is.</summary>
    public static readonly Dictionary<string, (Action<Easel, SKColor?> Paint, float Door)> All = new()
    {
        ["lighthouse"] = (Lighthouse, 120),
        ["tower"] = (Tower, 130),
        ["castle"] = (Castle, 170),
        ["arch"] = (Arch, 190),
        ["gate"] = (Gate, 230),
        ["greenhouse"] = (Greenhouse, 150),
        ["windmill"] = (Windmill, 120),
        ["house"] = (House, 130),
        ["shop"] = (Shop, 140),
        ["temple"] = (Temple, 170),
        ["grotto"] = (Grotto, 170),
        ["hollow"] = (Hollow, 140),
        ["toadstool"] = (Toadstool, 120),
        ["tent"] = (Tent, 170),
        ["bridge"] = (Bridge, 260),
        ["clocktower"] = (ClockTower, 140),
        ["ship"] = (Ship, 130),
        ["pagoda"] = (Pagoda, 140),
        ["moongate"] = (MoonGate, 250),
        ["igloo"] = (Igloo, 140),
        ["pyramid"] = (Pyramid, 140),
        ["palace"] = (Palace, 160),
        ["observatory"] = (Observatory, 150),
        ["theatre"] = (Theatre, 210),
        ["portal"] = (Portal, 210),
        ["geode"] = (Geode, 170),
        ["giantlantern"] = (GiantLantern, 130),
        ["giantpumpkin"] = (GiantPumpkin, 130),
        ["teapot"] = (Teapot, 120),
        ["giantshell"] = (GiantShell, 140),
        ["giantclock"] = (GiantClock, 140),
        ["bookhouse"] = (BookHouse, 140),
        ["cake"] = (Cake, 130),
        ["rocket"] = (Rocket, 110),
        ["twins"] = (Twins, 120),
        ["store"] = (Store, 150),
        ["lift"] = (Lift, 140),
        ["arcade"] = (Arcade, 160),
    };

    private static readonly SKColor Stone = Doorway.Stone, Plaster = Doorway.Plaster, Wood = Doorway.Wood, Gold = Doorway.Gold;

    private static void Lighthouse(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Colors.Hex(0xC23A50);
        const float low = 122, high = 74, height = 690;
        SideHouse(e, e.Side < 0 ? 190 : -190, 130);
        using var wall = Shapes.Smooth(-low, 0, -low * 0.93f, -height * 0.2f, -high, -height * 0.98f, -high, -height, high, -height, high, -height * 0.98f, low * 0.93f, -height * 0.2f, low, 0, 0, 8);
        e.Turned(new SKPath(wall), Colors.Hex(0xF8EADC));
        e.Within(new SKPath(wall), () =>
        {
            for (var i = 0; i < 3; i++)
            {
                float y = -height * (0.36f + i * 0.24f);
                e.Turned(Shapes.Smooth(-150, y, 0, y + 16, 150, y, 150, y - 82, 0, y - 70, -150, y - 82), red);
            }
            Doorway.Courses(e, Shapes.Box(-130, -height, 130, 0), Colors.Hex(0xE8D2CC), 24, 0.16f);
        });
        foreach (var at in new[] { 0.44f, 0.68f }) Town.Window(e, e.Side * -8, -height * at, 26, 44, true);
        e.Turned(Shapes.Smooth(-high - 8, -height + 26, -high - 30, -height - 2, high + 30, -height - 2, high + 8, -height + 26), Colors.Hex(0x5A3A5E));
        for (var i = -5; i <= 5; i++) e.Line(Shapes.Open(i * 19, -height - 2, i * 19, -height - 38), 3, e.Seen(Gold));
        e.Line(Shapes.Open(-100, -height - 38, 0, -height - 34, 100, -height - 38), 4, e.Lit(Gold));
        e.Down(Shapes.Box(-50, -height - 112, 50, -height - 2, 8), Colors.Hex(0xFFF6D0), Colors.Hex(0xFFCC70));
        e.Shine(0, -height - 56, 62, SKColors.White);
        for (var i = -2; i <= 2; i++) e.Line(Shapes.Open(i * 24, -height - 110, i * 24, -height - 4), 4, e.Shaded(Colors.Hex(0x4A3050)));
        Doorway.Cone(e, 0, -height - 110, 74, 92, red);
        Beam(e, 0, -height - 56);
        Doorway.Open(e, 96, 178, 0, red.Lift(-0.15f), steps: 4);
    }

    /// <summary>The two arms of a beacon's light.</summary>
    private static void Beam(Easel e, float x, float y)
    {
        foreach (var (angle, reach) in new[] { (e.Side * -0.16f, 1f), (MathF.PI + e.Side * -0.16f, 0.8f) })
        {
            var (sin, cos) = MathF.SinCos(angle);
            float tx = x + cos * 900 * reach, ty = y + sin * 900 * reach;
            using var beam = Shapes.Poly(x, y - 12, tx - sin * 130, ty + cos * 130, tx + sin * 130, ty - cos * 130, x, y + 12);
            using var paint = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 12), Shader = SKShader.CreateRadialGradient(new(x, y), 860, [Colors.Hex(0xFFEFC0).Fade(0.7f * MathF.Max(0.4f, e.Light.Lamps)), Colors.Hex(0xFFE2A8).Fade(0)], SKShaderTileMode.Clamp) };
            e.Canvas.DrawPath(beam, paint);
        }
        e.Glow(x, y, 330, Colors.Hex(0xFFE0A0).Fade(0.85f));
    }

    private static void SideHouse(Easel e, float x, float half)
    {
        e.Solid(Shapes.Box(x - half, -130, x + half, 6), Plaster);
        Town.Window(e, x - half * 0.4f, -34, 34, 50, true);
        Town.Window(e, x + half * 0.4f, -34, 34, 50, true);
        e.Solid(Shapes.Poly(x - half * 1.16f, -122, x - half * 0.72f, -214, x + half * 0.72f, -214, x + half * 1.16f, -122), e.Snowy ? Colors.Hex(0xF0F2FF) : Colors.Hex(0x8A4458));
        e.Solid(Shapes.Box(x + half * 0.3f, -250, x + half * 0.5f, -200), Stone);
    }

    private static void Tower(Easel e, SKColor? color)
    {
        Doorway.Tower(e, -96, 0, 56, 46, 400, Stone.Lift(-0.06f), 20);
        Doorway.Cone(e, -96, -396, 62, 150, color);
        Doorway.Tower(e, 0, 0, 134, 104, 620, Stone, 25);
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
        e.Turned(Shapes.Poly(x - half, y + 28, x - half * 1.2f, y - 20, x + half * 1.2f, y - 20, x + half, y + 28), Stone.Lift(-0.14f));
    }

    /// <summary>Ivy that has climbed a wall.</summary>
    private static void Ivy(Easel e, float x, float foot, float half, float height)
    {
        if (e.Snowy || e.Soil is Soil.Rock or Soil.Sea or Soil.Cloud) return;
        for (var i = 0; i < 7; i++) e.Crown(x + e.Between(-0.4f, 0.4f) * half, foot - height * i / 7, half * (1 - i * 0.09f), height * 0.13f, Colors.Hex(0x4C7C4C), 0.8f, i > 2 ? e.Accent : null);
    }

    private static void Castle(Easel e, SKColor? color)
    {
        foreach (var (x, half, height) in new[] { (-70f, 44f, 700f), (96f, 52f, 790f) })
        {
            Doorway.Tower(e, x, -100, half, half * 0.94f, height - 100, Stone.Lift(-0.05f).Mix(e.Light.Haze, 0.15f), 20);
            Doorway.Cone(e, x, -height + 4, half * 1.34f, half * 3.2f, color);
            Town.Window(e, x, -height + 110, 24, 46, true, 1);
            Flag(e, x, -height - half * 3.3f, color);
        }
        using (var wall = Shapes.Box(-270, -350, 270, 6))
        {
            e.Solid(new SKPath(wall), Stone);
            Doorway.Courses(e, wall, Stone, 26);
        }
        for (var x = -262; x < 260; x += 58) e.Solid(Shapes.Box(x, -386, x + 34, -344, 2), Stone.Lift(0.08f));
        for (var side = -1; side <= 1; side += 2)
        {
            Doorway.Tower(e, side * 256, 8, 88, 78, 480, Stone.Lift(0.03f), 24);
            Corbels(e, side * 256, -470, 78);
            for (var i = -2; i <= 2; i++) e.Turned(Shapes.Box(side * 256 + i * 40 - 13, -528, side * 256 + i * 40 + 13, -484, 2), Stone.Lift(0.08f));
            Doorway.Cone(e, side * 256, -520, 84, 200, color);
            Town.Window(e, side * 256, -330, 30, 60, true, 1);
            Town.Window(e, side * 256, -170, 30, 60, true, 1);
            Banner(e, side * 132, -290, 46, 150, color ?? e.Accent ?? Colors.Hex(0xB02A52));
        }
        Doorway.Open(e, 150, 240, 1, Wood.Lift(-0.2f), steps: 3);
    }

    private static void Flag(Easel e, float x, float y, SKColor? color)
    {
        e.Line(Shapes.Open(x, y + 50, x, y - 40), 3, e.Seen(Gold));
        e.Solid(Shapes.Smooth(x, y - 40, x + 26, y - 32, x + 58, y - 38, x + 50, y - 24, x + 26, y - 14, x, y - 16), color ?? e.Accent ?? Colors.Hex(0xCF3056));
    }

    private static void Banner(Easel e, float x, float top, float width, float height, SKColor own)
    {
        e.Solid(Shapes.Poly(x - width / 2, top, x + width / 2, top, x + width / 2, top + height, x, top + height * 0.84f, x - width / 2, top + height), own);
        e.Fill(Shapes.Star(x, top + height * 0.36f, width * 0.32f, 4, 0.2f), e.Lit(Gold));
        e.Line(Shapes.Open(x - width * 0.6f, top, x + width * 0.6f, top), 5, e.Seen(Gold));
    }

    private static void Arch(Easel e, SKColor? color)
    {
        var own = color ?? Stone.Lift(0.1f);
        using (var wall = Shapes.Box(-270, -560, 270, 6, 4))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 34, 0.3f);
        }
        foreach (var (y, half) in new[] { (-560f, 300f), (-586f, 316f), (-440f, 286f) }) e.Solid(Shapes.Box(-half, y - 20, half, y + 8, 4), own.Lift(0.12f));
        for (var side = -1; side <= 1; side += 2)
        {
            foreach (var x in new[] { 172f, 240f })
            {
                e.Turned(Shapes.Box(side * x - 21, -434, side * x + 21, -20, 3), own.Lift(0.14f));
                e.Solid(Shapes.Box(side * x - 29, -446, side * x + 29, -420, 4), own.Lift(0.2f));
                e.Solid(Shapes.Box(side * x - 30, -26, side * x + 30, 8, 4), own.Lift(0.1f));
            }
            Things.Lantern(e, side * 206, -228, 76);
        }
        for (var i = -2; i <= 2; i++) Things.Jewel(e, i * 84, -478, i == 0 ? 66 : 42, i % 2 == 0 ? null : Colors.Hex(0x6DA6FA));
        e.Solid(Shapes.Smooth(-130, -606, -90, -660, 0, -690, 90, -660, 130, -606), own.Lift(0.08f));
        Ivy(e, -262, -20, 52, 420);
        Doorway.Open(e, 176, 350, steps: 4);
    }

    private static void Gate(Easel e, SKColor? color)
    {
        var iron = color ?? Colors.Hex(0x4A3658);
        // A bright garden path behind the bars.
        e.Shine(0, -200, 330, Colors.Hex(0xFFD08A).Fade(0.9f));
        for (var side = -1; side <= 1; side += 2)
        {
            using var pillar = Shapes.Box(side * 196 - 56, -460, side * 196 + 56, 10, 4);
            e.Turned(new SKPath(pillar), Stone);
            Doorway.Courses(e, pillar, Stone, 36, 0.4f);
            e.Solid(Shapes.Box(side * 196 - 74, -486, side * 196 + 74, -452, 5), Stone.Lift(0.15f));
            e.Solid(Shapes.Oval(side * 196, -528, 44, 44), Gold);
            Things.Lantern(e, side * 196, -236, 100);
            Ivy(e, side * 244, 0, 44, 420);
            var swing = side * 138f;
            for (var i = 0; i < 6; i++)
            {
                float x = swing - side * i * 17, top = -330 - 90 * MathF.Sin(i / 5f * 1.4f);
                e.Line(Shapes.Open(x, 10 - i * 2, x, top), 7, e.Seen(iron));
                e.Fill(Shapes.Poly(x - 7, top, x, top - 26, x + 7, top), e.Lit(Gold));
            }
            foreach (var y in new[] { -40f, -230f, -310f }) e.Line(Shapes.Open(swing, y, swing - side * 90, y + 4), 7, e.Seen(iron));
            e.Line(Shapes.Oval(swing - side * 44, -135, 34, 44), 5, e.Lit(Gold));
        }
        e.Line(Shapes.Open(-150, -452, -100, -560, 0, -604, 100, -560, 150, -452), 13, e.Seen(iron));
        e.Line(Shapes.Open(-150, -420, -88, -516, 0, -556, 88, -516, 150, -420), 7, e.Seen(iron));
        for (var i = -3; i <= 3; i++) e.Line(Shapes.Oval(i * 36, -560 + i * i * 7, 13, 13), 4, e.Lit(Gold));
        Things.Jewel(e, 0, -596, 74);
        Doorway.Steps(e, 0, 0, 300, 3);
        Things.Jewel(e, 0, -70, 74);
        e.Solid(Shapes.Smooth(-30, 0, -20, -40, -34, -68, 34, -68, 20, -40, 30, 0), Stone.Lift(0.2f));
        e.Glow(0, -140, 420, Colors.Hex(0xFFB060).Fade(0.55f));
    }

    private static void Greenhouse(Easel e, SKColor? color)
    {
        var frame = color ?? Colors.Hex(0xF2EAD8);
        using var builder = new SKPathBuilder();
        builder.MoveTo(-262, 0);
        builder.LineTo(-262, -240);
        builder.CubicTo(-256, -430, -130, -560, 0, -586);
        builder.CubicTo(130, -560, 256, -430, 262, -240);
        builder.LineTo(262, 0);
        builder.Close();
        using var glass = builder.Detach();
        e.Down(new SKPath(glass), Colors.Hex(0xFFF2C8).Mix(e.Light.Low, 0.35f), Colors.Hex(0xFFD08A).Mix(e.Light.Low, 0.3f), Colors.Hex(0xE8A868).Mix(e.Seen(Colors.Hex(0x5E8A5A)), 0.4f));
        e.Within(new SKPath(glass), () =>
        {
            for (var i = 0; i < 9; i++) e.Crown(-240 + i * 60, -60 - i % 3 * 60, 66, 90, Colors.Hex(0x3E7E54), 0.8f, i % 2 == 0 ? e.Accent ?? Colors.Hex(0xF28CA8) : null);
            Plants.Palm(e, -130, 0, 430);
            Plants.Palm(e, 140, 0, 380);
            e.Shine(0, -260, 330, Colors.Hex(0xFFE0A0).Fade(0.55f));
            for (var i = 0; i < 3; i++) e.Line(Shapes.Open(-230 + i * 50, -180, -110 + i * 60, -500), 26 - i * 7, SKColors.White.Fade(0.2f));
        });
        foreach (var x in new[] { -1f, -0.62f, -0.28f, 0.28f, 0.62f, 1f })
        {
            e.Line(Shapes.Open(x * 262, 0, x * 262, -240), 7, e.Seen(frame));
            e.Line(Shapes.Open(x * 262, -240, x * 244, -350, x * 196, -450, x * 110, -536, 0, -586), 7, e.Seen(frame));
        }
        foreach (var (y, half) in new[] { (-120f, 262f), (-240f, 262f), (-390f, 226f), (-500f, 148f) }) e.Line(Shapes.Open(-half, y, 0, y - 8, half, y), 6, e.Lit(frame));
        e.Solid(Shapes.Box(-274, -40, 274, 8, 3), Colors.Hex(0xC48A78));
        Doorway.Dome(e, 0, -582, 40, 70, Gold, onion: true);
        e.Glow(0, -260, 520, Colors.Hex(0xFFB870).Fade(0.4f * MathF.Max(0.4f, e.Light.Lamps)));
        Doorway.Open(e, 124, 222, 0, e.Accent ?? Colors.Hex(0x2E7A5E), frame);
    }

    private static void Windmill(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xF2DCC4);
        Doorway.Tower(e, 0, 4, 150, 92, 470, own, 26);
        e.Turned(Shapes.Poly(-150, -176, -134, -206, 134, -206, 150, -176), Wood);
        for (var i = -6; i <= 6; i++) e.Line(Shapes.Open(i * 24, -204, i * 25, -236), 4, e.Seen(Wood));
        e.Line(Shapes.Open(-150, -236, 0, -230, 150, -236), 5, e.Lit(Wood));
        Doorway.Dome(e, 0, -462, 104, 120, e.Accent ?? Colors.Hex(0x8E3A56), onion: false);
        Town.Window(e, 0, -330, 38, 56, true);
        Town.Window(e, -62, -262, 30, 46, true);
        var hub = new SKPoint(0, -500);
        var turn = 0.42f + (e.Seed % 5) * 0.1f;
        for (var i = 0; i < 4; i++)
            e.At(hub.X, hub.Y, 1, () =>
            {
                e.Line(Shapes.Open(0, 0, 0, -360), 11, e.Seen(Wood));
                e.Solid(Shapes.Poly(5, -70, 66, -74, 60, -350, 3, -352), Colors.Hex(0xFFF0DA));
                for (var y = -90; y > -350; y -= 43) e.Line(Shapes.Open(4, y, 64, y - 2), 4, e.Shaded(Wood).Fade(0.8f));
                e.Line(Shapes.Open(34, -74, 31, -350), 3, e.Shaded(Wood).Fade(0.8f));
            }, turn: (turn + i * MathF.PI / 2) * 57.3f);
        e.Solid(Shapes.Oval(hub.X, hub.Y, 22, 22), Gold);
        Doorway.Open(e, 104, 160, steps: 3);
    }

    private static void House(Easel e, SKColor? color)
    {
        var own = color ?? Plaster;
        var roof = e.Snowy ? Colors.Hex(0xE9ECFC) : e.Accent ?? Colors.Hex(0x9A4458);
        e.Solid(Shapes.Box(118, -560, 168, -380, 3), Stone.Lift(-0.1f));
        e.Solid(Shapes.Box(108, -572, 178, -552, 3), Stone);
        Smoke(e, 143, -580);
        using (var wall = Shapes.Poly(-220, 6, -214, -290, 0, -500, 214, -290, 220, 6))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 30, 0.12f);
        }
        foreach (var (ax, ay, bx, by) in new[] { (-216f, -280f, 216f, -280f), (-214f, 0f, -208f, -284f), (214f, 0f, 208f, -284f), (-110f, -282f, -60f, -430f), (110f, -282f, 60f, -430f) }) e.Line(Shapes.Open(ax, ay, bx, by), 17, e.Seen(Wood));
        Doorway.Gable(e, 0, -272, 286, 266, roof, 0.14f);
        Town.Window(e, 0, -312, 64, 84, true);
        for (var side = -1; side <= 1; side += 2)
        {
            Town.Window(e, side * 148, -110, 62, 84, true);
            e.Solid(Shapes.Box(side * 148 - 52, -106, side * 148 + 52, -84, 3), Wood);
            e.Crown(side * 148, -112, 54, 20, Colors.Hex(0x4C7E4A), 1, e.Accent ?? Colors.Hex(0xF28CA8));
            Things.Lantern(e, side * 86, -168, 52);
        }
        Ivy(e, e.Side * -196, 0, 46, 380);
        Doorway.Open(e, 104, 184);
    }

    /// <summary>Smoke from a chimney.</summary>
    private static void Smoke(Easel e, float x, float y)
    {
        var puffs = new Dabs(Brushes.Kind.Puff);
        for (var i = 0; i < 16; i++) puffs.Add(e.Random, x + i * i * 0.7f * -e.Side + e.Between(-8, 8), y - i * 19, 40 + i * 12, e.Between(0, 6), e.Light.Low.Mix(e.Light.Middle, 0.4f).Fade(0.4f * (1 - i / 16f)));
        puffs.Draw(e.Canvas);
    }

    private static void Shop(Easel e, SKColor? color)
    {
        var own = color ?? e.Accent ?? Colors.Hex(0x2E6A5E);
        using (var wall = Shapes.Box(-240, -610, 240, 6))
        {
            e.Solid(new SKPath(wall), Plaster.Mix(Colors.Hex(0xD98A78), 0.5f));
            Doorway.Courses(e, wall, Plaster, 24, 0.2f);
        }
        e.Solid(Shapes.Poly(-276, -600, -170, -770, 170, -770, 276, -600), e.Snowy ? Colors.Hex(0xEEF0FC) : Colors.Hex(0x6A3A66));
        e.Solid(Shapes.Box(-258, -616, 258, -592, 4), Stone.Lift(0.2f));
        foreach (var x in new[] { -90f, 90f })
        {
            e.Solid(Shapes.Poly(x - 44, -640, x - 44, -716, x, -756, x + 44, -716, x + 44, -640), Plaster);
            Town.Window(e, x, -646, 44, 62, true);
        }
        foreach (var x in new[] { -150f, 0f, 150f })
        {
            Town.Window(e, x, -408, 66, 122, true, 0);
            for (var side = -1; side <= 1; side += 2) e.Solid(Shapes.Box(x + side * 53 - 13, -526, x + side * 53 + 13, -404, 2), own);
            e.Crown(x, -400, 52, 18, Colors.Hex(0x4C7E4A), 1, Colors.Hex(0xF28CA8));
        }
        e.Solid(Shapes.Box(-246, -372, 246, -310, 4), own.Lift(-0.2f));
        Things.Jewel(e, 0, -318, 46);
        for (var side = -1; side <= 1; side += 2) e.Line(Shapes.Open(side * 50, -341, side * 210, -341), 4, e.Lit(Gold));
        for (var i = 0; i < 10; i++)
        {
            float x = -258 + i * 51.6f;
            e.Solid(Shapes.Smooth(x + 8, -312, x + 46, -312, x + 52, -250, x + 26, -222, x, -250), i % 2 == 0 ? e.Accent ?? Colors.Hex(0xC8364E) : Colors.Hex(0xFFF0DC));
        }
        for (var side = -1; side <= 1; side += 2)
        {
            e.Solid(Shapes.Box(side * 158 - 82, -216, side * 158 + 82, 4, 4), own);
            e.Down(Shapes.Box(side * 158 - 64, -204, side * 158 + 64, -66, 4), Colors.Hex(0xFFF0C0), Colors.Hex(0xFFBE6A));
            for (var i = 0; i < 3; i++) Things.Jewel(e, side * 158 - 40 + i * 40, -70, 36, new[] { Colors.Hex(0xE2466C), Colors.Hex(0x3FAE7F), Colors.Hex(0x4E7EE6) }[i]);
            e.Line(Shapes.Open(side * 158, -204, side * 158, -66), 4, e.Shaded(own));
            e.Glow(side * 158, -130, 170, Colors.Hex(0xFFAE5C).Fade(0.4f));
            Things.Lantern(e, side * 262, -216, 78);
        }
        Doorway.Open(e, 104, 196, -1, own.Lift(0.06f), own);
    }

    private static void Temple(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xEEDCD2);
        e.Solid(Shapes.Box(-250, -400, 250, 4), own.Lift(-0.3f));
        e.Down(Shapes.Box(-230, -380, 230, 0), Colors.Hex(0x6A3650), Colors.Hex(0xC8784E));
        Doorway.Open(e, 130, 280, 0, color, own, 1);
        for (var i = 0; i < 6; i++)
        {
            var x = (i - 2.5f) * 96;
            if (MathF.Abs(x) < 60) x *= 2f;
            if (i is 2 or 3) continue;
            e.Turned(Shapes.Poly(x - 27, 0, x - 22, -390, x + 22, -390, x + 27, 0), own);
            for (var j = -2; j <= 2; j++) e.Line(Shapes.Open(x + j * 9, -8, x + j * 8, -382), 2, e.Shaded(own).Fade(0.4f));
            e.Solid(Shapes.Box(x - 34, -404, x + 34, -382, 4), own.Lift(0.1f));
            e.Solid(Shapes.Box(x - 34, -16, x + 34, 6, 4), own.Lift(0.05f));
        }
        e.Solid(Shapes.Box(-292, -452, 292, -400, 4), own);
        e.Solid(Shapes.Poly(-312, -450, 0, -590, 312, -450), own.Lift(0.06f));
        e.Solid(Shapes.Poly(-226, -462, 0, -562, 226, -462), (color ?? e.Accent ?? Colors.Hex(0x8E2A52)).Lift(-0.1f));
        Things.Jewel(e, 0, -468, 66);
        for (var i = -6; i <= 6; i++) e.Fill(Shapes.Oval(i * 43, -426, 7, 7), e.Lit(Gold));
        foreach (var (x, y) in new[] { (-312f, -450f), (0f, -592f), (312f, -450f) }) e.Solid(Shapes.Oval(x, y - 10, 17, 20), Gold);
        Doorway.Steps(e, 0, 6, 620, 4);
    }

    private static void Grotto(Easel e, SKColor? color)
    {
        var rock = e.Soil == Soil.Sea ? Colors.Hex(0x5E8496) : Colors.Hex(0x7E6A8C);
        // Boulders heaped to a hill, from the back to the front.
        foreach (var (x, y, r) in new[]
        {
            (0f, -300f, 190f), (-130f, -250f, 150f), (140f, -240f, 160f), (-30f, -420f, 110f), (70f, -440f, 76f), (-220f, -130f, 140f), (230f, -140f, 136f), (-150f, -330f, 84f), (180f, -320f, 80f),
            (-260f, 10f, 130f), (270f, 10f, 126f), (-160f, 10f, 110f), (170f, 10f, 108f), (-340f, 20f, 70f), (350f, 20f, 64f), (0f, -250f, 130f),
        }) Besides.Boulder(e, x, y, r, rock.Lift(e.Between(-0.08f, 0.06f)));
        for (var i = 0; i <= 12; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / 12);
            float r = e.Between(30, 46);
            e.Solid(Shapes.Smooth(cos * 134 - r, -230 - sin * 130, cos * 134 - r * 0.3f, -230 - sin * 130 - r * 0.9f, cos * 134 + r, -230 - sin * 130 - r * 0.2f, cos * 134 + r * 0.3f, -230 - sin * 130 + r * 0.8f), rock.Lift(0.14f));
        }
        Doorway.Open(e, 178, 330, 0, color ?? rock.Lift(-0.1f), rock.Lift(0.05f), 3);
        for (var side = -1; side <= 1; side += 2)
        {
            Things.Crystal(e, side * 200, 14, 130, color ?? e.Accent ?? Colors.Hex(side < 0 ? 0x9A72E0u : 0x5EB4E6u));
            if (e.Soil == Soil.Sea) Plants.Coral(e, side * 270, 10, 190, Colors.Hex(side < 0 ? 0xE8708Au : 0xF2A060u));
            else Ivy(e, side * 250, 0, 54, 260);
        }
        if (e.Soil == Soil.Sea) Things.Pearl(e, 0, -430, 110);
    }

    private static void Hollow(Easel e, SKColor? color)
    {
        var bark = Colors.Hex(0x7A5448);
        var own = Land.Leaf(e);
        for (var i = 0; i < 6; i++) e.Crown(-260 + i * 104, -600 - i % 2 * 60, 150, 120, Land.Leaf(e), 0.8f);
        foreach (var (x1, y1, x2, y2, r) in new[] { (-30f, -420f, -250f, -620f, 34f), (30f, -420f, 240f, -640f, 36f), (0f, -440f, -70f, -720f, 38f), (20f, -440f, 110f, -700f, 30f) })
            e.Turned(Shapes.Tube(x1, y1, r * 1.6f, (x1 + x2) / 2, (y1 + y2) / 2 + 20, r, x2, y2, r * 0.4f), bark);
        using (var trunk = Shapes.Smooth(-270, 26, -190, -20, -156, -150, -132, -300, -128, -470, 0, -520, 128, -470, 130, -300, 158, -150, 196, -20, 274, 28, 150, 6, 0, 10, -150, 6))
        {
            e.Turned(new SKPath(trunk), bark);
            e.Within(new SKPath(trunk), () =>
            {
                for (var i = 0; i < 44; i++)
                {
                    float t = e.Between(-1, 1), wide = 1.6f;
                    e.Line(Shapes.Open(t * 190 * wide * 0.9f, 20, t * 142, -170, t * 124, -330, t * 118, -500), e.Between(3, 9), (e.Chance(0.4f) ? e.Lit(bark) : e.Shaded(bark.Lift(-0.2f))).Fade(0.5f));
                }
            });
        }
        Town.Window(e, 62, -330, 44, 56, true, 0);
        Town.Window(e, -66, -384, 34, 44, true, 0);
        foreach (var (x, y, r) in new[] { (-300f, -680f, 150f), (-150f, -790f, 160f), (30f, -840f, 170f), (200f, -770f, 160f), (320f, -660f, 140f), (0f, -660f, 190f), (-190f, -600f, 110f), (210f, -590f, 110f) })
            e.Crown(x, y, r, r * 0.78f, own.Mix(Land.Leaf(e), 0.5f), 0.62f);
        foreach (var (x, y, drop) in new[] { (-210f, -540f, 90f), (196f, -540f, 130f), (-110f, -560f, 50f), (290f, -590f, 70f) })
        {
            e.Line(Shapes.Open(x, y, x, y + drop), 2.5f, e.Shaded(Wood));
            Things.Lantern(e, x, y + drop + 54, 58, color);
        }
        Doorway.Open(e, 118, 210, 0, color);
    }

    private static void Toadstool(Easel e, SKColor? color)
    {
        e.Turned(Shapes.Smooth(-140, 8, -118, -130, -122, -300, 0, -330, 122, -300, 118, -130, 140, 8, 0, 14), Colors.Hex(0xF6E6D2));
        var cap = color ?? e.Accent ?? Colors.Hex(0xC8364A);
        e.Fill(Shapes.Smooth(-230, -296, 0, -344, 230, -296, 130, -262, 0, -252, -130, -262), e.Shaded(Colors.Hex(0xD8B0A0)));
        for (var i = -9; i <= 9; i++) e.Line(Shapes.Open(i * 13, -266, i * 24, -306), 3, e.Shaded(Colors.Hex(0x9A6A70)).Fade(0.6f));
        using (var hat = Shapes.Smooth(-330, -286, -296, -420, -170, -560, 0, -610, 170, -560, 296, -420, 330, -286, 190, -312, 0, -322, -190, -312))
        {
            e.Solid(new SKPath(hat), cap);
            e.Within(new SKPath(hat), () =>
            {
                foreach (var (x, y, r) in new[] { (-190f, -420f, 44f), (-60f, -510f, 52f), (90f, -430f, 58f), (220f, -380f, 38f), (-90f, -370f, 36f), (160f, -530f, 30f), (-270f, -330f, 30f), (10f, -350f, 24f) })
                    e.Solid(Shapes.Smooth(x - r, y, x - r * 0.5f, y - r * 0.7f, x + r * 0.5f, y - r * 0.75f, x + r, y, x + r * 0.4f, y + r * 0.6f, x - r * 0.5f, y + r * 0.6f), Colors.Hex(0xFFF4E6));
                e.Shine(e.Side * 150, -560, 240, e.Light.Sun.Fade(0.4f));
                if (e.Snowy) e.Solid(Shapes.Smooth(-220, -500, -90, -530, 30, -510, 150, -540, 260, -480, 200, -700, -200, -700), Colors.Hex(0xF4F5FF));
            });
        }
        Town.Window(e, 76, -190, 36, 44, true);
        Town.Window(e, -78, -176, 32, 40, true);
        e.Line(Shapes.Open(-170, -290, -170, -230), 3, e.Shaded(Wood));
        Things.Lantern(e, -170, -176, 56);
        Plants.Mushroom(e, 214, 12, 120, cap.Lift(0.15f));
        Plants.Mushroom(e, -216, 12, 84, cap.Lift(0.15f));
        Doorway.Open(e, 96, 170, 0, Wood);
    }

    private static void Tent(Easel e, SKColor? color)
    {
        SKColor own = color ?? e.Accent ?? Colors.Hex(0xB8304E), cream = Colors.Hex(0xFFEBD0);
        Flag(e, 0, -620, color);
        using (var roof = Shapes.Smooth(-310, -280, -190, -350, -70, -500, 0, -610, 70, -500, 190, -350, 310, -280, 0, -250))
        using (var wall = Shapes.Poly(-280, 8, -296, -290, 296, -290, 280, 8))
        {
            foreach (var (part, top) in new[] { (wall, false), (roof, true) })
            {
                e.Solid(new SKPath(part), cream);
                e.Within(new SKPath(part), () =>
                {
                    for (var i = -4; i < 4; i++)
                        if ((i & 1) == 0) e.Solid(top ? Shapes.Poly(0, -630, i * 80, -240, i * 80 + 80, -240) : Shapes.Box(i * 80, -300, i * 80 + 80, 20), own);
                });
            }
        }
        for (var i = 0; i < 12; i++) e.Solid(Shapes.Smooth(-312 + i * 52, -284, -260 + i * 52, -284, -262 + i * 52, -250, -286 + i * 52, -232, -310 + i * 52, -250), i % 2 == 0 ? Gold : own.Lift(-0.2f));
        e.Down(Shapes.Poly(-100, 6, -30, -250, 30, -250, 100, 6), Colors.Hex(0xD06A40), Colors.Hex(0xFFC878), Colors.Hex(0xFFF0C4));
        Doorway.Open(e, 110, 200, 1, own, Gold, 2);
        for (var side = -1; side <= 1; side += 2)
        {
            e.Solid(Shapes.Smooth(side * 4, -262, side * 60, -250, side * 112, -110, side * 136, 8, side * 84, 8, side * 74, -120), own.Lift(0.1f));
            e.Line(Shapes.Open(side * 78, -104, side * 118, -110), 9, e.Lit(Gold));
            e.Line(Shapes.Open(side * 300, -280, side * 370, 14), 3, e.Seen(Wood));
            Things.Lantern(e, side * 200, -160, 66);
        }
    }

    private static void Bridge(Easel e, SKColor? color)
    {
        var own = color ?? Stone;
        using (var deck = Shapes.Smooth(-620, -160, -420, -250, -200, -340, 0, -372, 200, -340, 420, -250, 620, -160, 620, 20, 400, 20, 300, 10, -300, 10, -400, 20, -620, 20))
        {
            e.Solid(new SKPath(deck), own);
            Doorway.Courses(e, deck, own, 30, 0.4f);
        }
        for (var side = -1; side <= 1; side += 2)       // two more arches, with the water shining through
        {
            var x = side * 330;
            e.Solid(Shapes.Arch(x, 12, 190, 178), own.Lift(0.14f));
            var hole = Shapes.Arch(x, 16, 150, 154);
            e.Down(new SKPath(hole), e.Light.Low.Mix(e.Light.Haze, 0.4f), e.Light.Haze, e.Light.Middle);
            e.Within(hole, () => { for (var i = 0; i < 14; i++) e.Line(Shapes.Open(x + e.Between(-80, 40), -60 + i * 6, x + e.Between(-10, 80), -60 + i * 6), 3, e.Light.Sun.Fade(0.4f)); });
        }
        e.Line(Shapes.Open(-620, -172, -420, -262, -200, -352, 0, -384, 200, -352, 420, -262, 620, -172), 24, e.Lit(own));
        for (var i = -5; i <= 5; i++)
        {
            float x = i * 88, y = -392 + x * x * 0.00068f;
            e.Solid(Shapes.Box(x - 11, y - 50, x + 11, y + 6, 3), own.Lift(0.1f));
            if (i % 2 == 0) Things.Lantern(e, x, y - 48, 80);
        }
        e.Line(Shapes.Open(-600, -226, -400, -322, -200, -408, 0, -440, 200, -408, 400, -322, 600, -226), 11, e.Lit(own.Lift(0.1f)));
        Doorway.Open(e, 210, 268, 0, color ?? e.Accent ?? Colors.Hex(0x6A3A66), own.Lift(0.14f), 3);
        Ivy(e, -300, -100, 60, 160);
    }

    private static void ClockTower(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xC89A92);
        using (var wall = Shapes.Box(-124, -600, 124, 8, 2))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 24, 0.4f);
        }
        for (var side = -1; side <= 1; side += 2) e.Turned(Shapes.Box(side * 118 - 20, -610, side * 118 + 20, 8, 3), Stone.Lift(0.1f));
        e.Solid(Shapes.Box(-156, -400, 156, -376, 4), Stone.Lift(0.16f));
        e.Solid(Shapes.Box(-160, -626, 160, -594, 4), Stone.Lift(0.16f));
        Things.Dial(e, 0, -494, 84);
        e.Solid(Shapes.Box(-100, -724, 100, -620, 3), own.Lift(0.05f));
        foreach (var x in new[] { -52f, 0f, 52f }) Town.Window(e, x, -634, 34, 74, true, 1);
        Doorway.Gable(e, 0, -716, 140, 10, Stone.Lift(0.1f));
        Doorway.Cone(e, 0, -720, 132, 250);
        for (var side = -1; side <= 1; side += 2) Doorway.Cone(e, side * 130, -622, 28, 100);
        foreach (var x in new[] { -54f, 54f }) Town.Window(e, x, -262, 34, 80, true, 0);
        Doorway.Open(e, 112, 210, steps: 4);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 106, -170, 62);
    }

    private static void Ship(Easel e, SKColor? color)
    {
        var hull = color ?? Colors.Hex(0x7A4438);
        var cloth = e.Accent ?? Colors.Hex(0xFBE8D0);
        foreach (var (x, top, wide) in new[] { (-170f, -760f, 90f), (40f, -900f, 120f), (230f, -720f, 84f) })
        {
            e.Line(Shapes.Open(x, -160, x, top), 13, e.Seen(Wood));
            for (var i = 0; i < 3; i++)
            {
                float y = top + 60 + i * (-top - 300) / 3, w = wide * (0.62f + i * 0.24f), deep = (-top - 320) / 3.1f;
                e.Line(Shapes.Open(x - w * 1.1f, y, x + w * 1.1f, y), 7, e.Shaded(Wood));
                e.Solid(Shapes.Smooth(x - w, y, x, y + 4, x + w, y, x + w * 1.16f, y + deep * 0.55f, x + w * 1.02f, y + deep, x, y + deep * 0.84f, x - w * 0.96f, y + deep, x - w * 0.86f, y + deep * 0.5f), cloth);
            }
            Flag(e, x, top + 6, color);
        }
        foreach (var (ax, ay, bx, by) in new[] { (-170f, -740f, -390f, -200f), (40f, -880f, -170f, -240f), (40f, -880f, 230f, -240f), (230f, -700f, 400f, -230f) }) e.Line(Shapes.Open(ax, ay, (ax + bx) / 2, (ay + by) / 2 + 10, bx, by), 3, e.Shaded(Wood).Fade(0.8f));
        using (var side = Shapes.Smooth(-420, -290, -330, -250, -150, -200, 100, -196, 290, -230, 430, -310, 400, -120, 320, 18, 0, 30, -310, 18, -390, -120))
        {
            e.Solid(new SKPath(side), hull);
            e.Within(new SKPath(side), () =>
            {
                for (var i = 0; i < 9; i++) e.Line(Shapes.Open(-430, -270 + i * 34, -150, -190 + i * 30, 100, -186 + i * 30, 440, -290 + i * 36), 3, e.Shaded(hull).Fade(0.6f));
                e.Line(Shapes.Open(-430, -256, -150, -172, 100, -168, 440, -276), 15, e.Lit(Gold));
            });
        }
        foreach (var x in new[] { -290f, -200f, 190f, 280f }) Town.Window(e, x, -86, 38, 44, true, 0);
        Doorway.Open(e, 100, 158, 0, steps: 5);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 106, -112, 58);
        Things.Lantern(e, 416, -300, 84);
    }

    private static void Pagoda(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Colors.Hex(0xB83A40);
        SKColor roof = e.Snowy ? Colors.Hex(0xEDF0FC) : Colors.Hex(0x4A4A78);
        for (var floor = 3; floor >= 0; floor--)
        {
            float foot = -floor * 178, half = 172 - floor * 30, head = foot - 150;
            e.Solid(Shapes.Box(-half, head, half, foot + 6), Plaster);
            for (var i = -2; i <= 2; i++) e.Turned(Shapes.Box(i * half * 0.48f - 8, head, i * half * 0.48f + 8, foot + 4), red);
            if (floor > 0) for (var i = -1; i <= 1; i++) Town.Window(e, i * half * 0.48f + (i == 0 ? 0 : 0), foot - 30, half * 0.3f, 62, true, -1);
            e.Solid(Shapes.Smooth(-half * 1.74f, head - 12, -half * 1.3f, head - 16, -half * 0.8f, head - 46, -half * 0.5f, head - 66, half * 0.5f, head - 66, half * 0.8f, head - 46, half * 1.3f, head - 16, half * 1.74f, head - 12, half * 1.3f, head + 14, 0, head + 20, -half * 1.3f, head + 14), roof);
            e.Line(Shapes.Open(-half * 1.7f, head - 10, -half * 1.3f, head + 12, 0, head + 18, half * 1.3f, head + 12, half * 1.7f, head - 10), 5, e.Lit(Gold));
            for (var side = -1; side <= 1; side += 2) Things.PaperLantern(e, side * half * 1.44f, head + 6, 46, red.Lift(0.2f));
        }
        e.Line(Shapes.Open(0, -740, 0, -880), 7, e.Seen(Gold));
        for (var i = 0; i < 4; i++) e.Solid(Shapes.Oval(0, -770 - i * 24, 17 - i * 3, 6), Gold);
        Doorway.Open(e, 110, 142, -1, red.Lift(-0.2f), red, 4);
    }

    private static void MoonGate(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xF0E0D8);
        using (var wall = Shapes.Smooth(-400, 10, -400, -300, -260, -330, -190, -460, 0, -540, 190, -460, 260, -330, 400, -300, 400, 10))
        {
            e.Solid(new SKPath(wall), own);
            Doorway.Courses(e, wall, own, 30, 0.12f);
        }
        e.Line(Shapes.Open(-404, -306, -262, -338, -192, -470, 0, -552, 192, -470, 262, -338, 404, -306), 24, e.Snowy ? e.Lit(Colors.Hex(0xF4F5FF)) : e.Seen(Colors.Hex(0x5A4A78)));
        e.Solid(Shapes.Oval(0, -232, 210, 210), Stone.Lift(0.2f));
        var hole = Shapes.Oval(0, -232, 182, 182);
        e.Down(new SKPath(hole), Colors.Hex(0xF2A860), Colors.Hex(0xFFDC9A), Colors.Hex(0xFFF4D4));
        e.Within(hole, () =>
        {
            e.Depth = 0.4f;
            for (var i = 0; i < 5; i++) e.Crown(-170 + i * 85, -96 - i % 2 * 20, 70, 60, Colors.Hex(0x5E8A58), 0.9f, e.Accent ?? Colors.Hex(0xF2A0BC));
            Plants.Tree(e, 86, -60, 300, e.Accent ?? Colors.Hex(0xF2A0BC));
            e.Depth = 0.1f;
            e.Fill(Shapes.Poly(-60, -40, -20, -110, 20, -110, 60, -40), e.Lit(Colors.Hex(0xFFE6C0)));
        });
        Things.Jewel(e, 0, -104, 76);
        Doorway.Steps(e, 0, -52, 190, 4);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 300, -130, 92);
        Ivy(e, -360, -10, 56, 330);
        e.Glow(0, -210, 420, Colors.Hex(0xFFB468).Fade(0.5f));
    }

    private static void Igloo(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xDDE6FA);
        using (var ball = Shapes.Smooth(-310, 10, -300, -150, -220, -310, 0, -400, 220, -310, 300, -150, 310, 10, 0, 16))
        {
            e.Solid(new SKPath(ball), own);
            e.Within(new SKPath(ball), () =>
            {
                for (var row = 0; row < 8; row++)
                {
                    float y = -row * 54;
                    e.Line(Shapes.Open(-320, y + 14, 0, y + 4, 320, y + 14), 5, e.Shaded(Colors.Hex(0x9AACE0)).Fade(0.55f));
                    for (var i = -5; i <= 5; i++) e.Line(Shapes.Open((i + row % 2 * 0.5f) * 66 * (1 - row * 0.08f), y + 4, (i + row % 2 * 0.5f) * 66 * (0.92f - row * 0.08f), y - 48), 4, e.Shaded(Colors.Hex(0x9AACE0)).Fade(0.5f));
                }
                e.Shine(0, -60, 330, Colors.Hex(0xFFB070).Fade(0.5f));
            });
        }
        e.Solid(Shapes.Arch(0, 8, 230, 250), own.Lift(0.3f));
        Doorway.Open(e, 128, 190, 0, color ?? Colors.Hex(0x6A8AD0), own.Lift(0.2f), 2);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 170, 14, 96);
    }

    private static void Pyramid(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xE8B878);
        using (var body = Shapes.Poly(-470, 20, 0, -640, 470, 20))
        {
            e.Solid(new SKPath(body), own);
            e.Fill(e.Side > 0 ? Shapes.Poly(-470, 20, 0, -640, -90, 20) : Shapes.Poly(470, 20, 0, -640, 90, 20), e.Shaded(own).Fade(0.8f));
            Doorway.Courses(e, body, own, 36, 0.4f);
        }
        e.Fill(Shapes.Poly(-58, -560, 0, -642, 58, -560), e.Lit(Colors.Hex(0xFFE08A)));
        e.Glow(0, -600, 180, Colors.Hex(0xFFD070).Fade(0.6f));
        e.Sparkle(0, -640, 46);
        e.Solid(Shapes.Poly(-150, 14, -128, -300, 128, -300, 150, 14), own.Lift(0.14f));
        e.Solid(Shapes.Box(-150, -330, 150, -292, 4), own.Lift(0.25f));
        for (var i = -3; i <= 3; i++) Things.Jewel(e, i * 36, -298, 26, i % 2 == 0 ? Colors.Hex(0x35B0A0) : Colors.Hex(0xD84A58));
        Doorway.Open(e, 124, 236, -1, color, own.Lift(0.2f), 4);
        for (var side = -1; side <= 1; side += 2) Torch(e, side * 196, 10, 200);
    }

    private static void Torch(Easel e, float x, float foot, float height)
    {
        e.Turned(Shapes.Poly(x - 12, foot, x - 9, foot - height * 0.7f, x + 9, foot - height * 0.7f, x + 12, foot), Stone);
        e.Solid(Shapes.Smooth(x - 34, foot - height * 0.82f, x - 20, foot - height * 0.68f, x + 20, foot - height * 0.68f, x + 34, foot - height * 0.82f), Gold);
        e.Fill(Shapes.Smooth(x - 22, foot - height * 0.82f, x - 14, foot - height, x + 2, foot - height * 1.2f, x + 10, foot - height, x + 22, foot - height * 0.84f), Colors.Hex(0xFFA040));
        e.Fill(Shapes.Smooth(x - 11, foot - height * 0.82f, x - 3, foot - height * 1.04f, x + 10, foot - height * 0.82f), Colors.Hex(0xFFF0A8));
        e.Glow(x, foot - height * 0.95f, height * 0.9f, Colors.Hex(0xFF9A48).Fade(0.6f));
    }

    private static void Palace(Easel e, SKColor? color)
    {
        var own = color ?? Colors.Hex(0xF2DCD2);
        foreach (var side in new[] { -1f, 1f })
        {
            Doorway.Tower(e, side * 290, 6, 34, 30, 560, own, 0);
            e.Turned(Shapes.Box(side * 290 - 42, -430, side * 290 + 42, -414, 3), Gold);
            Doorway.Dome(e, side * 290, -552, 40, 90);
            using var wing = Shapes.Box(side * 178 - 92, -330, side * 178 + 92, 6);
            e.Solid(new SKPath(wing), own.Lift(-0.04f));
            foreach (var x in new[] { -42f, 42f }) Town.Window(e, side * 178 + x, -90, 44, 130, true, 1);
            e.Solid(Shapes.Box(side * 178 - 100, -348, side * 178 + 100, -322, 3), own.Lift(0.14f));
            Doorway.Dome(e, side * 180, -344, 72, 150);
        }
        e.Turned(Shapes.Box(-116, -560, 116, -420), own);
        for (var i = -2; i <= 2; i++) Town.Window(e, i * 43, -446, 25, 74, true, 1);
        Doorway.Dome(e, 0, -556, 128, 270);
        e.Solid(Shapes.Box(-140, -440, 140, 8, 3), own.Lift(0.05f));
        e.Solid(Shapes.Box(-152, -458, 152, -432, 3), Gold);
        for (var i = -5; i <= 5; i++) e.Fill(Shapes.Oval(i * 25, -410, 7, 7), (i & 1) == 0 ? Colors.Hex(0xE2466C) : Colors.Hex(0x4EB4C0));
        Doorway.Open(e, 144, 320, 1, null, own.Lift(0.15f), 4);
    }

    private static void Observatory(Easel e, SKColor? color)
    {
        var own = color ?? Plaster;
        Doorway.Tower(e, 0, 6, 216, 204, 300, own, 28);
        for (var side = -1; side <= 1; side += 2) Town.Window(e, side * 138, -110, 44, 96, true, 0);
        e.Turned(Shapes.Box(-222, -322, 222, -290, 5), Gold);
        var dome = e.Accent ?? Colors.Hex(0x4A6AA8);
        e.Turned(Shapes.Smooth(-208, -320, -196, -420, -120, -520, 0, -556, 120, -520, 196, -420, 208, -320), dome);
        for (var i = -3; i <= 3; i++) e.Line(Shapes.Open(i * 64, -320, i * 60, -420, i * 34, -516, 0, -556), 4, e.Lit(dome).Fade(0.6f));
        var turn = e.Side;
        e.Fill(Shapes.Smooth(turn * 40, -330, turn * 56, -440, turn * 66, -530, turn * 128, -512, turn * 140, -420, turn * 124, -330), e.Shaded(Colors.Hex(0x2A1A3C)));
        e.At(turn * 92, -400, 1, () =>
        {
            e.Turned(Shapes.Poly(-32, 40, -25, -230, 25, -230, 32, 40), Gold);
            foreach (var y in new[] { -246f, -150f, -50f }) e.Turned(Shapes.Box(-36, y, 36, y + 24, 4), Gold.Lift(0.22f));
            e.Down(Shapes.Oval(0, -248, 30, 9), Colors.Hex(0xDDF0FF), Colors.Hex(0x7AA8E6));
        }, turn: turn * 32);
        e.Glow(turn * 92, -400, 150, Colors.Hex(0xFFB870).Fade(0.5f));
        Doorway.Open(e, 126, 214, steps: 4);
    }

    private static void Theatre(Easel e, SKColor? color)
    {
        var red = color ?? e.Accent ?? Colors.Hex(0xA82440);
        e.Solid(Shapes.Box(-280, -470, 280, 6), Plaster);
        e.Down(Shapes.Arch(0, 0, 330, 400), Colors.Hex(0x7A2A3A), Colors.Hex(0xE89050), Colors.Hex(0xFFE6A8));
        Doorway.Open(e, 120, 210, 0, red.Lift(-0.2f), Gold, 1);
        e.Within(Shapes.Arch(0, 4, 330, 400), () =>
        {
            for (var side = -1; side <= 1; side += 2)
                for (var i = 0; i < 6; i++)
                {
                    float top = side * (10 + i * 30), waist = side * (112 + i * 11), low = side * (94 + i * 15);
                    e.Turned(Shapes.Tube(top, -410, 19, (top + waist) / 2 + side * 12, -250, 15, waist, -140, 9, low, 10, 15), red.Lift(i % 2 * 0.08f - 0.04f));
                }
            for (var i = 0; i < 7; i++) e.Solid(Shapes.Smooth(-180 + i * 52, -412, -120 + i * 52, -412, -124 + i * 52, -346, -150 + i * 52, -322, -176 + i * 52, -346), red.Lift(0.08f));
        });
        e.Line(Shapes.Arch(0, 4, 340, 408), 17, e.Lit(Gold));
        for (var side = -1; side <= 1; side += 2)
            foreach (var x in new[] { 204f, 258f })
            {
                e.Turned(Shapes.Box(side * x - 20, -440, side * x + 20, 0, 3), Stone.Lift(0.22f));
                e.Solid(Shapes.Box(side * x - 28, -458, side * x + 28, -430, 4), Gold);
            }
        e.Solid(Shapes.Box(-306, -524, 306, -456, 5), Stone.Lift(0.15f));
        for (var i = -7; i <= 7; i++)
        {
            e.Fill(Shapes.Oval(i * 40, -490, 10, 10), Colors.Hex(0xFFF2C0));
            e.Glow(i * 40, -490, 44, Colors.Hex(0xFFB860).Fade(0.6f));
        }
        e.Solid(Shapes.Poly(-318, -522, 0, -666, 318, -522), Stone.Lift(0.2f));
        e.Solid(Shapes.Poly(-232, -534, 0, -638, 232, -534), red);
        Things.Jewel(e, 0, -542, 70, Colors.Hex(0xFFD070));
        Doorway.Steps(e, 0, 4, 480, 4);
    }
}
