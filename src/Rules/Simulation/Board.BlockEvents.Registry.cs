/*
 * Connects the behaviours of blocks with the triggers of the whole board. AddEvent subscribes a
 * handler to a board event and also notes it under the piece's simulation ID, because an event
 * can't tell whose handlers it holds. DeleteEvents uses those notes to unsubscribe one block
 * without touching the others. The Call methods and BreakPiecesTrigger raise the events, and do
 * nothing when no one listens.
 */
namespace Starveil.Simulation;

public sealed partial class Board
{
    public sealed partial class BlockEvents
    {
        /// <summary>
        /// An entry stays after DeleteEvents, with empty lists, and is used again if the same ID
        /// registers anew.
        /// </summary>
        private readonly SortedDictionary<long, ActionLists> m_Events = [];

        /// <summary>
        /// A handler added here directly instead of through AddEvent is unknown to DeleteEvents and
        /// must be removed by whoever added it.
        /// </summary>
        public event Handler? m_LastMoveEnded;
        public event Handler? m_OnBrokenPiece;
        public event Handler? m_TickEvents;
        public event Handler? m_GoalUpdate;

        /// <summary>Raised when the board is stable, for boosters that wait to be placed.</summary>
        public event Action? m_BoardStable;

        /// <summary>Registers a behaviour for a trigger of the whole board. Triggers of the block itself are ignored.</summary>
        public void AddEvent(Piece piece, EVENT_TRIGGER type, Handler action)
        {
            if (!m_Events.TryGetValue(piece.m_SimulationID, out var lists)) m_Events[piece.m_SimulationID] = lists = new ActionLists();
            switch (type)
            {
                case EVENT_TRIGGER.TICK:
                    lists.m_TickEvents.Add(action);
                    m_TickEvents += action;
                    break;
                case EVENT_TRIGGER.ACTION_MADE:
                    // The list named m_BoardStable holds the handlers of m_LastMoveEnded, not
                    // those of the m_BoardStable event. DeleteEvents relies on the same pairing.
                    lists.m_BoardStable.Add(action);
                    m_LastMoveEnded += action;
                    break;
                case EVENT_TRIGGER.GOAL_UPDATE:
                    lists.m_GoalUpdate.Add(action);
                    m_GoalUpdate += action;
                    break;
                case EVENT_TRIGGER.BLOCK_BROKEN:
                    lists.m_OnBrokenPiece.Add(action);
                    m_OnBrokenPiece += action;
                    break;
            }
        }

        /// <summary>Unregisters everything that a block listens to.</summary>
        public void DeleteEvents(long pieceId)
        {
            if (!m_Events.TryGetValue(pieceId, out var lists)) return;
            // Removal needs the same delegate that was added, which is why the lists keep the
            // instances. A block that unregisters during a raise may still be called in that
            // round, since the raise works on the old handler list.
            lists.m_TickEvents.ForEach(action => m_TickEvents -= action);
            lists.m_BoardStable.ForEach(action => m_LastMoveEnded -= action);
            lists.m_GoalUpdate.ForEach(action => m_GoalUpdate -= action);
            lists.m_OnBrokenPiece.ForEach(action => m_OnBrokenPiece -= action);
            lists.Clear();
        }

        public void CallTickEvents() => m_TickEvents?.Invoke(null, BREAK_TRIGGER.UNDEFINED);
        public void CallLastMoveEnded() => m_LastMoveEnded?.Invoke(null, BREAK_TRIGGER.UNDEFINED);
        public void CallGoalUpdateEvents(List<Piece> pieces) => m_GoalUpdate?.Invoke(pieces, BREAK_TRIGGER.UNDEFINED);
        /// <summary>
        /// The only call that passes on a real trigger; the other handlers get UNDEFINED, and just
        /// the goal update gives them pieces.
        /// </summary>
        public void BreakPiecesTrigger(List<Piece>? pieces, BREAK_TRIGGER trigger) => m_OnBrokenPiece?.Invoke(pieces, trigger);
        public void CallBoardStableEvents() => m_BoardStable?.Invoke();

        /// <summary>What one block has registered, by trigger.</summary>
        private sealed class ActionLists
        {
            public readonly List<Handler> m_OnBrokenPiece = [];
            public readonly List<Handler> m_BoardStable = [];
            public readonly List<Handler> m_TickEvents = [];
            public readonly List<Handler> m_GoalUpdate = [];

            /// <summary>
            /// Must cover each list that AddEvent fills, or a repeated DeleteEvents would work
            /// through old handlers again.
            /// </summary>
            public void Clear()
            {
                m_OnBrokenPiece.Clear();
                m_BoardStable.Clear();
                m_TickEvents.Clear();
                m_GoalUpdate.Clear();
            }
        }
    }
}
