namespace Starveil.Net;

/// <summary>The shop of the game server.</summary>
public static class ShopApi
{
    /// <summary>An offer of the server.</summary>
    public sealed class PurchaseResponse
    {
        public string id { get; init; } = "";
        public PurchaseDef purchaseDef { get; init; } = new();

        /// <summary>It can be bought once.</summary>
        public bool oneTime { get; init; }
        public bool bought { get; init; }
        public bool limitedTime { get; init; }
        public DateTimeOffset? endDate { get; init; }
    }
}
