namespace Starveil.Rules;

/// <summary>
/// The constants, tables and enumerations that every rule and most screens share. Their numbers are stored in
/// players' documents, in content and in server messages, so a value that has once been used is never changed.
/// </summary>
public static partial class Global
{
    // Purchases that the rules look up by name.
    public const string DONATE_LIVES_REWARD_ID = "DonateTeamLivesReward";
    public const string GIVE_SOCIAL_POINTS_REWARD_ID = "GiveSocialPointReward";
    public const string GENERATE_GALLERY_REWARD_ID = "GenerateGalleryReward";

    // The adaptive difficulty.
    public const float DEFAULT_DIFFICULTY = 1.0f;
    public const float MAX_DIFFICULTY_CAP = 2.0f;
    public const float MIN_DIFFICULTY_CAP = 0.0f;

    // The level number from which a part of the game is open.
    public const int GOLDEN_BOOSTERS_START = 0;
    public const int SUPER_LIGHT_BALL_LEVEL_REQUIRED = 2;
    public const int UNLOCK_LEVEL_REWARDS = 4;
    public const int CUSTOMIZATION_UNLOCK_LEVEL = 4;
    public const int PREBOOSTER_UNLOCK_LEVEL = 6;
    public const int GALLERY_UNLOCK_LEVEL = 7;
    public const int GALLERY_ENTRANCE_CUSTOMIZATION = 7;
    public const int FRIENDS_UNLOCK_LEVEL = 8;
    public const int POWERUP_SINGLE_UNLOCK_LEVEL = 8;
    public const int DAILY_REWARDS_UNLOCK_LEVEL = 10;
    public const int SET_PROGRESSION_UNLOCK_LEVEL = 10;
    public const int POWERUP_ROW_UNLOCK_LEVEL = 14;
    public const int POWERUP_COLUMN_UNLOCK_LEVEL = 17;
    public const int POWERUP_SHUFFLER_UNLOCK_LEVEL = 18;
    public const int POWERUP_GOLDIFIER_UNLOCK_LEVEL = 19;
    public const int TEAM_UNLOCK_LEVEL = 21;
    public const int DAILY_TASKS_UNLOCK = 26;
    public const int BATTLEPASS_UNLOCK_LEVEL = 30;
    public const int MARIBELS_GIFT_EVENT_UNLOCK = 32;
    public const int SHOW_SAVE_MY_PROGRESS_DOT_LEVEL = 40;

    // Lives.
    public const int LIVE_REFRESH_TIME_MINS = 30;
    public const int MAX_LIVES_DEFAULT = 5;
    public const int MAX_LIVES_BATTLEPASS = 8;
    public const int MAX_STORED_LIVES = 10;

    // Streaks and daily tasks.
    public const int MARIBELS_GIFT_START_STREAK = 1;
    public const int SUPER_LIGHT_BALL_THRESHOLD = 10;
    public const int DAILY_QUESTS_AMOUNT = 3;

    // Jewels and wealth.
    public const int STARTING_JEWEL_SET_ID = 0;
    public const int MAX_FAVOURITE_JEWELS = 4;
    public const int SHOW_CRAFT_POPUP_AFTER_UPGRADE_SETS = 2;
    public const int LUXURY_CHALLENGE_UNLOCK_WEALTH = 1000;
    public const int LUXURY_CHALLENGE_FIRST_RIVAL_WEALTH = 1500;

    // Likes ("social points") and the gallery.
    public const int MAX_DAILY_SOCIAL_POINTS_GIVEN = 5;
    public const int MAX_DAILY_SOCIAL_POINTS_RECEIVED = 100;
    public const float SOCIAL_POINTS_VALUE_MULTIPLIER = 1.0f;
    public const int DEFAULT_GALLERY_OPTIONS = 31;
    public const int MAX_DAILY_IMAGE_GENERATIONS = 5;

    // Teams, friends and names.
    public const int TEAM_CREATION_PRICE = 100;
    public const int TEAM_MAX_SUBLEADERS = 5;
    public const int TEAM_MAX_MEMBERS = 20;
    public const int TEAM_NEEDED_HELPS_PER_LIVE = 5;
    public const int TEAM_REQUESTS_COOLDOWN_HOURS = 24;
    public const int TEAM_MESSAGE_CHARACTER_LIMIT = 80;
    public const int TEAM_CHAT_MAX_SIZE = 50;
    public const int FRIENDS_MAX_AMOUNT = 50;
    public const int USERNAME_CHARACTER_LIMIT = 15;
}
