using Starveil.Backend;

namespace Starveil.Net;

/// <summary>
/// The game's own server, for whoever names no other one: friends, teams and events are there for somebody who plays alone, too. It starts when it is
/// first asked for. The game never waits for it longer than for any server, and does without it when it cannot start.
/// </summary>
public sealed class HomeServer : IDisposable
{
    private readonly TaskCompletionSource<GameServer?> m_Server = new();
    private readonly ServerSettings m_Settings;
    private bool m_IsWanted;

    public HomeServer(DataFolder data)
    {
        m_Settings = new() { Folder = data.PathOf("server"), IsAtHome = true, HasPracticeStore = true };
        HasPlayers = Directory.Exists(m_Settings.Folder);
    }

    /// <summary>It has run before, and may know a player whom the device has forgotten.</summary>
    public bool HasPlayers { get; }

    /// <summary>Where it answers; null while it starts, and when it cannot.</summary>
    public string? BaseUrl => HasStarted ? m_Server.Task.Result?.BaseUrl.AbsoluteUri : null;

    /// <summary>Where it puts the letters that a public one would send.</summary>
    public string MailFolder => Path.Combine(m_Settings.Folder, ServerSettings.MAIL_FOLDER);

    /// <summary>Whether there is anything left to wait for.</summary>
    public bool HasStarted => m_Server.Task.IsCompleted;

    /// <summary>What it has confirmed is stored already, so it is not waited for long.</summary>
    public void Dispose()
    {
        if (HasStarted) m_Server.Task.Result?.DisposeAsync().AsTask().Wait();
    }

    /// <summary>Takes about a second, beside the game. Once is enough.</summary>
    public void Start()
    {
        // The clock and the log of the game stay on this side.
        if (!m_IsWanted) new Thread(Run) { Name = nameof(HomeServer), IsBackground = true }.UnsafeStart();
        m_IsWanted = true;
    }

    private void Run()
    {
        try
        {
            m_Server.SetResult(GameServer.Start(m_Settings).GetAwaiter().GetResult());
        }
        catch (Exception cause)
        {
            m_Server.SetResult(null);
            Log.Error($"[HomeServer] The game goes on without its own server: {cause}");
        }
    }
}
