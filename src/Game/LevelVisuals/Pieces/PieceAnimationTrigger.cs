namespace Starveil.LevelVisuals;

/// <summary>The moments at which a visual can play something.</summary>
public enum PieceAnimationTrigger
{
    ON_CLICK,
    ON_MATCH,
    ON_HIT,
    ON_BREAK,
    ON_CREATED,
    ON_TPOSE,
    ON_FALL,
    ON_USE,
    ON_SUGGEST,
    ON_RESET,
    ON_LOOP,
    ON_BREAK_BY_BOOSTER,
    ON_GOAL_COMPLETED,
    ON_IDLE,
    ON_SPECIAL_CREATION,
    ON_LOCK,
    ON_UNLOCK,
    ON_CHARGED,
    ON_FUSION,
}

/// <summary>How a clip starts while another one plays.</summary>
public enum PieceAnimationMode
{
    /// <summary>Replaces the clips on its layer at once.</summary>
    PLAY,

    /// <summary>Takes over gradually.</summary>
    BLEND,

    /// <summary>Waits until the current clips have ended.</summary>
    ENQUEUE,
}
