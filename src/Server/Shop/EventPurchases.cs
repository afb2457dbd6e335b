using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Backend.Shop;

/// <summary>
/// Purchases that belong to a live event. The rules apply them to the player's record of the event, which has to be ready for them.
/// </summary>
internal static class EventPurchases
{
    /// <summary>Whether the player's event is selling this right now. If not, the player must not pay for it.</summary>
    public static bool CanPay(PlayerChange change, string? eventId, string purchaseId) =>
        FindReady(change, eventId, purchaseId)?.GetEventStateBase().HasEnded(change.Now) == false;

    /// <summary>Whether the purchase is paid for, but the game has not yet confirmed that it has arrived.</summary>
    public static bool IsOnItsWay(PlayerChange change, string purchaseId) =>
        change.Document.m_PendingServerEventsToValidate.Values.Any(grant => grant.m_PurchaseDef?.m_Id == purchaseId);

    /// <summary>Applies a purchase to its event. If the event is gone, or already has this purchase, the player gets the items directly.</summary>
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

    /// <summary>
    /// Returns the items of a purchase. Those of a paid step are defined in its event, because that is where the player usually claims them.
    /// </summary>
    private static PurchaseDef GetContents(PurchaseDef purchase) =>
        GameContent.Definitions.m_ProgressivePurchaseEvents.SelectMany(offer => offer.m_MainProgression!).Select(step => step.f)
            .FirstOrDefault(step => step.m_Id == purchase.m_Id) ?? purchase;
}
