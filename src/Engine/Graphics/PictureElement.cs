using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Shows a picture over its whole area. One that changes by itself belongs into an <see cref="ImageElement"/>.</summary>
public class PictureElement : Element
{
    private readonly LatestOnly m_Requests = new();

    public IPicture? Picture
    {
        get;
        set
        {
            m_Requests.Cancel();
            Repaint(ref field, value);
        }
    }

    /// <summary>
    /// How much of the picture is seen. Unlike <see cref="Element.Alpha"/> it is painted into the picture and costs a frame nothing.
    /// </summary>
    public float Strength { get; set => Repaint(ref field, value); } = 1;

    /// <summary>
    /// Shows something until the real picture comes. The result takes that one, and ignores it when anything else has been shown here since.
    /// </summary>
    public Action<IPicture?> ShowMeanwhile(IPicture? placeholder)
    {
        Picture = placeholder;
        var request = m_Requests.Next();
        return picture =>
        {
            if (request.IsLatest && !IsDestroyed) Picture = picture;
        };
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (Strength >= 1)
        {
            Picture?.Draw(canvas, area);
            return;
        }
        using var paint = new SKPaint { Color = SKColors.White.Scaled(Strength) };
        canvas.SaveLayer(area, paint);
        Picture?.Draw(canvas, area);
        canvas.Restore();
    }
}
