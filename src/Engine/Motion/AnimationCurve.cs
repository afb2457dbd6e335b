namespace Starveil.Engine;

/// <summary>A smooth curve through keys, which gives a value for every time. Before the first and after the last key it is constant.</summary>
public sealed class AnimationCurve
{
    /// <summary>A point of the curve with the slopes at which it is reached and left.</summary>
    public readonly record struct Key(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

    public static readonly AnimationCurve Linear = new(new Key(0, 0, 1, 1), new Key(1, 1, 1, 1));

    private readonly Key[] m_Keys;

    public AnimationCurve(params Key[] keys)
    {
        if (keys.Length == 0) throw new ArgumentException("A curve needs at least one key.", nameof(keys));
        m_Keys = [.. keys.OrderBy(key => key.Time)];
    }

    /// <summary>Creates a smooth curve through points. Its slope at each point is that of the line between the point's neighbours.</summary>
    public static AnimationCurve Through(params (float Time, float Value)[] points)
    {
        var sorted = points.OrderBy(point => point.Time).ToArray();
        return new AnimationCurve([.. sorted.Select((point, i) => new Key(point.Time, point.Value, Slope(i), Slope(i)))]);

        float Slope(int i)
        {
            var (before, after) = (sorted[Math.Max(i - 1, 0)], sorted[Math.Min(i + 1, sorted.Length - 1)]);
            return after.Time > before.Time ? (after.Value - before.Value) / (after.Time - before.Time) : 0;
        }
    }

    public float Evaluate(float time)
    {
        if (time <= m_Keys[0].Time) return m_Keys[0].Value;
        if (time >= m_Keys[^1].Time) return m_Keys[^1].Value;

        var next = 1;
        while (m_Keys[next].Time <= time) next++;
        var (a, b) = (m_Keys[next - 1], m_Keys[next]);
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var u = 1 - t;

        // A cubic Hermite segment.
        return u * u * ((1 + 2 * t) * a.Value + t * length * a.SlopeOut) + t * t * ((3 - 2 * t) * b.Value - u * length * b.SlopeIn);
    }
}
