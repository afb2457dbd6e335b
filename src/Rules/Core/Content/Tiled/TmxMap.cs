/*
 * Builds a level from the XML of one map. The constructor does the work: it applies the properties
 * in the order of the file, then reads the layers, then the tiles, which are checked against the
 * cells read before them. Several properties fill in goals or drops by position, so the property
 * that creates those entries has to come earlier in the map. Bad values are gathered in Problems,
 * but cells in a format that can't be read throw. LevelWriter later uses Layers to name the place
 * of a cell.
 */
using System.Globalization;
using System.Xml.Linq;
using PieceMapping = Starveil.Rules.PieceMappingContainer.PieceMapping;

namespace Starveil.Rules;

/// <summary>One level as it was drawn with the Tiled map editor.</summary>
internal sealed class TmxMap
{
    /// <summary>
    /// These must match the names in the maps letter by letter. TmxLevelExporter.ReadTile also uses
    /// them to keep these properties out of the extra ones.
    /// </summary>
    public const string PIECE = "PieceID", BREAK_VALUE = "BrakableValue", IS_OVERRIDDEN = "ValueOverriden";

    private const int Curtain = 31;

    public TmxMap(int number, XDocument map, PieceMappingContainer tiles)
    {
        Level = new() { LvlIdx = number };
        // Declared outside the try, so that the catch can say which property failed.
        var (name, value) = ("", "");
        try
        {
            foreach (var property in map.Root!.Elements("properties").Elements("property"))
            {
                (name, value) = ($"{property.Attribute("name")?.Value}", $"{property.Attribute("value")?.Value}");
                Read(name, value);
            }
        }
        catch (Exception problem) when (problem is FormatException or OverflowException or IndexOutOfRangeException or ArgumentOutOfRangeException)
        {
            // A bad property ends the reading of those after it, but layers and tiles are still
            // read. Two problems are added: the short message and the full exception.
            Problems.AddRange(Describe(number, new FormatException($"{File}: \"{name}\" cannot be \"{value}\". {problem.Message}", problem)));
        }
        foreach (var layer in map.Descendants("layer")) ReadLayer(layer);
        foreach (var tile in map.Descendants("tile")) ReadTile(tile, tiles);
    }

    public Level Level { get; }

    /// <summary>The names of the layers, from the lowest one.</summary>
    public List<string> Layers { get; } = [];

    /// <summary>What is wrong with the map.</summary>
    public List<string> Problems { get; } = [];

    private string File => $"{Level.LvlIdx}.tmx";

    public static List<string> Describe(int level, Exception problem) => [$"problem in lvl {level} - {problem.Message}", $"{problem}"];

    private static int Whole(string value) => int.Parse(value, CultureInfo.InvariantCulture);

    /// <summary>
    /// Empty entries are dropped and later ones move up: "5,,7" gives 5 and 7 at positions 0 and 1.
    /// </summary>
    private static int[] List(string value) => [.. value.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Whole)];

    private static List<int[]> Columns(string value) => [.. value.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(List)];

    private void Read(string name, string value)
    {
        switch (name)
        {
            case "1.1 Moves": Level.m = Whole(value); break;
            case "1.2 Boosters Pre Game": Level.BlPreB = [.. Named(name, value).Select(kind => (Booster.BOOSTER_TYPE_GENERIC)kind)]; break;
            case "1.3 Power Ups": Level.BlPUps = [.. Named(name, value).Select(kind => (PowerUp.POWERUP_TYPE)kind)]; break;
            case "2.0 Goals" when value.Length == 0: Problems.Add($"2.0 Goals has no value on level {File}"); break;
            // Creates the goals without content. The fields 2.1 to 2.4 and the rates in 3.3 fill
            // them in by position.
            case "2.0 Goals": Level.g = [.. Enumerable.Range(0, Whole(value)).Select(_ => new Level.Goal())]; break;
            case "3.0 StandardVsBlocker Rate": Level.SvsBRate = Whole(value); break;
            case "3.1 Standard Allowed": Level.StdDrops = Drops(value); break;
            case "3.1 Standard Drop Rates":
                if (List(value).Length != Level.StdDrops.Length) Problems.Add(Compare("3.1 Standard Allowed", name));
                // A shorter list leaves the last rates as they were. A longer one throws at the
                // first index too many, which the constructor turns into a problem.
                Set(value, (i, rate) => Level.StdDrops[i].rt = rate);
                break;
            case "3.2 Blockers Allowed": Level.BlkDrops = Drops(value); break;
            case "3.2 Blockers Break Values": Set(value, (i, value) => Level.BlkDrops[i].bV = value); break;
            case "3.2 Blockers Drop Rates": Set(value, (i, rate) => Level.BlkDrops[i].rt = rate); break;
            case "3.3 BlockVsGoal Rate": Level.BvsGRate = Whole(value); break;
            case "3.3 Goals Drop Rates": Set(value, (i, rate) => Level.g[i].rate = rate); break;
            case "3.5 Refill Layers": Level.RefL = [.. List(value)]; break;
            case "3.6 Max Goals In Screen":
                // The limit is stored under the goal's piece, so the PieceID of the goal has to be
                // read before this.
                Set(value, (i, most) => Level.sMGIS.Add(new(Level.g[i].ID, most)));
                // Goals without a limit are fine, but it may have been forgotten.
                if (Level.BvsGRate < 100 && Level.sMGIS.Count != Level.g.Length) RulesLog.Warning(Compare("3.3 Goals Drop Rates", name));
                break;
            case "3.7.1 Pieces Columns":
                Level.CustDrops.AddRange(Columns(value).Select(columns => new Level.CustomColumnDrops { col = [.. columns] }));
                break;
            case "3.7.2 Pieces IDs": SetColumns(value, drops => drops.ids); break;
            case "3.7.3 Pieces Rates": SetColumns(value, drops => drops.rt); break;
            case "3.7.4 Pieces Break Values": SetColumns(value, drops => drops.bV); break;
            // Has to come before the cases that parse the value, which would throw on an empty
            // text.
            case "4.0 Difficulty" when value.Length == 0: break;
            case "4.0 Difficulty" when Whole(value) == 0:
                Problems.Add($"On level {File}, the field '4.0 Difficulty' has a value of 0 when it should be empty if we want none");
                break;
            case "4.0 Difficulty": Level.d = (Level.DIFFICULTY)Whole(value); break;
            case "4.1 Bonus Level": Level.isB = bool.Parse(value); break;
            // "2.1" is goal 0 and "2.4" is goal 3. A name with "2.5" doesn't match and is only
            // logged.
            case ['2', '.', >= '1' and <= '4' and var goal, ..]: ReadGoal(goal - '1', name, value); break;
            default: RulesLog.Warning($"No value for {name}"); break;
        }
    }

    private void ReadGoal(int index, string name, string value)
    {
        // Maps can have fields for more goals than the level uses.
        if (index > 0 && index >= Level.g.Length) return;
        if (name.EndsWith("PieceID", StringComparison.Ordinal)) Level.g[index].ID = Whole(value);
        else Level.g[index].amount = Whole(value);
    }

    private int[] Named(string name, string value)
    {
        var kinds = List(value);
        if (kinds.Contains(0)) Problems.Add($"{File}: \"{name}\" names 0, which is nothing. Take it out of the list.");
        return kinds;
    }

    private static Level.DropableRate[] Drops(string value) => [.. List(value).Select(id => new Level.DropableRate { ID = id })];

    private static void Set(string value, Action<int, int> set)
    {
        foreach (var (i, entry) in List(value).Index()) set(i, entry);
    }

    private void SetColumns(string value, Func<Level.CustomColumnDrops, List<int>> field)
    {
        // Group i belongs to entry i of 3.7.1. A group without an entry throws, which becomes a
        // problem of the map.
        foreach (var (i, entries) in Columns(value).Index()) field(Level.CustDrops[i]).AddRange(entries);
    }

    private string Compare(string field, string other) => $"On level {File}, the field '{field}' has a different length than '{other}'";

    /// <summary>Rows go from the top down in a map, and from the bottom up in a level.</summary>
    private void ReadLayer(XElement layer)
    {
        Layers.Add($"{layer.Attribute("name")?.Value}");
        // The lowest layer sets the size of the level, and the cells of the layers above are split
        // into rows by the same width.
        if (Layers.Count == 1) (Level.w, Level.h) = ((int)layer.Attribute("width")!, (int)layer.Attribute("height")!);
        Level.l = Layers.Count;
        var data = layer.Element("data")!;
        // The loop below needs one list of numbers separated by commas, which neither other
        // encodings nor the chunks of an infinite map provide.
        if (data.Attribute("encoding")?.Value != "csv" || data.Element("chunk") != null)
        {
            throw new ContentException($"{File}, layer \"{Layers[^1]}\": the cells cannot be read. "
                + "In the properties of the map, choose CSV as tile layer format, and no infinite map.");
        }
        foreach (var (i, cell) in data.Value.Split(',').Index())
        {
            // With 9 columns and 9 rows, i = 23 is row 2 and x = 5, stored with y = 9 - 1 - 2 = 6.
            // A problem names the row itself, counted from the top.
            var (row, x) = Math.DivRem(i, Level.w);
            // The editor marks turned and mirrored tiles in the highest bits.
            if (uint.TryParse(cell, CultureInfo.InvariantCulture, out var number) && number <= int.MaxValue)
                Level.sBIDs.Add(new(x, Level.h - 1 - row, Layers.Count - 1, (int)number));
            else
                Problems.Add($"{File}, layer \"{Layers[^1]}\", cell ({x}, {row}): the tile is rotated, mirrored or unknown. Draw it again.");
        }
    }

    /// <summary>Reads a tile that this map may redefine.</summary>
    private void ReadTile(XElement tile, PieceMappingContainer tiles)
    {
        // The key is the tile's id plus 1, which is the number that cells hold for it.
        var (key, piece) = TmxLevelExporter.ReadTile(tile);
        var isOverridden = tile.Descendants("property")
            .Any(property => property.Attribute("name")?.Value == IS_OVERRIDDEN && (bool)property.Attribute("value")!);
        if (!tiles.PM.ContainsKey(key)) Problems.Add($"Piece ID {key - 1} not found in the base map in level {Level.LvlIdx}");
        // A curtain without the mark matters only if a cell uses it, so the layers have to be read
        // before the tiles.
        if (piece.edId == Curtain && !isOverridden && Level.sBIDs.Exists(cell => cell.v == key))
            Problems.Add($"Piece ID {Curtain} (Curtain) is not overriden in level {Level.LvlIdx} and should");
        // Only marked tiles are kept. LevelWriter prefers them to those of the palette.
        if (isOverridden) Level.sPM.Add(new(key, piece));
    }
}
