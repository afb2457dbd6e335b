namespace Starveil.Backend.Everybody;

/// <summary>Requests that need no sign-in: the news, and information about the server.</summary>
internal static class InfoRequests
{
    private const int SecondsBetweenPolls = 30, SecondsWhileWaiting = 10;

    /// <summary>The game uses this page for every link that is not in the list.</summary>
    private const string Default = "DEFAULT";

    /// <summary>The pages that the game links to, under the names that it uses for them.</summary>
    private static readonly (string Name, string Path)[] Pages =
    [
        (Default, "velk/about"), ("SUPPORT", "velk/about"), ("GALLERY_IMAGE", "pictures/{0}.jpg"), ("VELK_TOU", "velk/licence"),
        ("VELK_PP", "velk/privacy"), ("VELK_MINT", "velk/mint/{0}"),
        ("VELK_COLLECTION", "velk/collection"), ("VELK_MARKET", "velk/collection"), ("VELK_SHOP", "velk/collection"),
        ("VELK_COLLECTIBLE_PAGE", "velk/collection"),
        ("VELK_SHOP_PRODUCT", "velk/jewel/{0}"), ("VELK_CRAFT_PRODUCT", "velk/jewel/{0}"),
    ];

    public static void MapInfo(this IEndpointRouteBuilder api)
    {
        var open = api.MapGroup("").AddEndpointFilter(Envelope.OfServer);
        open.MapGet("server/news", (string? lang) => ServerContent.GetNews(lang));
        open.MapGet("server/info", (HttpRequest request, ServerSettings settings) => new ServerInfoResponse
        {
            urls = GetAddresses(request, settings),
            flags = new() { ["FACEBOOK"] = false },
            lastForcedVersion = ServerContent.OldestVersion,
            instagramPostTime = ServerContent.LatestPicture,
            notificationPullingIntervalSeconds = SecondsBetweenPolls,
            notificationPullingFastIntervalSeconds = SecondsWhileWaiting,
        });
    }

    private static Dictionary<string, string> GetAddresses(HttpRequest request, ServerSettings settings)
    {
        var addresses = Pages.ToDictionary(page => page.Name, page => request.AddressOf(page.Path));
        // Players share this link, but nobody else can reach a server at home.
        if (settings.IsAtHome) addresses.Remove(Default);
        foreach (var (name, address) in ServerContent.Pages) addresses[name] = address;
        return addresses;
    }
}
