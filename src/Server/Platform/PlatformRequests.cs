namespace Starveil.Backend.Platform;

/// <summary>The account platform: its pages, and what games ask it. It lies beside the game's own requests, under velk/.</summary>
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
