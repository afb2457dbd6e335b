/*
 * Checks daily tasks from the draw to the reward. AddGroup registers the pool of tasks and the
 * reward track; after that CheckNewDailyQuests draws tasks for the day, or Give puts chosen ones
 * straight into the player's data. CheckQuestsGameplay and CheckQuestsCustomization then advance
 * the stored states, finished tasks add points, and ClaimPlayerQuests turns points into rewards.
 * Definitions live in the logic and progress in the player, joined only by the task's id.
 */
using static Starveil.Rules.Global.CURRENCY_TYPE;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using QuestType = Starveil.Rules.QuestDef.QUEST_TYPE;

namespace Starveil.Rules.Tests;

public class QuestTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;
    private PlayerData.PlayerQuestsProgress Daily => Player.m_UserQuests["DAILY"];

    /// <summary>
    /// At level 25 no daily tasks are drawn, so every test starts just above that.
    /// </summary>
    public QuestTests() => Player.m_Level = 26;

    [Fact]
    public void EverybodyGetsTheSameThreeTasksOfDifferentTypesEachDay()
    {
        // The second game shares the clock, so both see the same day, but it has its own player,
        // at a very different level. Neither may influence the draw.
        var other = new TestGame(m_Game.Clock);
        foreach (var logic in new[] { Logic, other.Logic })
        {
            // Twenty tasks, four of each of five types. The id is the type's name followed by a
            // number, so that the type can be read back from it below.
            AddGroup(logic, [.. Enumerable.Range(0, 20).Select(i => Quest($"{(QuestType)(i % 5)}{i}", (QuestType)(i % 5)))]);
        }

        var days = new HashSet<string>();
        other.Player.m_Level = 300;
        for (int day = 0; day < 20; day++)
        {
            Assert.True(Logic.CheckNewDailyQuests());
            Assert.True(other.Logic.CheckNewDailyQuests());
            string[] drawn = [.. Daily.m_Quests!.m_QStates.Select(state => state.m_Id)];
            Assert.Equal(drawn, other.Player.m_UserQuests["DAILY"].m_Quests!.m_QStates.Select(state => state.m_Id));
            // Without the digits at the end only the type's name is left, so three distinct names
            // mean three different types.
            Assert.Equal(3, drawn.Select(id => id.TrimEnd([.. "0123456789"])).Distinct().Count());
            days.Add(string.Join(" ", drawn));
            m_Game.Clock.Advance(TimeSpan.FromDays(1));
        }

        // There are 10 ways to choose three of five types and 64 ways to fill them, 640 sets in
        // all. A few repeats in 20 days are possible, but a draw that ignored the date would give
        // only one.
        Assert.InRange(days.Count, 15, 20);
    }

    [Fact]
    public void DailyTasksChangeAtMidnightAndPointsAreKept()
    {
        // Both tasks have the same type, and a day's types must differ, so only one of them is
        // drawn.
        AddGroup(Logic, Quest("a", QuestType.WIN_LEVELS), Quest("b", QuestType.WIN_LEVELS));
        Player.m_Level = 25;
        Assert.False(Logic.CheckNewDailyQuests());
        Player.m_Level = 26;
        Assert.True(Logic.CheckNewDailyQuests());
        Assert.Single(Daily.m_Quests!.m_QStates);
        Daily.m_CurrentPoints = 7;

        // The clock starts at noon: 11.9 hours later it is 23:54 on the same day, and the
        // remaining 0.1 hours reach midnight exactly.
        m_Game.Clock.Advance(TimeSpan.FromHours(11.9));
        Assert.False(Logic.CheckNewDailyQuests());
        m_Game.Clock.Advance(TimeSpan.FromHours(0.1));
        Assert.True(Logic.CheckNewDailyQuests());

        Logic.GetPlayerQuestsData(QuestDef.QUEST_TIME.DAILY, out int points, out var tasks, out var end);
        // The second draw happened at midnight, 12 hours after noon, so its tasks end 24 hours
        // later, at hour 36. The 7 points survive the change of tasks.
        Assert.Equal((7, 1, TestGame.Noon.AddHours(36)), (points, tasks.Count, end));
        // For a period without tasks the points are -1, which differs from a player who has tasks
        // and 0 points.
        Logic.GetPlayerQuestsData(QuestDef.QUEST_TIME.WEEKLY, out points, out tasks, out end);
        Assert.Equal((-1, 0, DateTimeOffset.MinValue), (points, tasks.Count, end));
        Assert.Equal(["QUEST_REFRESH", "QUEST_REFRESH"], m_Game.Journal);
    }

    /// <summary>
    /// The steps cost 10, 10 and 20 points, so they are reached at 10, 20 and 40. With 25 points
    /// the first two are claimed. At 45 the last one follows, the track starts again, and 45 - 40 =
    /// 5 points carry over with nothing claimed.
    /// </summary>
    [Theory]
    [InlineData(0, 25, "0 1", 25, 25)]
    [InlineData(25, 25, "", 25, 25)]
    [InlineData(25, 45, "2", 5, 0)]
    [InlineData(0, 9, "", 9, 0)]
    public void AllReachedRewardsAreClaimedTogether(int claimed, int points, string rewards, int pointsAfter, int claimedAfter)
    {
        AddGroup(Logic);
        Player.m_UserQuests["DAILY"] = new() { m_CurrentPoints = points, m_LastClaimedPoints = claimed };

        Assert.Equal(rewards, string.Join(" ", Logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY)!.Select(Track.StepOf)));

        Assert.Equal((pointsAfter, claimedAfter), (Daily.m_CurrentPoints, Daily.m_LastClaimedPoints));
        Assert.Equal(rewards == "" ? [] : ["QUEST_CLAIM DAILY"], m_Game.Journal);
        Assert.Null(Logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.WEEKLY));
    }

    /// <summary>
    /// Without a given booster, pieces 7 to 11 count: 1 + 2 + 3 + 4 + 5 = 15. Piece -1 stands for
    /// any colour, 40 + 50 = 90. Coins are the three amounts of the level, 1 + 2 + 3 = 6, plus the
    /// 30 of the win purchase.
    /// </summary>
    [Theory]
    [InlineData(QuestType.CREATE_BOOSTERS, PreBooster.UNDEFINED, false, 0, 15)]
    [InlineData(QuestType.CREATE_BOOSTERS, PreBooster.ROCKET, false, 0, 5)]
    [InlineData(QuestType.CREATE_BOOSTERS, PreBooster.UNDEFINED, true, 0, 1)]
    [InlineData(QuestType.FUSE_BOOSTERS, PreBooster.UNDEFINED, false, 0, 1)]
    [InlineData(QuestType.BREAK_COLOR_PIECES, PreBooster.UNDEFINED, false, -1, 90)]
    [InlineData(QuestType.BREAK_COLOR_PIECES, PreBooster.UNDEFINED, false, 6, 50)]
    [InlineData(QuestType.WIN_LEVELS, PreBooster.UNDEFINED, false, 0, 1)]
    [InlineData(QuestType.GAMEPLAY_COINS, PreBooster.UNDEFINED, false, 0, 6 + 30)]
    [InlineData(QuestType.UNLOCK_CUSTOMIZATIONS, PreBooster.UNDEFINED, false, 0, 0)]
    public void ALevelAdvancesEachTypeOfTask(QuestType type, PreBooster booster, bool golden, int pieceId, int expected)
    {
        m_Game.AddPurchase("WinLevel_D", 0, FREE, TestGame.Currency(SOFT, 30));
        // The target of 100 is above every expected value, so no task finishes and the plain count
        // can be read.
        Give(new QuestDef { m_QuestType = type, m_Booster = booster, m_BoosterIsGolden = golden, m_PieceId = pieceId, m_Amount = 100 });
        var stats = new Simulator.GameplayStats
        {
            m_IsWin = true,
            m_Difficulty = "DIFFICULT",
            m_CreatedPieces = { [2] = 40, [6] = 50, [7] = 1, [8] = 2, [9] = 3, [10] = 4, [11] = 5 },
            m_CreatedGoldenPieces = { [11] = 1 },
            m_FusionsMade = { default },
            m_CoinsBroken = 1,
            m_ActionsGold = 2,
            m_EndOfLevelGold = 3,
        };

        Logic.CheckQuestsGameplay(stats);

        Assert.Equal(expected, Daily.m_Quests!.m_QStates[0].m_CurrentValue);
    }

    [Fact]
    public void ATaskEarnsItsPointsOnceAndUnknownTasksAreIgnored()
    {
        Give(new QuestDef { m_Id = "gone" }, new QuestDef { m_QuestType = QuestType.UNLOCK_CUSTOMIZATIONS, m_Amount = 5, m_Points = 10 });
        // The definition goes but its state stays in the player's data, as when the content drops
        // a task. The other task therefore keeps index 1 among the states.
        Logic.m_LoadedPlayerQuestGroup[QuestDef.QUEST_TIME.DAILY].m_Quests.RemoveAt(0);

        // 4 of 5 earns nothing; the next 3 bring it to 7 and pay the 10 points. The third call
        // changes neither number, because a finished task no longer counts.
        Logic.CheckQuestsCustomization(4);
        Assert.Equal((4, 0), (Daily.m_Quests!.m_QStates[1].m_CurrentValue, Daily.m_CurrentPoints));
        Logic.CheckQuestsCustomization(3);
        Logic.CheckQuestsCustomization(3);

        Assert.Equal((7, 10), (Daily.m_Quests.m_QStates[1].m_CurrentValue, Daily.m_CurrentPoints));
    }

    /// <summary>
    /// This skips the draw, so all given tasks are present in the given order, whatever their
    /// types, and tests can address the states by index.
    /// </summary>
    private void Give(params QuestDef[] quests)
    {
        AddGroup(Logic, quests);
        var states = quests.Select(quest => new PlayerData.QuestState { m_Id = quest.m_Id });
        Player.m_UserQuests["DAILY"] = new() { m_Quests = new() { m_QStates = [.. states] } };
    }

    private static void AddGroup(GameLogicManager logic, params QuestDef[] quests) =>
        logic.AddPlayerQuest(QuestDef.QUEST_TIME.DAILY, new() { m_Quests = [.. quests], m_Reward = Track.Of(10, 10, 20) });

    private static QuestDef Quest(string id, QuestType type) => new() { m_Id = id, m_QuestType = type, m_Amount = 1 };
}
