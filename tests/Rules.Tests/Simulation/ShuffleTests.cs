/*
 * Checks how a board finds possible moves and what happens when there are none: it is shuffled, or
 * the level ends. Describe and Draw turn hints and gems into strings, so that a whole result can
 * be compared at once, including the order of the hints and the place of each gem.
 */
using MATCH_TYPE = Starveil.Simulation.Board.PossibleMatchData.MATCH_TYPE;

namespace Starveil.Rules.Tests.Simulation;

public class ShuffleTests
{
    /// <summary>
    /// Drawings list their rows from the top, cells are (x, y) from the bottom left. In "ggry/rrbr"
    /// the red at (2,1) moves down into a row of four, hence the rocket, while the one at (3,0)
    /// moves left and makes three. In "HVB" the fused boosters get no taps of their own.
    /// </summary>
    [Theory]
    [InlineData("rgr/bgb/ryr", "")]
    [InlineData("H#H", "CLICK(0,0) CLICK(2,0)")]
    [InlineData("HVB", "FUSION(0,0)(1,0) CLICK(2,0)")]
    [InlineData("ggr/rrb", "MATCH(2,1)(2,0)")]
    [InlineData("ggry/rrbr", "MATCH(3,0)(2,0) MATCH(2,1)(2,0)+ROCKET_V")]
    // The red at the bottom would complete its column, but its right neighbour is red as well: the search passes it by.
    [InlineData("yrg/gry/ybg/grr", "")]
    public void PossibleMovesAreFound(string drawing, string moves)
    {
        var board = new TestLevel(1, drawing.Split('/')).Start().m_Board;
        var before = Draw(board);
        List<Board.PossibleMatchData> hints = [];

        Assert.Equal(moves != "", board.AnyActionPossible(hints));

        Assert.Equal(moves, string.Join(" ", hints.Select(Describe)));
        // The search must leave the gems where they were.
        Assert.Equal(before, Draw(board));
    }

    [Fact]
    public void ABoardWithoutAMoveIsShuffledUntilItHasOne()
    {
        var level = new TestLevel(1, "ryr", "gbg", "ryr") { Refills = false }.Goal(Element.COIN, 1).Start();
        var (shuffles, hints) = (0, 0);
        level.m_Board.OnShuffleOccurred += () => shuffles++;
        level.m_Board.OnPossibleMovesGenerated += moves => hints = moves.Count;
        // Draw runs here, before the shuffle; only the sorting is put off until the comparison.
        var gems = Draw(level.m_Board).Order();

        level.Settle();

        Assert.True(shuffles > 0 && hints > 0);
        // Sorted, the strings ignore places, so this shows that no gem was lost or recoloured.
        Assert.Equal(gems, Draw(level.m_Board).Order());
        Assert.Equal((shuffles, 0), (level.m_Board.m_AtuoShuffleCount, level.m_Board.m_CurrentAtuoShuffleCount));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(0, true)]
    public void ALevelWithoutPossibleMovesIsLostUnlessItsGoalsAreComplete(int needed, bool win)
    {
        var level = new TestLevel(1, "rg") { Refills = false }.Goal(Element.COIN, needed).Start();
        bool? won = null;
        level.OnGameEnded += result => won = result;

        // If the level never ends, won stays null and the comparison below fails.
        for (var tick = 0; tick < 100 && won == null; tick++) level.Tick();

        Assert.Equal((win, !win), (won, level.BoardNotValid()));
    }

    /// <summary>
    /// Writes a hint as in "MATCH(2,1)(2,0)+ROCKET_V". A tap leaves out the second cell, but the
    /// position of m_Piece2 is read for it too.
    /// </summary>
    private static string Describe(Board.PossibleMatchData hint)
    {
        var (cell1, cell2) = (hint.m_Piece1.GetTilePosition(), hint.m_Piece2.GetTilePosition());
        var second = hint.m_MatchType == MATCH_TYPE.CLICK ? "" : $"({cell2.x},{cell2.y})";
        var booster = hint.m_BoosterType == Booster.BOOSTER_TYPE.UNDEFINED ? "" : $"+{hint.m_BoosterType}";
        return $"{hint.m_MatchType}({cell1.x},{cell1.y}){second}{booster}";
    }

    /// <summary>
    /// Goes column by column, each from the bottom, with one character per cell: '0' plus the
    /// piece's id, or '0' for an empty cell.
    /// </summary>
    private static string Draw(Board board) => string.Concat(
        from x in Enumerable.Range(0, board.m_BoardSizeX)
        from y in Enumerable.Range(0, board.m_BoardSizeY)
        select (char)('0' + (board.GetPieceAt(x, y, 2)?.m_ExternalID ?? 0)));
}
