using Starveil.Content;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.App;

/// <summary>The order, names and pictures of rewards.</summary>
public static partial class GameUtils
{
    // Types that are not listed come after these, in the order of the enumeration.
    private static readonly ItemType[] m_ItemOrder =
    [
        ItemType.GAMEPLAY_POWERUP, ItemType.CURRENCY, ItemType.GAMEPLAY_BOOSTER, ItemType.INF_GAMEPLAY_BOOSTER, ItemType.INF_LIFES,
    ];

    /// <summary>The banner of a team, by its number.</summary>
    public static IPicture? GetTeamBannerSprite(int logoId) => DataManager.GetTeamBannersData()?.GetBanner(logoId);

    /// <summary>Returns new items in the order in which players see them, with the amounts of equal items added up.</summary>
    public static List<Item> MergeItems(IEnumerable<Item> items)
    {
        var merged = items.GroupBy(item => (item.m_ItemType, item.m_ItemId))
            .Select(same => new Item(same.Key.m_ItemType, same.Key.m_ItemId, same.Sum(item => item.m_Amount))).ToList();
        merged.Sort(CompareItems);
        return merged;
    }

    public static bool IsExtraMoves(Item item) => item is { m_ItemType: ItemType.CURRENCY, m_ItemId: (int)Global.CURRENCY_TYPE.MOVES };

    /// <summary>Leaves out extra moves outside of levels, where the player would not get them.</summary>
    public static List<Item> WithoutLostMoves(IEnumerable<Item> items) => [.. items.Where(item => PersistentManagers.IsInLevel || !IsExtraMoves(item))];

    /// <summary>Negative when the first item is shown before the second.</summary>
    public static int CompareItems(Item a, Item b)
    {
        return a.m_ItemType == b.m_ItemType ? a.m_ItemId.CompareTo(b.m_ItemId) : Rank(a.m_ItemType).CompareTo(Rank(b.m_ItemType));

        static int Rank(ItemType type) => Array.IndexOf(m_ItemOrder, type) is >= 0 and var place ? place : m_ItemOrder.Length + (int)type;
    }

    /// <summary>Returns the name of an item or, for things that are counted, its amount. Other items have neither.</summary>
    /// <param name="onSprite">
    /// Receives the picture; null if there is none. The picture of a jewel may have to be loaded first. Not called for an unknown jewel.
    /// </param>
    public static string GetItemNameAndSprite(int id, ItemType type, int amount, Action<IPicture?>? onSprite = null)
    {
        if (type == ItemType.JEWEL)
        {
            if (DataManager.GetJewelDataDef(id) is not { } jewel) return "";
            if (onSprite != null) jewel.m_JewelPreview.m_SmallImage.Load(onSprite);
            return $"{jewel.m_LocalizedName}";
        }
        onSprite?.Invoke(DataManager.GetGenericAssets()?.GetItemSprite(id, type));
        return ItemKind.Find(type) switch
        {
            { IsListedByName: true } kind => kind.Name(id) ?? "",
            { } => TextFormatter.FormatItemAmount(type, amount, forEver: false),
            null => "",
        };
    }

    /// <summary>The key of the purchase that brings more of a booster to take into a level; empty if the booster cannot be bought.</summary>
    public static string GetPreBoosterKey(BoosterKind kind) => kind switch
    {
        BoosterKind.ROCKET => "PreBooster_Rocket",
        BoosterKind.BOMB => "PreBooster_Bomb",
        BoosterKind.DISCO => "PreBooster_Disco",
        _ => "",
    };

    /// <summary>The key of the purchase that brings more of a power-up; empty if it cannot be bought.</summary>
    public static string GetPowerUpName(PowerUpKind type) => type switch
    {
        PowerUpKind.SINGLE => "PowerUp_Hammer",
        PowerUpKind.ROW => "PowerUp_Arrow",
        PowerUpKind.COLUMN => "PowerUp_Canon",
        PowerUpKind.SHUFFLER => "PowerUp_Shuffle",
        PowerUpKind.GOLDIFIER => "PowerUp_Goldify",
        _ => "",
    };

    /// <summary>How full a bar is, from 0 to 1, if all steps have the same width, no matter how many points each of them takes.</summary>
    /// <param name="steps">The points that each step takes.</param>
    public static float SegmentedProgress(int value, IReadOnlyList<int> steps)
    {
        var start = 0;
        for (var done = 0; done < steps.Count; start += steps[done++])
            if (value < start + steps[done]) return (done + (value - start) / (float)steps[done]) / steps.Count;
        return 1;
    }
}
