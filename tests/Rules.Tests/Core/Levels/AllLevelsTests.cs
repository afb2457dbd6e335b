namespace Starveil.Rules.Tests;

/// <summary>Plays every level that the game ships with.</summary>
public class AllLevelsTests
{
    private const int Plenty = 150;

    private static readonly GameLogicManager Game = new(GameContent.Definitions);

    public static TheoryData<int> Numbers => [.. Game.m_LoadedLevels.Keys];

    [Fact]
    public void Levels_are_numbered_without_a_gap() => Assert.Equal(Enumerable.Range(1, Game.m_LoadedLevels.Count), Game.m_LoadedLevels.Keys);

    [Theory]
    [MemberData(nameof(Numbers))]
    public void A_level_comes_to_its_end_and_can_be_won(int number)
    {
        var level = Game.GetLevel(number)!;
        for (int seed = 1; seed <= 2; seed++)
        {
            // Whoever loses may buy moves; with enough of them every level must be won.
            var patient = new AveragePlayer(Game.BuildLevel(level, seed), new Random(seed));
            patient.m_CurrentGame.AddMovesAllowed(Plenty);
            patient.PlayMoves();
            Assert.True(patient.m_CurrentGame.GoalsCompleted(), $"level {number} with seed {seed} can not be won");

            new GameAI(Game.BuildLevel(level, seed), default, new Random(seed)).Play();
        }
    }
}
