using System.Text.Json;

namespace Starveil.Rules;

/// <summary>
/// Reads the definitions of the rules from the content folder: the board's elements and tuning from board/, everything
/// else from the JSON files of rules/, in the form of <see cref="ContentFormat"/>. Each of these files holds any of the
/// sections below. Lists of the same name add up, so that a set of jewels or a season can have a file of its own.
/// </summary>
public static class RulesContent
{
    private sealed class Sections
    {
        public List<PurchaseDef> Purchases { get; set; } = [];
        public List<JewelSetDef> JewelSets { get; set; } = [];
        public List<AvatarDef> Avatars { get; set; } = [];
        public List<FrameDef> Frames { get; set; } = [];
        public List<ThemeDef> Themes { get; set; } = [];
        public List<SkyboxDef> Rooms { get; set; } = [];
        public Dictionary<QuestDef.QUEST_TIME, QuestGroup> Tasks { get; set; } = [];
        public DailyRewardsDef? DailyRewards { get; set; }
        public Dictionary<Global.ONE_TIME_REWARD_FLAG, List<PurchaseDef.Item>> OneTimeRewards { get; set; } = [];
        public ProgressionDef? Wealth { get; set; }
        public ProgressionDef? Likes { get; set; }
        public PieceMappingContainer? PieceMapping { get; set; }
        public List<LevelContainer> Levels { get; set; } = [];
        public Dictionary<int, List<int>> LevelSeeds { get; set; } = [];
        public List<BattlePassEvent.BattlePassDef> BattlePasses { get; set; } = [];
        public List<EndlessLoopEvent.EndlessLoopDef> EndlessLoops { get; set; } = [];
        public List<ProgressivePurchaseEvent.ProgressivePurchaseDef> ProgressivePurchases { get; set; } = [];
        public List<GenericEvent.GenericEventDef> GenericEvents { get; set; } = [];
    }

    /// <summary>Reads the folder, and refuses what would fail a player later.</summary>
    public static ServerDatabase Read(string contentFolder)
    {
        var database = new ServerDatabase
        {
            m_GameConstants = BoardContent.ReadConstants(File.ReadAllText(Path.Combine(contentFolder, "board", "constants.json"))),
            m_OneTimeRewards = new List<PurchaseDef.Item>?[(int)Global.ONE_TIME_REWARD_FLAG.COUNT],
        };

        foreach (var (id, element) in BoardContent.ReadElements(File.ReadAllText(Path.Combine(contentFolder, "board", "elements.json"))))
        {
            switch (element.GetPiece(id))
            {
                case Block block: database.m_Blocks.Add(block); break;
                case Tile tile: database.m_Tiles.Add(tile); break;
                case Booster booster: database.m_Boosters.Add(booster); break;
            }
        }

        foreach (var path in Directory.GetFiles(Path.Combine(contentFolder, "rules"), "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            Add(database, ReadSections(path));
        }
        ContentCheck.Run(database);
        return database;
    }

    private static Sections ReadSections(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Sections>(File.ReadAllText(path), ContentFormat.Json) ?? new Sections();
        }
        catch (JsonException error)
        {
            throw new ContentException($"{Path.GetFileName(path)}, line {error.LineNumber + 1}", error.Path ?? "$", error.Message.TrimEnd('.'));
        }
    }

    private static void Add(ServerDatabase database, Sections sections)
    {
        database.m_ShopItems.AddRange(sections.Purchases);
        database.m_JewelSets.AddRange(sections.JewelSets);
        database.m_Avatars.AddRange(sections.Avatars);
        database.m_Frames.AddRange(sections.Frames);
        database.m_Themes.AddRange(sections.Themes);
        database.m_Skyboxes.AddRange(sections.Rooms);
        database.m_DailyRewards = sections.DailyRewards ?? database.m_DailyRewards;
        database.m_WealthProgression = sections.Wealth ?? database.m_WealthProgression;
        database.m_SocialPointsProgression = sections.Likes ?? database.m_SocialPointsProgression;
        database.m_MappingContainer.sPM.AddRange(sections.PieceMapping?.sPM ?? []);
        database.m_Levels.AddRange(sections.Levels);
        database.m_LevelsSeeds.AddRange(sections.LevelSeeds.Select(seeds => new Level.Pair<int, List<int>>(seeds.Key, seeds.Value)));
        database.m_BattlePassEvents.AddRange(sections.BattlePasses);
        database.m_EndlessLoopEvents.AddRange(sections.EndlessLoops);
        database.m_ProgressivePurchaseEvents.AddRange(sections.ProgressivePurchases);
        database.m_GenericEvents.AddRange(sections.GenericEvents);

        foreach (var (occasion, items) in sections.OneTimeRewards)
        {
            database.m_OneTimeRewards[(int)occasion] = items;
        }
        foreach (var (period, group) in sections.Tasks)
        {
            group.m_Quests.ForEach(quest => quest.m_QuestTime = period);
            database.m_PlayerQuestsGroups.Add(new(period, group));
        }
    }
}
