using Starveil.Net;

namespace Starveil.Shop;

/// <summary>One thing for sale, as the shop lists it.</summary>
/// <param name="m_Name">The text id of the name; empty for a purchase that is not an offer of the server.</param>
public sealed record ShopOfferEntry(
    PurchaseDef m_PurchaseDef,
    int m_Priority = 0,
    string m_Name = "",
    bool m_OneTime = false,
    bool m_LimitedTime = false,
    DateTimeOffset? m_EndDate = null,
    PurchaseFlag m_Flag = PurchaseFlag.NONE,
    bool m_Bought = false)
{
    public ShopOfferEntry(ShopApi.PurchaseResponse offer)
        : this(offer.purchaseDef, offer.priority, offer.name, offer.oneTime, offer.limitedTime, offer.endDate, offer.flag, offer.bought)
    {
    }
}

/// <summary>Which card an entry of the shop gets.</summary>
public enum ShopSlotType
{
    UNDEFINED = 0,

    /// <summary>Coins only.</summary>
    COINS = 1,
    BUNDLE_1_SLOT = 2,
    BUNDLE_2_SLOTS = 3,
    BUNDLE_3_SLOTS = 4,
    BATTLEPASS = 5,

    /// <summary>Atelier tickets only.</summary>
    AI_TICKETS = 6,

    /// <summary>Several kinds of items, or a single kind that has no type of its own here.</summary>
    BUNDLE = 7,

    /// <summary>Lustre only.</summary>
    CUSTOMIZATION_CURRENCY = 8,
}
