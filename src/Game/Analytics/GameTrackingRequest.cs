using Starveil.Net;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using Kind = Starveil.Rules.Global.TRACKING_TYPES;

namespace Starveil.Analytics;

/// <summary>Something that a player did, as the game's own server wants to know it. The names are those on the way there and on the disk.</summary>
public sealed class GameTrackingRequest
{
    public DateTimeOffset timestamp { get; set; } = GameClock.UtcNow;
    public string build { get; set; } = PersistentManagers.GetBuildVersion(withGroup: true);
    public Kind type { get; set; }
    public Dictionary<string, string>? parameters { get; set; }

    /// <summary>The player has got somewhere for the first time.</summary>
    public static GameTrackingRequest Checkpoint(string id) => Make(Kind.CHECKPOINT, ("checkpointId", id));

    /// <summary>The rules refuse what the server has granted.</summary>
    /// <param name="errors">The keys of what was refused.</param>
    public static GameTrackingRequest Error(IReadOnlyList<string> errors, string userId) =>
        Make(Kind.ERROR, ("userId", userId), ("msg", "Error processing server events"), ("errors", MessageJson.ToJson(errors)));

    /// <param name="shopType">The popup in which the shop stands.</param>
    public static GameTrackingRequest ShopView(string shopType) => Make(Kind.SHOP_VIEW, ("shopType", shopType));

    /// <summary>The player looks at offers that follow each other.</summary>
    public static GameTrackingRequest ProgressivePurchaseView(string eventId) => Make(Kind.PROGRESSIVE_PURCHASE_VIEW, ("eventId", eventId));

    /// <summary>The player is offered more moves.</summary>
    /// <param name="currencyOwned">The currency of the price.</param>
    public static GameTrackingRequest BuyMovesView(int level, int cost, int currencyOwned) =>
        Make(Kind.BUY_MOVES_VIEW, ("level", $"{level}"), ("cost", $"{cost}"), ("currencyOwned", $"{currencyOwned}"));

    /// <summary>A payment, as it has to be known when somebody asks what became of their money.</summary>
    /// <param name="price">As the store writes it.</param>
    /// <param name="parsedPrice">What the game makes of it.</param>
    public static GameTrackingRequest PurchaseDebug(
        string build, string userId, string purchaseDefId, string price, string parsedPrice, string receipt) =>
        Make(Kind.PURCHASE_DEBUG, ("build", build), ("userId", userId), ("price", price), ("parsedPrice", parsedPrice),
            ("purchaseDefId", purchaseDefId), ("receipt", receipt));

    /// <summary>Somebody else's gallery was opened.</summary>
    /// <param name="source">From where.</param>
    public static GameTrackingRequest GalleryVisited(string userId, GallerySource source) =>
        Make(Kind.GALLERY_VISITED, ("userId", userId), ("gallerySource", $"{source}".ToLowerInvariant()));

    /// <param name="insideGallery">The player has looked at it before.</param>
    public static GameTrackingRequest GalleryLiked(string userId, bool insideGallery, GallerySource source) =>
        Make(Kind.GALLERY_LIKED, ("userId", userId), ("insideGallery", $"{insideGallery}"), ("gallerySource", $"{source}".ToLowerInvariant()));

    public static GameTrackingRequest GalleryCreationStarted() => Make(Kind.GALLERY_CREATION_STARTED);

    /// <param name="saved">The player keeps the picture.</param>
    public static GameTrackingRequest GalleryCreationFinished(bool saved) => Make(Kind.GALLERY_CREATION_FINISHED, ("saved", $"{saved}"));

    /// <summary>A photograph of a jewel was passed on.</summary>
    public static GameTrackingRequest JewelryShared(int jewelId) => Make(Kind.JEWELRY_SHARED, ("jewelId", $"{jewelId}"));

    public static GameTrackingRequest FriendLeaderboardOpened() => Make(Kind.FRIEND_LEADERBOARD_OPENED);
    public static GameTrackingRequest WorldLeaderboardOpened() => Make(Kind.WORLD_LEADERBOARD_OPENED);
    public static GameTrackingRequest TeamLeaderboardOpened() => Make(Kind.TEAM_LEADERBOARD_OPENED);

    private static GameTrackingRequest Make(Kind kind, params ReadOnlySpan<(string Key, string Value)> parameters)
    {
        var request = new GameTrackingRequest { type = kind };
        foreach (var (key, value) in parameters) (request.parameters ??= [])[key] = value;
        return request;
    }
}

/// <summary>Several of them, on their way to the server.</summary>
public sealed record GameTrackingRequests(IReadOnlyList<GameTrackingRequest> trackings);
