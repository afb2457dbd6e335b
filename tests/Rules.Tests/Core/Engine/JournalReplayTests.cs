using System.Text.Json;
using static Starveil.Rules.Global.CURRENCY_TYPE;
using static Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using QuestType = Starveil.Rules.QuestDef.QUEST_TYPE;

namespace Starveil.Rules.Tests;

public class JournalReplayTests
{
    private const int FirstLevel = 32, HardLevel = 33, LastLevel = 36;

    /// <summary>
    /// The promise that the whole economy rests on: whoever replays a player's journal gets the player's document, to the last
    /// coin, tick and draw.
    /// </summary>
    [Fact]
    public void TwoDaysOfPlayReplayedFromTheJournalGiveTheSameDocument()
    {
        var game = NewGame();
        PlayTwoDays(game);

        var kinds = game.Player.m_PendingEventsToValidate!.Select(entry => entry.m_Event).Distinct().Order();
        Assert.Equal(Enum.GetValues<Kind>().Except([Kind.DEPRECATED_CLAIM_EVENT_STEP, Kind.UNLOCK_WEALTH_REWARD]), kinds);

        var server = NewGame();
        JournalReplay.Run(server, game.Player.m_PendingEventsToValidate!);

        string document = game.Logic.Serialize(game.Player);
        Assert.Equal(document, server.Logic.Serialize(server.Player));
        var readBack = JsonSerializer.Deserialize<PlayerData>(document, GameLogicManager.GetCachedSerializer());
        Assert.Equal(document, game.Logic.Serialize(readBack));
    }

    private static void PlayTwoDays(TestGame game)
    {
        var (logic, player, clock) = (game.Logic, game.Player, game.Clock);
        var group = Global.ABTestingIDs.A;
        logic.StartSession("1.0", "id", "model", "en", "linux", null, group, out _);
        Assert.True(logic.CheckNewDailyQuests());
        Assert.True(logic.ClaimDailyReward(out _));

        // A win with boosters and a power-up.
        clock.Advance(TimeSpan.FromMinutes(1));
        Start(ROCKET, BOMB);
        Assert.True(LevelPlayer.Move(logic));
        LevelPlayer.TickUntil(logic.GetCurrentGame()!, logic.GetCurrentGame()!.IsBoardStable);
        Assert.True(logic.ApplyPowerUpInBoard(3, 3, PowerUp.POWERUP_TYPE.ROW));
        End(won: true);

        // A loss after a retry, and a level that the player leaves by closing the game.
        clock.Advance(TimeSpan.FromMinutes(3));
        Start();
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(logic));
        Assert.True(logic.PurchaseRetry());
        Assert.Equal(Simulator.BOARD_STATE.WAIT_MOVES, LevelPlayer.PlayOn(logic));
        logic.RejectAddMoves();
        End(won: false);
        Assert.True(logic.ClaimStoredLives("gift"));
        Start();
        Assert.True(LevelPlayer.Move(logic));

        // The next day the level has become easier for his test group.
        clock.Advance(TimeSpan.FromHours(20));
        group = Global.ABTestingIDs.B;
        logic.StartSession("1.0", "id", "model", "en", "linux", 600, group, out var welcomeBack);
        Assert.NotNull(welcomeBack);
        Assert.True(logic.CheckNewDailyQuests());
        while (player.m_Level <= LastLevel)
        {
            clock.Advance(TimeSpan.FromMinutes(2));
            Start();
            End(won: true);
        }

        // What he does with all that.
        var jewel = player.m_CurrentJewel!;
        Assert.True(logic.JewelTryCompleteStep(jewel, 7, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryCompleteStep(jewel, 8, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryEquipCustomization(jewel, new() { [0] = 0 }, out _, out _, out _, out _, out _, out _));
        Assert.True(logic.JewelTryEquipRoomCustomization(jewel, 1, out _, out _));
        Assert.True(logic.ClaimSetProgressionNextStar(0, out _, out _));
        Assert.True(logic.ProgressionJewelMoveToNext());
        Assert.True(logic.ClaimBattlePassStep("pass", true, 0).claimed);
        Assert.True(logic.ClaimGenericStep("gems").claimed);
        Assert.True(logic.ClaimProgressivePurchaseStep("offer").claimed);
        Assert.True(logic.ClaimRankingTeamsVsStep("battle").claimed);
        Assert.True(logic.ClaimReward("battle").claimed);
        Assert.True(logic.ClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG.LOSS_STREAK_3, out _));
        Assert.NotEmpty(logic.ClaimPlayerQuests(QuestDef.QUEST_TIME.DAILY)!);
        Assert.True(logic.ProcessServerEventTracked("1"));
        Assert.True(logic.PurchaseInGameItem("Coins", save: true, trackAsEvent: true));
        Assert.True(logic.SetAvatarVisuals(0, 0, 0));
        Assert.True(logic.SetLastLuxeIncreaseSeen(200));
        logic.SetGameIntroFlag(true);
        logic.SetMenusTutorialFlag(4, true);

        void Start(params Booster.BOOSTER_TYPE_GENERIC[] boosters) => Assert.Equal("", logic.StartSimulation([.. boosters], group).error);

        void End(bool won)
        {
            Assert.Equal(Simulator.BOARD_STATE.GAME_FINISHED, LevelPlayer.PlayOn(logic));
            logic.TriggerEndOfLevel(onlyLocalSave: false);
            Assert.Equal(won, logic.GetPlayerLocalState().m_WonLastGame);
        }
    }

    private static TestGame NewGame()
    {
        var game = new TestGame();
        var numbers = Enumerable.Range(FirstLevel, LastLevel - FirstLevel + 1);
        TestLevels.AddTo(game.Logic, [.. numbers.Select(number => TestLevels.Collect(number, yellow: 12, moves: 25))]);
        var (hard, easier) = (TestLevels.Collect(HardLevel, 900), TestLevels.Collect(HardLevel, 9, 25, Level.DIFFICULTY.DIFFICULT));
        game.Logic.AddLevelPack([new() { d = hard, abl = [new(Global.ABTestingIDs.B, easier)] }]);
        game.AddPurchase("Retry1", 100, SOFT, TestGame.Currency(MOVES, 5));
        game.AddPurchase("WinLevel_N", 0, FREE, TestGame.Currency(SOFT, 20));
        game.AddPurchase("WinLevel_D", 0, FREE, TestGame.Currency(SOFT, 30), TestGame.Currency(WEALTH, 50));
        game.Logic.AddPlayerQuest(QuestDef.QUEST_TIME.DAILY, new()
        {
            m_Quests =
            [
                new() { m_Id = "win", m_QuestType = QuestType.WIN_LEVELS, m_Amount = 2, m_Points = 10 },
                new() { m_Id = "gems", m_QuestType = QuestType.BREAK_COLOR_PIECES, m_PieceId = -1, m_Amount = 50, m_Points = 10 },
                new() { m_Id = "coins", m_QuestType = QuestType.GAMEPLAY_COINS, m_Amount = 500, m_Points = 10 },
            ],
            m_Reward = Track.Of(10, 20),
        });

        var player = game.Player;
        player.m_Level = FirstLevel;
        player.m_StoredTries["gift"] = "anna";
        player.m_PendingServerEventsToValidate["1"] = new() { m_Id = 1, m_PurchaseDef = Track.Coins(5) };
        player.m_SubscribedBattlepass["pass"] = new()
        {
            m_Def = new() { m_MainProgression = Track.Of(3, 5) },
            m_State = { m_EndDate = TestGame.Noon.AddDays(9) },
        };
        player.m_SubscribedProgressivePurchase["offer"] = new() { m_Def = new() { m_MainProgression = Track.Of(1) }, m_State = { m_CurrentPoints = 1 } };
        player.m_SubscribedRankingEvents["battle"] = new()
        {
            m_Def = new() { m_SecondaryRewards = Track.Of(2, 90) },
            m_State =
            {
                m_PoolType = EventDefBase.POOL_TYPE.TEAMS,
                m_EndDate = TestGame.Noon.AddDays(9),
                m_Reward = new() { m_Event = PlayerData.SERVER_EVENTS.EVENT_REWARD, m_PurchaseDef = Track.Coins(9) },
            },
        };
        player.m_SubscribedGenericEvents["gems"] = new()
        {
            m_Def = new() { m_ConditionType = Condition.BREAK_PIECES, m_PieceId = 2, m_MainProgression = Track.Of(20, 500) },
            m_State = { m_EndDate = TestGame.Noon.AddDays(9) },
        };
        return game;
    }
}
