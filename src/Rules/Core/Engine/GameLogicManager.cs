namespace Starveil.Rules;

/// <summary>
/// The rules engine: every definition the rules need, the player's document and the level being played. Each rule of
/// the game is a method of it, one file per topic. The game and the game server run the same engine.
/// </summary>
public sealed partial class GameLogicManager
{
    // The catalogues keep the order of registration. Definitions are shared, never copied: they do not change any more.

    /// <summary>The tuning of the simulation, passed to every level.</summary>
    public Simulator.GameConstants? m_GameConstants { get; private set; }

    /// <summary>The player's document; null until one is installed.</summary>
    public PlayerData? m_PlayerData { get; internal set; }

    public OrderedDictionary<int, LevelContainer> m_LoadedLevels { get; } = [];
    public PieceMappingContainer? m_MappingContainer { get; private set; }

    /// <summary>The piece templates by external id; boards and goals receive copies.</summary>
    public OrderedDictionary<int, Piece> m_LoadedPieces { get; } = [];

    public OrderedDictionary<int, AvatarDef> m_LoadedAvatars { get; } = [];
    public OrderedDictionary<int, FrameDef> m_LoadedFrames { get; } = [];
    public OrderedDictionary<int, ThemeDef> m_LoadedThemes { get; } = [];
    public OrderedDictionary<int, SkyboxDef> m_LoadedSkyboxes { get; } = [];
    public List<JewelSetDef> m_LoadedJewelSets { get; } = [];

    /// <summary>Every jewel of every set.</summary>
    public OrderedDictionary<int, JewelDef> m_LoadedJewels { get; } = [];

    /// <summary>The board seeds of a level, one per attempt.</summary>
    public OrderedDictionary<int, List<int>> m_LevelSeeds { get; } = [];

    public OrderedDictionary<string, PurchaseDef> m_LoadedPurchases { get; } = [];
    public OrderedDictionary<QuestDef.QUEST_TIME, QuestGroup> m_LoadedPlayerQuestGroup { get; } = [];

    /// <summary>What each one-time reward grants, by <see cref="Global.ONE_TIME_REWARD_FLAG"/>.</summary>
    public List<PurchaseDef.Item>[] m_LoadedOneTimeRewards { get; private set; } = [];

    public ProgressionDef? m_WealthProgression { get; private set; }
    public ProgressionDef? m_SocialPointsProgression { get; private set; }
    public DailyRewardsDef? m_DailyRewards { get; private set; }

    public PlayerLocalState m_PlayerLocalState { get; private set; } = new();

    /// <summary>The level being played; null when none runs.</summary>
    public Simulator? m_CurrentGame { get; internal set; }

    /// <summary>Whether the running level has cost no life. Then a win returns none, and the player loses none by giving up.</summary>
    public bool m_LevelIsFree { get; private set; }

    /// <summary>The newest journal entry of the running level, the one that carries its statistics.</summary>
    internal PlayerData.PendingEvents? m_LastGameplayEvent { get; set; }

    /// <summary>Where the document is saved on the device.</summary>
    public string? m_PlayerDataPath { get; set; }

    /// <summary>What saving does, as <see cref="SetPlayerData"/> set it up.</summary>
    private Action? OnSavePlayerData { get; set; }

    /// <summary>Raised when a purchase has added moves to the running level.</summary>
    public event Action? OnMovesAdded;

    /// <summary>The free power-ups that are left in the running level.</summary>
    public List<PowerUp.POWERUP_TYPE> m_FreePowerUpUses { get; internal set; } = [];

    /// <summary>The statistics of the last level that ended.</summary>
    public Simulator.GameplayStats? m_LastGameStats { get; internal set; }

    /// <summary>An engine without content, to be filled by the operations that load it.</summary>
    public GameLogicManager() { }

    /// <summary>An engine for another player, which shares the content of this one.</summary>
    public GameLogicManager(GameLogicManager gameLogicManager)
    {
        m_LoadedJewelSets = gameLogicManager.m_LoadedJewelSets;
        m_LoadedLevels = gameLogicManager.m_LoadedLevels;
        m_LoadedPieces = gameLogicManager.m_LoadedPieces;
        m_LoadedPurchases = gameLogicManager.m_LoadedPurchases;
        m_LoadedPlayerQuestGroup = gameLogicManager.m_LoadedPlayerQuestGroup;
        m_GameConstants = gameLogicManager.m_GameConstants;
        m_LoadedAvatars = gameLogicManager.m_LoadedAvatars;
        m_LoadedFrames = gameLogicManager.m_LoadedFrames;
        m_LoadedThemes = gameLogicManager.m_LoadedThemes;
        m_LoadedSkyboxes = gameLogicManager.m_LoadedSkyboxes;
        m_LoadedJewels = gameLogicManager.m_LoadedJewels;
        m_LoadedOneTimeRewards = gameLogicManager.m_LoadedOneTimeRewards;
        m_MappingContainer = gameLogicManager.m_MappingContainer;
        m_WealthProgression = gameLogicManager.m_WealthProgression;
        m_SocialPointsProgression = gameLogicManager.m_SocialPointsProgression;
        m_DailyRewards = gameLogicManager.m_DailyRewards;
        m_LevelSeeds = gameLogicManager.m_LevelSeeds;
    }

    /// <summary>An engine with the content that a game server holds.</summary>
    public GameLogicManager(ServerDatabase database)
    {
        SetPieceMapping(database.m_MappingContainer);
        SetProgressionData(database.m_WealthProgression, database.m_SocialPointsProgression);
        AddDailyRewards(database.m_DailyRewards);
        AddLevelPack(database.m_Levels);
        database.m_JewelSets.ForEach(AddJewelSet);
        database.m_ShopItems.ForEach(AddShopItem);
        database.GetPieces().ForEach(AddLogicPiece);
        database.m_Avatars.ForEach(AddAvatar);
        database.m_Frames.ForEach(AddFrame);
        database.m_Themes.ForEach(AddTheme);
        database.m_Skyboxes.ForEach(AddSkybox);
        database.m_PlayerQuestsGroups.ForEach(group => AddPlayerQuest(group.f, group.s));
        database.m_LevelsSeeds.ForEach(seeds => AddLevelSeeds(seeds.f, seeds.s));
        AddOneTimeRewards(database.m_OneTimeRewards);
        SetGameConstants(database.m_GameConstants);
    }
}
