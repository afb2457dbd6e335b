using Starveil.Net;

namespace Starveil.Shop;

/// <summary>What the shop needs from the store of the device: prices, and a way to pay.</summary>
public interface IStoreProvider
{
    /// <summary>Opens the store. Returns when the store has answered, or has not answered in time.</summary>
    IEnumerator Setup();

    /// <summary>Sets the store's prices on the offers, and removes offers for money that the store does not sell.</summary>
    /// <param name="products">Further products whose prices are needed.</param>
    /// <param name="onComplete">Called once, with the same list.</param>
    void FetchItems(List<ShopApi.PurchaseResponse> items, IReadOnlyList<string> products, Action<List<ShopApi.PurchaseResponse>> onComplete);

    /// <summary>Like <see cref="FetchItems"/>, but only with the products that the store has already loaded.</summary>
    List<ShopApi.PurchaseResponse> ProcessItems(List<ShopApi.PurchaseResponse> items);

    /// <summary>Returns the price of a product; null if the store does not sell it.</summary>
    float? GetPrice(string productId);

    /// <summary>Lets the player pay. Exactly one of the callbacks is called in the end.</summary>
    /// <param name="onFail">Called with the reason, which is empty if the player has cancelled the purchase.</param>
    void PurchaseItem(ShopApi.PurchaseResponse purchase, Action onComplete, Action<string> onFail);
}

/// <summary>The purchase that the player is making at the store.</summary>
public sealed record OngoingStorePurchase(ShopApi.PurchaseResponse m_Purchase, Action m_OnComplete, Action<string> m_OnFail);
