/*
 * Places single beads and stones, and lines of stones on a metal rail. Row and Halo differ only in
 * the curve and the facing that they pass to Line, which does the work for both. A single stone
 * gets its metal from Setting instead.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Cut stones and pearls, alone or in rows, with the metal that holds them.</summary>
public static class Stones
{
    public static void Bead(Workpiece work, ContentKeys keys)
    {
        var radius = keys.Number("r", 0.08f);
        work.Bead(default, radius, radius > 0.07f ? 14 : 8);
    }

    public static void Stone(Workpiece work, ContentKeys keys)
    {
        var size = keys.Number("size", 0.3f);
        work.Set(default, Vector3.UnitZ, Vector3.UnitY, size);
        // Without a set key the stone gets four claws.
        Setting.Build(work, size, keys.Text("set", "claw4"), keys);
    }

    /// <summary>Small stones side by side along a curve.</summary>
    public static void Row(Workpiece work, ContentKeys keys) =>
        Line(work, keys, Curve.Of(keys), keys.Has("out") | keys.Has("round"), keys.Has("along"));

    /// <summary>A ring of small stones that face the same way.</summary>
    public static void Halo(Workpiece work, ContentKeys keys) => Line(work, keys, Curve.Arc(keys.Numbers("r", 0.3f)), false, false);

    private static void Line(Workpiece work, ContentKeys keys, Curve curve, bool outwards, bool along)
    {
        var size = keys.Number("size", 0.05f);
        var rail = keys.Number("rail", size * 0.92f);
        // The rail runs 0.42 sizes behind the curve, while the stones sit 0.34 sizes in front of
        // it; a rail of 0 leaves it out.
        if (rail > 0) work.Metal.Tube([.. curve.Points.Select(p => p - Face(p) * size * 0.42f)], _ => rail, curve.Closed, curve.Normal, 1, 6);
        foreach (var (at, direction) in curve.Spread(size * 2.2f, (int)keys.Number("count", 0)))
        {
            var face = Face(at);
            work.Set(at + face * size * 0.34f, face, along ? direction : null, size);
            if (!work.IsRound) continue;
            // Stones are asked for 2.2 sizes apart, so a pair of grains 1.05 sizes further on
            // fills the gap before the next one.
            var side = Vector3.Cross(face, direction) * size * 0.74f;
            foreach (var grain in new[] { side, -side }) work.Metal.Ball(at + direction * size * 1.05f + grain + face * size * 0.40f,
                size * 0.20f, 3);
        }

        Vector3 Face(Vector3 p) => outwards ? curve.Outwards(p) : Vector3.UnitZ;
    }
}
