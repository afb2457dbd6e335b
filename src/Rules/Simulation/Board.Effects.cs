namespace Starveil.Simulation;

/// <content>What the effects of boosters do to the board, tick by tick.</content>
public sealed partial class Board
{
    /// <summary>One tick of an effect: what it reaches is hit.</summary>
    internal void HandleEffectTick(EffectBase effect) => throw new NotImplementedException();

    /// <summary>One tick of an effect that hands out pieces to break.</summary>
    internal void HandleBreakingEffectTick(EffectBase effect) => throw new NotImplementedException();

    /// <summary>The standard piece that can be seen from above in a cell, or none.</summary>
    internal Piece? GetTopPieceAtIfStandard(int x, int y) => throw new NotImplementedException();
}
