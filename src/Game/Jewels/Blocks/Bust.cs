/*
 * Describes the neck by a table of elliptical cross-sections, which At blends into a smooth shape
 * for any height. Build skins rings of that shape, and Drape moves jewel points onto its front
 * through Surface. Because both depend on At, a change to the table moves the velvet and the
 * necklaces together.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>The velvet neck that necklaces lie on; also the surface that bends them to its shape.</summary>
public static class Bust
{
    // Height, half width, depth, and how far forward the middle of the chest is.
    private static readonly (float Y, float Width, float Depth, float Front)[] Sections =
    [
        (-1.42f, 0.56f, 0.34f, -0.16f), (-1.30f, 0.68f, 0.42f, -0.11f), (-0.95f, 0.90f, 0.50f, -0.05f), (-0.45f, 1.08f, 0.56f, -0.02f),
        (0.05f, 1.16f, 0.56f, -0.03f),
        (0.40f, 1.12f, 0.52f, -0.06f), (0.68f, 0.94f, 0.46f, -0.11f), (0.90f, 0.66f, 0.42f, -0.17f), (1.12f, 0.49f, 0.40f, -0.22f),
        (1.30f, 0.45f, 0.40f, -0.24f), (1.46f, 0.47f, 0.42f, -0.24f),
    ];

    public static void Build(Workpiece work, ContentKeys keys)
    {
        float low = Sections[0].Y, high = Sections[^1].Y;
        // The rings shrunk to 0.01 practically close the ends, and the one at 0.93 rounds the top
        // rim.
        work.Body.Skin([Loop(low, 0.01f), .. Enumerable.Range(0, 61).Select(i => Loop(float.Lerp(low, high, i / 60f), 1)),
            Loop(high + 0.03f, 0.93f), Loop(high + 0.04f, 0.01f)]);

        static Vector3[] Loop(float y, float size)
        {
            var (width, depth, front) = At(y);
            // The ellipse is centred at front - depth, so its foremost point lies exactly at
            // front.
            return [.. Enumerable.Range(0, 64).Select(i => MathF.SinCos(i * MathF.Tau / 64))
                .Select(a => new Vector3(width * size * a.Sin, y, front - depth + depth * size * a.Cos))];
        }
    }

    /// <summary>Bends a flat jewel onto the front of the neck: maps a point and its normal.</summary>
    public static (Vector3, Vector3) Drape(Vector3 p, Vector3 n)
    {
        const float step = 0.01f;
        // Slopes are measured by sampling the surface a small step away in x and y.
        float z = Surface(p.X, p.Y), sx = (Surface(p.X + step, p.Y) - z) / step, sy = (Surface(p.X, p.Y + step) - z) / step;
        // Tilts the normal against the slopes: one pointing straight ahead, (0, 0, 1), becomes
        // (-sx, -sy, 1) before it is normalized.
        return (p with { Z = p.Z + z }, Vector3.Normalize(new(n.X - sx * n.Z, n.Y - sy * n.Z, n.Z)));
    }

    private static float Surface(float x, float y)
    {
        var (width, depth, front) = At(y);
        // Follows the front of the ellipse, raised by 0.03 so that the jewel lies above the
        // velvet. The cap of 0.96 keeps the root real beyond the sides, where the surface stays
        // 0.8 of the depth behind its front.
        return front + 0.03f - depth * (1 - MathF.Sqrt(1 - MathF.Min(x * x / (width * width), 0.96f)));
    }

    private static (float Width, float Depth, float Front) At(float y)
    {
        // The search relies on sections sorted by rising height. For y = 0.2 it stops at the
        // section at 0.05, and t is 0.15 / 0.35, about 0.43. Heights beyond the table get the end
        // section.
        var i = 0;
        while (i < Sections.Length - 2 && Sections[i + 1].Y < y) i++;
        var t = Math.Clamp((y - Sections[i].Y) / (Sections[i + 1].Y - Sections[i].Y), 0, 1);
        var s = Curve.Spline(Section(i - 1), Section(i), Section(i + 1), Section(i + 2), t);
        return (s.X, s.Y, s.Z);

        static Vector3 Section(int i)
        {
            // Clamping repeats the end sections where the spline asks for neighbours outside the
            // table.
            var (_, width, depth, front) = Sections[Math.Clamp(i, 0, Sections.Length - 1)];
            return new(width, depth, front);
        }
    }
}
