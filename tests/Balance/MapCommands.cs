/*
 * Turns the arguments of a map command into a call of the map importer or exporter. Run picks the
 * command by its first word and by how many details follow the folder; any other number of details
 * ends in a ContentException. Import reports each level and turns the results into an exit code.
 */
namespace Starveil.Balance;

/// <summary>Commands for levels that exist as maps for the Tiled map editor.</summary>
internal static class MapCommands
{
    /// <returns>The program's exit code; null if the arguments contain none of these commands.</returns>
    public static int? Run(string[] args)
    {
        // A command without a folder doesn't match either, so it gives null and the caller goes on
        // with the arguments itself.
        if (args is not ["import" or "moves" or "piece" or "text", var folder, .. var details]) return null;
        var maps = $"{Path.TrimEndingDirectorySeparator(folder)}/";
        RulesLog.OnWarning = Console.WriteLine;
        switch (args[0], details)
        {
            case ("import", []):
                return Import(maps);
            case ("moves", [var factor, var levels]):
                TmxLevelExporter.ScaleMoves(maps, float.Parse(factor), First(levels), Last(levels));
                return 0;
            case ("piece", [var old, var other, var levels]):
                // Both ends belong to the range: 12-20 gives 20 - 12 + 1 = 9 levels.
                var all = Enumerable.Range(First(levels), Last(levels) - First(levels) + 1).ToList();
                TmxLevelExporter.ReplacePieceId(maps, First(levels), Last(levels), all, int.Parse(old), int.Parse(other));
                return 0;
            case ("text", [var old, var other, var levels]):
                TmxLevelExporter.ReplacePropertyText(maps, old, other, First(levels), Last(levels));
                return 0;
            default:
                throw new ContentException($"\"{string.Join(' ', args)}\" is not complete. content/levels/README.md has an example.");
        }
    }

    private static int First(string levels) => int.Parse(levels.Split('-')[0]);

    /// <summary>
    /// Without a dash there is only one part, so 7 means from 7 to 7.
    /// </summary>
    private static int Last(string levels) => int.Parse(levels.Split('-')[^1]);

    private static int Import(string maps)
    {
        var (taken, refused) = (0, 0);
        foreach (var (level, problem) in LevelImport.Run(maps, "content"))
        {
            Console.WriteLine(problem == null ? $"Level {level} is in the game." : $"Level {level} stays as it was:\n{problem}");
            if (problem == null) taken++;
            else refused++;
        }
        if (taken + refused == 0) throw new ContentException($"{maps}: there are no maps here, such as 101.tmx.");
        // One refused level is enough for exit code 1, even if others were taken.
        return refused > 0 ? 1 : 0;
    }
}
