using SkiaSharp;

namespace Starveil.Characters;

/// <summary>
/// A picture that is painted only once, but looks alive: it blinks, breathes and sways, because the image is bent like a soft sheet.
/// </summary>
public sealed class LivingFigure : IDisposable
{
    private const int Columns = 6, Rows = 14;

    // Two triangles for each cell of the sheet.
    private static readonly ushort[] Mesh =
    [
        .. from row in Enumerable.Range(0, Rows)
           from column in Enumerable.Range(0, Columns)
           let a = row * (Columns + 1) + column
           from corner in new[] { a, a + 1, a + Columns + 1, a + 1, a + Columns + 2, a + Columns + 1 }
           select (ushort)corner
    ];

    private readonly SKImage m_Open;

    /// <summary>The half-closed and the closed eyes: only the area that differs from the open ones, and its position.</summary>
    private readonly (SKImage Image, SKPointI Corner)[] m_Lids;

    private readonly float m_Scale;

    /// <summary>Height is the largest height at which the figure will be shown, in pixels.</summary>
    public LivingFigure(Picture picture, int height)
    {
        m_Scale = height / (float)Figure.HEIGHT;
        m_Open = Bake(picture, 0);
        m_Lids = [.. new[] { 0.55f, 1 }.Select(blink =>
        {
            using var closed = Bake(picture, blink);
            var lids = FindDifference(m_Open, closed);
            return (closed.Subset(lids), lids.Location);
        })];
    }

    /// <summary>Draws the figure as it looks at a moment. Seconds may count from any start; the area should keep the proportions 9 to 11.</summary>
    public void Draw(SKCanvas canvas, SKRect area, float seconds) =>
        Draw(canvas, area, Blink(seconds), 0.5f - 0.5f * MathF.Cos(seconds * MathF.Tau / 3.6f), MathF.Sin(seconds * MathF.Tau / 6.8f));

    /// <summary>Blink and breath go from 0 to 1, sway from -1 to 1.</summary>
    public void Draw(SKCanvas canvas, SKRect area, float blink, float breath, float sway)
    {
        SKPoint[] from = new SKPoint[(Columns + 1) * (Rows + 1)], to = new SKPoint[from.Length];
        for (var i = 0; i < from.Length; i++)
        {
            float x = i % (Columns + 1) / (float)Columns, y = i / (Columns + 1) / (float)Rows;
            float head = Ease(0.62f, 0.25f, y), chest = Ease(1, 0.6f, y), ribs = Ease(0.95f, 0.7f, y) * Ease(0.5f, 0.65f, y);
            from[i] = new(x * m_Open.Width, y * m_Open.Height);
            to[i] = new(area.Left + area.Width * (x + (x - 0.5f) * 0.014f * breath * ribs + sway * (0.004f * chest + 0.010f * head)),
                area.Top + area.Height * (y - 0.006f * breath * chest + (x - 0.5f) * 0.018f * sway * head));
        }
        using var vertices = SKVertices.CreateCopy(SKVertexMode.Triangles, to, from, null, Mesh);
        DrawSheet(m_Open, default);
        if (blink >= 0.3f) DrawSheet(m_Lids[blink < 0.8f ? 0 : 1].Image, m_Lids[blink < 0.8f ? 0 : 1].Corner);

        void DrawSheet(SKImage image, SKPointI corner)
        {
            var place = SKMatrix.CreateTranslation(corner.X, corner.Y);
            using var paint = new SKPaint
            {
                Shader = image.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, new SKSamplingOptions(SKFilterMode.Linear), place),
            };
            canvas.DrawVertices(vertices, SKBlendMode.Dst, paint);
        }
    }

    public void Dispose()
    {
        m_Open.Dispose();
        Array.ForEach(m_Lids, lids => lids.Image.Dispose());
    }

    // One blink of a sixth of a second every four seconds, and another one soon after every third.
    private static float Blink(float seconds)
    {
        var beat = seconds % 12;
        var since = beat > 8.4f && beat < 8.7f ? beat - 8.4f : beat % 4;
        return since < 0.17f ? MathF.Sin(since / 0.17f * MathF.PI) : 0;
    }

    private static SKRectI FindDifference(SKImage open, SKImage closed)
    {
        using SKPixmap first = open.PeekPixels(), second = closed.PeekPixels();
        ReadOnlySpan<uint> before = first.GetPixelSpan<uint>(), after = second.GetPixelSpan<uint>();
        // If blinking changes nothing, because glasses cover the eyes, there still has to be an image.
        var difference = SKRectI.Create(1, 1);
        for (var i = 0; i < before.Length; i++)
        {
            if (before[i] == after[i]) continue;
            int x = i % open.Width, y = i / open.Width;
            difference = difference.Width == 1 ? SKRectI.Create(x, y, 2, 2) : SKRectI.Union(difference, SKRectI.Create(x, y, 1, 1));
        }
        return SKRectI.Intersect(SKRectI.Inflate(difference, 2, 2), SKRectI.Create(open.Width, open.Height));
    }

    private static float Ease(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    private SKImage Bake(Picture picture, float blink)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(Figure.WIDTH * m_Scale), (int)(Figure.HEIGHT * m_Scale)));
        surface.Canvas.Scale(m_Scale);
        Figure.Draw(surface.Canvas, picture, blink);
        return surface.Snapshot();
    }
}
