namespace Starveil.LevelPlay;

/// <summary>What the player does with the board, on its way to the rules.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>Switches two cells if the tutorial, the pieces and the rules allow it.</summary>
    public void Switch(int x0, int y0, int x1, int y1) => throw new NotImplementedException();

    public void Click(int x, int y) => throw new NotImplementedException();

    public void SelectPieceAt(int x, int y) => throw new NotImplementedException();

    public void UnselectPieceAt(int x, int y) => throw new NotImplementedException();

    /// <summary>The piece at the first cell bumps against the second one.</summary>
    public void PerformHitWallAnimation(int x0, int y0, int x1, int y1) => throw new NotImplementedException();

    /// <summary>Lifts the boosters of a level before the fade, or puts them back.</summary>
    /// <param name="level">0 for plain ones, 1 for golden ones, -1 for all.</param>
    public void HighlightBoosters(bool on, int level) => throw new NotImplementedException();

    public void HighlightAllPieces(bool on) => throw new NotImplementedException();

    /// <summary>Shows the new level of a booster that was made golden where it stands.</summary>
    public void RefreshBoosterAt(int x, int y) => throw new NotImplementedException();

    /// <summary>Shows the tutorial what stands at a cell.</summary>
    public void HighlightPiece(int x, int y) => throw new NotImplementedException();
}
