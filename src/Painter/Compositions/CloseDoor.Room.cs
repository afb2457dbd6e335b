/*
 * Paints the scene within the door's arch, behind the open leaves. Room turns the building's name
 * into a key, or seed % 4 when the name is not listed, and Door passes that key to Inside. Inside
 * first lays a hall with side walls and a tiled floor. Staircase, Garden or a window with Shelves
 * then goes over it, and the same key decides whether the chandelier and the jewel's stand follow.
 * Later shapes cover earlier ones, so the order of calls is the order of depth. y grows downwards
 * from the top, and foot is the threshold.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>What can be seen through the open door: a hall with a chandelier, a staircase, or a garden.</summary>
internal static partial class CloseDoor
{
    /// <summary>Picks what can be seen through the open door.</summary>
    private static string Room(string building, int seed) => building switch
    {
        "bookhouse" => "books",
        "castle" or "tower" or "lighthouse" or "observatory" or "clocktower" or "theatre" or "lift" => "stairs",
        "greenhouse" or "moongate" or "gate" or "arcade" or "hollow" => "garden",
        _ => new[] { "jewels", "stairs", "jewels", "garden" }[seed % 4],
    };

    /// <summary>A hall with a chandelier and shelves, a staircase, or a garden, with the best jewel on its stand.</summary>
    private static void Inside(Easel e, float x, float foot, float point, string room) => e.Within(Paths.Arch(x, foot, WIDTH, Height, point), () =>
    {
        e.Down(Paths.Box(x - WIDTH, foot - Height, x + WIDTH, foot), Hex(0x7A3440), Hex(0xD98048), Hex(0xFFD08A), Hex(0xFFE9B8));
        // The end wall meets the floor at back, 150 above the threshold. It reaches about 100 to
        // each side of x (370 * 0.27), and the side walls slant from its edges out past the arch.
        float back = foot - 150, half = WIDTH * 0.27f, head = foot - Height * 0.76f;
        e.Fill(Paths.Poly(x - WIDTH, foot + 60, x - half, back, x - half, head, x - WIDTH, foot - Height * 1.25f), Hex(0xB8583E).Fade(0.55f));
        e.Fill(Paths.Poly(x + WIDTH, foot + 60, x + half, back, x + half, head, x + WIDTH, foot - Height * 1.25f), Hex(0xC8683E).Fade(0.45f));
        for (var row = 0; row < 6; row++)       // a floor of light and dark tiles
            for (var i = -4; i < 4; i++)
            {
                // Addition binds tighter than &, so this tests the parity of row + i. It also
                // holds for negative i: -3 & 1 is 1.
                if ((row + i & 1) == 0) continue;
                // Squaring the row makes tiles deeper towards the viewer. The edges lie 0, 4.2,
                // 16.7, 37.5, 66.7, 104.2 and 150 below back, and each row's b is the next row's
                // a, so no gap opens.
                float a = back + (foot - back) * row * row / 36f, b = back + (foot - back) * (row + 1) * (row + 1) / 36f;
                // Tile width grows with the distance from back, from about 34 at the end wall to
                // about 80 at the threshold, so the seams fan out from the middle.
                float wa = half * 0.34f * (1 + (a - back) / 110), wb = half * 0.34f * (1 + (b - back) / 110);
                e.Fill(Paths.Poly(x + i * wa, a, x + (i + 1) * wa, a, x + (i + 1) * wb, b, x + i * wb, b), Hex(0x9A4A4A).Fade(0.55f));
            }
        switch (room)
        {
            case "stairs": Staircase(e, x, back, half); break;
            case "garden": Garden(e, x, foot, back); break;
            default:
                e.Fill(Paths.Arch(x, back, half * 1.3f, Height * 0.46f), Hex(0xFFF2CC));       // a window at the end of the hall
                for (var i = 0; i < 4; i++)
                    e.Crown(x - half * 0.5f + i * half * 0.33f, back - 26 - i % 2 * 20, 26, 30, Hex(0x8AA860), 0.9f, Hex(0xF6B0BE));
                Shelves(e, x, back, half, room == "books");
                break;
        }
        // The garden is outdoors, so it gets neither the chandelier nor the stand.
        if (room == "garden") return;
        float lamp = foot - Height * 0.7f;
        e.Line(Paths.Open(x, foot - Height, x, lamp), 4, Hex(0x8A4A3A));
        e.Line(Paths.Open(x - 66, lamp - 10, x - 40, lamp + 26, x, lamp + 34, x + 40, lamp + 26, x + 66, lamp - 10), 6, Hex(0xE8A850));
        // Five flames follow the curve of the arms: the outer ones sit at lamp - 18, the middle
        // one 28 lower at lamp + 10.
        for (var i = -2; i <= 2; i++)
        {
            e.Fill(Paths.Oval(x + i * 33, lamp - 18 + (2 - Math.Abs(i)) * 14, 7, 12), Hex(0xFFFBE0));
            e.Glow(x + i * 33, lamp - 18, 80, Hex(0xFFD890).Fade(0.5f));
        }
        // The stairs take up the middle of the hall, so they keep the chandelier but not the
        // stand.
        if (room == "stairs") return;
        e.Solid(
            Paths.Smooth(x - 52, foot - 40, x - 30, foot - 90, x - 44, foot - 196, x + 44, foot - 196, x + 30, foot - 90, x + 52, foot - 40),
            Hex(0x7A2A4E));
        e.Solid(Paths.Oval(x, foot - 198, 54, 13), Hex(0xF2C46A));
        Things.Jewel(e, x, foot - 204, 116, e.Accent ?? Hex(0xE2365E));
    });

    /// <summary>
    /// Shared by the books and the jewels in Shelves, which pick with % 5; that number must match
    /// the count of colours here.
    /// </summary>
    private static readonly uint[] StoneColors = [0xE2466C, 0x4E7EE6, 0x2FAE7C, 0xF2B446, 0x9A62E0];

    private static void Shelves(Easel e, float x, float back, float half, bool books)
    {
        for (var side = -1; side <= 1; side += 2)
            for (var shelf = 0; shelf < 4; shelf++)
            {
                // The two ends of a shelf, at the end wall and nearer the viewer. Seen in
                // perspective, the lowest shelf drops 60.4 on its way forward, while the highest
                // rises 41.6.
                float far = back - 60 - shelf * 82, near = far - (shelf - 0.6f) * 34 + 40;
                if (books)
                    for (var i = 0; i < 11; i++)
                    {
                        // Eleven books share the run from half to WIDTH * 0.5, about 7.7 each, and
                        // the 0.9 below leaves a slit between them.
                        float t = i / 11f, wide = (WIDTH * 0.5f - half) / 11;
                        float bx = x + side * (half + t * (WIDTH * 0.5f - half)), by = far + (near - far) * t;
                        // Books grow towards the viewer, and i % 3 takes off 0, 7 or 14 so that
                        // their tops are uneven.
                        float high = 44 + t * 26 - i % 3 * 7;
                        e.Fill(
                            Paths.Poly(
                                bx, by, bx + side * wide * 0.9f, by + (near - far) / 11,
                                bx + side * wide * 0.9f, by + (near - far) / 11 - high - 2, bx, by - high),
                            Hex(StoneColors[(i + shelf * 2) % 5]).Blend(Hex(0x7A2E36), 0.35f));
                    }
                else
                    for (var i = 0; i < 3; i++)
                    {
                        // Three jewels stand at 0.2, 0.5 and 0.8 of the shelf, with sizes 34.4, 41
                        // and 47.6, so the nearer ones look bigger.
                        float t = 0.2f + i * 0.3f, size = 30 + t * 22, jx = x + side * (half + (WIDTH * 0.5f - half) * t);
                        float jy = far + (near - far) * t - 3;
                        e.Fill(
                            Paths.Poly(
                                jx - size * 0.24f, jy - size * 0.7f, jx + size * 0.24f, jy - size * 0.7f,
                                jx + size * 0.42f, jy - size * 0.42f, jx, jy, jx - size * 0.42f, jy - size * 0.42f),
                            Hex(StoneColors[(i + shelf + (side > 0 ? 2 : 0)) % 5]));
                        // A pale facet over the upper left of the stone, built from the same
                        // corners as the outline.
                        e.Fill(
                            Paths.Poly(
                                jx - size * 0.24f, jy - size * 0.7f, jx + size * 0.05f, jy - size * 0.7f,
                                jx - size * 0.08f, jy - size * 0.42f, jx - size * 0.42f, jy - size * 0.42f),
                            SKColors.White.Fade(0.6f));
                    }
                // The board goes on after its load, so it covers the lower ends of the books.
                e.Line(Paths.Open(x + side * half, far, x + side * WIDTH * 0.5f, near), 7, Hex(0x6A2E36));
            }
    }

    /// <summary>A staircase with a runner that turns out of sight, below a round window.</summary>
    private static void Staircase(Easel e, float x, float back, float half)
    {
        e.Fill(Paths.Oval(x + half * 0.2f, back - 470, 62, 62), Hex(0x6A3A4E));
        e.Down(Paths.Oval(x + half * 0.2f, back - 470, 50, 50), Hex(0x5E7EC8), Hex(0xF6D8C0));
        e.Line(Paths.Open(x + half * 0.2f, back - 520, x + half * 0.2f, back - 420), 5, Hex(0x6A3A4E));
        e.Line(Paths.Open(x + half * 0.2f - 50, back - 470, x + half * 0.2f + 50, back - 470), 5, Hex(0x6A3A4E));
        var side = e.Side;
        // From the top step down, because each step is 40 tall but only about 29 above the next,
        // and the nearer one must cover the overlap.
        for (var i = 13; i >= 0; i--)
        {
            // up runs from 0 at the bottom to 1 at the top. The steps rise 380, narrow from 1.5 to
            // 0.8 of half, and drift sideways with up squared, from 16 on one side of x to 58 on
            // the other.
            float up = i / 13f, y = back + 66 - up * 380, wide = half * (1.5f - up * 0.7f), sx = x - side * (up * up * 74 - 16);
            e.Fill(Paths.Box(sx - wide, y, sx + wide, y + 40, 2), Hex(0xB8684A).Blend(Hex(0xF2B070), up));
            e.Fill(Paths.Box(sx - wide, y, sx + wide, y + 9, 2), Hex(0xFFE2AC));
            e.Fill(Paths.Box(sx - wide * 0.52f, y, sx + wide * 0.52f, y + 40, 2), (e.Accent ?? Hex(0xB8304E)).Lift(0.12f * up));
            e.Fill(Paths.Box(sx - wide * 0.52f, y, sx + wide * 0.52f, y + 8, 2), (e.Accent ?? Hex(0xB8304E)).Lift(0.3f));
        }
        foreach (var rail in new[] { -1, 1 })
        {
            List<float> line = [];
            for (var i = 0; i <= 13; i++)
            {
                // The same curve as the steps, plus or minus their half width. Change both
                // together, or the posts leave the edges of the stairs.
                float up = i / 13f, y = back + 66 - up * 380, px = x - side * (up * up * 74 - 16) + rail * half * (1.5f - up * 0.7f);
                line.AddRange([px, y - 74 + up * 20]);
                e.Line(Paths.Open(px, y + 4, px, y - 74 + up * 20), 5 - up * 2, Hex(0x7A3A3E));
            }
            // The handrail joins the post tops collected in line as x, y pairs, and is drawn last
            // so that it hides their ends.
            e.Line(Paths.Open([.. line]), 10, Hex(0xE8A850));
        }
    }

    /// <summary>A walled garden behind the house, with a tree in bloom.</summary>
    private static void Garden(Easel e, float x, float foot, float back)
    {
        // Sky down to back, and the lawn from there to the threshold, together cover the hall that
        // Inside has already painted.
        e.Down(Paths.Box(x - WIDTH, foot - Height, x + WIDTH, back), Hex(0xF6B878), Hex(0xFFE6B4), Hex(0xFFF6D8));
        for (var i = 0; i < 6; i++) e.Crown(x - 190 + i * 76, back - 50 - i % 2 * 30, 66, 80, Hex(0x8AA45C), 0.8f, e.Accent ?? Hex(0xF2A0B4));
        Plants.Tree(e, x + e.Side * 70, back + 6, 470, (e.Accent ?? Hex(0xF6A8C0)).Lift(0.15f));
        // The lawn starts 6 above back, which overlaps the sky and leaves no seam.
        e.Fill(Paths.Poly(x - WIDTH, foot, x - WIDTH, back - 6, x + WIDTH, back - 6, x + WIDTH, foot), Hex(0x9AAE58));
        e.Fill(
            Paths.Smooth(x - 90, foot + 10, x - 46, back + 60, x - 20, back - 4, x + 22, back - 4, x + 44, back + 60, x + 90, foot + 10),
            Hex(0xFFE2B0));
        for (var i = 0; i < 26; i++)
        {
            // near is 0 at the far end and 1 at the threshold, and it sets spread, height and size
            // together. At 1 a flower stands at least 100 from the middle, clear of the path,
            // which is 90 wide to each side even at foot + 10.
            float near = e.Random.NextSingle(), side = e.Chance(0.5f) ? -1 : 1;
            Plants.Flower(e, "any", x + side * (60 + near * 40 + e.Between(0, 90)), back + 10 + near * 140, 40 + near * 60);
        }
    }
}
