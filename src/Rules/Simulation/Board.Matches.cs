namespace Starveil.Simulation;

/// <content>Finds the match through a cell and decides which booster it makes.</content>
public sealed partial class Board
{
    /// <summary>The match through the piece of a cell; no pieces when there is none.</summary>
    internal (List<Piece> Pieces, Booster.BOOSTER_TYPE Type) TryMatchAt(int x, int y, int layer, bool checkCache,
        Booster.BOOSTER_TYPE_GENERIC bestGeneric) => throw new NotImplementedException();

    /// <summary>The cell is on the board and takes pieces.</summary>
    internal bool IsInBoundsAndNotBlocked(int x, int y) => throw new NotImplementedException();

    /// <summary>Some piece in a higher layer of the cell lets nothing below it match.</summary>
    internal bool HasBlockMatchBlockerAbove(int x, int y, int layer) => throw new NotImplementedException();

    /// <summary>Adds the pieces under a blocker that may match once it is gone.</summary>
    internal void HasBlockMatchBlockerBelow(Piece p, List<Piece> matchablePieces) => throw new NotImplementedException();

    public static Booster.BOOSTER_TYPE_GENERIC GetGenericType(Booster.BOOSTER_TYPE type) => throw new NotImplementedException();
}
