using System.Numerics;

namespace Starveil.Jewels;

/// <summary>
/// A line through space that blocks follow. Normal is perpendicular to its plane; Outwards returns the direction away from its centre.
/// </summary>
public sealed record Curve(Vector3[] Points, bool Closed, Vector3 Normal, Func<Vector3, Vector3> Outwards)
{
    private const float Degrees = MathF.PI / 180;

    public static Curve Of(ContentKeys keys)
    {
        if (keys.Has("arc")) return Arc(keys.Numbers("arc"));
        if (keys.Has("round")) return Round(keys.Numbers("round"));
        if (keys.Has("curl")) return Curl(keys.Numbers("curl"));
        if (keys.Has("hang")) return Open(Hang(keys.Points("hang"), keys.Number("sag", 0.10f)));
        if (keys.Has("path")) return Through(keys.Points("path"));
        throw keys.Error("arc, round, curl, hang or path", "is missing");
    }

    /// <summary>Ellipse in the xy plane, clockwise from the top.</summary>
    public static Curve Arc(float[] a)
    {
        float rx = a[0], ry = a.Length > 1 ? a[1] : a[0];
        return Turn(a.Skip(2).ToArray(), 180, (t, _) => new(rx * MathF.Sin(t), ry * MathF.Cos(t), 0), Vector3.UnitZ,
            p => Vector3.Normalize(new(p.X / (rx * rx), p.Y / (ry * ry), 0)));
    }

    /// <summary>A circle around the y axis at the given height, starting at the front; a spiral if a final height follows the angles.</summary>
    private static Curve Round(float[] a) => Turn(a.Skip(2).Take(2).ToArray(), -180,
        (t, s) => new(a[0] * MathF.Sin(t), float.Lerp(a[1], a.Length > 4 ? a[4] : a[1], s), a[0] * MathF.Cos(t)), Vector3.UnitY,
        p => Vector3.Normalize(new(p.X, 0, p.Z)), open: a.Length > 4);

    private static Curve Curl(float[] a) => Turn(a.Skip(2).ToArray(), 0,
        (t, s) => new Vector3(MathF.Sin(t), MathF.Cos(t), 0) * float.Lerp(a[0], a[1], s), Vector3.UnitZ,
        Vector3.Normalize, open: true);

    private static Curve Turn(float[] span, float start, Func<float, float, Vector3> at, Vector3 normal, Func<Vector3, Vector3> outwards,
        bool open = false)
    {
        float from = span.Length > 0 ? span[0] : start, to = span.Length > 1 ? span[1] : from + 360;
        var closed = !open && MathF.Abs(to - from) > 359.9f;
        var count = Math.Max(8, (int)(MathF.Abs(to - from) / 4));
        return new([.. Enumerable.Range(0, closed ? count : count + 1)
            .Select(i => at(float.Lerp(from, to, i / (float)count) * Degrees, i / (float)count))], closed, normal, outwards);
    }

    /// <summary>Smooth line through the points; closed when the ends meet.</summary>
    public static Curve Through(params Vector3[] knots)
    {
        var closed = knots.Length > 2 && Vector3.Distance(knots[0], knots[^1]) < 1e-4f;
        if (closed) knots = knots[..^1];
        var points = new List<Vector3>();
        for (var i = 0; i < (closed ? knots.Length : knots.Length - 1); i++)
            for (var s = 0; s < 10; s++) points.Add(Spline(Knot(i - 1), Knot(i), Knot(i + 1), Knot(i + 2), s / 10f));
        return closed ? Open([.. points]) with { Closed = true } : Open([.. points, knots[^1]]);

        // An open line continues straight beyond its ends.
        Vector3 Knot(int i) => closed ? knots[(i + knots.Length) % knots.Length]
            : i < 0 ? 2 * knots[0] - knots[1]
            : i >= knots.Length ? 2 * knots[^1] - knots[^2]
            : knots[i];
    }

    public static Vector3 Spline(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);

    /// <summary>A chain hung from point to point: sag is its depth as a share of the horizontal distance.</summary>
    private static Vector3[] Hang(Vector3[] hooks, float sag)
    {
        var points = new List<Vector3> { hooks[0] };
        for (var i = 1; i < hooks.Length; i++)
        {
            for (var s = 1; s <= 16; s++)
            {
                var t = s / 16f;
                var drop = 4 * t * (1 - t) * sag * MathF.Abs(hooks[i].X - hooks[i - 1].X);
                points.Add(Vector3.Lerp(hooks[i - 1], hooks[i], t) - Vector3.UnitY * drop);
            }
        }

        return [.. points];
    }

    private static Curve Open(Vector3[] points) => new(points, false, Vector3.UnitZ, _ => Vector3.UnitZ);

    /// <summary>Evenly spaced places along the curve, each with its direction.</summary>
    public IEnumerable<(Vector3 At, Vector3 Along)> Spread(float spacing, int count = 0)
    {
        Vector3[] line = Closed ? [.. Points, Points[0]] : Points;
        var length = new float[line.Length];
        for (var i = 1; i < line.Length; i++) length[i] = length[i - 1] + Vector3.Distance(line[i], line[i - 1]);
        if (count == 0) count = Math.Max(1, (int)MathF.Round(length[^1] / spacing) + (Closed ? 0 : 1));
        for (int k = 0, i = 1; k < count; k++)
        {
            var s = count == 1 ? length[^1] / 2 : length[^1] * k / (Closed ? count : count - 1);
            while (i < line.Length - 1 && length[i] < s) i++;
            yield return (Vector3.Lerp(line[i - 1], line[i], (s - length[i - 1]) / (length[i] - length[i - 1])),
                Vector3.Normalize(line[i] - line[i - 1]));
        }
    }
}
