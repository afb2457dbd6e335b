using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture of the interface: part of a sheet, an image, or code that paints. It fills whatever area it is given.</summary>
public interface IPicture
{
    void Draw(SKCanvas canvas, SKRect area);

    /// <summary>Starts in the background what <see cref="Draw"/> would otherwise wait for. Returns true once it is done.</summary>
    bool Prepare() => true;
}
