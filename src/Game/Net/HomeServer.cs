using Starveil.Backend;

namespace Starveil.Net;

/// <summary>
/// The game's own server, for players who use no other one, so that a single player has friends, teams and events, too. It starts when
/// it is first needed. The game never waits for it longer than for any other server, and continues without it if it cannot start.
/// </summary>
public sealed class HomeServer : IDisposable
{
    private readonly TaskCompletionSource<GameServer?> m_Server = new();
    private readonly ServerSettings m_Settings;
    private readonly TimeProvider? m_Clock;
    private bool m_IsWanted;

    /// <param name="clock">Replaces the clock of the machine.</param>
    public HomeServer(DataFolder data, TimeProvider? clock = null)
    {
        m_Clock = clock;
        m_Settings = new() { Folder = data.PathOf("server"), IsAtHome = true, HasPracticeStore = true };
        HasPlayers = Directory.Exists(m_Settings.Folder);
    }

    /// <summary>Whether the server has run before. It may then know a player who is missing on this device.</summary>
    public bool HasPlayers { get; }

    /// <summary>The server's address; null while it starts, or if it could not start.</summary>
    public string? BaseUrl => HasStarted ? m_Server.Task.Result?.BaseUrl.AbsoluteUri : null;

    /// <summary>The folder for the e-mails that a public server would send.</summary>
    public string MailFolder => Path.Combine(m_Settings.Folder, ServerSettings.MAIL_FOLDER);

    /// <summary>Whether the start is over, even if it has failed.</summary>
    public bool HasStarted => m_Server.Task.IsCompleted;

    /// <summary>Stops the server. This is quick, because everything that it has confirmed is already stored.</summary>
    public void Dispose()
    {
        if (HasStarted) m_Server.Task.Result?.DisposeAsync().AsTask().Wait();
    }

    /// <summary>Starts the server in the background, which takes about a second. Further calls do nothing.</summary>
    public void Start()
    {
        // Unsafe, so that the server does not inherit the game's clock and log.
        if (!m_IsWanted) new Thread(Run) { Name = nameof(HomeServer), IsBackground = true }.UnsafeStart();
        m_IsWanted = true;
    }

    private void Run()
    {
        try
        {
            m_Server.SetResult(GameServer.Start(m_Settings, m_Clock).GetAwaiter().GetResult());
        }
        catch (Exception cause)
        {
            m_Server.SetResult(null);
            Log.Error($"[HomeServer] The game continues without its own server: {cause}");
        }
    }
}
