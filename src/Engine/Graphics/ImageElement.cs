using SkiaSharp;

namespace Starveil.Engine;

/// <summary>An image on the canvas that may change by itself: that of a <see cref="RenderTexture"/> shows what was last drawn into it.</summary>
public class ImageElement : Element
{
    // Without mipmaps, because they would keep showing the first content.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    public SKImage? Image { get; set; }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        if (Image != null) canvas.DrawImage(Image, area, Smooth);
    }
}
