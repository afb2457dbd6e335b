/*
 * Checks what a newly started board answers about itself: whether its goals are met, which cells
 * can take new pieces, where a colour is found and which positions lie inside. No ticks run before
 * the questions, so each expected value can be read from the drawing, whose first string is the
 * top row.
 */
namespace Starveil.Rules.Tests.Simulation;

public class BoardQueriesTests
{
    [Theory]
    [InlineData(true, 3, false)]
    [InlineData(false, 3, true)]
    [InlineData(true, 0, true)]
    public void OnlyVisibleGoalsMustBeCompleted(bool visible, int needed, bool completed)
    {
        var board = TestLevel.Field(1).Goal(Element.RED, needed).Start().m_Board;
        // Hiding a goal with 3 still needed makes the board count as completed, and a visible goal
        // that needs 0 is met from the start.
        board.GetGoals()[0].m_Visible = visible;

        Assert.Equal(completed, board.GoalsCompleted());
    }

    // The top row has three empty cells and two gems, the next one five gems.
    [Theory]
    [InlineData(2, 2, 0, 0)]
    [InlineData(3, 3, 0, 0)]
    [InlineData(4, 3, 1, 0)]
    [InlineData(7, 3, 2, 2)]
    [InlineData(40, 3, 2, 5)]
    public void GeneratedPiecesTakeTheEmptyCellsOfTheTopRowFirst(int amount, int empty, int gems, int below)
    {
        var board = new TestLevel(1, ".y..b", "gbryg") { Refills = false }.Start().m_Board;

        var cells = board.GetAvaliableRandomTopPositionStandardDifferentPiece(amount, 2, board.m_Boosters[0], null);

        // No cell is offered twice, even when too many are asked for. An amount of 7 takes 3 empty
        // cells, 2 gems beside them and 2 from the row below; 40 yields just the 10 cells there
        // are.
        Assert.Equal(cells.Count, cells.Distinct().Count());
        Assert.Equal((empty, gems, below), (cells.Count(cell => cell.y == 1 && cell.x is 0 or 2 or 3),
            cells.Count(cell => cell.y == 1 && cell.x is 1 or 4), cells.Count(cell => cell.y == 0)));
    }

    [Fact]
    public void SearchingForAColourSkipsCoveredGems()
    {
        var board = new TestLevel(1, "ryr", "ygr").Put(Element.FROST, 0, 1).Put(Element.VELVET, 2, 0).Start().m_Board;

        var found = board.GetFirstAvaliablePieceByColor(Piece.COLOR.RED);

        // Frost rules out the red at (0, 1), but velvet does not rule out the one at (2, 0), which
        // is even found before the bare red at (2, 1).
        Assert.Same(board.GetPieceAt(2, 0, 2), found);
        Assert.Null(board.GetFirstAvaliablePieceByColor(Piece.COLOR.PURPLE));
    }

    [Theory]
    [InlineData(-0.5, 0, false)]
    [InlineData(-0.49, 0, true)]
    [InlineData(2.49, 1.49, true)]
    [InlineData(2.5, 0, false)]
    [InlineData(0, 1.5, false)]
    public void APositionIsInBoundsUpToTheEdgesOfTheOuterCells(double x, double y, bool inside)
    {
        var board = new TestLevel(1, "???", "???").Start().m_Board;

        // Whole numbers are cell centres, so three columns reach from -0.5 to 2.5 and two rows up
        // to 1.5. Those edges themselves are outside, and the float overload must agree.
        Assert.Equal(inside, board.IsInBounds(x, y));
        Assert.Equal(inside, board.IsInBounds((float)x, (float)y));
    }
}
