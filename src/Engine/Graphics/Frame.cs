using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What a layer draws on.</summary>
public sealed class Frame(SKCanvas canvas)
{
    /// <summary>The picture in units of the logical screen.</summary>
    public SKCanvas Canvas { get; } = canvas;
}
