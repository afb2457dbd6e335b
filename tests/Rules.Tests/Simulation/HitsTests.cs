/*
 * Checks what a match or a booster damages on the board. The helpers start a hit without a player:
 * one registers the match around a cell and runs a single tick, the other queues a bomb's break
 * event for chosen cells and leaves the ticking to the test. Damage is then read as the remaining
 * break value, or as a blocked gem.
 */
namespace Starveil.Rules.Tests.Simulation;

public class HitsTests
{
    [Fact]
    public void AMatchHitsEachNeighbourAndWhatLiesUnderItOnce()
    {
        var board = new TestLevel(1, "r..", "r..", "rrr")
            .Put(Element.GIFT_BOX, 1, 1, 3).Put(Element.GIFT_BOX, 2, 2, 3).Put(Element.VELVET, 0, 0, 2).Start().m_Board;

        Match(board, 0, 0);

        // The box at (1, 1) touches both arms of the match yet loses only one, 3 to 2. The box at
        // (2, 2) touches neither and keeps 3. The velvet lies under the corner that both arms
        // share and also drops once, 2 to 1.
        Assert.Equal((2, 3, 1), (ValueAt(board, 1, 1, 2), ValueAt(board, 2, 2, 2), ValueAt(board, 0, 0, 1)));
    }

    [Fact]
    public void ACoverProtectsThePieceBelowFromAMatch()
    {
        var board = new TestLevel(1, "rrr.").Put(Element.GIFT_BOX, 3, 0, 3).Put(Element.FROST, 3, 0, 2).Start().m_Board;

        Match(board, 0, 0);

        // The frost in layer 3 takes the hit, 2 to 1, and the box beneath it keeps its 3.
        Assert.Equal((1, 3), (ValueAt(board, 3, 0, 3), ValueAt(board, 3, 0, 2)));
    }

    // The gem belongs to row 0 and is passing row 1 as the booster strikes.
    [Theory]
    [InlineData(0, 1.3, false)]
    [InlineData(1, 1.3, true)]
    [InlineData(2, 1.3, false)]
    [InlineData(1, 1.5, false)]
    [InlineData(0, 0, true)]
    public void ABoosterHitsAFallingGemWhereItIs(int struckRow, double gemRow, bool hits)
    {
        var board = new TestLevel(1, ".", ".", "r").Start().m_Board;
        var gem = board.GetPieceAt(0, 0, 2)!;
        // Only the position changes, while the gem's tile stays in row 0. At 1.3 it counts as
        // being in row 1, at 1.5 no longer.
        gem.SetPosition(0, gemRow, 0);

        Strike(board, (0, struckRow));

        // A struck gem is blocked as soon as the event has been generated, so no tick is needed
        // here.
        Assert.Equal(hits, gem.IsBlocked());
    }

    [Fact]
    public void ABrokenBlockIsRemovedFromAllItsCells()
    {
        var board = new TestLevel(1, "...", "...").Put(Element.CROWN, 1, 1, 2).Start().m_Board;

        // The crown covers columns 1 and 2 of both rows. Striking two of its cells takes one each
        // from its value of 2, which destroys it as a whole.
        Strike(board, (1, 1), (2, 0));
        board.Run(12);

        (int X, int Y)[] cells = [(1, 0), (1, 1), (2, 0), (2, 1)];
        Assert.All(cells, cell => Assert.True(board.GetPieceAt(cell.X, cell.Y, 2) is not Block { m_ExternalID: (byte)Element.CROWN }));
    }

    private static void Match(Board board, int x, int y)
    {
        board.PopulateCacheMatches(board.GetPieceAt(x, y, 2)!);
        board.Tick();
    }

    /// <summary>
    /// The bomb only serves as the source of the event. The break itself is carried out by later
    /// ticks, which the caller has to run.
    /// </summary>
    private static void Strike(Board board, params (int X, int Y)[] cells)
    {
        var bomb = board.GetBoosterCopy(Booster.BOOSTER_TYPE.BOMB, 0, 0, 2, trackAsCreated: false, isGolden: false);
        board.m_CurrentBreakEvents.Add(board.GenerateBoardUpdateEvent(Board.BREAK_TRIGGER.BOOSTER, [], [bomb], 10,
            positions: [.. cells.Select(cell => new Vector2Float(cell.X, cell.Y))]));
    }

    private static int ValueAt(Board board, int x, int y, int layer) => board.GetPieceAt(x, y, layer)!.GetBreakValue(x, y);
}
