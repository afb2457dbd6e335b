/*
 * Repeats a round of play, boosters, menus and popups in one window and prints the memory in use
 * after each stage, so that growth from round to round shows. Measure leads through the stages in
 * a fixed order, because each needs the state that the one before leaves: boosters need a running
 * level, and sections need the menus. Play, Wait and ShowPopups pass time by running frames, and
 * Tell reads the numbers. The level in the shared player data rises with each round, so later
 * rounds load other levels.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Starveil.App;
using Starveil.Audio;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Benchmarks;

/// <summary>
/// What the program holds in memory during a long session: level after level with all boosters, every popup, and the menus, with all sounds loaded.
/// </summary>
internal static partial class MemoryReport
{
    private const int SecondsOfPlay = 10, LevelsApart = 7, MostPrograms = 10_000;

    private static readonly Stopwatch Clock = new();

    public static void Measure(WindowHost window, int minutes)
    {
        window.World.Display.FrameRate = 60;
        // While sound is heard, frames run until all board effects are ready, so that their
        // loading isn't counted as growth during the session.
        var sounds = PersistentManagers.Instance.m_AudioManager.Library;
        while (window.World.Sound.IsHeard && !SoundBook.BoardEffects.All(sounds.IsReady)) window.RunFrame();
        Clock.Start();
        // The time is checked only at the end of a round, so even zero minutes give one full
        // round.
        while (true)
        {
            Play(window);
            Tell($"level {GameUtils.PlayerData.m_Level}");
            foreach (var show in BoosterShow.All)
            {
                show.Play(BusyReport.Prepare(window, show));
                Wait(window, seconds: 2);
            }
            Tell("boosters");
            GameMenusManager.Instance.GoToMenus();
            do window.RunFrame(); while (!GameMenusManager.Instance.IsInMenus);
            // HOME comes last, so that the popups open over the home section.
            foreach (var section in Enum.GetValues<MenusScreenManager.MenuSection>().Skip(1).Append(MenusScreenManager.MenuSection.HOME))
            {
                MenusScreenManager.Instance.SetSection(section, force: true);
                Wait(window, seconds: 1);
            }
            Tell("menus");
            ShowPopups(window);
            Tell("popups");
            if (Clock.Elapsed.TotalMinutes >= minutes) return;
            GameUtils.PlayerData.m_Level += LevelsApart;
            GameMenusManager.Instance.StartLevel();
            do window.RunFrame(); while (!GameMenusManager.Instance.IsInGameplay);
        }
    }

    private static void Play(WindowHost window)
    {
        var simulator = GameplayManagers.Instance.m_GameManager.m_SimulatorManager.m_GameSimulator!;
        var player = new GameAI(simulator, new GameAI.AISpecs { m_IsRandom = true }, new Random(1));
        for (var i = 0; i < 60 * SecondsOfPlay; i++)
        {
            // With two or fewer moves left the player stops, so it doesn't use up the last moves
            // before the time is over.
            if (simulator.IsBoardStable() && simulator.GetBoardState() == Simulator.BOARD_STATE.PLAYING && simulator.GetMovesLeft() > 2) player.Act();
            window.RunFrame();
        }
    }

    private static void ShowPopups(WindowHost window)
    {
        var popups = PersistentManagers.Instance.m_PopupManager;
        foreach (var popup in popups.m_PopupDefs)
        {
            popups.PushPopup(popup.m_PopupType);
            Wait(window, seconds: 1);
            // Each popup is closed before the next is pushed, so they don't pile up.
            popups.PopAllPopups();
        }
        Wait(window, seconds: 1);
    }

    private static void Wait(WindowHost window, int seconds)
    {
        // At the 60 frames a second set in Measure, 2 seconds are 120 frames.
        for (var i = 0; i < 60 * seconds; i++) window.RunFrame();
    }

    private static void Tell(string when)
    {
        using var process = Process.GetCurrentProcess();
        // Shifting by 20 bits turns bytes into MB. GetTotalMemory(false) doesn't force a
        // collection, so the managed number includes garbage that is still waiting for one.
        Console.WriteLine($"  {Clock.Elapsed.TotalMinutes,5:F1} min, {when,-9} {process.WorkingSet64 >> 20} MB, of which managed "
            + $"{GC.GetTotalMemory(false) >> 20} in a heap of {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20}, {CountPrograms()} shader programs");
    }

    /// <summary>
    /// OpenGL can't list its programs, so each id from 1 to 10,000 is asked for; programs with
    /// higher ids aren't counted. The call needs the window's context to be current on this thread.
    /// </summary>
    private static int CountPrograms() => Enumerable.Range(1, MostPrograms).Count(id => IsProgram((uint)id) != 0);

    [LibraryImport("libGL.so.1", EntryPoint = "glIsProgram")]
    private static partial byte IsProgram(uint id);
}
