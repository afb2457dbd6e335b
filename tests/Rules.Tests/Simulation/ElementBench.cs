namespace Starveil.Rules.Tests.Simulation;

/// <summary>
/// A board to try single elements on. Nothing falls unless a test asks for it, no two gems match, and before every move the gems are laid
/// out anew: so a match hits exactly what the test wants.
/// </summary>
internal sealed class ElementBench
{
    private const int Size = 9;
    private const int GemLayer = 2;

    private static readonly Element[] Background = [Element.YELLOW, Element.BLUE, Element.GREEN, Element.PURPLE];

    private readonly TestLevel m_Level;
    private Simulator? m_Game;

    public ElementBench(bool falls = false)
    {
        var rows = Enumerable.Range(0, Size).Select(row => string.Concat(Enumerable.Range(0, Size).Select(x => "ybgp"[ColorAt(x, Size - 1 - row)])));
        m_Level = new TestLevel(1, [.. rows]) { Moves = 1000, Refills = falls };
        // The level must go on, and a booster in the corner keeps the board from shuffling.
        m_Level.Goal(Element.RED, 1000).Put(Element.DRONE, 0, Size - 1);
    }

    /// <summary>What behaviours told the screens: the key and value of every custom event.</summary>
    public List<string> Events { get; } = [];

    public Board Board => Game.m_Board;

    private Simulator Game => m_Game ??= Start();

    public ElementBench Put(Element id, int x, int y, int value = 1, params (string Key, string Value)[] properties)
    {
        m_Level.Put(id, x, y, value, properties);
        return this;
    }

    public ElementBench Goal(Element id, int amount)
    {
        m_Level.Goal(id, amount);
        return this;
    }

    /// <summary>One move: the player completes a match in these cells, the first of which they fill from a neighbour.</summary>
    public ElementBench Match((int X, int Y) from, params (int X, int Y)[] cells) => Match(Element.RED, from, cells);

    public ElementBench Match(Element color, (int X, int Y) from, params (int X, int Y)[] cells)
    {
        LayGems();
        foreach (var (x, y) in cells.Skip(1).Append(from)) Lay(color, x, y);
        if (color != Element.RED) Lay(Element.RED, cells[0].X, cells[0].Y);
        Assert.True(Game.Switch(new Vector2Int(from.X, from.Y), new Vector2Int(cells[0].X, cells[0].Y)), $"no match at {cells[0]}");
        return Settle();
    }

    /// <summary>One move: the player taps a booster.</summary>
    public ElementBench Fire(Element booster, int x, int y)
    {
        LayGems();
        Lay(booster, x, y);
        Assert.True(Game.Click(new Vector2Int(x, y)));
        return Settle();
    }

    /// <summary>One move that touches nothing but the top left corner.</summary>
    public ElementBench Miss() => Match((1, 7), (1, 8), (2, 8), (3, 8));

    public int ValueAt(int x, int y, int layer = GemLayer) => Board.GetPieceAt(x, y, layer)?.GetBreakValue(x, y) ?? 0;

    public bool Holds(Element id, int x, int y) => Board.GetPieceAt(x, y, Elements.LayerOf(id))?.m_ExternalID == (byte)id;

    public int Count(Element id) => Board.m_Board.Cast<Piece?>().Distinct().Count(piece => piece?.m_ExternalID == (byte)id);

    public Goal GoalOf(Element id) => Board.GetGoals().Find(goal => goal.m_Target.m_ExternalID == (byte)id)!;

    public ElementBench Settle()
    {
        Game.Settle();
        return this;
    }

    private static int ColorAt(int x, int y) => (x + 2 * y) % Background.Length;

    private Simulator Start()
    {
        m_Game = m_Level.Start();
        Board.OnCustomBlockEventTriggered += (_, data) => Events.AddRange(data.Select(entry => $"{entry.Key} {entry.Value}"));
        Settle();
        return m_Game;
    }

    private void LayGems()
    {
        for (var x = 0; x < Size; x++)
        {
            for (var y = 0; y < Size; y++)
            {
                if (Board.GetPieceAt(x, y, GemLayer) is null or Block { m_BlockType: Block.BLOCK_TYPE.STANDARD })
                {
                    Lay(Background[ColorAt(x, y)], x, y);
                }
            }
        }
    }

    private void Lay(Element id, int x, int y)
    {
        var template = Board.m_AllPieces.Find(piece => piece.m_ExternalID == (byte)id)!;
        Board.SetPieceOnBoard(x, y, GemLayer, Board.GetPieceCopyWrapper(template, x, y, x, y, GemLayer, trackAsCreated: false));
    }
}
