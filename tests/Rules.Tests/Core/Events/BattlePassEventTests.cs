/*
 * Checks the battle pass by itself, without an engine or a clock. Pass builds an event with a main
 * track and a two-step premium track and adds the points; tests then claim steps and read the
 * progress. Rewards come from Track, so the amount of coins tells which step a reward belongs to.
 */
namespace Starveil.Rules.Tests;

public class BattlePassEventTests
{
    /// <summary>
    /// Both rows describe the same track. Stackable numbers are added up (10, 20, 40), the others
    /// are totals already.
    /// </summary>
    [Theory]
    [InlineData(true, new[] { 10, 10, 20 })]
    [InlineData(false, new[] { 10, 20, 40 })]
    public void ReachedStepsCanBeClaimedOnceAndInAnyOrder(bool stackable, int[] numbers)
    {
        var pass = Pass(25, stackable, numbers);

        // Step 1 is the last one reached, and 15 points are missing for the next: 40 - 25.
        Assert.Equal((1, numbers[2], 15), pass.GetMaxProgression(true));
        Assert.Equal([0, 1], pass.GetUnclaimedRewards(true).Select(Track.StepOf));
        Assert.Equal(1, Track.StepOf(pass.ClaimStep(true, 1)));
        Assert.Null(pass.ClaimStep(true, 1));
        Assert.Null(pass.ClaimStep(true, 2));
        Assert.Null(pass.ClaimStep(true, 3));
        Assert.Equal(1, pass.GetUnclaimedRewardsAmount(true));
        // Claiming spends no points; the pass only remembers which steps were taken.
        Assert.Equal(25, pass.m_State.m_CurrentPoints);
    }

    [Fact]
    public void ThePremiumTrackCanBeBoughtOnceAndStartsAtItsSecondStep()
    {
        var pass = Pass(25, true, 10);

        Assert.Equal(((-1, 0, 0), 0), (pass.GetMaxProgression(false), pass.GetUnclaimedRewardsAmount(false)));
        Assert.Null(pass.ClaimStep(false, 1));
        Assert.False(pass.ApplyPurchase("something else"));
        Assert.True(pass.ApplyPurchase("premium"));
        Assert.False(pass.ApplyPurchase("premium"));
        // The points suffice for this step too, but the premium track's first step can't be
        // claimed.
        Assert.Null(pass.ClaimStep(false, 0));
        Assert.Equal(1, Track.StepOf(pass.ClaimStep(false, 1)));
    }

    /// <summary>
    /// The last step is at 40, and each full 10 points beyond it give 100 coins. 65 leaves 25, so
    /// 200 coins and 5 towards the next; 577 would give 5300 but is capped at 5000.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 0, null)]
    [InlineData(49, 0, 9, null)]
    [InlineData(577, 5000, 7, 5000)]
    [InlineData(65, 200, 5, 200)]
    public void PointsBeyondTheLastStepBecomeCoins(int points, int coins, int towardsNext, int? granted)
    {
        var pass = Pass(points, false, 10, 40);

        Assert.Equal((coins, 10, towardsNext), pass.GetExtraRewardAmounts());
        Assert.Equal(granted, pass.GetReward()?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT)?.m_Amount);
    }

    private static BattlePassEvent Pass(int points, bool stackable, params int[] numbers)
    {
        var pass = new BattlePassEvent();
        var def = new BattlePassEvent.BattlePassDef
        {
            m_Stackable = stackable,
            m_PremiumPurchaseId = "premium",
            m_MainProgression = Track.Of(numbers),
            m_SecondaryProgression = Track.Of(1, 1),
        };
        // The widest dates keep the pass running at any time. The definition must be set before
        // points are added.
        pass.InitializeData(def, DateTimeOffset.MinValue, DateTimeOffset.MaxValue);
        pass.AdvanceEvent(points);
        return pass;
    }
}
