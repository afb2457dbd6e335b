namespace Starveil.LevelVisuals;

/// <summary>Who moves a visual.</summary>
public enum PieceVisualState
{
    /// <summary>It follows its piece.</summary>
    SIMULATING = 0,

    /// <summary>An animation of the board moves the visual.</summary>
    UNDER_ANIMATION_CONTROL = 1,

    /// <summary>The piece has left the board. Its last animation returns the visual to the pool; only a reset ends this state.</summary>
    WAITING_FOR_RELEASE = 2,

    /// <summary>The visual moves by itself, for example in a flight. Other animations leave it alone.</summary>
    PIECE_INTERNAL_CONTROL = 3,
}
