using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A layer that covers what is behind it with a frozen, blurred and tinted picture of that. The picture is taken when the layer appears.
/// </summary>
public sealed class Veil : SceneObject, ILayer
{
    /// <summary>The picture is smaller than the screen by this factor, which the blur hides.</summary>
    private const int Coarseness = 4;

    private readonly SKPaint m_Paint = new();
    private SKImage? m_Behind;
    private int m_Blurred;

    public int Order { get; set; }

    /// <summary>Laid over the picture.</summary>
    public SKColor Color { get; set; } = SKColors.Transparent;

    /// <summary>The opacity of the whole layer, from 0 to 1.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>The softness of each pass, in units of the logical screen.</summary>
    public float Blur { get; set; }

    /// <summary>How many times the picture is blurred. It may grow while the layer is shown.</summary>
    public int Passes { get; set; } = 1;

    void ILayer.Draw(Frame frame)
    {
        // Some canvases only record what is drawn, so there is no picture yet.
        if (Strength <= 0 || frame.Canvas.Surface == null) return;
        var canvas = frame.Canvas;
        var screen = new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT);
        m_Behind ??= Take(canvas, frame.PixelsPerUnit);
        for (; m_Blurred < Passes; m_Blurred++) Soften(canvas);
        m_Paint.Color = SKColors.White.Scaled(Strength);
        canvas.DrawImage(m_Behind, screen, new SKSamplingOptions(SKFilterMode.Linear), m_Paint);
        if (Color.Alpha == 0) return;
        m_Paint.Color = Color.Scaled(Strength);
        canvas.DrawRect(screen, m_Paint);
    }

    protected override void OnEnabled() => World!.Layers.Add(this);

    protected override void OnDisabled()
    {
        World!.Layers.Remove(this);
        m_Behind?.Dispose();
        (m_Behind, m_Blurred) = (null, 0);
    }

    protected override void OnDestroyed() => m_Paint.Dispose();

    private static SKImage Take(SKCanvas canvas, float pixelsPerUnit)
    {
        var info = new SKImageInfo((int)(Canvas.WIDTH * pixelsPerUnit / Coarseness), (int)(Canvas.HEIGHT * pixelsPerUnit / Coarseness),
            SKColorType.Rgba8888, SKAlphaType.Premul);
        var place = canvas.TotalMatrix.MapRect(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT));
        using var picture = canvas.Surface!.Snapshot();
        using var surface = Create(canvas, info);
        surface.Canvas.DrawImage(picture, place, SKRect.Create(info.Width, info.Height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return surface.Snapshot();
    }

    /// <summary>Blurs the picture once more.</summary>
    private void Soften(SKCanvas canvas)
    {
        using var before = m_Behind!;
        using var surface = Create(canvas, before.Info);
        var softness = Blur * before.Width / Canvas.WIDTH;
        using var filter = SKImageFilter.CreateBlur(softness, softness, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { ImageFilter = filter };
        surface.Canvas.DrawImage(before, 0, 0, new SKSamplingOptions(), paint);
        m_Behind = surface.Snapshot();
    }

    private static SKSurface Create(SKCanvas canvas, SKImageInfo info) =>
        canvas.Context is { } context ? SKSurface.Create(context, true, info) : SKSurface.Create(info);
}
