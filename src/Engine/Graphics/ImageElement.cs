using SkiaSharp;

namespace Starveil.Engine;

/// <summary>An image on the canvas, also one that changes by itself: a <see cref="RenderTexture"/> shows what was drawn into it last.</summary>
public class ImageElement : Element
{
    // Without mipmaps, which would be kept from the first thing that it showed.
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    public SKImage? Image { get; set; }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        if (Image != null) canvas.DrawImage(Image, area, Smooth);
    }
}
