using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture that code paints, sharp in every size.</summary>
public sealed class PaintedPicture(Action<SKCanvas, SKRect> paint) : IPicture
{
    public void Draw(SKCanvas canvas, SKRect area) => paint(canvas, area);
}

/// <summary>A picture of pixels. Once disposed it shows nothing.</summary>
public sealed class ImagePicture(SKImage image) : IPicture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private SKImage? m_Image = image;

    public void Draw(SKCanvas canvas, SKRect area)
    {
        if (m_Image != null) canvas.DrawImage(m_Image, area, Smooth);
    }

    public void Dispose()
    {
        m_Image?.Dispose();
        m_Image = null;
    }
}
