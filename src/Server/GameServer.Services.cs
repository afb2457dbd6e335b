/*
 * Fills the service container while GameServer.Start builds the app; the collection can't be
 * changed once the app is built. Singletons are created when something first asks for them, so
 * Start decides the real order: it prepares the database, then creates a token, which needs the
 * key storage set up in AddTokens.
 */
using Microsoft.AspNetCore.Authentication.BearerToken;
using Microsoft.AspNetCore.DataProtection;
using Microsoft.AspNetCore.DataProtection.KeyManagement;
using Microsoft.AspNetCore.DataProtection.Repositories;
using Microsoft.AspNetCore.Http.Json;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Options;
using Starveil.Backend.Account;
using Starveil.Backend.Gallery;
using Starveil.Backend.Live;
using Starveil.Backend.Platform;
using Starveil.Backend.SignIn;

namespace Starveil.Backend;

/// <summary>Registers the services that the requests use.</summary>
public sealed partial class GameServer
{
    /// <summary>
    /// After this time, StopAsync in DisposeAsync no longer waits for running requests.
    /// </summary>
    private static readonly TimeSpan TimeToEnd = TimeSpan.FromSeconds(2);

    private static void AddServices(IServiceCollection services, ServerSettings settings, TimeProvider clock)
    {
        services.AddSingleton(settings);
        services.AddSingleton(clock);
        services.AddLogging(logging => ServerLog.SetUp(logging, settings));
        services.AddSingleton(provider => Database.Open(settings, provider.GetRequiredService<ILogger<Database>>()));
        // Registered after the host's own lifetime, so this one is used.
        services.AddSingleton<IHostLifetime, NoLifetime>();
        services.Configure<HostOptions>(options => options.ShutdownTimeout = TimeToEnd);
        // Endpoints with BodyLimit metadata replace this limit, and AnswerThisDeviceOnly lifts it.
        services.Configure<KestrelServerOptions>(options => (options.Limits.MaxRequestBodySize, options.AddServerHeader) = (BodyLimit.USUAL, false));
        // Has no effect at home, where SetUpFlow leaves out the middleware that reads these
        // options.
        services.Configure<ForwardedHeadersOptions>(options => options.ForwardedHeaders = ForwardedHeaders.All);
        services.Configure<JsonOptions>(options => options.SerializerOptions.Converters.Add(new BodyFormat()));
        services.AddRouting();
        services.AddRateLimiter(Limits.Set);
        // Must be a singleton, because its two limiters only work if all requests share them.
        services.AddSingleton<DocumentRoom>();
        AddTokens(services);
        services.AddSingleton<PlayerStore>();
        services.AddSingleton<LiveDocuments>();
        services.AddHostedService<Housekeeping>();
        services.AddSingleton<TownLife>();
        services.AddSingleton<TownTalk>();
        services.AddSingleton<MailService>();
        services.AddSingleton<Accounts>();
        // Shared for the same reason: its semaphore and queue count the paintings of the whole
        // server.
        services.AddSingleton<Atelier>();
    }

    private static void AddTokens(IServiceCollection services)
    {
        services.AddAuthentication(BearerTokenDefaults.AuthenticationScheme).AddBearerToken();
        services.AddAuthorizationBuilder()
            .AddPolicy(Tokens.PLAYER, policy => policy.RequireRole(Tokens.PLAYER))
            .AddPolicy(Tokens.NEWCOMER, policy => policy.RequireRole(Tokens.NEWCOMER));
        // The name is part of how keys protect tokens. Changing it makes all issued tokens
        // unreadable.
        services.AddDataProtection().SetApplicationName("Starveil");
        services.AddSingleton<IXmlRepository, KeysTable>();
        // A factory, because the repository must come from the finished container.
        services.AddSingleton<IConfigureOptions<KeyManagementOptions>>(provider =>
            new ConfigureOptions<KeyManagementOptions>(options => options.XmlRepository = provider.GetRequiredService<IXmlRepository>()));
        services.AddSingleton<Tokens>();
    }

    /// <summary>Does nothing. The usual lifetime would take over Ctrl+C, which could then no longer end the game.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
