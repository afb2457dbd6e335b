using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;

namespace Starveil.Analytics;

/// <summary>Something that a player did, as the game's own server wants to know it. The names are those on the way there.</summary>
public sealed class GameTrackingRequest
{
    public DateTimeOffset timestamp { get; init; } = GameClock.UtcNow;
    public string build { get; init; } = PersistentManagers.GetBuildVersion(withGroup: true);
    public Global.TRACKING_TYPES type { get; init; }
    public Dictionary<string, string>? parameters { get; private set; }

    /// <summary>The player is offered more moves.</summary>
    /// <param name="currencyOwned">The currency of the price.</param>
    public static GameTrackingRequest BuyMovesView(int level, int cost, int currencyOwned)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.BUY_MOVES_VIEW };
        request.SetParameter("level", $"{level}");
        request.SetParameter("cost", $"{cost}");
        request.SetParameter("currencyOwned", $"{currencyOwned}");
        return request;
    }

    /// <summary>Somebody else's gallery was opened.</summary>
    /// <param name="source">From where.</param>
    public static GameTrackingRequest GalleryVisited(string userId, GallerySource source)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.GALLERY_VISITED };
        request.SetParameter("userId", userId);
        request.SetParameter("gallerySource", $"{source}".ToLowerInvariant());
        return request;
    }

    /// <param name="insideGallery">The player has looked at it before.</param>
    public static GameTrackingRequest GalleryLiked(string userId, bool insideGallery, GallerySource source)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.GALLERY_LIKED };
        request.SetParameter("userId", userId);
        request.SetParameter("insideGallery", $"{insideGallery}");
        request.SetParameter("gallerySource", $"{source}".ToLowerInvariant());
        return request;
    }

    /// <summary>A photograph of a jewel was passed on.</summary>
    public static GameTrackingRequest JewelryShared(int jewelId)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.JEWELRY_SHARED };
        request.SetParameter("jewelId", $"{jewelId}");
        return request;
    }

    public static GameTrackingRequest FriendLeaderboardOpened() => new() { type = Global.TRACKING_TYPES.FRIEND_LEADERBOARD_OPENED };
    public static GameTrackingRequest WorldLeaderboardOpened() => new() { type = Global.TRACKING_TYPES.WORLD_LEADERBOARD_OPENED };
    public static GameTrackingRequest TeamLeaderboardOpened() => new() { type = Global.TRACKING_TYPES.TEAM_LEADERBOARD_OPENED };

    public static GameTrackingRequest GalleryCreationStarted() => new() { type = Global.TRACKING_TYPES.GALLERY_CREATION_STARTED };

    /// <param name="saved">The player keeps the picture.</param>
    public static GameTrackingRequest GalleryCreationFinished(bool saved)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.GALLERY_CREATION_FINISHED };
        request.SetParameter("saved", $"{saved}");
        return request;
    }

    public void SetParameter(string key, string value) => (parameters ??= [])[key] = value;
}
