using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The water in a picture that nothing covers. Finds places there for everything that swims or floats.</summary>
internal sealed class OpenWater
{
    private const int Step = 8, Wide = (int)Easel.WIDTH / Step, High = (int)Easel.HEIGHT / Step;

    // For each cell, the number of covered cells above it and to its left.
    private readonly int[] m_Covered = new int[(Wide + 1) * (High + 1)];
    private readonly float m_Line;

    /// <param name="land">Everything that was painted after the sky and the far land, except what is under water.</param>
    /// <param name="line">The upper edge of the water.</param>
    public OpenWater(SKPicture land, float line)
    {
        m_Line = line;
        using var small = new SKBitmap(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Premul));
        small.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(small))
        {
            canvas.Scale(1f / Step);
            canvas.DrawPicture(land);
        }
        var pixels = small.GetPixelSpan();
        for (var y = 0; y < High; y++)
            for (int x = 0, row = 0; x < Wide; x++)
            {
                if (pixels[(y * Wide + x) * 4 + 3] > 150) row++;
                m_Covered[(y + 1) * (Wide + 1) + x + 1] = m_Covered[y * (Wide + 1) + x + 1] + row;
            }
    }

    /// <summary>
    /// Finds and reserves places for several things of a kind. tall is their height and half is half their width, both at size 1. They are larger
    /// near the viewer, and preferably where no card covers them. If not all of them fit, all become smaller.
    /// </summary>
    /// <param name="wishedX">Returns the preferred x of the first thing, the second thing and so on.</param>
    public List<(float X, float Y, float Size)> Find(int count, float tall, float half, Func<int, float> wishedX, Taken taken)
    {
        List<(float X, float Y, float Size)> most = [];
        foreach (var shrunk in new[] { 1, 0.8f, 0.62f, 0.48f, 0.36f, 0.27f })
        {
            List<(float X, float Y, float Size)> found = [];
            var kept = taken.Count;
            while (found.Count < count && Find(tall * shrunk, half * shrunk, wishedX(found.Count), taken) is { } at)
            {
                found.Add((at.X, at.Y, at.Size * shrunk));
                taken.Add(Taken.Area(at.X, at.Y, half * at.Size * shrunk * 1.15f, tall * at.Size * shrunk));
            }
            taken.Forget(kept);
            if (found.Count > most.Count) most = found;
            if (found.Count == count) break;
        }
        foreach (var (x, y, size) in most) taken.Add(Taken.Area(x, y, half * size * 1.15f, tall * size));
        return most;
    }

    private (float X, float Y, float Size)? Find(float tall, float half, float wishedX, Taken taken)
    {
        (float Cost, float X, float Y, float Size) best = (float.MaxValue, 0, 0, 0);
        for (var y = m_Line + 14; y < Easel.HEIGHT - 40; y += 16)
        {
            var near = (y - m_Line) / (Easel.HEIGHT - m_Line);
            float size = 0.9f + 2.6f * near, high = tall * size, side = half * size;
            for (var x = side + 24; x <= Easel.WIDTH - side - 24; x += 16)
            {
                var area = new SKRect(x - side, y - high, x + side, y + 12 + high * 0.14f);
                if (Covered(area) > 0.015f || taken.Share(area) > 0) continue;
                var cost = MathF.Abs(x - wishedX) * 0.5f - size * 130 + MathF.Max(0, y - 1260) * 1.2f;
                if (cost < best.Cost) best = (cost, x, y, size);
            }
        }
        return best.Cost < float.MaxValue ? (best.X, best.Y, best.Size) : null;
    }

    private float Covered(SKRect area)
    {
        int left = Cell(area.Left, Wide), right = Cell(area.Right, Wide) + 1, top = Cell(area.Top, High), bottom = Cell(area.Bottom, High) + 1;
        int At(int x, int y) => m_Covered[y * (Wide + 1) + x];
        return (At(right, bottom) - At(left, bottom) - At(right, top) + At(left, top)) / (float)((right - left) * (bottom - top));
    }

    private static int Cell(float at, int count) => Math.Clamp((int)at / Step, 0, count - 1);
}
