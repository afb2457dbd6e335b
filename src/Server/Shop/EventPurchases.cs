using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Backend.Shop;

/// <summary>What live events sell. The rules apply such a purchase to the player's record of the event, which must be ready for it.</summary>
internal static class EventPurchases
{
    /// <summary>Nobody may pay for what their event does not sell now.</summary>
    public static bool CanPay(PlayerChange change, string? eventId, string purchaseId) =>
        FindReady(change, eventId, purchaseId)?.GetEventStateBase().HasEnded(change.Now) == false;

    /// <summary>It is paid for, and the game has not said yet that it has arrived.</summary>
    public static bool IsOnItsWay(PlayerChange change, string purchaseId) =>
        change.Document.m_PendingServerEventsToValidate.Values.Any(grant => grant.m_PurchaseDef?.m_Id == purchaseId);

    /// <summary>When the event is forgotten by now, or has had the same purchase, the player gets the things themselves.</summary>
    public static PlayerData.PendingServerEvents Grant(PlayerChange change, string? eventId, ShopItem offer)
    {
        var purchase = offer.m_ShopItem;
        return FindReady(change, eventId, purchase.m_Id) != null && !IsOnItsWay(change, purchase.m_Id)
            ? change.Grant(Change.EVENT_PURCHASE, purchase, [eventId!, purchase.m_Id])
            : change.Grant(Change.SERVER_ITEM, GetContents(purchase));
    }

    private static IEvent? FindReady(PlayerChange change, string? eventId, string purchaseId)
    {
        if (eventId == null) return null;
        IEvent? record = (IEvent?)change.Document.GetBattlePassEvent(eventId) ?? change.Document.GetProgressivePurchaseEvent(eventId);
        return record?.IsPurchaseValid(purchaseId) == true ? record : null;
    }

    /// <summary>What a paid step brings stands in its event, for usually it is claimed there.</summary>
    private static PurchaseDef GetContents(PurchaseDef purchase) =>
        GameContent.Definitions.m_ProgressivePurchaseEvents.SelectMany(offer => offer.m_MainProgression!).Select(step => step.f)
            .FirstOrDefault(step => step.m_Id == purchase.m_Id) ?? purchase;
}
