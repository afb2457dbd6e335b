using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Preview;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The running game: the window, what has to be ready before anything is shown, and the first screen.</summary>
public sealed class StarveilApp : IDisposable
{
    private readonly DataFolder m_Data;
    private readonly SceneObject m_Game;
    private Exception? m_Problem;

    public StarveilApp(DataFolder data)
    {
        m_Data = data;
        Window = new WindowHost("Starveil") { Surroundings = Palette.Night, FrameRate = 60 };
        Window.World.Faults.Reported += Report;
        m_Game = Window.World.Root.Add(new SceneObject { Name = "Game" });
        m_Game.StartRoutine(Start());
    }

    public WindowHost Window { get; }

    /// <summary>The loading screen has made room for the game.</summary>
    public bool IsPlayable { get; private set; }

    /// <summary>Plays until the window closes.</summary>
    public void Run()
    {
        Window.Run();
        if (m_Problem != null) throw m_Problem;
    }

    public void Dispose() => Window.Dispose();

    private IEnumerator Start()
    {
        var loading = m_Game.Add(new LoadingScreen(LoadingArt.Boot));
        yield return null;

        var jewels = new JewelRenderer(Window.Stage);
        var loader = new PieceLoader(Window.Stage, jewels, m_Data.PathOf("pictures"));
        yield return loader.Load(progress => loading.Progress = progress);

        loader.Atlas!.FitTo(PreviewBoard.CELL * Window.PixelsPerUnit, Window.Stage);
        m_Game.Add(new PreviewBoard(loader.Atlas));
        yield return null;
        yield return loading.Leave();
        IsPlayable = true;
    }

    private void Report(string message, Exception? cause)
    {
        Console.Error.WriteLine(cause == null ? message : $"{message}: {cause}");
        if (cause is not (SetupException or ContentException)) return;
        // Nothing sensible can be shown any more.
        m_Problem ??= cause;
        Window.Close();
    }
}
