using System.Net;
using Microsoft.Extensions.DependencyInjection;
using Starveil.Backend;
using Starveil.Backend.Data;
using Starveil.Backend.Players;
using Starveil.Net;

namespace Starveil.Game.Tests.Net;

/// <summary>The real server on its own port, and the connection to it, on which one request can be made to fail.</summary>
internal sealed class RealServer : DelegatingHandler
{
    private static readonly string[] RequestsOfLogin = ["server/info", "auth/", "cloud/auth/", "players/self/session", "players/self/recover"];

    private readonly ServerSettings m_Settings;
    private readonly GameServer m_Server;
    private int m_AtWork;
    private Break? m_Break;

    private RealServer(ServerSettings settings, GameServer server) : base(new SocketsHttpHandler()) => (m_Settings, m_Server) = (settings, server);

    /// <summary>Whether a request is waiting for its response.</summary>
    public bool IsAtWork => m_AtWork > 0;

    /// <summary>Whether the game is receiving notifications from the server.</summary>
    public bool IsListenedTo { get; private set; }

    /// <summary>Whether a request is waiting for a response that won't arrive.</summary>
    public bool IsSilent => m_Break is { IsSilent: true };

    /// <summary>Whether a request has failed.</summary>
    public bool HasBroken => m_Break is { Request: not null } point && (point.Fault != LineFault.SILENCE || point.IsSilent);

    /// <param name="clock">The time of the game.</param>
    /// <param name="isAtHome">Whether it is the server that the game brings along, instead of a public one.</param>
    public static RealServer Start(TimeProvider clock, bool isAtHome = false)
    {
        var settings = new ServerSettings
        {
            Folder = Directory.CreateTempSubdirectory("starveil-server-").FullName,
            HasTestControls = true,
            HasPracticeStore = true,
            IsAtHome = isAtHome,
        };
        return new RealServer(settings, Task.Run(() => GameServer.Start(settings, clock)).GetAwaiter().GetResult());
    }

    public Uri BaseUrl => m_Server.BaseUrl;

    /// <summary>Changes the document of a player as the server has it.</summary>
    public void Change(string playerId, Action<PlayerData> act) =>
        Task.Run(() => m_Server.Services.GetRequiredService<PlayerStore>().Change(playerId, change => act(change.Document))).GetAwaiter().GetResult();

    /// <summary>Deletes a player's data, as far as a login depends on it.</summary>
    public void Delete(string playerId) => Task.Run(() => m_Server.Services.GetRequiredService<Database>().Change(async work =>
    {
        await work.Execute("DELETE FROM devices WHERE player = @playerId", new { playerId });
        await work.Execute("DELETE FROM players WHERE id = @playerId", new { playerId });
    })).GetAwaiter().GetResult();

    public WebRequestClient CreateClient() => new(BaseUrl.AbsoluteUri, this);

    /// <param name="requests">The number of requests that succeed before one fails.</param>
    /// <param name="paths">The beginnings of the paths that count; if empty, the requests of a login.</param>
    public void BreakAfter(int requests, LineFault fault, params string[] paths) =>
        m_Break = new Break(fault, paths is [] ? RequestsOfLogin : paths) { RequestsLeft = requests };

    /// <summary>Lets all further requests succeed. Returns the request that failed, if there was one.</summary>
    public string? Mend()
    {
        var request = m_Break?.Request;
        m_Break = null;
        return request;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        var path = request.RequestUri!.AbsolutePath["/api/".Length..];
        if (m_Break is not { } point || !Array.Exists(point.Paths, path.StartsWith) || point.RequestsLeft-- > 0)
            return await Ask(request, cancellation);
        if (point is { Request: not null, Fault: not LineFault.SERVER_GONE }) return await Ask(request, cancellation);

        point.Request ??= $"{request.Method} {path}";
        switch (point.Fault)
        {
            case LineFault.SERVER_GONE: throw new HttpRequestException(HttpRequestError.ConnectionError);
            case LineFault.SERVER_FAILED: return new(HttpStatusCode.InternalServerError);
            case LineFault.TOKEN_REFUSED: return new(HttpStatusCode.Unauthorized);
        }
        (await Ask(request, cancellation)).Dispose();
        point.IsSilent = true;
        await Task.Delay(Timeout.Infinite, cancellation).ContinueWith(_ => point.IsSilent = false, TaskScheduler.Default);
        throw new OperationCanceledException(cancellation);
    }

    protected override void Dispose(bool disposing)
    {
        m_Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        base.Dispose(disposing);
        Directory.Delete(m_Settings.Folder, recursive: true);
    }

    private async Task<HttpResponseMessage> Ask(HttpRequestMessage request, CancellationToken cancellation)
    {
        Interlocked.Increment(ref m_AtWork);
        try
        {
            var reply = await base.SendAsync(request, cancellation);
            // Replies arrive on several threads, so the others must not write this.
            if (request.RequestUri!.AbsolutePath.Contains("/listen/")) IsListenedTo = true;
            return reply;
        }
        finally
        {
            Interlocked.Decrement(ref m_AtWork);
        }
    }

    private sealed class Break(LineFault fault, string[] paths)
    {
        public string[] Paths { get; } = paths;
        public LineFault Fault { get; } = fault;
        public int RequestsLeft { get; set; }
        public string? Request { get; set; }
        public bool IsSilent { get; set; }
    }
}

/// <summary>The ways in which a request to the server can fail.</summary>
public enum LineFault
{
    /// <summary>The server executes the request, but the response never arrives.</summary>
    SILENCE,

    /// <summary>All requests after this one fail, too.</summary>
    SERVER_GONE,

    SERVER_FAILED,
    TOKEN_REFUSED,
}
