namespace Starveil.Simulation;

/// <content>Makes the board's updates: what a match or an effect breaks, hits and sets off is settled when its update is made.</content>
public sealed partial class Board
{
    /// <summary>
    /// Makes an update, works out its hits and raises its events; the caller queues it. The update owns the lists from then on, so
    /// each one is a list of its own from <see cref="m_PieceListsPool"/>, or none.
    /// </summary>
    internal BoardUpdateEvent GenerateBoardUpdateEvent(BREAK_TRIGGER trigger, List<Piece>? brokenPieces, List<Piece>? triggerPieces,
        int neededTicks, Piece? generatedBooster = null, List<Piece>? generatedPieces = null, List<Vector2Float>? positions = null,
        List<Piece>? hitBoosters = null, List<Piece>? piecesBrokenByHit = null, List<Piece>? collectedPieces = null,
        List<Piece>? modifiedPieces = null, List<Piece>? unblockedPieces = null,
        List<(int x, int y, int layer)>? removedPieces = null) => throw new NotImplementedException();

    internal long GetNextBEventIDAndAdvance() => ++m_CurrentBEvents;
}
