using Names = Starveil.Rules.Global.BLOCK_PROPERTIES_NAMES;

namespace Starveil.Rules;

/// <summary>What the symbols in a level's drawing mean. Gems, holes and marble have the same symbols in every level.</summary>
internal sealed class LevelLegend(IReadOnlyDictionary<byte, PieceDef> elements)
{
    /// <summary>The first id that a level's own mapping gives to cells with properties.</summary>
    private const int FirstOwnId = 9001;

    /// <summary>The symbols that are the same in every level: gems, holes and marble.</summary>
    public static readonly (string Symbol, int Element)[] KNOWN = [(".", 0), ("#", 39), ("Y", 2), ("B", 3), ("G", 4), ("D", 5), ("R", 6)];

    /// <summary>The properties that a piece can have.</summary>
    public static readonly string[] PROPERTIES =
    [
        Names.Colours, Names.BombData, Names.CompanionID, Names.GoalId, Names.GoalAmount, Names.SecondaryBreakValue, Names.Dir, Names.Size,
        Names.Area, Names.Locked, Names.Lvl,
    ];

    /// <summary>An element as it is drawn, with its size in cells.</summary>
    internal readonly record struct Symbol(int Element, int CellId, int Layer, int Width, int Height);

    private readonly Dictionary<string, Symbol> m_Symbols = KNOWN.ToDictionary(known => known.Symbol, known => GetPlain(elements, known.Element));

    /// <summary>The level's own mapping, for everything with properties.</summary>
    public List<Level.Pair<int, PieceMappingContainer.PieceMapping>> Mapping { get; } = [];

    /// <summary>Elements that others refer to, such as the gems that a curtain collects or the guards of a vault.</summary>
    public List<int> Wanted { get; } = [];

    public bool TryGet(string word, out Symbol symbol) => m_Symbols.TryGetValue(word, out symbol);

    public Symbol GetPlain(int element) => GetPlain(elements, element);

    /// <summary>Reads a symbol's element, its break value when it is not the full one, and its properties.</summary>
    public void Read(ContentLine line, string word)
    {
        if (word.Length > 1 || m_Symbols.ContainsKey(word) || LevelDrawing.HasMeaning(word))
        {
            throw line.Error(word, "is neither a free symbol for the legend nor a setting of a level");
        }

        int id = elements.FindElement(line);
        var element = elements[(byte)id];
        int value = element.m_MaxBreakValue;
        if (line.NextIsNumber)
        {
            value = line.Whole("a break value");
            if (value < 1 || value > element.m_MaxBreakValue)
            {
                throw line.Error($"{value}", $"is not a break value of \"{element.m_Name}\": it has 1 to {element.m_MaxBreakValue}");
            }
        }

        var symbol = GetPlain(id) with { CellId = LevelReader.GetCellId(id, value) };
        m_Symbols[word] = line.AtEnd ? symbol : AddProperties(symbol, value, new ContentKeys(line));
    }

    private static Symbol GetPlain(IReadOnlyDictionary<byte, PieceDef> elements, int id)
    {
        var element = elements[(byte)id];
        return new(id, LevelReader.GetCellId(id, 1), element.GetLayer(), element.m_Width, element.m_Heigth);
    }

    private Symbol AddProperties(Symbol symbol, int value, ContentKeys keys)
    {
        List<Level.Pair<string, string>> properties =
        [
            .. PROPERTIES.Where(keys.Has).Select(key => new Level.Pair<string, string>(key, Translate(key, keys.Text(key, "")))),
        ];
        var size = keys.Numbers(Names.Size, symbol.Width, symbol.Height);
        if (size is not [>= 1, >= 1]) throw keys.Error(Names.Size, "is not a size: it needs a width and a height");
        keys.RequireAllKnown("board");

        int cellId = FirstOwnId + Mapping.Count;
        Mapping.Add(new(cellId, new() { edId = symbol.Element, bVal = value, extrPropList = properties }));
        return symbol with { CellId = cellId, Width = (int)size[0], Height = (int)size[1] };
    }

    /// <summary>
    /// Converts a property for the board, which reads numbers: designers write elements by name, and colours as the symbols of gems.
    /// </summary>
    private string Translate(string key, string text)
    {
        if (key == Names.Colours)
        {
            return string.Concat(text.Select(gem => TryGet($"{gem}", out var symbol) ? $"{(int)elements[(byte)symbol.Element].m_Color}" : $"{gem}"));
        }
        if ((key == Names.GoalId || key == Names.CompanionID) && elements.FindElement(text) is { } id)
        {
            Wanted.Add(id);
            return $"{id}";
        }
        return text;
    }
}
