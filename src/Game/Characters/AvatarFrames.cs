/*
 * Paints ornamental frames on a 200-unit grid and caches each pairing of portrait and frame as a
 * finished image. The Avatar extension asks Picture for that image and scales it onto the canvas;
 * Prepare fills the same cache from a background task, so a later Picture finds the work begun. On
 * a miss, Paint makes a surface and calls Draw, which lays down the portrait and then runs the
 * frame's delegate over it. The delegates combine Ring, Around, which hands position and direction
 * to an ornament method, and single pieces at fixed points.
 */
using System.Collections.Concurrent;
using SkiaSharp;
using Starveil.Ui;
using static Starveil.Characters.Jewellery;

namespace Starveil.Characters;

/// <summary>A frame around a portrait, painted on a 200 x 200 grid. It leaves a window for the portrait, 27 from every edge.</summary>
/// <param name="Id">Its number in content/economy/profile.txt.</param>
public sealed record AvatarFrame(int Id, string Name, Action<SKCanvas> Paint);

/// <summary>The frames that players earn.</summary>
public static class AvatarFrames
{
    /// <summary>
    /// Distance from the edge of the grid to the inner edge of the frame. Ring fills up to it by
    /// default and Draw cuts the portrait 3 units outside it, so a change here moves both together.
    /// </summary>
    private const float Window = 27;
    private static readonly Tone
        Silver = new(SKColors.White, new(0xC9, 0xC4, 0xD4), new(0x7C, 0x70, 0x8E)), Night = Brush.Tone(0x3A2A86), Ivy = Brush.Tone(0x2E7A46),
        Leather = Brush.Tone(0x8A4E22), Cord = Brush.Tone(0xD8B98A), Iron = Brush.Tone(0x6A5E86), Coal = Brush.Tone(0x4A1A22),
        Sky = Brush.Tone(0x2E6EA8);
    /// <summary>
    /// Holds tasks, not images, so that Picture and Prepare can share an entry: Picture waits on a
    /// task that Prepare has started, or paints on its own thread if there is none. Nothing removes
    /// entries, so the images live as long as the program and callers must not dispose them.
    /// </summary>
    private static readonly ConcurrentDictionary<(Avatar, AvatarFrame), Task<SKImage>> Ready = [];

    /// <summary>
    /// The Id is not the index: ids jump from 5 to 10 and from 11 to 20, so look a frame up by its
    /// Id. Within a delegate the order of calls is the order of layers, later ones on top.
    /// </summary>
    public static readonly AvatarFrame[] All =
    [
        new(0, "Plain Brass", canvas => Ring(canvas, 15, Gold)),
        new(1, "Rope", canvas => { Ring(canvas, 12, Leather); Around(canvas, 44, 0, (x, y, turn) => Twist(canvas, x, y, turn)); }),
        new(2, "Fishing Net", canvas =>
        {
            Ring(canvas, 11, Sky);
            Around(canvas, 28, 0, (x, y, turn) => Knot(canvas, x, y, turn));
            Around(canvas, 8, 0.03f, (x, y, _) => canvas.Ball(x, y, 8, Palette.Craft));
        }),
        new(3, "Ivy", canvas =>
        {
            Ring(canvas, 16, Palette.Copper);
            // Leaf takes degrees, whereas Twist, Knot, Tooth and Spike take the radians that
            // Around supplies, hence the conversion here.
            Around(canvas, 26, 0.01f, (x, y, turn) => Leaf(canvas, x, y, turn * 180 / MathF.PI + (x + y * 3 % 7 > 100 ? 38 : -38), Ivy));
        }),
        new(4, "Gear Wheel", canvas =>
        {
            // The teeth come first so that the gold ring hides their feet. A tooth reaches from 4
            // units inside the edge of the grid inwards, and the ring begins at 12, which leaves 8
            // units showing.
            Around(canvas, 28, 0, (x, y, turn) => Tooth(canvas, x, y, turn));
            Ring(canvas, 12, Gold);
            Ring(canvas, 17, Iron, 5);
            foreach (var (x, y) in Corners) canvas.Ball(x, y, 6, Silver);
        }),
        new(5, "The Veil", canvas =>
        {
            Ring(canvas, 8, Gold);
            // Lies on the gold ring, which spans 8 to 27. This one spans 12 to 24, so gold rims of
            // 4 and 3 units stay visible.
            Ring(canvas, 12, Night, 12);
            // Sizes swing between 3.5 and 6, below the limit of 10 at which Star changes from a
            // flat fill to a shaded form; the three big stars that follow are shaded.
            Around(canvas, 20, 0.02f, (x, y, turn) => Star(canvas, x, y, 3.5f + 2.5f * MathF.Abs(MathF.Sin(turn * 5))));
            Star(canvas, 32, 32, 30);
            Star(canvas, 168, 168, 23);
            Star(canvas, 172, 36, 14);
        }),
        new(10, "Laurel of Coins", canvas =>
        {
            Ring(canvas, 14, Gold);
            for (var side = -1; side <= 1; side += 2)
            {
                for (var i = 0; i < 7; i++)
                {
                    // The two branches mirror each other about a quarter turn: the first leaf is
                    // 0.22 radians from it and the seventh 0.22 + 6 * 0.33 = 2.2.
                    var angle = MathF.PI / 2 - side * (0.22f + i * 0.33f);
                    // The radius swells from 84 to 89 at the diagonals, where a square frame has
                    // more room than a circle.
                    var at = Shapes.Polar(angle, 84 + 5 * MathF.Abs(MathF.Sin(angle * 2)));
                    Leaf(canvas, 100 + at.X, 102 + at.Y, angle * 180 / MathF.PI - side * 62, Palette.Go, side);
                }
            }
            // The middle coin comes last so that it overlaps its neighbours: the centres are 24
            // apart, but the radii add up to 12 + 15 = 27.
            foreach (var (x, y, size) in new[] { (76, 184, 12), (124, 184, 12), (100, 187, 15) }) Coin(canvas, x, y, size);
        }),
        new(11, "Glass Heart", canvas =>
        {
            Ring(canvas, 12, Silver);
            Ring(canvas, 17, Palette.Craft, 6);
            // A side of the path is 76 long and a corner arc about 67.5, so the whole is about
            // 574. 0.1875 of that is 108, or 32 into an arc, which puts the four stones near the
            // middles of the corners.
            Around(canvas, 4, 0.1875f, (x, y, _) => Set(canvas, x, y, 9, 8, Ice));
            // Drawn straight in grid units, not through Turned. The lobes rise about 7 units above
            // the grid, into the margin that Paint leaves for ornaments.
            using var heart = Shapes.Svg("M100 50C74 32 62 18 66 4C70-10 90-12 100 4C110-12 130-10 134 4C138 18 126 32 100 50Z");
            canvas.Cast(heart, 5, 0.5);
            canvas.Form(heart, Palette.Craft, 12, 0.9);
            canvas.Glow(86, 8, 16, SKColors.White.Fade(0.85));
        }),
        new(20, "Rime", canvas =>
        {
            Ring(canvas, 14, Silver);
            Around(canvas, 24, 0, (x, y, turn) => Spike(canvas, x, y, turn, 10 + 8 * MathF.Abs(MathF.Sin(turn * 3)), Ice));
            foreach (var (x, y) in Corners) Set(canvas, x, y, 11, 6, Ice);
        }),
        new(21, "Rain", canvas =>
        {
            Ring(canvas, 11, Iron);
            Ring(canvas, 15, Sky, 9);
            Around(canvas, 18, 0.01f, (x, y, _) => Drop(canvas, x, y + 2, 7));
            foreach (var (x, y) in new[] { (40, 186), (100, 190), (160, 186) }) Drop(canvas, x, y, 15);
        }),
        new(22, "High Sun", canvas =>
        {
            // The spikes go under the ring, which hides their feet. With a length of 22 from the
            // middle line at 19, the tips stand 3 units outside the grid.
            Around(canvas, 32, 0.005f, (x, y, turn) => Spike(canvas, x, y, turn, 22, Palette.Prize));
            Ring(canvas, 13, Gold);
            Set(canvas, 100, 18, 16, 8, Brush.Tone(0xFF8A2A));
        }),
        new(23, "Ember", canvas =>
        {
            Ring(canvas, 11, Coal);
            Ring(canvas, 18, Palette.Copper, 4);
            Around(canvas, 26, 0, (x, y, turn) => canvas.Glow(x, y, 7 + 5 * MathF.Abs(MathF.Sin(turn * 4)), Glowing));
            foreach (var (x, y) in new[] { (100, 18), (182, 100), (100, 182), (18, 100) }) Set(canvas, x, y, 13, 4, Palette.Craft);
        }),
    ];

    private static SKColor Glowing => new(0xFF, 0x7A, 0x2A, 0xE6);
    /// <summary>
    /// Middles of the corner arcs that Around follows: the arc's centre is at 19 + 43 = 62, and 62
    /// - 43 * 0.707 is about 31.
    /// </summary>
    private static (int X, int Y)[] Corners => [(31, 31), (169, 31), (169, 169), (31, 169)];

    /// <summary>Returns a portrait in its frame, which is painted only once. Ornaments may extend a tenth beyond the square.</summary>
    public static SKImage Picture(Avatar avatar, AvatarFrame frame) =>
        Ready.GetOrAdd((avatar, frame), who => Task.FromResult(Paint(who))).Result;

    /// <summary>Starts painting what <see cref="Picture"/> returns in the background. True once it is ready.</summary>
    public static bool Prepare(Avatar avatar, AvatarFrame frame) =>
        Ready.GetOrAdd((avatar, frame), who => Task.Run(() => Paint(who))).IsCompleted;

    /// <summary>
    /// May run on a pool thread, so it touches only its own surface and the drawing helpers. The
    /// snapshot outlives the surface, which is disposed on return.
    /// </summary>
    private static SKImage Paint((Avatar Avatar, AvatarFrame Frame) who)
    {
        using var surface = SKSurface.Create(new SKImageInfo(384, 384));
        // The frame takes 320 of the 384 pixels. The 32 left on each side equal 20 grid units, the
        // tenth that ornaments may use.
        Draw(surface.Canvas, SKRect.Create(32, 32, 320, 320), who.Avatar, who.Frame);
        return surface.Snapshot();
    }

    /// <summary>A player picture in its frame, middle at x, y.</summary>
    public static void Avatar(this SKCanvas canvas, float x, float y, float size, Avatar who, AvatarFrame frame)
    {
        // 1.2 is 384 / 320 from Paint and must change with it. A size of 100 draws an image 134.4
        // wide, in which the frame itself takes 112.
        size *= 1.12f * 1.2f;       // the frame's own margin, and the room around it for ornaments
        canvas.DrawImage(Picture(who, frame), SKRect.Create(x - size / 2, y - size / 2, size, size),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>Draws a frame that fills a square, with a portrait in it if there is one.</summary>
    public static void Draw(SKCanvas canvas, SKRect area, Avatar? avatar, AvatarFrame frame)
    {
        // The layer starts empty, and Cast darkens only pixels that are already painted. Without
        // it the shadows of the frame would also fall on whatever the canvas held before.
        canvas.SaveLayer();
        canvas.Translate(area.Left, area.Top);
        // Only the width sets the scale, so the area has to be square for the frame to fill it.
        canvas.Scale(area.Width / 200);
        if (avatar != null)
        {
            // Runs from 24 to 176, so the portrait reaches 3 units under the ring and no gap shows
            // at the antialiased seam.
            var window = SKRect.Create(Window - 3, Window - 3, 206 - 2 * Window, 206 - 2 * Window);
            canvas.Save();
            canvas.ClipRoundRect(new SKRoundRect(window, 36), antialias: true);
            Avatars.Draw(canvas, window, avatar);
            canvas.Restore();
        }
        // Must follow the portrait, whose rim it covers. The Restore after it merges the layer and
        // also undoes the shift and scale.
        frame.Paint(canvas);
        canvas.Restore();
    }

    /// <summary>
    /// A width of 0 means up to the window: an inset of 15 gives 27 - 15 = 12. The corner radius is
    /// 62 minus the inset, which gives all rings the same corner centres and an even width round
    /// the bends; insets must stay below 62.
    /// </summary>
    private static void Ring(SKCanvas canvas, float inset, Tone tone, float width = 0)
    {
        if (width == 0) width = Window - inset;
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(SKRect.Create(inset, inset, 200 - 2 * inset, 200 - 2 * inset), 62 - inset, 62 - inset);
        inset += width;
        // Running against the outer outline makes the winding cancel out here, so the fill leaves
        // the middle open for the portrait.
        shape.AddRoundRect(SKRect.Create(inset, inset, 200 - 2 * inset, 200 - 2 * inset), 62 - inset, 62 - inset, SKPathDirection.CounterClockwise);
        using var ring = shape.Detach();
        canvas.Cast(ring, 4, 0.45);
        canvas.Form(ring, tone, width * 0.42f, 0.5);
    }

    /// <summary>Repeats an ornament along the middle of the frame, starting at the top.</summary>
    private static void Around(SKCanvas canvas, int count, float start, Action<float, float, float> draw)
    {
        using var shape = new SKPathBuilder();
        // Clockwise by default, and the ornaments rely on it: with the tangent as their x axis,
        // negative y points away from the portrait. The inset of 19 and radius of 43 again add up
        // to 62, as in Ring.
        shape.AddRoundRect(SKRect.Create(19, 19, 162, 162), 43, 43);
        using var path = shape.Detach();
        using var measure = new SKPathMeasure(path);
        for (var i = 0; i < count; i++)
        {
            // Position is a share of the length, wrapped at 1. With a count of 8 and a start of
            // 0.03, the last ornament sits at 0.03 + 7 / 8 = 0.905.
            if (measure.GetPositionAndTangent(measure.Length * ((start + i / (float)count) % 1), out var at, out var along))
            {
                draw(at.X, at.Y, MathF.Atan2(along.Y, along.X));
            }
        }
    }

    /// <summary>
    /// Builds a set stone from the bottom up: a dark disc shifted down as shadow, a gold mount at
    /// 1.14 of the size and the stone at 0.92, so the gold shows as a rim.
    /// </summary>
    private static void Set(SKCanvas canvas, float x, float y, float size, int sides, Tone stone)
    {
        canvas.Ball(x, y + size * 0.12f, size * 1.08f, new(Palette.Umber, Palette.Umber, Palette.Night));
        Cut(canvas, x, y, size * 1.14f, sides, Gold, 0.9f);
        Cut(canvas, x, y, size * 0.92f, sides, stone);
    }

    private static void Twist(SKCanvas canvas, float x, float y, float turn)
    {
        // The extra 0.9 radians, about 52 degrees, lay the strand aslant across the rope. Its ends
        // are computed here, 7 units either side of x, y, so Turned is not needed.
        var (sin, cos) = MathF.SinCos(turn + 0.9f);
        using var strand = Shapes.Band(x - cos * 7, y - sin * 7, 6.4f, x + cos * 7, y + sin * 7, 6.4f);
        canvas.Form(strand, Gold, 6, 0.9);
    }

    private static void Leaf(SKCanvas canvas, float x, float y, float turn, Tone tone, int side = 1)
    {
        // The outline runs along the x axis from -17 to 19, so at 0 degrees the leaf points right.
        Turned(canvas, x, y, turn, () =>
        {
            using SKPath leaf = Shapes.Svg("M-17 0C-8-13 10-12 19 0C10 12-8 13-17 0Z"), vein = Shapes.Svg("M-14 0C-6-2 6-2 15 0");
            canvas.Cast(leaf, 3, 0.5);
            canvas.Form(leaf, tone, 5, 0.6);
            canvas.Strokes(vein, 3, tone.Light);
        });
    }

    /// <summary>A crossing of two cords.</summary>
    private static void Knot(SKCanvas canvas, float x, float y, float turn) => Turned(canvas, x, y, turn * 180 / MathF.PI, () =>
    {
        using var cords = Shapes.Svg("M-11-10C-4-4 4 4 11 10M-11 10C-4 4 4-4 11-10");
        // The same cords twice, dark at 6 and light at 4, leave a dark edge along each cord.
        canvas.Strokes(cords, 6, Cord.Deep);
        canvas.Strokes(cords, 4, Cord.Light);
        canvas.Ball(0, 0, 3.4f, Cord);
    });

    private static void Tooth(SKCanvas canvas, float x, float y, float turn) => Turned(canvas, x, y, turn * 180 / MathF.PI, () =>
    {
        using var tooth = Shapes.Svg("M-6-15L6-15L8 4L-8 4Z");
        canvas.Cast(tooth, 3, 0.5);
        canvas.Form(tooth, Gold, 5, 0.6);
    });

    /// <summary>A spike that points away from the portrait.</summary>
    private static void Spike(SKCanvas canvas, float x, float y, float turn, float length, Tone tone)
    {
        Turned(canvas, x, y, turn * 180 / MathF.PI, () =>
        {
            // The outline is 20 high, so this brings the tip to the wanted length. It squeezes the
            // shadow and shading as well.
            canvas.Scale(1, length / 20);
            using var spike = Shapes.Svg("M-6 2L0-20L6 2Z");
            canvas.Cast(spike, 3, 0.4);
            canvas.Form(spike, tone, 4, 0.6);
        });
    }

    private static void Drop(SKCanvas canvas, float x, float y, float size) => Turned(canvas, x, y, 0, () =>
    {
        // The outline is drawn for a size of 10. No rotation is passed, so drops hang straight
        // down wherever they sit on the frame.
        canvas.Scale(size / 10);
        using var drop = Shapes.Svg("M0-13C3-5 7.5-2 7.5 2.5C7.5 10-7.5 10-7.5 2.5C-7.5-2-3-5 0-13Z");
        canvas.Cast(drop, 3, 0.4);
        canvas.Form(drop, Palette.Info, 4, 0.8);
        canvas.Glow(-2.5f, 0, 3.5f, SKColors.White.Fade(0.9));
    });

    private static void Coin(SKCanvas canvas, float x, float y, float size)
    {
        canvas.Ball(x, y + 2, size, new(Palette.Umber, Palette.Umber, Palette.Night));
        canvas.Ball(x, y, size, Gold);
        canvas.Icon(Icons.Star, x, y, size * 1.2f, Palette.GoldDeep);
    }

    /// <summary>
    /// Runs paint at once with x, y as its origin. Restore undoes whatever paint does to the
    /// matrix, so Spike and Drop can scale freely.
    /// </summary>
    private static void Turned(SKCanvas canvas, float x, float y, float degrees, Action paint)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees);
        paint();
        canvas.Restore();
    }

    private static void Star(SKCanvas canvas, float x, float y, float size)
    {
        using var star = Shapes.Star(x, y, size);
        if (size <= 10)
        {
            canvas.Fill(star, Palette.GoldLight);
            return;
        }
        canvas.Cast(star, 3, 0.6);
        canvas.Form(star, Gold, size * 0.1f, 0.6);
    }
}
