namespace Starveil.LevelVisuals;

/// <summary>Who moves a visual.</summary>
public enum PieceVisualState
{
    /// <summary>It follows its piece.</summary>
    SIMULATING = 0,

    /// <summary>An animation of the board owns its place.</summary>
    UNDER_ANIMATION_CONTROL = 1,

    /// <summary>Its piece has left the board, and whoever plays its end gives it back. Only a reset leads out of this.</summary>
    WAITING_FOR_RELEASE = 2,

    /// <summary>A movement of its own, such as a flight; other animations leave it alone.</summary>
    PIECE_INTERNAL_CONTROL = 3,
}
