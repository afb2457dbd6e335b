namespace Starveil.Tutorials;

/// <summary>One thing that a tutorial shows and waits for.</summary>
public abstract class TutorialStep
{
    /// <summary>A character in one of their poses.</summary>
    public enum DialogueImage
    {
        NONE, ONDINE, MARIBEL, CORVIN, ONDINE_WOW, ONDINE_WOW_LOOK_UP, ONDINE_THINKING, TASSEL, MARIBEL_HEIST, ONDINE_HAIR,
        CORVIN_PLOTTING, ONDINE_UPSET, CORVIN_SURPRISED,
    }

    /// <summary>Where the text is: BOTTOM is above the large buttons of the home screen, BOTTOM_2 at the lower edge of the screen.</summary>
    public enum TextConfiguration { HIDE, TOP, CENTER, BOTTOM, BOTTOM_2 }

    /// <summary>The background of a step in the menus. All except NONE block everything that is not lifted.</summary>
    public enum BackgroundConfiguration { NONE = 0, DARK = 1, INPUT_BLOCK = 2, WHITE = 5 }

    /// <summary>What ends a step in the menus.</summary>
    public enum AdvanceRequirement
    {
        CLICK_ANYWHERE, TIMER,

        /// <summary>The player taps what is lifted.</summary>
        PLAYER_ACTION,

        WATCH_VIDEO, WATCH_JEWEL_ANIM, WATCH_GALLERY_CUTSCENE, CLOSE_JEWEL_COMPLETED_POPUP, VIEWER_IS_OPEN, FRIENDS_AUTOSCROLL, ROTATE_JEWEL,
        BATTLEPASS_AUTOSCROLL_TO_PREMIUM, BATTLEPASS_AUTOSCROLL_TO_FREE, STOP_ROTATING_JEWEL, SELECT_PREDEFINED_GALLERY, TEAM_IS_OPEN, GIVE_LIKE,
    }

    /// <summary>The side of its target on which an arrow is.</summary>
    public enum ArrowDirection { HIDE, TOP, BOTTOM, LEFT, RIGHT }

    /// <summary>The element that is lifted above the dimmed screen. Its <see cref="TutorialHighlightHandler"/> has the same key.</summary>
    public enum HighlightedElement
    {
        NONE = 0, TEAMS_BUTTON = 1, PRE_BOOSTERS = 3, BP_BUTTON = 4, BP_FIRST_REWARD_FREE = 5, BP_HIGHLIGHTED_PREMIUM_REWARD = 6, BP_PROGRESS_BAR = 7,
        CRAFT_BUTTON = 8, STEP_BUTTON = 9, GAMEPLAY_GOAL = 10, FRIENDS_BUTTON = 11, FRIEND_ENTRY = 12, LIKE_JEWEL_BUTTON = 13, COLLECTION_BUTTON = 14,
        FIRST_JEWEL_COLLECTION = 15, NEXT_JEWEL_BUTTON = 17, WEALTH = 18, BOOSTER_UPGRADE_VISOR = 20, VIEWER_JEWEL_VALUE = 21,
        JEWEL_DRAG_SURFACE = 24, DIAMOND_VISOR = 25, PROGRESSION_SLOT = 26, MARIBEL_PLAY_LEVEL_DATA = 28, PLAY_LEVEL_BUTTON = 29,
        CUSTOMIZATION_BUBBLE = 31, CUSTOMIZATION_CHOICE = 33, CUSTOMIZATION_ACCEPT = 34, PROFILE_EDIT_BUTTON = 36,
        GALLERY_SECTION_FEATURED = 38, COLLECTION_SLOT = 39, PROGRESSION_PLAYER_SLIDER = 40, PROGRESSION_CORVIN_SLIDER = 41, TEAM_REQUESTS = 42,
        TASSEL_EVENT_BUTTON = 44, GALLERY_SECTION_FEATURED_FIRST_SLOT = 45, CHOOSE_JEWEL_FIRST_SLOT = 46, GALLERY_BUTTON = 47,
        SETS_MARKETPLACE_SECTION = 49, MONACO_EVENT_BUTTON = 51, PLAY_LEVEL_REWARDS = 52, TEAM_TREASURE_PROGRESSION = 53, TEAM_BATTLE_PROGRESSION = 54,
    }

    public TextConfiguration m_TextConfiguration { get; init; } = TextConfiguration.TOP;

    /// <summary>The id of the text.</summary>
    public string m_TextTID { get; init; } = "";

    public DialogueImage m_DialogueImage { get; init; } = DialogueImage.ONDINE;
    public HighlightedElement m_HighlightedElement { get; init; }
}

/// <summary>A step of a lesson in the menus.</summary>
public sealed class MenuTutorialStep : TutorialStep
{
    public BackgroundConfiguration m_BackgroundConfiguration { get; init; }
    public AdvanceRequirement m_AdvanceRequirement { get; init; }

    /// <summary>Whether the hand points at the lifted element.</summary>
    public bool m_ShowHand { get; init; }

    /// <summary>Whether the background fades in slowly, for steps in a popup that has only just opened.</summary>
    public bool m_WaitBriefly { get; init; }

    /// <summary>Whether the background also waits before it fades in. Only applies with <see cref="m_WaitBriefly"/>.</summary>
    public bool m_LongWait { get; init; }

    /// <summary>What <see cref="TutorialStep.AdvanceRequirement.WATCH_VIDEO"/> shows.</summary>
    public VideoClip? m_Video { get; init; }

    /// <summary>The seconds of <see cref="TutorialStep.AdvanceRequirement.TIMER"/>.</summary>
    public float m_Timer { get; init; }
}

/// <summary>A step of a lesson in a level. If it forces nothing, any touch continues.</summary>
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

    /// <summary>The kind of piece for which the step waits.</summary>
    public PieceAppearanceTrigger m_ShowWhenPieceAppears { get; init; }

    /// <summary>The pieces that <see cref="PieceAppearanceTrigger.PIECE_ID"/> means.</summary>
    public IReadOnlyList<int> m_PieceId { get; init; } = [];

    public bool m_ForcePowerUpUse => m_ForcedPowerUp != PowerUp.POWERUP_TYPE.UNDEFINED;

    /// <summary>Whether the player can only do what the step shows.</summary>
    public bool IsForced => m_ForceSwitch || m_ForceClickCell || m_ForcePowerUpUse;

    /// <summary>Whether the step waits for pieces like this one.</summary>
    public bool IsAbout(Piece piece) => m_ShowWhenPieceAppears switch
    {
        PieceAppearanceTrigger.PIECE_ID => m_PieceId.Contains(piece.m_ExternalID),
        PieceAppearanceTrigger.GOLDEN_BOOSTER => piece is Booster { m_BoosterLevel: > 0 },
        _ => false,
    };
}
