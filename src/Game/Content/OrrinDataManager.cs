/*
 * Brings the game's content up in a fixed order and hands it to the rules engine. Initialize
 * starts a routine that loads the catalogue, passes it to FeedRules, waits for the player's data
 * and then loads the level pack for the next level. Only then is initialization finished; the
 * pieces of level 1 and the earlier packs load in the background. FeedRules also fills the lookups
 * and asset registers that the queries and loaders use, and sets m_HasFedRules, for which GetLevel
 * waits.
 */
namespace Starveil.Content;

/// <summary>Owns the rules engine and everything that the game is made of.</summary>
public sealed partial class OrrinDataManager : Manager
{
    private readonly CaskelData<DataCollection> m_DataCollection = new(ContentFolder.Catalogue);
    /// <summary>
    /// Kept apart from the catalogue's m_Data, which is set before the rules and lookups have been
    /// filled from it.
    /// </summary>
    private bool m_HasFedRules;
    private readonly ContentFolder m_Content = new(ContentFiles.Folder);

    /// <summary>
    /// The asset system and the remote data manager share one host object, which is why
    /// m_RemoteDataManager is created here and not in an initializer.
    /// </summary>
    public OrrinDataManager()
    {
        m_Content.AddTo(m_Assets);
        var host = ContentHost.FromSettings();
        m_Assets.Add(ContentHost.SOURCE, host);
        m_RemoteDataManager = new RemoteDataManager(host);
    }

    public AssetSystem m_Assets { get; } = new();
    public RemoteDataManager m_RemoteDataManager { get; }
    public GameLogicManager m_GameLogicManager { get; } = new();

    protected override string TimeLabel => "13_OrrinDataManager";

    public bool IsPlayerDataLoaded() => m_GameLogicManager.m_PlayerData != null;

    /// <summary>Whether the catalogue has been loaded and the rules know all of it.</summary>
    public bool IsDataCollectionLoaded() => m_HasFedRules;

    public GameLogicManager GetGameLogicManager() => m_GameLogicManager;
    public Simulator.GameConstants? GetGameConstants() => m_GameLogicManager.m_GameConstants;

    /// <summary>Starts the player's next level, whose pieces must be loaded. The error says why there is none.</summary>
    public (Simulator? Game, List<Goal>? Goals, Piece?[,,]? Board, string Error) GetGameSimulator(List<Booster.BOOSTER_TYPE_GENERIC> preBoosters) =>
        m_GameLogicManager.StartSimulation(preBoosters, m_GameLogicManager.m_PlayerData?.abSelection ?? Global.ABTestingIDs.DEFAULT);

    /// <summary>Starts reading the catalogue in the background.</summary>
    public void Prepare() => m_Content.Prepare();

    /// <summary>
    /// Returns before anything is loaded; the routine carries on by itself.
    /// </summary>
    public override void Initialize() => StartRoutine(InitializeRoutine());

    private IEnumerator InitializeRoutine()
    {
        BeginInitialization();
        var analytics = PersistentManagers.Instance.m_AnalyticsManager;
        // The callback does nothing because the result is read from m_Data, or the failure from
        // Error, after the wait below.
        m_DataCollection.Load(_ => { });
        yield return analytics.Measure("15_OrrinDataManager_WaitDataColl", m_DataCollection.WaitWhileLoading());
        // There is no game without a complete catalogue. The exception ends the program and gives the reason.
        FeedRules(m_DataCollection.m_Data ?? throw m_DataCollection.Error!);

        // Not waited for, because LoadAllPiecesAsync ends only when GameplayManagers exists, and
        // startup must not depend on that.
        StartRoutine(LoadAllPiecesFromLevel(1));
        yield return analytics.Measure("15_OrrinDataManager_WaitPlayer", WaitForPlayer());
        // For packs of 50 and 30 levels, level 50 gives pack 0, level 51 pack 1 and level 81 gives
        // -1. With -1, LoadLevelPack ends at once and the loop below does not run, so startup
        // still finishes.
        var pack = GetLevelDataPack(m_GameLogicManager.GetNextLevelNumber());
        yield return analytics.Measure("15_OrrinDataManager_WaitLevelPack", LoadLevelPack(pack));
        // For pack 2 this starts packs 0 and 1 side by side. LoadLevelPack skips a pack that is
        // already loaded.
        for (var earlier = 0; earlier < pack; earlier++) StartRoutine(LoadLevelPack(earlier));
        FinishInitialization();
    }

    /// <summary>
    /// Has no time limit: startup stays here until the rules engine has player data.
    /// </summary>
    private IEnumerator WaitForPlayer()
    {
        yield return Wait.Until(IsPlayerDataLoaded);
    }

    /// <summary>
    /// Passes every definition to the rules engine. If an id appears twice, the first definition counts; among purchases, the last.
    /// </summary>
    private void FeedRules(DataCollection catalogue)
    {
        var rules = m_GameLogicManager;
        rules.SetGameConstants(catalogue.m_GameConstans);
        rules.SetPieceMapping(catalogue.m_PieceMapping);
        foreach (var avatar in catalogue.m_AvailableAvatars) rules.AddAvatar(avatar.m_AvatarDef);
        foreach (var theme in catalogue.m_AvailableThemes) rules.AddTheme(theme.m_ThemeDef);
        foreach (var frame in catalogue.m_AvailableFrames) rules.AddFrame(frame.m_FrameDef);
        foreach (var room in catalogue.m_AvailableSkyboxes) rules.AddSkybox(room.m_Def);
        // Progression sets come first, which fixes the order of GetAllSets. The list is built once
        // and walked twice.
        IEnumerable<JewelSetDataDef> sets = [.. catalogue.m_JewelSetData, .. catalogue.m_MarketSetData];
        foreach (var set in sets) rules.AddJewelSet(set.m_JewelSetDef);
        foreach (var item in catalogue.m_AvaliableShopItems) rules.AddShopItem(item.m_ShopItem);
        foreach (var (period, group) in catalogue.m_PlayerQuestsGroups.Select(pair => (pair.f, pair.s)))
        {
            // The rules get only the quest definitions and the logic part of the reward.
            rules.AddPlayerQuest(period, new QuestGroup
            {
                m_Quests = [.. group.m_AvaliableQuests.Select(quest => quest.m_QuestDef)],
                m_Reward = group.m_Reward.logicProgression,
            });
        }
        // More seeds follow from each level pack, in OnLevelPackLoaded.
        foreach (var seeds in catalogue.m_LevelsSeeds) rules.AddLevelSeeds(seeds.f, seeds.s);
        rules.AddDailyRewards(catalogue.m_DailyRewards.GetDailyRewardsDef());
        // The flag's number is the index, so each flag must be below COUNT. Flags without a gift
        // stay null: with only flag 2 set, entries 0 and 1 are null.
        var gifts = new List<PurchaseDef.Item>?[(int)Global.ONE_TIME_REWARD_FLAG.COUNT];
        foreach (var (occasion, gift) in catalogue.m_OneTimeRewardsData.m_Rewards) gifts[(int)occasion] = gift.m_Items;
        rules.AddOneTimeRewards(gifts);
        foreach (var (name, reference) in catalogue.m_RemoteSpritesReferences.m_AssetReferences) m_RemoteSpriteAssets.Register(reference, name);
        rules.SetProgressionData(catalogue.m_WealthProgression.m_Def, catalogue.m_SocialPointsProgression.m_Def);
        foreach (var set in sets)
        {
            m_JewelSets.Add(set.m_JewelSetDef.m_Id, set);
            foreach (var jewel in set.m_JewelDataDefs) m_Jewels.Add(jewel.m_JewelDef.m_Id, jewel);
        }
        // The key is the pack's position in the whole list, as GetLevelDataPack returns it.
        // Skipping an invalid pack 1 therefore leaves pack 2 under key 2.
        foreach (var (index, pack) in catalogue.m_LevelPacks.Index())
            if (pack.m_LevelPack.IsValid) m_LevelPackAssets.Register(pack.m_LevelPack, index);
        // Set last, so that routines waiting for it find the rules, lookups and registers filled.
        m_HasFedRules = true;
    }
}
