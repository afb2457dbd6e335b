namespace Starveil.Rules;

/// <summary>
/// The player's whole persistent state. It is saved on the device, sent to the game server and received from it as
/// one JSON object: the public properties of this file are its keys, in this order. Changes go through the rules.
/// </summary>
public sealed partial class PlayerData
{
    /// <summary>The id of a player without an account.</summary>
    public const string LOCAL_ID = "local";

    /// <summary>The player's id on the game server; <see cref="LOCAL_ID"/> before there is an account.</summary>
    public string id { get; set; } = LOCAL_ID;

    /// <summary>The player's id on the account platform, when linked.</summary>
    public string? velkId { get; set; }

    public bool? banned { get; set; }
    public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;

    /// <summary>The code another player types to add this one as a friend.</summary>
    public string? friendCode { get; set; }

    /// <summary>Friends by player id.</summary>
    public OrderedDictionary<string, DateTimeOffset> friends { get; set; } = [];

    /// <summary>The build that assigned the player's test group.</summary>
    public string? lastBuild { get; set; }

    public DateTimeOffset lastLoginTime { get; set; } = GameClock.UtcNow;
    public DateTimeOffset lastLevelTime { get; set; } = GameClock.UtcNow;
    public DateTimeOffset lastTeamLivesRequestTime { get; set; }
    public DateTimeOffset lastTeamLikesRequestTime { get; set; }

    /// <summary>The subscribed events that count as permanent, by id.</summary>
    public List<string> permanentEventsSubscribed { get; set; } = [];

    public List<POLCollectible> polCollectibles { get; set; } = [];

    /// <summary>The player's generated pictures are banned.</summary>
    public bool bannedImages { get; set; }

    /// <summary>Welcome-back rewards granted so far.</summary>
    public int welcomeBackCount { get; set; }

    public Global.ABTestingIDs abSelection { get; set; }

    /// <summary>Daily login rewards claimed so far.</summary>
    public int dailyRewardAmount { get; set; }

    /// <summary>UTC midnight of the day of the last daily login reward.</summary>
    public DateTimeOffset dailyRewardTime { get; set; }

    /// <summary>When each one-time reward was claimed, in Unix milliseconds, by <see cref="Global.ONE_TIME_REWARD_FLAG"/>; 0 for never.</summary>
    public List<long> m_OneTimeRewards { get; set; } = [];

    /// <summary>The tasks' progress, by the name of their period.</summary>
    public OrderedDictionary<string, PlayerQuestsProgress> m_UserQuests { get; set; } = [];

    /// <summary>Two-letter region of the device.</summary>
    public string? country { get; set; }

    /// <summary>When the document was last saved on the device.</summary>
    public long m_SaveTimeTicks { get; set; }

    public DateTimeOffset m_StartSessionTime { get; set; } = GameClock.UtcNow;
    public string? m_FriendId { get; set; }
    public string? m_Username { get; set; }
    public string? m_UsernameLower { get; set; }

    /// <summary>The next level to play.</summary>
    public int m_Level { get; set; }

    /// <summary>The counter for the seeds of levels; -1 before the first level.</summary>
    public int m_Seed { get; set; } = -1;

    public Stats m_Stats { get; set; } = new();
    public List<AccountBuff> m_AccountBuffs { get; set; } = [];

    /// <summary>Wins in a row, or losses in a row as a negative number.</summary>
    public int m_Streak { get; set; }

    /// <summary>A level has started and not yet ended.</summary>
    public bool m_Playing { get; set; }

    public int m_DoubleDiscoCount { get; set; }

    /// <summary>The adaptive difficulty of normal levels.</summary>
    public double m_GameDifficulty { get; set; } = Global.DEFAULT_DIFFICULTY;

    /// <summary>What is added to the difficulty in hard levels.</summary>
    public double m_HardLevelsOffset { get; set; }

    public Profile.AvatarVisuals m_AvatarVisuals { get; set; } = new();

    /// <summary>The player has chosen a name.</summary>
    public bool m_UsernameChanged { get; set; }

    public string? m_CurrentTeamId { get; set; }
    public string? m_CurrentTeamName { get; set; }

    /// <summary>The elements that the player can use in addition to those that are open to everybody.</summary>
    public List<VisualElement> m_UnlockedVisualElements { get; set; } = [];

    /// <summary>The gallery saved in each slot; null in an empty one.</summary>
    public List<string?> m_GallerySlots { get; set; } = [];

    /// <summary>Coins.</summary>
    public int m_RealSoftCurrency { get; set; }

    /// <summary>Pays for crafting steps.</summary>
    public int m_RealHardCurrency { get; set; }

    public int m_RealCustomizationCurrency { get; set; }

    /// <summary>Tickets for generated gallery pictures.</summary>
    public int m_RealAITickets { get; set; }

    /// <summary>The lives as last counted; <see cref="GetCurrentTries"/> tells how many there are now.</summary>
    public int m_RealTries { get; set; }

    /// <summary>Lives that team mates gave and that wait to be used: the giver by the gift's time stamp.</summary>
    public OrderedDictionary<string, string> m_StoredTries { get; set; } = [];

    public int m_MaxLives { get; set; }

    /// <summary>The battle pass that raised the maximum; empty if the maximum is normal.</summary>
    public string? m_MaxLivesEvent { get; set; }

    // The four stocks below exist from the first reset on.

    /// <summary>Rockets, bombs and discos to start a level with.</summary>
    public List<int> m_PreBoosters { get; set; } = null!;

    /// <summary>The stock of each power-up, in the order of its type.</summary>
    public List<int> m_PowerUps { get; set; } = null!;

    /// <summary>When the missing lives come back, the earliest first.</summary>
    public List<long> m_TimesTillNextTry { get; set; } = null!;

    /// <summary>Until when each pre-level booster is unlimited.</summary>
    public List<long> m_InfPreBoostersTimes { get; set; } = null!;

    /// <summary>Until when lives are unlimited.</summary>
    public long m_InfLifesTime { get; set; }

    public List<JewelData> m_Jewels { get; set; } = [];

    /// <summary>The jewel being crafted.</summary>
    public AssetId? m_CurrentJewel { get; set; }

    /// <summary>Wealth granted directly, on top of what the jewels are worth. Changing it moves the total.</summary>
    public int m_PlayerExtraWealth
    {
        get => m_RealPlayerExtraWealth;
        set
        {
            var difference = value - m_RealPlayerExtraWealth;
            m_RealPlayerExtraWealth = value;
            m_CollectionValue += difference;
        }
    }

    public int m_RealPlayerExtraWealth { get; set; }

    /// <summary>The total wealth: the value of the jewels and the extra wealth.</summary>
    public int m_RealCollectionValue { get; set; }

    /// <summary>The highest total wealth ever reached.</summary>
    public int m_RealMaxCollectionValue { get; set; }

    /// <summary>The total wealth before its first change since the server last accepted the document.</summary>
    public int? m_PreviousCollectionValue { get; set; }

    public DateTimeOffset m_RealCollectionValueUpdateTime { get; set; }

    /// <summary>The amount of the last wealth reward claimed; -1 for none.</summary>
    public int m_LastWealthRewardClaimed { get; set; } = -1;

    /// <summary>The amount of the last reward for likes claimed; -1 for none.</summary>
    public int m_LastSocialPointsRewardClaimed { get; set; } = -1;

    /// <summary>The jewels on the player's profile.</summary>
    public List<AssetId> m_FavouriteJewels { get; set; } = [];

    public DateTimeOffset m_LastSocialPointTime { get; set; }

    /// <summary>The likes given today.</summary>
    public List<SocialPoint> m_DailySocialPoints { get; set; } = [];

    /// <summary>Stars claimed, by jewel set.</summary>
    public OrderedDictionary<string, int> m_SetProgressionStars { get; set; } = [];

    // The subscribed live events by their id on the server. The first running one wins, so their order counts.
    public OrderedDictionary<string, BattlePassEvent> m_SubscribedBattlepass { get; set; } = [];
    public OrderedDictionary<string, EndlessLoopEvent> m_SubscribedEndlessLoop { get; set; } = [];
    public OrderedDictionary<string, ProgressivePurchaseEvent> m_SubscribedProgressivePurchase { get; set; } = [];
    public OrderedDictionary<string, GenericEvent> m_SubscribedGenericEvents { get; set; } = [];
    public OrderedDictionary<string, RankingEvent> m_SubscribedRankingEvents { get; set; } = [];

    /// <summary>Bit 0: the game's intro has been handled. Bit n+1: menu tutorial n has been seen.</summary>
    public int m_MenusTutorialFlags { get; set; }

    /// <summary>The highest wealth title whose increase the player has seen; -1 for none.</summary>
    public int m_LastLuxeIncreaseSeen { get; set; } = -1;

    /// <summary>The journal of what the player did, the oldest entry first. Without one nothing is recorded.</summary>
    public List<PendingEvents>? m_PendingEventsToValidate { get; set; } = [];

    /// <summary>Changes the server sent that wait to be applied, by their id.</summary>
    public OrderedDictionary<string, PendingServerEvents> m_PendingServerEventsToValidate { get; set; } = [];
}
