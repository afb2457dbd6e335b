using System.Numerics;
using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// Places square elements side by side, or in two rows if there are many. They are as large as the room allows, but never larger than they were made.
/// </summary>
/// <param name="sampleSize">The size for which its children are made.</param>
public sealed class GridAutoSizer(float sampleSize) : Element
{
    private const float SmallestCell = 0.1f;

    // With two rows, each has room for half of the elements, an odd one, and some air.
    private const float ExtraSlots = 1.25f;

    public int m_MaxElementsFirstRow { get; init; } = 5;
    public float Gap { get; set => Relayout(ref field, value); }

    private List<Element> Cells => [.. Children.OfType<Element>().Where(child => child.Active)];

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var count = Cells.Count;
        if (count == 0) return Vector2.Zero;
        var (cell, rows) = (FindCellSize(count, available.X), RowsOf(count));
        var columns = (count + rows - 1) / rows;
        return new Vector2(columns, rows) * (cell + Gap) - new Vector2(Gap);
    }

    protected override void ArrangeContent(SKRect room)
    {
        var cells = Cells;
        if (cells.Count == 0) return;
        var (cell, rows) = (FindCellSize(cells.Count, room.Width), RowsOf(cells.Count));
        var columns = (cells.Count + rows - 1) / rows;
        foreach (var (i, child) in cells.Index())
        {
            var inRow = Math.Min(columns, cells.Count - i / columns * columns);
            var x = room.MidX + (i % columns - (inRow - 1) / 2f) * (cell + Gap);
            var y = room.Top + cell / 2 + i / columns * (cell + Gap);
            Place(child, SKRect.Create(x - sampleSize / 2, y - sampleSize / 2, sampleSize, sampleSize));
            child.Scale = new Vector2(cell / sampleSize);
        }
    }

    private int RowsOf(int count) => count > m_MaxElementsFirstRow ? 2 : 1;

    private float FindCellSize(int count, float width)
    {
        var slots = RowsOf(count) == 2 ? count / 2 + ExtraSlots : count;
        return Math.Clamp((width - slots * Gap) / slots, SmallestCell, sampleSize);
    }
}
