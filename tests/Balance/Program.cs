using System.Globalization;
using Starveil.Balance;

// Run from the root of the repository: dotnet run -c Release --project tests/Balance -- [mend] [levels, such as 7 or 12-20]
// It prints how the levels play, and notes it in docs/levels.md. With "mend" it also corrects the moves and chooses the seeds.
//
// With "import ./Assets/Levels/" it takes over the levels that lie there as maps of the Tiled map editor.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
bool mends = args.Contains("mend");
try
{
    if (args is ["import", var maps]) return Import(maps);
    var ranges = args.Where(arg => arg != "mend").Select(arg => arg.Split('-').Select(int.Parse).ToArray()).ToList();
    var engine = new GameLogicManager(RulesContent.Read("content"));
    foreach (var level in engine.m_LoadedLevels.Values.Select(container => container.d))
    {
        if (ranges.Count == 0 || ranges.Exists(range => range[0] <= level.LvlIdx && level.LvlIdx <= range[^1]))
        {
            var report = new LevelReport(engine, level, mends);
            Console.WriteLine(report.Row);
            report.Save();
        }
    }
    return 0;
}
catch (ContentException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}

static int Import(string maps)
{
    RulesLog.OnWarning = Console.WriteLine;
    var (taken, refused) = (0, 0);
    foreach (var (level, problem) in LevelImport.Run(maps, "content"))
    {
        Console.WriteLine(problem == null ? $"Level {level} is in the game." : $"Level {level} stays as it was:\n{problem}");
        if (problem == null) taken++;
        else refused++;
    }
    if (taken + refused == 0) throw new ContentException($"{maps}: there are no maps here, such as 101.tmx.");
    return refused > 0 ? 1 : 0;
}
