using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A layer that covers what is behind it with a colour and a blur: to fade out the whole screen, or to dim it behind a popup. The blurred
/// picture is taken when the layer appears and does not change after that.
/// </summary>
public sealed class Veil : SceneObject, ILayer
{
    /// <summary>The blurred picture is smaller than the screen by this factor, which the blur hides.</summary>
    private const int Coarseness = 4;

    private readonly SKPaint m_Paint = new();
    private SKImage? m_Behind;

    public int Order { get; set; }

    public SKColor Color { get; set; } = SKColors.Black;

    /// <summary>The opacity of the whole layer, from 0 to 1.</summary>
    public float Strength { get; set; }

    /// <summary>The softness in units of the logical screen; 0 leaves what is behind the layer sharp and moving.</summary>
    public float Blur { get; set; }

    void ILayer.Draw(Frame frame)
    {
        if (Strength <= 0) return;
        var canvas = frame.Canvas;
        var screen = new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT);
        if (Blur > 0)
        {
            m_Behind ??= Take(canvas, frame.PixelsPerUnit);
            m_Paint.Color = SKColors.White.Scaled(Strength);
            canvas.DrawImage(m_Behind, screen, new SKSamplingOptions(SKFilterMode.Linear), m_Paint);
        }
        m_Paint.Color = Color.Scaled(Strength);
        canvas.DrawRect(screen, m_Paint);
    }

    protected override void OnEnabled() => World!.Layers.Add(this);

    protected override void OnDisabled()
    {
        World!.Layers.Remove(this);
        m_Behind?.Dispose();
        m_Behind = null;
    }

    private SKImage Take(SKCanvas canvas, float pixelsPerUnit)
    {
        var info = new SKImageInfo((int)(Canvas.WIDTH * pixelsPerUnit / Coarseness), (int)(Canvas.HEIGHT * pixelsPerUnit / Coarseness),
            SKColorType.Rgba8888, SKAlphaType.Premul);
        var place = canvas.TotalMatrix.MapRect(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT));
        using var picture = canvas.Surface!.Snapshot();
        using var surface = canvas.Context is { } context ? SKSurface.Create(context, true, info) : SKSurface.Create(info);
        var softness = Blur * pixelsPerUnit / Coarseness;
        using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(softness, softness, SKShaderTileMode.Clamp) };
        surface.Canvas.DrawImage(picture, place, SKRect.Create(info.Width, info.Height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
        return surface.Snapshot();
    }
}
