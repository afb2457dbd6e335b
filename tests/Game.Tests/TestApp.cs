using System.Diagnostics;
using System.Numerics;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests;

/// <summary>
/// The program without a window: its managers in a world that a test drives by hand, with a data folder of its own. As in the program, the
/// player's input is off until somebody gives it back (<see cref="GameUtils.BlockInput"/>).
/// </summary>
internal sealed class TestApp : IDisposable
{
    // If the set-up of a test fails, its program is still running. It must be closed first, because there can only be one.
    private static TestApp? m_Running;

    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-app-").FullName;

    private readonly ScriptedServer? m_Server;

    /// <param name="server">If null, the program runs without a server.</param>
    public TestApp(ScriptedServer? server = null)
    {
        m_Server = server;
        if (server != null) CreateClient = server.CreateClient;
        m_Running?.Dispose();
        m_Running = this;
        GameUtils.AreTutorialsSkipped = true;
        Open();
    }

    /// <summary>Creates the program's connection to its server at each start; null for no server.</summary>
    public Func<WebRequestClient>? CreateClient { get; set; }

    /// <summary>If this returns true, the program's clock runs in real time, for example while a real server is working.</summary>
    public Func<bool>? IsInRealTime { get; set; }

    /// <summary>Tells the time of the program, also after it was started again.</summary>
    public TimeProvider Calendar => new ProgramsCalendar(this);

    public HeadlessHost Host { get; private set; } = null!;
    public PersistentManagers Managers { get; private set; } = null!;
    public Preferences Preferences => Managers.Preferences;

    /// <summary>Ends the program and starts it again with the same data, some time later.</summary>
    public void Restart(TimeSpan after)
    {
        var now = Host.Clock.UtcNow + after;
        Host.Dispose();
        Open(now);
    }

    /// <summary>Brings the player's document into the game as the start does, without the menus behind it.</summary>
    public void LogIn(ErrorLog log)
    {
        Managers.m_CloudManager.Setup();
        Run(Managers.CheckConnection(), log);
        Run(Managers.Login(), log);
        Managers.StartRoutine(Managers.AfterLogin());
    }

    /// <summary>Starts the program without a server, as far as everything is loaded and there is a player.</summary>
    public void StartOffline()
    {
        Host.RunFrames();
        Managers.StartRoutine(Managers.OfflineStart());
        WaitFor(Managers.m_Initializer.AllInitialized);
    }

    /// <summary>Runs steps of the program to their end.</summary>
    public void Run(IEnumerator steps, ErrorLog? log = null)
    {
        var routine = Managers.StartRoutine(steps);
        WaitFor(() => routine.IsDone, log);
    }

    /// <summary>Runs until something is loaded. Files are read on other threads, so this takes real time.</summary>
    /// <param name="log">What may tell why it never is.</param>
    public void WaitFor(Func<bool> condition, ErrorLog? log = null)
    {
        var before = TimeSpan.Zero;
        for (var since = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            if (since.Elapsed.TotalSeconds > 30) throw new TimeoutException($"Loading takes too long. {log}");
            if (IsInRealTime?.Invoke() == true) Host.RunFrames(seconds: (since.Elapsed - before).TotalSeconds);
            else Host.RunFrames();
            before = since.Elapsed;
        }
    }

    /// <summary>
    /// Opens the scene of the menus as the program does, for a player that is loaded. New players are in their first level then; others are at
    /// home, where presents and news may wait (<see cref="CloseWhatWaitsAtHome"/>).
    /// </summary>
    public void OpenMenus()
    {
        GameUtils.BlockInput(false);
        Managers.m_SceneController.SetSliderValues(100);
        Managers.m_SceneController.FadeAndLoadScene(SceneType.MENUS);
        WaitFor(IsInside);
    }

    /// <summary>A player's document as this version writes it. One that was never saved is only the server's beginning of one.</summary>
    public static PlayerData CreatePlayer(string id, int level = 1, long savedAt = 0)
    {
        var player = new PlayerData();
        player.ResetToDefault(GameUtils.GameLogic.GetFirstJewelId());
        (player.id, player.m_Level, player.m_SaveTimeTicks, player.lastBuild) = (id, level, savedAt, PersistentManagers.GetBuildVersion(withGroup: false));
        return player;
    }

    /// <summary>Starts the program for a player whom the server knows, or without one the device, and waits until they can do something.</summary>
    public void StartWithSave(Action<PlayerData> prepare)
    {
        BeginWithSave(prepare);
        CloseWhatWaitsAtHome();
    }

    /// <summary>Starts the program for a player with a saved game, up to the moment when they are at home and see what waits there.</summary>
    /// <param name="extend">What else the server says at the login.</param>
    public void BeginWithSave(Action<PlayerData> prepare, Action<SessionResponse>? extend = null)
    {
        WaitFor(Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        var player = CreatePlayer("ada");
        prepare(player);
        if (m_Server == null) SafeFile.Write(JsonFileUtility.GetPlayerDataFilePath(), MessageJson.ToJson(player));
        m_Server?.On("GET server/info", ScriptedServer.Answer.Ok(new ServerInfoResponse()));
        m_Server?.On("POST auth/guest/login", ScriptedServer.TokenFor(player.id));
        m_Server?.On("POST players/self/validate", ScriptedServer.Answer.Ok(new ValidatePlayerDataResponse()));
        var session = new SessionResponse { player = player };
        extend?.Invoke(session);
        m_Server?.On("GET players/self/session", ScriptedServer.Answer.Ok(session));
        Preferences.Set(DeviceIdentity.UniqueId, 1);
        Begin();
    }

    /// <summary>Starts the program with what it finds, up to the moment when the player is at home.</summary>
    public void Begin()
    {
        Managers.StartRoutine(Managers.StartApplication());
        WaitFor(() => GameMenusManager.Instance != null && IsInside());
    }

    /// <summary>Closes one popup after the other until the player can do what they like.</summary>
    public void CloseWhatWaitsAtHome() => WaitFor(() =>
    {
        if (Managers.m_PopupManager.GetCurrentPopup() != null) Managers.m_PopupManager.PopPopup(skipAnimation: true);
        // After some notices, the player is loaded again, and the menus with them.
        return GameMenusManager.Instance is { IsHandlingMenusOnShowScene: false } && !Managers.m_PopupManager.HasAnyPopup();
    });

    /// <summary>Logs the player in again, as after a change of language. They are at home after it.</summary>
    public void LogInAgain()
    {
        Managers.Reload();
        WaitFor(() => Managers.m_Reloading);
        WaitFor(() => !Managers.m_Reloading && IsInside());
        CloseWhatWaitsAtHome();
    }

    public void Dispose()
    {
        m_Running = null;
        Host.Dispose();
        GameClock.Source = TimeProvider.System;
        Localization.CurrentLanguage = 0;
        Directory.Delete(m_Folder, recursive: true);
    }

    /// <summary>The scene is there. Players with a gallery stand at its door first, and go in.</summary>
    public bool IsInside()
    {
        if (Managers.m_GalleryCutsceneManager.IsPlaying && !Managers.m_LoadingScreenManager.IsCovering) Host.Tap(new Vector2(Canvas.WIDTH / 2, Canvas.HEIGHT / 2));
        return !Managers.m_SceneController.IsChangingScene || GameMenusManager.Instance is { IsHandlingMenusOnShowScene: true };
    }

    private void Open(DateTimeOffset? now = null)
    {
        Host = new HeadlessHost();
        if (now is { } time) Host.Clock.SetUtcNow(time);
        GameClock.Source = Calendar;
        var folder = new DataFolder(m_Folder);
        Managers = new PersistentManagers(folder, new Preferences(folder, Host.World.Faults), CreateClient?.Invoke());
        Host.Root.Add(new SceneObject { Name = nameof(PersistentManagers) }).AddComponent(Managers);
    }

    private sealed class ProgramsCalendar(TestApp app) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => app.Host.Clock.UtcNow;
    }
}
