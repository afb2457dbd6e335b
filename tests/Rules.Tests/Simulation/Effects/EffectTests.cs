/*
 * Runs single effects on a board of 5 x 4 cells, without a game around them, and writes down which
 * cells they reach in which order. Each effect is ticked until it asks to be removed. The text of
 * its new cells and the number of ticks are then compared with the table, so a change in the speed
 * or the order of a sweep shows up here.
 */
namespace Starveil.Rules.Tests.Simulation;

public class EffectTests
{
    /// <summary>
    /// Stops an effect that never ends. The count is then 101, which no case expects.
    /// </summary>
    private const int MostTicks = 100;

    // Where an effect reaches on a board of 5 x 4 cells, x and y of each cell, a space between ticks that reach new ones.
    public static TheoryData<string, EffectBase, string, int> Effects => new()
    {
        { "rocket in a row", Horizontal(1, 2, width: 1), "12 22 02 32 42", 8 },
        { "golden rocket in a row", Horizontal(0, 0, width: 2), "0001 1011 2021 3031 4041", 10 },
        { "rocket in a column", Vertical(1, 2, width: 1), "12 1311 10", 6 },
        { "take-off of a drone", Cross(0, 0, startSize: 0, halfWidth: 0, maxSize: 1), "00 1001", 2 },
        { "landing of a golden drone", Cross(2, 2, startSize: 1, halfWidth: 0, maxSize: 1), "32122321", 1 },
        { "bomb with a rocket", Cross(2, 1, startSize: 0, halfWidth: 1, maxSize: 99), "2021221131 30103212 400041014202132333", 4 },
        { "diagonal", new EffectDiagonal(EffectDiagonal.DIRECTION.DOWN, 1, 1, 0, 2, null, null, 1, 0), "11 2002", 4 },
        { "bomb in a corner", new EffectArea(0, 3, 0, 1, 1, 1, 1, 1, null, null, 1), "02031213", 1 },
    };

    [Theory]
    [MemberData(nameof(Effects))]
    public void AnEffectSweepsItsCellsAndEnds(string effect, EffectBase running, string cells, int ticks)
    {
        var board = new TestLevel(1, "?????", "?????", "?????", "?????").Start().m_Board;
        var seen = new HashSet<(int, int)>();
        var reached = new List<string>();
        var tick = 0;
        while (running.GetEffectState() != EffectBase.EFFECT_STATE.REMOVE && tick++ < MostTicks)
        {
            var now = running.TickEffect(board).Select(position => new Vector2Int(position.x, position.y));
            // Add is false for a cell seen before, so a cell is written only in the tick that
            // first reaches it.
            reached.Add(string.Concat(now.Where(cell => seen.Add((cell.x, cell.y))).Select(cell => $"{cell.x}{cell.y}")));
        }

        // Ticks without new cells leave no text but do count: the first rocket reaches new cells
        // in five of its eight ticks.
        Assert.Equal((effect, cells, ticks), (effect, string.Join(" ", reached.Where(text => text != "")), tick));
    }

    private static EffectHorizontal Horizontal(int x, int y, int width) => new(x, y, 0, 2, null, null, 1, width);

    private static EffectVertical Vertical(int x, int y, int width) => new(x, y, 0, 2, null, null, 1, width);

    /// <summary>
    /// The start size picks the phase: from 0 the cross begins with its own cell, from 1 the
    /// landing drone hits just the four cells around it.
    /// </summary>
    private static EffectCross Cross(int x, int y, int startSize, int halfWidth, int maxSize) =>
        new(x, y, 0, 1, halfWidth, halfWidth, halfWidth, halfWidth, null, null, 1, maxSize, maxSize) { m_CurrentSize = startSize };
}
