namespace Starveil.Balance;

/// <summary>Many games of one level by one player, each played until it was won, whatever the level's own moves.</summary>
internal sealed class Games
{
    /// <summary>The maximum number of moves in any level.</summary>
    public const int MOST_MOVES = 70;

    private const int Cores = 6;
    private const int FirstBooster = 7, LastBooster = 11;

    private readonly record struct Game(int Seed, int Moves, int Boosters, int Shuffles, int Coins);

    private readonly Game[] m_Games;

    private Games(Game[] games) => m_Games = games;

    public double Shuffles => m_Games.Average(game => game.Shuffles);
    public double Coins => m_Games.Average(game => game.Coins);

    public static Games Play(GameLogicManager engine, Level level, IReadOnlyList<int> seeds, int perSeed, Func<Simulator, Random, GameAI> invite)
    {
        var games = new Game[seeds.Count * perSeed];
        Parallel.For(0, games.Length, new ParallelOptions { MaxDegreeOfParallelism = Cores }, i =>
            games[i] = Play(engine.BuildLevel(level, seeds[i / perSeed]), new Random(i), invite));
        return new(games);
    }

    /// <summary>Returns the percentage of games that were won within this many moves.</summary>
    public double Wins(int moves) => 100.0 * m_Games.Count(game => game.Moves <= moves) / m_Games.Length;

    /// <summary>The moves that a typical winner has left, and the boosters that winners have made.</summary>
    public (int Left, double Boosters) DescribeWins(int moves)
    {
        var won = m_Games.Where(game => game.Moves <= moves).DefaultIfEmpty().OrderBy(game => game.Moves).ToList();
        return (moves - won[won.Count / 2].Moves, won.Average(game => game.Boosters));
    }

    /// <summary>Returns how many moves are enough to win this share of the games.</summary>
    public int MovesOf(double part) => m_Games.Select(game => game.Moves).Order().ElementAt((int)(part * (m_Games.Length - 1)));

    /// <summary>The seeds, the hardest first.</summary>
    public List<int> RankSeeds() =>
        [.. m_Games.GroupBy(game => game.Seed).OrderByDescending(games => games.Average(game => game.Moves)).Select(games => games.Key)];

    private static Game Play(Simulator game, Random random, Func<Simulator, Random, GameAI> invite)
    {
        if (!game.IsBonusLevel()) game.AddMovesAllowed(MOST_MOVES);
        var player = invite(game, random);
        FreeTools.Use(player);
        player.PlayMoves();
        int boosters = game.m_GameStats.m_CreatedPieces.Where(made => made.Key is >= FirstBooster and <= LastBooster).Sum(made => made.Value);
        var moves = game.GoalsCompleted() ? game.GetMovesMade() : int.MaxValue;
        return new(game.GetGameSeed(), moves, boosters, game.m_Board.m_AtuoShuffleCount, game.GetCoinsBroken());
    }
}
