namespace Starveil.Simulation;

/// <content>What the player does: switches and taps.</content>
public sealed partial class Board
{
    /// <summary>Fires the booster on top of a cell; false when refused.</summary>
    public bool Click(int x, int y) => throw new NotImplementedException();

    /// <summary>Switches two neighbouring cells; false when refused or undone.</summary>
    public bool TrySwitch(int x1, int y1, int x2, int y2) => throw new NotImplementedException();

    internal static bool IsPieceInteractable(Piece? piece) => throw new NotImplementedException();

    public bool IsInBounds(int x, int y) => throw new NotImplementedException();

    /// <summary>The highest piece of a cell of the board, never its floor.</summary>
    public Piece? GetTopPieceAt(int x, int y) => throw new NotImplementedException();

    /// <summary>The piece that a switch aimed at a cell moves.</summary>
    public Piece? GetSwitchTopPieceAt(int x, int y) => throw new NotImplementedException();

    /// <summary>Chooses up to an amount of cells of a layer that are empty or hold a free standard piece of another kind.</summary>
    internal List<Vector2Int> GetAvaliableRandomPositionStandardDifferentPiece(int amount, int layer, Piece block,
        HashSet<long>? excludedSimIDs) => throw new NotImplementedException();

    internal long GetNextEffectIDAndAdvance() => ++m_CurrentEffects;
}
