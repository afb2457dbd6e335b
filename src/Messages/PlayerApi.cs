namespace Starveil.Net;

/// <summary>The player's area of the server. The game adds the requests.</summary>
public static class PlayerApi
{
    public enum SocialPointResult
    {
        SUCCESS = 0,

        /// <summary>This player has got one today, or is the one who asks.</summary>
        ALREADY_GIVEN = 1,

        MAX_SOCIAL_POINTS_GIVEN = 2,
    }

    /// <summary>Somebody would like to be a friend.</summary>
    public sealed class FriendRequest
    {
        public string? id { get; set; }
        public DateTimeOffset creationTime { get; set; } = GameClock.UtcNow;
        public string? fromUserId { get; set; }
        public string? toUserId { get; set; }

        /// <summary>The other player's.</summary>
        public Profile? profile { get; set; }
    }

    /// <summary>A picture for the player's gallery that the player has not decided about yet.</summary>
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

/// <summary>The requests that nobody has answered yet.</summary>
public sealed class FriendRequestsResponse
{
    public List<PlayerApi.FriendRequest>? friendRequestsSent { get; set; }
    public List<PlayerApi.FriendRequest>? friendRequestsReceived { get; set; }
}

/// <summary>What a like has changed for whoever gave it.</summary>
public sealed class GiveSocialPointResponse
{
    public DateTimeOffset lastSocialPointTime { get; set; }

    /// <summary>All that were given on that day.</summary>
    public List<PlayerData.SocialPoint>? dailySocialPoints { get; set; }

    public PlayerData.PendingServerEvents? serverEvent { get; set; }
}

public sealed class JewelUpgradeRequest
{
    public AssetId id { get; set; } = new();
    public int stepId { get; set; }
}

/// <summary>Another look for a jewel.</summary>
public sealed class JewelCustomizeRequest
{
    public AssetId id { get; set; } = new();

    /// <summary>By part of the jewel; null when only the room changes.</summary>
    public Dictionary<int, int?>? customizationEquipments { get; set; }

    /// <summary>-1 leaves the room as it is.</summary>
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

/// <summary>What visitors see of a gallery. Only what its flag names is looked at.</summary>
public sealed class UpdateGalleryEntranceRequest
{
    public bool galleryChanged { get; set; }
    public string? galleryId { get; set; }
    public bool favouritesChanged { get; set; }
    public List<AssetId>? favourites { get; set; }
}
