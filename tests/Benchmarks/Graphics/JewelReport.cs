/*
 * Starts the program on a temporary folder that Collector has prepared, and prints a table with a
 * row for each of some jewels and a column for each level of quality. Run calls Arrive first,
 * since the viewer can only be measured once home is free of popups. Measure then opens the viewer
 * for one jewel, goes through the levels and closes it again for the next.
 */
using System.Diagnostics;
using Starveil.App;
using Starveil.Game.Tests.Jewels;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>
/// Measures the cost of a frame while a jewel is rotating in the viewer, for each level of quality: the elapsed time and, in case other programs
/// disturb that, the processor time of all cores, which mostly work in parallel on an idle machine.
/// </summary>
internal static class JewelReport
{
    /// <summary>
    /// The Warm frames after each change of level run uncounted, and the next Frames are averaged.
    /// </summary>
    private const int Warm = 5, Frames = 30, SecondsToClose = 2;

    /// <summary>
    /// Each must be the defId of a jewel in the prepared save, or Measure gets null.
    /// </summary>
    private static readonly int[] Jewels = [0, 14, 13, 11, 24, 25];

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-jewels-").FullName;
        using (var app = new StarveilApp(Collector.Settle(folder)))
        {
            var window = app.Window;
            Arrive(app);
            PerformanceManager.Instance.Enabled = false;
            window.World.Display.FrameRate = 0;
            // Takes the first four names of the enum, each 20 wide like the cells in Measure. The
            // loop there must visit the same four, or the columns no longer match their titles.
            Console.WriteLine($"{"",-16}{string.Join("", Enum.GetNames<Jewel.CompatibilityMode>()[..4].Select(name => $"{name,20}"))}");
            Console.WriteLine("Milliseconds a frame: on the watch, work of the main thread/of all, ~what it would take alone on this machine");
            foreach (var id in Jewels) Measure(window, GameUtils.PlayerData.m_Jewels.Find(jewel => jewel.defId == id)!);
        }
        Directory.Delete(folder, recursive: true);
    }

    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    /// <summary>Closes everything that waits for the player at home.</summary>
    public static void Arrive(StarveilApp app)
    {
        // Closing one popup can bring up the next, so all conditions are checked again after each
        // frame.
        while (!app.IsPlayable || GameMenusManager.Instance.IsHandlingMenusOnShowScene || Popups.HasAnyPopup())
        {
            app.Window.RunFrame();
            if (Popups.GetCurrentPopup() != null) Popups.PopPopup(skipAnimation: true);
        }
    }

    private static void Measure(WindowHost window, JewelData data)
    {
        var menus = MenusScreenManager.Instance;
        var opening = menus.StartRoutine(menus.ShowViewerRoutine(data, MenusScreenManager.MenuSection.HOME));
        while (!opening.IsDone) window.RunFrame();
        var jewel = menus.m_ViewerController.GetActiveJewel()!;
        Console.Write($"{menus.m_ViewerController.m_JewelViewManager.GetJewelDataDef()!.m_LocalizedName,-16}");
        for (var level = Jewel.CompatibilityMode.ALL; level < Jewel.CompatibilityMode.UNDEFINED; level++)
        {
            jewel.SetJewelSetting(level, isOverride: true);
            jewel.m_Rotator.RotateYAxis(-3600, 600, null, Ease.LINEAR);
            for (var frame = 0; frame < Warm; frame++) window.RunFrame();
            var (watch, own, all) = (Stopwatch.StartNew(), ProcessorTime.OfThread, ProcessorTime.OfProcess);
            for (var frame = 0; frame < Frames; frame++) window.RunFrame();
            (own, all) = ((ProcessorTime.OfThread - own) / Frames, (ProcessorTime.OfProcess - all) / Frames);
            // Assumes that the other threads share their work evenly among all cores: 6 ms of its
            // own and 30 in all give 6 + 24 / 8 = 9 on eight cores.
            var ideal = own + (all - own) / Environment.ProcessorCount;
            Console.Write($"{$"{watch.Elapsed.TotalMilliseconds / Frames:F0} {own:F0}/{all:F0} ~{ideal:F0}",20}");
            jewel.m_Rotator.StopCustomRotation();
        }
        Console.WriteLine();
        menus.CloseViewer();
        // Closing takes some frames, which must not fall into the measurement of the next jewel.
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < SecondsToClose;) window.RunFrame();
    }
}
