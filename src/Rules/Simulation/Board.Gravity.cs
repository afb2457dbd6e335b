using System.Runtime.InteropServices;

namespace Starveil.Simulation;

/// <content>
/// Falling, diagonal slides and refill. A piece is given its new cell at once and its position follows tick by tick; a cell stays
/// delayed for a few ticks after a piece left or entered it, so the pieces of a column fall one after another.
/// </content>
public sealed partial class Board
{
    private static readonly Vector2Int NoCell = new(-1, -1);

    /// <summary>Advances the fall of every piece, lets resting pieces slide, then fires the matches that have come to rest.</summary>
    internal bool ApplyTickAndMatch()
    {
        var active = false;
        var cells = Flatten(m_Board);
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            // Column by column: in a flat array, the next cell of a layer is as many places away as there are layers.
            for (var cell = layer; cell < cells.Length; cell += m_BoardSizeZ)
            {
                if (cells[cell] is { } piece) active |= ApplyTick(piece, layer);
            }
        }
        // Cells are only reserved while an update is waiting.
        active = active || (m_CurrentBreakEvents.Count > 0 && Flatten(m_PendingToGeneratePositions).ContainsAnyExcept(-1));
        ProcessCacheMatches();
        return active;
    }

    /// <summary>The falling step of one piece; true when it moved or came to rest.</summary>
    private bool ApplyTick(Piece piece, int layer)
    {
        var constants = m_CurrentGameConstants;
        var state = piece.GraviTick(constants.m_PieceFallAccelerationPerTick, constants.m_PieceMaxFallSpeed, m_CurrentTick);
        if (state == Piece.PIECE_STATE.STATIC && piece.m_DiagMove && !piece.IsAnimBlocked())
        {
            piece.SetDiagMove(false);
            if (HandleDiagonalMovement(piece, layer))
            {
                OnPieceDiagMoved?.Invoke();
                return true;
            }
        }
        if (state == Piece.PIECE_STATE.PLACED)
        {
            OnPieceEndFalling?.Invoke(piece);
            PopulateCacheMatches(piece);
        }
        return state is Piece.PIECE_STATE.MOVING or Piece.PIECE_STATE.PLACED;
    }

    /// <summary>
    /// Assigns the pieces above to the empty cells of the refill layers. The lowest cell of a gap gets the piece above it; the next piece follows
    /// when the cell that this one left is no longer delayed. Counts the cells that must be refilled because no piece of the column will reach them.
    /// </summary>
    /// <returns>Whether a piece is falling or a cell is delayed, and whether a column is waiting for a piece that is held in place.</returns>
    internal (bool Fell, bool WaitingPiece) RefreshDestinations()
    {
        Array.Clear(m_AmountAvalialeByColumn);
        Array.Clear(m_AuxBoard2DDiagMove);
        var (fell, waitingPiece) = (false, false);
        var cells = Flatten(m_Board);
        var delayed = Flatten(m_PiecesDelayed);
        var reserved = Flatten(m_PendingToGeneratePositions);
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            if (m_LayerTypes[layer] != LAYER_TYPE.REFILL) continue;
            var cell = layer - m_BoardSizeZ;
            for (var x = 0; x < m_BoardSizeX; x++)
            {
                m_RefreshQueue.Clear();
                for (var y = 0; y < m_BoardSizeY; y++)
                {
                    cell += m_BoardSizeZ;
                    if (m_BlockedPositions[x, y]) continue;
                    if (delayed[cell] >= m_CurrentTick || reserved[cell] != -1)
                    {
                        m_RefreshQueue.Clear();
                        fell = true;
                        continue;
                    }
                    var piece = cells[cell];
                    if (piece == null)
                    {
                        m_RefreshQueue.Enqueue(new Vector2Int(x, y));
                    }
                    else if (piece.m_DiscoBlocked || piece.m_IsBlocked || piece.IsAnimBlocked())
                    {
                        m_RefreshQueue.Clear();
                        waitingPiece = true;
                    }
                    else if (m_RefreshQueue.Count > 0)
                    {
                        if (piece.AppliesGravity())
                        {
                            FallInto(m_RefreshQueue.Peek(), piece, x, y, layer);
                            fell = true;
                        }
                        else
                        {
                            OpenToTheSides(piece, layer);
                        }
                        m_RefreshQueue.Clear();
                    }
                }
                m_AmountAvalialeByColumn[layer, x] = m_RefreshQueue.Count;
            }
        }
        return (fell, waitingPiece);
    }

    private void FallInto(Vector2Int destination, Piece piece, int x, int y, int layer)
    {
        piece.SetTilePosition(destination.x, destination.y, m_CurrentTick, 0, true);
        m_PiecesDelayed[x, y, layer] = m_CurrentTick + m_CurrentGameConstants.m_DelayUntilFall;
        m_Board[destination.x, destination.y, layer] = piece;
        m_Board[x, y, layer] = null;
        RecalculateMatchesAt(x, y, layer);
    }

    /// <summary>The gap under a fixed piece can only be filled from the sides.</summary>
    private void OpenToTheSides(Piece fixedPiece, int layer)
    {
        foreach (var cell in m_RefreshQueue) m_AuxBoard2DDiagMove[cell.x, cell.y, layer] = true;
        foreach (var cell in m_RefreshQueue)
        {
            if (SetSideDiagPiecesDiagonal(cell, fixedPiece.GetLayer())) return;
        }
    }

    /// <summary>Lets the pieces above and beside an empty cell slide; true when there was one.</summary>
    internal bool SetSideDiagPiecesDiagonal(Vector2Int pos, int layer)
    {
        var right = LetSlide(pos.x + 1, pos.y + 1, layer);
        return LetSlide(pos.x - 1, pos.y + 1, layer) || right;
    }

    private bool LetSlide(int x, int y, int layer)
    {
        if (!IsInBoundsAndNotBlocked(x, y) || m_Board[x, y, layer] is not { } piece || !piece.AppliesGravity() || !piece.MovesDiagonally())
        {
            return false;
        }
        piece.SetDiagMove(true);
        return true;
    }

    /// <summary>Moves a resting piece one or more cells diagonally down when it can, to the left before to the right.</summary>
    internal bool HandleDiagonalMovement(Piece piece, int layer)
    {
        if (piece.m_IsBlocked || !piece.AppliesGravity()) return false;
        var cell = piece.m_TilePosition;
        if (cell.y < 1 || (!m_BlockedPositions[cell.x, cell.y - 1] && IsEmptyOrMoving(cell.x, cell.y - 1, layer))) return false;
        var spot = GetFirstAvaliableSpotByDirection(cell, -1, -1, layer);
        if (spot.x == -1) spot = GetFirstAvaliableSpotByDirection(cell, 1, -1, layer);
        if (spot.x == -1) return false;
        m_Board[spot.x, spot.y, layer] = piece;
        m_Board[cell.x, cell.y, layer] = null;
        piece.SetTilePosition(spot.x, spot.y, m_CurrentTick, m_CurrentGameConstants.m_PieceDiagonalStartSpeed, true);
        m_PiecesDelayed[spot.x, spot.y, layer] = m_CurrentTick + m_CurrentGameConstants.m_DelayUntilFall;
        RecalculateMatchesAt(cell.x, cell.y, layer);
        return true;
    }

    /// <summary>
    /// Where a slide in a direction ends: above the first cell where the piece can fall straight on, or at the last cell open to
    /// the sides. (-1, -1) when there is none; a delayed cell on the way cancels the whole slide.
    /// </summary>
    internal Vector2Int GetFirstAvaliableSpotByDirection(Vector2Int position, int x, int y, int layer)
    {
        var result = NoCell;
        for (var step = 1; step < m_BoardSizeY; step++)
        {
            var cell = new Vector2Int(position.x + step * x, position.y + step * y);
            if (!IsInBoundsAndNotBlocked(cell.x, cell.y)) return result;
            if (m_PiecesDelayed[cell.x, cell.y, layer] >= m_CurrentTick) return NoCell;
            if (!m_AuxBoard2DDiagMove[cell.x, cell.y, layer] || m_Board[cell.x, cell.y, layer] != null) return result;
            if (IsInBoundsAndNotBlocked(cell.x, cell.y - 1))
            {
                if (m_AuxBoard2DDiagMove[cell.x, cell.y - 1, layer]) result = cell;
                if (IsEmptyOrMoving(cell.x, cell.y - 1, layer)) return result;
            }
            result = cell;
        }
        return result;
    }

    /// <summary>Spawns at most one new piece per column and layer, in the lowest empty cell of the gap at its top.</summary>
    internal List<Piece>? RefillBoard()
    {
        List<Piece>? created = null;
        for (var layer = 1; layer < m_BoardSizeZ; layer++)
        {
            for (var x = 0; x < m_BoardSizeX; x++)
            {
                var available = m_AmountAvalialeByColumn[layer, x];
                if (available == 0 || m_ColumnLastSpawn[layer, x] > m_CurrentTick) continue;
                // An obstacle in the gap changes the count, but not where the gap is, so go up to the first cell that can hold a piece.
                var y = m_BoardSizeY - available - m_AmountUnavaliableTop[x];
                while (y < m_BoardSizeY && m_BlockedPositions[x, y]) y++;
                if (y == m_BoardSizeY) continue;
                created ??= m_PieceListsPool.GetItem();
                created.Add(CreateNewPieceAt(x, y, (byte)layer));
                m_ColumnLastSpawn[layer, x] = m_CurrentTick + m_CurrentGameConstants.m_SpawnDelay;
            }
        }
        if (created != null) OnPiecesCreated?.Invoke(created, false);
        return created;
    }

    /// <summary>
    /// Returns the cells of an array as a span: by column, then by row, then by layer. Scans of the whole board are several times faster on it.
    /// </summary>
    private static Span<T> Flatten<T>(T[,,] cells) => MemoryMarshal.CreateSpan(ref cells[0, 0, 0], cells.Length);

    private bool IsReserved(int x, int y, int layer) => m_PendingToGeneratePositions[x, y, layer] != -1;

    private bool IsEmptyOrMoving(int x, int y, int layer) => m_Board[x, y, layer] is not { } piece || piece.IsMoving();
}
