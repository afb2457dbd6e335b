namespace Starveil.Rules;

/// <summary>A purchase as the shop offers it: what it is called, where it stands, and when it is to be had.</summary>
public sealed class ShopItem
{
    public string m_NameTID = "";
    public bool m_IsOneTimePurchase;

    /// <summary>How often a sale between two dates comes back; undefined for one that does not.</summary>
    public PurchaseScheduleTime m_ScheduleTime;

    /// <summary>What has to happen in the game before it is offered, and for which level or number of tickets.</summary>
    public PurchaseClientTrigger m_ClientTrigger;
    public int m_ClientTriggerValue;

    /// <summary>How long it is offered from then on; null for ever.</summary>
    public int? m_DurationInMinutes;

    public DateTimeOffset? m_StartDate;
    public DateTimeOffset? m_EndDate;
    public PurchaseEventType m_EventType;
    public PurchaseFlag m_Flag;
    public int m_Priority;

    /// <summary>The percentage that its popup says the player saves.</summary>
    public int m_Discount;

    /// <summary>What the player gets and pays.</summary>
    public PurchaseDef m_ShopItem = new();

    public ShopSource? m_Source => m_ShopItem.m_Source;

    public bool m_IsLimitedTimePurchase => m_DurationInMinutes != null || m_EndDate != null;

    public bool IsSoldForMoney => m_Source?.m_CurrencyType == Global.CURRENCY_TYPE.MONEY;

    /// <summary>A live event sells it, not the shop.</summary>
    public bool IsOfEvent => m_Source?.m_SourceType == Global.SOURCE_TYPE.EVENT;

    /// <summary>What it is called in the store of the device.</summary>
    public string StoreProductId => $"starveil.{m_ShopItem.m_Id.ToLowerInvariant()}";
}

/// <summary>What the game watches for before it asks for an offer.</summary>
public enum PurchaseClientTrigger { NONE = 0, LEVEL = 1, ATELIERS_EQ_OR_LOWER_TO = 2 }

public enum PurchaseEventType { GENERIC = 0, STARTER_PACK = 1, ATELIER_PACK = 2 }

public enum PurchaseFlag { NONE = 0, POPULAR = 1, BEST_VALUE = 2, ONE_TIME = 3 }

public enum PurchaseScheduleTime { UNDEFINED = 0, DAILY = 1, WEEKLY = 2, BIWEEKLY = 3, MONTHLY = 4, ANNUALY = 5 }
