namespace Starveil.Simulation;

/// <content>What the behaviours of blocks do to the board.</content>
public sealed partial class Board
{
    /// <summary>The actions of a behaviour: the block that owns it, the pieces involved, the cause, the cell hit and extra ticks.</summary>
    internal delegate void BehaviourAction(Block block, List<Piece>? pieces, BREAK_TRIGGER trigger, Vector2Int position, short extraTicks);

    /// <summary>Joins a list of actions into one, run in order.</summary>
    internal BehaviourAction GetAction(BlockEvents.EVENT_ACTION[] eventActions) => throw new NotImplementedException();

    /// <summary>The runnable form of a condition with its actions.</summary>
    internal ConditionalBehaviour GetConditionalBehaviour(
        BlockEvents.EVENT_CONDITION condition, BehaviourAction actions, Block block, short actionExtraTicks) =>
        throw new NotImplementedException();
}
