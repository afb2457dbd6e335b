/*
 * Paints six places of refuge on an Easel, with x = 0 in the middle, y = 0 at the foot and
 * negative y upwards. Large forms such as a trunk, cap, dome or hull are made as a path, filled
 * from one copy and then used through another as a clip, so grain, spots and planks end at the
 * outline. Things that hang or stand outside it are painted without the clip. The easel's soil,
 * snow, accent and side change the result along with the optional color, whose target differs:
 * rock and bark, for example, keep their own shades.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Shelters of rock, wood, cloth and snow, and a ship.</summary>
internal static partial class Buildings
{
    private static void Grotto(Easel e, SKColor? color)
    {
        var rock = e.Soil == Soil.Sea ? Hex(0x5E8496) : Hex(0x7E6A8C);
        // Boulders heaped into a hill, from the back to the front.
        foreach (var (x, y, r) in new[]
        {
            (0f, -300f, 190f), (-130f, -250f, 150f), (140f, -240f, 160f), (-30f, -420f, 110f), (70f, -440f, 76f),
            (-220f, -130f, 140f), (230f, -140f, 136f), (-150f, -330f, 84f), (180f, -320f, 80f),
            (-260f, 10f, 130f), (270f, 10f, 126f), (-160f, 10f, 110f), (170f, 10f, 108f), (-340f, 20f, 70f), (350f, 20f, 64f), (0f, -250f, 130f),
        }) Besides.Boulder(e, x, y, r, rock.Lift(e.Between(-0.08f, 0.06f)));
        for (var i = 0; i <= 12; i++)
        {
            // Thirteen stones form a half ring 15 degrees apart: i = 0 is the right foot at (134,
            // -230), i = 6 the crown at (0, -360), i = 12 the left foot. Sine is subtracted
            // because y grows downwards.
            var (sin, cos) = MathF.SinCos(MathF.PI * i / 12);
            float r = e.Between(30, 46);
            e.Solid(
                Paths.Smooth(
                    cos * 134 - r, -230 - sin * 130, cos * 134 - r * 0.3f, -230 - sin * 130 - r * 0.9f,
                    cos * 134 + r, -230 - sin * 130 - r * 0.2f, cos * 134 + r * 0.3f, -230 - sin * 130 + r * 0.8f),
                rock.Lift(0.14f));
        }
        Doorway.Open(e, 178, 330, 0, color ?? rock.Lift(-0.1f), rock.Lift(0.05f), 3);
        for (var side = -1; side <= 1; side += 2)
        {
            Things.Crystal(e, side * 200, 14, 130, color ?? e.Accent ?? Hex(side < 0 ? 0x9A72E0u : 0x5EB4E6u));
            // Under the sea coral takes the place of ivy, and a pearl is added below.
            if (e.Soil == Soil.Sea) Plants.Coral(e, side * 270, 10, 190, Hex(side < 0 ? 0xE8708Au : 0xF2A060u));
            else Ivy(e, side * 250, 0, 54, 260);
        }
        if (e.Soil == Soil.Sea) Things.Pearl(e, 0, -430, 110);
    }

    private static void Hollow(Easel e, SKColor? color)
    {
        var bark = Hex(0x7A5448);
        var own = Land.Leaf(e);
        for (var i = 0; i < 6; i++) e.Crown(-260 + i * 104, -600 - i % 2 * 60, 150, 120, Land.Leaf(e), 0.8f);
        // Each branch thins from r * 1.6 to r * 0.4, so 34 gives 54 at the trunk and about 14 at
        // the tip; the middle point is moved down 20 to make it sag. Their lower ends are hidden
        // by the trunk painted next.
        foreach (var (x1, y1, x2, y2, r) in new[]
        {
            (-30f, -420f, -250f, -620f, 34f), (30f, -420f, 240f, -640f, 36f),
            (0f, -440f, -70f, -720f, 38f), (20f, -440f, 110f, -700f, 30f),
        })
            e.Turned(Paths.Tube(x1, y1, r * 1.6f, (x1 + x2) / 2, (y1 + y2) / 2 + 20, r, x2, y2, r * 0.4f), bark);
        using (var trunk = Paths.Smooth(
            -270, 26, -190, -20, -156, -150, -132, -300, -128, -470, 0, -520,
            128, -470, 130, -300, 158, -150, 196, -20, 274, 28, 150, 6, 0, 10, -150, 6))
        {
            e.Turned(new SKPath(trunk), bark);
            e.Within(new SKPath(trunk), () =>
            {
                for (var i = 0; i < 44; i++)
                {
                    // One t is shared by the four points, so a line of grain keeps its place
                    // across the width as the trunk narrows. At t = 1 it starts at 190 * 1.6 *
                    // 0.9, about 274, near the edge of the trunk's foot, and ends at 118.
                    float t = e.Between(-1, 1), wide = 1.6f;
                    e.Line(
                        Paths.Open(t * 190 * wide * 0.9f, 20, t * 142, -170, t * 124, -330, t * 118, -500),
                        e.Between(3, 9),
                        e.Broken(bark, 0.4f, -0.2f).Fade(0.5f));
                }
            });
        }
        Town.Window(e, 62, -330, 44, 56, true, 0);
        Town.Window(e, -66, -384, 34, 44, true, 0);
        // These crowns are painted over the trunk and branches, whereas the first six stay behind
        // them. Each blends own with another Land.Leaf result, which ties them to one base colour.
        foreach (var (x, y, r) in new[]
        {
            (-300f, -680f, 150f), (-150f, -790f, 160f), (30f, -840f, 170f), (200f, -770f, 160f),
            (320f, -660f, 140f), (0f, -660f, 190f), (-190f, -600f, 110f), (210f, -590f, 110f),
        })
            e.Crown(x, y, r, r * 0.78f, own.Blend(Land.Leaf(e), 0.5f), 0.62f);
        foreach (var (x, y, drop) in new[] { (-210f, -540f, 90f), (196f, -540f, 130f), (-110f, -560f, 50f), (290f, -590f, 70f) })
        {
            // The lantern is placed 54 below the end of its cord, so the two must move together.
            e.Line(Paths.Open(x, y, x, y + drop), 2.5f, e.Shaded(Wood));
            Things.Lantern(e, x, y + drop + 54, 58, color);
        }
        Doorway.Open(e, 118, 210, 0, color);
    }

    private static void Toadstool(Easel e, SKColor? color)
    {
        e.Turned(Paths.Smooth(-140, 8, -118, -130, -122, -300, 0, -330, 122, -300, 118, -130, 140, 8, 0, 14), Hex(0xF6E6D2));
        var cap = color ?? e.Accent ?? Hex(0xC8364A);
        e.Fill(Paths.Smooth(-230, -296, 0, -344, 230, -296, 130, -262, 0, -252, -130, -262), e.Shaded(Hex(0xD8B0A0)));
        for (var i = -9; i <= 9; i++) e.Line(Paths.Open(i * 13, -266, i * 24, -306), 3, e.Shaded(Hex(0x9A6A70)).Fade(0.6f));
        using (var hat = Paths.Smooth(-330, -286, -296, -420, -170, -560, 0, -610, 170, -560, 296, -420, 330, -286, 190, -312, 0, -322, -190, -312))
        {
            e.Solid(new SKPath(hat), cap);
            e.Within(new SKPath(hat), () =>
            {
                foreach (var (x, y, r) in new[]
                {
                    (-190f, -420f, 44f), (-60f, -510f, 52f), (90f, -430f, 58f), (220f, -380f, 38f),
                    (-90f, -370f, 36f), (160f, -530f, 30f), (-270f, -330f, 30f), (10f, -350f, 24f),
                })
                {
                    e.Solid(
                        Paths.Smooth(
                            x - r, y, x - r * 0.5f, y - r * 0.7f, x + r * 0.5f, y - r * 0.75f,
                            x + r, y, x + r * 0.4f, y + r * 0.6f, x - r * 0.5f, y + r * 0.6f),
                        Hex(0xFFF4E6));
                }
                e.Shine(e.Side * 150, -560, 240, e.Light.Sun.Fade(0.4f));
                // The snow reaches up to -700, past the cap's top at -610; the clip trims it to
                // the cap.
                if (e.Snowy) e.Solid(Paths.Smooth(-220, -500, -90, -530, 30, -510, 150, -540, 260, -480, 200, -700, -200, -700), Hex(0xF4F5FF));
            });
        }
        Town.Window(e, 76, -190, 36, 44, true);
        Town.Window(e, -78, -176, 32, 40, true);
        e.Line(Paths.Open(-170, -290, -170, -230), 3, e.Shaded(Wood));
        Things.Lantern(e, -170, -176, 56);
        Plants.Mushroom(e, 214, 12, 120, cap.Lift(0.15f));
        Plants.Mushroom(e, -216, 12, 84, cap.Lift(0.15f));
        Doorway.Open(e, 96, 170, 0, Wood);
    }

    private static void Tent(Easel e, SKColor? color)
    {
        SKColor own = color ?? e.Accent ?? Hex(0xB8304E), cream = Hex(0xFFEBD0);
        Flag(e, 0, -620, color);
        using (var roof = Paths.Smooth(-310, -280, -190, -350, -70, -500, 0, -610, 70, -500, 190, -350, 310, -280, 0, -250))
        using (var wall = Paths.Poly(-280, 8, -296, -290, 296, -290, 280, 8))
        {
            // Wall first, then roof, so the eaves lie over the wall's top. The flag tells the
            // callback which stripe shape to use.
            foreach (var (part, top) in new[] { (wall, false), (roof, true) })
            {
                e.Solid(new SKPath(part), cream);
                e.Within(new SKPath(part), () =>
                {
                    // Even i in -4 to 3 give four stripes 80 wide with cream between them; i & 1
                    // is right for negative numbers too. Roof triangles share the peak (0, -630)
                    // and the same i * 80 feet as the wall's boxes, so the stripes line up at the
                    // eaves.
                    for (var i = -4; i < 4; i++)
                        if ((i & 1) == 0)
                            e.Solid(top ? Paths.Poly(0, -630, i * 80, -240, i * 80 + 80, -240) : Paths.Box(i * 80, -300, i * 80 + 80, 20), own);
                });
            }
        }
        // Twelve scallops at 52 make 624, from -312 to 312, just past the roof's ends at 310 on
        // either side.
        for (var i = 0; i < 12; i++)
        {
            e.Solid(
                Paths.Smooth(-312 + i * 52, -284, -260 + i * 52, -284, -262 + i * 52, -250, -286 + i * 52, -232, -310 + i * 52, -250),
                i % 2 == 0 ? Gold : own.Lift(-0.2f));
        }
        e.Down(Paths.Poly(-100, 6, -30, -250, 30, -250, 100, 6), Hex(0xD06A40), Hex(0xFFC878), Hex(0xFFF0C4));
        Doorway.Open(e, 110, 200, 1, own, Gold, 2);
        for (var side = -1; side <= 1; side += 2)
        {
            // The flaps are painted after the door, so they hang in front of it.
            e.Solid(Paths.Smooth(side * 4, -262, side * 60, -250, side * 112, -110, side * 136, 8, side * 84, 8, side * 74, -120), own.Lift(0.1f));
            e.Line(Paths.Open(side * 78, -104, side * 118, -110), 9, e.Lit(Gold));
            e.Line(Paths.Open(side * 300, -280, side * 370, 14), 3, e.Seen(Wood));
            Things.Lantern(e, side * 200, -160, 66);
        }
    }

    private static void Igloo(Easel e, SKColor? color)
    {
        var own = color ?? Hex(0xDDE6FA);
        using (var ball = Paths.Smooth(-310, 10, -300, -150, -220, -310, 0, -400, 220, -310, 300, -150, 310, 10, 0, 16))
        {
            e.Solid(new SKPath(ball), own);
            e.Within(new SKPath(ball), () =>
            {
                for (var row = 0; row < 8; row++)
                {
                    float y = -row * 54;
                    e.Line(Paths.Open(-320, y + 14, 0, y + 4, 320, y + 14), 5, e.Shaded(Hex(0x9AACE0)).Fade(0.55f));
                    // Odd rows are shifted by half a block, like brickwork, and the spacing
                    // shrinks by 8% a row. In row 1 the joint for i = 2 goes from 2.5 * 66 * 0.92,
                    // about 152, to 2.5 * 66 * 0.84, about 139, which is where row 2's scale
                    // begins.
                    for (var i = -5; i <= 5; i++)
                    {
                        e.Line(
                            Paths.Open(
                                (i + row % 2 * 0.5f) * 66 * (1 - row * 0.08f), y + 4, (i + row % 2 * 0.5f) * 66 * (0.92f - row * 0.08f), y - 48),
                            4, e.Shaded(Hex(0x9AACE0)).Fade(0.5f));
                    }
                }
                e.Shine(0, -60, 330, Hex(0xFFB070).Fade(0.5f));
            });
        }
        e.Solid(Paths.Arch(0, 8, 230, 250), own.Lift(0.3f));
        Doorway.Open(e, 128, 190, 0, color ?? Hex(0x6A8AD0), own.Lift(0.2f), 2);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 170, 14, 96);
    }

    private static void Ship(Easel e, SKColor? color)
    {
        var hull = color ?? Hex(0x7A4438);
        var cloth = e.Accent ?? Hex(0xFBE8D0);
        // Masts and sails come before the hull, which hides the mast feet at -160.
        foreach (var (x, top, wide) in new[] { (-170f, -760f, 90f), (40f, -900f, 120f), (230f, -720f, 84f) })
        {
            e.Line(Paths.Open(x, -160, x, top), 13, e.Seen(Wood));
            for (var i = 0; i < 3; i++)
            {
                // top is negative, so -top is the mast's height. For -760 the three yards sit at
                // -700, about -547 and about -393, and a sail is about 142 deep, which leaves some
                // 11 before the next yard; w grows from 0.62 to 1.10 of wide.
                float y = top + 60 + i * (-top - 300) / 3, w = wide * (0.62f + i * 0.24f), deep = (-top - 320) / 3.1f;
                e.Line(Paths.Open(x - w * 1.1f, y, x + w * 1.1f, y), 7, e.Shaded(Wood));
                e.Solid(
                    Paths.Smooth(
                        x - w, y, x, y + 4, x + w, y, x + w * 1.16f, y + deep * 0.55f, x + w * 1.02f, y + deep,
                        x, y + deep * 0.84f, x - w * 0.96f, y + deep, x - w * 0.86f, y + deep * 0.5f),
                    cloth);
            }
            Flag(e, x, top + 6, color);
        }
        foreach (var (ax, ay, bx, by) in new[]
        {
            (-170f, -740f, -390f, -200f), (40f, -880f, -170f, -240f), (40f, -880f, 230f, -240f), (230f, -700f, 400f, -230f),
        })
            e.Line(Paths.Open(ax, ay, (ax + bx) / 2, (ay + by) / 2 + 10, bx, by), 3, e.Shaded(Wood).Fade(0.8f));
        using (var side = Paths.Smooth(
            -420, -290, -330, -250, -150, -200, 100, -196, 290, -230, 430, -310, 400, -120, 320, 18, 0, 30, -310, 18, -390, -120))
        {
            e.Solid(new SKPath(side), hull);
            e.Within(new SKPath(side), () =>
            {
                for (var i = 0; i < 9; i++)
                {
                    // The plank lines spread by 34 and 36 at the ends but 30 amidships, so they
                    // follow the sweep of the hull.
                    e.Line(
                        Paths.Open(-430, -270 + i * 34, -150, -190 + i * 30, 100, -186 + i * 30, 440, -290 + i * 36), 3, e.Shaded(hull).Fade(0.6f));
                }
                e.Line(Paths.Open(-430, -256, -150, -172, 100, -168, 440, -276), 15, e.Lit(Gold));
            });
        }
        foreach (var x in new[] { -290f, -200f, 190f, 280f }) Town.Window(e, x, -86, 38, 44, true, 0);
        Doorway.Open(e, 100, 158, 0, steps: 5);
        for (var side = -1; side <= 1; side += 2) Things.Lantern(e, side * 106, -112, 58);
        Things.Lantern(e, 416, -300, 84);
    }
}
