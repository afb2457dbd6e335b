/*
 * Paints the things characters hold, in two ways: Held puts a small one at the point a hand gives
 * while DrawArm paints it, and Carried places a larger one by its own position, turn and size. The
 * outlines are fixed and drawn around 0,0, so the canvas is moved and scaled to fit and restored
 * afterwards. Gem serves as the held diamond and also as the loot and the emblem of the sack.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Things people hold.</summary>
internal static class Props
{
    /// <summary>
    /// Canvas is the cloth tone of the sack; the lower-case canvas in the methods is the drawing
    /// surface.
    /// </summary>
    private static readonly Tone Violet = Brush.Tone(0x7B3CC4),
        Canvas = Brush.Tone(0xB98A5E);

    /// <summary>Small things between two fingers.</summary>
    public static void Held(SKCanvas canvas, Prop prop, SKPoint at)
    {
        // Size 42 puts the gem's point 42 below its centre, which is 6 below the fingers' point,
        // so it seems gripped. Other props paint nothing here.
        if (prop == Prop.DIAMOND) Gem(canvas, at.X, at.Y - 36, 42, Jewellery.Ice);
    }

    public static void Carried(SKCanvas canvas, Carried thing)
    {
        canvas.Save();
        canvas.Translate(thing.X, thing.Y);
        canvas.RotateDegrees(thing.Turn);
        // The outlines are made for Size 100, so 50 halves them. Scaling comes after the move,
        // which leaves X and Y in the caller's units.
        canvas.Scale(thing.Size / 100);
        if (thing.Prop == Prop.GIFT) Gift(canvas);
        if (thing.Prop == Prop.SACK) Sack(canvas);
        canvas.Restore();
    }

    /// <summary>A brilliant seen from the side.</summary>
    public static void Gem(SKCanvas canvas, float x, float y, float size, Tone tone)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 10);
        (string Facet, SKColor Colour)[] facets = [
            ("M-6-6L-10-1L-4-1Z", tone.Light), ("M-6-6L0-6L-4-1Z", SKColors.White), ("M0-6L4-1L-4-1Z", tone.Light), ("M0-6L6-6L4-1Z", tone.Base),
                ("M6-6L10-1L4-1Z", tone.Light),
            ("M-10-1L-4-1L0 10Z", tone.Base), ("M-4-1L4-1L0 10Z", Colors.Blend(tone.Base, tone.Light, 0.6f)), ("M4-1L10-1L0 10Z", tone.Deep)];
        // The whole outline goes under the facets so that the base tone, not the background, shows
        // through the fine seams between them.
        using (var whole = Shapes.Svg("M-6-6L6-6L10-1L0 10L-10-1Z")) canvas.Fill(whole, tone.Base);
        foreach (var (facet, colour) in facets) { using var path = Shapes.Svg(facet); canvas.Fill(path, colour); }
        using (var glint = Shapes.Star(-5.5f, -5, 4.2f)) canvas.Fill(glint, SKColors.White);
        canvas.Restore();
    }

    private static void Gift(SKCanvas canvas)
    {
        using SKPath box = Shapes.Svg("M-92-40L92-40L84 104C84 110 78 114 72 114L-72 114C-78 114-84 110-84 104Z"),
            lid = Shapes.Svg("M-104-76C-104-82-100-84-94-84L94-84C100-84 104-82 104-76L100-38C100-34 96-32 92-32L-92-32C-96-32-100-34-100-38Z"),
            bands = Shapes.Svg("M-20-84L20-84L18 114L-18 114Z"),
                left = Shapes.Svg("M0-84C-20-140-84-150-88-112C-90-86-40-80 0-84ZM-12-90C-30-92-66-96-66-110C-64-126-28-118-12-90Z"),
            right = Shapes.Svg("M0-84C20-140 84-150 88-112C90-86 40-80 0-84ZM12-90C30-92 66-96 66-110C64-126 28-118 12-90Z"), knot = Shapes.Oval(0, -88, 17, 14);
        var gold = Brush.Tone(0xEFB95A, 0.7f);
        // Each loop holds a second, inner outline; even-odd filling turns it into a hole.
        left.FillType = right.FillType = SKPathFillType.EvenOdd;
        canvas.Cast(box, 22, 0.45);
        canvas.Form(box, Violet, 26);
        canvas.Cast(lid, 10, 0.5);
        canvas.Form(lid, Violet, 14);
        canvas.Form(bands, gold, 9);
        foreach (var part in new[] { left, right, knot }) { canvas.Cast(part, 6, 0.4); canvas.Form(part, gold, 9); }
    }

    private static void Sack(SKCanvas canvas)
    {
        // The gems come before the bag, whose cloth and mouth then cover their lower points. The
        // last gem overlaps the other two.
        foreach (var (x, y, size, tone) in new[] { (-30f, -92f, 34f, Palette.Craft), (34f, -96f, 36f, Jewellery.Ice), (2f, -112f, 34f, Palette.Go) })
        {
            Gem(canvas, x, y,
            size, tone);
        }

        using SKPath bag = Shapes.Svg("M-44-70C-70-30-112 20-104 76C-98 118-50 128 0 128C50 128 98 118 104 76C112 20 70-30 44-70C20-58-20-58-44-70Z"),
            mouth = Shapes.Svg("M-60-92C-40-74 40-74 60-92C58-70 52-60 44-50C20-40-20-40-44-50C-52-60-58-70-60-92Z"),
                folds = Shapes.Svg("M-30-46C-50 0-70 30-72 70M0-42C-6 0 6 30 0 60M30-46C50 0 70 30 70 70");
        canvas.Cast(bag, 18, 0.45);
        canvas.Form(bag, Canvas, 30);
        canvas.Strokes(folds, 14, Canvas.Deep.Fade(0.5), 3);
        // The mouth covers the upper ends of the folds, and the cord then ties it at y = -50,
        // where it is narrowest.
        canvas.Form(mouth, Canvas, 10);
        using var cord = Shapes.Svg("M-46-50C-20-36 20-36 46-50");
        canvas.Piping(cord, 10);
        Gem(canvas, 0, 40, 34, Palette.Prize);
    }
}
