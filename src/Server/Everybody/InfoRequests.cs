using Starveil.Backend.Gallery;

namespace Starveil.Backend.Everybody;

/// <summary>What the server says to everybody who asks, signed in or not.</summary>
internal static class InfoRequests
{
    private const int SecondsBetweenPolls = 30, SecondsWhileWaiting = 10;

    public static void MapInfo(this IEndpointRouteBuilder api) => api.MapGet("server/info", (HttpRequest request) => new ServerInfoResponse
    {
        urls = new() { ["GALLERY_IMAGE"] = GalleryRequests.AddressOf("{0}", request) },
        flags = new() { ["FACEBOOK"] = false },
        lastForcedVersion = ServerContent.OldestVersion,
        notificationPullingIntervalSeconds = SecondsBetweenPolls,
        notificationPullingFastIntervalSeconds = SecondsWhileWaiting,
    }).AddEndpointFilter(Envelope.OfServer);
}
