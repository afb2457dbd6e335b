/*
 * Starts the program on a temporary folder that Collector has prepared, and prints how the
 * collection behaves in it. Run opens the collection at once, after some seconds at home and once
 * more, then scrolls two of its tabs twice. Open leaves the player at home again, which is where
 * the next call has to start.
 */
using System.Diagnostics;
using System.Numerics;
using Starveil.App;
using Starveil.Game.Tests.Jewels;
using Starveil.Jewels;
using Starveil.Menus;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Benchmarks;

/// <summary>Measures how soon the collection is there after a tap, and how it scrolls, for a player who owns every jewel.</summary>
internal static class CollectionReport
{
    private const int SecondsAtHome = 8;

    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-collection-").FullName;
        using (var app = new StarveilApp(Collector.Settle(folder)))
        {
            var window = app.Window;
            JewelReport.Arrive(app);
            PerformanceManager.Instance.Enabled = false;
            window.World.Display.FrameRate = 60;
            Open(window, "at once");
            // The other sections are painted while the player is at home.
            for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < SecondsAtHome;) window.RunFrame();
            Open(window, $"after {SecondsAtHome} s");
            Open(window, "again");
            window.World.Display.FrameRate = 0;
            Menus.SetSection(MenuSection.COLLECTION, force: true);
            foreach (var tab in new[] { "Essential", "Exclusive" }) Scroll(window, tab);
        }
        // The app is disposed at the end of the block above, so it no longer uses the folder when
        // that is deleted.
        Directory.Delete(folder, recursive: true);
    }

    private static void Open(WindowHost window, string when)
    {
        // The clock also runs while the thread waits; own counts only the processor time of this
        // thread.
        var (clock, own) = (Stopwatch.StartNew(), ProcessorTime.OfThread);
        Menus.SetSection(MenuSection.COLLECTION);
        // It is painted in the first frame and moves in the next.
        for (var i = 0; i < 2; i++) window.RunFrame();
        var there = clock.Elapsed.TotalMilliseconds;
        own = ProcessorTime.OfThread - own;
        var longest = 0.0;
        // Only frames after the first two count for the slide, so the cost of the first painting
        // shows up in the other two numbers.
        while (Menus.m_CurrentSection != MenuSection.COLLECTION)
        {
            window.RunFrame();
            longest = Math.Max(longest, window.Times.Work.TotalMilliseconds);
        }
        Console.WriteLine($"{when,-12} there after {there,5:F0} ms ({own:F0} of its own work), longest frame of the slide {longest,5:F1} ms");
        // Waits until home is reached, or the next measurement would begin in the middle of a
        // slide.
        Menus.SetSection(MenuSection.HOME);
        while (Menus.m_CurrentSection != MenuSection.HOME) window.RunFrame();
    }

    private static void Scroll(WindowHost window, string tab)
    {
        window.World.Root.GetComponentsInChildren<Ui.Tab>().Find(found => found.Text == tab)!.Click();
        // The list is looked up only after a frame, when the chosen tab has had the chance to
        // become active.
        window.RunFrame();
        var list = Menus.m_SetsController.GetComponentsInChildren<ScrollView>().Find(view => view.IsActive)!;
        foreach (var round in new[] { "first", "second" })
        {
            list.Offset = Vector2.Zero;
            var (frames, longest, own) = (0, 0.0, ProcessorTime.OfThread);
            var clock = Stopwatch.StartNew();
            // Steps of 40 from the top: a MaxOffset.Y of 1000 takes 25 frames, the last at 960.
            // Both rounds visit the same offsets, so they can be compared.
            for (var offset = 0f; offset < list.MaxOffset.Y; offset += 40, frames++)
            {
                list.Offset = new Vector2(0, offset);
                window.RunFrame();
                longest = Math.Max(longest, window.Times.Work.TotalMilliseconds);
            }
            Console.WriteLine($"{tab,-10} scrolled for the {round,-6} time: {clock.Elapsed.TotalMilliseconds / frames,5:F1} ms a frame "
                + $"({(ProcessorTime.OfThread - own) / frames:F1} of its own), longest {longest,5:F1}");
        }
    }
}
