/*
 * Evaluates a path of two Hermite segments at times within, between and beyond them, and checks
 * its total duration.
 */
using System.Numerics;

namespace Starveil.Game.Tests.App.Util;

public sealed class HermiteSplineTests
{
    /// <summary>
    /// The first segment lasts 1 second by default and the second starts where it ends. At 0.5, x
    /// is 0.5 + 2/8 = 0.75 and y is 0.5 - 4/8 = 0. Beyond the end, y grows by 4 per second: 9 + 0.5
    /// * 4 = 11.
    /// </summary>
    private static readonly HermiteSpline[] Path =
    [
        new() { originPosition = Vector3.Zero, originVelocity = new(2, 0, 0), goalPosition = new(1, 1, 0), goalVelocity = new(0, 4, 0) },
        new() { goalPosition = new(1, 9, 0), timeDuration = 2 },
    ];

    [Theory]
    [InlineData(-0.5f, -1, 0)]
    [InlineData(0, 0, 0)]
    [InlineData(0.5f, 0.75f, 0)]
    [InlineData(1, 1, 1)]
    [InlineData(2, 1, 5)]
    [InlineData(3, 1, 9)]
    [InlineData(3.5f, 1, 11)]
    public void APathJoinsItsSegmentsAndContinuesStraightBeyondItsEnds(float time, float x, float y) =>
        Assert.Equal(new Vector3(x, y, 0), HermiteSplineMath.EvaluatePath(time, Path));

    [Fact]
    public void APathLastsAsLongAsAllItsSegmentsTogether() => Assert.Equal(3, HermiteSplineMath.TotalLength(Path));
}
