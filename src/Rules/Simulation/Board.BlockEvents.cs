namespace Starveil.Simulation;

public sealed partial class Board
{
    public sealed partial class BlockEvents
    {
        public enum EVENT_TRIGGER
        {
            UNDEFINED = 0,
            TICK = 1,
            ACTION_MADE = 2,
            GOAL_UPDATE = 3,
            BLOCK_BROKEN = 4,
            BLOCK_HIT = 100,
            BLOCK_BREAK = 101,
            BLOCK_HIT_BOOSTER = 102,
            BLOCK_HIT_MATCH = 103,
        }

        public struct BlockBoardEvent;
    }
}
