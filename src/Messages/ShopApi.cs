namespace Starveil.Net;

/// <summary>The messages of the shop. The game adds the methods that send them.</summary>
public static class ShopApi
{
    /// <summary>An offer of the server.</summary>
    public sealed class PurchaseResponse
    {
        /// <summary>The id of <see cref="purchaseDef"/>.</summary>
        public string id { get; set; } = "";

        public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;
        public string name { get; set; } = "";

        /// <summary>The product in the device's store.</summary>
        public string iapPurchaseId { get; set; } = "";

        public bool available { get; set; }

        /// <summary>Whether a player can buy it only once.</summary>
        public bool oneTime { get; set; }

        public PurchaseClientTrigger clientTrigger { get; set; }
        public int clientTriggerValue { get; set; }
        public PurchaseEventType eventType { get; set; }
        public DateTimeOffset activationDate { get; set; }
        public bool limitedTime { get; set; }
        public DateTimeOffset startDate { get; set; }
        public DateTimeOffset? endDate { get; set; }

        /// <summary>The ids of the same product on other payment platforms, by platform.</summary>
        public Dictionary<string, string>? externalPlatformIds { get; set; } = [];

        public PurchaseDef purchaseDef { get; set; } = new();
        public PurchaseFlag flag { get; set; }
        public int priority { get; set; }
        public string? customImageId { get; set; } = "";
        public bool bought { get; set; }
    }

    /// <summary>An offer that begins when something has happened in the game.</summary>
    public sealed class PurchaseTriggerResponse
    {
        public string id { get; set; } = "";
        public string iapPurchaseId { get; set; } = "";
        public Dictionary<string, string>? externalPlatformIds { get; set; } = [];
        public PurchaseClientTrigger trigger { get; set; }
        public int triggerValue { get; set; }
    }

    public sealed class PurchasesResponse
    {
        public List<PurchaseResponse>? purchases { get; set; }
        public List<PurchaseTriggerResponse>? purchaseTriggers { get; set; }
    }

    /// <summary>What the player can spend in the practice store.</summary>
    public sealed class PurseResponse
    {
        public long cents { get; set; }
    }
}

/// <summary>A purchase in the device's store, with the store's proof of it.</summary>
public sealed class PurchaseRequest
{
    public string token { get; set; } = "";
    public string productId { get; set; } = "";
    public string? receipt { get; set; }
}

public sealed class SamsungPurchasesResponse
{
    public List<PlayerData.PendingServerEvents>? claimPurchases { get; set; }
    public List<PurchaseRequest>? consumePurchaseRequests { get; set; }
}
