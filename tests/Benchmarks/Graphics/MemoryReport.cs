using System.Diagnostics;
using Starveil.App;
using Starveil.Audio;
using Starveil.LevelPlay;
using Starveil.Menus;

namespace Starveil.Benchmarks;

/// <summary>What the program holds in memory on its way through some levels and the menus between them, with all sounds loaded.</summary>
internal static class MemoryReport
{
    private const int Rounds = 3, SecondsOfPlay = 10;

    public static void Measure(WindowHost window)
    {
        window.World.Display.FrameRate = 60;
        var sounds = PersistentManagers.Instance.m_AudioManager.Library;
        while (window.World.Sound.IsHeard && !SoundBook.BoardEffects.All(sounds.IsReady)) window.RunFrame();
        for (var round = 1; round <= Rounds; round++)
        {
            Play(window);
            Tell($"level {GameUtils.PlayerData.m_Level}");
            GameMenusManager.Instance.GoToMenus();
            do window.RunFrame(); while (!GameMenusManager.Instance.IsInMenus);
            foreach (var section in Enum.GetValues<MenusScreenManager.MenuSection>().Skip(1).Append(MenusScreenManager.MenuSection.HOME))
            {
                MenusScreenManager.Instance.SetSection(section, force: true);
                Wait(window, seconds: 1);
            }
            Tell("menus");
            GameUtils.PlayerData.m_Level = 20 * round;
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
            if (simulator.IsBoardStable() && simulator.GetBoardState() == Simulator.BOARD_STATE.PLAYING && simulator.GetMovesLeft() > 2) player.Act();
            window.RunFrame();
        }
    }

    private static void Wait(WindowHost window, int seconds)
    {
        for (var i = 0; i < 60 * seconds; i++) window.RunFrame();
    }

    private static void Tell(string when)
    {
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"  {when,-9} {process.WorkingSet64 >> 20} MB, of which managed {GC.GetTotalMemory(false) >> 20} "
            + $"in a heap of {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20}");
    }
}
