namespace Starveil.Simulation;

/// <content>Takes broken pieces out of the grid, and copies and lifts pieces.</content>
public sealed partial class Board
{
    /// <summary>Empties the cell of a broken piece if it is still there; a large or grouped block empties all of its cells.</summary>
    internal void BreakPiece(Piece p, Vector2Int cell, int layer)
    {
        if (p is not Block block)
        {
            if (IsPieceAt(p, cell.x, cell.y, layer))
            {
                ResetCacheMatchesAt(cell.x, cell.y, layer);
                ClearCellOf(p, cell.x, cell.y, layer);
            }
        }
        else if (block.m_IsGrouped)
        {
            foreach (var member in block.m_GroupPositions) ClearCellOf(block, member.m_TilePosition.x, member.m_TilePosition.y, layer);
        }
        else
        {
            for (var i = 0; i < block.CellCount; i++)
            {
                var covered = block.GetCell(i, cell);
                ClearCellOf(block, covered.x, covered.y, layer);
            }
        }
    }

    /// <summary>A copy of a template with an identifier of its own.</summary>
    internal Piece GetPieceCopyWrapper(Piece piece, double posX, double posY, int tileX, int tileY, byte layer, bool trackAsCreated)
    {
        var copy = piece.GetCopy(posX, posY, tileX, tileY, GetNextPieceIDAndAdvance(), m_CurrentTick, layer);
        if (trackAsCreated) OnPieceCreatedTracking?.Invoke(copy);
        return copy;
    }

    internal long GetNextPieceIDAndAdvance() => ++m_CurrentPieces;

    /// <summary>
    /// Lifts a falling piece to the highest free cell that it is still passing. With <paramref name="hold"/> it is held there permanently, which is
    /// only for pieces that are going to break there.
    /// </summary>
    internal bool MoveUpUntilCant(Piece piece, bool hold)
    {
        while (piece.IsMoving() && !piece.m_IsBlocked && piece.AppliesGravity() && !piece.IsAnimBlocked() && !piece.m_DiscoBlocked)
        {
            int x = piece.m_TilePosition.x, above = piece.m_TilePosition.y + 1, layer = piece.m_Layer;
            if (!IsInBoundsAndNotBlocked(x, above) || Math.Floor(piece.m_Position.y) < above || IsReserved(x, above, layer)) return false;
            if (m_Board[x, above, layer] is { } occupant)
            {
                if (!MoveUpUntilCant(occupant, false)) return false;
                continue;
            }

            m_Board[x, above - 1, layer] = null;
            m_Board[x, above, layer] = piece;
            piece.SetTilePosition(x, above);
            MoveUpUntilCant(piece, false);
            if (hold) piece.SetAnimBlockState(piece.m_TilePosition.y);
            return true;
        }
        return false;
    }

    /// <summary>The standard pieces on top of the cells, counted by colour.</summary>
    internal List<int> GetPiecesAmountByColor()
    {
        List<int> counts = [.. new int[(int)Piece.COLOR.COUNT]];
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (GetTopPieceAtIfStandard(x, y) is { } piece) counts[(int)piece.m_Color]++;
            }
        }
        return counts;
    }

    /// <summary>The colour with the highest count, the lower one on a tie; UNDEFINED when there is none.</summary>
    internal static Piece.COLOR GetMostCommonColor(List<int> counts, Piece.COLOR excluded)
    {
        var (mostCommon, highest) = (Piece.COLOR.UNDEFINED, 0);
        for (var color = Piece.COLOR.NONE; (int)color < counts.Count; color++)
        {
            if (color != excluded && counts[(int)color] > highest) (mostCommon, highest) = (color, counts[(int)color]);
        }
        return mostCommon;
    }

    private bool IsPieceAt(Piece piece, int x, int y, int layer) => m_Board[x, y, layer]?.m_SimulationID == piece.m_SimulationID;

    /// <summary>Empties a cell that still holds the piece; for a while nothing falls into it.</summary>
    private void ClearCellOf(Piece piece, int x, int y, int layer)
    {
        if (IsPieceAt(piece, x, y, layer))
        {
            m_Board[x, y, layer] = null;
            m_PiecesDelayed[x, y, layer] = m_CurrentTick + m_CurrentGameConstants.m_DelayUntilFall;
        }
    }
}
