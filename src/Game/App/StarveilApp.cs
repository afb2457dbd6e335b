using Starveil.Content;
using Starveil.DevTools;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Menus;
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
            var content = new OrrinDataManager();
            content.Prepare();
            var faults = new FaultLog();
            faults.Reported += Report;
            var managers = new PersistentManagers(data, new Preferences(data, faults), requests, content);
            managers.m_LoadingScreenManager.m_Slider.Prepare();
            Task.Run(GameLogicManager.PrepareDocuments);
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
        yield return RehearseWidgets();
        var bar = m_Managers.m_LoadingScreenManager.m_Slider;
        yield return m_Pieces.Load(Window, progress => bar.Value = MathF.Max(bar.Value, 30 + 50 * progress));
    }

    /// <summary>
    /// Paints the parts of which most screens consist, behind the loading screen. The graphics card takes longest for what it draws for the first
    /// time, and the content is still being read anyway.
    /// </summary>
    private IEnumerator RehearseWidgets()
    {
        var menu = new BottomBar();
        var canvas = Window.World.Root.Add(new Canvas
        {
            StaysPainted = true,
            Children =
            [
                menu,
                new Column
                {
                    Children =
                    [
                        new Button { Text = "1", Style = TypeScale.Title with { Size = 76 }, Height = 172 },
                        new RoundButton(Icons.Gear, 88),
                        new Plate { Corner = 40, Height = 144, Children = [new ProgressBar { Value = 0.5f, Text = "1 / 2", Height = 44 }] },
                        new Badge { Text = "!" },
                        new Panel { Height = 190, Margin = new Edges(60, 0) },
                    ],
                },
            ],
        });
        menu.Select(MenusScreenManager.MenuSection.HOME);
        yield return null;
        canvas.Destroy();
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
