using SkiaSharp;

namespace Starveil.Engine;

/// <summary>An element that is painted by a given piece of code: a backdrop, a decoration, anything without a behaviour.</summary>
public sealed class Artwork(Action<SKCanvas> draw) : Element
{
    /// <summary>Returns a drawing as an image in main memory. This needs no window.</summary>
    /// <param name="scale">Pixels for one unit of the logical screen.</param>
    public static SKImage Render(Action<SKCanvas> draw, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(Canvas.WIDTH * scale), (int)(Canvas.HEIGHT * scale)));
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        return surface.Snapshot();
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => draw(canvas);
}
