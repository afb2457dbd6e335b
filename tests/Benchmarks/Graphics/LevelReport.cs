/*
 * Plays each level from 1 to the given count for a fixed number of frames, ranks them by the
 * processor time that the whole process needs per frame, prints the costliest and plays the first
 * again to show how much its numbers vary. Measure calls Play, which starts a level, lets a random
 * player act and sums up the frames in a Result for Tell to print. The level number goes into the
 * shared player data, so the plays run one after another in one window.
 */
using Starveil.App;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>Plays some moves of every level in the window, to find the one whose frames cost most.</summary>
internal static class LevelReport
{
    private const int Frames = 360, Shown = 5, Repeats = 5;

    public static void Measure(WindowHost window, int levels)
    {
        window.World.Display.FrameRate = 60;
        // ToList plays each level once, here; a lazy query would play them all again at each use
        // of the results.
        var results = Enumerable.Range(1, levels).Select(level => Play(window, level)).OrderByDescending(result => result.All).ToList();
        results.Take(Shown).ToList().ForEach(Tell);
        Console.WriteLine("  The first of them again:");
        for (var i = 0; i < Repeats; i++) Tell(Play(window, results[0].Level));
    }

    private static void Tell(Result result) =>
        Console.WriteLine($"  level {result.Level,3}: {result.Watch,6:F2} ms a frame; "
            + $"processor: {result.Usual:F2}, 99 of 100 below {result.Long:F1}, with all threads {result.All:F2}");

    private static Result Play(WindowHost window, int level)
    {
        GameUtils.PlayerData.m_Level = level;
        GameMenusManager.Instance.StartLevel();
        do window.RunFrame(); while (!GameMenusManager.Instance.IsInGameplay);

        var simulator = GameplayManagers.Instance.m_GameManager.m_SimulatorManager.m_GameSimulator!;
        var player = new GameAI(simulator, new GameAI.AISpecs { m_IsRandom = true }, new Random(level));
        var (times, watch, all) = (new List<double>(), new List<double>(), ProcessorTime.OfProcess);
        for (var i = 0; i < Frames; i++)
        {
            if (simulator.IsBoardStable() && simulator.GetBoardState() == Simulator.BOARD_STATE.PLAYING) player.Act();
            // The thread's clock starts after the move, so the usual and long times leave out the
            // player's own thinking, while the time of the process includes it.
            var own = ProcessorTime.OfThread;
            window.RunFrame();
            times.Add(ProcessorTime.OfThread - own);
            watch.Add(window.Times.Work.TotalMilliseconds);
        }
        all = (ProcessorTime.OfProcess - all) / Frames;
        times.Sort();
        watch.Sort();
        // Both lists must be sorted by now: of 360 frames, index 180 is the median, and index 356
        // has only three longer frames above it.
        return new Result(level, watch[Frames / 2], times[Frames / 2], times[Frames * 99 / 100], all);
    }

    /// <summary>Milliseconds per frame: the elapsed time and the processor time.</summary>
    private readonly record struct Result(int Level, double Watch, double Usual, double Long, double All);
}
