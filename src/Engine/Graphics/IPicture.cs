using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture of the interface: part of a sheet, an image, or code that paints. It fills whatever area it is given.</summary>
public interface IPicture
{
    void Draw(SKCanvas canvas, SKRect area);

    /// <summary>Starts the work in the background that <see cref="Draw"/> would otherwise wait for. Returns true when the work is done.</summary>
    bool Prepare() => true;
}
