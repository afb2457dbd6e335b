namespace Starveil.Rules.Tests.Simulation;

public class AveragePlayerTests
{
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
        const int Games = 200;
        int good = 0;
        for (int seed = 1; seed <= Games; seed++)
        {
            var level = new TestLevel(1, "rryr", "....", "....", "bbgb") { Refills = false }.Goal(goal, 9);
            if (blocker is { } id) level.Put(id, 0, 1);
            var player = new AveragePlayer(level.Start(), new Random(seed));
            player.Settle();
            Assert.True(player.Act());
            good += player.m_CurrentGame.GetReplayData().m_Moves[0].m_Pos1.y == row ? 1 : 0;
        }

        Assert.InRange(good, Games * 85 / 100, Games - 1);
    }
}
