/*
 * Supplies point lists for the shape named in the keys: fixed tables for profiles, and fixed or
 * calculated outlines. Outline first tries the families that carry a number (star5, flower6,
 * gear12) and leaves other names to Find, which throws the key's error for an unknown one. Find
 * hands out the array from the table itself, so callers must not change it.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Named profiles for turned bodies (radius, height) and outlines for plates.</summary>
public static class Shapes
{
    private static readonly Dictionary<string, Vector2[]> Profiles = new()
    {
        ["cup"] = [new(0, -0.50f), new(0.30f, -0.48f), new(0.62f, -0.30f), new(0.88f, 0.05f), new(1, 0.40f), new(0.92f, 0.42f),
            new(0.70f, 0.10f), new(0, 0)],
        ["bell"] = [new(0, 0.20f), new(0.50f, 0.10f), new(0.90f, -0.06f), new(1, -0.04f), new(0.86f, 0.04f), new(0.58f, 0.25f),
            new(0.46f, 0.55f), new(0.34f, 0.86f), new(0.16f, 0.98f), new(0, 1)],
        ["dome"] = [new(0, 0), new(0.98f, 0), new(1, 0.04f), new(0.96f, 0.25f), new(0.74f, 0.62f), new(0.40f, 0.90f), new(0, 1)],
        ["cap"] = [new(0, 0), new(0.98f, 0), new(1, 0.04f), new(0.92f, 0.30f), new(0.55f, 0.55f), new(0.25f, 0.62f), new(0.22f, 0.85f),
            new(0, 0.95f)],
        ["spindle"] = [new(0, -1), new(0.12f, -0.90f), new(0.20f, -0.55f), new(0.55f, -0.30f), new(0.62f, 0), new(0.55f, 0.30f),
            new(0.20f, 0.55f), new(0.12f, 0.90f), new(0, 1)],
    };

    /// <summary>
    /// The four corners of a tooth, as shares of the pitch from its middle: the tip takes 0.36,
    /// each flank 0.12, and 0.40 is left as the gap.
    /// </summary>
    private static readonly (bool IsTip, float Place)[] Tooth = [(false, -0.30f), (true, -0.18f), (true, 0.18f), (false, 0.30f)];

    // Half a leaf, from its tip to its stalk.
    private static readonly (float Degrees, float Radius)[] Ivy =
        [(0, 1), (9, 0.86f), (19, 0.74f), (31, 0.68f), (44, 0.74f), (57, 0.85f), (69, 0.79f), (83, 0.69f), (97, 0.66f), (112, 0.71f), (126, 0.72f),
            (142, 0.65f), (160, 0.50f), (180, 0.36f)];

    /// <summary>
    /// Static fields are set in the order they are written, so this table must stay below Ivy,
    /// which it reads. The second half of the ivy runs backwards without its two end points, which
    /// lie on the axis and would otherwise occur twice.
    /// </summary>
    private static readonly Dictionary<string, Vector2[]> Outlines = new()
    {
        ["disc"] = [.. Enumerable.Range(0, 64).Select(i => Turned(1, i * 360f / 64))],
        ["shield"] = [new(-0.8f, 0.8f), new(0, 0.95f), new(0.8f, 0.8f), new(0.78f, 0.1f), new(0.5f, -0.5f), new(0, -1), new(-0.5f, -0.5f),
            new(-0.78f, 0.1f)],
        ["kite"] = [new(0, 1), new(0.42f, 0.1f), new(0, -1), new(-0.42f, 0.1f)],
        ["ivy"] = [.. Ivy.Select(p => Turned(p.Radius, p.Degrees)), .. Ivy.Reverse().Skip(1).SkipLast(1).Select(p => Turned(p.Radius, -p.Degrees))],
        ["bar"] = [new(-0.12f, 1), new(0.12f, 1), new(0.12f, -1), new(-0.12f, -1)],
    };

    /// <summary>
    /// The profiles have no disc, the name Find falls back on, so a turned body has to name its
    /// shape.
    /// </summary>
    public static Vector2[] Profile(ContentKeys keys) => Find(Profiles, keys);

    public static Vector2[] Outline(ContentKeys keys)
    {
        var shape = keys.Text("shape", "disc");
        // Even corners are tips and odd ones notches: star5 gives 10 corners, 36 degrees apart,
        // with notches at 0.44.
        if (shape.StartsWith("star") && int.TryParse(shape[4..], out var points))
            return [.. Enumerable.Range(0, points * 2).Select(i => Turned(i % 2 == 0 ? 1 : points > 6 ? 0.60f : 0.44f, i * 180f / points))];
        // Eight steps to a petal, with the radius falling from 1 to 0.66 at the fourth and rising
        // again.
        if (shape.StartsWith("flower") && int.TryParse(shape[6..], out var petals))
            return [.. Enumerable.Range(0, petals * 8)
                .Select(i => Turned(0.66f + 0.34f * MathF.Abs(MathF.Cos(i * MathF.PI / 8)), i * 45f / petals))];
        if (shape.StartsWith("gear") && int.TryParse(shape[4..], out var teeth))
        {
            // The more teeth, the less deep.
            var root = 1 - 2.6f / teeth;
            return [.. Enumerable.Range(0, teeth).SelectMany(i => Tooth.Select(c => Turned(c.IsTip ? 1 : root, (i + c.Place) * 360 / teeth)))];
        }
        return Find(Outlines, keys);
    }

    private static Vector2[] Find(Dictionary<string, Vector2[]> shapes, ContentKeys keys) =>
        shapes.TryGetValue(keys.Text("shape", "disc"), out var shape) ? shape
            : throw keys.Error("shape", $"is not one of {string.Join(", ", shapes.Keys)}");

    /// <summary>
    /// Degrees run from the positive y axis towards positive x, so 0 is the top and 90 lies at (1,
    /// 0).
    /// </summary>
    private static Vector2 Turned(float radius, float degrees) => new Vector2(MathF.Sin(degrees * MathF.PI / 180),
        MathF.Cos(degrees * MathF.PI / 180)) * radius;
}
