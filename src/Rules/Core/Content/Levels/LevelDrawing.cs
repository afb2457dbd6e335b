using Symbol = Starveil.Rules.LevelLegend.Symbol;

namespace Starveil.Rules;

/// <summary>
/// The board of a level, drawn row by row from the top. Each row begins with its number. What lies under or over the gems is drawn in further
/// pictures of the same cells, separated by bars. The layer of an element follows from its kind.
/// </summary>
internal sealed class LevelDrawing(LevelLegend legend)
{
    /// <summary>The layer of the gems and of everything else that falls.</summary>
    public const int GEM_LAYER = 2;

    private const int Floor = 1;
    private const string Nothing = "-";
    private const string Covered = "+";
    private const string AnyGem = "o";

    private readonly Dictionary<(int X, int Y, int Layer), Symbol> m_Cells = [];
    private readonly List<(int X, int Y)> m_AnyGems = [];

    /// <summary>The cells that are marked as covered by a large element, once for each picture that marks them.</summary>
    private readonly List<(int X, int Y)> m_Covered = [];
    private int m_Width;
    private int m_Height;
    private int m_NextRow;

    /// <summary>The elements that are drawn.</summary>
    public IEnumerable<int> Elements => m_Cells.Values.Select(symbol => symbol.Element);

    /// <summary>Whether the drawing itself uses a symbol, so that the legend can't.</summary>
    public static bool HasMeaning(string word) => word is Nothing or Covered or AnyGem;

    public void ReadRow(ContentLine line, int y)
    {
        if (m_Height == 0) (m_Height, m_NextRow) = (y + 1, y);
        if (y != m_NextRow) throw line.Error($"{y}", $"should be row {m_NextRow}");
        m_NextRow--;

        int x = 0;
        while (!line.AtEnd)
        {
            string word = line.Word("");
            if (word != "|")
            {
                Draw(line, word, x++, y);
                continue;
            }
            CheckWidth(line, x, y);
            x = 0;
        }
        CheckWidth(line, x, y);
    }

    /// <summary>
    /// Writes the board into a level. Open cells get random gems, which are always the same for the same <paramref name="fill"/> number.
    /// </summary>
    public void FinishInto(Level level, int fill, string file)
    {
        if (m_Height == 0 || m_NextRow >= 0) throw new ContentException($"{file}: the board must be drawn down to row 0.");
        CheckSizes(file);
        FillOpenCells(level.GetDropableStandardIDs(), fill, file);
        (level.w, level.h, level.sPM) = (m_Width, m_Height, legend.Mapping);
        for (int x = 0; x < m_Width; x++)
        {
            for (int y = 0; y < m_Height; y++) m_Cells.TryAdd((x, y, 0), legend.GetPlain(Floor));
        }
        level.sBIDs =
        [
            .. from cell in m_Cells
               orderby cell.Key
               select new Level.Element3D<int>(cell.Key.X, cell.Key.Y, cell.Key.Layer, cell.Value.CellId),
        ];
    }

    private void CheckWidth(ContentLine line, int width, int y)
    {
        m_Width = m_Width == 0 ? width : m_Width;
        if (width != m_Width) throw line.Error($"{y}", $"has a picture of {width} cells, but the others are {m_Width} wide");
    }

    private void Draw(ContentLine line, string word, int x, int y)
    {
        switch (word)
        {
            case Nothing:
                break;
            case Covered:
                m_Covered.Add((x, y));
                break;
            case AnyGem:
                m_AnyGems.Add((x, y));
                break;
            default:
                if (!legend.TryGet(word, out var symbol)) throw line.Error(word, $"in cell ({x}, {y}) is not in the legend");
                if (!m_Cells.TryAdd((x, y, symbol.Layer), symbol))
                {
                    throw line.Error(word, $"in cell ({x}, {y}) overlaps another symbol");
                }
                break;
        }
    }

    /// <summary>Checks that all cells that a large element covers are marked, except its top left one, where the element itself is drawn.</summary>
    private void CheckSizes(string file)
    {
        foreach (var ((left, top, _), symbol) in m_Cells)
        {
            for (int x = left; x < left + symbol.Width; x++)
            {
                for (int y = top; y > top - symbol.Height; y--)
                {
                    if ((x, y) != (left, top) && !m_Covered.Remove((x, y)))
                    {
                        throw new ContentException(
                            $"{file}: the element in cell ({left}, {top}) also covers ({x}, {y}), which must be a \"{Covered}\".");
                    }
                }
            }
        }
        if (m_Covered.Count > 0) throw new ContentException($"{file}: nothing covers cell {m_Covered[0]}.");
    }

    private void FillOpenCells(List<int> drops, int fill, string file)
    {
        var gems = new int[m_Width, m_Height];
        foreach (var ((x, y, layer), symbol) in m_Cells) gems[x, y] = layer == GEM_LAYER ? symbol.Element : gems[x, y];
        var random = new Board.VelkRandom(fill);
        foreach (var (x, y) in m_AnyGems.Order())
        {
            var free = drops.FindAll(gem => Match3Generator.GetMatchPriorityIfPlaced(gems, y, x, gem) == Match3Generator.PRIORITY_NONE);
            if (free.Count == 0)
            {
                throw new ContentException(
                    $"{file}: every gem would match in cell ({x}, {y}). Let more gems drop, or \"fill\" the board by another number.");
            }
            gems[x, y] = free[random.Next(free.Count)];
            if (!m_Cells.TryAdd((x, y, GEM_LAYER), legend.GetPlain(gems[x, y])))
            {
                throw new ContentException($"{file}: cell ({x}, {y}) holds a gem and something else in its place.");
            }
        }
    }
}
