using SkiaSharp;

namespace Starveil.Engine;

/// <summary>What a layer draws on.</summary>
/// <param name="stage">Draws the 3D world; null without a window, where only the canvas can be drawn.</param>
/// <param name="pixelsPerUnit">Pixels of the window for one unit of the logical screen.</param>
public sealed class Frame(SKCanvas canvas, Stage? stage = null, float pixelsPerUnit = 1)
{
    /// <summary>The canvas to draw on, in units of the logical screen.</summary>
    public SKCanvas Canvas { get; } = canvas;

    public Stage? Stage { get; } = stage;

    public float PixelsPerUnit { get; } = pixelsPerUnit;
}
