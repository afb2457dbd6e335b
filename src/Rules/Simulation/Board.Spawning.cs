namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Chooses and places the new piece of a refilled cell.</summary>
    internal Piece CreateNewPieceAt(int x, int y, byte layer) => throw new NotImplementedException();
}
