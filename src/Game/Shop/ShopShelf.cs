using Starveil.Net;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Shop;

/// <summary>What the shop lists, and in which order.</summary>
internal static class ShopShelf
{
    private const int MostKinds = 4;

    /// <summary>
    /// Returns the offers of the server, and everything that the game sells for its own currencies. An entry in both lists is included once, as the
    /// offer.
    /// </summary>
    public static List<ShopOfferEntry> Collect(IReadOnlyList<ShopApi.PurchaseResponse> offers, IEnumerable<PurchaseDef> purchases) =>
    [
        .. offers.Select(offer => new ShopOfferEntry(offer)),
        .. from purchase in purchases
           where purchase.m_Source is { m_SourceType: Global.SOURCE_TYPE.SHOP, m_CurrencyType: not Currency.MONEY }
           where !offers.Any(offer => offer.purchaseDef.m_Id == purchase.m_Id)
           select new ShopOfferEntry(purchase),
    ];

    /// <summary>
    /// Sorts the entries: the most important ones first, then those that end soon or can be bought only once, then bundles before single items, and
    /// each kind from the smallest to the largest.
    /// </summary>
    public static List<ShopOfferEntry> Sort(IEnumerable<ShopOfferEntry> entries) =>
    [
        .. entries.OrderByDescending(entry => entry.m_Priority)
            .ThenByDescending(entry => entry.m_LimitedTime)
            .ThenBy(entry => entry.m_LimitedTime ? entry.m_EndDate ?? DateTimeOffset.MaxValue : default)
            .ThenByDescending(entry => entry.m_OneTime)
            .ThenBy(entry => ItemsOf(entry).Count == 1)
            .ThenBy(entry => ItemsOf(entry).Count == 1 && AmountOf(entry, Currency.AI_TICKETS) != null)
            .ThenBy(entry => entry.m_PurchaseDef.m_Source?.m_Price)
            .ThenBy(entry => AmountOf(entry, Currency.SOFT))
            .ThenByDescending(entry => ItemsOf(entry).Count)
            .ThenBy(entry => AmountOf(entry, Currency.AI_TICKETS)),
    ];

    /// <summary>
    /// Whether the shop lists an entry. It leaves out what events sell in their own popups, what can no longer be bought, and what would take the
    /// diamonds for the player's next jewel.
    /// </summary>
    public static bool IsVisible(ShopOfferEntry entry) =>
        entry.m_PurchaseDef.m_Source?.m_SourceType != Global.SOURCE_TYPE.EVENT && GetSlotType(entry) != ShopSlotType.UNDEFINED
        && !(entry.m_LimitedTime && entry.m_EndDate < GameClock.UtcNow) && !(entry.m_OneTime && entry.m_Bought)
        && !(entry.m_PurchaseDef.m_Source?.m_CurrencyType == Currency.HARD && HasJewelToMake());

    public static ShopSlotType GetSlotType(ShopOfferEntry entry)
    {
        var items = ItemsOf(entry);
        if (items.Count == 0)
        {
            Log.Error("Trying to setup an offer that's null or has no items", withStackTrace: true);
            return ShopSlotType.UNDEFINED;
        }
        var kinds = items.Select(item => (item.m_ItemType, Id: item.m_ItemType == ItemType.CURRENCY ? item.m_ItemId : 0)).Distinct().ToList();
        if (kinds.Count > MostKinds)
        {
            Log.Error("Trying to setup an offer with an amount of item types too large", withStackTrace: true);
            return ShopSlotType.UNDEFINED;
        }
        return kinds is [(ItemType.CURRENCY, var currency)]
            ? (Currency)currency switch
            {
                Currency.SOFT => ShopSlotType.COINS,
                Currency.AI_TICKETS => ShopSlotType.AI_TICKETS,
                Currency.CUSTOMIZATION => ShopSlotType.CUSTOMIZATION_CURRENCY,
                _ => ShopSlotType.BUNDLE,
            }
            : ShopSlotType.BUNDLE;
    }

    private static bool HasJewelToMake() => PersistentManagers.Instance?.m_JewelsManager is { } jewels
        && (jewels.ActiveJewelHasMoreSteps() || jewels.GetNextProgressionJewelDef() != null);

    private static List<Item> ItemsOf(ShopOfferEntry entry) => entry.m_PurchaseDef.m_Items ?? [];

    private static int? AmountOf(ShopOfferEntry entry, Currency currency) => entry.m_PurchaseDef.GetItem(ItemType.CURRENCY, (int)currency)?.m_Amount;
}
