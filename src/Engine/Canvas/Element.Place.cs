using SkiaSharp;

namespace Starveil.Engine;

public partial class Element
{
    // Set by SetParentInPlace: the size that the element keeps for as long as it stays with that parent.
    private (SceneObject By, Vector2 Size)? m_Held;

    /// <summary>The offset from where the layout places the element. Its siblings stay where they are.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Degrees, clockwise.</summary>
    public float Rotation { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>
    /// The point around which the element rotates and scales, in fractions of its size. If its anchors are a point, the pivot is placed there.
    /// </summary>
    public Vector2 Pivot { get; set => Relayout(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>Where the element's pivot is on the canvas. Setting it moves the element there.</summary>
    public Vector2 CanvasPosition
    {
        get
        {
            Canvas?.LayoutNow();
            return Vector2.Transform(Pivot * m_Size, PlaceOnCanvas);
        }
        set
        {
            Canvas?.LayoutNow();
            if (Matrix3x2.Invert(PlaceOfParent, out var fromCanvas))
                Position = Vector2.Transform(value, fromCanvas) - m_Corner - Scrolled - Pivot * m_Size;
        }
    }

    /// <summary>The bounding box of the element on the canvas.</summary>
    public SKRect CanvasArea
    {
        get
        {
            Canvas?.LayoutNow();
            return PlaceOnCanvas.ToSkia().MapRect(SettledArea);
        }
    }

    /// <summary>The scroll view that is keeping the element at its edge instead of letting it scroll out of sight.</summary>
    internal ScrollView? PinnedBy { get; set; }

    /// <summary>How far a scroll view moves the element, as its content or to keep it in sight.</summary>
    internal Vector2 Scrolled { get; set; }

    /// <summary>From its own coordinates to those of its parent.</summary>
    internal Matrix3x2 PlaceInParent
    {
        get
        {
            var place = m_Corner + Position + Scrolled;
            if (Scale == Vector2.One && Rotation == 0) return Matrix3x2.CreateTranslation(place);
            var pivot = Pivot * m_Size;
            return Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(Scale)
                * Matrix3x2.CreateRotation(Rotation * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(place + pivot);
        }
    }

    private Matrix3x2 PlaceOnCanvas => PlaceInParent * PlaceOfParent;

    private Matrix3x2 PlaceOfParent => PlaceOfParentIn(null);

    /// <summary>From the coordinates of its parent to those of an element further up, or of the canvas.</summary>
    internal Matrix3x2 PlaceOfParentIn(Element? ancestor)
    {
        var place = Matrix3x2.Identity;
        for (var at = Parent; at != null && at != ancestor; at = at.Parent)
            if (at is Element element) place *= element.PlaceInParent;
        return place;
    }

    /// <summary>From its own coordinates to those of the canvas.</summary>
    public Vector2 ToCanvas(Vector2 point)
    {
        Canvas?.LayoutNow();
        return Vector2.Transform(point, PlaceOnCanvas);
    }

    /// <summary>From the coordinates of the canvas to its own.</summary>
    public Vector2 FromCanvas(Vector2 point)
    {
        Canvas?.LayoutNow();
        return Matrix3x2.Invert(PlaceOnCanvas, out var fromCanvas) ? Vector2.Transform(point, fromCanvas) : default;
    }

    /// <summary>
    /// Moves the element to another parent without a visible change: its position, rotation and size on the screen stay the same. Under any
    /// other parent, its own size and anchors apply again.
    /// </summary>
    public void SetParentInPlace(Element parent, int index = -1)
    {
        Canvas?.LayoutNow();
        var (size, before) = (m_Size, PlaceOnCanvas);
        SetParent(parent, index);
        m_Held = (parent, size);
        Relayout();
        Canvas?.LayoutNow();
        if (!Matrix3x2.Invert(PlaceOfParent, out var fromCanvas) || before.GetDeterminant() == 0) return;
        var place = before * fromCanvas;
        var across = new Vector2(place.M11, place.M12);
        Rotation = MathF.Atan2(across.Y, across.X) * (180 / MathF.PI);
        Scale = new Vector2(across.Length(), place.GetDeterminant() / across.Length());
        Position = Vector2.Transform(Pivot * size, place) - m_Corner - Scrolled - Pivot * m_Size;
    }
}
