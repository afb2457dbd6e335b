using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The outline of something that was painted: its roofs, backs and edges.</summary>
internal sealed class Outline
{
    private const int Step = 4, Wide = (int)Easel.WIDTH / Step, High = (int)Easel.HEIGHT / Step;

    private readonly int[] m_Tops = new int[Wide];
    private readonly bool[] m_Solid = new bool[Wide * High];

    public Outline(SKPicture picture)
    {
        using var small = new SKBitmap(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Premul));
        small.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(small))
        {
            canvas.Scale(1f / Step);
            canvas.DrawPicture(picture);
        }
        var pixels = small.GetPixelSpan();
        for (var x = 0; x < Wide; x++)
        {
            m_Tops[x] = High;
            for (var y = High - 1; y >= 0; y--)
                if (m_Solid[y * Wide + x] = pixels[(y * Wide + x) * 4 + 3] > 190) m_Tops[x] = y;
        }
        Left = Math.Max(0, Array.FindIndex(m_Tops, top => top < High)) * Step;
        Right = Math.Max(0, Array.FindLastIndex(m_Tops, top => top < High)) * Step;
        Top = m_Tops.Min() * Step;
    }

    public float Left { get; }

    public float Right { get; }

    public float Top { get; }

    /// <summary>How far from the door the side arches of a bridge are.</summary>
    public float? Arches { get; init; }

    public float TopAt(float x) => m_Tops[Math.Clamp((int)x / Step, 0, Wide - 1)] * Step;

    /// <summary>The outer edge on one side at a height.</summary>
    public float Edge(float side, float y)
    {
        var row = Math.Clamp((int)y / Step, 0, High - 1) * Wide;
        var at = side > 0 ? Array.FindLastIndex(m_Solid, row + Wide - 1, Wide, one => one) : Array.FindIndex(m_Solid, row, Wide, one => one);
        return at < 0 ? side > 0 ? Right : Left : (at - row) * Step;
    }

    /// <summary>Finds a level place to sit on, as close as possible to the wanted one, and away from those that are taken.</summary>
    public (float X, float Y) Seat(float wished, float half, List<float> taken)
    {
        var reach = Math.Max(2, (int)(half * 0.5f) / Step);
        (float Cost, int X, int Y) best = (float.MaxValue, (int)wished / Step, High / 2);
        for (var x = reach; x < Wide - reach; x++)
        {
            int low = 0, high = High;
            for (var i = x - reach; i <= x + reach; i++) (low, high) = (Math.Max(low, m_Tops[i]), Math.Min(high, m_Tops[i]));
            if (low >= High) continue;
            var cost = (low - high) * 2.4f + MathF.Abs(x - wished / Step) * 0.5f
                + (taken.Any(one => MathF.Abs(one - x * Step) < half * 1.7f) ? 200 : 0) + low * 0.12f;
            if (cost < best.Cost) best = (cost, x, (low + m_Tops[x]) / 2);
        }
        return (best.X * Step, best.Y * Step);
    }
}
