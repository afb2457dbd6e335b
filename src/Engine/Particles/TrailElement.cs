using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A trail behind something that moves over the canvas. Put it into what moves; it begins at its own middle.</summary>
public class TrailElement : Element
{
    private Matrix3x2 m_Place;

    public Trail Trail { get; init; } = new();

    protected override void OnEnabled()
    {
        m_Place = this.SpaceOnCanvas();
        Trail.Clear();
    }

    protected override void OnLateUpdate()
    {
        var place = this.SpaceOnCanvas();
        if (!Matrix3x2.Invert(place, out var toOwn)) return;
        Trail.Update(World!.Clock.DeltaTime, m_Place * toOwn);
        m_Place = place;
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.MidX, area.MidY);
        Trail.Paint(canvas, 1);
        canvas.Restore();
    }
}

internal static class Spaces
{
    /// <summary>The space around the middle of an element in which y is up, as particles have it, on its canvas.</summary>
    public static Matrix3x2 SpaceOnCanvas(this Element element)
    {
        var middle = element.Size / 2;
        var origin = element.ToCanvas(middle);
        var (x, y) = (element.ToCanvas(middle + Vector2.UnitX) - origin, element.ToCanvas(middle - Vector2.UnitY) - origin);
        return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
    }
}
