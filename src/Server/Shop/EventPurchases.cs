using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Backend.Shop;

/// <summary>What live events sell. The rules apply such a purchase to the player's record of the event, which must be ready for it.</summary>
internal static class EventPurchases
{
    /// <summary>Nobody may pay for what their event does not sell now, or what they have paid for and not received yet.</summary>
    public static bool CanPay(PlayerChange change, string? eventId, string purchaseId) =>
        FindOpen(change, eventId, purchaseId) is { } record && !record.GetEventStateBase().HasEnded(change.Now) && !IsOnItsWay(change, eventId!, purchaseId);

    /// <summary>When the event is closed by now, or has had the same purchase, the player gets the things themselves.</summary>
    public static PlayerData.PendingServerEvents Grant(PlayerChange change, string? eventId, ShopItem offer)
    {
        var purchase = offer.m_ShopItem;
        return FindOpen(change, eventId, purchase.m_Id) != null && !IsOnItsWay(change, eventId!, purchase.m_Id)
            ? change.Grant(Change.EVENT_PURCHASE, purchase, [eventId!, purchase.m_Id])
            : change.Grant(Change.SERVER_ITEM, GetContents(purchase));
    }

    /// <summary>An event is about to be closed. Purchases that the game has not applied to it yet become the things themselves.</summary>
    public static void Settle(PlayerChange change, string eventId)
    {
        foreach (var grant in change.Document.m_PendingServerEventsToValidate.Values)
        {
            if (grant.m_Event != Change.EVENT_PURCHASE || grant.m_StringData?[0] != eventId) continue;
            (grant.m_Event, grant.m_StringData, grant.m_PurchaseDef) = (Change.SERVER_ITEM, null, GetContents(grant.m_PurchaseDef!));
        }
    }

    private static IEvent? FindOpen(PlayerChange change, string? eventId, string purchaseId)
    {
        if (eventId == null) return null;
        IEvent? record = (IEvent?)change.Document.GetBattlePassEvent(eventId) ?? change.Document.GetProgressivePurchaseEvent(eventId);
        return record?.GetEventStateBase().m_Claimed == false && record.IsPurchaseValid(purchaseId) ? record : null;
    }

    private static bool IsOnItsWay(PlayerChange change, string eventId, string purchaseId) =>
        change.Document.m_PendingServerEventsToValidate.Values.Any(grant =>
            grant.m_Event == Change.EVENT_PURCHASE && grant.m_StringData is [var id, var purchase] && id == eventId && purchase == purchaseId);

    /// <summary>What a paid step brings stands in its event, for usually it is claimed there.</summary>
    private static PurchaseDef GetContents(PurchaseDef purchase) =>
        GameContent.Definitions.m_ProgressivePurchaseEvents.SelectMany(offer => offer.m_MainProgression!).Select(step => step.f)
            .FirstOrDefault(step => step.m_Id == purchase.m_Id) ?? purchase;
}
