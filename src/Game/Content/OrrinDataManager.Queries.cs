/*
 * Answers questions about the catalogue for the rest of the game. Most queries read
 * m_DataCollection.m_Data at the moment of the call and give an empty list, an empty object, null
 * or 0 while it is null, so an early answer should not be kept. Lookups of jewels and their sets
 * use dictionaries instead, which FeedRules fills after the catalogue has arrived, so they can
 * still be empty when other queries already answer. IsDataCollectionLoaded turns true only when
 * both sources are ready.
 */
using Starveil.Economy;
using Starveil.Events;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Social;
using Starveil.Tutorials;

namespace Starveil.Content;

/// <summary>Queries to the catalogue. They return null for what is missing or not loaded yet.</summary>
public sealed partial class OrrinDataManager
{
    /// <summary>
    /// Holds the sets of both catalogue lists by id. GetAllSets relies on the values keeping their
    /// order of insertion, which a plain Dictionary does not promise.
    /// </summary>
    private readonly OrderedDictionary<int, JewelSetDataDef> m_JewelSets = [];
    /// <summary>
    /// Keyed by jewel id alone, so that a jewel can be found without its set. FeedRules fills it
    /// with Add, which throws on a repeated key, so jewel ids must be unique across all sets.
    /// </summary>
    private readonly Dictionary<int, JewelDataDef> m_Jewels = [];
    /// <summary>
    /// Keyed by the picture's name. FeedRules registers the names that LoadImageSequential and
    /// LoadImageRoutine load by.
    /// </summary>
    private readonly RemoteDataHandler<IPicture, string> m_RemoteSpriteAssets = new();

    public IReadOnlyList<AvatarDataDef> GetAvatarCollectionData() => m_DataCollection.m_Data?.m_AvailableAvatars ?? [];
    public IReadOnlyList<FrameDataDef> GetFrameCollectionData() => m_DataCollection.m_Data?.m_AvailableFrames ?? [];
    public IReadOnlyList<ThemeDataDef> GetThemeCollectionData() => m_DataCollection.m_Data?.m_AvailableThemes ?? [];
    public IReadOnlyList<SkyboxDataDef> GetSkyboxCollectionData() => m_DataCollection.m_Data?.m_AvailableSkyboxes ?? [];
    public IReadOnlyList<JewelSetDataDef> GetProgressionSets() => m_DataCollection.m_Data?.m_JewelSetData ?? [];
    /// <summary>
    /// FeedRules joins these to the progression sets, so GetJewelSetData finds sets of either list.
    /// </summary>
    public IReadOnlyList<JewelSetDataDef> GetExclusiveSets() => m_DataCollection.m_Data?.m_MarketSetData ?? [];
    public PieceMappingContainer? GetPieceMapping() => m_DataCollection.m_Data?.m_PieceMapping;
    public RarityDataDef? GetRarityDataDef(Global.RARITY rarity) => m_DataCollection.m_Data?.m_RarityData.GetRarityDataDef(rarity);
    public TitlesData? GetTitlesData() => m_DataCollection.m_Data?.m_TitlesData;
    public JewelMaterialData? GetJewelMaterialData() => m_DataCollection.m_Data?.m_JewelMaterialData;
    public GenericAssets? GetGenericAssets() => m_DataCollection.m_Data?.m_GenericAssets;
    public GameplayBackgroundData? GetGameplayBackgroundData() => m_DataCollection.m_Data?.m_GameplayBackgroundData;
    public TeamBannersData? GetTeamBannersData() => m_DataCollection.m_Data?.m_TeamBanners;
    public CardsMinigameData? GetCardsMinigameData() => m_DataCollection.m_Data?.m_CardsMinigameData;
    public LevelDifficultiesVisuals? GetLevelDifficultiesVisuals() => m_DataCollection.m_Data?.m_LevelDifficultiesVisuals;
    public ProgressionDataDef? GetWealthProgressionData() => m_DataCollection.m_Data?.m_WealthProgression;
    public ProgressionDataDef? GetSocialPointsProgressionData() => m_DataCollection.m_Data?.m_SocialPointsProgression;
    public OneTimeRewardsData? GetOneTimeRewardsData() => m_DataCollection.m_Data?.m_OneTimeRewardsData;
    /// <summary>
    /// These offers come from the catalogue. The server's offers are kept apart in
    /// m_AvailablePurchases, though both kinds are passed to AddShopItem.
    /// </summary>
    public IReadOnlyList<ShopItem> GetShopItems() => m_DataCollection.m_Data?.m_AvaliableShopItems ?? [];

    /// <summary>How much the player saves with an offer, in percent.</summary>
    public int GetDiscount(string offerId) => GetShopItems().FirstOrDefault(offer => offer.m_ShopItem.m_Id == offerId)?.m_Discount ?? 0;

    /// <summary>
    /// Before the catalogue is there, each call creates a new object, so callers need no null check
    /// but must not store anything in the result.
    /// </summary>
    public TutorialData GetTutorialData() => m_DataCollection.m_Data?.m_TutorialData ?? new TutorialData();

    /// <summary>Null for a test group that sees the same as everybody.</summary>
    public TutorialDataOverrides? GetTutorialDataOverrides(Global.ABTestingIDs group) =>
        m_DataCollection.m_Data?.m_TutorialOverrides.GetValueOrDefault(group);

    /// <summary>
    /// Searches the list from the start, so the first avatar with the id counts. GetExternalAvatar
    /// takes id 0 from here as its default portrait.
    /// </summary>
    public AvatarDataDef? GetAvatarData(int id) => GetAvatarCollectionData().FirstOrDefault(avatar => avatar.m_AvatarDef.m_Id == id);
    public FrameDataDef? GetFrameData(int id) => GetFrameCollectionData().FirstOrDefault(frame => frame.m_FrameDef.m_Id == id);
    public ThemeDataDef? GetThemeData(int id) => GetThemeCollectionData().FirstOrDefault(theme => theme.m_ThemeDef.m_Id == id);
    public SkyboxDataDef? GetSkyboxData(int id) => GetSkyboxCollectionData().FirstOrDefault(room => room.m_Def.m_Id == id);
    public JewelSetDataDef? GetJewelSetData(int setId) => m_JewelSets.GetValueOrDefault(setId);
    public JewelDataDef? GetJewelDataDef(int jewelId) => m_Jewels.GetValueOrDefault(jewelId);

    /// <summary>
    /// Looks only inside the given set: a jewel that exists but belongs to another set gives null,
    /// while the overload with one id would find it.
    /// </summary>
    public JewelDataDef? GetJewelDataDef(int setId, int jewelId) =>
        GetJewelSetData(setId)?.m_JewelDataDefs.FirstOrDefault(jewel => jewel.m_JewelDef.m_Id == jewelId);

    /// <summary>The sets of the progression, then the others.</summary>
    public JewelSetDataDef[] GetAllSets() => [.. m_JewelSets.Values];

    /// <summary>How an event is shown; null if it names no template, or one that this version does not know.</summary>
    public EventDataDef? GetEventDataDef(string? templateId) =>
        m_DataCollection.m_Data?.m_AllTimeEvents.FirstOrDefault(template => template.m_TemplateId == templateId);

    /// <summary>
    /// Returns the catalogue's own group, with the data for display. The rules hold a reduced copy
    /// that FeedRules builds for the same period.
    /// </summary>
    public DataCollection.QuestGroup? GetQuestGroup(QuestDef.QUEST_TIME period) =>
        m_DataCollection.m_Data?.m_PlayerQuestsGroups.FirstOrDefault(group => group.f == period).s;

    /// <summary>The rooms that players can choose for the jewels of a set.</summary>
    public List<SkyboxDataDef> GetVisibleSkyboxCollectionData(int setId)
    {
        // Null for an unknown set or one without a room, in which case no room that is tied to a
        // set matches by its id.
        var own = GetJewelSetData(setId)?.m_SkyboxDataDef;
        // A room must pass both filters, so even the set's own room is left out if it is unlocked
        // in some other way. Given a general room with ALWAYS, the set's own with PROGRESSION and
        // another set's with ALWAYS, the first two are returned.
        return
        [
            .. GetSkyboxCollectionData().Where(room => !room.m_SetEspecific || room.m_Id == own?.m_Id)
                .Where(room => room.m_UnlockType is Global.UNLOCK_TYPE.ALWAYS or Global.UNLOCK_TYPE.PROGRESSION),
        ];
    }

    /// <summary>The wealth for which players get an item; 0 if they do not get it for wealth.</summary>
    public int GetRequiredWealth(Global.ITEM_TYPE itemType, int itemId) => GetRequiredAmount(GetWealthProgressionData(), itemType, itemId);

    /// <summary>The likes for which players get an item; 0 if they do not get it for likes.</summary>
    public int GetRequiredSocialPoints(Global.ITEM_TYPE itemType, int itemId) =>
        GetRequiredAmount(GetSocialPointsProgressionData(), itemType, itemId);

    /// <summary>
    /// Takes the first step in list order that grants the item, not the one with the smallest
    /// amount: if steps of 100 and then 500 both grant it, the answer is 100. A missing catalogue
    /// and an item without a step both give 0, the same as a step that costs 0.
    /// </summary>
    private static int GetRequiredAmount(ProgressionDataDef? progression, Global.ITEM_TYPE itemType, int itemId) =>
        progression?.m_Def.m_Rewards
            .FirstOrDefault(step => step.m_Rewards.Any(item => item.m_ItemType == itemType && item.m_ItemId == itemId))?.m_Amount ?? 0;
}
