using System.Diagnostics;
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Starveil.Rules;

/// <summary>
/// Reads levels that were drawn with the Tiled map editor, from a folder of maps, each named by the number of its level, and the palette that they
/// share. Can also change many maps at once. <see cref="LevelImport"/> imports the levels into the content.
/// </summary>
public static class TmxLevelExporter
{
    /// <summary>The palette of all maps.</summary>
    public const string TILESET = "./Assets/Levels/ASSETS/TileMap.tsx";

    private const float FewestMoves = 20;

    private static readonly string[] AllowedPieces = ["3.1 Standard Allowed", "3.2 Blockers Allowed"];

    /// <summary>Returns all levels in the order of their numbers, with null where a map is missing, and the mapping of their cell ids.</summary>
    /// <param name="folder">The start of the maps' paths, up to the number, so it must end with a slash.</param>
    public static (Level?[] Levels, PieceMappingContainer Mapping) ExportLevels(string folder)
    {
        var maps = ReadMaps(folder, out var mapping);
        maps.ForEach(map => map?.Problems.ForEach(RulesLog.Warning));
        return ([.. maps.Select(map => map?.Level)], mapping);
    }

    /// <summary>Replaces a piece with another one, both on the boards and among the drops. Both pieces need a tile in the palette.</summary>
    public static void ReplacePieceId(string folder, int firstLevel, int lastLevel, IReadOnlyCollection<int> levels, int oldPieceId, int newPieceId)
    {
        if (FindLastLevelNumber(folder) < 0) return;
        var tiles = ReadMapping(LoadTileset()).PM;
        var newTile = tiles.FirstOrDefault(tile => tile.Value.edId == newPieceId);
        if (newTile.Value == null) throw new ContentException($"{TILESET}: there is no tile for piece {newPieceId}, so the maps stay as they are.");
        Change(folder, firstLevel, lastLevel, levels.Contains, map =>
        {
            foreach (var property in PropertiesOf(map).Where(property => AllowedPieces.Contains(property.Attribute("name")?.Value)))
                Replace(property.Attribute("value")!, entry => entry == $"{oldPieceId}" ? $"{newPieceId}" : entry);
            foreach (var data in map.Descendants("layer").Select(layer => layer.Element("data")!))
                data.Value = Replace(data.Value, cell => IsOld(int.Parse(cell, CultureInfo.InvariantCulture)) ? $"{newTile.Key}" : cell);
        });

        bool IsOld(int cell) => tiles.GetValueOrDefault(cell)?.edId == oldPieceId;
    }

    /// <summary>Replaces a name or value in the properties of the maps, if it is the whole text.</summary>
    public static void ReplacePropertyText(string folder, string oldText, string newText, int firstLevel, int lastLevel)
    {
        RulesLog.Warning("LEVEL EXPORT STARTED");
        Change(folder, firstLevel, lastLevel, _ => true, map =>
        {
            foreach (var attribute in PropertiesOf(map).Attributes().Where(attribute => attribute.Value == oldText)) attribute.Value = newText;
        });
    }

    /// <summary>Gives levels more or fewer moves, but never fewer than 20.</summary>
    public static void ScaleMoves(string folder, float factor, int firstLevel, int lastLevel) =>
        Change(folder, firstLevel, lastLevel, _ => true, map =>
        {
            foreach (var property in PropertiesOf(map).Where(property => property.Attribute("name")?.Value == "1.1 Moves"))
            {
                var moves = property.Attribute("value")!;
                moves.Value = $"{(int)Math.Max(int.Parse(moves.Value, CultureInfo.InvariantCulture) * factor, FewestMoves)}";
            }
        });

    /// <summary>The maps in the order of their levels' numbers; null where there is none.</summary>
    internal static List<TmxMap?> ReadMaps(string folder, out PieceMappingContainer mapping)
    {
        mapping = new();
        if (!Directory.Exists(folder)) return [];
        var watch = Stopwatch.StartNew();
        RulesLog.Warning("LEVEL EXPORT STARTED");
        var count = FindLastLevelNumber(folder);
        if (count < 0) return [];

        var tiles = mapping = ReadMapping(LoadTileset());
        List<TmxMap?> maps =
            [.. Enumerable.Range(1, count).Select(number => Load(folder, number) is { } map ? new TmxMap(number, map, tiles) : null)];
        var time = watch.Elapsed;
        RulesLog.Warning($"EXPORT COMPLETE -> EXPORTED {count} LEVELS IN "
            + $"{time.Hours:00}h:{time.Minutes:00}m:{time.Seconds:00}s.{time.Milliseconds / 10:00}ms");
        return maps;
    }

    /// <summary>Returns the piece that a tile represents, and the number that stands for the tile in the cells of a map.</summary>
    internal static (int Key, PieceMappingContainer.PieceMapping Mapping) ReadTile(XElement tile)
    {
        var properties = tile.Elements("properties").Elements("property")
            .Select(property => (Name: $"{property.Attribute("name")?.Value}", Value: $"{property.Attribute("value")?.Value}")).ToList();
        List<Level.Pair<string, string>> others =
        [
            .. from property in properties
               where property.Name is not (TmxMap.PIECE or TmxMap.BREAK_VALUE or TmxMap.IS_OVERRIDDEN)
               select new Level.Pair<string, string>(property.Name, property.Value),
        ];
        var piece = new PieceMappingContainer.PieceMapping
        {
            edId = Number(TmxMap.PIECE),
            bVal = Number(TmxMap.BREAK_VALUE),
            extrPropList = others.Count > 0 ? others : null,
        };
        return ((int)tile.Attribute("id")! + 1, piece);

        int Number(string name) => properties.Find(property => property.Name == name).Value is { } value
            ? int.Parse(value, CultureInfo.InvariantCulture)
            : -1;
    }

    /// <summary>Returns the highest level number among the maps; -1 if there are none. Copies such as "12.old.tmx" are ignored.</summary>
    private static int FindLastLevelNumber(string folder)
    {
        if (!Directory.Exists(folder)) return -1;
        var names = Directory.GetFiles(folder, "*.tmx").Select(Path.GetFileNameWithoutExtension).Where(name => name != "0" && !name!.Contains('.'));
        return names.Select(NumberOf).DefaultIfEmpty(-1).Max();

        static int NumberOf(string? name) =>
            int.TryParse(name, out var number) ? number : throw new ContentException($"{name}.tmx: a map is named by the number of its level.");
    }

    private static XDocument? Load(string folder, int level) => File.Exists($"{folder}{level}.tmx") ? Load($"{folder}{level}.tmx") : null;

    private static XDocument LoadTileset() =>
        File.Exists(TILESET)
            ? Load(TILESET)
            : throw new ContentException($"{TILESET}: the palette is missing. content/levels/README.md says how to make it.");

    private static XDocument Load(string path)
    {
        try
        {
            return XDocument.Load(path);
        }
        catch (XmlException problem)
        {
            throw new ContentException($"{path}: {problem.Message} Save it again with the map editor.");
        }
    }

    private static PieceMappingContainer ReadMapping(XDocument tileset)
    {
        var mapping = new PieceMappingContainer();
        foreach (var (key, piece) in tileset.Descendants("tile").Select(ReadTile)) mapping.PM.Add(key, piece);
        mapping.Serialize();
        return mapping;
    }

    /// <summary>Changes maps one by one. If a map fails, a warning is logged and the map stays as it was.</summary>
    private static void Change(string folder, int firstLevel, int lastLevel, Func<int, bool> isWanted, Action<XDocument> change)
    {
        for (var level = firstLevel; level <= Math.Min(lastLevel, FindLastLevelNumber(folder)); level++)
        {
            if (!isWanted(level) || Load(folder, level) is not { } map) continue;
            try
            {
                var before = map.ToString();
                change(map);
                if (map.ToString() != before) map.Save($"{folder}{level}.tmx");
            }
            catch (Exception problem) when (problem is FormatException or OverflowException)
            {
                TmxMap.Describe(level, problem).ForEach(RulesLog.Warning);
            }
        }
    }

    private static IEnumerable<XElement> PropertiesOf(XDocument map) => map.Root!.Elements("properties").Elements("property");

    private static void Replace(XAttribute list, Func<string, string> replace) => list.Value = Replace(list.Value, replace);

    private static string Replace(string list, Func<string, string> replace) =>
        string.Join(',', list.Split(',').Select(entry =>
            entry.Trim() is { Length: > 0 } value ? entry.Replace(value, replace(value), StringComparison.Ordinal) : entry));
}
