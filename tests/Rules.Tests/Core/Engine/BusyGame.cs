/*
 * Builds a TestGame whose player has something to do in every feature that the replay tests
 * exercise: levels, purchases, quests, gifts and four kinds of event. New first fills the engine's
 * catalogue and then the player's own state, whose dictionary keys are the ids that tests pass to
 * the claim methods. Two calls give separate games with equal contents, so one can play and the
 * other can repeat the play. They agree on time only if they get the same clock.
 */
using Microsoft.Extensions.Time.Testing;
using static Starveil.Rules.Global.CURRENCY_TYPE;
using static Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;
using QuestType = Starveil.Rules.QuestDef.QUEST_TYPE;

namespace Starveil.Rules.Tests;

/// <summary>A game in which the player takes part in everything, with a few levels to come.</summary>
internal static class BusyGame
{
    /// <summary>
    /// Tests play until the player's level is above this, so New has to supply a level for each
    /// number from FirstLevel up to and including it.
    /// </summary>
    public const int LAST_LEVEL = 36;

    private const int FirstLevel = 32, HardLevel = 33;

    public static TestGame New(FakeTimeProvider? clock = null)
    {
        var game = new TestGame(clock);
        // Both ends count: 36 - 32 + 1 gives the five levels 32 to 36.
        var numbers = Enumerable.Range(FirstLevel, LAST_LEVEL - FirstLevel + 1);
        TestLevels.AddTo(game.Logic, [.. numbers.Select(number => TestLevels.Collect(number, yellow: 12, moves: 25))]);
        // Level 33 asks for 900 by default, which makes the player run out of moves, and for only
        // 9 in group B, which can be won. Tests lose it in group A and win it in group B.
        var (hard, easier) = (TestLevels.Collect(HardLevel, 900), TestLevels.Collect(HardLevel, 9, 25, Level.DIFFICULTY.DIFFICULT));
        // This has to follow the plain levels, because it gives level 33 a second time and the
        // hard version must be the one that counts.
        game.Logic.AddLevelPack([new() { d = hard, abl = [new(Global.ABTestingIDs.B, easier)] }]);
        game.AddPurchase("Retry1", 100, SOFT, TestGame.Currency(MOVES, 5));
        game.AddPurchase("Retry2", 100, SOFT, TestGame.Currency(MOVES, 5));
        game.AddPurchase("Bombs", 10, SOFT, new PurchaseDef.Item(Global.ITEM_TYPE.GAMEPLAY_BOOSTER, (int)BOMB, 3));
        game.AddPurchase("WinLevel_N", 0, FREE, TestGame.Currency(SOFT, 20));
        game.AddPurchase("WinLevel_D", 0, FREE, TestGame.Currency(SOFT, 30), TestGame.Currency(WEALTH, 50));
        // Each quest is worth 10 points, so one finished quest reaches the first reward step and
        // two reach the second.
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
        // The offer starts with the one point that its only step needs, so it can be claimed
        // without further progress.
        player.m_SubscribedProgressivePurchase["offer"] = new()
        {
            m_Def = new() { m_MainProgression = Track.Of(1) },
            m_State = { m_CurrentPoints = 1 },
        };
        // The event carries both team steps and a finished reward, so one subscription serves
        // ClaimRankingTeamsVsStep and ClaimReward alike.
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
