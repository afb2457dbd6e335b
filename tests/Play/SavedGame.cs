using System.Text.Json;
using Starveil.Rules;
using Starveil.Simulation;
using Starveil.Tutorials;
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

    /// <summary>It is named after the player as soon as the server knows them. Of several players the last one counts.</summary>
    public string File => Directory.GetFiles(dataFolder, "*.dat")
        .Where(name => !Path.GetFileName(name).StartsWith("GameT_", StringComparison.Ordinal))
        .MaxBy(System.IO.File.GetLastWriteTimeUtc) ?? Path.Combine(dataFolder, "local.dat");

    /// <summary>Null as long as there is none.</summary>
    public PlayerData? Player => Read(File);

    /// <summary>What was saved the time before.</summary>
    public PlayerData? PreviousCopy => Read(File + ".previous");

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
    public int MovesMade => StepsOf(Player!).Count(step => step.m_Event != Kind.GAMEPLAY_ADD_MOVES);

    /// <summary>What somebody does who sees one move ahead; null when there is nothing to move, or the level is over.</summary>
    /// <param name="toWin">Otherwise the player does their best to run out of moves.</param>
    /// <param name="hasBought">The player has just bought moves, which is saved with the next one that they make.</param>
    public Move? ChooseMove(bool toWin = true, bool hasBought = false)
    {
        if (Player is { m_Playing: false }) return null;
        if (FindShownMove() is { } shown) return shown;
        var game = Rebuild(hasBought);
        if (game.GetBoardState() != Simulator.BOARD_STATE.PLAYING) return null;
        if (!new Foresight(game, Judge).Act()) throw new InvalidOperationException("The board offers no move.");
        return game.GetReplayData().m_Moves[^1];

        int Judge(Board.PossibleMatchData move)
        {
            var left = LeftAfter(move, Rebuild(hasBought));
            return toWin ? -left : left;
        }
    }

    /// <summary>A lesson lets only the move through that its hand shows.</summary>
    private Move? FindShownMove()
    {
        var lesson = LevelLessons.All.Find(lesson => lesson.m_Level == Player!.m_Level);
        var forced = lesson?.m_Steps.Where(step => step.IsForced).ElementAtOrDefault(MovesMade);
        if (forced is not { m_ForcePowerUpUse: false, m_ForcedCells: var cells }) return null;
        return new Move { m_Type = cells.Count == 1 ? Move.MOVE_TYPE.CLICK : Move.MOVE_TYPE.SWITCH, m_Pos1 = cells[0], m_Pos2 = cells[^1] };
    }

    /// <summary>How much of the goals is left when a move has been made.</summary>
    private static int LeftAfter(Board.PossibleMatchData move, Simulator game)
    {
        if (move.m_MatchType == Board.PossibleMatchData.MATCH_TYPE.CLICK) game.Click(move.m_Piece1.m_TilePosition);
        else game.Switch(move.m_Piece1.m_TilePosition, move.m_Piece2.m_TilePosition);
        Settle(game);
        return game.GetGameStats().m_Goals.Sum(goal => Math.Max(goal.AmountLeft(), 0));
    }

    /// <summary>Starts the level once more as the program did, and does the same at the same moments.</summary>
    private Simulator Rebuild(bool hasBought)
    {
        var player = Player!;
        var steps = StepsOf(player);
        player.m_Playing = false;
        player.m_Seed--;
        var rules = new GameLogicManager(Content);
        rules.SetPlayerData(player, null, null, saveLocal: false);
        var game = rules.StartSimulation([], player.abSelection).game!;
        foreach (var step in steps)
        {
            var numbers = step.m_Params!.ConvertAll(text => int.Parse(text!));
            if (step.m_Event == Kind.GAMEPLAY_ADD_MOVES)
            {
                BuyMoves();
                continue;
            }
            while (game.m_Board.m_CurrentTick < numbers[^1]) game.Tick();
            if (step.m_Event == Kind.GAMEPLAY_CLICK) rules.Click(numbers[0], numbers[1]);
            else rules.Switch(numbers[0], numbers[1], numbers[2], numbers[3]);
        }
        if (hasBought) BuyMoves();
        Settle(game);
        return game;

        void BuyMoves()
        {
            Settle(game);
            // The document may have been saved after the payment, so make sure that there are enough coins.
            player.AddSoftCurrency((int)rules.GetRetryPurchaseDef()!.m_Source!.m_Price);
            rules.PurchaseRetry();
        }
    }

    private static PlayerData? Read(string file) =>
        System.IO.File.Exists(file)
            ? JsonSerializer.Deserialize<PlayerData>(System.IO.File.ReadAllText(file), GameLogicManager.GetCachedSerializer())
            : null;

    private static void Settle(Simulator game) => new GameAI(game, default, new Random(1)).Settle();

    /// <summary>What the player has done in the running level.</summary>
    private static List<PlayerData.PendingEvents> StepsOf(PlayerData player)
    {
        var journal = player.m_PendingEventsToValidate!;
        var start = journal.FindLastIndex(entry => entry.m_Event == Kind.GAMEPLAY_START_LEVEL);
        return [.. journal.Skip(start + 1).Where(entry => entry.m_Event is Kind.GAMEPLAY_SWITCH or Kind.GAMEPLAY_CLICK or Kind.GAMEPLAY_ADD_MOVES)];
    }

    private sealed class Foresight(Simulator game, Func<Board.PossibleMatchData, int> judge) : GameAI(game, default, new Random(1))
    {
        protected override int GetValue(Board.PossibleMatchData hint) => judge(hint);
    }
}
