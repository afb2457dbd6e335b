using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The areas of the picture that animals, things and the door already take up.</summary>
internal sealed class Taken
{
    private readonly List<SKRect> m_Areas = [];

    public static SKRect Area(float x, float foot, float half, float tall) => new(x - half, foot - tall, x + half, foot);

    public int Count => m_Areas.Count;

    public void Add(SKRect area) => m_Areas.Add(area);

    /// <summary>Frees all areas except the first ones.</summary>
    public void Forget(int kept) => m_Areas.RemoveRange(kept, m_Areas.Count - kept);

    /// <summary>Returns how much an area overlaps with a taken one, as a share of the smaller of the two: 0 to 1.</summary>
    public float Share(SKRect area)
    {
        var most = 0f;
        foreach (var one in m_Areas)
        {
            var both = SKRect.Intersect(area, one);
            if (both.Width <= 0 || both.Height <= 0) continue;
            most = MathF.Max(most, both.Width * both.Height / MathF.Min(area.Width * area.Height, one.Width * one.Height));
        }
        return most;
    }

    /// <summary>Reserves the free place nearest to x, or the emptiest one if none is free, and returns its x.</summary>
    public float Take(float x, float foot, float half, float tall)
    {
        float best = x, least = float.MaxValue;
        for (var i = 0; i < 24 && least > 0; i++)
        {
            var at = x + (i + 1) / 2 * (i % 2 * 2 - 1) * half * 0.4f;
            if (i > 0 && (at < half || at > Easel.WIDTH - half)) continue;
            var share = MathF.Max(0, Share(Area(at, foot, half, tall)) - 0.12f);
            if (share < least) (best, least) = (at, share);
        }
        Add(Area(best, foot, half, tall));
        return best;
    }
}
