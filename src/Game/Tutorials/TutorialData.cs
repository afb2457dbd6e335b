using Starveil.Social;
using static Starveil.Tutorials.TutorialStep;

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
        GALLERY_OPEN_SECOND_TIME, SOCIAL_UNLOCKED, DAILY_TASKS_OPEN, EXCLUSIVE_SECTION_OPEN, MONACO_EVENT_ACTIVE, TEAM_TREASURE_OPEN,
        TEAM_BATTLE_OPEN,
    }

    public MenuTutorialId m_UniqueId { get; init; }

    public TutorialTrigger m_Trigger { get; init; }

    /// <summary>The value for the trigger, such as a level.</summary>
    public int m_TriggerValue { get; init; }

    /// <summary>
    /// Lets a tutorial for a single level start at later levels, too, while this is true. A player who was offline at that level has not seen it yet.
    /// </summary>
    public Predicate<PlayerData>? m_IsStillNews { get; init; }

    /// <summary>Whether the tutorial never starts.</summary>
    public bool m_Disable { get; init; }

    /// <summary>Whether the tutorial only counts as done when it has reached <see cref="m_StepToSave"/>, not as soon as it starts.</summary>
    public bool m_SaveAfterStep { get; init; }

    /// <summary>The number of steps after which the tutorial counts as done.</summary>
    public int m_StepToSave { get; init; } = -1;

    public bool m_RequiresOnline { get; init; }

    /// <summary>The index of the first step if the tutorial was interrupted and is repeated at home.</summary>
    public int m_FirstStepAtHome { get; init; }

    public IReadOnlyList<MenuTutorialStep> m_Steps { get; init; } = [];

    /// <summary>Whether the tutorial should start by itself at home. Other triggers are checked by the screens that they belong to.</summary>
    public bool IsTriggered(PlayerData player) => !m_Disable && !(m_RequiresOnline && !PersistentManagers.Instance.IsOnline()) && m_Trigger switch
    {
        TutorialTrigger.WEALTH => player.GetTotalWealth() >= m_TriggerValue,
        TutorialTrigger.PLAYER_LEVEL => player.m_Level == m_TriggerValue || player.m_Level > m_TriggerValue && m_IsStillNews?.Invoke(player) == true,
        TutorialTrigger.SUPER_DISCO_BALL => player.CanAccessSuperLightBall(),
        // She shows her presents in the popup of the next level, which players don't see after the last one.
        TutorialTrigger.MARIBELS_HELP_ACTIVE => GameUtils.GameLogic.GetStreakLevel().level >= 1 && !GameUtils.GameLogic.GetNextLevels().inEndlessLoop
            && GameUtils.DataManager.GetLevelDataPack(player.m_Level) >= 0,
        TutorialTrigger.GALLERY_UNLOCKED => player.m_Level >= Global.GALLERY_UNLOCK_LEVEL && player.HasOpenGallery()
            && !GameUtils.HasPendingMenusTutorial(TutorialTrigger.GALLERY_OPEN),
        TutorialTrigger.SOCIAL_UNLOCKED => player.m_Level >= Global.FRIENDS_UNLOCK_LEVEL && GameUtils.IsBuiltInFriend(MadeUpFriends.CORVIN),
        TutorialTrigger.FIRST_BATTLEPASS_ACCESSIBLE => player.m_Level >= Global.BATTLEPASS_UNLOCK_LEVEL && Exists(HighlightedElement.BP_BUTTON),
        // The player has closed the game before the end of this lesson, which is about the first jewel.
        TutorialTrigger.AFTER_CHEST_OPEN => player.GetFinishedJewels(forceOneJewel: false, addCollectibles: false) is [{ defId: 0 }],
        TutorialTrigger.TASSEL_EVENT_ACTIVE => Exists(HighlightedElement.TASSEL_EVENT_BUTTON),
        TutorialTrigger.MONACO_EVENT_ACTIVE => Exists(HighlightedElement.MONACO_EVENT_BUTTON),
        _ => false,
    } && IsPossible();

    /// <summary>Whether everything is on the screen that the player needs until the first tap, which may lead them elsewhere.</summary>
    private bool IsPossible()
    {
        foreach (var step in m_Steps)
        {
            if (step.m_HighlightedElement != HighlightedElement.NONE && !Exists(step.m_HighlightedElement)) return false;
            if (step.m_AdvanceRequirement == AdvanceRequirement.PLAYER_ACTION) return true;
        }
        return true;
    }

    private static bool Exists(HighlightedElement element) => PersistentManagers.Instance.m_TutorialManager.ExistsHighlightElement(element);
}

/// <summary>A tutorial inside a level.</summary>
public sealed class TutorialConfigGameplay
{
    /// <summary>What the player must have done for a tutorial to start.</summary>
    public enum TutorialCondition { NONE, HAS_FUSED_BOOSTERS }

    public int m_Level { get; init; }
    public TutorialCondition m_Condition { get; init; }

    /// <summary>Whether the condition must be met, or must not.</summary>
    public bool m_ConditionValue { get; init; } = true;

    /// <summary>Whether the level is announced as one that brings something new.</summary>
    public bool m_ShowAsNew { get; init; }

    public IReadOnlyList<GameplayTutorialStep> m_Steps { get; init; } = [];
}
