namespace Starveil.Shop;

/// <summary>
/// The service of a device that sells things for money. It answers its listener whenever it likes, on the main thread, and keeps a purchase until
/// that is confirmed: whatever happens meanwhile, it delivers it again at the next opening.
/// </summary>
public interface IDeviceStore
{
    /// <param name="products">Which it shall know from the start.</param>
    /// <param name="mostAttempts">How often it looks for a connection before it gives up.</param>
    void Initialize(IReadOnlyCollection<string> products, int mostAttempts, IStoreListener listener);
}

/// <summary>The way to a store that is open.</summary>
public interface IStoreController
{
    /// <summary>Those that it sells, among all that it was asked for.</summary>
    IReadOnlyCollection<StoreProduct> Products { get; }

    /// <summary>Its own window is open, and the player has not answered yet.</summary>
    bool IsAskingPlayer { get; }

    void FetchAdditionalProducts(IReadOnlyCollection<string> products, Action onSuccess, Action<string> onFailure);

    /// <param name="payload">Goes into the store's own records.</param>
    void InitiatePurchase(string productId, string payload);

    void ConfirmPendingPurchase(StorePurchase purchase);
}

/// <summary>Hears what the store has to say.</summary>
public interface IStoreListener
{
    void OnInitialized(IStoreController controller);

    void OnInitializeFailed(string reason);

    /// <summary>The store has lost its service on the way to its opening.</summary>
    void OnServiceDisconnected();

    /// <summary>It could not find out about products, by now for the given number of times.</summary>
    void OnQueryProductDetailsFailed(int count);

    /// <summary>Something was paid for, just now or in an earlier run.</summary>
    void ProcessPurchase(StorePurchase purchase);

    void OnPurchaseFailed(string productId, PurchaseFailureReason reason, string? message = null);
}

/// <param name="Currency">In which the price is, such as EUR.</param>
public sealed record StoreProduct(string Id, decimal Price, string Currency);

/// <summary>Something that was paid for.</summary>
/// <param name="Receipt">Proves it to the server.</param>
public sealed record StorePurchase(string TransactionId, string ProductId, string? Receipt);

public enum PurchaseFailureReason { PURCHASING_UNAVAILABLE, PRODUCT_UNAVAILABLE, USER_CANCELLED, PAYMENT_DECLINED, UNKNOWN }
