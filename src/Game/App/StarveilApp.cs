using Starveil.DevTools;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The running game: its window, its managers, and everything that must be ready before the first screen.</summary>
public sealed class StarveilApp : IDisposable
{
    private const float SecondsOfToast = 2;

    private readonly PersistentManagers m_Managers;
    private readonly PieceLoader m_Pieces;
    private string? m_Problem;

    /// <param name="requests">Null to run without a server.</param>
    public StarveilApp(DataFolder data, WebRequestClient? requests = null)
    {
        CrashReport.Open(data);
        // Opening the window takes longest, so everything else is done meanwhile.
        LoadingPicture.Boot.Prepare();
        var managers = Task.Run(CreateManagers);
        m_Pieces = new PieceLoader(data.PathOf("pictures"));
        Window = new WindowHost("Starveil", cover: () => LoadingPicture.Boot.Image) { Surroundings = Palette.Night };
        using (var icon = LoadingArt.Icon(64)) Stage.SetIcon(icon);
        m_Managers = managers.GetAwaiter().GetResult();
        Window.World.Faults.Reported += Report;
        m_Managers.m_ShaderPrewarmingManager.m_ToPrewarm.Add(Prewarm());
        Window.World.Root.Add(new SceneObject { Name = nameof(PersistentManagers) }).AddComponent(m_Managers);
        var jewels = m_Managers.Owner.AddComponent(new JewelPictures(Window.Stage, data.PathOf("pictures")));
        m_Managers.m_OrrinDataManager.m_Assets.Add(JewelPictures.SOURCE, jewels);
        m_Managers.Owner.AddComponent(new PerformanceManager());
        DebugManager.Start(m_Managers.Owner);
        m_Managers.StartRoutine(m_Managers.m_AnalyticsManager.Measure("07_PersistentManagersStart", m_Managers.StartApplication()));

        PersistentManagers CreateManagers()
        {
            var faults = new FaultLog();
            faults.Reported += Report;
            var managers = new PersistentManagers(data, new Preferences(data, faults), requests);
            managers.Prepare();
            return managers;
        }
    }

    public WindowHost Window { get; }

    /// <summary>Whether the start is over and the player can play.</summary>
    public bool IsPlayable => m_Managers.m_SceneController.IsShown;

    /// <summary>Brings this window to the front when the player starts the game a second time.</summary>
    public void ComeToFrontWhenWanted(FolderClaim claim)
    {
        m_Managers.StartRoutine(Watch());

        IEnumerator Watch()
        {
            while (true)
            {
                yield return Wait.RealSeconds(0.3);
                if (!claim.WasWanted()) continue;
                WindowHost.ComeToFront();
                m_Managers.m_AlertMessageManager.Show(StartTexts.OpenAlready, SecondsOfToast);
            }
        }
    }

    /// <summary>Runs the game until the window closes.</summary>
    public void Run()
    {
        Window.Run();
        if (m_Problem != null) throw new SetupException(m_Problem);
    }

    public void Dispose()
    {
        m_Pieces.Dispose();
        Window.Dispose();
        CrashReport.Close();
    }

    /// <summary>Loads the pictures of the pieces. The code of levels is compiled in the background, even after the menus have appeared.</summary>
    private IEnumerator Prewarm()
    {
        yield return null;
        CodeWarmer.Start();
        var bar = m_Managers.m_LoadingScreenManager.m_Slider;
        yield return m_Pieces.Load(Window, progress => bar.Value = MathF.Max(bar.Value, 30 + 50 * progress));
        // The first piece that is drawn uploads the whole sheet to the graphics card. Draw one now, behind the loading screen.
        using var paper = Window.Stage.Offscreen(1, 1);
        Window.Stage.Paint(paper, canvas => PieceAtlas.Current.Draw(canvas, Sprite.COIN, 0, 0, 1));
    }

    private void Report(string message, Exception? cause)
    {
        if (SetupAdvice.For(cause) is not { } advice)
        {
            Log.Error(cause == null ? message : $"{message}: {cause}");
            return;
        }
        // The game cannot continue. It closes, and Run reports the advice.
        m_Problem ??= advice;
        Window.World.Close();
    }
}
