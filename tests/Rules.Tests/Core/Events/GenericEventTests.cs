/*
 * Checks the claiming of steps in a generic event, which goes strictly from the first to the last.
 * Progress writes the next step's target and the points collected for it, before and after all
 * reachable steps are claimed.
 */
namespace Starveil.Rules.Tests;

public class GenericEventTests
{
    /// <summary>
    /// Stackable steps use up points: 12 - 5 - 5 leaves 2 of 10. Otherwise 12 points reach all
    /// three steps, and -1/-1 says that none is left. Negative points are shown as 0.
    /// </summary>
    [Theory]
    [InlineData(true, 12, "5/12", "0 1", "10/2")]
    [InlineData(false, 12, "5/12", "0 1 2", "-1/-1")]
    [InlineData(true, -3, "5/0", "", "5/0")]
    public void StepsAreClaimedInOrder(bool stackable, int points, string before, string claimed, string after)
    {
        var record = new GenericEvent { m_Def = new() { m_Stackable = stackable, m_MainProgression = Track.Of(5, 5, 10) } };
        record.AdvanceEvent(points);

        Assert.Equal(before, Progress(record));
        Assert.Equal(claimed, string.Join(" ", record.ClaimAllAvaliableSteps().Select(Track.StepOf)));
        Assert.Equal(after, Progress(record));
    }

    [Fact]
    public void AnEventWithoutATrackHasNothingToClaim()
    {
        // Without a definition, even 100 points must give no reward and no exception.
        var record = new GenericEvent { m_State = { m_CurrentPoints = 100 } };

        Assert.Null(record.ClaimStep());
        Assert.Equal("-1/-1", Progress(record));
    }

    private static string Progress(GenericEvent record) => $"{record.GetNextClaimCost().target}/{record.GetNextClaimCost().collected}";
}
