/*
 * Checks how much extra gold a board pays for rewarded actions. SetReward first pins the amount in
 * the board's own reward pool, then the test triggers the payment through IncreaseActionGold or
 * UpdateGoal and reads the total from GetActionsExtraGold. Start uses a fixed seed, so two boards
 * made by it draw the same random numbers.
 */
using static Starveil.Simulation.Board.REWARDED_ACTION;

namespace Starveil.Rules.Tests.Simulation;

public class ActionGoldTests
{
    [Fact]
    public void CoinRewardsStopAtTheCapButStillDrawRandomNumbers()
    {
        var (board, other) = (Start(), Start());
        SetReward(board, AUTO_MATCH, 1200);
        // With 490 already earned, only 10 of the 1200 fit under the cap of 500. The second call
        // pays nothing and raises no event.
        board.m_ActionExtraGold = 490;
        List<int> paid = [];
        board.OnExtraCoinReceived += (coins, _, _, _, _) => paid.Add(coins);

        board.IncreaseActionGold(AUTO_MATCH, [], null, 0);
        board.IncreaseActionGold(AUTO_MATCH, [], null, 0);

        Assert.Equal([10], paid);
        Assert.Equal(500, board.GetActionsExtraGold());
        // Two numbers are skipped on the untouched board, one per call above. The third then
        // matches only if the capped call drew a number too, so the random sequence does not
        // depend on the gold earned.
        _ = (other.m_Random.Next(), other.m_Random.Next());
        Assert.Equal(other.m_Random.Next(), board.m_Random.Next());
    }

    [Theory]
    [InlineData(0, 0, 3)]
    [InlineData(1, 0, 4)]
    [InlineData(0, 1, 4)]
    [InlineData(1, 1, 6)]
    public void EachGoldenBoosterRaisesTheRewardByHalf(int level1, int level2, int gold)
    {
        var board = Start();
        SetReward(board, BOOSTER_COMBINATION, 3);
        List<Piece> boosters = [Make(Booster.BOOSTER_TYPE.DISCO, level1), Make(Booster.BOOSTER_TYPE.BOMB, level2)];

        board.IncreaseActionGold(BOOSTER_COMBINATION, boosters, null, 0);

        // Half of 3 is added per golden booster and fractions are cut: 4.5 pays 4, and two golden
        // ones pay 6.
        Assert.Equal(gold, board.GetActionsExtraGold());

        Piece Make(Booster.BOOSTER_TYPE type, int level) => board.GetBoosterCopy(type, 0, 0, 2, trackAsCreated: false, isGolden: level == 1);
    }

    [Fact]
    public void CompletedGoalsShareOneRewardAndArePaidOnce()
    {
        var board = new TestLevel(1, "....").Put(Element.GIFT_BOX, 0, 0).Put(Element.GIFT_BOX, 1, 0).Put(Element.VASE, 2, 0)
            .Goal(Element.GIFT_BOX, 1).Goal(Element.VASE, 1).Goal(Element.EGG, 1).Start().m_Board;
        SetReward(board, GOAL_COMPLETED, 8);
        board.GetGoals()[2].m_Visible = false;

        // The first box completes its goal, the second box comes after that, and the vase
        // completes the other visible goal. Together with the hidden goal's call below, the total
        // stays at one reward of 8.
        for (var x = 0; x < 3; x++) board.UpdateGoal(board.GetPieceAt(x, 0, 2)!, increaseNeeded: false, removePiece: true);
        board.IncreaseActionGold(GOAL_COMPLETED, null, board.GetGoals()[2], 0);

        Assert.Equal(8, board.GetActionsExtraGold());
    }

    private static Board Start() => TestLevel.Field(1, 4, 4).Start().m_Board;

    private static void SetReward(Board board, Board.REWARDED_ACTION action, int gold)
    {
        // The upper bound is gold + 1 except for GOAL_COMPLETED, where both bounds are equal;
        // either way the payment is exactly gold.
        foreach (var entry in board.m_CurrentGameConstants.GetRewardPool(action)!)
        {
            (entry.m_MinReward, entry.m_MaxReward) = (gold, action == GOAL_COMPLETED ? gold : gold + 1);
        }
    }
}
