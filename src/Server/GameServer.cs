using Microsoft.AspNetCore.Authentication.BearerToken;
using Microsoft.AspNetCore.DataProtection;
using Microsoft.AspNetCore.DataProtection.KeyManagement;
using Microsoft.AspNetCore.DataProtection.Repositories;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http.Json;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Options;
using Starveil.Backend.Data;
using Starveil.Backend.Everybody;
using Starveil.Backend.Gallery;
using Starveil.Backend.Live;
using Starveil.Backend.Progress;
using Starveil.Backend.SignIn;

namespace Starveil.Backend;

/// <summary>
/// The game's server while it runs, as a program of its own or inside the game. It takes nothing from its surroundings and leaves nothing there:
/// no signal, no setting of the environment, no line on the console.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    private static readonly TimeSpan TimeToEnd = TimeSpan.FromSeconds(2);

    private readonly WebApplication m_App;

    private GameServer(WebApplication app) => m_App = app;

    /// <summary>What every path is added to, with the slash at the end.</summary>
    public Uri BaseUrl => new($"{m_App.Urls.First().TrimEnd('/')}/api/");

    internal IServiceProvider Services => m_App.Services;

    /// <summary>Ends when the server answers.</summary>
    /// <param name="clock">Tells the time instead of the machine.</param>
    public static async Task<GameServer> Start(ServerSettings settings, TimeProvider? clock = null)
    {
        var log = LoggerFactory.Create(logging => ServerLog.SetUp(logging, settings));
        var database = Database.Open(settings, log.CreateLogger<Database>());
        await database.Prepare();

        var builder = WebApplication.CreateEmptyBuilder(new() { ApplicationName = "Starveil.Server", ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().UseUrls(settings.Urls);
        AddServices(builder.Services, settings);
        builder.Services.AddSingleton(log);
        builder.Services.AddSingleton(database);
        builder.Services.AddSingleton(clock ?? TimeProvider.System);

        var app = builder.Build();
        app.UseMiddleware<RequestFlow>();
        app.UseRouting();
        app.UseAuthentication();
        app.UseAuthorization();
        MapRequests(app.MapGroup("api"));
        app.MapPictures();
        await app.StartAsync();
        return new GameServer(app);
    }

    /// <summary>Requests that are under way get a moment. Whatever was confirmed is in the database by then.</summary>
    public async ValueTask DisposeAsync()
    {
        await m_App.StopAsync();
        await m_App.DisposeAsync();
    }

    /// <summary>Every area adds its requests here. They are for signed-in players, unless they say something else.</summary>
    private static void MapRequests(IEndpointRouteBuilder api)
    {
        api.MapSignIn();
        api.MapInfo();
        var requests = api.MapGroup("").RequireAuthorization(Tokens.PLAYER).AddEndpointFilter(Envelope.OfServer);
        requests.MapSession();
        requests.MapProgress();
        requests.MapRewards();
        requests.MapGallery();
        requests.MapLiveDocuments();
    }

    private static void AddServices(IServiceCollection services, ServerSettings settings)
    {
        services.AddSingleton(settings);
        services.AddSingleton<IHostLifetime, NoLifetime>();
        services.Configure<HostOptions>(options => options.ShutdownTimeout = TimeToEnd);
        services.AddRouting();
        services.Configure<JsonOptions>(options => CopyFormat(MessageJson.Reading, options.SerializerOptions));
        services.AddAuthentication(BearerTokenDefaults.AuthenticationScheme).AddBearerToken();
        services.AddAuthorizationBuilder()
            .AddPolicy(Tokens.PLAYER, policy => policy.RequireRole(Tokens.PLAYER))
            .AddPolicy(Tokens.NEWCOMER, policy => policy.RequireRole(Tokens.NEWCOMER));
        services.AddDataProtection().SetApplicationName("Starveil");
        services.AddSingleton<IXmlRepository, KeysTable>();
        services.AddSingleton<IConfigureOptions<KeyManagementOptions>>(provider =>
            new ConfigureOptions<KeyManagementOptions>(options => options.XmlRepository = provider.GetRequiredService<IXmlRepository>()));
        services.AddSingleton<Tokens>();
        services.AddSingleton<PlayerStore>();
        services.AddSingleton<LiveDocuments>();
        services.AddSingleton<Atelier>();
    }

    private static void CopyFormat(System.Text.Json.JsonSerializerOptions from, System.Text.Json.JsonSerializerOptions to)
    {
        to.TypeInfoResolver = from.TypeInfoResolver;
        to.IncludeFields = from.IncludeFields;
        to.IgnoreReadOnlyFields = from.IgnoreReadOnlyFields;
        to.IgnoreReadOnlyProperties = from.IgnoreReadOnlyProperties;
        to.PropertyNameCaseInsensitive = from.PropertyNameCaseInsensitive;
        to.PropertyNamingPolicy = from.PropertyNamingPolicy;
        to.NumberHandling = from.NumberHandling;
        foreach (var converter in from.Converters) to.Converters.Add(converter);
    }

    /// <summary>The usual one listens to Ctrl+C, and the game could not be ended any more.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
