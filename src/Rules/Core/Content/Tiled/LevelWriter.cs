/*
 * Turns a level read from a map into the text of a level file, and turns complaints about that
 * text back into places in the map. Write appends the settings first, then draws the cells layer
 * by layer, which fills the legend and the pictures, and only then appends both. Draw also records
 * which map cell covers each cell of the board; DescribeInMap looks there, so it can translate
 * pieces only after Write has drawn them. Text, legend and record outlive the call, so an instance
 * serves one call of Write.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Names = Starveil.Rules.Global.BLOCK_PROPERTIES_NAMES;
using PieceMapping = Starveil.Rules.PieceMappingContainer.PieceMapping;

namespace Starveil.Rules;

/// <summary>
/// Writes the level of a map in the format that designers write by hand. Throws if the map uses something that the format can't express.
/// </summary>
internal sealed partial class LevelWriter
{
    private const int MostNames = 30;

    /// <summary>The symbols that a legend can use, the most readable ones first.</summary>
    private const string Symbols = "abcdefghijklmnpqrstuvwxyzACEFHIJKLMNOPQSTUVWXZ*$%&=?!~^/<>";

    private readonly IReadOnlyDictionary<byte, PieceDef> m_Elements;
    private readonly PieceMappingContainer m_Tiles;
    private readonly TmxMap m_Map;
    private readonly StringBuilder m_Text = new();

    /// <summary>The symbols of the legend, by the description of their pieces.</summary>
    private readonly OrderedDictionary<string, char> m_Legend = [];

    /// <summary>The pictures of the drawing. A piece goes into the first one that has room for it.</summary>
    private readonly List<char[,]> m_Pictures = [];

    /// <summary>The cells that are painted with plain floor.</summary>
    private readonly HashSet<(int X, int Y)> m_Floor = [];

    /// <summary>Where the map has the piece that covers a cell of the board, by the layer of the board.</summary>
    private readonly Dictionary<(int X, int Y, int Layer), Level.Element3D<int>> m_Drawn = [];

    public LevelWriter(IReadOnlyDictionary<byte, PieceDef> elements, PieceMappingContainer tiles, TmxMap map) =>
        (m_Elements, m_Tiles, m_Map) = (elements, tiles, map);

    private Level Level => m_Map.Level;

    /// <param name="existing">The lines of the file that is replaced. Its leading comments, seeds and fill number are kept.</param>
    public string Write(IReadOnlyCollection<string> existing)
    {
        if (Level.RefL is not ([] or [LevelDrawing.GEM_LAYER])) throw Error("\"3.5 Refill Layers\" can only be that of the gems. Leave it empty");
        foreach (var remark in existing.TakeWhile(line => line.StartsWith('#'))) m_Text.AppendLine(remark);
        if (m_Text.Length > 0) m_Text.AppendLine();
        string[] luck = ["seeds ", "fill "];
        // Unlike the remarks, these lines are picked up from anywhere in the old file.
        WriteSettings([.. existing.Where(line => Array.Exists(luck, word => line.StartsWith(word, StringComparison.Ordinal)))]);
        // Empty cells hold 0. Lower layers go first, so their pieces have the first choice of
        // pictures.
        foreach (var cell in Level.sBIDs.Where(cell => cell.v != 0).OrderBy(cell => cell.z)) Draw(cell);
        m_Text.AppendLine();
        foreach (var (piece, symbol) in m_Legend) m_Text.AppendLine($"{symbol} {piece}");
        if (m_Legend.Count > 0) m_Text.AppendLine();
        WriteBoard();
        return m_Text.ToString();
    }

    /// <summary>Converts a complaint about the written level: names the map instead, with its layers and cells.</summary>
    public string DescribeInMap(string problem) => Pieces().Replace(Definitions().Replace(problem, $"{Level.LvlIdx}.tmx: "), piece =>
    {
        // The complaint has only the number and cell of a piece, so the layer comes from its
        // definition. Without a record for that place, the words stay as they are.
        var (id, x, y) = (Number("id"), Number("x"), Number("y"));
        return m_Drawn.TryGetValue((x, y, m_Elements[(byte)id].GetLayer()), out var cell) ? $"({id}) in {Place(cell)}" : piece.Value;

        int Number(string name) => int.Parse(piece.Groups[name].Value, CultureInfo.InvariantCulture);
    });

    /// <summary>The start of a complaint: the written file and its line, or the level and a field of it.</summary>
    [GeneratedRegex(@"^(\d+\.txt(, line \d+)?|Level \d+, \w+): ", RegexOptions.Multiline)]
    private static partial Regex Definitions();

    /// <summary>The number and the cell of a piece, as <see cref="Piece.Describe"/> writes them.</summary>
    [GeneratedRegex(@"\((?<id>\d+)\) at \((?<x>\d+), (?<y>\d+)\)")]
    private static partial Regex Pieces();

    private void WriteSettings(List<string> luck)
    {
        if (Level.d != Level.DIFFICULTY.NORMAL) m_Text.AppendLine($"difficulty {Level.d}");
        if (Level.isB) m_Text.AppendLine("bonus");
        m_Text.AppendLine($"moves {Level.m}");
        luck.ForEach(line => m_Text.AppendLine(line));
        foreach (var goal in Level.g.Where(goal => goal.ID != 0))
        {
            var most = Level.sMGIS.Where(pair => pair.f == goal.ID).Select(pair => $" most={pair.s}").FirstOrDefault();
            m_Text.AppendLine($"goal {NameOf(goal.ID)} {goal.amount}{(goal.rate > 0 ? $" rate={goal.rate}" : "")}{most}");
        }
        m_Text.AppendLine($"drops {NamesOf("3.1 Standard Drop Rates", Level.StdDrops.Select(drop => (drop.ID, drop.rt, 0)))}");
        // The level file counts the other way: a rate of 60 becomes "wanted 39", and from 99 up
        // the line is left out.
        if (Level.BvsGRate < 99) m_Text.AppendLine($"wanted {99 - Level.BvsGRate}");
        // A rate of 70 becomes "blockers 30". From 100 up, the blockers' own rates aren't looked
        // at, so they can't cause an error.
        if (Level.SvsBRate < 100)
        {
            var blockers = NamesOf("3.2 Blockers Drop Rates", Level.BlkDrops.Select(drop => (drop.ID, drop.rt, drop.bV)));
            m_Text.AppendLine($"blockers {100 - Level.SvsBRate} {blockers}");
        }
        foreach (var drops in Level.CustDrops)
        {
            // The three lists are matched by position, so their lengths have to agree before they
            // are combined.
            if (drops.rt.Count != drops.ids.Count || drops.bV.Count != drops.ids.Count)
                throw Error("\"3.7\": each piece of a column needs a rate and a break value");
            var names = NamesOf("3.7.3 Pieces Rates", drops.ids.Select((id, i) => (id, drops.rt[i], drops.bV[i])));
            drops.col.ForEach(column => m_Text.AppendLine($"column {column} {names}"));
        }
        // Boosters and power-ups that players don't have yet are forbidden anyway.
        var byThen = LevelFile.ForbiddenAt(Level.LvlIdx);
        List<string> forbidden =
        [
            .. Level.BlPreB.Except(byThen.PreBoosters).Select(kind => $"{kind}"),
            .. Level.BlPUps.Except(byThen.PowerUps).Select(kind => $"{kind}"),
        ];
        if (forbidden.Count > 0) m_Text.AppendLine($"forbid {string.Join(' ', forbidden)}");
    }

    /// <summary>Lists the pieces that drop. The format has no weights, so pieces that drop more often are named several times.</summary>
    private string NamesOf(string field, IEnumerable<(int Id, int Weight, int Value)> drops)
    {
        var dropping = drops.Where(drop => drop.Weight > 0).ToList();
        if (dropping.Count == 0) throw Error($"\"{field}\" lets nothing drop in");
        var shared = dropping.Select(drop => drop.Weight).Aggregate(GreatestCommonDivisor);
        // Rates of 20 and 40 share 20 and give 1 + 2 = 3 names. Rates of 33 and 67 share only 1
        // and would need 100 names, which is refused.
        if (dropping.Sum(drop => drop.Weight / shared) > MostNames)
            throw Error($"\"{field}\" is too exact. Take rates such as 20 and 40, or 1, 2 and 3");
        return string.Join(' ', dropping.SelectMany(drop => Enumerable.Repeat(NameOf(drop.Id) + Written(drop.Id, drop.Value), drop.Weight / shared)));
    }

    private static int GreatestCommonDivisor(int a, int b) => b == 0 ? a : GreatestCommonDivisor(b, a % b);

    /// <summary>
    /// The range is checked too because the cast can wrap: 300 would become 44 and find another
    /// piece.
    /// </summary>
    private string NameOf(int id) => m_Elements.TryGetValue((byte)id, out var element) && id is >= 0 and <= byte.MaxValue
        ? Quote(element.m_Name)
        : throw Error($"there is no piece {id}");

    private static string Quote(string word) => word.Contains(' ') ? $"\"{word}\"" : word;

    /// <summary>Returns the break value as written in a level file; empty if it is the full one.</summary>
    private string Written(int id, int value) => value < 1 || value == m_Elements[(byte)id].m_MaxBreakValue ? "" : $" {value}";

    private void Draw(Level.Element3D<int> cell)
    {
        // A tile that the map redefines wins over the same tile of the shared palette.
        var piece = Level.sPM.Find(own => own.f == cell.v).s ?? m_Tiles.PM.GetValueOrDefault(cell.v)
            ?? throw Error(cell, $"tile {cell.v} is none of the palette. Draw it with one of {TmxLevelExporter.TILESET}");
        // A tile without a piece number was read as -1 and is refused here. The range is tested
        // before the cast, which could wrap to another piece.
        if (piece.edId is < 0 or > byte.MaxValue || !m_Elements.TryGetValue((byte)piece.edId, out var element))
            throw Error(cell, $"there is no piece {piece.edId}");
        // Plain floor takes no symbol and no room in a picture. It is only remembered, so that
        // WriteBoard can tell it from unpainted cells.
        if (element.m_PieceType == Piece.TYPE.TILE && element.m_TileType == Tile.TILE_TYPE.STANDARD)
        {
            m_Floor.Add((cell.x, cell.y));
            return;
        }
        // Only too many hits are refused. A value below 1, such as the -1 of a tile that has none,
        // passes, and Written leaves it out.
        if (piece.bVal > element.m_MaxBreakValue)
            throw Error(cell, $"{element.m_Name} breaks after {element.m_MaxBreakValue} hits at most, not {piece.bVal}");

        var (width, height) = SizeOf(cell, piece, element);
        var picture = m_Pictures.Find(HasRoom);
        if (picture == null) m_Pictures.Add(picture = new char[Level.w, Level.h]);
        // This can only fail for a new picture, which is empty, so the cause is the edge of the
        // board and not another piece.
        if (!HasRoom(picture)) throw Error(cell, $"{element.m_Name} is {width} cells wide and {height} high, and reaches beyond the board");
        foreach (var (x, y) in Cells())
        {
            // Pieces may overlap on different layers of the board but not on the same one, even if
            // another picture has room.
            if (m_Drawn.TryGetValue((x, y, element.GetLayer()), out var other))
                throw Error(cell, $"{element.m_Name} is in the same place as the piece in {Place(other)}. Delete one of them");
            m_Drawn.Add((x, y, element.GetLayer()), cell);
            picture[x, y] = '+';
        }
        // Comes after the loop, which has put a '+' into this cell as well.
        picture[cell.x, cell.y] = SymbolOf(cell, piece);

        // The drawn cell is the top left corner and y counts upwards, so a piece reaches right and
        // down: 2 by 2 at (3, 5) covers (3, 4), (4, 4), (3, 5) and (4, 5).
        IEnumerable<(int X, int Y)> Cells() =>
            from x in Enumerable.Range(cell.x, width)
            from y in Enumerable.Range(cell.y - height + 1, height)
            select (x, y);

        // The limits are tested before the array is read, which would throw beyond the board. A
        // cell that still holds the character 0 is free.
        bool HasRoom(char[,] picture) => Cells().All(at => at.X < Level.w && at.Y >= 0 && picture[at.X, at.Y] == 0);
    }

    private (int Width, int Height) SizeOf(Level.Element3D<int> cell, PieceMapping piece, PieceDef element)
    {
        if (piece.extrPropList?.Find(property => property.f == Names.Size).s is not { } size) return (element.m_Width, element.m_Heigth);
        // "2,3" gives 2 wide and 3 high, in place of the size in the piece's definition. "2",
        // "2,x" and "0,3" are refused.
        return size.Split(',') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w > 0 && h > 0
            ? (w, h)
            : throw Error(cell, $"{element.m_Name} has the Size \"{size}\", which must be a width and a height, such as 2,2");
    }

    private char SymbolOf(Level.Element3D<int> cell, PieceMapping piece)
    {
        // A known piece has a fixed symbol and needs no line in the legend, but only while its
        // tile has no extra properties, which that symbol can't express.
        if (piece.extrPropList == null && LevelLegend.KNOWN.FirstOrDefault(known => known.Element == piece.edId) is { Symbol: { } known })
            return known[0];
        var description = Describe(cell, piece);
        if (m_Legend.TryGetValue(description, out var symbol)) return symbol;
        var initial = m_Elements[(byte)piece.edId].m_Name[0];
        // Takes the first candidate that is allowed and unused. A name with S tries s, S, then a
        // and onwards; one with B tries only b before those, because B is not among the Symbols.
        symbol = $"{char.ToLowerInvariant(initial)}{char.ToUpperInvariant(initial)}{Symbols}"
            .FirstOrDefault(free => Symbols.Contains(free) && !m_Legend.Values.Contains(free));
        if (symbol == 0) throw Error("there are more kinds of pieces than symbols");
        m_Legend.Add(description, symbol);
        return symbol;
    }

    /// <summary>
    /// The result is both key and text of the legend, so tiles with equal descriptions share a
    /// symbol. The same properties in another order count as another kind.
    /// </summary>
    private string Describe(Level.Element3D<int> cell, PieceMapping piece)
    {
        var description = NameOf(piece.edId) + Written(piece.edId, piece.bVal);
        foreach (var property in piece.extrPropList ?? [])
        {
            if (!LevelLegend.PROPERTIES.Contains(property.f))
                throw Error(cell, $"\"{property.f}\" of {NameOf(piece.edId)} is unknown. There are {string.Join(", ", LevelLegend.PROPERTIES)}");
            description += $" {Quote($"{property.f}={Translate(property.f, property.s)}")}";
        }
        return description;
    }

    /// <summary>Maps hold numbers where designers write names and colours.</summary>
    private string Translate(string property, string value)
    {
        // Each character is a colour number and becomes the symbol of the known piece with that
        // colour. Without such a piece it stays as it is.
        if (property == Names.Colours) return string.Concat(value.Select(digit => GemOf(digit) ?? $"{digit}"));
        var namesPiece = property == Names.GoalId || property == Names.CompanionID;
        return namesPiece && byte.TryParse(value, out var id) && m_Elements.TryGetValue(id, out var element) ? element.m_Name : value;

        string? GemOf(char colour) =>
            LevelLegend.KNOWN.FirstOrDefault(gem => gem.Element > 0 && $"{(int)m_Elements[(byte)gem.Element].m_Color}" == $"{colour}").Symbol;
    }

    private void WriteBoard()
    {
        // A map with nothing but floor has no picture either, so it is refused too.
        if (m_Pictures.Count == 0) throw Error("nothing is drawn");
        for (var y = Level.h - 1; y >= 0; y--)
        {
            // The pictures stand side by side, top row first. With one picture of width 3, row 7
            // with floor, a piece "a" and an unpainted cell reads " 7  - a .".
            var row = m_Pictures.Select((picture, i) => string.Join(' ', Enumerable.Range(0, Level.w).Select(x => SymbolAt(picture, i, x, y))));
            m_Text.AppendLine($"{y,2}  {string.Join("  |  ", row)}");
        }

        // Only the first picture has dots. A dash there means floor, or a piece that is in a later
        // picture.
        char SymbolAt(char[,] picture, int i, int x, int y) =>
            picture[x, y] != 0 ? picture[x, y] : i == 0 && IsUnpainted(x, y) ? '.' : '-';

        bool IsUnpainted(int x, int y) => !m_Floor.Contains((x, y)) && m_Pictures.TrueForAll(picture => picture[x, y] == 0);
    }

    private ContentException Error(string problem) => new($"{Level.LvlIdx}.tmx: {problem}.");

    private ContentException Error(Level.Element3D<int> cell, string problem) =>
        new($"{Level.LvlIdx}.tmx, {Place(cell)}: {problem}.");

    /// <summary>Names a cell as the map editor shows it, counted from the top left.</summary>
    private string Place(Level.Element3D<int> cell) => $"layer \"{m_Map.Layers[cell.z]}\", cell ({cell.x}, {Level.h - 1 - cell.y})";
}
