using System.Numerics;

namespace Starveil.LevelPlay;

/// <summary>Everyday changes of the board: pieces appear, fall, land, switch, are hit without breaking, and go back to their first state.</summary>
public sealed partial class SimulatorManager
{
    private void HandlePiecesCreated(List<Piece> pieces, bool refreshGoals) => throw new NotImplementedException();

    private void HandlePieceModified(List<Piece> pieces, short ticks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    private void HandlePieceEndFalling(Piece piece) => throw new NotImplementedException();

    private void HandlePieceDiagMoved() => throw new NotImplementedException();

    private void HandlePiecesSwitch(Piece piece1, Piece piece2, List<Piece> matchedAt1, List<Piece> matchedAt2) => throw new NotImplementedException();

    private void HandlePiecesAirSwitch(Piece piece, List<Piece> affected, Vector2Int fromCell) => throw new NotImplementedException();

    private void HandlePiecesCantSwitch(Piece piece1, Piece piece2) => throw new NotImplementedException();

    private void HandlePieceCantMove(Piece piece) => throw new NotImplementedException();

    private void HandlePieceHitWall(Piece piece, Vector2Int target) => throw new NotImplementedException();

    private void HandlePieceReset(Piece piece) => throw new NotImplementedException();

    private void HandlePieceLockStateChanged(Piece piece, bool locked) => throw new NotImplementedException();

    /// <summary>Moves the visual of one switched piece.</summary>
    /// <param name="offset">Cells to go.</param>
    private void PlaySwitchMove(Piece piece, Vector3 offset, float duration, bool playVibration, bool inFront, Action? onComplete = null) =>
        throw new NotImplementedException();

    /// <summary>The ticks after which a change shows, from the ticks that the board tells with it.</summary>
    private int GetAnimationDelay(int ticks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    private static IEnumerator RunAfterTicks(int ticks, IEnumerator routine)
    {
        yield return WaitTicks(ticks);
        yield return routine;
    }

    private static IEnumerator RunAfterTicks(int ticks, Action action)
    {
        yield return WaitTicks(ticks);
        action();
    }
}
