using Starveil.Backend.Gallery;

namespace Starveil.Backend.Everybody;

/// <summary>What the server says to everybody who asks, signed in or not.</summary>
internal static class InfoRequests
{
    private const int SecondsBetweenPolls = 30, SecondsWhileWaiting = 10;

    public static void MapInfo(this IEndpointRouteBuilder api)
    {
        var open = api.MapGroup("").AddEndpointFilter(Envelope.OfServer);
        open.MapGet("server/news", (string? lang) => ServerContent.GetNews(lang));
        open.MapGet("server/info", (HttpRequest request) => new ServerInfoResponse
        {
            urls = new() { ["GALLERY_IMAGE"] = GalleryRequests.AddressOf("{0}", request) },
            flags = new() { ["FACEBOOK"] = false },
            lastForcedVersion = ServerContent.OldestVersion,
            notificationPullingIntervalSeconds = SecondsBetweenPolls,
            notificationPullingFastIntervalSeconds = SecondsWhileWaiting,
        });
    }
}
