/*
 * Settles what an update hits while that update is being created, before the caller queues it.
 * GenerateBoardUpdateEvent fills the update, and ProcessBoardUpdateEvent picks match hits, booster
 * hits or none from the trigger, then raises the events. Both kinds of hit go through HitPieces,
 * which walks down the layers of a cell and lets HitMatchHandling or HitBoosterHandling sort each
 * piece into the update's lists. Match hits also share m_AuxBoolBoard2D, which marks the cells
 * already dealt with.
 */
namespace Starveil.Simulation;

/// <content>Makes the board's updates: what a match or an effect breaks, hits and sets off is settled when its update is made.</content>
public sealed partial class Board
{
    /// <summary>
    /// Creates an update, determines what it hits and raises its events. The caller must queue it. The lists belong to the update from now on, so
    /// each must be a separate list from <see cref="m_PieceListsPool"/>, or null.
    /// </summary>
    internal BoardUpdateEvent GenerateBoardUpdateEvent(BREAK_TRIGGER trigger, List<Piece>? brokenPieces, List<Piece>? triggerPieces,
        int neededTicks, Piece? generatedBooster = null, List<Piece>? generatedPieces = null, List<Vector2Float>? positions = null,
        List<Piece>? hitBoosters = null, List<Piece>? piecesBrokenByHit = null, List<Piece>? collectedPieces = null,
        List<Piece>? modifiedPieces = null, List<Piece>? unblockedPieces = null,
        List<(int x, int y, int layer)>? removedPieces = null)
    {
        // The animation gets two ticks fewer than the update, but not less than zero: 10 needed
        // ticks leave 8, and 1 leaves 0.
        var update = new BoardUpdateEvent
        {
            m_BEventId = GetNextBEventIDAndAdvance(),
            m_Trigger = trigger,
            m_BrokenPieces = brokenPieces,
            m_TriggerPieces = triggerPieces,
            m_NeededTicks = (short)neededTicks,
            m_NeededAnimTicks = (short)Math.Max(0, neededTicks - 2),
            m_GeneratedBooster = generatedBooster,
            m_GeneratedPieces = generatedPieces,
            m_Positions = positions,
            m_HitBoosters = hitBoosters,
            m_PiecesBrokenByHit = piecesBrokenByHit,
            m_CollectedPieces = collectedPieces,
            m_ModifiedPieces = modifiedPieces,
            m_UnblockedPieces = unblockedPieces,
            m_RemovedPieces = removedPieces,
        };
        ProcessBoardUpdateEvent(update);

        // Listeners may have added to the lists.
        update.BlockPieces();
        return update;
    }

    internal long GetNextBEventIDAndAdvance() => ++m_CurrentBEvents;

    private void ProcessBoardUpdateEvent(BoardUpdateEvent update)
    {
        // Match triggers need at least one trigger piece, because the first one's layer sets how
        // deep the hits go. The guard belongs to the disco ball alone; with a generated booster it
        // hits nothing here, and neither does a booster without positions.
        switch (update.m_Trigger)
        {
            case BREAK_TRIGGER.MATCH or BREAK_TRIGGER.AUTO_MATCH:
            case BREAK_TRIGGER.DISCO_BALL when update.m_GeneratedBooster == null:
                HitAllPositionsAdjacentByMatch(update, update.m_TriggerPieces![0].m_Layer);
                break;
            case BREAK_TRIGGER.BOOSTER when update.m_Positions != null:
                HitAllPositionsByBooster(update, update.m_Positions);
                break;
        }
        // This has to follow the hits, which add to the lists, and come before the events, so that
        // handlers run after the pieces were blocked.
        update.BlockPieces();

        var trigger = update.m_Trigger;
        var animTicks = update.m_NeededAnimTicks;
        // The test is for null, not for empty lists. A match creates m_PiecesBrokenByHit even when
        // it hits nothing, so it still counts as affecting the board.
        if (update.m_BrokenPieces != null || update.m_PiecesBrokenByHit != null)
        {
            update.m_AffectsBoard = true;
            // Each event is raised once per list, and one of the two lists may be null, so
            // handlers must accept null.
            OnPiecesBrokenNewEvent?.Invoke(update.m_BrokenPieces, animTicks, trigger);
            OnPiecesBrokenNewEvent?.Invoke(update.m_PiecesBrokenByHit, animTicks, trigger);
            OnPiecesBrokenNew?.Invoke(update.m_BrokenPieces, animTicks, trigger);
            OnPiecesBrokenNew?.Invoke(update.m_PiecesBrokenByHit, animTicks, trigger);
        }
        if (update.m_GeneratedPieces != null || update.m_HitBoosters != null) update.m_AffectsBoard = true;
        if (update.m_ModifiedPieces != null) OnPieceModified?.Invoke(update.m_ModifiedPieces, animTicks, trigger);
        if (update.m_CollectedPieces != null) OnPieceCollected?.Invoke(update.m_CollectedPieces, animTicks, trigger);
    }

    private void HitAllPositionsByBooster(BoardUpdateEvent update, List<Vector2Float> positions)
    {
        // HitBoosterHandling adds to these three lists without a null check, so they must exist
        // before the first hit.
        update.m_PiecesBrokenByHit ??= m_PieceListsPool.GetItem();
        update.m_HitBoosters ??= m_PieceListsPool.GetItem();
        update.m_ModifiedPieces ??= m_PieceListsPool.GetItem();
        // The null broken piece selects booster handling, and the lowest layer of 1 keeps these
        // hits out of layer 0.
        foreach (var position in positions) HitPieces(position.x, position.y, update.m_TriggerPieces![0], update, 1, null);
    }

    /// <summary>A match hits what lies over and under its pieces and, once for each cell, their neighbours.</summary>
    private void HitAllPositionsAdjacentByMatch(BoardUpdateEvent update, int lowestLayer)
    {
        Array.Clear(m_AuxBoolBoard2D);
        update.m_PiecesBrokenByHit ??= m_PieceListsPool.GetItem();
        update.m_ModifiedPieces ??= m_PieceListsPool.GetItem();
        if (update.m_BrokenPieces is not { } brokenPieces) return;
        // All cells of the match are marked before any neighbour is hit; in a single loop, a
        // matched piece could be hit again as the neighbour of another. Under the match the hit
        // reaches one layer deeper than beside it: for a match in layer 2, down to layer 1 instead
        // of 2.
        foreach (var piece in brokenPieces)
        {
            var cell = piece.m_TilePosition;
            HitPieces(cell.x, cell.y, piece, update, lowestLayer - 1, piece);
            m_AuxBoolBoard2D[cell.x, cell.y] = true;
        }
        foreach (var piece in brokenPieces) HitAdjacentPiecesOf(piece, update, lowestLayer);
    }

    private void HitAdjacentPiecesOf(Piece piece, BoardUpdateEvent update, int lowestLayer)
    {
        var (x, y) = (piece.m_TilePosition.x, piece.m_TilePosition.y);
        HitNeighbour(x + 1, y);
        HitNeighbour(x - 1, y);
        HitNeighbour(x, y + 1);
        HitNeighbour(x, y - 1);

        void HitNeighbour(int i, int j)
        {
            if (IsInBoundsAndNotBlocked(i, j) && !m_AuxBoolBoard2D[i, j])
            {
                HitPieces(i, j, piece, update, lowestLayer, piece);
                // Broken pieces at (2,3) and (3,4) both touch (3,3); the mark left by the first
                // keeps the second from hitting it again.
                m_AuxBoolBoard2D[i, j] = true;
            }
        }
    }

    /// <summary>
    /// Hits one cell from the top layer down, until a piece absorbs the hit. If there is a broken piece, the hit counts as one by a match, otherwise
    /// as one by a booster. The source itself is never hit.
    /// </summary>
    private void HitPieces(float x, float y, Piece source, BoardUpdateEvent update, int lowestLayer, Piece? brokenPiece)
    {
        int column = (int)DMath.Round(x, 0), row = (int)DMath.Round(y, 0);
        for (var layer = m_BoardSizeZ - 1; layer >= lowestLayer; layer--)
        {
            var hitCell = new Vector2Int(column, row);
            var piece = m_Board[column, row, layer];
            if (piece == source) continue;
            // A falling piece is stored in its destination cell before it gets there, so an empty
            // cell, or one whose piece is still moving, says little about what is at this point.
            if (piece == null || piece.IsMoving()) piece = FindFallingPieceNear(x, y, column, row, layer, ref hitCell);
            if (piece == null || (piece.IsMoving() && piece.m_Position.Distance(hitCell.x, hitCell.y) >= 0.5)) continue;
            var passes = brokenPiece == null
                ? HitBoosterHandling(update, piece, hitCell)
                : HitMatchHandling(update, piece, hitCell, brokenPiece);
            if (!passes) return;
        }
    }

    /// <summary>The piece that is passing the point right now: it may belong to a lower cell already.</summary>
    private Piece? FindFallingPieceNear(float x, float y, int column, int row, int layer, ref Vector2Int hitCell)
    {
        // Scans downwards from the row and stops at the first piece that is no closer than the one
        // before. With the point at height 4, a piece stored in row 2 but now at 4.3 is 0.3 away
        // and is found, with row 4 as its hit cell; at 4.6 it would be too far.
        var best = double.MaxValue;
        Piece? nearest = null;
        for (var j = row; j >= 0; j--)
        {
            if (m_Board[column, j, layer] is not { } candidate) continue;
            var distance = candidate.Distance(x, y);
            if (distance >= best) break;
            (best, nearest) = (distance, candidate);
            hitCell = new Vector2Int(column, (int)DMath.Round(candidate.m_Position.y, 0));
        }
        return best < 0.5 ? nearest : null;
    }

    private bool HitBoosterHandling(BoardUpdateEvent update, Piece piece, Vector2Int hitCell)
    {
        switch (piece.HitByBooster(m_ActionsMade, update.m_TriggerPieces!, hitCell))
        {
            // A piece that was already hit lets the hit through to lower layers only if it is
            // blocked; otherwise it absorbs it.
            case Piece.HIT_RESULT.ALREADY_HIT:
                return piece.m_IsBlocked;
            case Piece.HIT_RESULT.MODIFY:
                update.m_ModifiedPieces!.Add(piece);
                break;
            case Piece.HIT_RESULT.DESTROY:
                // Blocked at once, because RefreshDestinations and HandleDiagonalMovement do not
                // move blocked pieces; the piece stays in its cell until the update is carried
                // out.
                piece.m_IsBlocked = true;
                if (piece is not Booster booster)
                {
                    update.m_PiecesBrokenByHit!.Add(piece);
                }
                else if (booster.m_BoosterType != Booster.BOOSTER_TYPE.DISCO || !booster.IsAnimBlocked())
                {
                    update.m_HitBoosters!.Add(booster);
                }
                break;
        }
        return piece.TransmitsHitByBooster();
    }

    private bool HitMatchHandling(BoardUpdateEvent update, Piece piece, Vector2Int hitCell, Piece brokenPiece)
    {
        // Unlike booster hits, destroyed boosters get no list of their own here, and every result
        // leaves it to the piece whether the hit goes on to the layer below.
        switch (piece.HitByMatch(brokenPiece.m_Color, m_ActionsMade, update.m_TriggerPieces!, ref hitCell))
        {
            case Piece.HIT_RESULT.MODIFY:
                update.m_ModifiedPieces!.Add(piece);
                break;
            case Piece.HIT_RESULT.DESTROY:
                piece.m_IsBlocked = true;
                update.m_PiecesBrokenByHit!.Add(piece);
                break;
        }
        return piece.TransmitsHitByMatch();
    }
}
