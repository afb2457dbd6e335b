using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Pieces leave the board: they break, match, fly to their goals, and give their gold.</summary>
public sealed partial class SimulatorManager
{
    private void HandlePiecesBroken(List<Piece>? pieces, int ticks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    private void HandleMatch(List<Piece> pieces, int delayTicks) => throw new NotImplementedException();

    private void HandlePieceCollected(List<Piece> pieces, short ticks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    private void ReceiveExtraGold(int coins, List<Piece>? pieces, short delayTicks, Board.REWARDED_ACTION action, Goal? goal) =>
        throw new NotImplementedException();

    private void HandleGoalRecalculated(int goalPieceId, int shortfall) => throw new NotImplementedException();

    /// <summary>Lets the visual of a piece break and leave, now or as soon as it exists.</summary>
    private void BreakPieceVisual(Piece piece, int ticks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    /// <summary>Breaks a visual when the board's moment has come, and gives it back.</summary>
    private IEnumerator PerformOnBreakAnimation(PieceVisuals piece, int extraTicks, Board.BREAK_TRIGGER trigger) => throw new NotImplementedException();

    /// <summary>Sends a visual to its goal as long as that takes it; otherwise does something else with it.</summary>
    /// <param name="pieceCounter">Its place among those that leave one after another.</param>
    private IEnumerator PlayGoToObjectiveAndBreakElse(PieceVisuals piece, IEnumerator orElse, int pieceCounter = 0) => throw new NotImplementedException();

    /// <summary>Flies something to a place in the world.</summary>
    /// <param name="pieceVisual">The visual that flies itself; null for a part of one.</param>
    private IEnumerator PerformGoToObjectiveAnimation(Body flyer, PieceVisuals? pieceVisual, Vector3 position, float downscale, bool destroyOnEnd,
        bool releaseOnEnd, bool directAnim, Action? onCompleteAnim, int pieceCounter = 0) => throw new NotImplementedException();

    /// <summary>Breaks a visual at once and gives it back.</summary>
    private IEnumerator ReleaseWhenDone(PieceVisuals piece) => throw new NotImplementedException();

    /// <summary>The gold that a coin or a rewarded booster carries.</summary>
    private void ReceiveGoldFromPiece(Piece piece) => throw new NotImplementedException();

    /// <summary>Takes a visual off the board and gives it back, unless that has happened already.</summary>
    /// <param name="source">Names who does it.</param>
    private void ReleaseVisual(PieceVisuals visual, string source) => throw new NotImplementedException();
}
