namespace Starveil.Simulation;

/// <content>Takes broken pieces out of the grid, and copies and lifts pieces.</content>
public sealed partial class Board
{
    /// <summary>Empties the cell of a broken piece if it is still there; a large or grouped block empties all of its cells.</summary>
    internal void BreakPiece(Piece p, Vector2Int cell, int layer) => throw new NotImplementedException();

    /// <summary>A copy of a template with an identifier of its own.</summary>
    internal Piece GetPieceCopyWrapper(Piece piece, double posX, double posY, int tileX, int tileY, byte layer, bool trackAsCreated) =>
        throw new NotImplementedException();

    internal long GetNextPieceIDAndAdvance() => ++m_CurrentPieces;

    /// <summary>
    /// Lifts a falling piece to the highest free cell that it physically reaches. With <paramref name="hold"/> it is held there,
    /// for good: only for pieces that break where they are.
    /// </summary>
    internal bool MoveUpUntilCant(Piece piece, bool hold) => throw new NotImplementedException();

    /// <summary>The standard pieces on top of the cells, counted by colour.</summary>
    internal List<int> GetPiecesAmountByColor() => throw new NotImplementedException();

    /// <summary>The colour with the highest count; UNDEFINED when there is none.</summary>
    internal static Piece.COLOR GetMostCommonColor(List<int> counts, Piece.COLOR excluded) => throw new NotImplementedException();
}
