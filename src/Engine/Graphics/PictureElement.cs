using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Shows a picture over its whole area. If the picture changes by itself, use an <see cref="ImageElement"/> instead.</summary>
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

    /// <summary>The opacity of the picture. Unlike <see cref="Element.Alpha"/>, it is painted into the picture and costs nothing per frame.</summary>
    public float Strength { get; set => Repaint(ref field, value); } = 1;

    /// <summary>
    /// Shows a placeholder until the real picture is loaded. Pass that to the returned action, which ignores it if another
    /// picture has been set meanwhile.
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

    protected override bool IsReadyToPaint => Picture?.Prepare() != false;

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
