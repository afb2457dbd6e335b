using System.Text.Json;
using Starveil.Rules;
using Starveil.Simulation;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using Move = Starveil.Simulation.Board.ReplayData.ReplayMove;

namespace Starveil.Play;

/// <summary>
/// What the program has saved of its player. The document names every move of the running level, so that the board in the window can be built
/// again from it, and an automatic player can think about it.
/// </summary>
internal sealed class SavedGame(string dataFolder)
{
    private static readonly ServerDatabase Content = RulesContent.Read(Path.Combine(AppContext.BaseDirectory, "content"));

    public static PieceMappingContainer Mapping => Content.m_MappingContainer!;

    /// <summary>Null as long as there is none.</summary>
    public PlayerData? Player
    {
        get
        {
            var file = Path.Combine(dataFolder, "local.dat");
            return File.Exists(file) ? JsonSerializer.Deserialize<PlayerData>(File.ReadAllText(file), GameLogicManager.GetCachedSerializer()) : null;
        }
    }

    /// <summary>The one that the player plays.</summary>
    public Level Level
    {
        get
        {
            var player = Player!;
            return Content.m_Levels.Find(level => level.d.LvlIdx == player.m_Level)!.GetLevel(player.abSelection);
        }
    }

    /// <summary>How many moves of the running level are saved.</summary>
    public int MovesMade => MovesOf(Player!).Count;

    /// <summary>What a clever player does next; null when the level is over.</summary>
    public Move? ChooseMove()
    {
        var game = Rebuild(Player!);
        var player = new GameAI(game, new GameAI.AISpecs { m_Preference = GameAI.AISpecs.PREFERENCE.BOOSTER }, new Random(1));
        player.Settle();
        if (game.GetBoardState() != Simulator.BOARD_STATE.PLAYING) return null;
        if (!player.Act()) throw new InvalidOperationException("The board offers no move.");
        return game.GetReplayData().m_Moves[^1];
    }

    /// <summary>Starts the level once more as the program did, and makes the same moves at the same moments.</summary>
    private static Simulator Rebuild(PlayerData player)
    {
        var moves = MovesOf(player);
        player.m_Playing = false;
        player.m_Seed--;
        var rules = new GameLogicManager(Content);
        rules.SetPlayerData(player, null, null, saveLocal: false);
        var game = rules.StartSimulation([], player.abSelection).game!;
        foreach (var move in moves)
        {
            var numbers = move.m_Params!.ConvertAll(text => int.Parse(text!));
            while (game.m_Board.m_CurrentTick < numbers[^1]) game.Tick();
            if (move.m_Event == Kind.GAMEPLAY_CLICK) rules.Click(numbers[0], numbers[1]);
            else rules.Switch(numbers[0], numbers[1], numbers[2], numbers[3]);
        }
        return game;
    }

    private static List<PlayerData.PendingEvents> MovesOf(PlayerData player)
    {
        var journal = player.m_PendingEventsToValidate!;
        var start = journal.FindLastIndex(entry => entry.m_Event == Kind.GAMEPLAY_START_LEVEL);
        return [.. journal.Skip(start + 1).Where(entry => entry.m_Event is Kind.GAMEPLAY_SWITCH or Kind.GAMEPLAY_CLICK)];
    }
}
