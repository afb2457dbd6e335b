namespace Starveil.Net;

/// <summary>The messages about the player. The game adds the methods that send them.</summary>
public static class PlayerApi
{
    public enum SocialPointResult
    {
        SUCCESS = 0,

        /// <summary>The player has already liked this one today, or it is their own.</summary>
        ALREADY_GIVEN = 1,

        MAX_SOCIAL_POINTS_GIVEN = 2,
    }

    /// <summary>A request to become friends.</summary>
    public sealed class FriendRequest
    {
        public string? id { get; set; }
        public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;
        public string? fromUserId { get; set; }
        public string? toUserId { get; set; }

        /// <summary>The profile of the other player.</summary>
        public Profile? profile { get; set; }
    }

    /// <summary>A picture for the player's gallery that they have yet to keep or throw away.</summary>
    public sealed class GenerateImageResponse
    {
        public string? imageUrl { get; set; }
        public string? generationId { get; set; }
        public int? aiTickets { get; set; }
        public PlayerData.PendingServerEvents? serverEvent { get; set; }
    }

    public sealed class DebugValidatePlayerDataRequest
    {
        public List<PlayerData.PendingEvents>? events { get; set; }
        public PlayerData? playerData { get; set; }
    }
}

/// <summary>The friend requests that are still open.</summary>
public sealed class FriendRequestsResponse
{
    public List<PlayerApi.FriendRequest>? friendRequestsSent { get; set; }
    public List<PlayerApi.FriendRequest>? friendRequestsReceived { get; set; }
}

/// <summary>What a like has changed for the player who gave it.</summary>
public sealed class GiveSocialPointResponse
{
    public DateTimeOffset lastSocialPointTime { get; set; }

    /// <summary>All likes that the player gave on that day.</summary>
    public List<PlayerData.SocialPoint>? dailySocialPoints { get; set; }

    public PlayerData.PendingServerEvents? serverEvent { get; set; }
}

public sealed class JewelUpgradeRequest
{
    public AssetId id { get; set; } = new();
    public int stepId { get; set; }
}

/// <summary>A new look for a jewel.</summary>
public sealed class JewelCustomizeRequest
{
    public AssetId id { get; set; } = new();

    /// <summary>The look of each part, by the number of the part; null if only the room changes.</summary>
    public Dictionary<int, int?>? customizationEquipments { get; set; }

    /// <summary>The room around the jewel; -1 leaves it as it is.</summary>
    public int skyboxId { get; set; } = -1;
}

/// <summary>Makes a jewel of the game a collectible of the marketplace.</summary>
public sealed class MintRequest
{
    public Global.COLLECTIBLE_TYPE type { get; set; }
    public AssetId id { get; set; } = new();
}

public sealed class MintResponse
{
    public string? mintId { get; set; }
    public string? inGameId { get; set; }
}

/// <summary>Changes what visitors see of a gallery. A value only counts if the flag above it is set.</summary>
public sealed class UpdateGalleryEntranceRequest
{
    public bool galleryChanged { get; set; }
    public string? galleryId { get; set; }
    public bool favouritesChanged { get; set; }
    public List<AssetId>? favourites { get; set; }
}
