namespace Starveil.Rules;

/// <summary>All definitions of the game as plain lists: what a game server builds its engine from.</summary>
public sealed class ServerDatabase
{
    public List<Booster> m_Boosters = [];
    public List<Block> m_Blocks = [];
    public List<Tile> m_Tiles = [];
    public List<AvatarDef> m_Avatars = [];
    public List<FrameDef> m_Frames = [];
    public List<ThemeDef> m_Themes = [];
    public List<SkyboxDef> m_Skyboxes = [];
    public List<LevelContainer> m_Levels = [];
    public PieceMappingContainer m_MappingContainer = new();
    public List<JewelSetDef> m_JewelSets = [];

    /// <summary>The recipes of the jewels in the sets.</summary>
    public List<JewelRecipe> m_JewelRecipes = [];

    public List<PurchaseDef> m_ShopItems = [];

    /// <summary>The purchases that are for sale, as the shop offers them.</summary>
    public List<ShopItem> m_Offers = [];

    public DailyRewardsDef? m_DailyRewards;
    public Simulator.GameConstants? m_GameConstants;

    // Only the server uses these. The rules get live events from the player's document.
    public List<BattlePassEvent.BattlePassDef> m_BattlePassEvents = [];
    public List<EndlessLoopEvent.EndlessLoopDef> m_EndlessLoopEvents = [];
    public List<ProgressivePurchaseEvent.ProgressivePurchaseDef> m_ProgressivePurchaseEvents = [];
    public List<GenericEvent.GenericEventDef> m_GenericEvents = [];
    public List<RankingEvent.RankingEventDef> m_RankingEvents = [];
    public EventCalendar m_Calendar = new();

    /// <summary>
    /// The strengths of the simulated rivals in a contest, by the contest's template: the points that each makes per day (or the wealth, if that is
    /// ranked) as a multiple of what the player usually makes.
    /// </summary>
    public Dictionary<string, List<float>> m_Rivals = [];

    public List<Level.Pair<QuestDef.QUEST_TIME, QuestGroup>> m_PlayerQuestsGroups = [];
    public List<Level.Pair<int, List<int>>> m_LevelsSeeds = [];

    /// <summary>What each one-time reward grants, by <see cref="Global.ONE_TIME_REWARD_FLAG"/>.</summary>
    public List<PurchaseDef.Item>?[] m_OneTimeRewards = [];

    public ProgressionDef? m_WealthProgression;
    public ProgressionDef? m_SocialPointsProgression;

    /// <summary>The templates of everything that stands on a board.</summary>
    public List<Piece> GetPieces() => [.. m_Blocks, .. m_Tiles, .. m_Boosters];

    /// <summary>The definitions of all live events, whatever their kind.</summary>
    public IEnumerable<EventDefBase> GetEventDefs() =>
    [
        .. m_GenericEvents, .. m_RankingEvents, .. m_BattlePassEvents, .. m_ProgressivePurchaseEvents, .. m_EndlessLoopEvents,
    ];

    /// <summary>Every jewel by id; filled by <see cref="GameDatabase.Initialize"/>.</summary>
    public OrderedDictionary<int, JewelDef> m_Jewels = [];
}
