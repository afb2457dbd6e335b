/*
 * Checks how a level starts: which level and seed are chosen, what the start costs, which boosters
 * come along, and how level data becomes a board and refill rates. Most tests add levels with
 * TestLevels, set the player's fields and call Start, which goes through StartSimulation and so
 * also changes lives, streak and journal. The others call a single step directly, such as
 * GetLevelSeed, GenerateBoard or GenerateRefillData. The order of starts matters, because a start
 * while the player is marked as playing first books the previous level as lost.
 */
using Starveil.Rules.Tests.Simulation;
using static Starveil.Rules.Tests.Simulation.Element;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules.Tests;

public class LevelStartTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    /// <summary>
    /// Level 1 is free, level 2 takes one of the five lives.
    /// </summary>
    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 4)]
    public void AStartedLevelCostsALifeExceptTheFirst(int level, int livesLeft)
    {
        TestLevels.AddTo(Logic, TestLevels.Collect(level, 9));
        Player.m_Level = level;
        Player.m_Streak = -2;

        var (game, goals, board, error) = Start();

        Assert.Equal(("", livesLeft, 9), (error, Player.GetCurrentTries(), Assert.Single(goals!).m_NeededAmount));
        Assert.Equal((byte)FLOOR, board![3, 4, 0]!.m_ExternalID);
        Assert.Same(game, Logic.GetCurrentGame());
        Assert.Equal(["GAMEPLAY_START_LEVEL [] A"], m_Game.Journal);

        // The counter starts with the current time. The board uses the seed for the third attempt, while the statistics contain the counter.
        int counter = unchecked((int)TestGame.Noon.Ticks);
        var stats = Player.m_PendingEventsToValidate![0].m_GStats!;
        // Two losses in a row make this the attempt with index 2. No seeds were added for the
        // level, so the board gets 2 + 1 = 3. The player's counter has moved on by one for the
        // next start.
        Assert.Equal((3, counter, counter + 1), (game!.GetGameSeed(), (int)stats.m_LevelSeed, Player.m_Seed));
        Assert.Equal((-2, "NORMAL", level), (stats.m_StartStreak, stats.m_Difficulty, stats.m_LevelId));
        Assert.Equal((true, false), (stats.m_IsTutorialLevel, stats.m_IsEndlessLoop));
    }

    /// <summary>
    /// Each failure comes from a different step: level 1 was never added, level 2 places a piece
    /// that isn't loaded, and level 3 lets such a piece drop.
    /// </summary>
    [Fact]
    public void AFailedLevelStartLeavesThePlayerUnchanged()
    {
        var (withoutPiece, withoutDrop) = (TestLevels.Collect(2, 9), TestLevels.Collect(3, 9));
        withoutPiece.PreIDs.Add(60);
        withoutDrop.StdDrops[0].ID = 60;
        TestLevels.AddTo(Logic, withoutPiece, withoutDrop);
        // A start that succeeds would book this level as lost. The comparison shows that a failing
        // one doesn't even do that.
        Player.m_Playing = true;
        string before = "";

        Assert.Equal(("level container not found", "piece 60 not loaded", "invalid refill"), (ErrorOf(1), ErrorOf(2), ErrorOf(3)));
        // Has to come last, since the cases above need a player.
        Logic.SetPlayerData(null, "", null, saveLocal: false);
        Assert.Equal("Player data null", Start().error);

        string ErrorOf(int level)
        {
            Player.m_Level = level;
            before = Logic.Serialize(Player);
            string error = Start().error;
            Assert.Equal(before, Logic.Serialize(Player));
            return error;
        }
    }

    [Fact]
    public void ALevelLeftUnfinishedIsLostWhenTheNextOneStarts()
    {
        TestLevels.AddTo(Logic, TestLevels.Collect(2, 9));
        Player.m_Level = 2;
        Start();
        Assert.True(LevelPlayer.Move(Logic));

        Start();

        // The two starts cost a life each, 5 - 2 = 3; booking the loss takes no further one.
        Assert.Equal((-1, 3, true), (Player.m_Streak, Player.GetCurrentTries(), Player.m_Playing));
        var entries = Player.m_PendingEventsToValidate!;
        Assert.Equal(
            [Kind.GAMEPLAY_START_LEVEL, Kind.GAMEPLAY_SWITCH, Kind.GAMEPLAY_END_LEVEL, Kind.GAMEPLAY_START_LEVEL],
            entries.Select(entry => entry.m_Event));
        // The loss is dated just before the new start, so that the entries stay in order by time.
        Assert.Equal(entries[3].m_TimeStamp - 1, entries[2].m_TimeStamp);
        Assert.Equal(1, m_Game.Saves);
    }

    /// <summary>
    /// Events that are over or have no levels are passed over. With a progression of 1 the running
    /// one offers the second of its levels, 102, while the player's own level remains 9.
    /// </summary>
    [Fact]
    public void TheNextLevelComesFromARunningEndlessLoopEvent()
    {
        // The level that they left unfinished before isn't even loaded any more.
        TestLevels.AddTo(Logic, TestLevels.Collect(101, 9), TestLevels.Collect(102, 9));
        Player.m_Playing = true;
        Player.m_Level = 9;
        Player.m_SubscribedEndlessLoop["old"] = new() { m_Def = new() { m_Levels = [101] }, m_State = { m_EndDate = TestGame.Noon.AddTicks(-1) } };
        Player.m_SubscribedEndlessLoop["without levels"] = new() { m_State = { m_EndDate = TestGame.Noon } };
        Player.m_SubscribedEndlessLoop["new"] = new()
        {
            m_Def = new() { m_Levels = [101, 102] },
            m_State = { m_EndDate = TestGame.Noon, m_Progression = 1, m_Loops = 2 },
        };
        // The last value equals two finished loops of two levels plus the progression: 2 * 2 + 1 =
        // 5.
        Assert.Equal((102, 9, true, 5), Logic.GetNextLevels());

        var game = Start().game!;
        Assert.Equal((102, true, 1), (game.m_LevelID, game.m_GameStats.m_IsEndlessLoop, game.m_GameStats.m_EndlessLoopRound));
        // The loss of the unfinished level is booked although level 9 can't be looked up.
        Assert.Equal(-1, Player.m_Streak);

        Logic.OnLevelWin(Level.DIFFICULTY.NORMAL, extraGold: 0, isEndlessLoop: true, Global.ABTestingIDs.A);
        // A win in the endless loop neither raises the player's own level nor pays hard currency.
        Assert.Equal((9, 0), (Player.m_Level, Player.m_RealHardCurrency));
        // The event runs up to and including its end date, so a single tick ends it.
        m_Game.Clock.Advance(TimeSpan.FromTicks(1));
        Assert.Equal((-1, 9, false, 0), Logic.GetNextLevels());
    }

    /// <summary>
    /// For level 8, the -1 at index 0 means no fixed seed and gives attempt + 1, index 1 gives 77,
    /// and index 2 lies past the list and gives the passed 5000. Level 9 has no list at all and
    /// gets attempt + 1 each time, even at index 2.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 77)]
    [InlineData(2, 5000)]
    public void TheFirstAttemptsUseTheSeedsOfTheLevel(int attempt, int seed)
    {
        Logic.AddLevelSeeds(8, [-1, 77]);

        Assert.Equal((seed, attempt + 1), (Logic.GetLevelSeed(attempt, 8, 5000), Logic.GetLevelSeed(attempt, 9, 5000)));
    }

    /// <summary>
    /// Normal levels ignore the offset, and a bonus level lifts 0.7 to 1 but leaves higher values
    /// alone. Hard levels add the offset and round to four digits: 1.25 + 0.123456 gives 1.3735.
    /// The last case stays at 0.3 instead of falling to -0.4.
    /// </summary>
    [Theory]
    [InlineData(Level.DIFFICULTY.NORMAL, false, 0.7, 0.5, 0.7)]
    [InlineData(Level.DIFFICULTY.NORMAL, true, 0.7, 0.5, 1.0)]
    [InlineData(Level.DIFFICULTY.DIFFICULT, false, 1.0, 0.00125, 1.0012)]
    [InlineData(Level.DIFFICULTY.SUPER_DIFFICULT, true, 1.25, 0.123456, 1.3735)]
    [InlineData(Level.DIFFICULTY.DIFFICULT, false, 0.3, -0.7, 0.3)]
    public void TheDifficultyOfTheBoardAdaptsToThePlayer(
        Level.DIFFICULTY difficulty, bool isBonus, double own, double offset, double expected)
    {
        var level = TestLevels.Collect(2, 9, difficulty: difficulty);
        level.isB = isBonus;
        TestLevels.AddTo(Logic, level);
        (Player.m_Level, Player.m_GameDifficulty, Player.m_HardLevelsOffset) = (2, own, offset);

        var game = Start().game!;

        Assert.Equal((expected, isBonus), (game.m_Board.m_DifficultySetup.m_CurrentDifficulty, game.IsBonusLevel()));
    }

    [Fact]
    public void OnlyOwnedBoostersThatTheLevelAllowsAreUsed()
    {
        var level = TestLevels.Collect(2, 9);
        // The level forbids rockets, so the four that the player owns stay untouched.
        level.BlPreB = [PreBooster.ROCKET];
        TestLevels.AddTo(Logic, level);
        Player.m_Level = 2;
        Player.m_PreBoosters = [4, 1, 4];
        // The bomb is chosen twice but owned once, so only one can be used.
        List<PreBooster> chosen = [PreBooster.BOMB, PreBooster.BOMB, PreBooster.ROCKET];

        var first = Start([.. chosen]).game!;
        // Unlimited time brings the third booster along without being chosen, and its stock stays
        // at 4. The bomb is used up by now.
        Player.m_InfPreBoostersTimes[2] = long.MaxValue;
        var second = Start([.. chosen]).game!;

        Assert.Equal([(int)PreBooster.BOMB], first.m_GameStats.m_PreBoostersUsed);
        Assert.Equal([(int)PreBooster.DISCO], second.m_GameStats.m_PreBoostersUsed);
        Assert.Equal([4, 0, 4], Player.m_PreBoosters);
        Assert.Equal("GAMEPLAY_START_LEVEL [3,2] A", m_Game.Journal[0]);
    }

    /// <summary>
    /// Boosters grow with the streak up to four, and the buff gives the full number even after
    /// losses. Below level 32 the boosters come as well, but the shown level stays 0.
    /// </summary>
    [Theory]
    [InlineData(31, 2, false, 3, 0)]
    [InlineData(32, -4, false, 0, 0)]
    [InlineData(32, 1, false, 2, 1)]
    [InlineData(32, 2, false, 3, 2)]
    [InlineData(32, 9, false, 4, 3)]
    [InlineData(32, -4, true, 4, 3)]
    public void WinsInARowBringBoosters(int level, int streak, bool hasBuff, int boosters, int shownLevel)
    {
        (Player.m_Level, Player.m_Streak) = (level, streak);
        if (hasBuff) Player.m_AccountBuffs.Add(new() { m_BuffId = PlayerData.ACCOUNT_BUFFS.INF_MARIBEL });

        Assert.Equal(boosters, Logic.GetStreakBoosters().Count);
        Assert.Equal((level >= 32, shownLevel, 3), Logic.GetStreakLevel());
    }

    [Fact]
    public void CellIdsOfALevelAreMappedToPieces()
    {
        var level = new Level
        {
            w = 3,
            h = 3,
            l = 3,
            sBIDs = [new(0, 0, 0, 1), new(0, 2, 2, 2), new(2, 0, 2, 3), new(2, 1, 2, 4), new(2, 2, 2, 99)],
            sPM = [new(2, new() { edId = (int)CROWN, bVal = 5, extrPropList = [new("Locked", "1")] }), new(99, new() { edId = 200 })],
        };
        // The level's own mapping goes before the shared one, so id 2 becomes the crown here and
        // not element 2.
        level.Initialize();
        TestLevels.AddTo(Logic);
        var shared = new PieceMappingContainer
        {
            sPM =
            [
                new(1, new() { edId = 1 }),
                new(2, new() { edId = 2 }),
                new(3, new() { edId = (int)Element.BOMB, extrPropList = [new("Lvl", "1")] }),
                new(4, new() { edId = (int)COIN }),
            ],
        };
        shared.Initialize();

        var board = Logic.GenerateBoard(level, shared);

        var crown = Assert.IsType<Block>(board[0, 2, 2]);
        Assert.Equal((5, true, (byte)CROWN), (crown.m_BreakableValue, crown.m_Locked, crown.m_ExternalID));
        // The crown covers two by two cells, and all four hold the same object. Code that walks
        // the board therefore meets it four times.
        Assert.All([board[1, 2, 2], board[0, 1, 2], board[1, 1, 2]], piece => Assert.Same(crown, piece));
        Assert.Equal(1, Assert.IsType<Booster>(board[2, 0, 2]).m_BoosterLevel);
        Assert.Equal(1, Assert.IsType<Block>(board[2, 1, 2]).m_BreakableValue);
        // Id 99 is mapped, but to an element without a piece, and leaves the cell empty. An id
        // without any mapping, such as 50 below, throws instead.
        Assert.Null(board[2, 2, 2]);
        // The four pieces are numbered from 0 without gaps; Distinct is needed because of the
        // crown's four cells.
        Assert.Equal([0L, 1, 2, 3], board.Cast<Piece?>().OfType<Piece>().Select(piece => piece.m_SimulationID).Distinct().Order());

        level.BIDs[1, 0, 0] = 50;
        Assert.Contains("cell id 50", Assert.Throws<InvalidDataException>(() => Logic.GenerateBoard(level, shared)).Message);
    }

    /// <summary>
    /// Column 2 appears in both custom entries and the later one replaces the earlier: its rate is
    /// 3 + 4 = 7, not 8. Columns without an entry have null.
    /// </summary>
    [Fact]
    public void ColumnsMayHaveDropsOfTheirOwn()
    {
        TestLevels.AddTo(Logic);
        var level = TestLevels.Collect(1, 9);
        // The second goal is empty and must not turn up among the goals.
        level.g = [new() { ID = (int)COIN, amount = 4, rate = 30 }, new()];
        level.BlkDrops = [new() { ID = (int)VASE, rt = 10, bV = 2 }];
        level.CustDrops =
        [
            new() { col = [0, 2], ids = [(int)COIN], rt = [1], bV = [1] },
            new() { col = [2], ids = [(int)VASE, (int)COIN], rt = [3, 4], bV = [2, 1] },
        ];

        var (ok, goals, refill) = Logic.GenerateRefillData(level);

        Assert.True(ok);
        // The goal and the refill share one piece object, not two equal ones.
        Assert.Same(Assert.Single(goals!).m_Target, Assert.Single(refill.m_Goal.m_Pieces));
        Assert.Equal(
            [100, 10, 30],
            new[] { refill.m_Standard, refill.m_Block, refill.m_Goal }.Select(drops => drops.m_TotalRefillRate));
        Assert.Equal(2, Assert.IsType<Block>(refill.m_Block.m_Pieces[0]).m_BreakableValue);
        Assert.Equal([1, null, 7, null, null, null, null], refill.m_ColumnCustomRates.Select(column => column?.m_TotalRefillRate));
    }

    /// <summary>
    /// Without arguments the level starts without chosen boosters.
    /// </summary>
    private (Simulator? game, List<Goal>? goals, Piece?[,,]? board, string error) Start(params PreBooster[] boosters) =>
        Logic.StartSimulation([.. boosters], Global.ABTestingIDs.A);
}
