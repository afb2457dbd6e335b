using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A trail behind something that moves over the canvas. Add it to the element that moves; the trail starts at its own middle.</summary>
public class TrailElement : Element
{
    public Trail Trail { get; init; } = new();

    protected override void OnEnabled() => Trail.Appear(this.SpaceOnCanvas());

    protected override void OnLateUpdate() => Trail.Update(World!.Clock.DeltaTime, this.SpaceOnCanvas());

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
    /// <summary>Returns the transformation to the canvas from the coordinates of an element's particles: origin in the middle, y up.</summary>
    public static Matrix3x2 SpaceOnCanvas(this Element element)
    {
        var middle = element.Size / 2;
        var origin = element.ToCanvas(middle);
        var (x, y) = (element.ToCanvas(middle + Vector2.UnitX) - origin, element.ToCanvas(middle - Vector2.UnitY) - origin);
        return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
    }
}
