/*
 * Writes Tiled maps for the import tests, either from a few rows of numbers or from a complete
 * level. The constructor first saves the palette, which lies at the fixed path that the exporter
 * knows; the maps themselves go to a temporary folder that Dispose deletes. Both public Write
 * methods end in the private one, which puts together properties, own tiles and layers. Writing a
 * level is the reverse of importing it, so names, separators and the direction of rows here must
 * agree with what the exporter reads.
 */
using System.Xml.Linq;

namespace Starveil.Rules.Tests;

/// <summary>Maps as the editor saves them, with the palette that they share.</summary>
internal sealed class Maps : IDisposable
{
    private static readonly IReadOnlyDictionary<byte, PieceDef> Elements =
        BoardContent.ReadElements(File.ReadAllText(Path.Combine(GameContent.Folder, "board", "elements.json")));

    public Maps()
    {
        // The path is the same for all instances, so each new one overwrites the palette, and
        // Dispose leaves it in place.
        Directory.CreateDirectory(Path.GetDirectoryName(TmxLevelExporter.TILESET)!);
        // Levels give some tiles a meaning of their own.
        var spare = Enumerable.Range(9001, 60).Select(key => Tile(key, new() { edId = 1, bVal = 1 }));
        var tiles = new LevelReader(Elements).GetMapping().sPM.Select(tile => Tile(tile.f, tile.s));
        // Besides the reader's own mapping, the palette gets the 60 keys from 9001 to 9060, as
        // element 1 with break value 1.
        new XElement("tileset", tiles, spare).Save(TmxLevelExporter.TILESET);
    }

    /// <summary>Ends with a slash, as the importer wants it.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("starveil-maps-").FullName + "/";

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    /// <summary>
    /// Works only because Folder ends with a slash.
    /// </summary>
    public string PathOf(int level) => $"{Folder}{level}.tmx";

    /// <param name="rows">The cells of a layer from the top down, by the number of the element, or of its tile.</param>
    public void Write(int level, string rows, params (string Name, string Value)[] properties) => Write(level, ["Gems"], [rows], properties, []);

    public void Write(Level level)
    {
        // A map lists its rows from the top, a level counts y from the bottom: with a height of
        // 11, the first row takes y = 10 and the last y = 0. Where a layer has no cell,
        // FirstOrDefault yields a default one, so 0 is written, which means unpainted.
        var layers = level.sBIDs.GroupBy(cell => cell.z).OrderBy(layer => layer.Key).Select(layer =>
            string.Join('\n', Enumerable.Range(1, level.h).Select(row =>
                string.Join(',', Enumerable.Range(0, level.w).Select(x => layer.FirstOrDefault(cell => cell.x == x && cell.y == level.h - row).v)))));
        // Names follow the order of the layers in use, not their numbers: if a level uses only 0
        // and 2, these become "Layer 1" and "Layer 2". Zip drops the names left over.
        var names = Enumerable.Range(1, 6).Select(number => $"Layer {number}");
        Write(level.LvlIdx, [.. names], [.. layers], [.. Describe(level)], level.sPM.Select(tile => Tile(tile.f, tile.s, isOwn: true)));
    }

    private void Write(int level, string[] names, string[] layers, (string Name, string Value)[] properties, IEnumerable<XElement> tiles) =>
        new XElement("map",
            new XElement("properties", properties.Select(Property)),
            new XElement("tileset", tiles),
            names.Zip(layers, Layer)).Save(PathOf(level));

    /// <summary>
    /// The size is taken from the text, its width from the first row. In the CSV each row but the
    /// last ends with a comma: "1,2" above "3,4" becomes "1,2," and "3,4".
    /// </summary>
    private static XElement Layer(string name, string rows) => new("layer",
        new XAttribute("name", name),
        new XAttribute("width", rows.Split('\n')[0].Split(',').Length),
        new XAttribute("height", rows.Split('\n').Length),
        new XElement("data", new XAttribute("encoding", "csv"), $"\n{rows.Replace("\n", ",\n", StringComparison.Ordinal)}\n"));

    /// <summary>
    /// Ids in a tileset start at 0, but cells count from 1, because 0 is an unpainted cell: key
    /// 1203 gets id 1202. XElement skips the null that stands for a missing override mark or
    /// property list.
    /// </summary>
    private static XElement Tile(int key, PieceMappingContainer.PieceMapping piece, bool isOwn = false) => new("tile",
        new XAttribute("id", key - 1),
        new XElement("properties",
            Property(("PieceID", $"{piece.edId}")),
            Property(("BrakableValue", $"{piece.bVal}")),
            isOwn ? Property(("ValueOverriden", "true")) : null,
            piece.extrPropList?.Select(property => Property((property.f, property.s)))));

    private static XElement Property((string Name, string Value) property) =>
        new("property", new XAttribute("name", property.Name), new XAttribute("value", property.Value));

    private static IEnumerable<(string, string)> Describe(Level level)
    {
        yield return ("1.1 Moves", $"{level.m}");
        yield return ("1.2 Boosters Pre Game", string.Join(',', level.BlPreB.Select(kind => (int)kind)));
        yield return ("1.3 Power Ups", string.Join(',', level.BlPUps.Select(kind => (int)kind)));
        yield return ("2.0 Goals", $"{level.g.Length}");
        // Goals are numbered from 1 in the property names, so index 0 gives "2.1 G1:Amount". Their
        // count has to come before them.
        foreach (var (i, goal) in level.g.Index())
        {
            yield return ($"2.{i + 1} G{i + 1}:Amount", $"{goal.amount}");
            yield return ($"2.{i + 1} G{i + 1}:PieceID", $"{goal.ID}");
        }
        yield return ("3.0 StandardVsBlocker Rate", $"{level.SvsBRate}");
        yield return ("3.1 Standard Allowed", string.Join(',', level.StdDrops.Select(drop => drop.ID)));
        yield return ("3.1 Standard Drop Rates", string.Join(',', level.StdDrops.Select(drop => drop.rt)));
        yield return ("3.2 Blockers Allowed", string.Join(',', level.BlkDrops.Select(drop => drop.ID)));
        yield return ("3.2 Blockers Break Values", string.Join(',', level.BlkDrops.Select(drop => drop.bV)));
        yield return ("3.2 Blockers Drop Rates", string.Join(',', level.BlkDrops.Select(drop => drop.rt)));
        yield return ("3.3 BlockVsGoal Rate", $"{level.BvsGRate}");
        yield return ("3.3 Goals Drop Rates", string.Join(',', level.g.Select(goal => goal.rate)));
        // Semicolons separate the groups of columns, commas the values within a group. The four
        // lists belong together by position, so they must be written in the same order.
        yield return ("3.7.1 Pieces Columns", string.Join(';', level.CustDrops.Select(drops => string.Join(',', drops.col))));
        yield return ("3.7.2 Pieces IDs", string.Join(';', level.CustDrops.Select(drops => string.Join(',', drops.ids))));
        yield return ("3.7.3 Pieces Rates", string.Join(';', level.CustDrops.Select(drops => string.Join(',', drops.rt))));
        yield return ("3.7.4 Pieces Break Values", string.Join(';', level.CustDrops.Select(drops => string.Join(',', drops.bV))));
        yield return ("4.0 Difficulty", $"{(int)level.d}");
        yield return ("4.1 Bonus Level", level.isB ? "true" : "false");
    }
}
