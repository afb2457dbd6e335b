using Starveil.Rules.Tests.Simulation;
using PieceMapping = Starveil.Rules.PieceMappingContainer.PieceMapping;

namespace Starveil.Rules.Tests;

/// <summary>Levels in the form that designers store, small enough to be played to the end in a test.</summary>
internal static class TestLevels
{
    private const int Size = 7;
    private const int GemLayer = 2;

    private static readonly Element[] Gems = [Element.YELLOW, Element.BLUE, Element.GREEN, Element.PURPLE, Element.RED];

    /// <summary>Loads the elements and their tuning, and gives the engine these levels.</summary>
    public static void AddTo(GameLogicManager logic, params Level[] levels)
    {
        logic.SetGameConstants(Elements.Constants());
        Elements.Templates().ForEach(logic.AddLogicPiece);
        logic.SetPieceMapping(new()
        {
            sPM = [.. Enumerable.Range(1, 49).Select(id => new Level.Pair<int, PieceMapping>(id, new() { edId = id, bVal = 1 }))],
        });
        logic.AddLevelPack([.. levels.Select(level => new LevelContainer { d = level })]);
    }

    /// <summary>A square of gems that asks for so many yellow ones.</summary>
    public static Level Collect(int number, int yellow, int moves = 10, Level.DIFFICULTY difficulty = Level.DIFFICULTY.NORMAL)
    {
        var level = new Level
        {
            LvlIdx = number,
            w = Size,
            h = Size,
            l = GemLayer + 1,
            m = moves,
            d = difficulty,
            g = [new() { ID = (int)Element.YELLOW, amount = yellow }],
            PreIDs = [.. Enumerable.Range((int)Element.YELLOW, 10)],
            StdDrops = [.. Gems.Select(gem => new Level.DropableRate { ID = (int)gem, rt = 20 })],
            RefL = [GemLayer],
        };

        // No colour comes a third time in a row or a column.
        var random = new Random(number);
        var gems = new Element[Size, Size];
        for (int x = 0; x < Size; x++)
        {
            for (int y = 0; y < Size; y++)
            {
                Element[] free =
                [
                    .. Gems.Where(gem => !(x > 1 && gems[x - 1, y] == gem && gems[x - 2, y] == gem)
                        && !(y > 1 && gems[x, y - 1] == gem && gems[x, y - 2] == gem)),
                ];
                gems[x, y] = free[random.Next(free.Length)];
                level.sBIDs.Add(new(x, y, 0, (int)Element.FLOOR));
                level.sBIDs.Add(new(x, y, GemLayer, (int)gems[x, y]));
            }
        }

        return level;
    }
}
