using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A trail behind something that moves over the canvas. Put it into what moves; it begins at its own middle.</summary>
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
    /// <summary>The space around the middle of an element in which y is up, as particles have it, on its canvas.</summary>
    public static Matrix3x2 SpaceOnCanvas(this Element element)
    {
        var middle = element.Size / 2;
        var origin = element.ToCanvas(middle);
        var (x, y) = (element.ToCanvas(middle + Vector2.UnitX) - origin, element.ToCanvas(middle - Vector2.UnitY) - origin);
        return new Matrix3x2(x.X, x.Y, y.X, y.Y, origin.X, origin.Y);
    }
}
