/*
 * Adds a bezel, claws or nothing to the metal of a workpiece, to fit the cut it gives for a size.
 * Build picks the kind and the level of detail. Its local functions place all metal through Rim,
 * which scales the outline of the cut at an angle, so the setting follows stones that are not
 * round.
 */
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>The metal around a single stone. Shapes are given as (share of the girdle's outline, height in stone sizes).</summary>
public static class Setting
{
    private static readonly Vector2[] Claw = [new(0.50f, -0.62f), new(0.78f, -0.42f), new(1.00f, -0.16f), new(1.09f, 0.02f),
        new(1.06f, 0.13f), new(0.94f, 0.20f)];
    private static readonly Vector2[] Wall =
        [new(0.62f, -0.50f), new(0.90f, -0.32f), new(1.06f, -0.16f), new(1.14f, 0), new(1.15f, 0.09f), new(1.09f, 0.14f), new(1, 0.10f),
            new(0.98f, 0.02f)];

    public static void Build(Workpiece work, float size, string kind, ContentKeys keys)
    {
        var cut = work.Cut(size);
        var (corners, sides) = size > 0.15f ? (48, 8) : size > 0.07f ? (28, 6) : (16, 5);       // small settings need little detail
        if (kind == "none") return;
        // The parser accepts claw plus a number from 2 to 8; a bare "claw" or "claw9" ends in the
        // error.
        if (kind == "bezel") work.Metal.Skin([.. Wall.Select(w => Loop(w))]);
        else if (kind.StartsWith("claw") && int.TryParse(kind[4..], out var count) && count is >= 2 and <= 8) Claws(count);
        else throw keys.Error("set", "is not none, bezel or claw2 to claw8");

        void Claws(int count)
        {
            // The floor of 0.010 takes over below a size of about 0.143, so that tiny claws keep
            // some thickness.
            var t = MathF.Max(size * 0.07f, 0.010f);
            work.Metal.Tube(Loop(new(0.90f, -0.24f)), _ => t, true, Vector3.UnitZ, 1, sides);
            work.Metal.Tube(Loop(new(0.52f, -0.58f)), _ => t, true, Vector3.UnitZ, 1, sides);
            foreach (var angle in Angles(cut, count))
            {
                work.Metal.Tube([.. Claw.Select(c => Rim(c, angle))], x => t * (1.15f - 0.2f * x), false,
                    new(-MathF.Sin(angle), MathF.Cos(angle), 0), 1, sides);
                // Closes the open end of the claw; at 1.1 t it is a little wider than the tube,
                // which ends at 0.95 t.
                work.Metal.Ball(Rim(Claw[^1], angle), t * 1.1f, sides / 2 + 1);
            }
        }

        Vector3[] Loop(Vector2 w) => [.. Enumerable.Range(0, corners).Select(i => Rim(w, i * MathF.Tau / corners))];
        Vector3 Rim(Vector2 w, float angle) => new(MathF.Cos(angle) * cut.Radius(angle) * w.X * size,
            MathF.Sin(angle) * cut.Radius(angle) * w.X * size, w.Y * size);
    }

    /// <summary>The angles of the claws: four hold the corners of a stone, any other number starts at its top.</summary>
    private static IEnumerable<float> Angles(GemCut cut, int count)
    {
        // The direction of the corner of the box around the stone: equal radii give 45 degrees, a
        // stone half as high as wide about 27.
        var corner = MathF.Atan2(cut.Radius(MathF.PI / 2), cut.Radius(0));
        return count == 4 ? [corner, MathF.PI - corner, MathF.PI + corner, -corner]
            : Enumerable.Range(0, count).Select(i => MathF.PI / 2 + i * MathF.Tau / count);
    }
}
