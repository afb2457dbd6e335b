/*
 * Paints a sheet of soft white marks once, when the class is first used, and tells where each mark
 * lies on it. Paint fills a grid in which the row is the number of the Kind and the column the
 * variant, and Place computes its rectangles from the same grid, so the two must change together.
 * One random generator with a fixed seed passes through all the drawing methods; an extra random
 * call in one of them therefore alters the marks painted after it.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The brushes: white marks on one sheet, coloured when they are used.</summary>
internal static class Brushes
{
    /// <summary>
    /// Leaves, Puff and Grass use 64 as the middle and 126 as the lower edge, so changing this
    /// means changing them too.
    /// </summary>
    private const int Cell = 128;

    /// <summary>Kinds of marks; each has four variants side by side.</summary>
    public enum Kind { Stroke, Leaves, Puff, Grass }

    public static readonly SKImage Sheet = Paint();

    /// <summary>Where a mark lies on the sheet. Strokes fill only the middle of their cell; leaving out the rest saves half of the time.</summary>
    public static SKRect Place(Kind kind, int variant)
    {
        // Bristles lie at 64 ± 19, wander by 1.5 and are up to 4.2 thick, so they stay between
        // 41.4 and 86.6. This margin reads 41 to 87; a wider stroke needs a smaller one.
        var margin = kind == Kind.Stroke ? 41 : 1;
        // The mask wraps any variant into 0 to 3.
        return SKRect.Create((variant & 3) * Cell + 1, (int)kind * Cell + margin, Cell - 2, Cell - 2 * margin);
    }

    public const float SIZE = Cell;

    private static SKImage Paint()
    {
        // Four variants across and four kinds down. A fifth kind would need a taller sheet and its
        // own case below, or it would be painted as grass outside the sheet.
        using var surface = SKSurface.Create(new SKImageInfo(Cell * 4, Cell * 4, SKColorType.Rgba8888, SKAlphaType.Premul));
        var random = new Random(41);
        for (var variant = 0; variant < 4; variant++)
            foreach (var kind in Enum.GetValues<Kind>())
            {
                var canvas = surface.Canvas;
                canvas.Save();
                canvas.Translate(variant * Cell, (int)kind * Cell);
                // The clip stops marks from running into the next cell. It starts one pixel inside
                // the area that Place returns, which leaves an empty rim when marks are scaled.
                canvas.ClipRect(new SKRect(2, 2, Cell - 2, Cell - 2));
                switch (kind)
                {
                    case Kind.Stroke: Stroke(canvas, random); break;
                    case Kind.Leaves: Leaves(canvas, random); break;
                    case Kind.Puff: Puff(canvas, random); break;
                    default: Grass(canvas, random); break;
                }
                canvas.Restore();
            }
        return surface.Snapshot();
    }

    // One pull of a flat bristle brush from left to right, a third as wide as long.
    private static void Stroke(SKCanvas canvas, Random random)
    {
        using var hair = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (var i = 0; i < 26; i++)
        {
            var across = i / 25f * 2 - 1;
            var y = Cell / 2f + across * 19;
            // The square of across pulls in the outer hairs at both ends, so the stroke is
            // rounded: the middle starts at 9 to 19, the edges at 21 to 31.
            float start = 9 + across * across * 12 + random.NextSingle() * 10, end = Cell - 9 - across * across * 14 - random.NextSingle() * 20;
            hair.StrokeWidth = 2.2f + random.NextSingle() * 2;
            hair.Color = SKColors.White.Fade(0.45f + 0.55f * random.NextSingle());
            canvas.DrawLine(start, y, end, y + random.NextSingle() * 3 - 1.5f, hair);
        }
    }

    private static void Leaves(SKCanvas canvas, Random random)
    {
        using var leaf = new SKPaint { IsAntialias = true };
        for (var i = 0; i < 30; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            // The square root spreads the leaves evenly over the disc; without it they would crowd
            // in the middle. At most 42 + 16 = 58 from the centre, they stay inside the clip.
            var away = MathF.Sqrt(random.NextSingle()) * 42;
            leaf.Color = SKColors.White.Fade(0.6f + 0.4f * random.NextSingle());
            canvas.Save();
            canvas.Translate(64 + cos * away, 64 + sin * away);
            // Half a turn is enough, since an oval looks the same after 180 degrees.
            canvas.RotateDegrees(random.Next(180));
            canvas.DrawOval(0, 0, 16, 8.5f, leaf);
            canvas.Restore();
        }
    }

    private static void Puff(SKCanvas canvas, Random random)
    {
        for (var i = 0; i < 14; i++)
        {
            // Soft discs on a ring of radius 24 overlap to a cloud with an uneven edge. The
            // largest radius is 33, so the mark reaches 57 from the centre and is not cut off.
            var (sin, cos) = MathF.SinCos(i / 14f * MathF.Tau);
            var radius = 22 + random.Next(12);
            float x = 64 + cos * 24, y = 64 + sin * 24;
            using var soft = new SKPaint
            {
                Shader = SKShader.CreateRadialGradient(
                    new(x, y), radius, [SKColors.White.Fade(0.5f), SKColors.White.Fade(0.32f), SKColors.White.Fade(0)],
                    [0, 0.5f, 1], SKShaderTileMode.Clamp),
            };
            canvas.DrawCircle(x, y, radius, soft);
        }
    }

    private static void Grass(SKCanvas canvas, Random random)
    {
        using var blade = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (var i = 0; i < 20; i++)
        {
            // Blades lean outwards from the middle, more so the farther out they stand, with up to
            // 14 of chance. The outermost tips can pass the cell and are clipped.
            float x = 30 + random.Next(68), lean = (x - 64) * 0.8f + random.Next(-14, 14), top = 20 + random.Next(60);
            blade.StrokeWidth = 2.5f + random.NextSingle() * 3;
            blade.Color = SKColors.White.Fade(0.6f + 0.4f * random.NextSingle());
            // Halfway up, only a fifth of the lean is reached, so the blade rises steeply and
            // bends near its tip.
            using var path = Paths.Open(x, 126, x + lean * 0.2f, (126 + top) / 2f, x + lean, top);
            canvas.DrawPath(path, blade);
        }
    }
}
