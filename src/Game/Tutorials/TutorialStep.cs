namespace Starveil.Tutorials;

/// <summary>One thing that a tutorial shows and waits for.</summary>
public abstract class TutorialStep
{
    /// <summary>A character in one of its poses.</summary>
    public enum DialogueImage
    {
        NONE, ONDINE, MARIBEL, CORVIN, ONDINE_WOW, ONDINE_WOW_LOOK_UP, ONDINE_THINKING, TASSEL, MARIBEL_HEIST, ONDINE_HAIR, CORVIN_PLOTTING, ONDINE_UPSET,
        CORVIN_SURPRISED,
    }

    /// <summary>Where somebody speaks.</summary>
    public enum TextConfiguration { HIDE, TOP, CENTER }

    /// <summary>What is lifted from the dimmed screen.</summary>
    public enum HighlightedElement { NONE = 0, GAMEPLAY_GOAL = 10, BOOSTER_UPGRADE_VISOR = 20 }

    public TextConfiguration m_TextConfiguration { get; init; } = TextConfiguration.TOP;

    /// <summary>The id of what is said.</summary>
    public string m_TextTID { get; init; } = "";

    public DialogueImage m_DialogueImage { get; init; } = DialogueImage.ONDINE;
    public HighlightedElement m_HighlightedElement { get; init; }
}

/// <summary>A step of a lesson on the board. One that forces nothing goes on with any touch.</summary>
public sealed class GameplayTutorialStep : TutorialStep
{
    public enum PieceAppearanceTrigger { FALSE, PIECE_ID, GOLDEN_BOOSTER }

    /// <summary>The player must switch the first forced cell with the second.</summary>
    public bool m_ForceSwitch { get; init; }

    /// <summary>The player must tap the first forced cell.</summary>
    public bool m_ForceClickCell { get; init; }

    /// <summary>The player must use this power-up on the forced cells.</summary>
    public PowerUp.POWERUP_TYPE m_ForcedPowerUp { get; init; }

    public IReadOnlyList<Vector2Int> m_ForcedCells { get; init; } = [];

    /// <summary>The step waits until there is such a piece.</summary>
    public PieceAppearanceTrigger m_ShowWhenPieceAppears { get; init; }

    /// <summary>The pieces that <see cref="PieceAppearanceTrigger.PIECE_ID"/> means.</summary>
    public IReadOnlyList<int> m_PieceId { get; init; } = [];

    public bool m_ForcePowerUpUse => m_ForcedPowerUp != PowerUp.POWERUP_TYPE.UNDEFINED;

    /// <summary>Only what the step shows gets through.</summary>
    public bool IsForced => m_ForceSwitch || m_ForceClickCell || m_ForcePowerUpUse;

    /// <summary>It waits for pieces like this one.</summary>
    public bool IsAbout(Piece piece) => m_ShowWhenPieceAppears switch
    {
        PieceAppearanceTrigger.PIECE_ID => m_PieceId.Contains(piece.m_ExternalID),
        PieceAppearanceTrigger.GOLDEN_BOOSTER => piece is Booster { m_BoosterLevel: > 0 },
        _ => false,
    };
}
