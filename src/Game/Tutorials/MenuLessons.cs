using static Starveil.Tutorials.TutorialConfigMenus;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// The lessons of the menus. The index of a lesson in the list is the number of its flag in the player's document and part of its texts' ids, so new
/// lessons may only be added at the end. In the first hour, players see 9, 10, 0, 1, 13, 2, 8, 3, 4, 14 and 5.
///
/// A remark counts as done when it begins. Longer lessons count as done when the player has done what they ask for, so that they are repeated if the
/// game is closed in the middle.
/// </summary>
public static class MenuLessons
{
    // A little more than the finished first jewel is worth, but less than it is worth with its first new look.
    private const int WealthOfFirstJewel = 1020;

    public static List<TutorialConfigMenus> All { get; } =
    [
        // 0: the first jewel
        new()
        {
            m_UniqueId = MenuTutorialId.FINISH_JEWEL,
            m_Trigger = TutorialTrigger.AFTER_CHEST_OPEN,
            m_FirstStepAtHome = 1,
            m_SaveAfterStep = true,
            m_StepToSave = 4,
            m_Steps =
            [
                Watch(AdvanceRequirement.CLOSE_JEWEL_COMPLETED_POPUP),
                Say("0_1", DialogueImage.ONDINE_WOW),
                Lead(HighlightedElement.COLLECTION_BUTTON, "0_2"),
                Lead(HighlightedElement.FIRST_JEWEL_COLLECTION),
            ],
        },
        // 1: new looks
        new()
        {
            m_UniqueId = MenuTutorialId.CUSTOMIZE_JEWEL,
            m_Trigger = TutorialTrigger.CUSTOMIZATION_TUTORIAL_TRIGGER,
            m_SaveAfterStep = true,
            m_StepToSave = 4,
            m_Steps =
            [
                Say("1_0", place: TextConfiguration.TOP, ground: BackgroundConfiguration.INPUT_BLOCK),
                Lead(HighlightedElement.CUSTOMIZATION_BUBBLE, "1_2", DialogueImage.ONDINE_THINKING,
                    TextConfiguration.TOP, BackgroundConfiguration.INPUT_BLOCK),
                Lead(HighlightedElement.CUSTOMIZATION_CHOICE, ground: BackgroundConfiguration.INPUT_BLOCK),
                Lead(HighlightedElement.CUSTOMIZATION_ACCEPT, "1_4", DialogueImage.ONDINE_HAIR,
                    TextConfiguration.TOP, BackgroundConfiguration.INPUT_BLOCK),
            ],
        },
        // 2: the next jewel
        new()
        {
            m_UniqueId = MenuTutorialId.UNLOCK_SECOND_JEWEL,
            m_Trigger = TutorialTrigger.WEALTH,
            m_TriggerValue = WealthOfFirstJewel,
            m_SaveAfterStep = true,
            m_StepToSave = 1,
            m_Steps = [Lead(HighlightedElement.NEXT_JEWEL_BUTTON, "2_0")],
        },
        // 3: boosters before a level
        new()
        {
            m_UniqueId = MenuTutorialId.UNLOCK_PREBOOSTERS,
            m_Trigger = TutorialTrigger.LEVEL_STARTED,
            m_TriggerValue = Global.PREBOOSTER_UNLOCK_LEVEL,
            m_Steps = [SayInLevelPopup("3_0", DialogueImage.ONDINE, HighlightedElement.PRE_BOOSTERS)],
        },
        // 4: the gallery
        new()
        {
            m_UniqueId = MenuTutorialId.UNLOCK_GALLERY,
            m_Trigger = TutorialTrigger.PLAYER_LEVEL,
            m_TriggerValue = Global.GALLERY_UNLOCK_LEVEL,
            m_IsStillNews = _ => GameUtils.HasPendingMenusTutorial(TutorialTrigger.GALLERY_OPEN),
            m_RequiresOnline = true,
            m_SaveAfterStep = true,
            m_StepToSave = 2,
            m_Steps = [Say("4_0", DialogueImage.ONDINE_WOW), Lead(HighlightedElement.GALLERY_BUTTON)],
        },
        // 5: friends
        new()
        {
            m_UniqueId = MenuTutorialId.UNLOCK_SOCIAL,
            m_Trigger = TutorialTrigger.SOCIAL_UNLOCKED,
            m_RequiresOnline = true,
            m_SaveAfterStep = true,
            m_StepToSave = 7,
            m_Steps =
            [
                Say("5_0", DialogueImage.CORVIN),
                Lead(HighlightedElement.FRIENDS_BUTTON),
                Watch(AdvanceRequirement.FRIENDS_AUTOSCROLL),
                Lead(HighlightedElement.FRIEND_ENTRY, "5_3", DialogueImage.CORVIN_PLOTTING, TextConfiguration.TOP),
                Watch(AdvanceRequirement.WATCH_GALLERY_CUTSCENE),
                Lead(HighlightedElement.LIKE_JEWEL_BUTTON, "5_5", DialogueImage.CORVIN, ground: BackgroundConfiguration.INPUT_BLOCK),
                Watch(AdvanceRequirement.GIVE_LIKE),
                Say("5_7", DialogueImage.CORVIN_SURPRISED, ground: BackgroundConfiguration.INPUT_BLOCK),
            ],
        },
        // 6: teams
        new()
        {
            m_UniqueId = MenuTutorialId.UNLOCK_TEAM,
            m_Trigger = TutorialTrigger.PLAYER_LEVEL,
            m_TriggerValue = Global.TEAM_UNLOCK_LEVEL,
            m_IsStillNews = player => string.IsNullOrEmpty(player.m_CurrentTeamId),
            m_RequiresOnline = true,
            m_SaveAfterStep = true,
            m_StepToSave = 3,
            m_Steps = [Lead(HighlightedElement.TEAMS_BUTTON, "6_0"), Watch(AdvanceRequirement.TEAM_IS_OPEN), Say("6_2")],
        },
        // 7: bonus levels
        new()
        {
            m_UniqueId = MenuTutorialId.FIRST_BONUS_LEVEL,
            m_Trigger = TutorialTrigger.LEVEL_STARTED,
            m_TriggerValue = 25,
            m_Steps = [SayInLevelPopup("7_0", DialogueImage.TASSEL)],
        },
        // 8: what levels bring
        new()
        {
            m_UniqueId = MenuTutorialId.PLAY_LEVEL_REWARDS,
            m_Trigger = TutorialTrigger.LEVEL_STARTED,
            m_TriggerValue = Global.UNLOCK_LEVEL_REWARDS,
            m_Steps = [SayInLevelPopup("8_0", DialogueImage.ONDINE, HighlightedElement.PLAY_LEVEL_REWARDS)],
        },
        // 9: the first diamond. Counts as done once the diamond is spent, because the player cannot be asked to spend it twice.
        new()
        {
            m_Trigger = TutorialTrigger.PLAYER_LEVEL,
            m_TriggerValue = 2,
            m_SaveAfterStep = true,
            m_StepToSave = 3,
            m_Steps =
            [
                Say("9_0", element: HighlightedElement.DIAMOND_VISOR),
                Lead(HighlightedElement.CRAFT_BUTTON, "9_1"),
                Lead(HighlightedElement.STEP_BUTTON, ground: BackgroundConfiguration.INPUT_BLOCK),
                Watch(AdvanceRequirement.WATCH_JEWEL_ANIM),
                Lead(HighlightedElement.PLAY_LEVEL_BUTTON, "9_4", DialogueImage.ONDINE_WOW),
            ],
        },
        // 10: the bench that opens by itself
        new()
        {
            m_Trigger = TutorialTrigger.CRAFT_OPEN_AUTO,
            m_Steps = [Lead(HighlightedElement.STEP_BUTTON, "10_0", ground: BackgroundConfiguration.INPUT_BLOCK)],
        },
        // 11: the season
        new()
        {
            m_Trigger = TutorialTrigger.FIRST_BATTLEPASS_ACCESSIBLE,
            m_SaveAfterStep = true,
            m_StepToSave = 1,
            m_Steps = [Lead(HighlightedElement.BP_BUTTON, "11_0", DialogueImage.ONDINE_WOW)],
        },
        // 12: its pass. The popup that starts this lesson does not mark it as done, so the lesson does.
        new()
        {
            m_Trigger = TutorialTrigger.FIRST_BATTLEPASS_OPENED,
            m_SaveAfterStep = true,
            m_StepToSave = 5,
            m_Steps =
            [
                Say("12_0", element: HighlightedElement.BP_PROGRESS_BAR),
                Watch(AdvanceRequirement.BATTLEPASS_AUTOSCROLL_TO_PREMIUM),
                Say("12_2", DialogueImage.ONDINE_HAIR, HighlightedElement.BP_HIGHLIGHTED_PREMIUM_REWARD, TextConfiguration.TOP),
                Watch(AdvanceRequirement.BATTLEPASS_AUTOSCROLL_TO_FREE),
                Lead(HighlightedElement.BP_FIRST_REWARD_FREE, "12_4"),
            ],
        },
        // 13: what looks are worth
        new()
        {
            m_Trigger = TutorialTrigger.CUSTOMIZATION_BOUGHT,
            m_Steps = [Say("13_0", DialogueImage.ONDINE_WOW, HighlightedElement.VIEWER_JEWEL_VALUE, ground: BackgroundConfiguration.INPUT_BLOCK)],
        },
        // 14: the first visit to the player's own gallery
        new()
        {
            m_Trigger = TutorialTrigger.GALLERY_OPEN,
            m_SaveAfterStep = true,
            m_StepToSave = 4,
            m_Steps =
            [
                new()
                {
                    m_TextTID = Id("14_0"),
                    m_TextConfiguration = TextConfiguration.BOTTOM_2,
                    m_AdvanceRequirement = AdvanceRequirement.SELECT_PREDEFINED_GALLERY,
                },
                Watch(AdvanceRequirement.WATCH_GALLERY_CUTSCENE),
                Lead(HighlightedElement.GALLERY_SECTION_FEATURED_FIRST_SLOT, "14_2", place: TextConfiguration.CENTER),
                Lead(HighlightedElement.CHOOSE_JEWEL_FIRST_SLOT),
                Say("14_4", DialogueImage.ONDINE_WOW),
            ],
        },
        // 15: painted entrances
        new() { m_Trigger = TutorialTrigger.EDIT_ENTRANCE, m_Steps = [Say("15_0", DialogueImage.MARIBEL, place: TextConfiguration.BOTTOM_2)] },
        // 16: the order of jewels
        new()
        {
            m_Trigger = TutorialTrigger.GALLERY_OPEN_SECOND_TIME,
            m_Steps = [Say("16_0", element: HighlightedElement.GALLERY_SECTION_FEATURED, place: TextConfiguration.CENTER)],
        },
        // 17: presents for winning several times in a row
        new()
        {
            m_Trigger = TutorialTrigger.MARIBELS_HELP_ACTIVE,
            m_SaveAfterStep = true,
            m_StepToSave = 3,
            m_Steps =
            [
                Say("17_0", DialogueImage.MARIBEL_HEIST),
                Lead(HighlightedElement.PLAY_LEVEL_BUTTON, "17_1", DialogueImage.MARIBEL),
                SayInLevelPopup("17_2", DialogueImage.MARIBEL, HighlightedElement.MARIBEL_PLAY_LEVEL_DATA),
            ],
        },
        // 18: the player's own profile
        new() { m_Trigger = TutorialTrigger.PROFILE_OPEN, m_Steps = [Say("18_0", element: HighlightedElement.PROFILE_EDIT_BUTTON)] },
        // 19: likes
        new()
        {
            m_Trigger = TutorialTrigger.PROGRESSION_LIKES_OPEN,
            m_Steps =
            [
                Say("19_0", element: HighlightedElement.PROGRESSION_PLAYER_SLIDER),
                Say("19_1", DialogueImage.CORVIN, HighlightedElement.PROGRESSION_CORVIN_SLIDER),
            ],
        },
        // 20: the window of the week
        new() { m_Trigger = TutorialTrigger.LUXURY_CHALLENGE_OPEN, m_Steps = [Say("20_0", DialogueImage.CORVIN_PLOTTING)] },
        // 21: help from the team
        new() { m_Trigger = TutorialTrigger.TEAM_CHAT_OPEN, m_Steps = [Say("21_0", element: HighlightedElement.TEAM_REQUESTS)] },
        // 22: daily tasks
        new() { m_Trigger = TutorialTrigger.DAILY_TASKS_OPEN, m_Steps = [Say("22_0")] },
        // 23: exclusive jewels
        new()
        {
            m_Trigger = TutorialTrigger.EXCLUSIVE_SECTION_OPEN,
            m_Steps = [Say("23_0", DialogueImage.CORVIN, HighlightedElement.SETS_MARKETPLACE_SECTION)],
        },
        // 24: the team's treasure
        new()
        {
            m_Trigger = TutorialTrigger.TEAM_TREASURE_OPEN,
            m_Steps = [Say("24_0", DialogueImage.MARIBEL_HEIST, HighlightedElement.TEAM_TREASURE_PROGRESSION)],
        },
        // 25: the contest of teams
        new() { m_Trigger = TutorialTrigger.TEAM_BATTLE_OPEN, m_Steps = [Say("25_0", element: HighlightedElement.TEAM_BATTLE_PROGRESSION)] },
        // 26: Tassel's hoard
        new()
        {
            m_Trigger = TutorialTrigger.TASSEL_EVENT_ACTIVE,
            m_SaveAfterStep = true,
            m_StepToSave = 1,
            m_Steps = [Lead(HighlightedElement.TASSEL_EVENT_BUTTON, "26_0", DialogueImage.TASSEL)],
        },
        // 27: the race of the tin boats
        new()
        {
            m_Trigger = TutorialTrigger.MONACO_EVENT_ACTIVE,
            m_SaveAfterStep = true,
            m_StepToSave = 1,
            m_Steps = [Lead(HighlightedElement.MONACO_EVENT_BUTTON, "27_0", DialogueImage.CORVIN)],
        },
        // 28: rewards for a collection
        new()
        {
            m_Trigger = TutorialTrigger.WEALTH,
            m_TriggerValue = 2500,
            m_RequiresOnline = true,
            m_SaveAfterStep = true,
            m_StepToSave = 1,
            m_Steps = [Lead(HighlightedElement.WEALTH, "28_0")],
        },
    ];

    /// <summary>A single remark of a character, which is not part of any lesson.</summary>
    /// <param name="textId">The full id of the text.</param>
    public static TutorialConfigMenus Remark(string textId, DialogueImage who) => new()
    {
        m_Steps =
        [
            new()
            {
                m_TextTID = textId,
                m_TextConfiguration = TextConfiguration.BOTTOM,
                m_DialogueImage = who,
                m_BackgroundConfiguration = BackgroundConfiguration.DARK,
            },
        ],
    };

    private static string Id(string text) => $"TUTORIALS/MENUS/TID_{text}";

    /// <summary>A character says something, perhaps about a lifted element. A tap anywhere continues.</summary>
    private static MenuTutorialStep Say(string text, DialogueImage who = DialogueImage.ONDINE, HighlightedElement element = HighlightedElement.NONE,
        TextConfiguration place = TextConfiguration.BOTTOM, BackgroundConfiguration ground = BackgroundConfiguration.DARK) => new()
        {
            m_TextTID = Id(text),
            m_TextConfiguration = place,
            m_DialogueImage = who,
            m_BackgroundConfiguration = ground,
            m_HighlightedElement = element,
        };

    /// <summary>Like <see cref="Say"/>, but in the popup of a level. Waits until the popup is open.</summary>
    private static MenuTutorialStep SayInLevelPopup(string text, DialogueImage who, HighlightedElement element = HighlightedElement.NONE) => new()
    {
        m_TextTID = Id(text),
        m_TextConfiguration = TextConfiguration.BOTTOM_2,
        m_DialogueImage = who,
        m_BackgroundConfiguration = BackgroundConfiguration.DARK,
        m_HighlightedElement = element,
        m_WaitBriefly = true,
    };

    /// <summary>The hand points at something that the player has to tap. If there is no text, nobody speaks.</summary>
    private static MenuTutorialStep Lead(HighlightedElement element, string? text = null, DialogueImage who = DialogueImage.ONDINE,
        TextConfiguration place = TextConfiguration.BOTTOM, BackgroundConfiguration ground = BackgroundConfiguration.DARK) => new()
        {
            m_TextTID = text == null ? "" : Id(text),
            m_TextConfiguration = text == null ? TextConfiguration.HIDE : place,
            m_DialogueImage = who,
            m_BackgroundConfiguration = ground,
            m_HighlightedElement = element,
            m_ShowHand = true,
            m_AdvanceRequirement = AdvanceRequirement.PLAYER_ACTION,
        };

    /// <summary>Waits while the player watches something, with nothing in front of it.</summary>
    private static MenuTutorialStep Watch(AdvanceRequirement what) =>
        new() { m_TextConfiguration = TextConfiguration.HIDE, m_AdvanceRequirement = what };
}
