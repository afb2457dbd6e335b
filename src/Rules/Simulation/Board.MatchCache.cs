using CachedMatch = (Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC Generic, Starveil.Simulation.Booster.BOOSTER_TYPE Type,
    System.Collections.Generic.List<Starveil.Simulation.Piece>? Pieces, long Tick);

namespace Starveil.Simulation;

/// <content>
/// The matches that came about by themselves wait here until all of their pieces have come to rest. Every cell knows the best match
/// that its piece is part of; the cells of one match share one entry and one list.
/// </content>
public sealed partial class Board
{
    /// <summary>Caches the best match through a resting piece, unless the matches cached there are as strong.</summary>
    internal void PopulateCacheMatches(Piece piece)
    {
        var (match, type) = TryMatchAt(piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer, true, Booster.BOOSTER_TYPE_GENERIC.DISCO);
        if (match.Count < 3)
        {
            m_PieceListsPool.ReturnItem(match);
            return;
        }

        var generic = GetGenericType(type);
        var strongest = Booster.BOOSTER_TYPE_GENERIC.UNDEFINED;
        var displaced = m_PieceListsPool.GetItem();
        var overlaps = false;
        foreach (var matched in match)
        {
            ref var cached = ref CachedMatchOf(matched);
            if (cached.Pieces != null)
            {
                overlaps = true;
                displaced.AddRange(cached.Pieces);
                strongest = cached.Generic > strongest ? cached.Generic : strongest;
            }
        }
        if (overlaps && strongest >= generic)
        {
            m_PieceListsPool.ReturnItem(match);
            m_PieceListsPool.ReturnItem(displaced);
            return;
        }

        RemoveKnown(displaced, match);
        foreach (var old in displaced) ResetCacheMatchesAt(old.m_TilePosition.x, old.m_TilePosition.y, old.m_Layer);
        foreach (var matched in match) CachedMatchOf(matched) = (generic, type, match, m_CurrentTick);
        m_HasCachedMatches = true;
        foreach (var old in displaced) PopulateCacheMatches(old);
        m_PieceListsPool.ReturnItem(displaced);
    }

    /// <summary>Forgets the cached match that holds a cell.</summary>
    internal void ResetCacheMatchesAt(int x, int y, int layer)
    {
        if (m_CacheMatches[x, y, layer].Pieces is not { } match) return;
        foreach (var piece in match) CachedMatchOf(piece) = default;
        m_CacheMatches[x, y, layer] = default;
    }

    /// <summary>Forgets the cached match that holds a cell and looks for new ones among its resting pieces.</summary>
    internal void RecalculateMatchesAt(int x, int y, int layer)
    {
        if (m_CacheMatches[x, y, layer].Pieces is not { } match) return;
        ResetCacheMatchesAt(x, y, layer);
        foreach (var piece in match)
        {
            if (!piece.IsMoving() && !piece.m_IsBlocked && !piece.IsAnimBlocked() && !IsPieceOnItsWayTo(piece)) PopulateCacheMatches(piece);
        }
    }

    /// <summary>
    /// Looks for matches that were missed: a piece can complete a line while it is still waiting in another match of the same strength. Once that
    /// match is gone, nothing moves any more, so nothing else would find the rest of the line.
    /// </summary>
    internal void MatchLeftovers()
    {
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            if (m_LayerTypes[layer] != LAYER_TYPE.REFILL) continue;
            for (var x = 0; x < m_BoardSizeX; x++)
            {
                for (var y = 0; y < m_BoardSizeY; y++)
                {
                    if (m_CacheMatches[x, y, layer].Pieces == null && m_Board[x, y, layer] is { } piece) PopulateCacheMatches(piece);
                }
            }
        }
    }

    /// <summary>Fires the cached matches whose pieces are all at rest.</summary>
    internal void ProcessCacheMatches()
    {
        if (!m_HasCachedMatches) return;
        m_HasCachedMatches = false;
        var cached = Flatten(m_CacheMatches);
        var cells = Flatten(m_Board);
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            if (m_LayerTypes[layer] != LAYER_TYPE.REFILL) continue;
            var cell = layer - m_BoardSizeZ;
            for (var x = 0; x < m_BoardSizeX; x++)
            {
                for (var y = 0; y < m_BoardSizeY; y++)
                {
                    cell += m_BoardSizeZ;
                    if (cached[cell].Pieces is not { } match) continue;
                    m_HasCachedMatches = true;
                    if (match.Count > 0 && cells[cell] is { } piece) ProcessCachedMatch(x, y, layer, piece, match);
                }
            }
        }
    }

    private void ProcessCachedMatch(int x, int y, int layer, Piece cellPiece, List<Piece> match)
    {
        foreach (var piece in match)
        {
            // A piece that the player switched away in the meantime is no longer part of it either.
            if (piece.m_IsBlocked || piece.m_DiscoBlocked || IsPieceOnItsWayTo(piece) || CachedMatchOf(piece).Pieces != match)
            {
                ReplaceStaleMatch(x, y, layer, match);
                return;
            }
            if (piece.IsMoving()) return;
        }
        FireCachedMatch(cellPiece, layer, m_CacheMatches[x, y, layer].Type, match);
    }

    private void ReplaceStaleMatch(int x, int y, int layer, List<Piece> match)
    {
        ResetCacheMatchesAt(x, y, layer);
        foreach (var piece in match)
        {
            if (!piece.m_IsBlocked && !piece.m_DiscoBlocked) PopulateCacheMatches(piece);
        }
    }

    private void FireCachedMatch(Piece cellPiece, int layer, Booster.BOOSTER_TYPE type, List<Piece> match)
    {
        var constants = m_CurrentGameConstants;
        var bornAt = cellPiece;
        Booster? booster = null;
        short neededTicks;
        if (type != Booster.BOOSTER_TYPE.UNDEFINED)
        {
            bornAt = LastMoved(match) ?? cellPiece;
            booster = GetBoosterCopy(type, bornAt.m_TilePosition.x, bornAt.m_TilePosition.y, (byte)layer, trackAsCreated: true, isGolden: false);
            IncrementBoosterCount(type, isPlayerBooster: false);
            neededTicks = constants.m_PieceFusionTime;
            OnBoosterCreated?.Invoke(booster, cellPiece, match, 0, (short)(constants.m_PieceFusionTime - 2), false);
        }
        else
        {
            neededTicks = constants.m_PiecesBreakTime;
            OnMatch?.Invoke(match, 0);
        }

        var update = GenerateBoardUpdateEvent(BREAK_TRIGGER.AUTO_MATCH, match, m_PieceListsPool.GetItem(bornAt), neededTicks, booster);
        if (booster != null) IncreaseActionGold(REWARDED_ACTION.AUTO_BOOSTER, [booster], null, neededTicks);
        else IncreaseActionGold(REWARDED_ACTION.AUTO_MATCH, match, null, neededTicks);
        ResetCacheMatchesAt(cellPiece.m_TilePosition.x, cellPiece.m_TilePosition.y, cellPiece.m_Layer);
        m_CurrentBreakEvents.Add(update);
    }

    /// <summary>The piece that changed its cell last, the first of them on a tie.</summary>
    private static Piece? LastMoved(List<Piece> match)
    {
        Piece? last = null;
        long tick = 0;
        foreach (var piece in match)
        {
            if (piece.m_LastMoveTickTime > tick) (last, tick) = (piece, piece.m_LastMoveTickTime);
        }
        return last;
    }

    private ref CachedMatch CachedMatchOf(Piece piece) => ref m_CacheMatches[piece.m_TilePosition.x, piece.m_TilePosition.y, piece.m_Layer];

    /// <summary>Removes duplicates and the pieces of another list, keeping the order.</summary>
    private void RemoveKnown(List<Piece> pieces, List<Piece> known)
    {
        m_AuxHashSet.Clear();
        foreach (var piece in known) m_AuxHashSet.Add(piece.m_SimulationID);
        pieces.RemoveAll(piece => !m_AuxHashSet.Add(piece.m_SimulationID));
    }
}
