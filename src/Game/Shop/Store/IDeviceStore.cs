namespace Starveil.Shop;

/// <summary>
/// The service of a device that sells items for money. It calls its listener at any time, on the main thread. It keeps every purchase until that is
/// confirmed, and until then delivers it again whenever the store is opened.
/// </summary>
public interface IDeviceStore
{
    /// <param name="products">The products that the store should load first.</param>
    /// <param name="mostAttempts">How many times to try to connect before giving up.</param>
    void Initialize(IReadOnlyCollection<string> products, int mostAttempts, IStoreListener listener);
}

/// <summary>Controls a store that is open.</summary>
public interface IStoreController
{
    /// <summary>The products that the store sells, among all that it was asked for.</summary>
    IReadOnlyCollection<StoreProduct> Products { get; }

    /// <summary>Whether the store's own window is open and waits for the player's answer.</summary>
    bool IsAskingPlayer { get; }

    void FetchAdditionalProducts(IReadOnlyCollection<string> products, Action onSuccess, Action<string> onFailure);

    /// <param name="payload">Goes into the store's own records.</param>
    void InitiatePurchase(string productId, string payload);

    void ConfirmPendingPurchase(StorePurchase purchase);
}

/// <summary>Receives the events of a store.</summary>
public interface IStoreListener
{
    void OnInitialized(IStoreController controller);

    void OnInitializeFailed(string reason);

    /// <summary>Called when the store loses its billing service while it is opening.</summary>
    void OnServiceDisconnected();

    /// <summary>Called when the store could not load its products, with the number of failed attempts so far.</summary>
    void OnQueryProductDetailsFailed(int count);

    /// <summary>Called for every purchase that has been paid for, just now or in an earlier run.</summary>
    void ProcessPurchase(StorePurchase purchase);

    void OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message = null);
}

/// <param name="Currency">The currency of the price, such as EUR.</param>
public sealed record StoreProduct(string Id, decimal Price, string Currency);

/// <summary>Something that was paid for.</summary>
/// <param name="Receipt">Proves it to the server.</param>
public sealed record StorePurchase(string TransactionId, string ProductId, string? Receipt);

public enum PurchaseFailureReason { PURCHASING_UNAVAILABLE, PRODUCT_UNAVAILABLE, USER_CANCELLED, PAYMENT_DECLINED, UNKNOWN }
