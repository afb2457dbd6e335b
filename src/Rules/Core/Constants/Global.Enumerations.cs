namespace Starveil.Rules;

public static partial class Global
{
    /// <summary>The player's test group: picks a level's variant and the difficulty set-up.</summary>
    public enum ABTestingIDs
    {
        DEFAULT = 0, A = 1, B = 2, C = 3, D = 4,
    }

    /// <summary>Kinds of tracking records.</summary>
    public enum TRACKING_TYPES
    {
        ERROR = 0,
        CHECKPOINT = 1,
        JEWELRY_SHARED = 2,
        SHOP_VIEW = 3,
        PROGRESSIVE_PURCHASE_VIEW = 4,
        BUY_MOVES_VIEW = 5,
        GALLERY_CREATION_STARTED = 6,
        GALLERY_CREATION_FINISHED = 7,
        GALLERY_VISITED = 8,
        GALLERY_LIKED = 9,
        FRIEND_LEADERBOARD_OPENED = 10,
        WORLD_LEADERBOARD_OPENED = 11,
        TEAM_LEADERBOARD_OPENED = 12,
        PURCHASE_DEBUG = 13,
    }

    /// <summary>What an item of a purchase grants. There is no 7.</summary>
    public enum ITEM_TYPE
    {
        UNDEFINED = 0, GAMEPLAY_BOOSTER = 1, GAMEPLAY_POWERUP = 2, CURRENCY = 3, JEWEL = 4,
        INF_GAMEPLAY_BOOSTER = 5, INF_LIFES = 6, AVATAR = 8, FRAME = 9, THEME = 10, SKYBOX = 11,
        GALLERY_SLOT = 12, ADD_BUFF = 13, REMOVE_BUFF = 14, REMOVE_AVATAR = 15,
    }

    /// <summary>The currency of a price or of a currency item: <c>TRIES</c> are lives, <c>MONEY</c> is real money.</summary>
    public enum CURRENCY_TYPE
    {
        UNDEFINED = 0, SOFT = 1, HARD = 2, TRIES = 3, MONEY = 4, MOVES = 5, FREE = 6, WEALTH = 7,
        AI_TICKETS = 8, CUSTOMIZATION = 9,
    }

    /// <summary>Where a purchase or a grant comes from.</summary>
    public enum SOURCE_TYPE
    {
        UNDEFINED = 0,
        LEVEL = 1,
        SHOP = 2,
        JEWEL = 3,
        EVENT = 4,
        MARKETPLACE = 5,
        REWARD = 6,
        CUSTOM = 7,
        TEAM = 8,
        WEALTH_PROGRESSION = 9,
        SET_PROGRESSION = 10,
        SOCIALPOINTS_PROGRESSION = 11,
        DAILY_REWARD = 12,
        PLAYER_QUEST = 13,
        ONE_TIME_REWARD = 14,
    }

    /// <summary>How rare a jewel is.</summary>
    public enum RARITY
    {
        UNDEFINED = 0, COMMON = 1, UNCOMMON = 2, RARE = 3, EPIC = 4, LEGENDARY = 5, MYTHIC = 6, UNIQUE = 7,
    }

    /// <summary>How a jewel is obtained.</summary>
    public enum JEWEL_SOURCE_TYPE
    {
        UNDEFINED = 0, PROGRESSION = 1, SEASON_PASS = 2, LIMITED = 3, ELITE = 4,
    }

    public enum JEWEL_TYPE
    {
        UNDEFINED = 0, RING = 1, NECKLACE = 2, EARRING = 3, BRACELET = 4, BROOCH = 5, CROWN = 6,
    }

    /// <summary>What a customisable part of a jewel is made of.</summary>
    public enum MATERIAL_TYPE
    {
        UNDEFINED = 0, METAL = 1, GEMS = 2, PEARLS = 3,
    }

    /// <summary>The colour of a customisation. Not the colour of a board piece.</summary>
    public enum COLOR
    {
        UNDEFINED = 0, WHITE = 1, PINK = 2, BLUE = 3, YELLOW = 4, ORANGE = 5, PURPLE = 6, GREEN = 7,
        TURQUOISE = 8, BLUE_LONDON = 9, BLUE_SWISS = 10, BLUE_SKY = 11, IMPERIAL = 12, BLACK = 13, RED = 14,
        BROWN = 15, VIOLET = 16, GOLDEN = 17,
    }

    public enum METAL_TYPE
    {
        UNDEFINED = 0, GOLD_14 = 1, GOLD_18 = 2, GOLD_WHITE_14 = 3, GOLD_WHITE_18 = 4, GOLD_ROSE_14 = 5,
        GOLD_ROSE_18 = 6, SILVER = 7, PLATINUM = 8,
    }

    public enum GEM_TYPE
    {
        UNDEFINED = 0, DIAMOND = 1, SAPPHIRE = 2, TOPAZ = 3, EMERALD = 4, RUBY = 5, DIAMOND_LAB = 6,
    }

    public enum CUT_TYPE
    {
        UNDEFINED = 0, ASSCHER = 1, BAGUETTE = 2, CUSHION = 3, DIAMOND = 4, EMERALD = 5, HEART = 6,
        MARQUISE = 7, OVAL = 8, PEAR = 9, PRINCESS = 10, RADIANT = 11, TRILLION = 12, ROUND = 13, DROP = 14,
    }

    public enum PEARL_TYPE
    {
        UNDEFINED = 0, AKOYA = 1, FRESHWATER = 2, SOUTH_SEA = 3, NATURAL_SALTWATER = 4, COUNT = 5,
    }

    /// <summary>What a notification of the server reports.</summary>
    public enum NOTIFICATION_TYPE
    {
        UNDEFINED = 0, ADD_JEWEL = 1, REMOVE_JEWEL = 2, MINT_JEWEL = 3, MINT_CANCELLED = 4, CLAIMABLE_TRY = 5,
        PURCHASE = 6,
    }

    /// <summary>Whether anybody may join a team.</summary>
    public enum TEAM_TYPE
    {
        OPEN = 0, CLOSED = 1,
    }

    public enum TEAM_ROLE
    {
        MEMBER = 0, SUB_LEADER = 1, LEADER = 2,
    }

    public enum COLLECTIBLE_TYPE
    {
        UNDEFINED = 0, JEWELS = 1,
    }

    /// <summary>How an avatar, a frame, a theme or a room becomes available.</summary>
    public enum UNLOCK_TYPE
    {
        UNDEFINED = 0, ALWAYS = 1, REWARD = 2, TEMPORAL_EVENT = 3, PROGRESSION = 4,
    }

    /// <summary>The occasions of one-time rewards. The value indexes the reward table and the player's list of claims.</summary>
    public enum ONE_TIME_REWARD_FLAG
    {
        UNDEFINED = 0,
        BUY_MOVES_TWICE_IN_A_ROW = 1,
        NO_RESOURCES = 2,
        LOSS_STREAK_3 = 3,
        LOSS_STREAK_5 = 4,
        LOSS_STREAK_10 = 5,
        LOSS_STREAK_15 = 6,
        BUY_MANY_EXTRA_MOVES = 7,
        POWER_UP_REACHES_0 = 8,
        NO_LIVES = 9,
        PAYER_LOSES = 10,
        PAYER_LOSES_3_TIMES = 11,
        PAYER_REACHES_0_LIVES = 12,
        LOSE_MARIBEL_AND_DONT_PLAY = 13,
        NO_LIVES_AND_DONT_PLAY = 14,
        HARD_LEVEL_AND_DONT_PLAY = 15,
        WEALTH_STUCK_AND_DONT_PLAY = 16,
        WEALTH_STUCK_AND_DONT_PLAY_LONGER = 17,
        CLICK_ONDINES_INSTAGRAM = 18,
        COUNT = 19,
    }
}
