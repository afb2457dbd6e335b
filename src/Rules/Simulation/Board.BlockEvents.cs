namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>
    /// The terms in which designers define the behaviour of blockers (when this happens, and a condition is true, do that), and the registry for
    /// behaviours that listen to the whole board. Behaviours that listen to their own block are registered with the block.
    /// </summary>
    public sealed partial class BlockEvents
    {
        public enum EVENT_TRIGGER
        {
            UNDEFINED = 0,

            // The whole board.
            TICK = 1,
            /// <summary>The board came to rest after the player's action.</summary>
            ACTION_MADE = 2,
            /// <summary>A piece that counts for a goal has left the board.</summary>
            GOAL_UPDATE = 3,
            BLOCK_BROKEN = 4,

            // The block itself.
            BLOCK_HIT = 100,
            BLOCK_BREAK = 101,
            BLOCK_HIT_BOOSTER = 102,
            BLOCK_HIT_MATCH = 103,
        }

        public enum EVENT_CONDITION
        {
            UNDEFINED = 0,
            TRUE = 1,
            BOARD_BOTTOM = 2,
            NOT_CONSECUTVE_ACTION = 3,
            HIT_DIFFERENT_SOURCE = 4,
            COLOR_CONTAINER_EMPTY = 5,
            NOT_COMPANION_ADJACENT = 6,
            ON_TRAIL_REMOVED = 7,
            CUSTOM_INTERNAL_GOAL_REACHED = 8,
            FIRST_HIT_BOOSTER = 9,
            BLACKLIST_FIRST_SOURCE = 10,
            LAST_STATE_REACHED = 11,
            INTERNAL_GOAL_COMPLETED = 12,
            ON_TRAIL_INTERNAL_PIECES_BROKEN = 13,
            ON_ANY_INTERNAL_PIECE_BROKEN = 14,
            IS_EVEN_ACTION = 15,
            IS_ODD_ACTION = 16,
            FIRST_HIT_BOOSTER_AND_ONE_HIT = 17,
        }

        public enum EVENT_ACTION
        {
            UNDEFINED = 0,
            COLLECT = 1,
            BREAK = 2,
            RESET = 3,
            GENERATE = 4,
            HIT = 5,
            DISABLE = 6,
            SET_LAST_STATE = 7,
            BOMB = 8,
            CHAIN_BREAK = 9,
            COLOR_CHANGE = 10,
            LOCK_PIECE = 11,
            UNLOCK_PIECE = 12,
        }

        /// <summary>What a block does at one trigger.</summary>
        public struct BlockBoardEvent
        {
            public EVENT_TRIGGER m_EventTrigger;
            public EventConditionalBlock[] m_EventConditions;

            public struct EventConditionalBlock
            {
                public EVENT_CONDITION m_EventCondition;

                /// <summary>Ticks added to the time that the actions take.</summary>
                public short m_EventActionsDelay;
                public EVENT_ACTION[] m_EventActions;
            }
        }

        /// <summary>Handles an event on the board. Gets the pieces involved, or null, and the cause.</summary>
        public delegate void Handler(List<Piece>? pieces, BREAK_TRIGGER trigger);
    }
}
