namespace Starveil.Rules.Tests.Simulation;

public class SettlingTests
{
    [Fact]
    public void Random_games_end()
    {
        for (var seed = 1; seed <= 20; seed++)
        {
            var game = TestLevel.Field(seed).Goal(Element.RED, 30).Start();
            new GameAI(game, new GameAI.AISpecs { m_IsRandom = true }, new Random(seed)).Play();
        }
    }
}
