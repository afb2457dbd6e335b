/*
 * Translates the action list of a behaviour into changes of the block and updates of the board.
 * GetAction wraps the list in a delegate, which hands each action to Perform, and that dispatches
 * to the methods below. State such as break values, colour, locks and immunity changes at once,
 * while breaks, removals and modifications are queued in m_CurrentBreakEvents and blasts in
 * m_EffectEvents. QueueEvent and QueueRemoval add the break time to the delay they are given, so
 * callers pass only the extra ticks.
 */
using System.Globalization;
using EventAction = Starveil.Simulation.Board.BlockEvents.EVENT_ACTION;
using Names = Starveil.Rules.Global.CUSTOM_EVENT_NAMES;

namespace Starveil.Simulation;

/// <content>What the behaviours of blocks do to the board. Every action takes effect when its update is due.</content>
public sealed partial class Board
{
    /// <summary>The actions of a behaviour: the block that owns it, the pieces involved, the cell hit and extra ticks.</summary>
    internal delegate void BehaviourAction(Block block, List<Piece>? pieces, Vector2Int position, short extraTicks);

    /// <summary>The delay between the steps in which a chain breaks.</summary>
    private const int ChainStepTicks = 4;

    /// <summary>Joins a list of actions into one, run in order.</summary>
    internal BehaviourAction GetAction(EventAction[] eventActions) => (block, pieces, position, extraTicks) =>
    {
        // The array is read when the delegate runs, and a later action sees the state that an
        // earlier one left. An empty array does nothing.
        foreach (var action in eventActions) Perform(action, block, pieces, position, extraTicks);
    };

    /// <summary>
    /// Checks neither m_IsBlocked nor the break value, unlike HitPiece. The chain break needs this,
    /// as it blocks the members before it queues the break of the block.
    /// </summary>
    internal void BreakPieceAction(Piece piece, int extraTicks) => QueueEvent(extraTicks, broken: piece);

    /// <summary>Wears a block down by one; the last time breaks it.</summary>
    internal void HitPiece(Block piece, short extraTicks)
    {
        // Read before the decrease, because the old value decides the outcome: 2 drops to 1 and is
        // queued as modified, 1 is queued as broken. A blocked or used-up block is left alone, so
        // it can't be broken twice this way.
        var value = piece.GetBreakValue(0, 0);
        if (piece.m_IsBlocked || value < 1) return;
        piece.DecreaseBreakValue(1, null);
        if (value > 1) QueueEvent(extraTicks, modified: piece);
        else QueueEvent(extraTicks, broken: piece);
    }

    /// <summary>Empties a cell.</summary>
    internal void RemovePieceAction(int x, int y, int layer, short extraTime) => QueueRemoval([(x, y, layer)], extraTime);

    /// <summary>
    /// Only GENERATE uses the pieces and only CHAIN_BREAK the position. DISABLE, CHAIN_BREAK,
    /// COLOR_CHANGE and the two lock actions take no account of extraTicks. An action without a
    /// case is ignored.
    /// </summary>
    private void Perform(EventAction action, Block block, List<Piece>? pieces, Vector2Int position, short extraTicks)
    {
        switch (action)
        {
            case EventAction.COLLECT:
                QueueEvent(extraTicks, collected: block);
                break;
            case EventAction.BREAK:
                BreakPieceAction(block, extraTicks);
                break;
            case EventAction.RESET:
                ResetPiece(block, extraTicks);
                break;
            case EventAction.GENERATE:
                PieceGenerationEvent(block, pieces, extraTicks);
                break;
            case EventAction.HIT:
                HitPiece(block, extraTicks);
                break;
            case EventAction.DISABLE:
                Disable(block);
                break;
            case EventAction.SET_LAST_STATE:
                // Lowers the value by its own amount, for example 3 by 3, and queues the block as
                // modified, so this action doesn't break it.
                block.DecreaseBreakValue(block.GetBreakValue(0, 0), null);
                QueueEvent(extraTicks, modified: block);
                break;
            case EventAction.BOMB:
                Explode(block, extraTicks);
                break;
            case EventAction.CHAIN_BREAK:
                ChainBreakPiecesAction(block, position);
                break;
            case EventAction.COLOR_CHANGE:
                ChangeColor(block);
                break;
            case EventAction.LOCK_PIECE:
            case EventAction.UNLOCK_PIECE:
                block.m_Locked = action == EventAction.LOCK_PIECE;
                OnPieceLockStateChanged?.Invoke(block, block.m_Locked);
                break;
        }
    }

    private void ResetPiece(Block block, short extraTicks)
    {
        // Nothing is queued or announced when the block refuses the reset. Otherwise the update is
        // made before the listeners run but added after them, so updates that a listener queues
        // come first.
        if (!block.Reset()) return;
        var update = MakeEvent(extraTicks, modified: block);
        OnPieceReset?.Invoke(block);
        m_CurrentBreakEvents.Add(update);
    }

    /// <summary>Makes a block permanently passive: it stops listening to events and can't be hit.</summary>
    private void Disable(Block block)
    {
        // Two registrations have to go: the handlers for triggers of the whole board, kept under
        // the block's ID, and those held by the block itself.
        m_BlockEvents.DeleteEvents(block.m_SimulationID);
        block.ResetEvents();
        block.m_MatchInmune = true;
        block.m_BoosterInmune = true;
        if (block.IsCompletedGoal() || block.IsGeneratorGoalCompleted())
        {
            m_CurrentGoalInScreen.GetValueOrDefault(block.m_ExternalID)?.Remove(block.m_SimulationID);
        }
    }

    private void Explode(Block block, short extraTicks)
    {
        // The longer side reaches every edge from any cell: on a board of 9 by 11, a blast without
        // extents gets 11 in all four directions.
        var wholeBoard = Math.Max(m_BoardSizeX, m_BoardSizeY);
        var (right, left, up, down) = BlockProperties.GetBombExtents(block) ?? (wholeBoard, wholeBoard, wholeBoard, wholeBoard);
        var centre = new Vector2Int(block.m_Position.x, block.m_Position.y);
        var (initial, interval) = m_CurrentGameConstants.GetMatchTicksByEffect(EffectBase.EFFECT_TYPE.AREA);
        // The effect needs a booster as its source, so a bomb is made up at the block's cell and
        // layer. It isn't tracked as created.
        var source = GetBoosterCopy(Booster.BOOSTER_TYPE.BOMB, centre.x, centre.y, block.m_Layer, trackAsCreated: false, isGolden: false);
        var start = unchecked((short)(extraTicks + initial));
        m_EffectEvents.Add(new EffectArea(
            centre.x, centre.y, start, interval, right, left, up, down, source, null, GetNextEffectIDAndAdvance()));
    }

    /// <summary>Turns to the next colour of the block's list. The last entry is never shown: it only closes the circle.</summary>
    private void ChangeColor(Block block)
    {
        var colors = BlockProperties.GetColors(block);
        var current = colors.IndexOf(block.m_Color);
        // Leaves a colour alone that isn't in the list or is found only as its last entry. With
        // "2345", 2 turns to 3 and 3 to 4; from 4 the next index would be the last one, so it goes
        // back to 2.
        if (current < 0 || current == colors.Count - 1) return;
        block.m_Color = colors[current + 1 == colors.Count - 1 ? 0 : current + 1];
        OnCustomBlockEventTriggered?.Invoke(block, new() { [Names.Color] = Text((int)block.m_Color) });
    }

    /// <summary>A group falls apart from the member nearest to the hit outwards, its head last.</summary>
    private void ChainBreakPiecesAction(Block block, Vector2Int position)
    {
        // Spreads breadth first through cells that share an edge, one step every ChainStepTicks.
        // For four members in a row, hit at index 1, that member goes with delay 0, indexes 2 and
        // 0 with 4, index 3 with 8, and the block itself breaks with 12. Members must be connected
        // through such edges, since the search queues no removal for one it can't reach.
        var members = block.m_GroupPositions;
        if (!block.m_IsGrouped || members.Count == 0)
        {
            BreakPieceAction(block, 0);
            return;
        }
        // Each member's index + 1 in its cell, until the break has reached it.
        var waiting = new int[m_BoardSizeX, m_BoardSizeY];
        for (var i = 0; i < members.Count; i++)
        {
            // The index is stored plus 1 so that 0 can mean both "no member here" and "already
            // reached".
            waiting[members[i].m_TilePosition.x, members[i].m_TilePosition.y] = i + 1;
            members[i].SetBreakValue(0);
            // Blocks all members before the first removal is queued, so that HitPiece ignores them
            // while the chain is running.
            members[i].m_IsBlocked = true;
        }
        var first = GetNearestMember(block, position);
        var start = members[first].m_TilePosition;
        int breakTime = m_CurrentGameConstants.m_PiecesBreakTime;
        OnCustomBlockEventTriggered?.Invoke(block, new() { [Names.Time] = Text(breakTime), [Names.Iters] = $"[{Text(first)}]" });
        QueueRemoval([(start.x, start.y, block.m_Layer)], 0);
        waiting[start.x, start.y] = 0;

        var reached = new Queue<(int X, int Y, int Step)>([(start.x, start.y, 0)]);
        var depth = 0;
        while (reached.TryDequeue(out var from))
        {
            List<(int x, int y, int layer)> cells = [];
            List<int> indexes = [];
            foreach (var (dx, dy) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
            {
                var (x, y) = (from.X + dx, from.Y + dy);
                if (IsInBounds(x, y) && waiting[x, y] > 0)
                {
                    indexes.Add(waiting[x, y] - 1);
                    cells.Add((x, y, block.m_Layer));
                    reached.Enqueue((x, y, from.Step + 1));
                    // Cleared as soon as the cell is enqueued, not when it is dequeued; otherwise
                    // a second neighbour could remove and report the same member again.
                    waiting[x, y] = 0;
                }
            }
            if (cells.Count > 0)
            {
                depth = Math.Max(depth, from.Step + 1);
                var later = ChainStepTicks * (from.Step + 1);
                QueueRemoval(cells, later);
                OnCustomBlockEventTriggered?.Invoke(
                    block, new() { [Names.Time] = Text(later), [Names.Iters] = $"[{string.Join(',', indexes.Select(Text))}]" });
            }
        }
        // One step after the farthest member. A group of one has depth 0 and breaks after 4 extra
        // ticks.
        BreakPieceAction(block, ChainStepTicks * (depth + 1));
    }

    /// <summary>The member of a group whose cell is nearest to a cell; the first of equally near ones.</summary>
    private static int GetNearestMember(Block block, Vector2Int position)
    {
        var nearest = 0;
        for (var i = 1; i < block.m_GroupPositions.Count; i++)
        {
            // The strict comparison keeps the lowest index on a tie. An empty group would yield 0,
            // which is no valid index, so callers rule it out first.
            if (block.m_GroupPositions[i].m_TilePosition.Distance(position) < block.m_GroupPositions[nearest].m_TilePosition.Distance(position))
            {
                nearest = i;
            }
        }
        return nearest;
    }

    private void QueueEvent(int extraTicks, Piece? broken = null, Piece? collected = null, Piece? modified = null) =>
        m_CurrentBreakEvents.Add(MakeEvent(extraTicks, broken, collected, modified));

    /// <summary>
    /// A piece that isn't given becomes a null list, not an empty one. With 4 extra ticks and a
    /// break time of 10 the update gets a delay of 14.
    /// </summary>
    private BoardUpdateEvent MakeEvent(int extraTicks, Piece? broken = null, Piece? collected = null, Piece? modified = null) =>
        GenerateBoardUpdateEvent(
            BREAK_TRIGGER.EVENT, brokenPieces: ToList(broken), triggerPieces: null, extraTicks + m_CurrentGameConstants.m_PiecesBreakTime,
            collectedPieces: ToList(collected), modifiedPieces: ToList(modified));

    /// <summary>
    /// Works on cells rather than pieces, so a member can be cleared without being reported as a
    /// broken piece.
    /// </summary>
    private void QueueRemoval(List<(int x, int y, int layer)> cells, int extraTicks) => m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
        BREAK_TRIGGER.EVENT, brokenPieces: null, triggerPieces: null, extraTicks + m_CurrentGameConstants.m_PiecesBreakTime, removedPieces: cells));

    private List<Piece>? ToList(Piece? piece) => piece == null ? null : m_PieceListsPool.GetItem(piece);

    /// <summary>
    /// The invariant culture keeps the event data the same on every machine.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
