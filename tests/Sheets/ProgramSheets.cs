using Starveil.Game.Tests.Jewels;
using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Sheets;

/// <summary>Pictures of the real program in its own window, played by somebody who has finished every jewel.</summary>
internal abstract class ProgramSheets : IDisposable
{
    private const double SecondsOfQuiet = 4;

    private readonly string m_Folder;
    private readonly string m_Data = Directory.CreateTempSubdirectory("starveil-sheets-").FullName;
    private readonly WebRequestClient? m_Requests;
    private readonly StarveilApp m_App;

    /// <param name="change">How the player differs from a collector.</param>
    /// <param name="hasServer">The program brings its own, with all who live there.</param>
    protected ProgramSheets(string folder, bool hasServer = false, Action<PlayerData>? change = null)
    {
        m_Folder = folder;
        var data = Collector.Settle(m_Data, change);
        m_Requests = hasServer ? WebRequestClient.Create([], data) : null;
        m_App = new StarveilApp(data, m_Requests);
        // One thing after the other waits at home.
        var busy = Now;
        do
        {
            // The frame in which the menus are made may take longer than that.
            m_App.Window.RunFrame();
            if (CloseWhatWaits() || !m_App.IsPlayable || GameMenusManager.Instance.IsHandlingMenusOnShowScene) busy = Now;
        } while (Now < busy + SecondsOfQuiet);
    }

    protected static MenusScreenManager Menus => MenusScreenManager.Instance;
    protected static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    private double Now => m_App.Window.World.Clock.RealTime;

    public void Dispose()
    {
        m_App.Dispose();
        m_Requests?.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    protected void Wait(IEnumerator steps)
    {
        var routine = PersistentManagers.Instance.StartRoutine(steps);
        while (!routine.IsDone) m_App.Window.RunFrame();
    }

    protected void WaitUntil(Func<bool> isReached)
    {
        while (!isReached()) m_App.Window.RunFrame();
    }

    protected void Run(double seconds)
    {
        var end = Now + seconds;
        WaitUntil(() => Now >= end);
    }

    protected void Save(string name)
    {
        using var picture = m_App.Window.Capture();
        using var file = File.Create(Path.Combine(m_Folder, name + ".png"));
        picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
        Console.WriteLine(file.Name);
    }

    /// <summary>The licence is accepted, the door of the gallery opens for a tap, and everything else is closed.</summary>
    private bool CloseWhatWaits()
    {
        if (PersistentManagers.Instance.m_GalleryCutsceneManager is { IsPlaying: true })
        {
            m_App.Window.World.Input.Send(new(InputKind.POINTER_DOWN, Position: new(540, 700)));
            m_App.Window.World.Input.Send(new(InputKind.POINTER_UP, Position: new(540, 700)));
        }
        if (Popups.GetCurrentPopup() is not { } popup) return false;
        if (popup.m_CanvasGroup.GetComponentsInChildren<Button>().FirstOrDefault(button => button.Name == "Accept") is { } licence) licence.Click();
        else Popups.PopPopup(skipAnimation: true);
        return true;
    }
}
