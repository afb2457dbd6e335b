/*
 * Turns hits on a block that covers several cells into changes to its members, and runs the
 * block's actions through m_Apply once the members reach a given state. One behaviour shortens the
 * member list from its end and remembers a tick so that removals queue up behind each other. The
 * two others share a base that lowers the break value of the member nearest to the hit and lets
 * the subclass decide whether the group is done. They work directly on the block's
 * m_GroupPositions, so its order and length matter.
 */
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.Simulation;

/// <content>Behaviours of blocks that cover a chain of cells: each cell is a member with a break value of its own.</content>
public sealed partial class Board
{
    /// <summary>
    /// Each source removes the last member. When only the first one is left, the block breaks. The removals take place one after another.
    /// </summary>
    private sealed class OnTrailRemoved(BehaviourAction apply) : ConditionalBehaviour(apply)
    {
        /// <summary>How many times longer a removal takes than breaking a piece.</summary>
        private const int BreaksPerRemoval = 6;

        private readonly HashSet<long> m_PieceHits = [];

        /// <summary>The tick at which the removals under way will be done.</summary>
        private long m_LastExpectedBreak = -1;

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null || !AreAllNew(otherPieces, m_PieceHits)) return;
            var breakTime = board.m_CurrentGameConstants.m_PiecesBreakTime;
            var removal = unchecked((short)(BreaksPerRemoval * breakTime));
            var now = board.m_CurrentTick;
            // A removal requested while others are under way is put behind them. With a break time
            // of 10, removal is 60: a source at tick 100 gets 60 and sets the expected end to 170;
            // one at tick 120 gets 170 + 60 - 120 = 110 and moves the end to 240. The result must
            // fit a short, because the cast wraps.
            var due = now < m_LastExpectedBreak ? unchecked((short)(m_LastExpectedBreak + removal - now)) : removal;
            m_LastExpectedBreak = now + breakTime + due;

            var members = piece.m_GroupPositions;
            if (members.Count > 1)
            {
                var last = members[^1];
                Retire(last);
                members.RemoveAt(members.Count - 1);
                board.RemovePieceAction(last.m_TilePosition.x, last.m_TilePosition.y, piece.m_Layer, due);
                board.OnCustomBlockEventTriggered?.Invoke(piece, new() { [Names.TrailCount] = "1" });
            }
            // The count is read after the removal above, so the hit that takes the second member
            // also breaks the block. For a first hit with a break time of 10 the delay is 60 + 60
            // + 10 = 130, which is 70 ticks behind that member's own 60.
            if (members.Count == 1)
            {
                Retire(members[0]);
                m_Apply(piece, null, vector, unchecked((short)(removal + due + breakTime)));
            }
        }

        private static void Retire(Piece member)
        {
            member.m_IsBlocked = true;
            member.SetBreakValue(0);
        }
    }

    /// <summary>Each hit wears down the member nearest to it.</summary>
    private abstract class InternalPiecesBehaviour : ConditionalBehaviour
    {
        protected InternalPiecesBehaviour(Block block, int breakValue, BehaviourAction apply) : base(apply)
        {
            // Overwrites whatever values the members had, so the group must be complete when the
            // behaviour is built.
            foreach (var member in block.m_GroupPositions) member.SetBreakValue(breakValue);
        }

        public sealed override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (vector.x == -1 || vector.y == -1 || piece.m_GroupPositions.Count == 0) return;
            var index = GetNearestMember(piece, vector);
            var member = (Block)piece.m_GroupPositions[index];
            member.DecreaseBreakValue(1, null);
            // Tested after the decrease: the hit that brings a member to 0 is still reported, one
            // that takes it below 0 is not. The set-off check runs in both cases.
            if (member.m_BreakableValue >= 0)
            {
                board.OnCustomBlockEventTriggered?.Invoke(piece, GetEventData(index, trigger, board.m_CurrentGameConstants));
            }
            if (IsSetOff(piece.m_GroupPositions)) m_Apply(piece, otherPieces, vector, 0);
        }

        protected abstract bool IsSetOff(List<Piece> members);

        protected abstract Dictionary<string, string> GetEventData(int member, BREAK_TRIGGER trigger, Simulator.GameConstants constants);
    }

    /// <summary>Every member must have been worn down.</summary>
    private sealed class OnAllInternalPiecesHit(Block block, int breakValue, BehaviourAction apply)
        : InternalPiecesBehaviour(block, breakValue, apply)
    {
        /// <summary>
        /// TrueForAll also holds for an empty list, but Apply returns before asking when the group
        /// is empty.
        /// </summary>
        protected override bool IsSetOff(List<Piece> members) => members.TrueForAll(member => member.GetBreakValue(0, 0) < 1);

        protected override Dictionary<string, string> GetEventData(int member, BREAK_TRIGGER trigger, Simulator.GameConstants constants) =>
            new() { [Names.Iter] = Text(member) };
    }

    /// <summary>One worn member is enough.</summary>
    private sealed class OnAnyInternalPieceBroken(Block block, int breakValue, BehaviourAction apply)
        : InternalPiecesBehaviour(block, breakValue, apply)
    {
        protected override bool IsSetOff(List<Piece> members) => members.Exists(member => member.GetBreakValue(0, 0) == 0);

        /// <summary>
        /// The extra time depends on the trigger: with a switch time of 5 and a break time of 10,
        /// an automatic match gives 10, a match 15 and anything else 0.
        /// </summary>
        protected override Dictionary<string, string> GetEventData(int member, BREAK_TRIGGER trigger, Simulator.GameConstants constants) => new()
        {
            [Names.Iter] = Text(member),
            [Names.ExtraTime] = Text(trigger switch
            {
                BREAK_TRIGGER.AUTO_MATCH => constants.m_PiecesBreakTime,
                BREAK_TRIGGER.MATCH => constants.m_PieceSwitchTime + constants.m_PiecesBreakTime,
                _ => 0,
            }),
        };
    }
}
