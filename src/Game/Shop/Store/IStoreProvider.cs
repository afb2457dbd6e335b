using Starveil.Net;

namespace Starveil.Shop;

/// <summary>What the shop needs of the store of the device: prices, and a way to pay.</summary>
public interface IStoreProvider
{
    /// <summary>Opens the store. Ends when it has answered or is taken for closed.</summary>
    IEnumerator Setup();

    /// <summary>Puts the store's prices on offers, and takes those for money out that it does not sell.</summary>
    /// <param name="products">Whose prices will be asked for as well.</param>
    /// <param name="onComplete">Called once, with the same list.</param>
    void FetchItems(List<ShopApi.PurchaseResponse> items, IReadOnlyList<string> products, Action<List<ShopApi.PurchaseResponse>> onComplete);

    /// <summary>The same with what the store has said so far.</summary>
    List<ShopApi.PurchaseResponse> ProcessItems(List<ShopApi.PurchaseResponse> items);

    /// <summary>Null when the store does not sell the product.</summary>
    float? GetPrice(string productId);

    /// <summary>Lets the player pay, and ends in exactly one of the calls.</summary>
    /// <param name="onFail">Is told why, or nothing when the player has changed their mind.</param>
    void PurchaseItem(ShopApi.PurchaseResponse purchase, Action onComplete, Action<string> onFail);
}

/// <summary>The purchase that the player is making at the store.</summary>
public sealed record OngoingStorePurchase(ShopApi.PurchaseResponse m_Purchase, Action m_OnComplete, Action<string> m_OnFail);
