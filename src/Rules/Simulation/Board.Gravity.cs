namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Advances the fall of every piece, lets resting pieces slide, then fires the matches that have come to rest.</summary>
    internal bool ApplyTickAndMatch() => throw new NotImplementedException();

    /// <summary>Gives the empty cells of the refill layers the pieces that will fall into them.</summary>
    internal (bool Fell, bool WaitingPiece) RefreshDestinations() => throw new NotImplementedException();

    /// <summary>Spawns new pieces at the tops of the columns.</summary>
    internal List<Piece>? RefillBoard() => throw new NotImplementedException();
}
