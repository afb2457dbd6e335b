/*
 * Joins the definitions of the rules with their words and pictures into one DataCollection. The
 * static Read creates a reader, whose constructor first builds the shop items, rooms and events,
 * because sets and jewels point to these same objects. The private Read then converts everything
 * else, one small method for each kind of definition. Missing names and descriptions mostly become
 * empty references and missing pictures become null, but a set reward that is not a shop item
 * stops the reading.
 */
using Starveil.Characters;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Jewels;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Content;

/// <summary>Puts the catalogue together: the definitions of the rules, their words from content/catalogue, and painted pictures.</summary>
internal sealed class CatalogueReader
{
    /// <summary>The amounts up to which a heap of coins stands, one coin more for each.</summary>
    private static readonly int[] Heaps = [300, 1000, 3300, 6000, 13000, 75000];

    // Sharp in a profile, where it is largest.
    private const int EdgeOfPortrait = 320;

    private readonly ServerDatabase m_Rules;
    private readonly CatalogueWords m_Words;
    /// <summary>
    /// By purchase id. The rewards of the sets and the list of available items share these objects,
    /// so a change to one shows in both.
    /// </summary>
    private readonly Dictionary<string, ShopItem> m_ShopItems;
    private readonly List<SkyboxDataDef> m_Rooms;
    private readonly List<EventDataDef> m_Events;

    private CatalogueReader(ServerDatabase rules, CatalogueWords words)
    {
        (m_Rules, m_Words) = (rules, words);
        // ToDictionary throws if two purchases have the same id, so ids must be unique in the
        // rules.
        m_ShopItems = rules.m_ShopItems.ToDictionary(purchase => purchase.m_Id, purchase => new ShopItem { m_ShopItem = purchase });
        // ToRoom is static and uses no field, so it can run before the reader is complete. The
        // rooms must exist before ToSet looks for them.
        m_Rooms = rules.m_Skyboxes.ConvertAll(ToRoom);
        m_Events = [.. rules.GetEventDefs().Select(definition => new EventDataDef { m_TemplateId = definition.m_TemplateId! })];
    }

    /// <param name="report">Is told of things without a name or a picture.</param>
    public static DataCollection Read(
        ServerDatabase rules, string contentFolder, IReadOnlyList<DataCollection.LevelPackDef> packs, Action<string> report) =>
        new CatalogueReader(rules, new CatalogueWords(Path.Combine(contentFolder, "catalogue"), report)).Read(packs);

    private DataCollection Read(IReadOnlyList<DataCollection.LevelPackDef> packs)
    {
        // One progression jewel is enough to put a whole set under true. ToLookup converts each
        // set right here, once, and keeps their order within both groups. A key without sets gives
        // an empty sequence, so neither list below needs a check.
        var sets = m_Rules.m_JewelSets.ToLookup(set => set.m_JewelDefs.Exists(jewel => jewel.m_IsProgression), ToSet);
        return new()
        {
            m_GameConstans = m_Rules.m_GameConstants!,
            m_LevelPacks = packs,
            m_PieceMapping = m_Rules.m_MappingContainer,
            m_JewelSetData = [.. sets[true]],
            m_MarketSetData = [.. sets[false]],
            m_AllTimeEvents = m_Events,
            m_AvaliableShopItems = [.. m_ShopItems.Values],
            m_DailyRewards = new(m_Rules.m_DailyRewards!),
            m_PlayerQuestsGroups = m_Rules.m_PlayerQuestsGroups.ConvertAll(ToTasks),
            m_AvailableAvatars = m_Rules.m_Avatars.ConvertAll(ToAvatar),
            m_AvailableFrames = m_Rules.m_Frames.ConvertAll(ToFrame),
            m_AvailableThemes = m_Rules.m_Themes.ConvertAll(ToTheme),
            m_AvailableSkyboxes = m_Rooms,
            m_LevelsSeeds = m_Rules.m_LevelsSeeds,
            m_ABTestingConfig = m_Words.Groups,
            m_RarityData = new() { m_Rarities = m_Words.Rarities },
            m_TitlesData = new() { m_Titles = [.. m_Words.Titles.OrderBy(title => title.m_Wealth)] },
            m_GenericAssets = GetGenericAssets(),
            m_TeamBanners = new() { m_Banners = TeamBanner.All },
            m_WealthProgression = new() { m_Def = m_Rules.m_WealthProgression! },
            m_SocialPointsProgression = new() { m_Def = m_Rules.m_SocialPointsProgression! },
            m_OneTimeRewardsData = new() { m_Rewards = GetGifts() },
        };
    }

    /// <summary>
    /// Every reward id of a star must be the id of a shop item, or the indexer throws. A default
    /// room that is not in the list is tolerated: Find then simply gives no room. The tag colour is
    /// used twice, for the tag itself and for the slot's background.
    /// </summary>
    private JewelSetDataDef ToSet(JewelSetDef set)
    {
        var (name, tag) = m_Words.Find(m_Words.Sets, set.m_Id, "set");
        return new()
        {
            m_JewelSetDef = set,
            m_JewelDataDefs = set.m_JewelDefs.ConvertAll(ToJewel),
            m_LocalizedName = name ?? TextReference.None,
            m_SetTagColor = tag,
            m_SetSlotBackground = ItemPictures.Slot(tag),
            m_SkyboxDataDef = m_Rooms.Find(room => room.m_Id == set.m_DefaultSkyboxId),
            m_SetCompletionData = set.m_SetCompletionData.ConvertAll(star => new JewelSetDataDef.SetCompletionData
            {
                m_RequirementType = star.m_RequirementType,
                m_RequirementAmount = star.m_RequirementAmount,
                m_Rewards = star.m_Rewards.ConvertAll(reward => m_ShopItems[reward]),
            }),
        };
    }

    /// <summary>
    /// A jewel without a recipe still gets its text key, with an empty string in place of the
    /// recipe's name. The pictures and the builder template are only given as locations here. Both
    /// pictures are separate objects made from the same location.
    /// </summary>
    private JewelDataDef ToJewel(JewelDef jewel)
    {
        var recipe = m_Rules.m_JewelRecipes.Find(recipe => recipe.Id == jewel.m_Id);
        var picture = new AssetReference(JewelPictures.SOURCE, $"{jewel.m_Id}");
        return new()
        {
            m_JewelDef = jewel,
            m_LocalizedName = new($"JEWELRY/NAMES/TID_JEWEL_{jewel.m_Id}", recipe?.Name ?? ""),
            m_LocalizedDescription = m_Words.Find(m_Words.Stories, jewel.m_Id, "jewel") ?? TextReference.None,
            m_ReferenceEvent = FindPass(jewel),
            m_JewelPreview = new() { m_SmallImage = new(picture), m_BattlePassImage = new(picture) },
            m_JewelView = new() { m_BuilderTemplate = new(ContentFolder.Jewel(jewel.m_Id)) },
        };
    }

    /// <summary>The season pass that has the jewel on one of its steps.</summary>
    private EventDataDef? FindPass(JewelDef jewel)
    {
        // Looks only at the first part of each step's pair. If several passes offer the jewel, the
        // first in the list wins.
        var pass = m_Rules.m_BattlePassEvents.Find(pass =>
            pass.m_SecondaryProgression!.Exists(step => step.f.GetItem(Global.ITEM_TYPE.JEWEL, jewel.m_Id) != null));
        // Returns the object that is also in the list of all events, not a copy. Without a pass
        // the id compared is null, which matches nothing as long as every event has an id.
        return m_Events.Find(template => template.m_TemplateId == pass?.m_TemplateId);
    }

    private static SkyboxDataDef ToRoom(SkyboxDef definition)
    {
        // Matched by id, so the order of Room.All does not matter. A definition without a painted
        // room keeps its asset location, but has an empty name and no picture.
        var room = Room.All.Find(room => room.Id == definition.m_Id);
        return new()
        {
            m_Id = definition.m_Id,
            m_Def = definition,
            m_NameTID = new($"ROOMS/TID_ROOM_{definition.m_Id}", room?.Name ?? ""),
            m_Sprite = room == null ? null : new PaintedPicture((canvas, area) => canvas.RoomPicture(room, area)),
            m_AssetRef = new(ContentFolder.Room(definition.m_Id)),
        };
    }

    private static AvatarDataDef ToAvatar(AvatarDef definition)
    {
        // The id is a position in Avatars.All, unlike the ids of rooms and frames: id 0 takes the
        // first portrait, and an id outside the list takes none. Reordering or removing portraits
        // would therefore give existing ids another face.
        var portrait = Avatars.All.ElementAtOrDefault(definition.m_Id);
        return new()
        {
            m_Id = definition.m_Id,
            m_AvatarDef = definition,
            m_NameTID = new($"AVATARS/TID_AVATAR_{definition.m_Id}", portrait?.Name ?? ""),
            m_Sprite = portrait == null ? null : new FinePicture((canvas, area) => Avatars.Draw(canvas, area, portrait), EdgeOfPortrait),
        };
    }

    private static FrameDataDef ToFrame(FrameDef definition)
    {
        // Matched by id, not by position. An unknown id leaves the sprite null, but the frame
        // stays in the list.
        var frame = Array.Find(AvatarFrames.All, frame => frame.Id == definition.m_Id);
        return new()
        {
            m_FrameDef = definition,
            m_Sprite = frame == null ? null : new PaintedPicture((canvas, area) => AvatarFrames.Draw(canvas, area, null, frame)),
        };
    }

    /// <summary>
    /// There is no fallback here: both colours are passed on just as the lookup gives them, even
    /// for an unknown id.
    /// </summary>
    private ThemeDataDef ToTheme(ThemeDef definition)
    {
        var (ground, accent) = m_Words.Find(m_Words.Themes, definition.m_Id, "theme");
        return new() { m_ThemeDef = definition, m_Color = ground, m_Accent = accent };
    }

    /// <summary>
    /// Keeps the time of the group as the key and the order of its tasks. The reward is wrapped,
    /// not converted.
    /// </summary>
    private Level.Pair<QuestDef.QUEST_TIME, DataCollection.QuestGroup> ToTasks(Level.Pair<QuestDef.QUEST_TIME, QuestGroup> group)
    {
        var tasks = group.s.m_Quests.ConvertAll(task => new QuestDataDef
        {
            m_QuestDef = task,
            m_Description = m_Words.Find(m_Words.Tasks, task.m_Id, "task") ?? TextReference.None,
        });
        return new(group.f, new() { m_Reward = new() { logicProgression = group.s.m_Reward }, m_AvaliableQuests = tasks });
    }

    private Dictionary<Global.ONE_TIME_REWARD_FLAG, OneTimeRewardsData.RewardData> GetGifts()
    {
        var gifts = new Dictionary<Global.ONE_TIME_REWARD_FLAG, OneTimeRewardsData.RewardData>();
        // The position in the list is the numeric value of the flag. With items at 0 and 2 and
        // null at 1, the result has entries for flags 0 and 2 only.
        foreach (var (occasion, items) in m_Rules.m_OneTimeRewards.Index())
        {
            // An unused flag must stay in the list as null, or all later gifts would move to the
            // wrong flag. Skipping it before the lookup also means that no words are sought for
            // it.
            if (items == null) continue;
            var words = m_Words.Find(m_Words.Gifts, (Global.ONE_TIME_REWARD_FLAG)occasion, "gift");
            // The upper level is split in two: 40 becomes true and 40, null becomes false and 0.
            // The 0 therefore means something only together with m_HasMaxLevel.
            gifts[(Global.ONE_TIME_REWARD_FLAG)occasion] = new()
            {
                m_Items = items,
                m_Title = words.Title ?? TextReference.None,
                m_Subtitle = words.Subtitle ?? TextReference.None,
                m_LevelReq = words.From,
                m_HasMaxLevel = words.Below != null,
                m_MaxLevel = words.Below ?? 0,
            };
        }
        return gifts;
    }

    /// <summary>
    /// Boosters and power-ups find their words by the text of their key, in one common table, so a
    /// renamed key loses its words. The heaps are numbered from 1: the amount 300 gets Coins(1) and
    /// 75000 gets Coins(6).
    /// </summary>
    private GenericAssets GetGenericAssets() => new()
    {
        m_Boosters = ItemPictures.Boosters.ToDictionary(booster => booster.Key, booster => ToElement($"{booster.Key}", booster.Value)),
        m_Powerups = ItemPictures.PowerUps.ToDictionary(powerUp => powerUp.Key, powerUp => ToElement($"{powerUp.Key}", powerUp.Value)),
        m_Currencies = ItemPictures.Currencies,
        m_Gold = [.. Heaps.Select((amount, index) => new GenericAssets.GoldImage(amount, ItemPictures.Coins(index + 1)))],
        m_SuperLightBallSprite = ItemPictures.GoldenBall,
        m_DefaultRewardImage = ItemPictures.Gift,
        m_GallerySlotImage = ItemPictures.GallerySlot,
        m_InfiniteLives = ItemPictures.InfiniteLives,
        m_StarGoalSprites = ItemPictures.Stars,
        m_BattlepassBundleImages = ItemPictures.Bundles,
        m_DailyTasksBubbleSprite = ItemPictures.TaskList,
        m_DailyTasksBackgroundColor = Palette.Go.Base,
    };

    /// <summary>
    /// Each of the three texts falls back on its own, so an item may have a name but no description
    /// or action.
    /// </summary>
    private GenericAssets.ElementsData ToElement(string kind, IPicture picture)
    {
        var (name, description, action) = m_Words.Find(m_Words.Items, kind, "item");
        return new(picture, name ?? TextReference.None, description ?? TextReference.None, action ?? TextReference.None);
    }
}
