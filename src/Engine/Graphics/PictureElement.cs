using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Shows a picture over its whole area. One that changes by itself belongs into an <see cref="ImageElement"/>.</summary>
public class PictureElement : Element
{
    public IPicture? Picture { get; set => Repaint(ref field, value); }

    protected override void Paint(SKCanvas canvas, SKRect area) => Picture?.Draw(canvas, area);
}
