/*
 * Plays a level many times with simulated players and describes the outcome as one row of a table.
 * The constructor does all the playing, through DescribeBonus for bonus levels and Describe for
 * the others. When mending, Describe first chooses the moves, then seeds that suit them, and only
 * then measures the first attempt. Until Save is called, this changes the level and its seeds only
 * in memory.
 */
namespace Starveil.Balance;

/// <summary>Measures a level, and corrects its moves and seeds if asked to.</summary>
internal sealed class LevelReport
{
    private const string Document = "docs/levels.md";
    /// <summary>
    /// EasierSeeds reaches index 55 of the ranked seeds, so this cannot go below 56.
    /// </summary>
    private const int Seeds = 60;
    private const int GamesPerSeed = 30;
    private const int AutomaticGamesPerSeed = 6;
    private const int FirstAttempts = 150;

    /// <summary>The minimum number of moves. With fewer, winning is a matter of luck.</summary>
    private const int FewestMoves = 8;

    /// <summary>If a typical winner has more moves left than this, the level is too easy. Only the first lessons may be.</summary>
    private const int MostMovesLeft = 5;
    private const int LastKindLesson = 4;

    /// <summary>Seeds of about average ease, one of which becomes the first attempt's.</summary>
    private static readonly Range FairSeeds = 20..40;

    /// <summary>Each later attempt gets an easier seed than the one before.</summary>
    private static readonly int[] EasierSeeds = [40, 45, 50, 55];

    private static readonly Func<Simulator, Random, GameAI>
        Average = (game, random) => new AveragePlayer(game, random),
        Newcomer = (game, random) => new Newcomer(game, random),
        Automatic = (game, random) => new(game, new() { m_Preference = GameAI.AISpecs.PREFERENCE.BOOSTER }, random);

    private readonly Level m_Level;
    private readonly List<int> m_Seeds;
    private readonly bool m_Mends;

    public LevelReport(GameLogicManager engine, Level level, bool mends)
    {
        (m_Level, m_Mends) = (level, mends);
        // If the engine has seeds for this level, this is the engine's own list, so ChooseSeeds
        // changes them there as well.
        m_Seeds = engine.m_LevelSeeds.GetValueOrDefault(level.LvlIdx) ?? [];
        Row = level.isB ? DescribeBonus(engine) : Describe(engine);
    }

    /// <summary>The level's row in the table.</summary>
    public string Row { get; }

    /// <summary>Writes the row into the table, and corrects the file of the level.</summary>
    public void Save()
    {
        // Includes the second bar, as in "| 12 |", so that level 1 does not find the row of level
        // 12.
        string start = Row[..(Row.IndexOf('|', 1) + 1)];
        var lines = File.ReadAllLines(Document).ToList();
        int index = lines.FindIndex(line => line.StartsWith(start, StringComparison.Ordinal));
        if (index < 0) lines.Add(Row);
        else lines[index] = Row;
        File.WriteAllLines(Document, lines);
        if (m_Mends && !m_Level.isB) MendFile();
    }

    private string DescribeBonus(GameLogicManager engine)
    {
        var games = Games.Play(engine, m_Level, [.. Enumerable.Range(1, Seeds)], AutomaticGamesPerSeed, Average);
        // The seven empty cells put the coins into the last of the eleven columns that Describe
        // fills.
        return $"| {m_Level.LvlIdx} | bonus | {m_Level.m} | | | | | | | | {games.Coins:F0} coins |";
    }

    private string Describe(GameLogicManager engine)
    {
        var target = Target.Of(m_Level);
        // A lesson always meets the same board.
        bool isLesson = m_Seeds.Count > 1 && m_Seeds.Distinct().Count() == 1;
        // Seeds such as 7, 7, 7 mark a lesson; a single 7 does not, and is measured on the seeds 1
        // to 60 like other levels.
        var seeds = isLesson ? m_Seeds : [.. Enumerable.Range(1, Seeds)];
        var average = Games.Play(engine, m_Level, seeds, GamesPerSeed, Average);
        var automatic = Games.Play(engine, m_Level, seeds, AutomaticGamesPerSeed, Automatic);
        if (m_Mends)
        {
            var newcomer = Games.Play(engine, m_Level, seeds, AutomaticGamesPerSeed, Newcomer);
            // Games.Play gives each game extra moves and records when it was won, so other numbers
            // of moves can be tried without playing again. This tries 8 to 69 and takes the
            // smallest sum of the three distances; on a tie, the fewest moves.
            m_Level.m = Enumerable.Range(FewestMoves, Games.MOST_MOVES - FewestMoves).MinBy(moves => target.DistanceOf(average.Wins(moves))
                + target.DistanceOfNewcomer(newcomer.Wins(moves)) + target.DistanceOfAutomatic(automatic.Wins(moves)));
            if (!isLesson) ChooseSeeds(engine, average.RankSeeds(), target);
        }

        // Read after mending, which may have replaced the seeds. If there are none, the first
        // attempt uses seed 1.
        int firstSeed = m_Seeds.FirstOrDefault(1);
        var first = Games.Play(engine, m_Level, [firstSeed], FirstAttempts, Average);
        var (left, boosters) = first.DescribeWins(m_Level.m);
        double wins = first.Wins(m_Level.m), automaticWins = automatic.Wins(m_Level.m);
        double newcomerWins = Games.Play(engine, m_Level, [firstSeed], FirstAttempts, Newcomer).Wins(m_Level.m);
        // The automatic player is judged over all seeds, the other two on the first seed. For
        // "luck", if half of the games are won within 15 moves, nine tenths must be won within 30.
        // A game that is not won counts as int.MaxValue moves.
        List<string> doubts =
        [
            .. Doubt(target.DistanceOf(wins) > 6, "wins"),
            .. Doubt(target.DistanceOfNewcomer(newcomerWins) > 6, "newcomer"),
            .. Doubt(target.DistanceOfAutomatic(automaticWins) > 1, "automatic player"),
            .. Doubt(left > MostMovesLeft && m_Level.LvlIdx > LastKindLesson, "left"),
            .. Doubt(m_Level.m is < FewestMoves or > 30, "moves"),
            .. Doubt(average.MovesOf(.9) > 2 * average.MovesOf(.5), "luck"),
            .. Doubt(average.Shuffles > 1 / 3.0, "shuffles"),
        ];
        var difficulty = $"{m_Level.d}".Replace('_', ' ').ToLowerInvariant();
        return $"| {m_Level.LvlIdx} | {difficulty} | {m_Level.m} | {target.Wins} | {average.Wins(m_Level.m):F0} | {wins:F0} "
            + $"| {newcomerWins:F0} | {automaticWins:F0} | {left} | {boosters:F0} | {string.Join(", ", doubts)} |";

        static string[] Doubt(bool isDoubtful, string about) => isDoubtful ? [about] : [];
    }

    private void ChooseSeeds(GameLogicManager engine, List<int> ranked, Target target)
    {
        m_Seeds.Clear();
        // Plays the ranks 20 to 39 again, 150 times with each of two players, as the ranking rests
        // on only 30 games a seed. WinsOf reads the level's moves, so they must be set before
        // this.
        m_Seeds.Add(ranked[FairSeeds].MinBy(seed => target.DistanceOf(WinsOf(seed, Average)) + target.DistanceOfNewcomer(WinsOf(seed, Newcomer))));
        // The hardest seed has rank 0, so higher ranks are easier. Rank 40 is just past FairSeeds,
        // so no seed is taken twice.
        m_Seeds.AddRange(EasierSeeds.Select(rank => ranked[rank]));

        double WinsOf(int seed, Func<Simulator, Random, GameAI> invite) => Games.Play(engine, m_Level, [seed], FirstAttempts, invite).Wins(m_Level.m);
    }

    private void MendFile()
    {
        string path = Directory.GetFiles("content/levels", $"{m_Level.LvlIdx:D3}.txt", SearchOption.AllDirectories).Single();
        var lines = File.ReadAllLines(path).ToList();
        // If no line starts with "moves ", the index is -1 and the next statement throws before
        // the level's file is written.
        int moves = lines.FindIndex(line => line.StartsWith("moves ", StringComparison.Ordinal));
        lines[moves] = $"moves {m_Level.m}";
        // A lesson has only one distinct seed, so its line of seeds stays as it is.
        if (m_Seeds.Distinct().Count() > 1)
        {
            lines.RemoveAll(line => line.StartsWith("seeds ", StringComparison.Ordinal));
            lines.Insert(moves + 1, $"seeds {string.Join(' ', m_Seeds)}");
        }
        File.WriteAllLines(path, lines);
    }
}
