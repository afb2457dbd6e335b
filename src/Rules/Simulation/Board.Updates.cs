namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Removes broken pieces from the board.</summary>
    internal void BreakPieces(List<Piece>? brokenPieces) => throw new NotImplementedException();

    /// <summary>Fires the boosters that an update hit.</summary>
    internal void BreakBoosters(List<Piece>? boosters) => throw new NotImplementedException();

    /// <summary>Empties cells.</summary>
    internal void RemovePieces(List<(int X, int Y, int Layer)>? removedPieces) => throw new NotImplementedException();

    /// <summary>Counts collected pieces into their goals.</summary>
    internal void CollectBlocks(List<Piece>? collectedPieces) => throw new NotImplementedException();

    /// <summary>Places the booster and the pieces that an update generates.</summary>
    internal void HandleGeneratedPieces(BoardUpdateEvent breakEv) => throw new NotImplementedException();
}
