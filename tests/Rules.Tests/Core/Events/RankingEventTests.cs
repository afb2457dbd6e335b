/*
 * Checks the two ways in which a ranking gives rewards: by points reached and by final place. Both
 * read the same list of numbers, as points per step in one case and as the count of places in the
 * other, and both add the numbers up from the start.
 */
namespace Starveil.Rules.Tests;

public class RankingEventTests
{
    /// <summary>
    /// The steps of 10, 20 and 30 add up to 60. With 25 points, 15 of 20 are collected in step 1;
    /// with 70, all are done and the surplus of 10 fills both numbers.
    /// </summary>
    [Theory]
    [InlineData(25, 15, 20, 1, 1)]
    [InlineData(60, 0, 0, 3, null)]
    [InlineData(70, 10, 10, 3, null)]
    public void PointsCountTowardsTheFirstUnfinishedStep(int points, int collected, int needed, int step, int? reward)
    {
        var (c, n, s, steps, r) = Ranking(points, 10, 20, 30).GetData(isSecondary: false);

        Assert.Equal((collected, needed, step, 3, reward), (c, n, s, steps, Track.StepOf(r)));
    }

    [Fact]
    public void EachFinalPlaceGetsTheRewardOfItsRange()
    {
        // The ranges are place 1, places 2 to 3 and places 4 to 10, as 1 + 2 + 7 = 10. Place 11
        // gets nothing.
        var ranking = Ranking(0, 1, 2, 7);

        Assert.Equal(
            [0, 1, 1, 2, 2, null],
            new[] { 1, 2, 3, 4, 10, 11 }.Select(place => Track.StepOf(ranking.GetPositionBasedReward(place, isSecondary: false))));
    }

    [Fact]
    public void ReachedStepsAreClaimedOneByOneOrByIndex()
    {
        var ranking = Ranking(25, 10, 20, 30);

        Assert.Equal(0, Track.StepOf(ranking.ClaimProgressionBasedRewardNext(false)));
        Assert.Null(ranking.ClaimProgressionBasedRewardNext(false));
        // The points passed in count here, not the stored 25: step 1 needs 10 + 20 = 30, and 40
        // suffice. Step 2 would need 60, and step 3 doesn't exist.
        Assert.Equal(1, Track.StepOf(ranking.ClaimProgressionBasedRewardTarget(40, 1, false)));
        Assert.Null(ranking.ClaimProgressionBasedRewardTarget(40, 1, false));
        Assert.Null(ranking.ClaimProgressionBasedRewardTarget(40, 2, false));
        Assert.Null(ranking.ClaimProgressionBasedRewardTarget(400, 3, false));
        Assert.Null(ranking.ClaimProgressionBasedRewardNext(isSecondary: true));
    }

    /// <summary>
    /// Only the main rewards are set, so claims on the secondary track find nothing.
    /// </summary>
    private static RankingEvent Ranking(int points, params int[] numbers) =>
        new() { m_Def = new() { m_Rewards = Track.Of(numbers) }, m_State = { m_Progression = points } };
}
