using SkiaSharp;

namespace Starveil.Engine;

/// <summary>An element that is painted by a given piece of code: a backdrop, a decoration, anything without a behaviour.</summary>
public sealed class Artwork(Action<SKCanvas> draw) : Element
{
    protected override void Paint(SKCanvas canvas, SKRect area) => draw(canvas);
}
