/*
 * Checks what Start makes of a level: playable ranges, joined pieces, goal links and faults.
 * TestLevel takes its rows from top to bottom while cells are counted from the lower left, and the
 * tests inspect m_Board without running a tick. Faults surface in two ways: bad cell groups and
 * duplicate goals make Start throw, whereas matches or missing moves still give a board and are
 * listed by FindStartFaults.
 */
namespace Starveil.Rules.Tests.Simulation;

public class BoardConstructionTests
{
    [Fact]
    public void HolesLimitThePlayableRangeOfColumnsAndRows()
    {
        var board = new TestLevel(1, "##?#", "#??#", "#??#", "?#?#", "?##?").Start().m_Board;

        // Column 1 reads hole, cell, cell, hole, hole from the top: one hole above, lowest cell 2,
        // and a maximum of 4. The maximum is thus the row after the highest playable one.
        Assert.Equal([3, 1, 0, 4], Enumerable.Range(0, 4).Select(board.CountUnavaliableAtTop));
        Assert.Equal([0, 2, 1, 0], Enumerable.Range(0, 4).Select(board.GetBoardMinY));
        Assert.Equal([2, 4, 5, 1], Enumerable.Range(0, 4).Select(board.GetBoardMaxY));
        Assert.Equal([0, 0, 1, 1, 2], Enumerable.Range(0, 5).Select(board.GetBoardMinX));
    }

    [Fact]
    public void AChainBecomesOnePieceInAllOfItsCells()
    {
        // Dir names the neighbour a cell is joined to: (0, 2) leads to (0, 1) and that to (0, 0),
        // while (1, 1) joins from the side.
        var level = new TestLevel(1, "??", "??", "??").Put(Element.CHAIN, 0, 2, 1, ("Dir", "Down")).Put(Element.CHAIN, 0, 1, 1, ("Dir", "Down"))
            .Put(Element.CHAIN, 0, 0).Put(Element.CHAIN, 1, 1, 1, ("Dir", "Left"));

        var board = level.Start().m_Board;

        var lowest = board.GetPieceAt(0, 0, 3);
        Assert.Same(lowest, board.GetPieceAt(0, 1, 3));
        Assert.Same(lowest, board.GetPieceAt(0, 2, 3));
        Assert.Same(lowest, board.GetPieceAt(1, 1, 3));
        // The list starts at the cell where the links end and here goes upwards row by row, which
        // the exact comparison makes part of the rule.
        Assert.Equal([(0, 0), (0, 1), (1, 1), (0, 2)], lowest!.m_GroupPositions.Select(member => (member.m_TilePosition.x, member.m_TilePosition.y)));
    }

    [Fact]
    public void GoalPiecesAndTheirGeneratorsAreLinkedToTheGoal()
    {
        var level = new TestLevel(1, "?????", "?????").Put(Element.BIRD_HOUSE, 0, 1).Put(Element.SONGBIRD, 2, 0).Goal(Element.SONGBIRD, 4);

        var board = level.Start().m_Board;

        var goal = board.GetGoals()[0];
        Assert.Same(goal, board.GetPieceAt(2, 0, 2)!.m_GoalReference);
        Assert.Same(goal, board.GetPieceAt(0, 1, 2)!.m_GoalReference);
        // The bird house is tracked although the goal names only the songbird, because it
        // generates the pieces that are needed.
        Assert.Equal([(int)Element.SONGBIRD, (int)Element.BIRD_HOUSE], board.m_CurrentGoalInScreen.Keys);
        Assert.All(board.m_CurrentGoalInScreen.Values, pieces => Assert.Single(pieces));
    }

    public static TheoryData<string, string> FaultyLevels => new()
    {
        { "leads back to itself", "circle" },
        { "circle", "closed circle" },
        { "points off the board", "off the board" },
        { "Two goals", "goals" },
    };

    [Theory]
    [MemberData(nameof(FaultyLevels))]
    public void InvalidCellGroupsAndDuplicateGoalsAreRejected(string message, string fault)
    {
        var level = new TestLevel(1, "???", "???");
        // The first case adds a cell outside the ring that leads into it. In the second, each cell
        // is pointed at by another, so there is no outer cell to start from, and it gets a
        // different message.
        _ = fault switch
        {
            "circle" => Circle(level).Put(Element.SHELF, 2, 1, 1, ("Dir", "Left")),
            "closed circle" => Circle(level),
            "off the board" => level.Put(Element.SHELF, 2, 1, 1, ("Dir", "Right")),
            _ => level.Goal(Element.RED, 3).Goal(Element.RED, 5),
        };

        // Only Start runs inside Throws; Put and Goal have already accepted the faulty level.
        Assert.Contains(message, Assert.Throws<InvalidDataException>(level.Start).Message);

        // The links run (0, 1), (0, 0), (1, 0), (1, 1) and back to (0, 1).
        static TestLevel Circle(TestLevel level) => level.Put(Element.SHELF, 0, 1, 1, ("Dir", "Down")).Put(Element.SHELF, 0, 0, 1, ("Dir", "Right"))
            .Put(Element.SHELF, 1, 0, 1, ("Dir", "Up")).Put(Element.SHELF, 1, 1, 1, ("Dir", "Left"));
    }

    [Theory]
    [InlineData("ybg", "gry", "rgr", "")]
    [InlineData("ybg", "rrr", "bgy", "Ruby (6) at (0, 1) matches before the first move, and would lie there unbroken")]
    [InlineData("yyg", "yyr", "bgb", "Topaz (2) at (0, 1) matches before the first move, and would lie there unbroken")]
    [InlineData("ybg", "gry", "bpr", "there is no move to begin with")]
    public void StartBoardsWithMatchesOrWithoutMovesAreReported(string top, string middle, string bottom, string fault)
    {
        // The first board has no match but does have a move: the red in the middle can go down
        // between two reds. The square of topazes is reported at its lower left cell, (0, 1).
        var faults = new TestLevel(1, top, middle, bottom).Start().m_Board.FindStartFaults();

        // A faulty board may have further faults besides the expected one, but a good board must
        // have none.
        Assert.True(fault == "" ? faults.Count == 0 : faults.Contains(fault), string.Join('\n', faults));
    }
}
