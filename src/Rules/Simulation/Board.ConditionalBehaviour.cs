namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>One condition of a block with its actions. It is asked each time the trigger fires.</summary>
    internal class ConditionalBehaviour
    {
        public virtual void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, in Vector2Int vector, Board board) =>
            throw new NotImplementedException();
    }
}
