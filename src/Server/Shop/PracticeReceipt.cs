namespace Starveil.Backend.Shop;

/// <summary>The receipts of the practice store, which takes no real money: "practice:", the token of the purchase, and the product.</summary>
internal static class PracticeReceipt
{
    private const int LengthOfToken = 32;

    /// <summary>Returns the offer that was bought; null if the receipt doesn't match the request.</summary>
    public static ShopItem? FindOffer(PurchaseRequest request) =>
        request is { token.Length: LengthOfToken } && request.receipt == $"practice:{request.token}:{request.productId}"
            ? GameContent.Definitions.m_Offers.Find(offer => offer.IsSoldForMoney && offer.StoreProductId == request.productId)
            : null;
}
