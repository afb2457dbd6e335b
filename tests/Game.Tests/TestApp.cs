using System.Diagnostics;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Game.Tests;

/// <summary>
/// The program without a window: its managers in a world that a test drives by hand, with a data folder of its own. As in the program, the
/// player's input is off until somebody gives it back (<see cref="GameUtils.BlockInput"/>).
/// </summary>
internal sealed class TestApp : IDisposable
{
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-app-").FullName;

    public TestApp() => Open();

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

    /// <summary>Runs until something is loaded. Files are read on other threads, so this takes real time.</summary>
    /// <param name="log">What may tell why it never is.</param>
    public void WaitFor(Func<bool> condition, ErrorLog? log = null)
    {
        for (var since = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            if (since.Elapsed.TotalSeconds > 30) throw new TimeoutException($"Loading takes too long. {log}");
            Host.RunFrames();
        }
    }

    public void Dispose()
    {
        Host.Dispose();
        GameClock.Source = TimeProvider.System;
        Localization.CurrentLanguage = 0;
        Directory.Delete(m_Folder, recursive: true);
    }

    private void Open(DateTimeOffset? now = null)
    {
        Host = new HeadlessHost();
        if (now is { } time) Host.Clock.SetUtcNow(time);
        GameClock.Source = new Calendar(Host.Clock);
        var folder = new DataFolder(m_Folder);
        Managers = new PersistentManagers(folder, new Preferences(folder, Host.World.Faults));
        Host.Root.Add(new SceneObject { Name = nameof(PersistentManagers) }).AddComponent(Managers);
    }

    /// <summary>Lets the rules read the time of the world.</summary>
    private sealed class Calendar(Clock clock) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => clock.UtcNow;
    }
}
