using Starveil.Economy;
using Starveil.Events;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Tutorials;
using AbGroup = Starveil.Rules.Global.ABTestingIDs;

namespace Starveil.Content;

/// <summary>The catalogue: everything that the game is made of, except for the levels, which it only lists. It never changes.</summary>
public sealed partial class DataCollection
{
    public string m_Id { get; init; } = "";
    public string m_Version { get; init; } = "";
    public Simulator.GameConstants m_GameConstans { get; init; } = new();

    /// <summary>In the order of their levels.</summary>
    public IReadOnlyList<LevelPackDef> m_LevelPacks { get; init; } = [];

    public PieceMappingContainer m_PieceMapping { get; init; } = new();

    /// <summary>The sets of the progression, in its order.</summary>
    public IReadOnlyList<JewelSetDataDef> m_JewelSetData { get; init; } = [];

    /// <summary>The sets whose jewels are not part of the progression.</summary>
    public IReadOnlyList<JewelSetDataDef> m_MarketSetData { get; init; } = [];

    public IReadOnlyList<EventDataDef> m_AllTimeEvents { get; init; } = [];
    public IReadOnlyList<ShopItem> m_AvaliableShopItems { get; init; } = [];
    public DailyRewardsDataDef m_DailyRewards { get; init; } = new(new());
    public IReadOnlyList<Level.Pair<QuestDef.QUEST_TIME, QuestGroup>> m_PlayerQuestsGroups { get; init; } = [];
    public IReadOnlyList<AvatarDataDef> m_AvailableAvatars { get; init; } = [];
    public IReadOnlyList<FrameDataDef> m_AvailableFrames { get; init; } = [];
    public IReadOnlyList<ThemeDataDef> m_AvailableThemes { get; init; } = [];
    public IReadOnlyList<SkyboxDataDef> m_AvailableSkyboxes { get; init; } = [];

    /// <summary>Board seeds by level. They take precedence over those in the levels themselves.</summary>
    public IReadOnlyList<Level.Pair<int, List<int>>> m_LevelsSeeds { get; init; } = [];

    /// <summary>How likely new players are to get into each test group, as weights.</summary>
    public OrderedDictionary<AbGroup, int> m_ABTestingConfig { get; init; } = [];

    public Dictionary<AbGroup, TutorialDataOverrides> m_TutorialOverrides { get; init; } = [];
    public TutorialData m_TutorialData { get; init; } = new() { m_MenusTutorials = MenuLessons.All, m_GameplayTutorials = LevelLessons.All };
    public RarityData m_RarityData { get; init; } = new();
    public TitlesData m_TitlesData { get; init; } = new();
    public JewelMaterialData m_JewelMaterialData { get; init; } = new();
    public RemoteSpritesCatalog m_RemoteSpritesReferences { get; init; } = new();
    public GenericAssets m_GenericAssets { get; init; } = new();
    public GameplayBackgroundData m_GameplayBackgroundData { get; init; } = new();
    public TeamBannersData m_TeamBanners { get; init; } = new();
    public CardsMinigameData m_CardsMinigameData { get; init; } = new();
    public LevelDifficultiesVisuals m_LevelDifficultiesVisuals { get; init; } = new();
    public ProgressionDataDef m_WealthProgression { get; init; } = new();
    public ProgressionDataDef m_SocialPointsProgression { get; init; } = new();
    public OneTimeRewardsData m_OneTimeRewardsData { get; init; } = new();

    /// <summary>A pack of levels, which continue from the last level of the previous pack.</summary>
    public sealed record LevelPackDef(int m_LevelsAmount, AssetReference m_LevelPack);

    /// <summary>The tasks of a period, and the reward for them.</summary>
    public sealed class QuestGroup
    {
        public QuestsRewardsDataDef m_Reward { get; init; } = new();
        public IReadOnlyList<QuestDataDef> m_AvaliableQuests { get; init; } = [];
    }
}
