/*
 * Compares the board's own generator with the standard library's seeded one, draw by draw, and
 * checks its edge cases. Both keep their state through the whole loop, so one draw too many or too
 * few would upset the comparisons after it.
 */
namespace Starveil.Rules.Tests.Simulation;

public class VelkRandomTests
{
    /// <summary>The standard library's seeded generator is the same published method: client and server may trust either.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(-77)]
    [InlineData(161803399)]
    [InlineData(int.MaxValue)]
    [InlineData(int.MinValue)]
    public void TheSequenceMatchesTheStandardLibraryForEverySeed(int seed)
    {
        var expected = new Random(seed);
        var random = new Board.VelkRandom(seed);

        for (var i = 0; i < 200; i++)
        {
            // PeekNext must not advance the generator; the Next below takes the peeked number and
            // brings both back in step.
            Assert.Equal(random.PeekNext(), expected.Next());
            random.Next();
            Assert.Equal(expected.Next(7), random.Next(7));
            Assert.Equal(expected.Next(-3, 12), random.Next(-3, 12));
            // This range is wider than an int can hold, so its size can't be computed in int
            // arithmetic.
            Assert.Equal(expected.Next(int.MinValue, int.MaxValue), random.Next(int.MinValue, int.MaxValue));
            Assert.Equal(expected.NextDouble(), random.NextDouble());
        }
    }

    [Fact]
    public void AnEmptyRangeGivesItsOnlyValueAndStillDraws()
    {
        var random = new Board.VelkRandom(9);
        var second = new Board.VelkRandom(9);
        // Skips one number, to match the draw that the empty range must use up.
        second.Next();

        Assert.Equal(5, random.Next(5, 5));
        Assert.Equal(second.Next(), random.Next());
        Assert.Throws<ArgumentOutOfRangeException>("minValue", () => random.Next(2, 1));
        Assert.Throws<ArgumentOutOfRangeException>("minValue", () => random.Next(-1));
    }
}
