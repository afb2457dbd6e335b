using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;
using static Starveil.Net.ShopApi;

namespace Starveil.Net;

/// <summary>Offers for money. The server grants what the receipt of a store proves; whoever sends the receipt applies it.</summary>
public static class ShopRequests
{
    extension(ShopApi)
    {
        /// <summary>What the player can buy, and what they could if something happened.</summary>
        public static IEnumerator GetPurchases(Action<ResponseCode, PurchasesResponse?, string> callback) =>
            Ask<PurchasesResponse>(response => Server.Get(response, "shop/purchases"), callback);

        /// <summary>Looks at an offer once more, right before the player pays for it.</summary>
        /// <param name="source">Where in the game the player buys it.</param>
        /// <param name="eventId">The live event that it belongs to, else empty.</param>
        public static IEnumerator GetPurchase(string offerId, string source, string eventId, Action<ResponseCode, PurchaseResponse?, string> callback)
        {
            var path = $"shop/purchases/{Escape(offerId)}?source={Escape(source)}" + (eventId == "" ? "" : $"&eventId={Escape(eventId)}");
            return Ask<PurchaseResponse>(response => Server.Get(response, path), callback, Says((BAD_REQUEST, LocalizedTexts.NotAvaliable)));
        }

        /// <summary>Begins an offer whose condition has come true.</summary>
        public static IEnumerator ActivatePurchase(string offerId, Action<ResponseCode, PurchaseResponse?, string> callback) =>
            Ask<PurchaseResponse>(response => Server.Put(response, $"shop/purchases/{Escape(offerId)}/activate"), callback);

        public static IEnumerator SendGooglePurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => SendFromDevice(response, request, "shop/google/purchase"), callback, isNeeded: true);

        public static IEnumerator SendApplePurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => SendFromDevice(response, request, "shop/apple/purchase"), callback,
                Says((ALREADY_REPORTED, ApiTexts.AlreadyReported)));

        public static IEnumerator SendSamsungPurchase(
            PurchaseRequest request, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.PostWithBody(response, request, "shop/samsung/purchase"), callback);

        public static IEnumerator SendSamsungPurchases(
            List<PurchaseRequest> requests, Action<ResponseCode, SamsungPurchasesResponse?, string> callback) =>
            Ask<SamsungPurchasesResponse>(response => Server.PostWithBody(response, requests, "shop/samsung/purchases"), callback);

        /// <summary>Grants an offer without a store, on servers that allow it.</summary>
        public static IEnumerator DebugPurchase(string itemId, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.Post(response, $"shop/debug/purchase?itemId={Escape(itemId)}"), callback);
    }

    /// <summary>What the offer is called in the device's store.</summary>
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
