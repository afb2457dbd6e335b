using System.Diagnostics;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;
using Starveil.Rules.Tests.Simulation;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Benchmarks;

/// <summary>
/// The busiest moments of a level, played in the running program at sixty frames a second: two discos, plain and golden, on a full board.
/// </summary>
internal static class BusyReport
{
    private const int Frames = 260, Rounds = 4;

    public static void Measure(WindowHost window)
    {
        window.World.Display.FrameRate = 60;
        foreach (var isGolden in (bool[])[false, true])
        {
            var show = new BoosterShow(Element.DISCO, Element.DISCO, isGolden);
            // The first run takes longer than the others, so it is reported separately.
            var first = Play(window, show).Max();
            var processors = Process.GetCurrentProcess().TotalProcessorTime;
            var times = Enumerable.Range(0, Rounds).SelectMany(_ => Play(window, show)).Order().ToList();
            processors = Process.GetCurrentProcess().TotalProcessorTime - processors;
            Console.WriteLine($"  {show,-18} {times[times.Count / 2],6:F2} ms a frame, 99 of 100 below {times[times.Count * 99 / 100]:F1}, "
                + $"worst {times[^1]:F1}, the first time {first:F1}; {processors.TotalMilliseconds / times.Count:F2} ms of all processors");
        }
    }

    /// <summary>What the work on each frame took, in milliseconds.</summary>
    private static List<double> Play(WindowHost window, BoosterShow show)
    {
        show.Play(Prepare(window, show));
        var times = new List<double>();
        for (var i = 0; i < Frames; i++)
        {
            window.RunFrame();
            times.Add(window.Times.Work.TotalMilliseconds);
        }
        return times;
    }

    /// <summary>Puts the boosters on the board of the running program.</summary>
    public static Simulator Prepare(WindowHost window, BoosterShow show)
    {
        var gameplay = GameplayManagers.Instance;
        var driver = gameplay.m_GameManager.m_SimulatorManager;
        var simulator = show.Start();
        driver.Setup(gameplay.GetCurrentLevel()!, simulator, simulator.m_Board.m_Board);
        driver.Run();
        for (var i = 0; i < 60; i++) window.RunFrame();
        return simulator;
    }
}
