/*
 * Paints ears, skin, cheeks, mask, nose and whiskers, and calls on the other halves of the class
 * for eyes, brows and lips. Shapes are written flat on the face grid, and a Turn then places them
 * for the direction the head looks in. Ears must come before Draw, so that the face covers their
 * inner edges. Within Draw the order of the calls is the order of the layers. The shared paths
 * stay alive for reuse, while the shapes derived for each drawing are disposed.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>What makes a face someone's own. Jaw goes from 0 (slender) to 1 (square), Age draws lines from about 0.4 up.</summary>
public sealed record Features(uint Skin, uint Iris, uint Brow, uint Lips, float Lashes = 1, float Jaw = 0, float Age = 0, float Lid = 0.4f, bool Mole = false,
    bool Freckles = false, string? Beard = null, string? Moustache = null, uint? Mask = null);

/// <summary>The face on a grid centred between the eyes: chin at 155, crown at -165, cheeks at 100.</summary>
internal static partial class Face
{
    /// <summary>
    /// Slender and Square must keep the same commands in the same order, here one move, six cubic
    /// curves and a close, because Blend pairs their points by index. The ear is drawn for negative
    /// x only and Mirror makes the other.
    /// </summary>
    private static readonly SKPath
        Slender = Shapes.Svg("M-104-30C-107 16-102 58-76 96C-52 128-24 143 0 143C24 143 52 128 76 96C102 58 107 16 104-30C99-122 60-168 0-168C-60-168-99-122-104-30Z"),
        Square = Shapes.Svg("M-102-30C-104 30-102 84-84 120C-62 150-32 162 0 162C32 162 62 150 84 120C102 84 104 30 102-30C99-122 60-168 0-168C-60-168-99-122-102-30Z"),
        Ear = Shapes.Svg("M-98-2C-112-22-128-12-124 12C-122 34-112 52-98 48Z"),
        EarFold = Shapes.Svg("M-103 8C-112-6-120 4-114 30"),
        Bridge = Shapes.Svg("M15-18C9 8 12 30 20 52C10 62-2 62-6 58C6 40 6 0 15-18Z"),
        Nose = Shapes.Svg("M-14 50C-8 60-3 56 1 60C5 56 10 60 15 49"),
        Nostrils = Shapes.Svg("M-10 55C-8 52-5 54-4 57M5 57C7 54 9 52 12 55"),
        Mask = Shapes.Svg("M-112-24C-84-58-34-52 0-26C34-52 84-58 112-24C110 22 78 50 42 44C22 40 12 22 0 20C-12 22-22 40-42 44C-78 50-110 22-112-24Z"),
        Folds = Shapes.Svg("M-26 56C-40 66-46 78-46 94M26 56C40 66 46 78 46 94M-76 18C-84 22-90 28-94 36M-76 26C-82 32-86 38-88 46M76 18C84 22 90 28 94 36M76 26C82 32 86 38 88 46M-34-92C-12-98 12-98 34-92"),
        Bags = Shapes.Svg("M-70 26C-60 35-42 36-30 28M70 26C60 35 42 36 30 28");

    /// <summary>
    /// Scales the lid curves about the eye centre and also the iris radius, so the two stay in
    /// proportion.
    /// </summary>
    private const float Size = 1.14f;      // of the eyes
    private static readonly SKColor Dark = new(0x2A, 0x12, 0x20), Inside = new(0x6E, 0x12, 0x2A);

    /// <summary>
    /// Side 1 keeps the ear as drawn and -1 flips it to positive x. Both the ear and its fold slide
    /// by the same -8, which keeps them together when the head turns.
    /// </summary>
    public static void Ears(SKCanvas canvas, Features who, Turn turn)
    {
        var skin = Brush.Tone(who.Skin);
        foreach (var side in new[] { 1, -1 })
        {
            using var ear = Mirror(Ear, side);
            using var placed = turn.Slide(ear, -8);
            canvas.Form(placed, skin, 9);
            using var fold = Mirror(EarFold, side);
            using var inner = turn.Slide(fold, -8);
            canvas.Strokes(inner, 7, skin.Deep.Fade(0.7));
        }
    }

    public static void Draw(SKCanvas canvas, Features who, Expression face, Turn turn, float blink)
    {
        var skin = Brush.Tone(who.Skin);
        // A Jaw of 0.75 moves the chin from 143 towards 162, to 157.25, before the turn is
        // applied.
        using var flat = Blend(Slender, Square, who.Jaw);
        using var outline = turn.Outline(flat);
        canvas.Form(outline, skin, 30, 0.25);
        canvas.Save();
        // Blush, mask, eyes, nose, beard and lips are cut at the face outline, so nothing on the
        // far side of a turned head spills into the background.
        canvas.ClipPath(outline, antialias: true);
        Cheeks(canvas, who, turn, skin);
        // The mask lies over the blush but under the eyes, which are painted on top of it and need
        // no holes in its shape. Null means no mask; 0 would be a black one.
        if (who.Mask is { } silk)
            using (var mask = turn.Wrap(Mask, 2)) canvas.Form(mask, Brush.Tone(silk, 0.3f), 12);
        foreach (var side in new[] { -1, 1 }) Eye(canvas, who, face, turn, side, blink, skin);
        NoseAndLines(canvas, who, turn, skin);
        Whiskers(who.Beard, 18);
        Lips(canvas, who, face.Mouth, turn, skin);
        // Ends the face clip, so the moustache and brows may cross the outline.
        canvas.Restore();
        Whiskers(who.Moustache, 7);
        foreach (var side in new[] { -1, 1 }) Brow(canvas, who, face, turn, side);

        // Beard and moustache share the brow colour, not the hair colour. A null outline draws
        // nothing.
        void Whiskers(string? outline, float depth)
        {
            if (outline == null) return;
            using SKPath flat = Shapes.Svg(outline), shape = turn.Wrap(flat, 10);
            canvas.Form(shape, Brush.Tone(who.Brow, 0.35f), depth, 0.3);
        }
    }

    private static void Cheeks(SKCanvas canvas, Features who, Turn turn, Tone skin)
    {
        foreach (var side in new[] { -1, 1 })
        {
            using var blush = turn.Wrap(Shapes.Oval(side * 64, 62, 30, 21));
            canvas.Fill(blush, new SKColor(0xE2, 0x3E, 0x52).Fade(0.24), 15);
        }
        using var glow = turn.Wrap(Shapes.Oval(-34, -92, 42, 24));
        canvas.Fill(glow, skin.Light.Fade(0.75), 17);
        if (!who.Freckles) return;
        // The spots come from the index alone, so they stay put from one frame to the next. Even i
        // goes left and odd i right, x is 34 to 74 from the middle and y is 50 to 73. For i = 3
        // that is 34 + 51 % 41 = 44 and 50 + 87 % 24 = 65, on the right.
        for (var i = 0; i < 14; i++)
        {
            var at = turn.At((i % 2 * 2 - 1) * (34 + i * 17 % 41), 50 + i * 29 % 24);
            using var dot = Shapes.Oval(at.X, at.Y, 2.4f, 2.2f);
            canvas.Fill(dot, skin.Deep.Fade(0.6));
        }
    }

    private static void NoseAndLines(SKCanvas canvas, Features who, Turn turn, Tone skin)
    {
        using var bridge = turn.Wrap(Bridge, 10);
        canvas.Fill(bridge, skin.Deep.Fade(0.42), 6);
        using var nose = turn.Wrap(Nose, 17);
        canvas.Strokes(nose, 6, skin.Deep.Fade(0.75));
        using var nostrils = turn.Wrap(Nostrils, 16);
        canvas.Strokes(nostrils, 4.5f, Colors.Blend(skin.Deep, Dark, 0.22f).Fade(0.85));
        var tip = turn.At(-3, 39, 22);
        using var shine = Shapes.Oval(tip.X, tip.Y, 8, 7);
        canvas.Fill(shine, Colors.Blend(skin.Light, SKColors.White, 0.5f).Fade(0.85), 4);
        if (who.Mole)
        {
            var at = turn.At(44, 74);
            using var mole = Shapes.Oval(at.X, at.Y, 3.6f, 3.6f);
            canvas.Fill(mole, Colors.Blend(skin.Deep, Dark, 0.6f));
        }
        // Lines start at a visible strength, not from nothing: at 0.4 the folds have an opacity of
        // 0.32 and the bags 0.24. Anything added below this return shows on older faces only.
        if (who.Age < 0.4f) return;
        using var folds = turn.Wrap(Folds);
        canvas.Strokes(folds, 5, skin.Deep.Fade(who.Age * 0.8));
        using var bags = turn.Wrap(Bags);
        canvas.Strokes(bags, 5, skin.Deep.Fade(who.Age * 0.6));
    }

    private static SKPath Mirror(SKPath path, int side) => Shapes.Bend(path, p => new(side * p.X, p.Y));

    /// <summary>Between two outlines of the same structure.</summary>
    private static SKPath Blend(SKPath a, SKPath b, float amount)
    {
        // Needs Bend to visit each point once and in path order, as i only counts calls. An amount
        // of 0 gives a and 1 gives b; if b had fewer points than a, the index would run out of
        // range.
        var points = b.Points;
        var i = 0;
        return Shapes.Bend(a, p => { var q = points[i++]; return new(p.X + (q.X - p.X) * amount, p.Y + (q.Y - p.Y) * amount); });
    }
}
