namespace Starveil.Backend.Platform;

/// <summary>The account platform: its pages, and the requests that games send to it. All of it is under velk/, not in the API.</summary>
internal static class PlatformRequests
{
    public static void MapPlatform(this IEndpointRouteBuilder app)
    {
        var platform = app.MapGroup("velk");
        platform.MapAttempts();
        platform.MapSignInPages();
        platform.MapCollectionPages();
        platform.MapOtherPages();
    }
}
