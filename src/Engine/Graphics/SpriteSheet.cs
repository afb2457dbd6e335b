using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A part of a sheet, in pixels of its full size.</summary>
public readonly record struct SpritePicture(SpriteSheet Sheet, SKRect Area);

/// <summary>
/// Many pictures in one image. It comes in two sizes: the full one for icons of any size, and one that fits the size at which most of its
/// pictures are shown, which is sharp and cheap to draw by the hundred.
/// </summary>
public sealed class SpriteSheet : IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKImage m_Full;

    public SpriteSheet(SKImage full) => m_Full = Fitted = full;

    /// <summary>The image of the fitted size.</summary>
    public SKImage Fitted { get; private set; }

    /// <summary>How large the fitted image is, measured by the full one.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Resamples the sheet for pictures that are shown at this share of their full size.</summary>
    /// <param name="stage">Keeps the result where it is drawn; null without a window.</param>
    public void FitTo(float scale, Stage? stage)
    {
        if (scale == Scale) return;
        var info = new SKImageInfo((int)MathF.Round(m_Full.Width * scale), (int)MathF.Round(m_Full.Height * scale), SKColorType.Rgba8888,
            SKAlphaType.Premul);
        using var surface = stage?.Offscreen(info.Width, info.Height) ?? SKSurface.Create(info);
        if (stage != null) stage.Paint(surface, Resample);
        else Resample(surface.Canvas);
        ReleaseFitted();
        Fitted = surface.Snapshot();
        Scale = scale;

        void Resample(SKCanvas canvas) => canvas.DrawImage(m_Full, SKRect.Create(info.Width, info.Height), Smooth);
    }

    /// <summary>Draws a picture into an area of the canvas, in the best quality.</summary>
    public void Draw(SKCanvas canvas, SKRect picture, SKRect area, SKPaint? paint = null) =>
        canvas.DrawImage(m_Full, picture, area, Smooth, paint);

    public void Dispose()
    {
        ReleaseFitted();
        m_Full.Dispose();
    }

    private void ReleaseFitted()
    {
        if (Fitted != m_Full) Fitted.Dispose();
    }
}
