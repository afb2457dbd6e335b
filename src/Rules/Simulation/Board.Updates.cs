/*
 * Applies to the board what a queued update says once Tick has counted it down, before pieces get
 * new destinations and the board refills. ApplyUpdate runs the steps in order: it takes pieces
 * away and fires hit boosters, then places generated pieces, lifts blocks and gives the update's
 * lists back. Taking away or adding a piece that covers lower layers also changes which pieces can
 * match, so these steps keep the match cache in line with m_Board. Working lists are borrowed from
 * m_PieceListsPool and must go back exactly once.
 */
namespace Starveil.Simulation;

/// <content>Applies queued updates when their countdown is over. Their events have already been raised.</content>
public sealed partial class Board
{
    private void ApplyUpdate(BoardUpdateEvent update)
    {
        // Removal comes before generation because RemovePieces empties cells by coordinates and
        // would otherwise delete a piece just placed there. The lists go back to the pool last, so
        // nothing may read them from the update afterwards.
        BreakPieces(update.m_BrokenPieces);
        BreakPieces(update.m_PiecesBrokenByHit);
        BreakBoosters(update.m_HitBoosters);
        RemovePieces(update.m_RemovedPieces);
        CollectBlocks(update.m_CollectedPieces);
        HandleGeneratedPieces(update);
        HandleUnblockedPieces(update);
        DispatchBoardUpdateEvent(update);
    }

    /// <summary>Removes broken pieces from the board. Pieces below that couldn't match before may be able to now.</summary>
    internal void BreakPieces(List<Piece>? brokenPieces)
    {
        if (brokenPieces == null) return;
        var matchable = m_PieceListsPool.GetItem();
        foreach (var piece in brokenPieces)
        {
            var (cell, layer) = (piece.m_TilePosition, piece.GetLayer());
            if (piece is not Block block)
            {
                BreakPiece(piece, cell, layer);
                continue;
            }
            m_BlockEvents.DeleteEvents(block.m_SimulationID);
            UpdateGoal(block, false, true);
            BreakPiece(block, cell, layer);
            // While another blocker lies above, the pieces below stay covered and are left alone.
            // The last call is made for the pieces it adds to the list; its result isn't needed.
            if (!block.AllowsMatchBelow() && !HasBlockMatchBlockerAbove(cell.x, cell.y, layer)) HasBlockMatchBlockerBelow(block, matchable);
        }
        // Matching waits until the whole list is broken, so that no match is sought around a piece
        // about to vanish.
        MatchFreedPieces(matchable);
    }

    /// <summary>Fires the boosters that an update hit.</summary>
    internal void BreakBoosters(List<Piece>? boosters)
    {
        if (boosters == null) return;
        // The cast throws if the list holds anything but boosters.
        foreach (var booster in boosters) Fire((Booster)booster, 0);
    }

    /// <summary>Empties cells.</summary>
    internal void RemovePieces(List<(int X, int Y, int Layer)>? removedPieces)
    {
        if (removedPieces == null) return;
        foreach (var (x, y, layer) in removedPieces)
        {
            var piece = m_Board[x, y, layer];
            m_Board[x, y, layer] = null;
            // An empty cell gives null, which is not a Block, so removing nothing is harmless.
            if (piece is Block && !piece.AllowsMatchBelow() && !HasBlockMatchBlockerAbove(x, y, layer))
            {
                var matchable = m_PieceListsPool.GetItem();
                AddMatchablePiecesBelow(x, y, layer, matchable);
                MatchFreedPieces(matchable);
            }
        }
    }

    /// <summary>Counts collected pieces into their goals.</summary>
    internal void CollectBlocks(List<Piece>? collectedPieces)
    {
        if (collectedPieces == null) return;
        foreach (var piece in collectedPieces) UpdateGoal(piece, false, false);
    }

    /// <summary>Places the booster and the pieces that an update generates.</summary>
    internal void HandleGeneratedPieces(BoardUpdateEvent breakEv)
    {
        if (breakEv.m_GeneratedBooster is { } booster)
        {
            var cell = booster.m_TilePosition;
            m_Board[cell.x, cell.y, booster.GetLayer()] = booster;
            RecalculateMatchesAt(cell.x, cell.y, booster.GetLayer());
            AddIfEndOfGameAndBooster(booster);
        }
        if (breakEv.m_GeneratedPieces is not { } generatedPieces) return;
        // Borrowed only after the early return; the two Announce methods hand them back, even when
        // empty.
        var replaced = m_PieceListsPool.GetItem();
        var modified = m_PieceListsPool.GetItem();
        for (var i = 0; i < generatedPieces.Count; i++)
        {
            var generated = generatedPieces[i];
            var (cell, layer) = (generated.m_TilePosition, generated.GetLayer());
            AddIfEndOfGameAndBooster(generated);
            // Reset even if the piece fuses below and is never placed, so the cell doesn't stay
            // marked as pending.
            m_PendingToGeneratePositions[cell.x, cell.y, layer] = -1;
            var existing = m_Board[cell.x, cell.y, layer];
            if (existing is { m_IsBlocked: false })
            {
                var fuses = existing.m_ExternalID == generated.m_ExternalID &&
                    generated.GetGenerationSpecs().m_FusionHandling == Piece.GenerationSpecs.FUSION_HANDLING.FUSE;
                if (fuses && existing is Block block)
                {
                    // A decrease of -1 adds one hit. With a maximum of 3, a block at 2 grows to 3
                    // and is announced; at 3 it stays as it is, but the generated piece is still
                    // dropped.
                    if (block.m_MaxBreakValue > block.GetBreakValue(0, 0))
                    {
                        block.DecreaseBreakValue(-1, []);
                        modified.Add(block);
                    }
                    // Stepping back keeps the loop from skipping a piece: after removing index 1,
                    // the next round looks at index 1 again, which now holds the former index 2.
                    generatedPieces.RemoveAt(i--);
                    continue;
                }
                if (!fuses)
                {
                    // Lists that still hold the piece can tell that it is gone; EndGameActionTick,
                    // for one, drops a blocked booster instead of firing it.
                    existing.m_IsBlocked = true;
                    replaced.Add(existing);
                }
            }
            PlaceGenerated(generated, existing, breakEv.m_Trigger);
        }
        AnnounceReplaced(replaced);
        AnnounceModified(modified);
        // Fused pieces have been taken out, so this reports only placed ones. The list returns to
        // the pool soon after, so a handler must copy what it wants to keep.
        OnPiecesCreated?.Invoke(generatedPieces, breakEv.m_Trigger == BREAK_TRIGGER.GENERATION_ADDITIVE);
    }

    private void PlaceGenerated(Piece generated, Piece? existing, BREAK_TRIGGER trigger)
    {
        var (cell, layer) = (generated.m_TilePosition, generated.GetLayer());
        if (generated is Block block) AddBlockEvents(block);
        m_Board[cell.x, cell.y, layer] = generated;
        if (existing != null)
        {
            // The new piece takes over position and speed, so a fall in progress continues instead
            // of jumping to the target cell.
            generated.SetPosition(existing.m_Position.x, existing.m_Position.y, m_MovesMade);
            generated.m_CurrentFallSpeed = existing.m_CurrentFallSpeed;
        }
        if (trigger != BREAK_TRIGGER.GENERATION_PREVENTIVE)
        {
            SetAsGoalIfNeeded(generated);
            UpdateGoal(generated, true, false);
        }
        if (!generated.AllowsMatchBelow())
        {
            // The new piece covers these layers, so their cached matches no longer hold. From
            // layer 3, this resets 2 and 1; layer 0 is left out.
            for (var below = layer - 1; below > 0; below--)
            {
                if (m_Board[cell.x, cell.y, below] != null) ResetCacheMatchesAt(cell.x, cell.y, below);
            }
        }
        RecalculateMatchesAt(cell.x, cell.y, layer);
        PopulateCacheMatches(generated);
    }

    /// <summary>Looks for matches among the pieces that are no longer covered.</summary>
    private void MatchFreedPieces(List<Piece> matchable)
    {
        // Two passes, because resetting a later piece could wipe a match just found for an earlier
        // one.
        foreach (var piece in matchable) ResetCacheMatchesAt(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.GetLayer());
        foreach (var piece in matchable) PopulateCacheMatches(piece);
        m_PieceListsPool.ReturnItem(matchable);
    }

    private void AnnounceReplaced(List<Piece> replaced)
    {
        if (replaced.Count > 0)
        {
            foreach (var piece in replaced) UpdateGoal(piece, false, true);
            OnPiecesBrokenNewEvent?.Invoke(replaced, 0, BREAK_TRIGGER.GENERATION_ADDITIVE);
            OnPiecesBrokenNew?.Invoke(replaced, 0, BREAK_TRIGGER.GENERATION_ADDITIVE);
        }
        m_PieceListsPool.ReturnItem(replaced);
    }

    private void AnnounceModified(List<Piece> modified)
    {
        if (modified.Count > 0) OnPieceModified?.Invoke(modified, 1, BREAK_TRIGGER.GENERATION_ADDITIVE);
        m_PieceListsPool.ReturnItem(modified);
    }

    private static void HandleUnblockedPieces(BoardUpdateEvent breakEv)
    {
        // This runs after generation, so a piece still blocked then is overwritten without being
        // announced as replaced.
        if (breakEv.m_UnblockedPieces is not { } unblockedPieces) return;
        foreach (var piece in unblockedPieces) piece.m_IsBlocked = false;
    }

    /// <summary>Hands the lists of an applied update back to the pool.</summary>
    private void DispatchBoardUpdateEvent(BoardUpdateEvent bEvent)
    {
        // No list may sit in two of these fields, or the pool would receive it twice.
        Return(bEvent.m_BrokenPieces);
        Return(bEvent.m_PiecesBrokenByHit);
        Return(bEvent.m_HitBoosters);
        Return(bEvent.m_ModifiedPieces);
        Return(bEvent.m_CollectedPieces);
        Return(bEvent.m_GeneratedPieces);
        Return(bEvent.m_TriggerPieces);
    }

    private void Return(List<Piece>? pieces)
    {
        if (pieces != null) m_PieceListsPool.ReturnItem(pieces);
    }
}
