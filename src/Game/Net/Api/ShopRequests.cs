using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;
using static Starveil.Net.ShopApi;

namespace Starveil.Net;

/// <summary>Offers for real money. The server grants what the receipt of a store proves. The caller has to apply it.</summary>
public static class ShopRequests
{
    extension(ShopApi)
    {
        /// <summary>Requests the offers that the player can buy now, and those that something in the game would trigger.</summary>
        public static IEnumerator GetPurchases(Action<ResponseCode, PurchasesResponse?, string> callback) =>
            Ask<PurchasesResponse>(response => Server.Get(response, "shop/purchases"), callback);

        /// <summary>Requests an offer once more, right before the player pays for it.</summary>
        /// <param name="source">Where in the game the player buys it.</param>
        /// <param name="eventId">The live event that the offer belongs to; empty if there is none.</param>
        public static IEnumerator GetPurchase(string offerId, string source, string eventId, Action<ResponseCode, PurchaseResponse?, string> callback)
        {
            var path = $"shop/purchases/{Escape(offerId)}?source={Escape(source)}" + (eventId == "" ? "" : $"&eventId={Escape(eventId)}");
            return Ask<PurchaseResponse>(response => Server.Get(response, path), callback, Says((BAD_REQUEST, LocalizedTexts.NotAvaliable)));
        }

        /// <summary>Activates an offer whose condition has been met.</summary>
        public static IEnumerator ActivatePurchase(string offerId, Action<ResponseCode, PurchaseResponse?, string> callback) =>
            Ask<PurchaseResponse>(response => Server.Put(response, $"shop/purchases/{Escape(offerId)}/activate"), callback);

        /// <summary>Requests what the player can spend in the practice store.</summary>
        public static IEnumerator GetPurse(Action<ResponseCode, PurseResponse?, string> callback) =>
            Ask<PurseResponse>(response => Server.Get(response, "shop/purse"), callback, isNeeded: true);

        /// <param name="callback">Called with PRECONDITION_FAILED if the practice purse could not pay. The receipt is worthless then.</param>
        public static IEnumerator SendGooglePurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => SendFromDevice(response, request, "shop/google/purchase"), callback,
                Says((PRECONDITION_FAILED, StoreTexts.PurseTooSmall)), isNeeded: true);

        public static IEnumerator SendApplePurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => SendFromDevice(response, request, "shop/apple/purchase"), callback,
                Says((ALREADY_REPORTED, ApiTexts.AlreadyReported)));

        public static IEnumerator SendSamsungPurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.PostWithBody(response, request, "shop/samsung/purchase"), callback);

        /// <param name="requests">Up to 20.</param>
        public static IEnumerator SendSamsungPurchases(
            List<PurchaseRequest> requests, Action<ResponseCode, SamsungPurchasesResponse?, string> callback) =>
            Ask<SamsungPurchasesResponse>(response => Server.PostWithBody(response, requests, "shop/samsung/purchases"), callback);

        /// <summary>Grants an offer without a store, on servers that allow it.</summary>
        public static IEnumerator DebugPurchase(string itemId, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.Post(response, $"shop/debug/purchase?itemId={Escape(itemId)}"), callback);
    }

    /// <summary>The id of the offer's product in the device's store.</summary>
    public static string GetStoreProductId(this PurchaseResponse offer) => ProductId(offer.externalPlatformIds, offer.iapPurchaseId);

    public static string GetStoreProductId(this PurchaseTriggerResponse trigger) => ProductId(trigger.externalPlatformIds, trigger.iapPurchaseId);

    private static string ProductId(Dictionary<string, string>? ids, string usual) =>
        ids?.GetValueOrDefault(PurchaseManager.GetPaymentPlatform()) ?? usual;

    private static IEnumerator SendFromDevice<T>(WebRequestClient.RequestResponse<T> response, PurchaseRequest request, string path)
    {
        Server.SetOneShotHeader("DeviceId", DeviceIdentity.UniqueId);
        return Server.PostWithBody(response, request, path);
    }
}
