using System.Diagnostics;
using Starveil.Game.Tests;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;

namespace Starveil.Sheets;

/// <summary>
/// An automatic player goes from level to level as a person does, over the win and its button. They buy moves when they run out of them. What they
/// see is painted, and what the game writes to its log of errors counts as a failure.
/// </summary>
internal static class LevelSheets
{
    private const int LastLevel = 100, PictureEvery = 5, RunLength = 10, BoughtMoves = 5, MostMoves = 250;
    private const float Scale = 0.25f;

    /// <param name="range">The first and the last level; nothing for all of them.</param>
    /// <returns>Whether every level was won without an error.</returns>
    public static bool Paint(Paper paper, int[] range)
    {
        var (first, last) = range is [var from, var to] ? (from, to) : (1, LastLevel);
        paper.LoadPieces();
        using var errors = new ErrorLog();
        // The first level prepares the picture of its win when it begins.
        using var session = new LevelSession(first, _ => paper.ServeJewelPictures(PersistentManagers.Instance));
        session.App.Host.World.Faults.Reported += (message, cause) => Console.Error.WriteLine($"{message} {cause}");
        var (inPlay, run) = (new List<SKImage>(), new List<SKImage>());
        var (won, seen) = (0, 0);
        try
        {
            for (var level = first; level <= last; level++)
            {
                var time = Stopwatch.StartNew();
                var isInRun = level < first + RunLength;
                if (isInRun) run.Add(TakePicture());
                var moves = Play(session, () =>
                {
                    if (isInRun) run.Add(TakePicture());
                    if (level % PictureEvery == 0) inPlay.Add(TakePicture());
                });
                WaitForButton(session);
                if (isInRun) run.Add(TakePicture());
                if (level < LastLevel) session.Continue();

                var log = errors.ToString();
                if (log.Length == seen) won++;
                Console.WriteLine($"level {level}: won with {moves} moves in {time.Elapsed.TotalSeconds:0.0} s {log[seen..]}");
                seen = log.Length;
            }
        }
        catch (Exception fault)
        {
            Console.WriteLine($"FAILED: level {LevelSession.Player.m_Level}: {fault}\n{errors.ToString()[seen..]}");
            paper.Save("failed", [TakePicture()], columns: 1);
        }
        paper.Save($"levels-{first}-{last}", inPlay, columns: 5);
        paper.Save($"run-{first}-{first + RunLength - 1}", run, columns: 6);
        Console.WriteLine($"Passed: {won}, Failed: {last - first + 1 - won}");
        return won == last - first + 1;

        SKImage TakePicture() => session.App.Host.TakePicture(Scale);
    }

    /// <summary>Plays a level until it is won.</summary>
    /// <param name="inTheMiddle">Called once, while the board is moving.</param>
    /// <returns>The moves that it took.</returns>
    private static int Play(LevelSession session, Action inTheMiddle)
    {
        var game = LevelSession.Running;
        var player = new PlayerAtTheScreen(game);
        while (game.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            if (LevelSession.CanMove())
            {
                if (game.GetMovesMade() > MostMoves) throw new InvalidOperationException("The level cannot be won.");
                if (game.GetMovesLeft() == 1 && !game.IsBonusLevel()) game.AddMovesAllowed(BoughtMoves);
                if (player.Act() && game.GetMovesMade() == 4)
                {
                    session.App.Host.Advance(0.4);
                    inTheMiddle();
                }
            }
            session.App.Host.RunFrames();
        }
        return game.GetMovesMade();
    }

    /// <summary>Leftover moves go off first, then the win is shown.</summary>
    private static void WaitForButton(LevelSession session)
    {
        session.App.Host.RunUntil(() => session.Shown<Button>().Any(button => button.Text == LocalizedTexts.Continue), 120);
        session.App.Host.Advance(2);
    }

    /// <summary>Makes the moves where a finger would make them.</summary>
    private sealed class PlayerAtTheScreen(Simulator game) : AveragePlayer(game, new Random(1))
    {
        protected override bool Do(GameAction action)
        {
            var before = m_CurrentGame.GetMovesMade();
            LevelSession.Levels.m_SimulatorManager.ApplyBotAction(action);
            return m_CurrentGame.GetMovesMade() > before;
        }
    }
}
