/*
 * Measures the program in fresh processes that share one temporary data folder. The public methods
 * that begin with Run, except RunChild, prepare the folder through WithData, and Start launches
 * this executable again with a mode and the folder. RunChild carries out a mode in the process
 * that calls it: it prints the start times, hands over to another report, or takes the screens one
 * by one through Measure. The order of the starts matters, because each finds what the earlier
 * ones have left in the folder.
 */
using System.Diagnostics;
using System.Runtime;
using SkiaSharp;
using Starveil.App;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>
/// Measures the real program in its window: how long it takes to start, the first time and later, and what its frames cost with a full
/// board, particles and a popup. Wants a display, real or virtual.
/// </summary>
internal static class FrameReport
{
    /// <summary>
    /// Frames must be a multiple of Block, because the averages divide by Frames while only whole
    /// blocks are run: 600 / 60 gives 10 blocks.
    /// </summary>
    private const int Frames = 600, Block = 60, SecondsToSettle = 15;

    /// <summary>Every start is a process of its own, as for a player.</summary>
    public static void Run() => WithData(data =>
    {
        Start("First start", data, "start");
        Start("Second start", data, "start");
        Start("Frames", data, "frames");
        // Needs a save from an earlier start, in which Start can change the level.
        Start("Start at home", data, "home");
    });

    /// <summary>Measures what is shown for the first time, in a program that has its pictures already.</summary>
    public static void RunFirsts() => WithData(data =>
    {
        Start("First start", data, "start");
        Start("Longest frames", data, "firsts");
    });

    /// <summary>Measures what a program holds that has its pictures already.</summary>
    public static void RunMemory(int minutes) => WithData(data =>
    {
        Start("First start", data, "start");
        // Runs in this process and not in one of its own; Start has no parameter for the minutes.
        RunChild(data, "memory", minutes);
    });

    /// <summary>Finds the levels that cost most.</summary>
    public static void RunLevels() => WithData(data =>
    {
        Start("First start", data, "start");
        Start("Busiest levels", data, "levels");
    });

    private static void WithData(Action<string> measure)
    {
        var data = Directory.CreateTempSubdirectory("starveil-frames-").FullName;
        try
        {
            // Must come before the first start, which would otherwise wait for somebody to accept.
            AcceptLicence(new DataFolder(data));
            measure(data);
        }
        finally
        {
            // Runs even if a measurement throws. Start waits for its process, so none of them
            // still uses the folder here.
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>
    /// Modes for a start return after the first block, and "firsts", "memory" and "levels" after
    /// their own report. Any other mode, such as "frames", goes through the whole series of
    /// screens.
    /// </summary>
    public static void RunChild(string data, string mode, int minutes = 0)
    {
        var folder = new DataFolder(data);
        // Only the server modes get a client here. It is declared before the app and therefore
        // disposed after it.
        using var requests = mode.StartsWith("server", StringComparison.Ordinal) ? WebRequestClient.Create([], folder) : null;
        using var app = new StarveilApp(folder, requests);
        var window = app.Window;
        window.World.Display.FrameRate = 0;
        while (!app.IsPlayable) window.RunFrame();
        if (mode is "start" or "home" or "server-start" or "server-home")
        {
            // Counted from the start of the process, so it includes loading the runtime before any
            // code of the program runs.
            var covered = app.Window.CoveredAt - Process.GetCurrentProcess().StartTime;
            Console.Write($"first picture after {covered.TotalMilliseconds:F0} ms, playable after {SinceStart()}");
            window.World.Display.FrameRate = 60;
            var longest = TimeSpan.Zero;
            for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < SecondsToSettle;)
            {
                window.RunFrame();
                if (window.Times.Work > longest) longest = window.Times.Work;
            }
            // The shift by 20 turns bytes into megabytes of 1,048,576 bytes: 314,572,800 gives
            // 300.
            Console.WriteLine($", then {longest.TotalMilliseconds:F0} ms for the longest frame, {Environment.WorkingSet >> 20} MB once it is quiet");
            return;
        }

        // Ends the line on which Start has written the title, since the results below take lines
        // of their own.
        Console.WriteLine();
        PerformanceManager.Instance.Enabled = false;
        while (!GameMenusManager.Instance.IsInGameplay) window.RunFrame();
        switch (mode)
        {
            case "firsts":
                FirstReport.Measure(window);
                return;
            case "memory":
                MemoryReport.Measure(window, minutes);
                return;
            case "levels":
                LevelReport.Measure(window, levels: 100);
                return;
        }
        window.World.Display.FrameRate = 0;
        Measure("board", window);
        BusyReport.Measure(window);
        // BusyReport has set the rate to 60, which would otherwise hold for the measurements
        // below.
        window.World.Display.FrameRate = 0;
        var rain = window.World.Root.Add(new Canvas { Order = 10 }).Add(new ParticleElement(Sparks));
        rain.Particles.Play();
        Measure("with particles", window);
        var popup = window.World.Root.Add(Popup());
        // The particles are still there, so this is the cost of board, particles and popup
        // together.
        Measure("with a popup", window);

        // Both go before the next measurement, so that it shows the game's own popup without them.
        rain.Canvas!.Destroy();
        popup.Destroy();
        var popups = PersistentManagers.Instance.m_PopupManager;
        popups.PushPopup(PopupManager.PopupType.QUIT_LEVEL);
        Measure("question", window);
        popups.PopAllPopups();
        GameMenusManager.Instance.GoToMenus();
        while (!GameMenusManager.Instance.IsInMenus) window.RunFrame();
        Measure("home", window);
        popups.PushPopup(PopupManager.PopupType.SETTINGS);
        Measure("popup at home", window);
        popups.PopAllPopups();
        MenusScreenManager.Instance.m_ViewerController.GetActiveJewel()!.m_Rotator.RotateYAxis(-36_000, 600, null, Ease.LINEAR);
        Measure("turning a jewel", window);
    }

    /// <summary>Accepts the licence agreement, because there is nobody to do it on the screen.</summary>
    private static void AcceptLicence(DataFolder folder)
    {
        var preferences = new Preferences(folder, new FaultLog());
        preferences.Set("deviceId", "benchmark");
        preferences.Set("benchmark", MessageJson.ToJson(DateTimeOffset.UtcNow));
        // The program that needs these entries runs in another process and finds them only on the
        // disk.
        preferences.Save();
    }

    /// <summary>Moves the player to level 2, because a player on level 1 always starts in that level.</summary>
    private static void LeaveFirstLevel(string data)
    {
        // The comma is part of the search, so that level 10 or 12 isn't taken for level 1. A save
        // in which the text doesn't occur keeps its content.
        foreach (var save in Directory.GetFiles(data, "*.dat"))
            File.WriteAllText(save, File.ReadAllText(save).Replace("\"m_Level\":1,", "\"m_Level\":2,"));
    }

    private static ParticleStyle Sparks => new()
    {
        Rate = 100,
        Life = 1.5f,
        Size = new(20, 60),
        Speed = new(100, 400),
        Area = new(400, 400),
        Glows = true,
        Colors = [SKColors.White, Palette.Gold, Palette.Gold.WithAlpha(0)],
    };

    /// <summary>
    /// Prints what a frame costs on average while the screen stays as it is. It can also be called
    /// at home, where there may be no simulator and so no board to wait for.
    /// </summary>
    private static void Measure(string what, WindowHost window)
    {
        // Hints are animated, so they must be gone before a board at rest is measured.
        var board = GameplayManagers.Instance.m_GameManager.m_SimulatorManager;
        board.UnsetHints();
        while (board.m_GameSimulator != null && !board.IsBoardStable()) window.RunFrame();
        // Another 150 frames pass uncounted, so that the work of the last change is over.
        for (var i = 0; i < Frames / 4; i++) window.RunFrame();

        var blocks = new List<double>();
        var (update, world, canvas, showing) = (0.0, 0.0, 0.0, 0.0);
        var processors = Process.GetCurrentProcess().TotalProcessorTime;
        // Counts only what this thread allocates, while the processor time above is that of all
        // threads.
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var block = 0; block < Frames / Block; block++)
        {
            var clock = Stopwatch.StartNew();
            for (var i = 0; i < Block; i++)
            {
                window.RunFrame();
                update += window.Times.Update.TotalMilliseconds;
                world += window.Times.World.TotalMilliseconds;
                canvas += window.Times.Canvas.TotalMilliseconds;
                showing += window.Times.Showing.TotalMilliseconds;
            }
            // One entry for each block: its elapsed time divided by its 60 frames.
            blocks.Add(clock.Elapsed.TotalMilliseconds / Block);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        processors = Process.GetCurrentProcess().TotalProcessorTime - processors;
        // After sorting, the first entry is the best block and the one at Count / 2 the middle: of
        // ten blocks, the sixth fastest. A few disturbed blocks hardly move it.
        blocks.Sort();
        // The parts are averages over all 600 frames and the first number is a median, so they
        // need not add up to it.
        Console.WriteLine($"  {what,-15} {blocks[blocks.Count / 2],6:F2} ms a frame (best second {blocks[0]:F2}): "
            + $"update {update / Frames:F2}, 3D {world / Frames:F2}, canvas {canvas / Frames:F2}, showing {showing / Frames:F2}; "
            + $"{processors.TotalMilliseconds / Frames:F2} ms of all processors, {allocated / Frames} bytes allocated");
    }

    /// <summary>The time since the start of the program, and the work that it has taken, which depends less on what else the machine does.</summary>
    private static string SinceStart() =>
        $"{(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:F0} ms (main thread {ProcessorTime.OfThread:F0}, "
            + $"all processors {ProcessorTime.OfProcess:F0}, {JitInfo.GetCompiledMethodCount()} methods compiled)";

    /// <summary>
    /// Waits for the process to end, so that no two measurements run at the same time. The process
    /// writes to the same console, right after the title.
    /// </summary>
    private static void Start(string what, string data, string mode)
    {
        if (mode.EndsWith("home", StringComparison.Ordinal)) LeaveFirstLevel(data);
        Console.Write($"{what}: ");
        // Under "dotnet", ProcessPath is only the host, so the library has to come first among the
        // arguments. The program's own executable finds its library itself and would take the name
        // for the mode.
        var library = Environment.GetCommandLineArgs().Take(1).Where(name => name.EndsWith(".dll") && !IsOwnProgram);
        using var child = Process.Start(Environment.ProcessPath!, [.. library, mode, data]);
        child.WaitForExit();
    }

    /// <summary>Started by its own executable and not by "dotnet", which would need the name of the library.</summary>
    private static bool IsOwnProgram => Path.GetFileNameWithoutExtension(Environment.ProcessPath) != "dotnet";

    /// <summary>
    /// Its order of 20 puts it above the canvas of the particles, which has 10.
    /// </summary>
    private static Canvas Popup() => new()
    {
        Order = 20,
        Children =
        [
            new Artwork(canvas => canvas.Dim()),
            new Panel
            {
                Margin = new(60, 350),
                Children =
                [
                    new Column
                    {
                        Gap = Space.M,
                        Children =
                        [
                            new Label { Text = "Level 128", Style = TypeScale.Title, Finish = FestiveText.Gold },
                            new Hollow { Height = 160, Children = [new ProgressBar { Value = 0.6f, Text = "6/10" }] },
                            new Label { Text = "Sixty times a second, whatever goes on behind.", Style = TypeScale.Body, Color = Palette.Ink },
                            new Row { Gap = Space.S, Grow = 1, Children = [new Card { Grow = 1 }, new Card { Grow = 1 }, new Card { Grow = 1 }] },
                            new Button { Text = "Play", Style = TypeScale.Title, Height = 166 },
                        ],
                    },
                ],
            },
        ],
    };
}
