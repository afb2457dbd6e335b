namespace Starveil.Simulation;

/// <content>Read-only questions to the board.</content>
public sealed partial class Board
{
    public Piece? GetPieceAt(int x, int y, int layer) => m_Board[x, y, layer];

    public int GetMaxLayer() => m_BoardSizeZ;

    public LAYER_TYPE GetRefillTypeByLayer(int layer) => m_LayerTypes[layer];

    public bool IsInBounds(float x, float y) => x > -0.5f && y > -0.5f && x < m_BoardSizeX - 0.5f && y < m_BoardSizeY - 0.5f;

    public bool IsInBounds(double x, double y) => x > -0.5 && y > -0.5 && x < m_BoardSizeX - 0.5f && y < m_BoardSizeY - 0.5f;

    public bool IsBoardStable() => m_IsBoardStable;

    /// <summary>Whether nothing is running except the colour effects of discos.</summary>
    public bool IsBoardStableWithoutDisco() => m_IsStableWithoutDisco;

    /// <summary>A booster or a power-up is at work.</summary>
    public bool HasEffects() => m_EffectEvents.Count > 0;

    /// <summary>Every goal that is shown is completed.</summary>
    public bool GoalsCompleted()
    {
        foreach (var goal in m_Goals)
        {
            if (goal.m_Visible && !goal.IsCompleted()) return false;
        }
        return true;
    }

    /// <summary>The first playable row of a column.</summary>
    public int GetBoardMinY(int x) => m_AmountUnavaliableBottom[x];

    /// <summary>One past the last playable row of a column.</summary>
    public int GetBoardMaxY(int x) => m_BoardSizeY - m_AmountUnavaliableTop[x];

    public int CountUnavailableAtLeft(int y)
    {
        var count = 0;
        while (count < m_BoardSizeX && m_BlockedPositions[count, y]) count++;
        return count;
    }

    /// <summary>The first playable column of a row.</summary>
    public int GetBoardMinX(int y) => CountUnavailableAtLeft(y);

    public List<Goal> GetGoals() => m_Goals;

    /// <summary>The boosters on the board of one level (0 normal, 1 golden), or all of them with -1.</summary>
    public int GetBoostersAmount(int level)
    {
        var amount = 0;
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                for (var layer = 1; layer < m_BoardSizeZ; layer++)
                {
                    if (m_Board[x, y, layer] is Booster booster && (level == -1 || booster.m_BoosterLevel == level)) amount++;
                }
            }
        }
        return amount;
    }

    /// <summary>The cells of a layer where a free standard piece of another kind than a block stands.</summary>
    public int GetAmountPositionStandardDifferentPiece(int layer, Piece block)
    {
        var amount = 0;
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (!m_BlockedPositions[x, y] && !IsReserved(x, y, layer) && m_Board[x, y, layer] is { } piece && IsStandard(piece) &&
                    piece.m_ExternalID != block.m_ExternalID && !piece.IsAnimBlocked() && !piece.m_DiscoBlocked)
                {
                    amount++;
                }
            }
        }
        return amount;
    }

    /// <summary>
    /// Chooses cells for generated pieces, up to a maximum number, from the top row down. Empty cells come before those with a standard piece of
    /// another kind. The choice is random only in the last row that is needed.
    /// </summary>
    internal List<Vector2Int> GetAvaliableRandomTopPositionStandardDifferentPiece(int amount, int layer, Piece block,
        HashSet<long>? excludedIds)
    {
        var result = new List<Vector2Int>(amount);
        var free = new List<Vector2Int>();
        var taken = new List<Vector2Int>();
        var remaining = amount;
        for (var y = m_BoardSizeY - 1; y >= 0; y--)
        {
            for (var x = 0; x < m_BoardSizeX; x++)
            {
                if (m_BlockedPositions[x, y] || IsReserved(x, y, layer)) continue;
                if (m_Board[x, y, layer] is not { } piece)
                {
                    free.Add(new Vector2Int(x, y));
                }
                else if (!piece.IsAnimBlocked() && IsStandard(piece) && piece.m_ExternalID != block.m_ExternalID &&
                    m_CacheMatches[x, y, layer].Type == Booster.BOOSTER_TYPE.UNDEFINED && excludedIds?.Contains(piece.m_SimulationID) != true)
                {
                    taken.Add(piece.m_TilePosition);
                }
            }
            if (free.Count + taken.Count >= remaining) break;
            remaining -= free.Count + taken.Count;
            result.AddRange(free);
            result.AddRange(taken);
            free.Clear();
            taken.Clear();
        }
        if (remaining < free.Count)
        {
            DrawCells(free, remaining, result);
        }
        else
        {
            result.AddRange(free);
            DrawCells(taken, remaining - free.Count, result);
        }
        return result;
    }

    private void DrawCells(List<Vector2Int> cells, int amount, List<Vector2Int> result)
    {
        for (; amount > 0 && cells.Count > 0; amount--)
        {
            var index = m_Random.Next(0, cells.Count);
            result.Add(cells[index]);
            cells.RemoveAt(index);
        }
    }

    /// <summary>The first free standard piece of a colour that can be seen from above.</summary>
    internal Piece? GetFirstAvaliablePieceByColor(Piece.COLOR color)
    {
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (GetTopPieceAtIfStandard(x, y) is { m_DiscoBlocked: false, m_IsBlocked: false } piece && piece.m_Color == color &&
                    !piece.IsAnimBlocked() && Math.Ceiling(piece.m_Position.y) < m_BoardSizeY && !IsReserved(x, y, piece.m_Layer))
                {
                    return piece;
                }
            }
        }
        return null;
    }

    /// <summary>Writes one cell of the matrix that the choice of colours reads.</summary>
    private void RefreshNewPieceMatAt(int x, int y, Piece? piece, int[] colorNumbers)
    {
        m_AuxPieceSpawnMat[x, y] = piece switch
        {
            null => m_BlockedPositions[x, y] ? -1 : 0,
            not Block => -1,
            _ when !IsStandard(piece) => 0,
            { m_IsBlocked: true } or { m_DiscoBlocked: true } => -1,
            _ => Math.Max(1, colorNumbers[(int)piece.GetColor()]),
        };
    }

    private static bool IsStandard(Piece piece) => piece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD };
}
