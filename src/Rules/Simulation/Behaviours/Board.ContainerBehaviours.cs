using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.Simulation;

/// <content>Behaviours of blocks that fill up or empty: compartments of colours, and goals of their own.</content>
public sealed partial class Board
{
    /// <summary>Each source empties one compartment: a match one of its colour, a booster any one.</summary>
    private sealed class OnColorContentEmptyOnlyOnce(List<Piece.COLOR> compartments, BehaviourAction apply, short extraTicks)
        : ConditionalBehaviour(apply)
    {
        private readonly HashSet<long> m_PieceHits = [];

        public bool IsColorMatchable(Piece.COLOR color) => compartments.Contains(color);

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null || !AreAllNew(otherPieces, m_PieceHits)) return;
            var index = Choose(otherPieces.Count > 0 ? otherPieces[0] : null, board);
            if (index >= 0)
            {
                compartments[index] = Piece.COLOR.UNDEFINED;
                board.OnCustomBlockEventTriggered?.Invoke(piece, new() { [Names.Iter] = Text(index) });
            }
            if (compartments.TrueForAll(color => color == Piece.COLOR.UNDEFINED)) m_Apply(piece, otherPieces, vector, extraTicks);
        }

        /// <summary>The compartment that a source empties, or -1.</summary>
        private int Choose(Piece? source, Board board)
        {
            if (source is { m_Color: not Piece.COLOR.UNDEFINED } and (not Booster or Booster { m_BoosterType: Booster.BOOSTER_TYPE.DISCO }))
            {
                return compartments.IndexOf(source.m_Color);
            }
            var full = Enumerable.Range(0, compartments.Count).Where(i => compartments[i] != Piece.COLOR.UNDEFINED).ToList();
            return full.Count > 0 ? full[board.m_Random.Next(full.Count)] : -1;
        }
    }

    /// <summary>
    /// Waits until a number of pieces of one kind have been broken anywhere on the board. Several blocks and the level itself can share a goal. The
    /// first pieces count for the block that was registered last, and the last ones for the level.
    /// </summary>
    private sealed class InternalGoalCompleted(Goal goal, int offset, int goalAmount, BehaviourAction apply) : ConditionalBehaviour(apply)
    {
        private const byte Curtain = 31;
        private const short CurtainTicks = 20;

        private int m_GoalTargetAmount;
        private int m_GoalSeen;
        private bool m_Triggered;

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null || m_Triggered) return;
            if (m_GoalTargetAmount == 0) m_GoalTargetAmount = goal.m_NeededAmount;
            var remaining = m_GoalTargetAmount - m_GoalSeen;
            var taken = "";
            foreach (var broken in otherPieces)
            {
                if (broken.m_ExternalID == goal.m_Target.m_ExternalID)
                {
                    m_GoalSeen++;
                    remaining = m_GoalTargetAmount - m_GoalSeen;
                    if (remaining >= offset && remaining < offset + goalAmount) taken += $"{broken.m_SimulationID},";
                }
            }
            var ticks = trigger == BREAK_TRIGGER.MATCH ? board.m_CurrentGameConstants.m_PieceSwitchTime + 1 : 0;
            if (taken != "")
            {
                board.OnCustomBlockEventTriggered?.Invoke(piece, new() { [Names.AffectedPieces] = taken, [Names.ExtraTime] = Text(ticks) });
            }
            if (remaining <= offset)
            {
                m_Triggered = true;
                m_Apply(piece, null, vector, (short)(ticks + (piece.m_ExternalID == Curtain ? CurtainTicks : 0)));
            }
        }
    }

    /// <summary>Waits until a number of blockers of any kind have been broken.</summary>
    private sealed class BlockersCounted(Goal goal, BehaviourAction apply) : ConditionalBehaviour(apply)
    {
        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null) return;
            foreach (var broken in otherPieces)
            {
                if (broken is Block { m_BlockType: Block.BLOCK_TYPE.BLOCK })
                {
                    goal.m_CurrentAmount++;
                    if (goal.IsCompleted() && !goal.m_HasBeenCompleted)
                    {
                        board.IncreaseActionGold(REWARDED_ACTION.GOAL_COMPLETED, null, goal, board.m_CurrentGameConstants.m_PiecesBreakTime);
                        goal.m_HasBeenCompleted = true;
                    }
                }
            }
            if (goal.IsCompleted()) m_Apply(piece, null, vector, 0);
        }
    }

    /// <summary>Links a block to the goal for the pieces that it collects, and adds the number of pieces that it needs to the goal.</summary>
    private ConditionalBehaviour GetInternalGoal(BehaviourAction actions, Block block)
    {
        const int AnyBlocker = -1;
        var goalId = BlockProperties.GetNumber(block, Global.BLOCK_PROPERTIES_NAMES.GoalId);
        var amount = BlockProperties.GetNumber(block, Global.BLOCK_PROPERTIES_NAMES.GoalAmount);
        if (goalId == AnyBlocker) return new BlockersCounted(new Goal { m_Target = block, m_NeededAmount = amount }, actions);
        var goal = m_Goals.Find(goal => goal.m_Target.m_ExternalID == goalId);
        var offset = goal?.m_NeededAmount ?? 0;
        if (goal == null)
        {
            var target = m_AllPieces.Find(piece => piece.m_ExternalID == goalId) as Block ?? throw new InvalidDataException(
                $"{block.Describe()} wants pieces {goalId}: the level must list them in PreIDs.");
            goal = new Goal { m_Target = target, m_Visible = false };
            m_Goals.Add(goal);
        }
        goal.m_NeededAmount += amount;
        block.m_Color = goal.m_Target.m_Color;
        return new InternalGoalCompleted(goal, offset, amount, actions);
    }
}
