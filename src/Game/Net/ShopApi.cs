namespace Starveil.Net;

/// <summary>The shop of the game server.</summary>
public static class ShopApi
{
    /// <summary>An offer of the server.</summary>
    public sealed class PurchaseResponse
    {
        public PurchaseDef purchaseDef { get; init; } = new();
    }
}
