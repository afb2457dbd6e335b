namespace Starveil.Tutorials;

/// <summary>All tutorials of the game.</summary>
public sealed class TutorialData
{
    public List<TutorialConfigMenus> m_MenusTutorials { get; init; } = [];

    /// <summary>By level, ascending.</summary>
    public List<TutorialConfigGameplay> m_GameplayTutorials { get; init; } = [];
}

/// <summary>What a test group sees in place of the tutorials with the same ids and levels.</summary>
public sealed class TutorialDataOverrides
{
    public List<TutorialConfigMenus> m_MenusTutorials { get; init; } = [];

    /// <summary>By level, ascending.</summary>
    public List<TutorialConfigGameplay> m_GameplayTutorials { get; init; } = [];
}

/// <summary>A tutorial of the menus.</summary>
public sealed class TutorialConfigMenus
{
    public enum MenuTutorialId
    {
        NONE, FINISH_JEWEL, CUSTOMIZE_JEWEL, UNLOCK_SECOND_JEWEL, UNLOCK_PREBOOSTERS, UNLOCK_GALLERY, UNLOCK_SOCIAL, UNLOCK_TEAM, FIRST_BONUS_LEVEL,
        PLAY_LEVEL_REWARDS,
    }

    public enum TutorialTrigger
    {
        NEVER, WEALTH, PLAYER_LEVEL, SUPER_DISCO_BALL, LEVEL_STARTED, CUSTOMIZATION_BOUGHT, FIRST_PROGRESSION_REWARD, FIRST_BATTLEPASS_OPENED,
        FIRST_BATTLEPASS_ACCESSIBLE, MARIBELS_HELP_ACTIVE, EDIT_ENTRANCE, PROGRESSION_LIKES_OPEN, LUXURY_CHALLENGE_OPEN, PROFILE_OPEN, TEAM_CHAT_OPEN,
        TASSEL_EVENT_ACTIVE, SOCIAL_OPEN, CRAFT_OPEN_AUTO, CUSTOMIZATION_TUTORIAL_TRIGGER, GALLERY_OPEN, AFTER_CHEST_OPEN, GALLERY_UNLOCKED,
        GALLERY_OPEN_SECOND_TIME, SOCIAL_UNLOCKED, DAILY_TASKS_OPEN, EXCLUSIVE_SECTION_OPEN, MONACO_EVENT_ACTIVE, TEAM_TREASURE_OPEN, TEAM_BATTLE_OPEN,
    }

    public MenuTutorialId m_UniqueId { get; init; }

    public TutorialTrigger m_Trigger { get; init; }

    /// <summary>It never starts.</summary>
    public bool m_Disable { get; init; }
}

/// <summary>A tutorial inside a level.</summary>
public sealed class TutorialConfigGameplay
{
    /// <summary>What the player must have done for a tutorial to start.</summary>
    public enum TutorialCondition { NONE, HAS_FUSED_BOOSTERS }

    public int m_Level { get; init; }

    /// <summary>The level is announced as one that brings something new.</summary>
    public bool m_ShowAsNew { get; init; }
}
