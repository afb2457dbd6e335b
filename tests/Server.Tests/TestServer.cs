using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Starveil.Backend.Account;

namespace Starveil.Backend.Tests;

/// <summary>The real server on a free port and an empty database, with a clock that only the test moves.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    private readonly ServerSettings m_Settings;
    private readonly bool m_OwnsFolder;
    private GameServer m_Server;

    private TestServer(ServerSettings settings, GameServer server, FakeTimeProvider clock, bool ownsFolder) =>
        (m_Settings, m_Server, Clock, m_OwnsFolder) = (settings, server, clock, ownsFolder);

    public FakeTimeProvider Clock { get; }
    public Uri BaseUrl => m_Server.BaseUrl;

    /// <summary>Everything that can be requested.</summary>
    public IEnumerable<RouteEndpoint> Endpoints => m_Server.Services.GetRequiredService<EndpointDataSource>().Endpoints.OfType<RouteEndpoint>();

    /// <param name="change">Settings that differ from those of a public server.</param>
    public static async Task<TestServer> Start(DatabaseKind kind, Func<ServerSettings, ServerSettings>? change = null)
    {
        var settings = new ServerSettings
        {
            Folder = Directory.CreateTempSubdirectory("starveil-server-").FullName,
            Database = kind == DatabaseKind.POSTGRES ? await Postgres.CreateDatabase() : null,
            HasTestControls = true,
            HasTown = false,
        };
        settings = change?.Invoke(settings) ?? settings;
        var clock = new FakeTimeProvider(new DateTimeOffset(2026, 3, 2, 12, 0, 0, TimeSpan.Zero));
        return new TestServer(settings, await GameServer.Start(settings, clock), clock, ownsFolder: true);
    }

    /// <summary>Another process on the same database.</summary>
    public async Task<TestServer> StartAnother() => new(m_Settings, await GameServer.Start(m_Settings, Clock), Clock, ownsFolder: false);

    /// <summary>The server ends and begins again, at another address.</summary>
    /// <param name="meanwhile">What happens to its files.</param>
    public async Task Restart(Action? meanwhile = null)
    {
        await m_Server.DisposeAsync();
        meanwhile?.Invoke();
        m_Server = await GameServer.Start(m_Settings, Clock);
    }

    /// <summary>A new player on a device of their own, signed in and in a session.</summary>
    public async Task<TestPlayer> SignUp()
    {
        var player = new TestPlayer(this, $"device-{Guid.NewGuid():N}");
        await player.Register();
        await player.OpenSession();
        return player;
    }

    /// <summary>The last e-mail that was sent.</summary>
    public string? LastMail => m_Server.Services.GetRequiredService<MailService>().Last;

    /// <summary>Returns the log file of a server at home. A public server logs to the console.</summary>
    public string ReadLog()
    {
        var path = Path.Combine(m_Settings.Folder, "log.txt");
        if (!File.Exists(path)) return "";
        using var log = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return log.ReadToEnd();
    }

    /// <summary>Changes a player's data directly, without a request.</summary>
    public Task Change(string playerId, Action<PlayerChange> act) => Change(playerId, change =>
    {
        act(change);
        return Task.CompletedTask;
    });

    public async Task Change(string playerId, Func<PlayerChange, Task> act)
    {
        GameClock.Source = Clock;
        await m_Server.Services.GetRequiredService<PlayerStore>().Change(playerId, act);
    }

    public Task<T> Read<T>(Func<Work, Task<T>> ask) => m_Server.Services.GetRequiredService<Database>().Read(ask);

    public async ValueTask DisposeAsync()
    {
        await m_Server.DisposeAsync();
        if (m_OwnsFolder) Directory.Delete(m_Settings.Folder, recursive: true);
    }
}
