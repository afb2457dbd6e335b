using Difficulty = Starveil.Rules.Level.DIFFICULTY;

namespace Starveil.Rules.Tests;

/// <summary>How levels go: the odds of an average player, and what boards pay and count, as playing machines have measured it.</summary>
internal sealed partial class Career
{
    private const double Drones = 5.2, Rockets = 5.6, Bombs = 2.6, MirrorBalls = 0.8, GoldenBoosters = 1.1, Fusions = 1.5, GemsOfEachColour = 43;

    /// <summary>Players take boosters into hard levels, and wherever they lost twice.</summary>
    private bool TakesBoosters() =>
        Player.m_Level >= Global.PREBOOSTER_UNLOCK_LEVEL && (Player.m_Streak < -1 || Logic.GetLevel(Player.m_Level)?.d > Difficulty.NORMAL);

    private double OddsOf(Simulator game)
    {
        const int LastEasyLevel = 21;
        const double Boosters = 0.12, EachLoss = 0.04;

        double odds = DifficultyOf(game) switch
        {
            _ when game.IsBonusLevel() => 1,
            Difficulty.SUPER_DIFFICULT => 0.40,
            Difficulty.DIFFICULT => 0.55,
            _ => game.m_LevelID <= LastEasyLevel ? 0.93 : 0.82,
        };
        return odds + m_Habits.Skill + (game.m_GameStats.m_PreBoostersUsed.Count > 0 ? Boosters : 0) + (Math.Max(0, -Player.m_Streak) * EachLoss);
    }

    /// <summary>Every second loss is a near miss, and two thirds of the players then want to go on.</summary>
    private bool IsWorthMoreMoves() => m_Random.Next(2) == 0 && m_Random.Next(3) > 0;

    private void Describe(Simulator game, bool isWon)
    {
        var stats = game.m_GameStats;
        stats.m_IsWin = isWon;
        stats.m_ActionsGold = Around(DifficultyOf(game) switch
        {
            _ when game.IsBonusLevel() => 89,
            Difficulty.SUPER_DIFFICULT => 44,
            Difficulty.DIFFICULT => 37,
            _ => 25,
        });
        stats.m_FusionsMade = [.. Enumerable.Repeat((Booster.BOOSTER_TYPE_GENERIC.BOMB, Booster.BOOSTER_TYPE_GENERIC.ROCKET), Around(Fusions))];
        stats.m_CreatedGoldenPieces[7] = Around(GoldenBoosters);
        foreach (var (piece, amount) in new[] { (7, Bombs), (8, Rockets / 2), (9, Rockets / 2), (10, MirrorBalls), (11, Drones) })
        {
            stats.m_CreatedPieces[piece] = Around(amount);
        }
        for (int gem = 2; gem <= 6; gem++) stats.m_CreatedPieces[gem] = stats.m_BrokenPieces[gem] = Around(GemsOfEachColour);
    }

    private Difficulty DifficultyOf(Simulator game) => Logic.GetLevel(game.m_LevelID)!.d;

    /// <summary>A whole number between none and twice the average.</summary>
    private int Around(double average) => (int)Math.Round(average * 2 * m_Random.NextDouble());
}
