using System.Globalization;
using Starveil.Analytics;
using Starveil.Net;
using Starveil.Ui;
using Grant = Starveil.Rules.PlayerData.PendingServerEvents;

namespace Starveil.Shop;

/// <summary>
/// Handles purchases at the store of the device. The server grants what a receipt proves, and only then is the purchase confirmed to the store. Until
/// that moment the receipt can be handed in again, even by a later run of the game.
/// </summary>
public sealed class OrrinIAPManager(IDeviceStore store) : Component, IStoreProvider, IStoreListener
{
    /// <summary>Every store is opened with at least one product.</summary>
    private const string FirstProduct = "cash1250";

    private const int MostAttempts = 4;
    private const float MostSecondsToOpen = 5, MostSecondsOfSilence = 20;
    private const int SecondsBeforeNextTry = 5, MostSecondsBeforeNextTry = 300;

    /// <summary>The products whose receipts have been sent to the server and not answered yet, by transaction.</summary>
    private readonly Dictionary<string, string> m_HandedIn = [];

    private IStoreController? m_StoreController;
    private bool m_InitializationDone;
    private OngoingStorePurchase? m_OngoingPurchase;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    public IEnumerator Setup()
    {
        m_InitializationDone = false;
        store.Initialize([FirstProduct], MostAttempts, this);
        yield return WaitFor(() => m_InitializationDone, MostSecondsToOpen);
        if (!m_InitializationDone) Log.Error("Initialization failed: the store does not answer");
    }

    public void FetchItems(List<ShopApi.PurchaseResponse> items, IReadOnlyList<string> products, Action<List<ShopApi.PurchaseResponse>> onComplete)
    {
        if (m_StoreController is not { } controller) onComplete(PurchaseManager.RemoveMoneyPurchases(items));
        else StartRoutine(Fetch());

        IEnumerator Fetch()
        {
            var isAnswered = false;
            var sold = items.Where(PurchaseManager.IsForMoney).Select(offer => offer.GetStoreProductId());
            controller.FetchAdditionalProducts([.. sold, .. products], () => isAnswered = true, reason =>
            {
                Log.Error($"Fetching failed: {reason}");
                isAnswered = true;
            });
            yield return WaitFor(() => isAnswered, MostSecondsToOpen);
            if (controller.Products.FirstOrDefault() is { } product) Managers.m_PurchaseManager.m_CurrencyCode = product.Currency;
            onComplete(ProcessItems(items));
        }
    }

    public List<ShopApi.PurchaseResponse> ProcessItems(List<ShopApi.PurchaseResponse> items)
    {
        items.RemoveAll(offer => PurchaseManager.IsForMoney(offer) && FindProduct(offer.GetStoreProductId()) == null);
        foreach (var offer in items.Where(PurchaseManager.IsForMoney))
            offer.purchaseDef.m_Source!.m_Price = GetPrice(offer.GetStoreProductId())!.Value;
        return items;
    }

    public float? GetPrice(string productId) => (float?)FindProduct(productId)?.Price;

    public void PurchaseItem(ShopApi.PurchaseResponse purchase, Action onComplete, Action<string> onFail)
    {
        var productId = purchase.GetStoreProductId();
        if (m_StoreController == null)
        {
            onFail(LocalizedTexts.ErrorInitialize);
        }
        else if (m_OngoingPurchase != null)
        {
            onFail(LocalizedTexts.OngoningPurchase);
        }
        else if (FindProduct(productId) == null)
        {
            onFail(LocalizedTexts.ErrorRetriving);
        }
        else
        {
            m_OngoingPurchase = new(purchase, onComplete, onFail);
            StartRoutine(GiveUpOnSilence(m_OngoingPurchase));
            m_StoreController.InitiatePurchase(productId, payload: GameUtils.GetUserId());
        }
    }

    void IStoreListener.OnInitialized(IStoreController controller) => (m_StoreController, m_InitializationDone) = (controller, true);

    void IStoreListener.OnInitializeFailed(string reason)
    {
        Log.Error($"Initialization failed: {reason}");
        m_InitializationDone = true;
    }

    void IStoreListener.OnServiceDisconnected() =>
        Log.Error("IAP - Unable to connect to the billing service of the store. The player may not have an account on the device.");

    void IStoreListener.OnQueryProductDetailsFailed(int count)
    {
        Log.Error($"IAP - Failed to query product details {count} times.");
        if (count == MostAttempts) ((IStoreListener)this).OnInitializeFailed($"{PurchaseFailureReason.PURCHASING_UNAVAILABLE}");
    }

    void IStoreListener.ProcessPurchase(StorePurchase purchase)
    {
        Log.Info($"Purchase: {purchase.ProductId}", toCrashReport: true);
        if (purchase.Receipt == null) Fail(purchase.ProductId, LocalizedTexts.ErrorNoReceipt);
        // A store may report the same purchase twice.
        else if (m_HandedIn.TryAdd(purchase.TransactionId, purchase.ProductId)) StartRoutine(HandIn(purchase));
    }

    void IStoreListener.OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message)
    {
        // It is not an error if the player cancels.
        var isCancelled = reason == PurchaseFailureReason.USER_CANCELLED;
        var what = IsOngoing(productId) ? "on" : "of not ongoing purchase of";
        if (!isCancelled) Log.Error($"OnPurchaseFailed called {what} product {productId}: {reason}\n{message}".TrimEnd());
        Fail(productId, isCancelled ? "" : $"{reason}");
    }

    private StoreProduct? FindProduct(string id) => m_StoreController?.Products.FirstOrDefault(product => product.Id == id);

    private bool IsOngoing(string productId) => m_OngoingPurchase?.m_Purchase.GetStoreProductId() == productId;

    /// <summary>Ends the purchase that the player is waiting for, if it is of this product.</summary>
    private void Fail(string productId, string message) => End(productId)?.m_OnFail(message);

    private OngoingStorePurchase? End(string productId)
    {
        if (!IsOngoing(productId)) return null;
        var ended = m_OngoingPurchase;
        m_OngoingPurchase = null;
        return ended;
    }

    /// <summary>
    /// Sends a receipt to the server, which grants what it proves. If the server does not answer, this is repeated at growing intervals.
    /// </summary>
    private IEnumerator HandIn(StorePurchase purchase)
    {
        var playerId = GameUtils.GetUserId();
        var (code, grants, message) = (ResponseCode.UNDEFINED, new List<Grant>(), "");
        for (var seconds = SecondsBeforeNextTry; ; seconds = Math.Min(2 * seconds, MostSecondsBeforeNextTry))
        {
            yield return AskForGrants(purchase, (result, granted, text) => (code, grants, message) = (result, granted, text));
            if (!code.IsAway) break;
            if (IsOngoing(purchase.ProductId))
            {
                // The purchase has not failed, but the player should not have to wait for the server.
                Fail(purchase.ProductId, "");
                GameUtils.ShowToast(StoreTexts.OnItsWay);
            }
            // A new purchase means that the server is back. Retry at once then, because the older purchase must be paid for first.
            var (next, other) = (World.Clock.RealTime + seconds, m_OngoingPurchase);
            yield return Wait.Until(() => World.Clock.RealTime > next || (m_OngoingPurchase != null && m_OngoingPurchase != other));
        }
        m_HandedIn.Remove(purchase.TransactionId);

        if (code == ResponseCode.PRECONDITION_FAILED)
        {
            if (IsOngoing(purchase.ProductId)) Fail(purchase.ProductId, message);
            else GameUtils.ShowToast(message);
            m_StoreController!.ConfirmPendingPurchase(purchase);
        }
        else if (code != ResponseCode.SUCCESS)
        {
            Log.Error($"Failed to purchase {purchase.ProductId}: {code}");
            Fail(purchase.ProductId, message);
        }
        // If another player has signed in since, the purchase waits until the buyer is back.
        else if (GameUtils.PlayerData?.id == playerId)
        {
            Settle(purchase, grants);
        }
    }

    private IEnumerator AskForGrants(StorePurchase purchase, Action<ResponseCode, List<Grant>, string> callback)
    {
        var wasPaidOut = false;
        var request = new PurchaseRequest { token = purchase.TransactionId, productId = purchase.ProductId, receipt = purchase.Receipt };
        yield return ShopApi.SendGooglePurchase(request, (code, grant, message) =>
        {
            wasPaidOut = code == ResponseCode.ALREADY_REPORTED;
            if (wasPaidOut) return;
            if (grant != null) Track(purchase, grant);
            callback(code, grant == null ? [] : [grant], message);
        });
        // This receipt has been paid out before. If the game never got that reply, the purchase is still among the player's rewards.
        if (wasPaidOut) yield return PlayerApi.GetRewards((code, rewards, message) => callback(code, rewards?.FindAll(IsPurchase) ?? [], message));
    }

    private static bool IsPurchase(Grant grant) => grant.m_Event is PlayerData.SERVER_EVENTS.SERVER_ITEM or PlayerData.SERVER_EVENTS.EVENT_PURCHASE;

    private void Settle(StorePurchase purchase, List<Grant> grants)
    {
        var ended = End(purchase.ProductId);
        foreach (var grant in grants)
        {
            if (grant.m_PurchaseDef?.m_Id == ended?.m_Purchase.id) GameUtils.GameLogic.ProcessServerEventTracked(grant);
            else Managers.m_EventManager.ApplyUnseen(grant);
        }
        m_StoreController!.ConfirmPendingPurchase(purchase);
        ended?.m_OnComplete();
    }

    private void Track(StorePurchase purchase, Grant grant)
    {
        var product = FindProduct(purchase.ProductId);
        TrackingService.TrackPurchase(purchase.TransactionId, grant.m_PurchaseDef?.m_Id ?? "",
            $"{product?.Price.ToString(CultureInfo.InvariantCulture)}", product?.Currency ?? Managers.m_PurchaseManager.m_CurrencyCode,
            MessageJson.ToJson(purchase));
    }

    /// <summary>
    /// Ends a purchase if the store neither asks the player nor answers for too long. If the store still delivers it later, it is handled as usual.
    /// </summary>
    private IEnumerator GiveUpOnSilence(OngoingStorePurchase purchase)
    {
        var productId = purchase.m_Purchase.GetStoreProductId();
        for (var silence = 0f; silence < MostSecondsOfSilence; silence += World.Clock.RealDeltaTime)
        {
            yield return null;
            if (m_OngoingPurchase != purchase) yield break;
            if (m_StoreController!.IsAskingPlayer || m_HandedIn.ContainsValue(productId)) silence = 0;
        }
        Fail(productId, StoreTexts.NoAnswer);
    }

    private IEnumerator WaitFor(Func<bool> answer, float mostSeconds)
    {
        var end = World.Clock.RealTime + mostSeconds;
        yield return Wait.Until(() => answer() || World.Clock.RealTime > end);
    }
}
