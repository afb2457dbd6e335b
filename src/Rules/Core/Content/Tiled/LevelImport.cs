namespace Starveil.Rules;

/// <summary>Imports levels that were drawn with the Tiled map editor into the content. A map with mistakes is skipped.</summary>
public static class LevelImport
{
    private const int LevelsOfPack = 20;

    /// <summary>Imports all maps. Returns the number of each level with what is wrong with it, or null if it was imported.</summary>
    /// <param name="maps">The folder of the maps.</param>
    public static IEnumerable<(int Level, string? Problem)> Run(string maps, string contentFolder)
    {
        var elements = BoardContent.ReadElements(File.ReadAllText(Path.Combine(contentFolder, "board", "elements.json")));
        foreach (var map in TmxLevelExporter.ReadMaps($"{Path.TrimEndingDirectorySeparator(maps)}/", out var tiles).OfType<TmxMap>())
        {
            var problem = map.Problems.Count > 0 ? string.Join('\n', map.Problems) : null;
            try
            {
                if (problem == null) Take(map, tiles, elements, contentFolder);
            }
            catch (ContentException cause)
            {
                problem = cause.Message;
            }
            yield return (map.Level.LvlIdx, problem);
        }
    }

    /// <summary>Writes the level to a temporary folder first, and copies it into the content only if it can be loaded there.</summary>
    private static void Take(TmxMap map, PieceMappingContainer tiles, IReadOnlyDictionary<byte, PieceDef> elements, string contentFolder)
    {
        var number = map.Level.LvlIdx;
        var first = (number - 1) / LevelsOfPack * LevelsOfPack + 1;
        var pack = Path.Combine(contentFolder, "levels", $"{first:000}-{first + LevelsOfPack - 1:000}");
        var path = Path.Combine(pack, $"{number:000}.txt");
        var writer = new LevelWriter(elements, tiles, map);
        var text = writer.Write(File.Exists(path) ? File.ReadAllLines(path) : []);

        var trial = Directory.CreateTempSubdirectory("starveil-level-").FullName;
        try
        {
            var draft = Path.Combine(trial, Path.GetFileName(path));
            File.WriteAllText(draft, text);
            RulesContent.ReadLevelPack(contentFolder, trial);
            Directory.CreateDirectory(pack);
            File.Copy(draft, path, overwrite: true);
        }
        catch (ContentException problem)
        {
            throw new ContentException(writer.DescribeInMap(problem.Message));
        }
        finally
        {
            Directory.Delete(trial, recursive: true);
        }
    }
}
