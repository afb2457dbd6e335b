/*
 * Builds one thin body from the keys, with an optional tube along its edge and another along its
 * middle. Point turns a place along (u, 0 to 1) and across (v, -1 to 1) into space. The skin and
 * both tubes go through it, so they bend and cup together.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Leaves, feathers, petals and wings: a thin body that grows along the block's y axis.</summary>
public static class Petals
{
    private const int Rows = 18;

    public static void Petal(Workpiece work, ContentKeys keys)
    {
        var size = keys.Numbers("size", 0.5f, 0.15f);
        float length = size[0], half = size[1], bend = keys.Number("bend", 0) * MathF.PI / 180, cup = keys.Number("cup", 0.35f),
            t = keys.Number("t", 0.014f);
        float edge = keys.Number("edge", 0), rib = keys.Number("rib", 0), flutes = keys.Number("flute", 0);
        var round = keys.Number("point", 1) == 0;
        // Wide to this power is 0.5, where the sine in Point peaks: 0.42 gives about 0.8. Wide
        // must lie strictly between 0 and 1.
        var widest = MathF.Log(0.5f) / MathF.Log(keys.Number("wide", round ? 0.33f : 0.42f));
        var across = flutes > 0 ? (int)flutes * 8 : 8;
        work.Body.Skin([.. Enumerable.Range(0, Rows + 1).Select(i => Section(i / (float)Rows))]);
        if (edge > 0)
        {
            // Up one edge and down the other; the first run stops before u = 1, so the tip occurs
            // once.
            work.Body.Tube([.. Enumerable.Range(0, Rows).Select(i => Point(i / (float)Rows, -1, 0)),
                .. Enumerable.Range(0, Rows + 1).Select(i => Point(1 - i / (float)Rows, 1, 0))],
            _ => edge, false, Vector3.UnitZ, 1, 6);
        }

        if (rib > 0) work.Body.Tube([.. Enumerable.Range(0, Rows).Select(i => Point(i / (float)Rows, 0, t + rib * 0.3f))],
            x => rib * (1.1f - x), false, Vector3.UnitX, 1, 6);

        // One cross-section of the body: across the front and back along the rear, thin at the edges.
        Vector3[] Section(float u) => [.. Enumerable.Range(0, across * 2).Select(k => k * MathF.PI / across)
            .Select(a => Point(u, MathF.Cos(a), -MathF.Sin(a) * (t + Groove(u, a))))];

        float Groove(float u, float a) => flutes > 0 ? 0.35f * half / flutes * MathF.Cos(a * flutes * 2) * MathF.Sin(MathF.PI * u) : 0;

        Vector3 Point(float u, float v, float thickness)
        {
            // Rounding can take the sine just below zero at the tip, and a fractional power of
            // that is NaN.
            var width = half * MathF.Pow(MathF.Max(MathF.Sin(MathF.PI * MathF.Pow(u, widest)), 0), round ? 0.6f : 0.9f);
            var (sin, cos) = MathF.SinCos(bend * u);
            // The arc has radius length / bend, which keeps its length; a straight spine would
            // divide by zero there.
            var spine = bend == 0 ? new Vector3(0, length * u, 0) : new Vector3(0, sin, 1 - cos) * (length / bend);
            return spine + Vector3.UnitX * (v * width) + new Vector3(0, -sin, cos) * (cup * width * v * v + thickness);
        }
    }
}
