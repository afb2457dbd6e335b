namespace Starveil.Engine;

/// <summary>
/// The part of the parent's area that an element may use, in fractions of that area from its top left corner. If both ends of an axis are
/// equal, the element's pivot is placed there.
/// </summary>
public readonly record struct Anchors(float MinX, float MinY, float MaxX, float MaxY)
{
    public static readonly Anchors Fill = new(0, 0, 1, 1);

    public static readonly Anchors TopLeft = Point(0, 0), Top = Point(0.5f, 0), TopRight = Point(1, 0);
    public static readonly Anchors MiddleLeft = Point(0, 0.5f), Middle = Point(0.5f, 0.5f), MiddleRight = Point(1, 0.5f);
    public static readonly Anchors BottomLeft = Point(0, 1), Bottom = Point(0.5f, 1), BottomRight = Point(1, 1);

    public static Anchors Point(float x, float y) => new(x, y, x, y);
}

/// <summary>How an element uses more space than it needs: it fills all of it, or stays at the start, in the centre or at the end.</summary>
public enum Align { FILL, START, CENTER, END }
