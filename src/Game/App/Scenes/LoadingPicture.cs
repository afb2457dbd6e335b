using SkiaSharp;

namespace Starveil.App;

/// <summary>
/// A picture for a loading screen. It is painted on another thread, because the first strokes of a graphics card take far longer than those of
/// a processor, and loading is when there is no time for it.
/// </summary>
/// <param name="area">Where it lies on the logical screen. Whatever leaves it is cut off.</param>
public sealed class LoadingPicture(Action<SKCanvas> paint, SKRect area)
{
    private const float PixelsPerUnit = 0.5f;

    private Task<SKImage>? m_Image;

    public LoadingPicture(Action<SKCanvas> paint) : this(paint, new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT)) { }

    /// <summary>Begins to paint, so that it is there when it is shown.</summary>
    public void Prepare() => m_Image ??= Task.Run(Paint);

    public void Draw(SKCanvas canvas)
    {
        Prepare();
        canvas.DrawImage(m_Image!.Result, area, new SKSamplingOptions(SKFilterMode.Linear));
    }

    private SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(area.Width * PixelsPerUnit), (int)(area.Height * PixelsPerUnit)));
        surface.Canvas.Scale(PixelsPerUnit);
        surface.Canvas.Translate(-area.Left, -area.Top);
        paint(surface.Canvas);
        return surface.Snapshot();
    }
}
