/*
 * Checks that the named gem cuts are mirror images of themselves in X, by comparing their full set
 * of planes with the right half plus its reflection.
 */
using System.Numerics;
using Starveil.Jewels;

namespace Starveil.Game.Tests.Jewels;

public sealed class GemCutTests
{
    /// <summary>The shader of stones only knows the right half of their planes.</summary>
    [Theory]
    [InlineData("ROUND", "SMALL", "OVAL", "PEAR", "DROP", "TEAR", "MARQUISE", "TRILLION", "LOZENGE")]
    [InlineData("HEXAGON", "PRINCESS", "CUSHION", "RADIANT", "EMERALD", "ASSCHER", "BAGUETTE")]
    public void CutsAreSymmetrical(params string[] names)
    {
        foreach (var cut in names.Select(GemCut.Named))
        {
            Assert.InRange(cut.RightPlanes.Length, 1, 48);
            Vector4[] mirrored = [.. cut.RightPlanes, .. cut.RightPlanes.Select(plane => plane with { X = -plane.X })];
            // Both directions are needed, one for surplus planes and one for missing ones. Counts
            // could differ, since a plane with X = 0 is its own reflection.
            Assert.All(cut.Planes, plane => Assert.Contains(mirrored, other => Vector4.Distance(plane, other) < 1e-4f));
            Assert.All(mirrored, plane => Assert.Contains(cut.Planes, other => Vector4.Distance(plane, other) < 1e-4f));
        }
    }
}
