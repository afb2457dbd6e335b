using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// Art that takes long to draw and seldom changes, such as a backdrop. It is drawn once, as sharp as the window shows it, and kept as an
/// image until <see cref="Redraw"/> or another size of the window.
/// </summary>
public class Artwork(Action<SKCanvas> draw) : Element
{
    private SKImage? m_Image;
    private float m_Scale;

    public void Redraw() => m_Scale = 0;

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        var place = canvas.TotalMatrix;
        var scale = MathF.Sqrt(MathF.Abs(place.ScaleX * place.ScaleY - place.SkewX * place.SkewY));
        if (m_Image == null || MathF.Abs(scale / m_Scale - 1) > 0.01f) Draw(canvas, area, scale);
        canvas.DrawImage(m_Image, area, new SKSamplingOptions(SKFilterMode.Linear));
    }

    protected override void OnDestroyed() => m_Image?.Dispose();

    private void Draw(SKCanvas screen, SKRect area, float scale)
    {
        m_Image?.Dispose();
        var info = new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = screen.Context is { } context ? SKSurface.Create(context, true, info) : SKSurface.Create(info);
        surface.Canvas.Scale(info.Width / area.Width, info.Height / area.Height);
        draw(surface.Canvas);
        m_Image = surface.Snapshot();
        m_Scale = scale;
    }
}
