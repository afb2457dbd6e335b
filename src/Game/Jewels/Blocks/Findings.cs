/*
 * Builds small fastening parts from tubes and balls, in the shape chosen by the recipe's kind.
 * Open wires follow a list of points, and closed ones get theirs from Ring.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>The parts that fasten a jewel to its wearer.</summary>
public static class Findings
{
    /// <summary>
    /// Starts at the jewel, arches up to 0.30 and comes down behind it, all in the plane x = 0.
    /// </summary>
    private static readonly Vector3[] Hook =
    [
        new(0, 0, 0), new(0, 0.10f, 0.01f), new(0, 0.20f, 0.035f), new(0, 0.27f, 0.02f), new(0, 0.30f, -0.04f),
        new(0, 0.27f, -0.10f), new(0, 0.18f, -0.12f), new(0, 0, -0.12f), new(0, -0.08f, -0.14f),
    ];

    public static void Finding(Workpiece work, ContentKeys keys)
    {
        var body = work.Body;
        // Without a kind, the part is a bail; an unknown kind throws.
        switch (keys.Text("kind", "bail"))
        {
            case "earwire":
                body.Tube(Curve.Through(Hook).Points, _ => 0.016f, false, Vector3.UnitX, 1, 8);
                body.Ball(new(0, 0.02f, 0), 0.028f, 6);
                break;
            case "bail":
                // The ring starts at its top, where the wire is 0.014 thick, and swells to 0.034
                // halfway round, at the bottom.
                body.Tube(Ring(new(0, 0.075f, 0), Vector3.UnitY * 0.085f, Vector3.UnitZ * 0.055f),
                    x => 0.014f + 0.020f * MathF.Pow(MathF.Sin(MathF.PI * x), 2), true, Vector3.UnitX, 1, 8);
                break;
            case "pin":
                // Short enough to stay out of sight from the side.
                body.Tube([new(-0.25f, 0, -0.10f), new(0.25f, 0, -0.10f)], _ => 0.013f, false, Vector3.UnitY, 1, 6);
                body.Ball(new(-0.25f, 0, -0.08f), 0.035f, 6);
                body.Ball(new(0.25f, 0, -0.08f), 0.035f, 6);
                break;
            case "clasp":
                body.Tube(Ring(default, Vector3.UnitX * 0.06f, Vector3.UnitY * 0.06f), _ => 0.016f, true, Vector3.UnitZ, 1, 8);
                // The ball is centred just outside the ring's radius of 0.06, so it overlaps the
                // wire.
                body.Ball(new(0.07f, 0, 0), 0.03f, 6);
                break;
            default: throw keys.Error("kind", "is not earwire, bail, pin or clasp");
        }
    }

    /// <summary>
    /// Gives 24 points of an ellipse whose half axes are x and y. The first point is not repeated,
    /// so the tube has to be closed by its caller.
    /// </summary>
    private static Vector3[] Ring(Vector3 centre, Vector3 x, Vector3 y) =>
        [.. Enumerable.Range(0, 24).Select(i => MathF.SinCos(i * MathF.Tau / 24)).Select(a => centre + x * a.Cos + y * a.Sin)];
}
