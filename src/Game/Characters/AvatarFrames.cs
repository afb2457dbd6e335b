using SkiaSharp;
using Starveil.Ui;
using static Starveil.Characters.Jewellery;

namespace Starveil.Characters;

/// <summary>A frame around a player picture, painted on a 200 x 200 grid whose window leaves 27 on every side.</summary>
public sealed record AvatarFrame(string Name, Action<SKCanvas> Paint);

/// <summary>The frames players earn, from plain to lavish.</summary>
public static class AvatarFrames
{
    private const float Window = 27;
    private static readonly Tone Silver = new(SKColors.White, new(0xC9, 0xC4, 0xD4), new(0x7C, 0x70, 0x8E)), Night = Brush.Tone(0x3A2A86);
    private static readonly Dictionary<(Avatar, AvatarFrame), SKImage> Ready = [];

    public static readonly AvatarFrame[] All =
    [
        new("Linen", canvas => Ring(canvas, 17, new(SKColors.White, Palette.Cream, new(0xB0, 0x8A, 0x78)))),
        new("Copper", canvas => { Ring(canvas, 14, Palette.Copper); Around(canvas, 4, 0.1875f, (x, y, _) => canvas.Ball(x, y, 9, Palette.Copper)); }),
        new("Silver", canvas => { Ring(canvas, 12, Silver); Ring(canvas, 19, Brush.Tone(0x6A5E86), 5); }),
        new("Violet enamel", canvas => { Ring(canvas, 9, Gold); Ring(canvas, 13, Palette.Calm, 10); }),
        new("Golden rope", canvas => { Ring(canvas, 12, Brush.Tone(0x8A4E22)); Around(canvas, 44, 0, (x, y, turn) => Twist(canvas, x, y, turn)); }),
        new("Pearls", canvas => { Ring(canvas, 10, Brush.Tone(0x8E1F45)); Around(canvas, 24, 0,
            (x, y, _) => { canvas.Ball(x, y + 1.5f, 10, new(Palette.Umber, Palette.Umber, Palette.Night)); canvas.Ball(x, y, 9.5f, Pearl); }); }),
        new("Four rubies", canvas =>
        {
            Ring(canvas, 12, Gold);
            foreach (var (x, y) in new[] { (100, 18), (182, 100), (100, 182), (18, 100) }) Set(canvas, x, y, 17, 4, Palette.Craft);
        }),
        new("Laurel", canvas =>
        {
            Ring(canvas, 14, Gold);
            for (var side = -1; side <= 1; side += 2) { for (var i = 0; i < 7; i++)
                {
                    var angle = MathF.PI / 2 - side * (0.22f + i * 0.33f);
                    var at = Shapes.Polar(angle, 84 + 5 * MathF.Abs(MathF.Sin(angle * 2)));
                    Leaf(canvas, 100 + at.X, 102 + at.Y, angle * 180 / MathF.PI - side * 62, side);
                } } Set(canvas, 100, 184, 13, 6, Palette.Prize);
        }),
        new("Emerald crest", canvas =>
        {
            Ring(canvas, 12, Gold);
            Ring(canvas, 18, Palette.Go, 5);
            Around(canvas, 4, 0.0625f, (x, y, _) => Set(canvas, x, y, 10, 8, Ice));
            Set(canvas, 66, 19, 12, 8, Ice);
            Set(canvas, 134, 19, 12, 8, Ice);
            Set(canvas, 100, 19, 22, 8, Palette.Go);
        }),
        new("Starveil", canvas =>
        {
            Ring(canvas, 8, Gold);
            Ring(canvas, 12, Night, 12);
            Around(canvas, 20, 0.02f, (x, y, turn) => Star(canvas, x, y, 3.5f + 2.5f * MathF.Abs(MathF.Sin(turn * 5))));
            Star(canvas, 32, 32, 30);
            Star(canvas, 168, 168, 23);
            Star(canvas, 172, 36, 14);
        }),
        new("Wings", canvas =>
        {
            for (var side = -1; side <= 1; side += 2)
                for (var i = 4; i >= 0; i--) Feather(canvas, 100 + side * 74, 132 - i * 4, side * (98 - i * 21), 44 + i * 5);
            Ring(canvas, 15, Gold);
            Set(canvas, 100, 178, 20, 6, Palette.Info);
            Set(canvas, 100, 20, 13, 4, Ice);
        }),
        new("Royal", canvas =>
        {
            Ring(canvas, 10, Gold);
            Ring(canvas, 14, Palette.Craft, 9);
            Around(canvas, 20, 0.025f, (x, y, _) => canvas.Ball(x, y, 5.5f, Pearl));
            using (SKPath crown = Shapes.Svg("M56 42L46 4L72 20L100-8L128 20L154 4L144 42C116 32 84 32 56 42Z"),
                band = Shapes.Svg("M54 34C84 24 116 24 146 34L144 48C116 38 84 38 56 48Z"))
            {
                canvas.Cast(crown, 5, 0.5);
                canvas.Form(crown, Gold, 8);
                canvas.Form(band, Gold, 5);
            }
            foreach (var (x, y) in new[] { (46, 4), (100, -6), (154, 4) }) canvas.Ball(x, y, 8, Pearl);
            Set(canvas, 100, 24, 12, 4, Palette.Craft);
            Set(canvas, 70, 32, 8, 8, Palette.Go);
            Set(canvas, 130, 32, 8, 8, Palette.Go);
            Set(canvas, 100, 182, 18, 8, Ice);
            Set(canvas, 72, 180, 10, 6, Palette.Calm);
            Set(canvas, 128, 180, 10, 6, Palette.Calm);
        }),
    ];

    /// <summary>The finished picture with its frame, painted once; ornaments may reach a tenth beyond the square.</summary>
    public static SKImage Picture(Avatar avatar, AvatarFrame frame)
    {
        if (Ready.TryGetValue((avatar, frame), out var image)) return image;
        using var surface = SKSurface.Create(new SKImageInfo(384, 384));
        Draw(surface.Canvas, SKRect.Create(32, 32, 320, 320), avatar, frame);
        return Ready[(avatar, frame)] = surface.Snapshot();
    }

    /// <summary>A framed picture filling a square.</summary>
    public static void Draw(SKCanvas canvas, SKRect area, Avatar avatar, AvatarFrame frame)
    {
        canvas.SaveLayer();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / 200);
        var window = SKRect.Create(Window - 3, Window - 3, 206 - 2 * Window, 206 - 2 * Window);
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(window, 36), antialias: true);
        Avatars.Draw(canvas, window, avatar);
        canvas.Restore();
        frame.Paint(canvas);
        canvas.Restore();
    }

    private static void Ring(SKCanvas canvas, float inset, Tone tone, float width = 0)
    {
        if (width == 0) width = Window - inset;
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(SKRect.Create(inset, inset, 200 - 2 * inset, 200 - 2 * inset), 62 - inset, 62 - inset);
        inset += width;
        shape.AddRoundRect(SKRect.Create(inset, inset, 200 - 2 * inset, 200 - 2 * inset), 62 - inset, 62 - inset, SKPathDirection.CounterClockwise);
        using var ring = shape.Detach();
        canvas.Cast(ring, 4, 0.45);
        canvas.Form(ring, tone, width * 0.42f, 0.5);
    }

    /// <summary>Repeats an ornament along the middle of the frame; the walk starts at the top.</summary>
    private static void Around(SKCanvas canvas, int count, float start, Action<float, float, float> draw)
    {
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(SKRect.Create(19, 19, 162, 162), 43, 43);
        using var path = shape.Detach();
        using var measure = new SKPathMeasure(path);
        for (var i = 0; i < count; i++)
        {
            if (measure.GetPositionAndTangent(measure.Length * ((start + i / (float)count) % 1), out var at, out var along))
            {
                draw(at.X, at.Y,
                MathF.Atan2(along.Y, along.X));
            }
        }
    }

    private static void Set(SKCanvas canvas, float x, float y, float size, int sides, Tone stone)
    {
        canvas.Ball(x, y + size * 0.12f, size * 1.08f, new(Palette.Umber, Palette.Umber, Palette.Night));
        Cut(canvas, x, y, size * 1.14f, sides, Gold, 0.9f);
        Cut(canvas, x, y, size * 0.92f, sides, stone);
    }

    private static void Twist(SKCanvas canvas, float x, float y, float turn)
    {
        using var strand = Shapes.Band(x - MathF.Cos(turn + 0.9f) * 7, y - MathF.Sin(turn + 0.9f) * 7, 6.4f, x + MathF.Cos(turn + 0.9f) * 7,
            y + MathF.Sin(turn + 0.9f) * 7, 6.4f);
        canvas.Form(strand, Gold, 6, 0.9);
    }

    private static void Leaf(SKCanvas canvas, float x, float y, float turn, int side)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        using SKPath leaf = Shapes.Svg("M-17 0C-8-13 10-12 19 0C10 12-8 13-17 0Z"), vein = Shapes.Svg("M-14 0C-6-2 6-2 15 0");
        canvas.Cast(leaf, 3, 0.5);
        canvas.Form(leaf, Palette.Go, 5, 0.6);
        canvas.Strokes(vein, 3, Palette.Go.Light);
        canvas.Restore();
    }

    private static void Feather(SKCanvas canvas, float x, float y, float turn, float length)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        using var feather = Shapes.Svg($"M-7 0C-13 {-length * 0.5f}-9 {-length * 0.9f} 0 {-length}C9 {-length * 0.9f} 13 {-length * 0.5f} 7 0Z");
        canvas.Cast(feather, 3, 0.5);
        canvas.Form(feather, Gold, 6, 0.6);
        canvas.Restore();
    }

    private static void Star(SKCanvas canvas, float x, float y, float size)
    {
        using var star = Shapes.Star(x, y, size);
        if (size > 10) { canvas.Cast(star, 3, 0.6); canvas.Form(star, Gold, size * 0.1f, 0.6); }
        else
        {
            canvas.Fill(star, Palette.GoldLight);
        }
    }
}
