namespace Starveil.Rules;

/// <summary>A purchase as the shop offers it, with its name, its badge and the time when it is available.</summary>
public sealed class ShopItem
{
    public string m_NameTID = "";
    public bool m_IsOneTimePurchase;

    /// <summary>How often a sale between two dates is repeated; undefined if it is not.</summary>
    public PurchaseScheduleTime m_ScheduleTime;

    /// <summary>
    /// What must happen in the game before the purchase is offered. The value is the level or the number of tickets that triggers it.
    /// </summary>
    public PurchaseClientTrigger m_ClientTrigger;
    public int m_ClientTriggerValue;

    /// <summary>How long the purchase is offered after that; null for no limit.</summary>
    public int? m_DurationInMinutes;

    public DateTimeOffset? m_StartDate;
    public DateTimeOffset? m_EndDate;
    public PurchaseEventType m_EventType;
    public PurchaseFlag m_Flag;
    public int m_Priority;

    /// <summary>The discount that the popup displays, in percent.</summary>
    public int m_Discount;

    /// <summary>What the player gets and pays.</summary>
    public PurchaseDef m_ShopItem = new();

    public ShopSource? m_Source => m_ShopItem.m_Source;

    public bool m_IsLimitedTimePurchase => m_DurationInMinutes != null || m_EndDate != null;

    public bool IsSoldForMoney => m_Source?.m_CurrencyType == Global.CURRENCY_TYPE.MONEY;

    /// <summary>Whether a live event sells the purchase, instead of the shop.</summary>
    public bool IsOfEvent => m_Source?.m_SourceType == Global.SOURCE_TYPE.EVENT;

    /// <summary>The id of the purchase in the device's app store.</summary>
    public string StoreProductId => $"starveil.{m_ShopItem.m_Id.ToLowerInvariant()}";
}

/// <summary>What the game watches for before it asks for an offer.</summary>
public enum PurchaseClientTrigger { NONE = 0, LEVEL = 1, ATELIERS_EQ_OR_LOWER_TO = 2 }

public enum PurchaseEventType { GENERIC = 0, STARTER_PACK = 1, ATELIER_PACK = 2 }

public enum PurchaseFlag { NONE = 0, POPULAR = 1, BEST_VALUE = 2, ONE_TIME = 3 }

public enum PurchaseScheduleTime { UNDEFINED = 0, DAILY = 1, WEEKLY = 2, BIWEEKLY = 3, MONTHLY = 4, ANNUALY = 5 }
