/*
 * Adds solid shapes to the body of a workpiece, with sizes read from the recipe's keys or their
 * defaults. Turn smooths a profile and spins it, Band skins a cross-section around a circle, and
 * Plate builds facets from an outline.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Solid pieces: turned on the lathe, rolled to a hoop or sawn from sheet.</summary>
public static class Bodies
{
    /// <summary>A profile turned around the block's z axis.</summary>
    public static void Turn(Workpiece work, ContentKeys keys)
    {
        // One number scales radius and height alike; a second one scales the height separately.
        var size = keys.Numbers("size", 1);
        var scale = new Vector2(size[0], size.Length > 1 ? size[1] : size[0]);
        var profile = keys.Has("pts") ? [.. keys.Points("pts").Select(p => new Vector2(p.X, p.Y))] : Shapes.Profile(keys);
        work.Body.Lathe(Smooth(profile).Select(p => p * scale), 40);
    }

    /// <summary>A hoop around the block's y axis with a wire on each edge.</summary>
    public static void Band(Workpiece work, ContentKeys keys)
    {
        // The height is halved because the section runs from -h to h: the default 0.2 gives -0.1
        // to 0.1.
        float r = keys.Number("r", 1), h = keys.Number("h", 0.2f) / 2, t = keys.Number("t", 0.03f), edge = keys.Number("edge", 0.03f);
        // Each point is a radius and a height. The outside bulges to r + 1.15t at mid-height, and
        // the inside dips slightly below r.
        Vector2[] section = [new(r, -h), new(r + t * 0.8f, -h), new(r + t, -h * 0.6f), new(r + t * 1.15f, 0), new(r + t, h * 0.6f),
            new(r + t * 0.8f, h), new(r, h), new(r - t * 0.2f, 0)];
        work.Body.Skin([.. section.Select(p => Hoop(p.X, p.Y))], closed: true);
        if (edge == 0) return;
        foreach (var y in new[] { -h, h }) work.Body.Tube(Hoop(r + t / 2, y), _ => edge, true, Vector3.UnitY, 1, 10);

        static Vector3[] Hoop(float radius, float y) =>
            [.. Enumerable.Range(0, 96).Select(i => MathF.SinCos(i * MathF.Tau / 96))
                .Select(a => new Vector3(radius * a.Sin, y, radius * a.Cos))];
    }

    /// <summary>An outline cut from sheet: bevelled edge, faces that rise to the middle.</summary>
    public static void Plate(Workpiece work, ContentKeys keys)
    {
        float size = keys.Number("size", 0.3f), t = keys.Number("t", 0.04f), rise = keys.Number("rise", 1.3f);
        var outline = Shapes.Outline(keys).Select(p => new Vector3(p * size, 0)).ToArray();
        var middle = outline.Aggregate(Vector3.Zero, (sum, p) => sum + p / outline.Length);
        for (var i = 0; i < outline.Length; i++)
        {
            // The inner corners lie a tenth of the way to the middle, which leaves a narrow strip
            // for the bevel. The modulo joins the last corner to the first.
            Vector3 a = outline[i], b = outline[(i + 1) % outline.Length], ai = Vector3.Lerp(a, middle, 0.10f),
                bi = Vector3.Lerp(b, middle, 0.10f);
            foreach (var side in new[] { Vector3.UnitZ * t, Vector3.UnitZ * -t })
            {
                work.Body.Facet(a, b, bi + side, ai + side, middle);
                // The middle is given twice, so this four-cornered facet is really a triangle. By
                // default it rises from 0.04 at the bevel to 0.052.
                work.Body.Facet(ai + side, bi + side, middle + side * rise, middle + side * rise, middle);
            }
        }
    }

    private static IEnumerable<Vector2> Smooth(Vector2[] p)
    {
        for (var i = 0; i < p.Length - 1; i++)
        {
            for (var s = 0; s < 5; s++)
            {
                var q = Curve.Spline(At(i - 1), At(i), At(i + 1), At(i + 2), s / 5f);
                // The spline can overshoot to a negative radius near the axis, which would turn
                // the surface through itself.
                yield return new(MathF.Max(q.X, 0), q.Y);
            }
        }

        // The loop stops at s = 4, short of each segment's end, so the last point is added here.
        // Three points give 2 × 5 + 1 = 11.
        yield return p[^1];

        Vector3 At(int i) => new(p[Math.Clamp(i, 0, p.Length - 1)], 0);
    }
}
