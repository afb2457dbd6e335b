/*
 * Checks how gems fall, slide sideways and enter from above. Most tests draw a board as text, run
 * it long enough to come to rest and compare it with a drawing in the same format. The last one
 * listens for created pieces instead, because the order and ticks of their entry cannot be seen in
 * the final picture.
 */
namespace Starveil.Rules.Tests.Simulation;

public class GravityTests
{
    /// <summary>Runs a board to rest and draws its gems, top row first; blockers are X.</summary>
    private static string[] Settle(TestLevel level, int ticks = 120)
    {
        var board = level.Start().m_Board;
        board.Run(ticks);
        return Draw(board);
    }

    /// <summary>
    /// Rows are reversed because y grows upwards while drawings start at the top. Blocked cells are
    /// tested first, then empty ones. The letters are indexed by element id, so YELLOW, 2, gives y
    /// and RED, 6, gives r; the two leading blanks stand for ids 0 and 1.
    /// </summary>
    private static string[] Draw(Board board) =>
        [.. Enumerable.Range(0, board.m_BoardSizeY).Reverse().Select(y => string.Concat(Enumerable.Range(0, board.m_BoardSizeX).Select(x =>
            board.m_BlockedPositions[x, y] ? '#'
            : board.GetPieceAt(x, y, 2) is not { } piece ? '.'
            : piece.m_ExternalID <= (int)Element.RED ? "  ybgpr"[piece.m_ExternalID] : 'X')))];

    [Fact]
    public void GemsFallPastObstaclesAndKeepTheirOrder()
    {
        // One gem per column comes from above; the lowest gap is filled first.
        string[] settled = Settle(new TestLevel(1, "y.", "b.", "#g", "..", "r."));

        // Index 4 is the bottom row. In column 0 the red stays, the blue passes the obstacle from
        // row 3 to row 1, and the yellow drops from row 4 to row 3.
        Assert.Equal(["r", "b", "#", "y"], new[] { settled[4][..1], settled[3][..1], settled[2][..1], settled[1][..1] });
        Assert.Equal('g', settled[4][1]);
        Assert.DoesNotContain(settled, row => row.Contains('.'));
    }

    [Fact]
    public void GemsDoNotFallInALayerWithoutRefill() =>
        Assert.Equal(["y.", "..", ".b"], Settle(new TestLevel(1, "y.", "..", ".b") { Refills = false }));

    [Fact]
    public void GapsUnderFixedPiecesFillFromTheSideLeftmostFirst()
    {
        var level = new TestLevel(3, ".r.", ".g.", ".b.").Put(Element.GIFT_BOX, 0, 2).Put(Element.GIFT_BOX, 2, 2);

        string[] settled = Settle(level);

        // The boxes close columns 0 and 2 from above, so only the middle column can fill them:
        // blue stays, green slides left and then red slides right.
        Assert.Equal("gbr", settled[2]);
        Assert.DoesNotContain(settled, row => row.Contains('.'));
    }

    [Fact]
    public void NewGemsFillTheLowestFreeCellOneAfterTheOther()
    {
        var board = new TestLevel(2, "..", "..", ".y").Start().m_Board;
        var entries = new List<(long Tick, int X, int Y)>();
        board.OnPiecesCreated += (pieces, _) => entries.AddRange(pieces.Select(piece =>
            (board.m_CurrentTick, piece.m_TilePosition.x, piece.m_TilePosition.y)));

        board.Run(14);

        // Each column admits one gem every six ticks, and the tile position is already its
        // destination. Column 1 holds the yellow gem and so needs only two, the last at tick 7.
        Assert.Equal([(1, 0, 0), (1, 1, 1), (7, 0, 1), (7, 1, 2), (13, 0, 2)], entries);
    }
}
