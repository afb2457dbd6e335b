/*
 * Checks what the end of a level does to the player: coins, wealth, lives, streak, difficulty,
 * events, journal and save. Some tests call OnLevelWin, OnLevelLose or ProcessEndOfLevelResults
 * directly with made-up results. Others start a level, let LevelPlayer play it until it finishes
 * or runs out of moves, and then book it with TriggerEndOfLevel. xUnit creates the class anew for
 * each test case, so the TestGame with its player, clock and journal is never shared between
 * cases.
 */
using static Starveil.Rules.Global.CURRENCY_TYPE;
using Difficulty = Starveil.Rules.Level.DIFFICULTY;

namespace Starveil.Rules.Tests;

public class LevelEndTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    /// <summary>
    /// Level 3 pays only the 7 collected coins, while level 4 adds the 30 coins and 50 wealth of
    /// the purchase "WinLevel_D". The totals include the starting balance of 600 coins and 100
    /// wealth.
    /// </summary>
    [Theory]
    [InlineData(3, 7, 0)]
    [InlineData(4, 7 + 30, 50)]
    public void AWinPaysTheCollectedCoinsAndFromLevel4AReward(int level, int coins, int wealth)
    {
        m_Game.AddPurchase("WinLevel_D", 0, FREE, TestGame.Currency(SOFT, 30), TestGame.Currency(WEALTH, 50));
        Player.m_Level = level;
        // Leaves room below the full five lives, so that the life the win gives back shows in the
        // count.
        Player.AddTries(-1);

        Logic.OnLevelWin(Difficulty.DIFFICULT, extraGold: 7, isEndlessLoop: false, Global.ABTestingIDs.A);

        var last = Logic.GetPlayerLocalState();
        Assert.Equal((true, coins, wealth, true), (last.m_WonLastGame, last.m_CoinsLastGame, last.m_WealthLastGame, last.m_ComingBackFromMatch));
        Assert.Equal((600 + coins, 100 + wealth, 1), (Player.m_RealSoftCurrency, Player.GetTotalWealth(), Player.m_RealHardCurrency));
        Assert.Equal((5, level + 1), (Player.GetCurrentTries(), Player.m_Level));
    }

    /// <summary>A level gives back what it took, wherever unlimited time begins or ends.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void AWonLevelNeitherCostsNorAddsALife(bool unlimitedAtStart, bool unlimitedAtEnd)
    {
        TestLevels.AddTo(Logic, TestLevels.Collect(2, 9));
        Player.m_Level = 2;
        Player.AddTries(-2);
        if (unlimitedAtStart) Player.AddLifesInfTime(5);
        Assert.Equal("", Logic.StartSimulation([], Global.ABTestingIDs.A).error);
        // Unlimited time granted before the start has run out by now, so the win has to remember
        // that the start took no life.
        m_Game.Clock.Advance(TimeSpan.FromMinutes(10));
        if (unlimitedAtEnd) Player.AddLifesInfTime(5);

        Logic.OnLevelWin(Difficulty.NORMAL, extraGold: 0, isEndlessLoop: false, Global.ABTestingIDs.A);

        // Outlasts unlimited time granted just before the win, so that the plain number of lives
        // is compared. It is 5 - 2 = 3 in all four cases, and nothing may refill in these twenty
        // minutes.
        m_Game.Clock.Advance(TimeSpan.FromMinutes(10));
        Assert.Equal(3, Player.GetCurrentTries());
    }

    /// <summary>
    /// A win sets the player's own difficulty from 0.4 to 1, whatever the level. Only hard levels
    /// move the offset: 0.3 grows by 0.1 to 0.4, 0.69 stops at the limit of 0.7, and a negative
    /// -0.2 goes straight to 0.
    /// </summary>
    [Theory]
    [InlineData(Difficulty.NORMAL, 0.3, 0.3)]
    [InlineData(Difficulty.DIFFICULT, -0.2, 0)]
    [InlineData(Difficulty.DIFFICULT, 0.3, 0.4)]
    [InlineData(Difficulty.SUPER_DIFFICULT, 0.69, 0.7)]
    public void WinningAHardLevelMakesHardLevelsHarder(Difficulty difficulty, double offset, double expected)
    {
        (Player.m_GameDifficulty, Player.m_HardLevelsOffset) = (0.4, offset);

        Logic.OnLevelWin(difficulty, 0, false, Global.ABTestingIDs.A);

        Assert.Equal((1.0, expected), (Player.m_GameDifficulty, Math.Round(Player.m_HardLevelsOffset, 6)));
    }

    /// <summary>
    /// The loss is counted first, so a streak of -2 becomes the third loss and -1 changes nothing
    /// yet. A normal level then lowers the difficulty by 0.1, a hard one only the offset. A
    /// positive offset falls by 0.2 but stops at 0; from 0 downwards it falls by 0.05 as far as
    /// -0.7.
    /// </summary>
    [Theory]
    [InlineData(Difficulty.NORMAL, -1, 0, 1, 0)]
    [InlineData(Difficulty.NORMAL, -2, 0, 0.9, 0)]
    [InlineData(Difficulty.DIFFICULT, -2, 0.3, 1, 0.1)]
    [InlineData(Difficulty.DIFFICULT, -2, 0.1, 1, 0)]
    [InlineData(Difficulty.SUPER_DIFFICULT, -9, 0, 1, -0.05)]
    [InlineData(Difficulty.SUPER_DIFFICULT, -9, -0.69, 1, -0.7)]
    public void ThreeLossesInARowMakeLevelsEasier(
        Difficulty difficulty, int streak, double offset, double expectedDifficulty, double expectedOffset)
    {
        (Player.m_Streak, Player.m_HardLevelsOffset) = (streak, offset);

        Logic.OnLevelLose(difficulty, Global.ABTestingIDs.A);

        Assert.Equal(streak - 1, Player.m_Streak);
        Assert.Equal(expectedDifficulty, Player.m_GameDifficulty, precision: 6);
        Assert.Equal(expectedOffset, Player.m_HardLevelsOffset, precision: 6);
    }

    /// <summary>
    /// An event still counts at the very moment of its end date, and no longer one tick later.
    /// </summary>
    [Fact]
    public void AWonLevelOnlyAdvancesRunningEvents()
    {
        var won = new Simulator.GameplayStats { m_IsWin = true, m_Difficulty = "NORMAL" };
        Player.m_SubscribedBattlepass["now"] = new() { m_Def = new(), m_State = { m_EndDate = TestGame.Noon } };
        Player.m_SubscribedBattlepass["old"] = new() { m_Def = new(), m_State = { m_EndDate = TestGame.Noon.AddTicks(-1) } };
        Player.m_SubscribedRankingEvents["race"] = new() { m_Def = new(), m_State = { m_EndDate = TestGame.Noon } };
        Player.m_SubscribedGenericEvents["tasks"] = new() { m_Def = new(), m_State = { m_EndDate = TestGame.Noon } };

        Logic.ProcessEndOfLevelResults(won);

        Assert.Equal([1, 0], Player.m_SubscribedBattlepass.Values.Select(pass => pass.m_State.m_CurrentPoints));
        Assert.Equal(1, Player.m_SubscribedRankingEvents["race"].m_State.m_Progression);
        Assert.Equal(1, Player.m_SubscribedGenericEvents["tasks"].m_State.m_CurrentPoints);
    }

    [Fact]
    public void OnlyTheLastJournalEntryOfALevelHasStatistics()
    {
        // Nobody collects 900 yellow pieces in two moves, so the level is sure to run out of
        // moves.
        TestLevels.AddTo(Logic, TestLevels.Collect(2, yellow: 900, moves: 2));
        Player.m_Level = 2;
        Logic.StartSimulation([], Global.ABTestingIDs.A);
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(Logic));
        // The entries are the start and the two moves. The statistics move on to the newest entry
        // each time.
        Assert.Equal([false, false, true], HasStatistics());
        Assert.Equal(0, m_Game.Saves);

        Logic.RejectAddMoves();
        LevelPlayer.PlayOn(Logic);
        Logic.TriggerEndOfLevel(onlyLocalSave: false);
        // The second call must change nothing: there is still one end entry, one save and one lost
        // level in the streak.
        Logic.TriggerEndOfLevel(onlyLocalSave: false);

        Assert.Equal([false, false, false, false, true], HasStatistics());
        Assert.Equal(("GAMEPLAY_END_LEVEL", 1, -1, false), (m_Game.Journal[^1], m_Game.Saves, Player.m_Streak, Player.m_Playing));

        IEnumerable<bool> HasStatistics() => Player.m_PendingEventsToValidate!.Select(entry => entry.m_GStats != null);
    }

    /// <summary>
    /// Between the last move and TriggerEndOfLevel the live player is still at level 2 and playing,
    /// but what is saved then already has to contain the win.
    /// </summary>
    [Fact]
    public void KillingTheGameAfterAWinDoesNotLoseTheWin()
    {
        TestLevels.AddTo(Logic, TestLevels.Collect(2, yellow: 3));
        Player.m_Level = 2;
        Player.m_SubscribedBattlepass["pass"] = new() { m_Def = new(), m_State = { m_EndDate = TestGame.Noon } };
        var file = Path.Combine(Path.GetTempPath(), $"starveil-{Guid.NewGuid():N}.dat");
        Logic.StartSimulation([], Global.ABTestingIDs.A);
        LevelPlayer.PlayOn(Logic);

        var killed = Logic.SaveLocal(file);
        Assert.Equal((2, true), (Player.m_Level, Player.m_Playing));
        Logic.TriggerEndOfLevel(onlyLocalSave: false);

        Assert.Equal((3, false), (Player.m_Level, Player.m_Playing));
        // Equal results mean that the early save had booked everything, including the progress of
        // the battle pass.
        Assert.Equal(Logic.SaveLocal(file), killed);
        Logic.DeleteLocal(file);
    }

    /// <summary>
    /// Short losing streaks add nothing: -4 leaves 5 moves. A streak of -12 adds 10 and one of -40
    /// adds 30, while a winning streak of 3 gets 5 moves instead of 8.
    /// </summary>
    [Theory]
    [InlineData(3, 8, 5)]
    [InlineData(0, 8, 8)]
    [InlineData(-4, 5, 5)]
    [InlineData(-12, 5, 15)]
    [InlineData(-40, 5, 35)]
    public void ALosingStreakIncreasesTheMovesPerPurchase(int streak, int amount, int moves)
    {
        Player.m_Streak = streak;

        Assert.Equal(moves, Logic.GetExtraMovesFromPurchaseDefItem(TestGame.Currency(MOVES, amount)));
    }

    [Fact]
    public void AFreePowerUpIsUsedBeforeThePlayersOwn()
    {
        TestLevels.AddTo(Logic, TestLevels.Collect(14, yellow: 900));
        Player.m_Level = 14;
        Assert.True(Logic.HasFreePowerUp(PowerUp.POWERUP_TYPE.ROW));
        Logic.StartSimulation([], Global.ABTestingIDs.A);
        // A power-up is refused while pieces move, so the board has to come to rest before each
        // use.
        LevelPlayer.TickUntil(Logic.GetCurrentGame()!, Logic.GetCurrentGame()!.IsBoardStable);

        Assert.True(UseRow());
        // The player still owns all four, because the first use took the free one.
        Assert.Equal((4, false), (Player.GetPowerUpAmount(PowerUp.POWERUP_TYPE.ROW), Logic.HasFreePowerUp(PowerUp.POWERUP_TYPE.ROW)));
        Assert.False(UseRow(), "The board moves.");
        LevelPlayer.TickUntil(Logic.GetCurrentGame()!, Logic.GetCurrentGame()!.IsBoardStable);
        Assert.True(UseRow());

        // Only the third call took one of the player's own; the refused one cost nothing.
        Assert.Equal(3, Player.GetPowerUpAmount(PowerUp.POWERUP_TYPE.ROW));
        Assert.StartsWith("GAMEPLAY_USE_POWERUP 3 3 2 ", m_Game.Journal[1]);

        bool UseRow() => Logic.ApplyPowerUpInBoard(3, 3, PowerUp.POWERUP_TYPE.ROW);
    }
}
