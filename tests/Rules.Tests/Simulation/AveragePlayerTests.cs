/*
 * Checks by counting that the simulated average player usually, but not without exception, picks
 * the move that serves the goal. CountFirstMoves plays one move for each seed from 1 to 200 on a
 * newly drawn board and counts those that start in the expected row. The seeds are fixed, so a
 * failure can be repeated.
 */
namespace Starveil.Rules.Tests.Simulation;

public class AveragePlayerTests
{
    private const int Games = 200;

    // Two matches lie ready, red above and blue below; something may stand on the blue ones.
    [Theory]
    [InlineData(Element.BLUE, null, 0)]
    [InlineData(Element.RED, null, 3)]
    [InlineData(Element.GIFT_BOX, Element.GIFT_BOX, 0)]
    [InlineData(Element.EGG, Element.EGG, 0)]
    [InlineData(Element.LEAF, Element.HEDGE, 0)]
    [InlineData(Element.RED, Element.GIFT_BOX, 3)]
    public void MostButNotAllMovesServeTheGoals(Element goal, Element? blocker, int row)
    {
        // The range is 170 to 199 of 200 games: a player who always finds the best row fails as
        // well.
        Assert.InRange(CountFirstMoves(Draw, row), Games * 85 / 100, Games - 1);

        TestLevel Draw()
        {
            var level = new TestLevel(1, "rryr", "....", "....", "bbgb") { Refills = false }.Goal(goal, 9);
            return blocker is { } id ? level.Put(id, 0, 1) : level;
        }
    }

    // A match under the upper ring lets it sink to the lower one.
    [Fact]
    public void MostMovesBringWeddingRingsTogether()
    {
        Assert.InRange(CountFirstMoves(Draw, row: 1), Games * 85 / 100, Games - 1);

        // The red gems beside the lower ring offer a rival match in row 0.
        static TestLevel Draw() => new TestLevel(1, ".....", "bbgb.", ".rryr") { Refills = false }.Goal(Element.WEDDING_RING, 2)
            .Put(Element.WEDDING_RING, 0, 2, 1, ("CompanionID", "32")).Put(Element.WEDDING_RING, 0, 0, 1, ("CompanionID", "32"));
    }

    private static int CountFirstMoves(Func<TestLevel> draw, int row) => Enumerable.Range(1, Games).Count(seed =>
    {
        var player = new AveragePlayer(draw().Start(), new Random(seed));
        // The board settles before the player acts. Act must report a move, or the replay read
        // below would have no first entry.
        player.Settle();
        Assert.True(player.Act());
        return player.m_CurrentGame.GetReplayData().m_Moves[0].m_Pos1.y == row;
    });
}
