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

    /// <summary>Nothing runs but the colour effects of discos.</summary>
    public bool IsBoardStableWithoutDisco() => m_IsStableWithoutDisco;

    /// <summary>Every goal that is shown is completed.</summary>
    public bool GoalsCompleted() => throw new NotImplementedException();

    /// <summary>The first playable row of a column.</summary>
    public int GetBoardMinY(int x) => m_AmountUnavaliableBottom[x];

    /// <summary>One past the last playable row of a column.</summary>
    public int GetBoardMaxY(int x) => m_BoardSizeY - m_AmountUnavaliableTop[x];

    public int CountUnavailableAtLeft(int y) => throw new NotImplementedException();

    /// <summary>The first playable column of a row.</summary>
    public int GetBoardMinX(int y) => CountUnavailableAtLeft(y);

    public List<Goal> GetGoals() => m_Goals;

    /// <summary>The boosters on the board of one level (0 normal, 1 golden), or all of them with -1.</summary>
    public int GetBoostersAmount(int level) => throw new NotImplementedException();

    /// <summary>The cells of a layer that hold a free standard piece of another kind than a block.</summary>
    public int GetAmountPositionStandardDifferentPiece(int layer, Piece block) => throw new NotImplementedException();

    /// <summary>Chooses up to an amount of cells for generated pieces, from the top rows down.</summary>
    internal List<Vector2Int> GetAvaliableRandomTopPositionStandardDifferentPiece(int amount, int layer, Piece block,
        HashSet<long>? excludedIds) => throw new NotImplementedException();

    /// <summary>The first free standard piece of a colour that can be seen from above.</summary>
    internal Piece? GetFirstAvaliablePieceByColor(Piece.COLOR color) => throw new NotImplementedException();
}
