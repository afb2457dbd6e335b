namespace Starveil.Rules.Tests.Simulation;

/// <summary>
/// A level drawn in text, top row first: y, b, g, p and r are gems, H, V, B, O and D boosters (rocket in a row or a column, bomb,
/// disco, drone), # is a hole, a dot an empty cell and ? a gem of any colour that matches nothing yet.
/// </summary>
internal sealed class TestLevel
{
    private const string Symbols = "ybgprBHVOD";
    private const int MaxLayers = 6;
    private const int GemLayer = 2;

    private readonly List<Piece> m_Templates = Elements.Templates();
    private readonly Piece?[,,] m_Pieces;
    private readonly List<Goal> m_Goals = [];
    private readonly Board.RefillData m_Refill = new() { m_BlockVsGoalRate = 100, m_StandardVsBlockerRate = 100 };
    private readonly int m_Seed;
    private long m_NextId;

    public int Moves { get; set; } = 25;
    public double Difficulty { get; set; } = 1;
    public bool Refills { get; set; } = true;
    public bool GoldenBoosters { get; set; }
    public bool DoubleDisco { get; set; }
    public bool Bonus { get; set; }

    /// <summary>The layers of the board: a level that uses fewer is played faster.</summary>
    public int Layers { get; set; } = MaxLayers;

    public int Width => m_Pieces.GetLength(0);
    public int Height => m_Pieces.GetLength(1);

    public TestLevel(int seed, params string[] rows)
    {
        m_Seed = seed;
        m_Pieces = new Piece?[rows[0].Length, rows.Length, MaxLayers];
        var random = new Random(seed);
        for (var x = 0; x < Width; x++)
        {
            m_Refill.m_ColumnCustomRates.Add(null);
            for (var y = 0; y < Height; y++)
            {
                var symbol = rows[Height - 1 - y][x];
                Put(symbol == '#' ? Element.HOLE : Element.FLOOR, x, y);
                if (symbol == '?') Put(FreeColor(random, x, y), x, y);
                else if (Symbols.IndexOf(symbol) is >= 0 and var index) Put((Element)((int)Element.YELLOW + index), x, y);
            }
        }
    }

    /// <summary>A field of gems that matches nothing yet.</summary>
    public static TestLevel Field(int seed, int width = 9, int height = 9) =>
        new(seed, [.. Enumerable.Repeat(new string('?', width), height)]);

    /// <summary>Places an element; a large one by its top left cell.</summary>
    public TestLevel Put(Element id, int x, int y, int value = 1, params (string Key, string Value)[] properties)
    {
        var layer = (byte)Elements.LayerOf(id);
        var piece = m_Templates[(int)id].GetCopy(x, y, x, y, m_NextId++, 1, layer);
        foreach (var (key, text) in properties) piece.SetExtraProperty(key, text);
        var (width, height) = (1, 1);
        if (piece is Block block)
        {
            block.InitializeBreakableValue(value);
            block.CheckInternalSize();
            (width, height) = (block.GetWidth(), block.GetHeight());
        }
        for (var column = x; column < x + width; column++)
        {
            for (var row = y; row > y - height; row--)
            {
                m_Pieces[column, row, layer] = piece;
                if (id == Element.MARBLE) m_Pieces[column, row, GemLayer] = null;
            }
        }
        return this;
    }

    /// <summary>Asks for an amount of pieces; with a rate they also drop in from above, as far as they are needed.</summary>
    public TestLevel Goal(Element id, int amount, int rate = 0)
    {
        var target = (Block)m_Templates[(int)id].GetCopy(0, 0, 0, 0, 0, 0, 0);
        m_Goals.Add(new Goal { m_Target = target, m_NeededAmount = amount });
        Add(m_Refill.m_Goal, target, rate);
        return this;
    }

    /// <summary>Makes a blocker drop instead of a gem with this probability.</summary>
    public TestLevel Drop(Element id, int percent, int value = 1)
    {
        var blocker = m_Templates[(int)id].GetCopy(0, 0, 0, 0, 0, 0, 0);
        blocker.SetBreakValue(value);
        Add(m_Refill.m_Block, blocker, percent);
        return this;
    }

    /// <summary>Limits how many pieces of a goal can be on the board at once.</summary>
    public TestLevel Cap(Element id, int amount)
    {
        m_Refill.m_MaxGoalInScreen[(int)id] = amount;
        return this;
    }

    /// <summary>Gives a column drops of its own.</summary>
    public TestLevel Column(int x, params Element[] drops)
    {
        var pool = new Board.RefillStructure();
        foreach (var id in drops) Add(pool, m_Templates[(int)id].GetCopy(0, 0, 0, 0, 0, 0, 0), 1);
        m_Refill.m_ColumnCustomRates[x] = pool;
        return this;
    }

    public Simulator Start()
    {
        foreach (var id in (Element[])[Element.YELLOW, Element.BLUE, Element.GREEN, Element.PURPLE, Element.RED])
        {
            Add(m_Refill.m_Standard, m_Templates[(int)id].GetCopy(0, 0, 0, 0, 0, 0, 0), 20);
        }
        var refill = m_Refill;
        refill.m_StandardVsBlockerRate = 100 - refill.m_Block.m_TotalRefillRate;
        refill.m_BlockVsGoalRate = refill.m_Goal.m_TotalRefillRate > 0 ? 90 : 100;
        List<int> layers = Refills ? [GemLayer] : [];
        var pieces = new Piece?[Width, Height, Layers];
        for (var i = 0; i < pieces.Length; i++)
        {
            var (x, y, layer) = (i / Layers / Height, i / Layers % Height, i % Layers);
            pieces[x, y, layer] = m_Pieces[x, y, layer];
        }
        var difficulty = new Board.GameDifficulty { m_CurrentDifficulty = Difficulty };
        return Bonus
            ? new BonusLevel(m_Templates, pieces, Elements.Constants(), m_Goals, Moves, layers, refill, 1, m_Seed, DoubleDisco,
                Level.DIFFICULTY.NORMAL, difficulty, GoldenBoosters)
            : new Simulator(m_Templates, pieces, Elements.Constants(), m_Goals, Moves, layers, refill, 1, m_Seed, DoubleDisco,
                Level.DIFFICULTY.NORMAL, difficulty, false, GoldenBoosters);
    }

    private static void Add(Board.RefillStructure pool, Piece piece, int rate)
    {
        pool.m_Pieces.Add(piece);
        pool.m_RefillRates.Add(rate);
        pool.m_TotalRefillRate += rate;
    }

    private Element FreeColor(Random random, int x, int y)
    {
        while (true)
        {
            var id = (Element)random.Next((int)Element.YELLOW, (int)Element.RED + 1);
            if (!(Holds(id, x - 1, y) && (Holds(id, x - 2, y) || (Holds(id, x, y - 1) && Holds(id, x - 1, y - 1)))) &&
                !(Holds(id, x, y - 1) && Holds(id, x, y - 2)))
            {
                return id;
            }
        }
    }

    private bool Holds(Element id, int x, int y) => x >= 0 && y >= 0 && m_Pieces[x, y, GemLayer]?.m_ExternalID == (byte)id;
}
