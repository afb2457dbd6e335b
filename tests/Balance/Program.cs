using System.Globalization;
using Starveil.Balance;

// Run from the root of the repository: dotnet run -c Release --project tests/Balance -- [mend] [levels, such as 7 or 12-20]
// It prints how the levels play, and notes it in docs/levels.md. With "mend" it also corrects the moves and chooses the seeds.
//
// With "harvest" it prints how many boosters and gems an average level brings, which the steps of live events are set by.
//
// With "import ./Assets/Levels/" it takes over the levels that lie there as maps of the Tiled map editor; content/levels/README.md has more for maps.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
bool mends = args.Contains("mend");
try
{
    if (MapCommands.Run(args) is { } result) return result;
    var engine = new GameLogicManager(RulesContent.Read("content"));
    if (args is ["harvest"])
    {
        Console.WriteLine(Harvest.Measure(engine));
        return 0;
    }
    var ranges = args.Where(arg => arg != "mend").Select(arg => arg.Split('-').Select(int.Parse).ToArray()).ToList();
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
