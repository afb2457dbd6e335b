using Condition = Starveil.Simulation.Board.BlockEvents.EVENT_CONDITION;
using Names = Starveil.Rules.Global.BLOCK_PROPERTIES_NAMES;

namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>
    /// One condition of a block with its actions. It is checked each time the trigger fires. It can remember earlier hits, because it exists for as
    /// long as the block is registered.
    /// </summary>
    internal abstract class ConditionalBehaviour(BehaviourAction apply)
    {
        protected readonly BehaviourAction m_Apply = apply;

        /// <param name="piece">The block.</param>
        /// <param name="otherPieces">
        /// The pieces that hit the block or, for a trigger of the whole board, the pieces involved. Null is not the same as an empty list.
        /// </param>
        /// <param name="trigger">The cause.</param>
        /// <param name="vector">The cell that was hit; (-1, -1) for a trigger of the whole board.</param>
        /// <param name="board">The board.</param>
        public abstract void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board);

        /// <summary>Adds the pieces to those seen before; true when all of them were new.</summary>
        protected static bool AreAllNew(List<Piece> pieces, HashSet<long> seen)
        {
            var allNew = true;
            foreach (var piece in pieces) allNew &= seen.Add(piece.m_SimulationID);
            return allNew;
        }
    }

    /// <summary>A condition that depends only on the current state of the block and the board.</summary>
    private sealed class PlainBehaviour(Func<Block, Board, bool> condition, BehaviourAction apply, short extraTicks)
        : ConditionalBehaviour(apply)
    {
        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (condition(piece, board)) m_Apply(piece, otherPieces, vector, extraTicks);
        }
    }

    /// <summary>Creates the behaviour for a condition with its actions; null if the condition can never be true.</summary>
    internal ConditionalBehaviour? GetConditionalBehaviour(Condition condition, BehaviourAction actions, Block block, short actionExtraTicks)
    {
        switch (condition)
        {
            case Condition.HIT_DIFFERENT_SOURCE:
                return new HitOnlyOnce(actions);
            case Condition.COLOR_CONTAINER_EMPTY:
                var container = new OnColorContentEmptyOnlyOnce(BlockProperties.GetColors(block), actions, actionExtraTicks);
                block.AddMatchValidation(piece => piece.m_Color > Piece.COLOR.NONE && container.IsColorMatchable(piece.m_Color));
                return container;
            case Condition.ON_TRAIL_REMOVED:
                return new OnTrailRemoved(actions);
            case Condition.CUSTOM_INTERNAL_GOAL_REACHED:
                return GetInternalGoal(actions, block);
            case Condition.FIRST_HIT_BOOSTER:
            case Condition.FIRST_HIT_BOOSTER_AND_ONE_HIT:
                var opened = new FirstHitIsBooster(actions, isUnique: condition == Condition.FIRST_HIT_BOOSTER_AND_ONE_HIT);
                block.AddMatchValidation(_ => opened.WasHit);
                return opened;
            case Condition.BLACKLIST_FIRST_SOURCE:
                return new FirstHitUnique(actions);
            case Condition.LAST_STATE_REACHED:
                return new OnLastStateReached(actions, actionExtraTicks);
            case Condition.ON_TRAIL_INTERNAL_PIECES_BROKEN:
                return new OnAllInternalPiecesHit(block, BlockProperties.GetNumber(block, Names.SecondaryBreakValue), actions);
            case Condition.ON_ANY_INTERNAL_PIECE_BROKEN:
                return new OnAnyInternalPieceBroken(block, BlockProperties.GetNumber(block, Names.SecondaryBreakValue), actions);
            default:
                return GetCondition(condition, block) is { } test ? new PlainBehaviour(test, actions, actionExtraTicks) : null;
        }
    }

    /// <summary>The conditions that only look at the block and the board as they are.</summary>
    private static Func<Block, Board, bool>? GetCondition(Condition condition, Block owner)
    {
        switch (condition)
        {
            case Condition.TRUE:
                return static (_, _) => true;
            case Condition.BOARD_BOTTOM:
                return static (block, board) => !block.m_IsBlocked && board.IsPieceDown(block);
            case Condition.NOT_CONSECUTVE_ACTION:
                // While the board is still busy, the player's next action is already counted.
                return static (block, board) =>
                    !block.m_IsBlocked && block.m_LastActionHit < (board.m_IsBoardStable ? board.m_ActionsMade : board.m_ActionsMade - 1);
            case Condition.NOT_COMPANION_ADJACENT:
                var companion = BlockProperties.GetNumber(owner, Names.CompanionID);
                return (block, board) => !block.m_IsBlocked && !board.HasNeighbour(block, companion);
            case Condition.INTERNAL_GOAL_COMPLETED:
                return static (block, _) => !block.m_IsBlocked && (block.IsCompletedGoal() || block.IsGeneratorGoalCompleted());
            case Condition.IS_EVEN_ACTION:
                return static (block, board) => !block.m_IsBlocked && board.m_ActionsMade % 2 == 0;
            case Condition.IS_ODD_ACTION:
                return static (block, board) => !block.m_IsBlocked && board.m_ActionsMade % 2 != 0;
            default:
                return null;
        }
    }

    /// <summary>The piece has come to the lowest playable row of its column.</summary>
    private bool IsPieceDown(Piece piece) => piece.m_Position.y == m_AmountUnavaliableBottom[piece.m_TilePosition.x];

    private bool HasNeighbour(Piece piece, int pieceId)
    {
        var (x, y) = (piece.m_TilePosition.x, piece.m_TilePosition.y);
        return Holds(x, y + 1) || Holds(x, y - 1) || Holds(x + 1, y) || Holds(x - 1, y);

        bool Holds(int column, int row) => IsInBounds(column, row) && m_Board[column, row, piece.m_Layer]?.m_ExternalID == pieceId;
    }
}
