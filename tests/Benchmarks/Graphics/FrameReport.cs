using System.Diagnostics;
using SkiaSharp;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>
/// Measures the real program in its window: how long it takes to start, the first time and later, and what its frames cost with a full
/// board, particles and a popup. Wants a display, real or virtual.
/// </summary>
internal static class FrameReport
{
    private const int Frames = 600, Block = 60;

    /// <summary>Every start is a process of its own, as for a player.</summary>
    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("starveil-frames-").FullName;
        try
        {
            Start("First start", data, "start");
            Start("Later start", data, "start");
            Start("Frames", data, "frames");
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    public static void RunChild(string data, bool withFrames)
    {
        using var app = new StarveilApp(new DataFolder(data));
        var window = app.Window;
        window.World.Display.FrameRate = 0;
        window.RunFrame();
        var firstFrame = SinceStart();
        while (!app.IsPlayable) window.RunFrame();
        if (!withFrames)
        {
            Console.WriteLine($"first frame after {firstFrame:F0} ms, playable after {SinceStart():F0} ms");
            return;
        }

        Console.WriteLine();
        PerformanceManager.Instance.Enabled = false;
        window.World.Display.FrameRate = 0;
        Measure("board", window);
        BusyReport.Measure(window);
        window.World.Display.FrameRate = 0;
        var rain = window.World.Root.Add(new Canvas { Order = 10 }).Add(new ParticleElement(Sparks));
        rain.Particles.Play();
        Measure("with particles", window);
        window.World.Root.Add(Popup());
        Measure("with a popup", window);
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

    private static void Measure(string what, WindowHost window)
    {
        for (var i = 0; i < Frames / 4; i++) window.RunFrame();

        var blocks = new List<double>();
        var (update, world, canvas, showing) = (0.0, 0.0, 0.0, 0.0);
        var processors = Process.GetCurrentProcess().TotalProcessorTime;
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
            blocks.Add(clock.Elapsed.TotalMilliseconds / Block);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        processors = Process.GetCurrentProcess().TotalProcessorTime - processors;
        blocks.Sort();
        Console.WriteLine($"  {what,-15} {blocks[blocks.Count / 2],6:F2} ms a frame (best second {blocks[0]:F2}): update {update / Frames:F2}, 3D {world / Frames:F2}, "
            + $"canvas {canvas / Frames:F2}, showing {showing / Frames:F2}; {processors.TotalMilliseconds / Frames:F2} ms of all processors, "
            + $"{allocated / Frames} bytes allocated");
    }

    private static double SinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds;

    private static void Start(string what, string data, string mode)
    {
        Console.Write($"{what}: ");
        using var child = Process.Start(Environment.ProcessPath!, [.. Environment.GetCommandLineArgs().Take(1).Where(name => name.EndsWith(".dll") && !IsOwnProgram), mode, data]);
        child.WaitForExit();
    }

    /// <summary>Started by its own executable and not by "dotnet", which would need the name of the library.</summary>
    private static bool IsOwnProgram => Path.GetFileNameWithoutExtension(Environment.ProcessPath) != "dotnet";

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
                            new Label { Text = "Sixty times a second, whatever else is going on behind.", Style = TypeScale.Body, Color = Palette.Ink },
                            new Row { Gap = Space.S, Grow = 1, Children = [new Card { Grow = 1 }, new Card { Grow = 1 }, new Card { Grow = 1 }] },
                            new Button { Text = "Play", Style = TypeScale.Title, Height = 166 },
                        ],
                    },
                ],
            },
        ],
    };
}
