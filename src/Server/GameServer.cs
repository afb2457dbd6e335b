using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http.Features;
using Starveil.Backend.Account;
using Starveil.Backend.Boards;
using Starveil.Backend.Events;
using Starveil.Backend.Everybody;
using Starveil.Backend.Friends;
using Starveil.Backend.Gallery;
using Starveil.Backend.Jewels;
using Starveil.Backend.Live;
using Starveil.Backend.Platform;
using Starveil.Backend.Progress;
using Starveil.Backend.Shop;
using Starveil.Backend.SignIn;
using Starveil.Backend.Teams;
using Starveil.Backend.Testing;

namespace Starveil.Backend;

/// <summary>
/// A running server, either in a program of its own or inside the game. It leaves the process around it alone: it handles no signals, reads no
/// environment variables and, inside the game, writes nothing to the console.
/// </summary>
public sealed partial class GameServer : IAsyncDisposable
{
    private readonly WebApplication m_App;

    private GameServer(WebApplication app) => m_App = app;

    /// <summary>The address that all paths of the API are added to. Ends with a slash.</summary>
    public Uri BaseUrl => new($"{m_App.Urls.First().TrimEnd('/')}/api/");

    internal IServiceProvider Services => m_App.Services;

    /// <summary>Starts a server, and returns when it is ready for requests.</summary>
    /// <param name="clock">Replaces the clock of the machine.</param>
    public static async Task<GameServer> Start(ServerSettings settings, TimeProvider? clock = null)
    {
        // A mistake in the operator's settings ends the start, not the first request that needs them.
        _ = ServerContent.OldestVersion;

        // Only this user may read the folder: it can contain the keys of all tokens.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(settings.Folder);
        else Directory.CreateDirectory(settings.Folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        var builder = WebApplication.CreateEmptyBuilder(new() { ApplicationName = "Starveil.Server", ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().UseUrls(settings.Urls);
        AddServices(builder.Services, settings, clock ?? TimeProvider.System);

        // Load the levels in the background: the first journal needs them, and they take as long as the rest of the start.
        var content = Task.Run(() => (GameContent.Definitions, TownContent.People));
        var app = builder.Build();
        try
        {
            var preparation = Task.Run(app.Services.GetRequiredService<Database>().Prepare);
            SetUpFlow(app, settings);
            MapRequests(app, settings);
            await preparation;
            // Makes sure that there is a key for tokens. Otherwise several processes that start on an empty database would each create one, and not
            // notice the others' for a day.
            var services = app.Services;
            await services.GetRequiredService<Database>().DoAlone(() => Task.Run(() => services.GetRequiredService<Tokens>().CreateCustom("")));
            await services.GetRequiredService<Atelier>().StoreCached();
            // A mistake in the content would make most requests fail.
            await content;
            await app.StartAsync();
            return new GameServer(app);
        }
        catch
        {
            await app.DisposeAsync();
            throw;
        }
    }

    /// <summary>
    /// Stops the server. Requests that are still running get a moment to finish. Everything that was confirmed is already in the database.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        await m_App.StopAsync();
        await m_App.DisposeAsync();
    }

    /// <summary>Sets up the steps that every request passes through.</summary>
    private static void SetUpFlow(WebApplication app, ServerSettings settings)
    {
        // Trust the proxy, which runs on the same machine, to say who is asking.
        if (!settings.IsAtHome) app.UseForwardedHeaders();
        app.UseMiddleware<RequestFlow>();
        app.UseRouting();
        if (settings.IsAtHome) app.Use(AnswerThisDeviceOnly);
        if (settings.HasTestControls) TestControls.Map(app);
        app.UseAuthentication();
        if (settings.HasLimits) app.UseRateLimiter();
        app.UseAuthorization();
        if (settings.HasLimits) app.UseMiddleware<DocumentRoom>();
    }

    /// <summary>Adds the requests of all areas. Those of the API require a signed-in player, unless they say otherwise.</summary>
    private static void MapRequests(IEndpointRouteBuilder app, ServerSettings settings)
    {
        var api = app.MapGroup("api");
        api.MapSignIn();
        api.MapInfo();
        var requests = api.MapGroup("").RequireAuthorization(Tokens.PLAYER).AddEndpointFilter(Envelope.OfServer);
        requests.MapSession();
        requests.MapProgress();
        requests.MapRewards();
        requests.MapAccount();
        requests.MapFriends();
        requests.MapLikes();
        var company = requests.MapGroup("").AddEndpointFilter((context, next) =>
            context.HttpContext.RequestServices.GetRequiredService<TownLife>().InvokeAsync(context, next));
        company.MapBoards();
        company.MapTeams();
        company.MapEvents(settings);
        requests.MapTeamMembers();
        requests.MapTeamChat();
        requests.MapShop(settings);
        requests.MapJewels();
        requests.MapGallery();
        requests.MapLiveDocuments();
        var records = requests.MapGroup("").AddEndpointFilter(RequirePlayer);
        records.MapReplays();
        records.MapReports();
        records.MapTracking();
        app.MapPictures();
        app.MapPlatform();
    }

    /// <summary>Refuses requests of players whose data has been deleted. Their tokens are valid for up to an hour longer.</summary>
    private static async ValueTask<object?> RequirePlayer(EndpointFilterInvocationContext context, EndpointFilterDelegate next)
    {
        var (database, id) = (context.HttpContext.RequestServices.GetRequiredService<Database>(), Limits.PlayerOf(context.HttpContext)!);
        return await database.Read(work => work.PlayerExists(id)) ? await next(context) : throw new Refusal(StatusCodes.Status404NotFound);
    }

    /// <summary>
    /// Refuses requests under any other host name, so that web pages in the player's browser can't reach the server. Bodies may have any length.
    /// </summary>
    private static Task AnswerThisDeviceOnly(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Host.Host is not ("127.0.0.1" or "localhost")) throw new Refusal(StatusCodes.Status403Forbidden);
        context.Features.Get<IHttpMaxRequestBodySizeFeature>()?.MaxRequestBodySize = null;
        return next(context);
    }
}
