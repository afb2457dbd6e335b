/*
 * Tests the arithmetic whose results have to be the same on every machine, because a simulation
 * that is replayed elsewhere must reach the same board. DMath gets there by rounding results, to
 * 12 decimals for the double quotient and 6 for the float one. Vector2Int builds on the same idea
 * when it turns positions into cells.
 */
namespace Starveil.Rules.Tests;

public class DMathTests
{
    [Theory]
    [InlineData(2.5, 0, 3.0)]
    [InlineData(-2.5, 0, -3.0)]
    [InlineData(-0.4999, 0, 0.0)]
    [InlineData(0.1234565, 6, 0.123457)]
    [InlineData(2.675, 2, 2.68)] // The product with 100 is exactly 267.5, although the number itself lies just below.
    [InlineData(1e17, 6, 1e17)]
    [InlineData(double.PositiveInfinity, 6, double.PositiveInfinity)]
    public void RoundsTiesAwayFromZero(double value, int decimals, double expected) =>
        Assert.Equal(expected, DMath.Round(value, decimals));

    /// <summary>
    /// A tie goes to the even neighbour: 0.5 becomes 0, but 1.5 becomes 2.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, 0.0)]
    [InlineData(1.5, 0, 2.0)]
    [InlineData(-2.5, 0, -2.0)]
    [InlineData(1.23456, 4, 1.2346)]
    public void RoundsTiesToTheEvenNeighbour(double value, int decimals, double expected) =>
        Assert.Equal(expected, DMath.RoundToEven(value, decimals));

    [Theory]
    [InlineData(-1)]
    [InlineData(16)]
    public void RoundingToAnInvalidNumberOfDecimalsFails(int decimals) =>
        Assert.Throws<ArgumentOutOfRangeException>(() => DMath.Round(1.0, decimals));

    [Fact]
    public void ResultsAreRoundedSoThatAllMachinesAgree()
    {
        // In plain double arithmetic 0.1 + 0.2 is 0.30000000000000004, and the sine of Math.PI is
        // about 1.2E-16 instead of 0. Clamp, at the end, leaves a value within its limits
        // unrounded.
        Assert.Equal(0.3, DMath.Add(0.1, 0.2));
        Assert.Equal(0.3f, DMath.Add(0.1f, 0.2f));
        Assert.Equal(0.333333333333, DMath.Div(1.0, 3.0));
        Assert.Equal(0.333333f, DMath.Div(1f, 3f));
        Assert.Equal(0.0, DMath.Sin(Math.PI));
        Assert.Equal(1.414214f, DMath.Sqrt(2f));
        Assert.Equal(0.1234567890123456, DMath.Clamp(0.1234567890123456, 0, 5));
    }

    [Fact]
    public void PositionsBecomeTheNearestCell()
    {
        // Halves move away from zero, so -0.5 becomes -1 and 1.5 becomes 2.
        Assert.Equal(new Vector2Int(-1, 2), new Vector2Int(-0.5, 1.5));
        Assert.Equal(new Vector2Int(2, 3), new Vector2Int(3, 4) - new Vector2Int(1, 1));
        Assert.Equal(5.0, new Vector2Int(3, 4).Distance(0, 0));
        // The square of int.MaxValue doesn't fit into an int, so the distance has to be computed
        // in a wider type.
        Assert.Equal(2147483647.0, new Vector2Int(int.MaxValue, 0).Distance(0, 0));
    }
}
