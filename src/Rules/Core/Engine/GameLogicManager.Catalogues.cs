namespace Starveil.Rules;

/// <summary>Filling the engine with content.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>Adds levels; one with the number of an earlier one replaces it.</summary>
    public void AddLevelPack(List<LevelContainer> levels)
    {
        foreach (var container in levels)
        {
            container.Initialize();
            m_LoadedLevels[container.d.LvlIdx] = container;
        }
    }

    /// <summary>Adds a set with its jewels, whose ids no other set may use.</summary>
    public void AddJewelSet(JewelSetDef set)
    {
        m_LoadedJewelSets.Add(set);
        foreach (var jewel in set.m_JewelDefs)
        {
            jewel.m_SetId = set.m_Id;
            if (!m_LoadedJewels.TryAdd(jewel.m_Id, jewel))
            {
                throw new ContentException($"Jewel {jewel.m_Id} of set {set.m_Id}", nameof(jewel.m_Id), "another jewel has it already");
            }
        }
    }

    /// <summary>Adds a purchase; one with the id of an earlier one replaces it, as the server's offers do.</summary>
    public void AddShopItem(PurchaseDef purchase) => m_LoadedPurchases[purchase.m_Id] = purchase;

    /// <summary>Adds a piece template; one with the external id of an earlier one replaces it.</summary>
    public void AddLogicPiece(Piece piece) => m_LoadedPieces[piece.m_ExternalID] = piece;

    // For these, the first definition with an id is kept.
    public void AddAvatar(AvatarDef avatar) => m_LoadedAvatars.TryAdd(avatar.m_Id, avatar);
    public void AddFrame(FrameDef frame) => m_LoadedFrames.TryAdd(frame.m_Id, frame);
    public void AddTheme(ThemeDef theme) => m_LoadedThemes.TryAdd(theme.m_Id, theme);
    public void AddSkybox(SkyboxDef skybox) => m_LoadedSkyboxes.TryAdd(skybox.m_Id, skybox);
    public void AddPlayerQuest(QuestDef.QUEST_TIME questTime, QuestGroup group) => m_LoadedPlayerQuestGroup.TryAdd(questTime, group);
    public void AddLevelSeeds(int level, List<int> seeds) => m_LevelSeeds.TryAdd(level, seeds);

    // Each of these replaces what was there.

    /// <summary>Sets what each one-time reward grants. The lists are copied, the items are shared.</summary>
    public void AddOneTimeRewards(List<PurchaseDef.Item>?[] rewards) =>
        m_LoadedOneTimeRewards = Array.ConvertAll(rewards, items => items?.ToList() ?? []);

    public void SetProgressionData(ProgressionDef? wealth, ProgressionDef? socialPoints) =>
        (m_WealthProgression, m_SocialPointsProgression) = (wealth, socialPoints);

    public void SetPieceMapping(PieceMappingContainer mapping)
    {
        mapping.Initialize();
        m_MappingContainer = mapping;
    }

    public void AddDailyRewards(DailyRewardsDef? rewards) => m_DailyRewards = rewards;
    public void SetGameConstants(Simulator.GameConstants? constants) => m_GameConstants = constants;
}
