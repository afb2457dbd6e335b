/*
 * Simulates games of the levels from FirstLevel on, except bonus levels, and turns their
 * statistics into one sentence of averages per game. Measure plays the games in parallel through
 * Play and keeps their statistics in a list, which its local functions Count and Mean then read.
 */
namespace Starveil.Balance;

/// <summary>What the average player makes and clears in a level, won or lost. The steps of live events are set by it.</summary>
internal static class Harvest
{
    private const int FirstLevel = 6, GamesPerLevel = 60;

    // By the numbers in board/elements.json.
    private static readonly (string Name, int[] Numbers)[]
        Boosters = [("drones", [11]), ("rockets", [8, 9]), ("bombs", [7]), ("mirror balls", [10])],
        Gems = [("topazes", [2]), ("sapphires", [3]), ("emeralds", [4]), ("diamonds", [5]), ("rubies", [6])];

    public static string Measure(GameLogicManager engine)
    {
        var levels = engine.m_LoadedLevels.Values.Select(container => container.d).Where(level => level.LvlIdx >= FirstLevel && !level.isB);
        // Each level is played with the seeds 1 to 60, so all weigh the same. ToList is needed
        // because the list is read for each average; without it, the games would be played again
        // each time.
        var games = levels.SelectMany(level => Enumerable.Range(1, GamesPerLevel).Select(seed => (Level: level, Seed: seed))).AsParallel()
            .Select(game => Play(engine.BuildLevel(game.Level, game.Seed), new Random(game.Seed))).ToList();
        return $"An average level makes {Count(Boosters, game => game.m_CreatedPieces)}, {Mean(game => game.m_CreatedGoldenPieces.Values.Sum())} golden "
            + $"boosters and {Mean(game => game.m_FusionsMade.Count)} fusions, and clears {Count(Gems, game => game.m_BrokenPieces)}.";

        string Count((string Name, int[] Numbers)[] kinds, Func<Simulator.GameplayStats, Dictionary<int, int>> counts) => string.Join(", ",
            kinds.Select(kind => $"{Mean(game => kind.Numbers.Sum(number => counts(game).GetValueOrDefault(number)))} {kind.Name}"));

        string Mean(Func<Simulator.GameplayStats, int> count) => $"{games.Average(count):F1}";
    }

    /// <summary>
    /// Adds no moves, unlike Games.Play, so lost games count too.
    /// </summary>
    private static Simulator.GameplayStats Play(Simulator game, Random random)
    {
        var player = new AveragePlayer(game, random);
        FreeTools.Use(player);
        player.PlayMoves();
        return game.m_GameStats;
    }
}
