using Starveil.LevelVisuals;

namespace Starveil.Sheets;

/// <summary>Pieces with loose parts on them: what lies where, in the order of drawing.</summary>
internal static class PieceParts
{
    private static readonly (float X, float Y)[] Sockets = [(0, 0.46f), (-0.54f, 0.40f), (0.54f, 0.40f), (0, -0.04f), (-0.66f, -0.08f),
        (0.66f, -0.08f)];

    /// <summary>A perfume case with its flacons, row by row; opened ones are null.</summary>
    public static IEnumerable<Placed> PerfumeCase(float column, float row, params Sprite?[] colours) =>
        [new(Sprite.PERFUME_CASE, column, row), .. colours.Index().Where(c => c.Item != null).Select(c =>
            new Placed(Sprite.FLACON, column - 0.39f + 0.78f * (c.Index % 2), row - 0.39f + 0.78f * (c.Index / 2), 0.82f, Frame: (int)c.Item!))];

    /// <summary>A crown with one gem for every match it still needs, six at most.</summary>
    public static IEnumerable<Placed> Crown(float column, float row, int left, Sprite colour) =>
        [new(Sprite.CROWN, column, row), .. Sockets.Take(left).Select(s => new Placed(colour, column + s.X, row + s.Y, 0.52f))];

    public static IEnumerable<Placed> Alexandrite(float column, float row, Sprite colour) =>
        [new(Sprite.ALEXANDRITE, column, row), new(colour, column, row, 0.70f)];
}
