/*
 * Sweeps tubes along a curve read from the keys, as a plain wire, a twisted rope or a chain of
 * links. Wire follows the points of the curve itself, while Rope and Chain ask it for evenly
 * spread places and build their own points around them. Taper turns one to three numbers into a
 * thickness for a position from 0 to 1.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Metal drawn along a curve.</summary>
public static class Wires
{
    public static void Wire(Workpiece work, ContentKeys keys)
    {
        var curve = Curve.Of(keys);
        var thickness = Taper(keys.Numbers("t", 0.05f));
        // The thickness halfway along decides the detail: the default of 0.05 is not above 0.05
        // and gets 12 sides.
        var sides = thickness(0.5f) switch { > 0.05f => 16, > 0.025f => 12, > 0.015f => 8, _ => 6 };
        work.Body.Tube(curve.Points, thickness, curve.Closed, curve.Normal, keys.Number("flat", 1), sides);
        if (curve.Closed) return;
        // An open wire gets a ball of matching thickness at each end; a closed one has no ends.
        work.Body.Ball(curve.Points[0], thickness(0), sides / 2);
        work.Body.Ball(curve.Points[^1], thickness(1), sides / 2);
    }

    /// <summary>Two strands twisted around the curve.</summary>
    public static void Rope(Workpiece work, ContentKeys keys)
    {
        var curve = Curve.Of(keys);
        var t = keys.Number("t", 0.03f);
        var places = curve.Spread(t * 1.1f).ToArray();
        // One turn for about 7 t of length, rounded to whole turns so that the strands of a closed
        // curve meet: 70 places give 11.
        var turns = MathF.Round(places.Length * 1.1f / 7);
        for (var strand = 0; strand < 2; strand++)
        {
            var half = strand * MathF.PI;
            work.Body.Tube([.. places.Select((p, i) =>
            {
                var side = Vector3.Normalize(Vector3.Cross(p.Along, curve.Normal));
                var (sin, cos) = MathF.SinCos(i * turns * MathF.Tau / places.Length + half);
                return p.At + (side * cos + Vector3.Cross(side, p.Along) * sin) * t * 0.55f;
            })], _ => t * 0.62f, curve.Closed, curve.Normal, 1, 7);
        }
    }

    /// <summary>Oval links, each turned by 90 degrees from the one before.</summary>
    public static void Chain(Workpiece work, ContentKeys keys)
    {
        var curve = Curve.Of(keys);
        float length = keys.Number("link", 0.12f), t = length * 0.13f;
        var turned = false;
        // Links are one length long but only 0.74 apart, so that neighbours reach into each other.
        foreach (var (at, along) in curve.Spread(length * 0.74f))
        {
            var flat = Vector3.Normalize(Vector3.Cross(along, curve.Normal));
            var side = turned ? Vector3.Cross(flat, along) : flat;
            turned = !turned;
            var link = Enumerable.Range(0, 12).Select(i => MathF.SinCos(i * MathF.Tau / 12))
                .Select(a => at + along * (a.Cos * length * 0.5f) + side * (a.Sin * length * 0.29f));
            work.Body.Tube([.. link], _ => t, true, Vector3.Cross(side, along), 1, 5);
        }
    }

    /// <summary>Thickness along a wire: even, thicker in the middle, or from value to value.</summary>
    public static Func<float, float> Taper(float[] t) => t.Length switch
    {
        1 => _ => t[0],
        2 => x => float.Lerp(t[0], t[1], MathF.Pow(MathF.Sin(MathF.PI * x), 2)),
        _ => x => x < 0.5f ? float.Lerp(t[0], t[1], x * 2) : float.Lerp(t[1], t[2], x * 2 - 1),
    };
}
