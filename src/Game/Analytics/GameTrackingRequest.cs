using Starveil.Net;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using Kind = Starveil.Rules.Global.TRACKING_TYPES;

namespace Starveil.Analytics;

/// <summary>
/// A record of something that a player did, for the game's own server. The property names are also used in the request and in the file.
/// </summary>
public sealed class GameTrackingRequest
{
    public DateTimeOffset timestamp { get; set; } = GameClock.UtcNow;
    public string build { get; set; } = PersistentManagers.GetBuildVersion(withGroup: true);
    public Kind type { get; set; }
    public Dictionary<string, string>? parameters { get; set; }

    /// <summary>The player has reached something for the first time.</summary>
    public static GameTrackingRequest Checkpoint(string id) => Make(Kind.CHECKPOINT, ("checkpointId", id));

    /// <summary>The rules refuse what the server has granted.</summary>
    /// <param name="errors">The keys of what was refused.</param>
    public static GameTrackingRequest Error(IReadOnlyList<string> errors, string userId) =>
        Make(Kind.ERROR, ("userId", userId), ("msg", "Error processing server events"), ("errors", MessageJson.ToJson(errors)));

    /// <param name="shopType">The popup that contains the shop.</param>
    public static GameTrackingRequest ShopView(string shopType) => Make(Kind.SHOP_VIEW, ("shopType", shopType));

    /// <summary>The player is looking at offers that are sold one after another.</summary>
    public static GameTrackingRequest ProgressivePurchaseView(string eventId) => Make(Kind.PROGRESSIVE_PURCHASE_VIEW, ("eventId", eventId));

    /// <summary>The player is offered more moves.</summary>
    /// <param name="currencyOwned">The type of the currency in which the moves are paid.</param>
    public static GameTrackingRequest BuyMovesView(int level, int cost, int currencyOwned) =>
        Make(Kind.BUY_MOVES_VIEW, ("level", $"{level}"), ("cost", $"{cost}"), ("currencyOwned", $"{currencyOwned}"));

    /// <summary>A payment, with all that is needed when a player asks what happened to their money.</summary>
    /// <param name="price">The price as the store writes it.</param>
    /// <param name="parsedPrice">The price as the game has parsed it.</param>
    public static GameTrackingRequest PurchaseDebug(
        string build, string userId, string purchaseDefId, string price, string parsedPrice, string receipt) =>
        Make(Kind.PURCHASE_DEBUG, ("build", build), ("userId", userId), ("price", price), ("parsedPrice", parsedPrice),
            ("purchaseDefId", purchaseDefId), ("receipt", receipt));

    /// <summary>The player has opened somebody else's gallery.</summary>
    /// <param name="source">Where the player opened it.</param>
    public static GameTrackingRequest GalleryVisited(string userId, GallerySource source) =>
        Make(Kind.GALLERY_VISITED, ("userId", userId), ("gallerySource", $"{source}".ToLowerInvariant()));

    /// <param name="insideGallery">Whether the player was inside the gallery, and not only saw it in a list.</param>
    public static GameTrackingRequest GalleryLiked(string userId, bool insideGallery, GallerySource source) =>
        Make(Kind.GALLERY_LIKED, ("userId", userId), ("insideGallery", $"{insideGallery}"), ("gallerySource", $"{source}".ToLowerInvariant()));

    public static GameTrackingRequest GalleryCreationStarted() => Make(Kind.GALLERY_CREATION_STARTED);

    /// <param name="saved">Whether the player has kept the picture.</param>
    public static GameTrackingRequest GalleryCreationFinished(bool saved) => Make(Kind.GALLERY_CREATION_FINISHED, ("saved", $"{saved}"));

    /// <summary>The player has shared a photo of a jewel.</summary>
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

/// <summary>Several records in one request to the server.</summary>
public sealed record GameTrackingRequests(IReadOnlyList<GameTrackingRequest> trackings);
