/*
 * Paints jewels, hair ornaments and headpieces straight onto a canvas, where later shapes cover
 * earlier ones, so the order of calls inside each method decides what is seen. Methods with a Turn
 * ask it for points or reshaped outlines to suit the turned head; the others use plain coordinates
 * on whatever grid the canvas has. Drop is shared by Emeralds and Pendant, and Hoops is painted
 * first by Ribbon and Cap. Only the fixed tones are kept between calls.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>Jewels worn on the head.</summary>
internal static class Jewellery
{
    public static readonly Tone Gold = new(Palette.GoldLight, Palette.Gold, Palette.GoldDeep), Pearl = new(SKColors.White, Palette.Ivory, new(0xB8, 0x8E, 0x9A)),
        Ice = new(SKColors.White, new(0xB4, 0xD2, 0xF6), new(0x6A, 0x7E, 0xC2));

    public static void Emeralds(SKCanvas canvas, Turn turn)
    {
        foreach (var side in new[] { -1, 1 })
        {
            var lobe = turn.Spin(side * 112, 52, -8);
            canvas.Ball(lobe.X, lobe.Y, 5.5f, Gold);
            // At size 11 the tip of the drop is 19 * 1.1 = 20.9 above its centre, so it begins 3.1
            // below the lobe, where the gold ball is.
            Drop(canvas, lobe.X, lobe.Y + 24, 11, Palette.Go);
        }
        var pin = turn.At(52, -196, 10);
        for (var i = 0; i < 7; i++) { var at = pin + Shapes.Polar(i * MathF.Tau / 7, 17); canvas.Ball(at.X, at.Y, 6.5f, Pearl); }
        // Painted after the ring of seven pearls to cover their inner edges; the smaller green
        // ball on top leaves a gold rim.
        canvas.Ball(pin.X, pin.Y, 14, Gold);
        canvas.Ball(pin.X, pin.Y, 10.5f, Palette.Go);
    }

    /// <summary>A drop on a fine chain around the neck.</summary>
    public static void Pendant(SKCanvas canvas, float x, float y, Tone stone)
    {
        // The chain's lowest point stays at x = 0, and x moves the stone alone, so they meet when
        // x is 0. The drop's tip is at y + 6 - 19 * 1.4 = y - 20.6, just above the chain's end at
        // y - 18.
        using var chain = Shapes.Svg($"M-62-24C-50 20-20 {y - 20} 0 {y - 18}C20 {y - 20} 50 20 62-24");
        canvas.Piping(chain, 4.5f);
        Drop(canvas, x, y + 6, 14, stone);
    }

    public static void Pearls(SKCanvas canvas)
    {
        // Thirteen pearls on a parabola: the middle one at 0,26, the outer ones at x = -69 and 69,
        // raised by 36 * 1.15 = 41.4 to y = -15.4.
        for (var i = -6; i <= 6; i++) canvas.Ball(i * 11.5f, 26 - i * i * 1.15f, 9, Pearl);
    }

    /// <summary>A diamond pin for a cravat.</summary>
    public static void Pin(SKCanvas canvas, float x, float y)
    {
        canvas.Ball(x, y, 17, Gold);
        canvas.Ball(x, y, 12, Ice);
        using var star = Shapes.Star(x, y, 10);
        canvas.Fill(star, SKColors.White);
    }

    /// <summary>A lock gone silver, combed back from the brow.</summary>
    public static void SilverLock(SKCanvas canvas, Turn turn)
    {
        using SKPath comb = turn.Wrap(Shapes.Svg("M20-108C16-150 42-186 92-186"), 8), strand = turn.Wrap(Shapes.Svg("M26-116C26-150 50-178 88-182"), 8);
        canvas.Strokes(comb, 17, new SKColor(0xC4, 0xBA, 0xDC).Fade(0.92));
        canvas.Strokes(strand, 7, SKColors.White.Fade(0.8), 1);
    }

    /// <summary>A satin band with a bow, like the ribbon of a gift.</summary>
    public static void Ribbon(SKCanvas canvas, Turn turn)
    {
        Hoops(canvas, turn);
        using SKPath band = turn.Wrap(Shapes.Band(-116, -108, 9, -70, -162, 13, 0, -182, 14, 70, -162, 13, 116, -108, 9), 30),
            bow = Shapes.Svg("M0 0C-16-44-80-64-84-22C-86 16-30 22 0 0C30 22 86 16 84-22C80-64 16-44 0 0Z"),
            folds = Shapes.Svg("M-8-2C-30-10-50-22-70-26M8-2C30-10 50-22 70-26"), knot = Shapes.Oval(0, -2, 15, 17);
        var satin = Brush.Tone(0xEFB95A, 0.7f);
        canvas.Cast(band, 7, 0.4);
        canvas.Form(band, satin, 9);
        // Bow, folds and knot are outlined around 0,0, so the canvas moves to a point beside the
        // band's knot at 70,-162. The band needs no such move and is painted before it.
        var at = turn.At(66, -158, 30);
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.RotateDegrees(24);
        canvas.Cast(bow, 8, 0.4);
        canvas.Form(bow, satin, 15);
        canvas.Strokes(folds, 9, satin.Deep.Fade(0.7), 1);
        canvas.Form(knot, satin, 9);
        canvas.Restore();
    }

    /// <summary>A burglar's knitted cap.</summary>
    public static void Cap(SKCanvas canvas, Turn turn)
    {
        Hoops(canvas, turn);
        using SKPath cap = turn.Slide(Shapes.Svg("M-136-104C-140-220-70-262 0-262C70-262 140-220 136-104C80-130-80-130-136-104Z"), 6),
            brim = turn.Slide(Shapes.Svg("M-142-122C-80-152 80-152 142-122L138-78C80-108-80-108-138-78Z"), 14),
            ribs = turn.Slide(Shapes.Svg("M-96-120C-104-180-70-230-30-250M-44-130C-50-190-30-230-10-256M10-130C14-190 10-230 6-256M60-128C66-180 50-230 20-254M104-116C106-180 80-220 40-250"), 6);
        var wool = Brush.Tone(0x4A2058);
        canvas.Cast(cap, 8, 0.4);
        canvas.Form(cap, wool, 30);
        canvas.Strokes(ribs, 10, wool.Deep.Fade(0.8), 1);
        // The brim comes after the ribs because it hides their lower ends, which lie between y =
        // -130 and -116.
        canvas.Cast(brim, 8, 0.5);
        canvas.Form(brim, wool, 14);
    }

    public static void Hoops(SKCanvas canvas, Turn turn)
    {
        foreach (var side in new[] { -1, 1 })
        {
            var lobe = turn.Spin(side * 112, 66, 4);
            using var hoop = Shapes.Oval(lobe.X, lobe.Y + 8, 17, 20);
            canvas.Piping(hoop, 7);
        }
    }

    /// <summary>A cut stone with any number of sides: a table and a ring of facets, each lit by where it faces.</summary>
    public static void Cut(SKCanvas canvas, float x, float y, float size, int sides, Tone tone, float table = 0.55f)
    {
        // Half a step of rotation gives eight sides a flat edge on top, while four sides start at
        // angle 0 and stand on a corner. Index i may equal sides, which comes round to the first
        // corner.
        SKPoint Corner(int i, float radius) => new SKPoint(x, y) + Shapes.Polar((i + (sides == 4 ? 0 : 0.5f)) * MathF.Tau / sides, radius);
        for (var i = 0; i < sides; i++)
        {
            using var facet = new SKPathBuilder();
            facet.AddPoly([Corner(i, size), Corner(i + 1, size), Corner(i + 1, size * table), Corner(i, size * table)], true);
            using var face = facet.Detach();
            var middle = Corner(i, 1) + Corner(i + 1, 1) - new SKPoint(x * 2, y * 2);
            // Middle points outwards from the facet, and light comes from the upper left. A facet
            // facing straight up gets 0.85 and blends towards Light; one facing straight down gets
            // -0.85 and blends towards Deep.
            var light = -(middle.X * 0.5f + middle.Y * 0.85f) / middle.Length;
            canvas.Fill(face, light > 0 ? Colors.Blend(tone.Base, tone.Light, light) : Colors.Blend(tone.Base, tone.Deep, -light));
        }
        using var top = new SKPathBuilder();
        // The extra 0.4 lets the table overlap the facets, so no seam shows between them.
        top.AddPoly([.. Enumerable.Range(0, sides).Select(i => Corner(i, size * table + 0.4f))], true);
        using var flat = top.Detach();
        canvas.Ramp(flat, Colors.Blend(tone.Base, tone.Light, 0.75f), tone.Base);
    }

    public static void Drop(SKCanvas canvas, float x, float y, float size, Tone tone)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // The outlines below are drawn for size 10; their tip is 19 units above the centre, so
        // size 14 puts it 26.6 above y.
        canvas.Scale(size / 10);
        using (var rim = Shapes.Svg("M0-19C4-10 12-4 12 5C12 13 6 17 0 17C-6 17-12 13-12 5C-12-4-4-10 0-19Z")) canvas.Ramp(rim, Palette.GoldLight, Palette.GoldDeep);
        using (var stone = Shapes.Svg("M0-13C3-7 8.500-3 8.500 5C8.500 10 4.500 13 0 13C-4.500 13-8.500 10-8.500 5C-8.500-3-3-7 0-13Z"))
        {
            // Dark colour first, the reverse of the gold rim, so that stone and setting stand
            // apart.
            canvas.Ramp(stone,
            tone.Deep, tone.Light);
        }

        using (var facet = Shapes.Svg("M0-10L4 3L0 9L-5 3Z")) canvas.Fill(facet, tone.Base);
        using (var shine = Shapes.Svg("M-2-6L-6 4L-3 4Z")) canvas.Fill(shine, SKColors.White.Fade(0.85));
        canvas.Restore();
    }
}
