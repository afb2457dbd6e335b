namespace Starveil.Rules;

/// <summary>
/// The one description of anything that can be bought or granted: shop offers, rewards of levels, days, tasks,
/// progressions and live events.
/// </summary>
public sealed class PurchaseDef
{
    public string m_Id = "";
    public List<Item>? m_Items;
    public ShopSource? m_Source;

    /// <summary>The first item of a kind with an id; null when there is none.</summary>
    public Item? GetItem(Global.ITEM_TYPE itemType, int itemId) =>
        m_Items?.Find(item => item.m_ItemType == itemType && item.m_ItemId == itemId);

    /// <summary>One thing granted. What the id and the amount mean depends on the kind.</summary>
    public sealed class Item
    {
        public Global.ITEM_TYPE m_ItemType;
        public int m_ItemId;
        public int m_Amount;

        public Item() { }

        public Item(Global.ITEM_TYPE itemType, int itemId, int amount) => (m_ItemType, m_ItemId, m_Amount) = (itemType, itemId, amount);
    }
}

/// <summary>Where a purchase or a grant comes from.</summary>
public class Source
{
    public Global.SOURCE_TYPE m_SourceType;
}

/// <summary>Where a purchase comes from and what it costs.</summary>
public sealed class ShopSource : Source
{
    public Global.CURRENCY_TYPE m_CurrencyType;
    public long m_PurchaseId;
    public float m_Price;
}
