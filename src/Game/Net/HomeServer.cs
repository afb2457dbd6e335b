using Starveil.Backend;

namespace Starveil.Net;

/// <summary>
/// The game's own server, for whoever names no other one: friends, teams and events are there for somebody who plays alone, too. It starts beside
/// the game, which never waits for it longer than for any server, and does without it when it cannot start.
/// </summary>
public sealed class HomeServer : IDisposable
{
    private readonly TaskCompletionSource<GameServer?> m_Server = new();

    public HomeServer(DataFolder data)
    {
        var settings = new ServerSettings { Folder = data.PathOf("server"), IsAtHome = true, HasPracticeStore = true };
        MailFolder = Path.Combine(settings.Folder, ServerSettings.MAIL_FOLDER);
        // The clock and the log of the game stay on this side.
        new Thread(() => Start(settings)) { Name = nameof(HomeServer), IsBackground = true }.UnsafeStart();
    }

    /// <summary>Where it answers; null while it starts, and when it cannot.</summary>
    public string? BaseUrl => HasStarted ? m_Server.Task.Result?.BaseUrl.AbsoluteUri : null;

    /// <summary>Where it puts the letters that a public one would send.</summary>
    public string MailFolder { get; }

    /// <summary>Whether there is anything left to wait for.</summary>
    public bool HasStarted => m_Server.Task.IsCompleted;

    /// <summary>What it has confirmed is stored already, so it is not waited for long.</summary>
    public void Dispose()
    {
        if (HasStarted) m_Server.Task.Result?.DisposeAsync().AsTask().Wait();
    }

    private void Start(ServerSettings settings)
    {
        try
        {
            var server = GameServer.Start(settings).GetAwaiter().GetResult();
            m_Server.SetResult(server);
            server.WarmUp().GetAwaiter().GetResult();
        }
        catch (Exception cause)
        {
            if (m_Server.TrySetResult(null)) Log.Error($"[HomeServer] The game goes on without its own server: {cause}");
        }
    }
}
