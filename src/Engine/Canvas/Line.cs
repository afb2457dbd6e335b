using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Where the children of a row or column are placed if none of them grows into the space that is left.</summary>
public enum Justify { START, CENTER, END, BETWEEN }

/// <summary>Children from left to right. Those that grow share the width that the others leave.</summary>
public sealed class Row() : Line(isRow: true);

/// <summary>Children from top to bottom. Those that grow share the height that the others leave.</summary>
public sealed class Column() : Line(isRow: false);

/// <summary>Children one after the other along an axis. Across it, each of them fills the line or is placed by its own alignment.</summary>
public abstract class Line : Element
{
    private readonly bool m_IsRow;

    private protected Line(bool isRow) => m_IsRow = isRow;

    public float Gap { get; set => Relayout(ref field, value); }

    public Justify Justify { get; set => Relayout(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var (length, _, _) = FindSlots(available);
        var across = 0f;
        foreach (var child in Children)
        {
            if (child is not Element { IsInFlow: true } element) continue;
            across = Math.Max(across, Across(element.MeasureWithMargin(Room(element.Slot, Across(available)))));
        }
        return Room(length, across);
    }

    protected override void ArrangeContent(SKRect room)
    {
        var size = new Vector2(room.Width, room.Height);
        var (length, count, grows) = FindSlots(size);
        var spare = grows ? 0 : Along(size) - length;
        var gap = Gap + (Justify == Justify.BETWEEN && count > 1 ? spare / (count - 1) : 0);
        var at = spare * Justify switch { Justify.CENTER => 0.5f, Justify.END => 1, _ => 0 };
        foreach (var child in Children)
        {
            if (child is not Element { Active: true } element) continue;
            if (!element.IsInFlow)
            {
                PlaceByAnchors(element, room);
                continue;
            }
            var (corner, slot) = (Room(at, 0), Room(element.Slot, Across(size)));
            Place(element, SKRect.Create(room.Left + corner.X, room.Top + corner.Y, slot.X, slot.Y));
            at += element.Slot + gap;
        }
    }

    private float Along(Vector2 size) => m_IsRow ? size.X : size.Y;

    private float Across(Vector2 size) => m_IsRow ? size.Y : size.X;

    private Vector2 Room(float along, float across) => m_IsRow ? new Vector2(along, across) : new Vector2(across, along);

    /// <summary>Computes the length of every child along the axis: what it needs, or its share of what is left.</summary>
    private (float Length, int Count, bool Grows) FindSlots(Vector2 available)
    {
        var (length, count, shares, most) = (0f, 0, 0f, 0f);
        foreach (var child in Children)
        {
            if (child is not Element { IsInFlow: true } element) continue;
            count++;
            shares += element.Grow;
        }
        length = Gap * Math.Max(0, count - 1);
        var room = Along(available);
        foreach (var child in Children)
        {
            if (child is not Element { IsInFlow: true, Grow: 0 } element) continue;
            element.Slot = Along(element.MeasureWithMargin(Room(Math.Max(0, room - length), Across(available))));
            length += element.Slot;
        }
        if (shares == 0) return (length, count, false);

        // If the space is unlimited, every share is as long as the neediest child demands.
        var unit = Math.Max(0, room - length) / shares;
        foreach (var child in Children)
        {
            if (child is not Element { IsInFlow: true, Grow: > 0 } element) continue;
            element.Slot = unit * element.Grow;
            most = Math.Max(most, Along(element.MeasureWithMargin(Room(element.Slot, Across(available)))) / element.Grow);
        }
        return (length + most * shares, count, true);
    }
}
