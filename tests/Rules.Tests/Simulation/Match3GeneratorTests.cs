/*
 * Checks how the generator picks the colour of a gem that enters a column: how it rates the match
 * a colour would make, how difficulty shifts the choice, and how many random numbers it uses.
 * Boards are small drawings turned into colour arrays, with the entry cell marked. Seeded
 * generators make the draws repeatable, and a second one with the same seed shows how far the
 * first has advanced.
 */
namespace Starveil.Rules.Tests.Simulation;

public class Match3GeneratorTests
{
    // Rows from the top; the new piece enters at the X. Digits are colours, a dot is none.
    [Theory]
    [InlineData("11X11", 30)]
    [InlineData("11X1.", 5)]
    [InlineData("11X..", 1)]
    [InlineData("1.X.1", 0)]
    [InlineData("..X11/..1../..1..", 17)]
    [InlineData("11X../.11..", 9)]
    [InlineData("11X1./..11.", 9)]
    [InlineData(".-X1./..1..", 0)]
    public void ThePriorityOfAColourDependsOnItsStrongestMatch(string drawing, int priority)
    {
        var (board, x, y) = Read(drawing);

        // This method takes y before x, unlike the choice of a colour below, which takes x before
        // y. Only the strongest match counts: in "11X1./..11." the line of four alone would give
        // 5, but the square gives 9, not the sum.
        Assert.Equal(priority, Match3Generator.GetMatchPriorityIfPlaced(board, y, x, 1));
    }

    // Colour 1 would complete a line of four, colour 2 is the most common one.
    [Theory]
    [InlineData(0.0, "1")]
    [InlineData(1.0, "1234")]
    [InlineData(1.5, "234")]
    [InlineData(2.0, "34")]
    public void HarderLevelsDropFewerMatchingGems(double difficulty, string colors)
    {
        // Colour 2 would also complete a match, a column of three, which is why difficulty 2.0
        // leaves only 3 and 4.
        var (board, x, y) = Read("11X1./..2../..2../22.22");
        var random = new Board.VelkRandom(4);

        var drawn = Enumerable.Range(0, 400)
            .Select(_ => Match3Generator.GetFirstFallingBlockColorForColumn(board, difficulty, 4, x, y, random)).ToList();

        Assert.Equal(colors, string.Concat(drawn.Distinct().Order()));
        // An even share among the three remaining colours would be about 133 of 400.
        if (difficulty == 1.5) Assert.True(drawn.Count(color => color == 2) < 100, "the most common colour is starved");
    }

    // The number of draws is shared by client and server.
    [Theory]
    [InlineData("X..../.1...", 0.5, 1, 0)]
    [InlineData("X..../.1...", 0.5, 2, 1)]
    [InlineData("X..../.1...", 0.5, 3, 2)]
    [InlineData("X..../.....", 0.5, 3, 3)]
    [InlineData("11X1./.....", 0.0, 3, 1)]
    [InlineData("X..../.1...", 1.5, 3, 1)]
    public void ChoosingAColourDrawsAFixedNumberOfRandomNumbers(string drawing, double difficulty, int colors, int draws)
    {
        var (board, x, y) = Read(drawing);
        var random = new Board.VelkRandom(11);
        var expected = new Board.VelkRandom(11);
        // The twin with the same seed is advanced by the expected number of draws; if both then
        // give the same next number, the generator used exactly that many.
        for (var i = 0; i < draws; i++) expected.Next();

        Match3Generator.GetFirstFallingBlockColorForColumn(board, difficulty, colors, x, y, random);

        Assert.Equal(expected.Next(), random.Next());
    }

    [Fact]
    public void TheWeakestMatchFallsIfEveryColourWouldMatch()
    {
        var (board, x, y) = Read("..3../..3../..3../11X11/..2../..2../..2..");
        var random = new Board.VelkRandom(3);

        // Colour 1 would make a line of five, 2 and 3 lines of four. Colour 2 is returned without
        // drawing a random number, as the next line shows.
        Assert.Equal(2, Match3Generator.GetFirstFallingBlockColorForColumn(board, 1.5, 3, x, y, random));
        Assert.Equal(new Board.VelkRandom(3).Next(), random.Next());
    }

    /// <summary>
    /// Turns a drawing into an array indexed [x, y] with y = 0 at the bottom. Every row must be at
    /// least as long as the first, which sets the width.
    /// </summary>
    private static (int[,] Board, int X, int Y) Read(string drawing)
    {
        var rows = drawing.Split('/');
        var board = new int[rows[0].Length, rows.Length];
        var (targetX, targetY) = (0, 0);
        for (var x = 0; x < rows[0].Length; x++)
        {
            for (var y = 0; y < rows.Length; y++)
            {
                var symbol = rows[rows.Length - 1 - y][x];
                if (symbol == 'X') (targetX, targetY) = (x, y);
                // The X has been noted as the target and falls through to 0, so the entry cell is
                // empty; a minus becomes -1, which interrupts a match.
                board[x, y] = symbol == '-' ? -1 : char.IsDigit(symbol) ? symbol - '0' : 0;
            }
        }
        return (board, targetX, targetY);
    }
}
