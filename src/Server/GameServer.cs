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
/// The game's server while it runs, as a program of its own or inside the game. It takes nothing from its surroundings and leaves nothing there:
/// no signal, no setting of the environment, no line on the console.
/// </summary>
public sealed partial class GameServer : IAsyncDisposable
{
    private readonly WebApplication m_App;

    private GameServer(WebApplication app) => m_App = app;

    /// <summary>What every path is added to, with the slash at the end.</summary>
    public Uri BaseUrl => new($"{m_App.Urls.First().TrimEnd('/')}/api/");

    internal IServiceProvider Services => m_App.Services;

    /// <summary>Ends when the server answers.</summary>
    /// <param name="clock">Tells the time instead of the machine.</param>
    public static async Task<GameServer> Start(ServerSettings settings, TimeProvider? clock = null)
    {
        // Other users of the machine have no business here: the keys of all tokens can be among the files.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(settings.Folder);
        else Directory.CreateDirectory(settings.Folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        var builder = WebApplication.CreateEmptyBuilder(new() { ApplicationName = "Starveil.Server", ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().UseUrls(settings.Urls);
        AddServices(builder.Services, settings, clock ?? TimeProvider.System);

        // The first journal needs all levels, and they take as long as everything else here.
        _ = Task.Run(() => GameContent.Definitions);
        var app = builder.Build();
        try
        {
            var preparation = Task.Run(app.Services.GetRequiredService<Database>().Prepare);
            SetUpFlow(app, settings);
            MapRequests(app, settings);
            await preparation;
            // Processes that start at once on an empty database would each make a key for tokens, and not know the others' for a day.
            var services = app.Services;
            await services.GetRequiredService<Database>().DoAlone(() => Task.Run(() => services.GetRequiredService<Tokens>().CreateCustom("")));
            await app.StartAsync();
            return new GameServer(app);
        }
        catch
        {
            await app.DisposeAsync();
            throw;
        }
    }

    /// <summary>Requests that are under way get a moment. Whatever was confirmed is in the database by then.</summary>
    public async ValueTask DisposeAsync()
    {
        await m_App.StopAsync();
        await m_App.DisposeAsync();
    }

    /// <summary>What every request passes on its way.</summary>
    private static void SetUpFlow(WebApplication app, ServerSettings settings)
    {
        // Behind a proxy on the same machine, the address of whoever asks is the proxy's word.
        if (!settings.IsAtHome) app.UseForwardedHeaders();
        app.UseMiddleware<RequestFlow>();
        app.UseRouting();
        if (settings.IsAtHome) app.Use(AnswerThisDeviceOnly);
        if (settings.HasTestControls) TestControls.Map(app);
        app.UseAuthentication();
        if (settings.HasLimits) app.UseRateLimiter();
        app.UseAuthorization();
    }

    /// <summary>Every area adds its requests here. Those of the API are for signed-in players, unless they say something else.</summary>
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
        requests.MapReplays();
        requests.MapReports();
        requests.MapTracking();
        app.MapPictures();
        app.MapPlatform();
    }

    /// <summary>No page that the player's browser shows reaches in here by a name of its own. Bodies may be as long as they like.</summary>
    private static Task AnswerThisDeviceOnly(HttpContext context, RequestDelegate next)
    {
        if (context.Request.Host.Host is not ("127.0.0.1" or "localhost")) throw new Refusal(StatusCodes.Status403Forbidden);
        context.Features.Get<IHttpMaxRequestBodySizeFeature>()?.MaxRequestBodySize = null;
        return next(context);
    }
}
