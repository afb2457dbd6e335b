using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>The short motions of pieces, made from the <see cref="VisualizationConstants"/>. The caller plays them.</summary>
public static class PieceTweens
{
    /// <summary>Set by the board view with every level.</summary>
    public static VisualizationConstants Constants { get; set; } = new();

    /// <summary>One piece of a switch, or a booster that comes to another one. It takes half as long again as the way itself.</summary>
    /// <param name="offset">Cells to go; z comes towards the player.</param>
    /// <param name="inFront">Passes before the other piece and grows, instead of behind it.</param>
    public static Sequence SwitchMoveTween(PieceVisuals visual, Vector3 offset, float duration, bool inFront) => throw new NotImplementedException();

    /// <summary>One piece of a refused switch: there and back.</summary>
    public static Sequence CantSwitchTween(PieceVisuals visual, Vector2Int offset, float duration, bool inFront, bool playVibration) =>
        throw new NotImplementedException();

    /// <summary>A piece is pushed against something that does not give way.</summary>
    public static Sequence HitWallTween(PieceVisuals visual, Vector2Int direction) => throw new NotImplementedException();

    /// <summary>A matched piece goes to the cell of the booster that comes of it.</summary>
    public static Tween BoosterCreationMoveTween(PieceVisuals visual, Vector2Int cell, float duration) => throw new NotImplementedException();

    public static Tween ShuffleMoveTween(PieceVisuals visual, Vector2Int cell) => throw new NotImplementedException();

    /// <summary>A collected piece or a coin flies to its panel.</summary>
    /// <param name="destination">In the world.</param>
    /// <param name="downscale">0 for the whole time of a flight, 1 for half of it.</param>
    /// <param name="directAnim">Without rising first.</param>
    /// <param name="pieceCounter">Its place among those that leave one after another.</param>
    public static Sequence GoToObjectiveTween(Body transform, Vector3 destination, float downscale, bool directAnim, int pieceCounter) =>
        throw new NotImplementedException();

    public static Sequence CollectSquashTween(Body transform, float duration) => throw new NotImplementedException();
}
