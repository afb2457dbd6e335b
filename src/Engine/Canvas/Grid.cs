/*
 * Measures and places children row by row, in child order. Both passes first refill the shared
 * cell list, then derive one cell width from the room and take each row's height from its cells at
 * that width. Active floating children are placed by their anchors against the whole room instead.
 */
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Children in rows of equally wide cells. A row is as high as its highest cell; an aspect ratio makes all cells alike.</summary>
public sealed class Grid : Element
{
    private readonly List<Element> m_Cells = [];

    /// <summary>
    /// At least 1, because the width is divided by it and the row loops advance by it; with 0 they
    /// would never end.
    /// </summary>
    public int Columns { get; set => Relayout(ref field, Math.Max(1, value)); } = 1;

    public float Gap { get; set => Relayout(ref field, value); }

    /// <summary>Whether a last row that is not full is centred.</summary>
    public bool CentersLastRow { get; set => Relayout(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        FindCells();
        var width = WidthOfCells(available.X);
        // Unlimited room gives infinitely wide cells, so the widest child sets the width. Max
        // would throw on an empty list.
        if (float.IsInfinity(width)) width = m_Cells.Count == 0 ? 0 : m_Cells.Max(cell => cell.MeasureWithMargin(Vector2.PositiveInfinity).X);
        var height = 0f;
        for (var first = 0; first < m_Cells.Count; first += Columns) height += HeightOfRow(first, width) + (first > 0 ? Gap : 0);
        return new Vector2(width * Columns + Gap * (Columns - 1), height);
    }

    protected override void ArrangeContent(SKRect room)
    {
        foreach (var child in Children)
            if (child is Element { Active: true, Floating: true } element) PlaceByAnchors(element, room);

        FindCells();
        var (width, top) = (WidthOfCells(room.Width), room.Top);
        for (var first = 0; first < m_Cells.Count; first += Columns)
        {
            var (height, count) = (HeightOfRow(first, width), Math.Min(Columns, m_Cells.Count - first));
            // With 3 columns, cells of 100 and a gap of 10, a last row of 2 moves right by 1 * 110
            // / 2 = 55; full rows move by 0.
            var left = room.Left + (CentersLastRow ? (Columns - count) * (width + Gap) / 2 : 0);
            for (var i = 0; i < count; i++) Place(m_Cells[first + i], SKRect.Create(left + i * (width + Gap), top, width, height));
            top += height + Gap;
        }
    }

    private void FindCells()
    {
        m_Cells.Clear();
        foreach (var child in Children)
            if (child is Element { IsInFlow: true } element) m_Cells.Add(element);
    }

    /// <summary>
    /// Only the gaps between columns count: a room of 320 with 3 columns and a gap of 10 gives (320
    /// - 20) / 3 = 100.
    /// </summary>
    private float WidthOfCells(float room) => (room - Gap * (Columns - 1)) / Columns;

    /// <summary>
    /// Cells are measured with unlimited height, so each reports what it needs at this width. The
    /// last row may end early.
    /// </summary>
    private float HeightOfRow(int first, float width)
    {
        var height = 0f;
        for (var i = first; i < Math.Min(first + Columns, m_Cells.Count); i++)
            height = Math.Max(height, m_Cells[i].MeasureWithMargin(new Vector2(width, float.PositiveInfinity)).Y);
        return height;
    }
}
