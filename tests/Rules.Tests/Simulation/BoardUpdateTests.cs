/*
 * Checks two steps of changing a board: a queued break waits for its ticks, and a generated piece
 * takes its place in a cell that is already occupied. The first test lets Tick process the event;
 * the second calls HandleGeneratedPieces directly, having set up the reservation itself.
 */
using GENERATION = Starveil.Simulation.Piece.GenerationSpecs.FUSION_HANDLING;

namespace Starveil.Rules.Tests.Simulation;

public class BoardUpdateTests
{
    [Fact]
    public void AnUpdateIsAppliedWhenItsTicksHavePassed()
    {
        var board = new TestLevel(1, "ybg", "gry", "rgr") { Refills = false }.Start().m_Board;
        var piece = board.GetPieceAt(1, 1, 2)!;
        // With a delay of 3, the piece survives two ticks and goes in the third. Refills are off,
        // so the cell then stays empty.
        board.m_CurrentBreakEvents.Add(board.GenerateBoardUpdateEvent(Board.BREAK_TRIGGER.EVENT, [piece], null, 3));

        board.Tick();
        board.Tick();
        Assert.Same(piece, board.GetPieceAt(1, 1, 2));
        board.Tick();

        Assert.Null(board.GetPieceAt(1, 1, 2));
    }

    [Theory]
    [InlineData(GENERATION.FUSE, 1, 2)]
    [InlineData(GENERATION.FUSE, 3, 3)]
    [InlineData(GENERATION.SUBSTITUTE, 1, 1)]
    public void AGeneratedPieceFusesWithOrReplacesThePieceInItsCell(GENERATION handling, int value, int valueAfter)
    {
        var board = new TestLevel(1, "ybg", "gry", "rgr").Put(Element.GIFT_BOX, 1, 1, value).Start().m_Board;
        var existing = board.GetPieceAt(1, 1, 2)!;
        existing.m_GenerationSpecs.m_FusionHandling = handling;
        var generated = board.GetPieceCopyWrapper(existing, 1, 1, 1, 1, 2, false);
        generated.SetBreakValue(1);
        // The cell is reserved under the id of the arriving piece; handling it must set the entry
        // back to -1.
        board.m_PendingToGeneratePositions[1, 1, 2] = generated.m_SimulationID;

        board.HandleGeneratedPieces(new Board.BoardUpdateEvent { m_GeneratedPieces = [generated] });

        // Fusing keeps the old object and adds the new value up to a limit: 1 + 1 gives 2, but 3 +
        // 1 stays at 3. Substituting puts the new object, with its value of 1, in the cell.
        Assert.Same(handling == GENERATION.FUSE ? existing : generated, board.GetPieceAt(1, 1, 2));
        Assert.Equal(valueAfter, board.GetPieceAt(1, 1, 2)!.GetBreakValue(0, 0));
        // A cell that stays reserved would keep the board busy for ever.
        Assert.Equal(-1, board.m_PendingToGeneratePositions[1, 1, 2]);
    }
}
