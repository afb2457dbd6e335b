namespace Starveil.Backend.Everybody;

/// <summary>What the server says to everybody who asks, signed in or not.</summary>
internal static class InfoRequests
{
    private const int SecondsBetweenPolls = 30, SecondsWhileWaiting = 10;

    /// <summary>Stands in for all pages that are not named.</summary>
    private const string Default = "DEFAULT";

    /// <summary>What the game links to, by its own names.</summary>
    private static readonly (string Name, string Path)[] Pages =
    [
        (Default, "velk/about"), ("SUPPORT", "velk/about"), ("GALLERY_IMAGE", "pictures/{0}.jpg"), ("VELK_TOU", "velk/licence"),
        ("VELK_MINT", "velk/mint/{0}"),
        ("VELK_COLLECTION", "velk/collection"), ("VELK_MARKET", "velk/collection"), ("VELK_COLLECTIBLE_PAGE", "velk/collection"),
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
            notificationPullingIntervalSeconds = SecondsBetweenPolls,
            notificationPullingFastIntervalSeconds = SecondsWhileWaiting,
        });
    }

    private static Dictionary<string, string> GetAddresses(HttpRequest request, ServerSettings settings)
    {
        var addresses = Pages.ToDictionary(page => page.Name, page => request.AddressOf(page.Path));
        // Players pass this one on, and nobody else reaches a server at home.
        if (settings.IsAtHome) addresses.Remove(Default);
        foreach (var (name, address) in ServerContent.Pages) addresses[name] = address;
        return addresses;
    }
}
