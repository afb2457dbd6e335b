/*
 * Checks the rules of a level around its board: when it settles, what counts as a move, how it is
 * won, lost or continued, and how power-ups and coins are counted. The tests draw a small level,
 * run it for a fixed number of ticks and compare its counters and state. Most first run two ticks,
 * because a new board is stable only from its second tick on.
 */
namespace Starveil.Rules.Tests.Simulation;

public class SimulatorTests
{
    [Fact]
    public void ANewBoardSettlesOnItsSecondTickWithOneSearchForMoves()
    {
        var game = TestLevel.Field(5).Goal(Element.RED, 9).Start();
        var searches = new List<long>();
        // Notes the tick of each search, so the list shows both how many there were and when.
        game.m_Board.OnPossibleMovesGenerated += _ => searches.Add(game.m_Board.m_CurrentTick);

        game.Tick();
        Assert.False(game.IsBoardStable());
        game.Run(10);

        Assert.True(game.IsBoardStable());
        Assert.Equal([2], searches);
    }

    // Cells of a board on which only (1, 1) with (1, 0) makes a match.
    [Theory]
    [InlineData(0, 0, 1, 1, false)]
    [InlineData(0, 0, 2, 0, false)]
    [InlineData(0, 0, 0, 0, false)]
    [InlineData(-1, 0, 0, 0, false)]
    [InlineData(0, 0, 0, -1, false)]
    [InlineData(2, 1, 3, 1, false)]
    [InlineData(0, 1, 1, 1, false)]
    [InlineData(1, 1, 1, 0, true)]
    public void OnlyASwitchThatMakesAMatchCountsAsAMove(int x1, int y1, int x2, int y2, bool kept)
    {
        // The refused cases are a diagonal, a gap, a cell with itself, three switches over the
        // edge and a neighbour without a match. The last case brings the middle red down and fills
        // the bottom row.
        var game = new TestLevel(1, "ybg", "gry", "rgr").Goal(Element.RED, 3).Start();
        game.Run(2);

        Assert.Equal(kept, game.Switch(new(x1, y1), new(x2, y2)));

        // A refused switch must leave all the counters and the record untouched; an accepted one
        // is recorded at tick 2, where the run stopped.
        Assert.Equal(kept ? 1 : 0, game.GetMovesMade());
        Assert.Equal(kept ? 1 : 0, game.m_Board.m_ActionsMade);
        Assert.Equal(kept ? 1 : 0, game.GetGameStats().m_MovesMade);
        Assert.Equal(kept ? [2] : [], game.GetReplayData().m_Moves.Select(move => move.m_Tick));
    }

    [Fact]
    public void ALevelIsWonEvenIfNoGemsAreLeft()
    {
        // The only move lifts the lower red between the other two and meets the goal of three, so
        // the moves run out with the very switch that wins.
        var game = new TestLevel(1, "ryr", ".r.") { Refills = false, Moves = 1 }.Goal(Element.RED, 3).Start();
        var ends = new List<bool>();
        game.OnGameEnded += ends.Add;
        game.Run(2);

        Assert.True(game.Switch(new(1, 0), new(1, 1)));
        game.Run(200);

        // The list would also show a second ending.
        Assert.Equal([true], ends);
        Assert.Equal(Simulator.BOARD_STATE.GAME_FINISHED, game.GetBoardState());
        Assert.True(game.GetGameStats().m_IsWin);
    }

    /// <summary>
    /// Buying moves brings a difficulty of 1.3 down to 1.0 but leaves one of 0.8 as it is.
    /// </summary>
    [Theory]
    [InlineData(1.3, 1.0)]
    [InlineData(0.8, 0.8)]
    public void BuyingMovesContinuesALevelAndDecliningEndsIt(double difficulty, double eased)
    {
        // One move can't bring 90 reds, so the level must stop and wait for more.
        var game = new TestLevel(1, "ybg", "gry", "rgr") { Moves = 1, Difficulty = difficulty }.Goal(Element.RED, 90).Start();
        var (waits, ends) = (0, new List<bool>());
        game.OnWaitMoves += () => waits++;
        game.OnGameEnded += ends.Add;
        game.Run(2);
        game.Switch(new(1, 1), new(1, 0));
        game.Run(400);

        Assert.Equal((Simulator.BOARD_STATE.WAIT_MOVES, 1), (game.GetBoardState(), waits));
        game.AddMovesAllowed(5);

        Assert.Equal((Simulator.BOARD_STATE.PLAYING, 1, 5), (game.GetBoardState(), game.m_Retries, game.GetMovesLeft()));
        Assert.Equal(eased, game.m_Board.m_DifficultySetup.m_CurrentDifficulty);
        // Adding no moves declines the offer: the level is lost although five moves are left.
        game.AddMovesAllowed(0);
        game.Run(2);

        Assert.Equal([false], ends);
        Assert.Equal(Simulator.BOARD_STATE.GAME_FINISHED, game.GetBoardState());
    }

    [Fact]
    public void ABonusLevelRunsUntilItsMovesAreSpentAndPaysItsCoinsUpToTheCap()
    {
        // A goal of 0 coins is complete from the start, yet the level must play on because none of
        // its two moves has been made.
        var game = new TestLevel(1, "ybg", "gry", "rgr") { Moves = 2, Bonus = true }.Goal(Element.COIN, 0).Start();
        game.Run(300);

        Assert.True(game.GoalsCompleted());
        Assert.Equal(Simulator.BOARD_STATE.PLAYING, game.GetBoardState());

        // Sets the count directly instead of breaking 1500 coins; the payout stops at 1000.
        game.GetGameStats().m_BrokenPieces[(int)Element.COIN] = 1500;
        Assert.Equal(1000, game.GetCoinsBroken());
    }

    [Fact]
    public void PowerUpsAreCountedBySourceAndUseNoMove()
    {
        var game = TestLevel.Field(4).Goal(Element.RED, 90).Start();
        game.Run(2);

        // The id decides the counter: the free id, the used id, and any other text such as "Gift"
        // each have their own. All three uses count as actions, none as a move.
        game.ApplyPowerUpAt(1, 1, PowerUp.POWERUP_TYPE.SHUFFLER, Board.POWER_UP_FREE_USED_ID);
        game.Run(60);
        game.ApplyPowerUpAt(1, 1, PowerUp.POWERUP_TYPE.SHUFFLER, Board.POWER_UP_USED_ID);
        game.ApplyPowerUpAt(1, 1, PowerUp.POWERUP_TYPE.SHUFFLER, "Gift");

        var stats = game.GetGameStats();
        Assert.All([stats.m_FreePowerUpsUsed, stats.m_PowerUpsUsed, stats.m_OtherPowerUpsUsed], used => Assert.Equal(1, used["SHUFFLER"]));
        Assert.Equal((0, 3), (game.GetMovesMade(), game.m_Board.m_ActionsMade));
    }
}
