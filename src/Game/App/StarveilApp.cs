using SkiaSharp;
using Starveil.Jewels;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The running game: the window, its managers, what has to be ready before anything is shown, and the first screen.</summary>
public sealed class StarveilApp : IDisposable
{
    private readonly PersistentManagers m_Managers;
    private readonly PieceLoader m_Pieces;
    private readonly Task<SKImage> m_FirstPicture;
    private string? m_Problem;

    public StarveilApp(DataFolder data)
    {
        CrashReport.Open(data);
        // Painted beside the opening of the window, because the first strokes of a graphics card take far longer than those of a processor.
        m_FirstPicture = Task.Run(() => Artwork.Render(LoadingArt.Boot, scale: 0.5f));
        Window = new WindowHost("Starveil") { Surroundings = Palette.Night };
        using (var icon = LoadingArt.Icon(64)) Window.Stage.SetIcon(icon);
        Window.World.Faults.Reported += Report;
        m_Managers = new PersistentManagers(data, new Preferences(data, Window.World.Faults));
        Window.World.Root.Add(new SceneObject { Name = nameof(PersistentManagers) }).AddComponent(m_Managers);
        m_Pieces = new PieceLoader(Window, data.PathOf("pictures"));
        m_Managers.m_OrrinDataManager.m_Assets.Add(JewelPictures.SOURCE, m_Managers.Owner.AddComponent(new JewelPictures(Window.Stage)));
        m_Managers.StartRoutine(m_Managers.OfflineStart());
        m_Managers.StartRoutine(Start());
    }

    public WindowHost Window { get; }

    /// <summary>The loading screen has made room for the game.</summary>
    public bool IsPlayable { get; private set; }

    /// <summary>Plays until the window closes.</summary>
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

    private IEnumerator Start()
    {
        var game = Window.World.Root.Add(new SceneObject { Name = "Game" });
        var loading = game.Add(new LoadingScreen(new ImageElement { Image = m_FirstPicture.Result }));
        yield return null;
        CodeWarmer.Start();
        yield return m_Pieces.Load(progress => loading.Progress = progress);

        yield return Wait.Until(m_Managers.m_Initializer.AllInitialized);
        yield return m_Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        m_Managers.StartRoutine(m_Managers.m_OrrinDataManager.StartAsyncCheck());
        game.AddComponent(new GameplayManagers());
        var menus = game.AddComponent(new GameMenusManager());
        m_Managers.m_InputManager.EnableInput();
        yield return menus.StartLevelRoutine(loading.Leave);
        m_Managers.Owner.AddComponent(new PerformanceManager());
        IsPlayable = true;
    }

    private void Report(string message, Exception? cause)
    {
        if (SetupAdvice.For(cause) is not { } advice)
        {
            Log.Error(cause == null ? message : $"{message}: {cause}");
            return;
        }
        // Nothing sensible can be shown any more, and the end of the program says why.
        m_Problem ??= advice;
        Window.World.Close();
    }
}
