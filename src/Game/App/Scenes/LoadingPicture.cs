using SkiaSharp;

namespace Starveil.App;

/// <summary>
/// A picture for a loading screen. The processor paints it on another thread, because a graphics card needs far longer for its first strokes, and
/// there is no time for that during loading.
/// </summary>
/// <param name="area">The place of the picture on the logical screen. Anything outside is cut off.</param>
public sealed class LoadingPicture(Action<SKCanvas> paint, SKRect area)
{
    private const float PixelsPerUnit = 0.5f;

    private Task<SKImage>? m_Image;

    /// <summary>The picture that covers the start of the program.</summary>
    public static LoadingPicture Boot { get; } = new(LoadingArt.Boot);

    public LoadingPicture(Action<SKCanvas> paint) : this(paint, new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT)) { }

    /// <summary>The picture at half the size of the logical screen. Waits until it has been painted.</summary>
    public SKImage Image
    {
        get
        {
            Prepare();
            return m_Image!.Result;
        }
    }

    /// <summary>Starts painting in the background, so that the picture is ready when it is shown.</summary>
    public void Prepare() => m_Image ??= Task.Run(Paint);

    public void Draw(SKCanvas canvas) => canvas.DrawImage(Image, area, new SKSamplingOptions(SKFilterMode.Linear));

    private SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(area.Width * PixelsPerUnit), (int)(area.Height * PixelsPerUnit)));
        surface.Canvas.Scale(PixelsPerUnit);
        surface.Canvas.Translate(-area.Left, -area.Top);
        paint(surface.Canvas);
        return surface.Snapshot();
    }
}
