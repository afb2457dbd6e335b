using SkiaSharp;

namespace Starveil.Jewels;

/// <summary>
/// The glow and the reflection of a jewel that moves, which change in every frame. They look like those that image filters paint at rest, but need
/// fewer passes. Software renderers wait for each of them.
/// </summary>
internal sealed class MovingLight : IDisposable
{
    // The glow has a lower resolution than the window, which the blur hides.
    private const int CoarsenessOfGlow = 4;

    // The distance between the samples of the blur, as a share of the picture.
    private const float SoftnessOfGlow = 0.017f, SoftnessOfReflection = 0.008f;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private static readonly Lazy<SKRuntimeEffect> Highlights = Effect("""
        uniform shader picture;
        uniform float threshold, strength;

        half4 main(float2 at)
        {
            half4 sum = half4(0);
            for (int x = -1; x <= 1; x += 2)
            {
                for (int y = -1; y <= 1; y += 2)
                {
                    half4 c = picture.eval(at + float2(x, y) / 4);
                    c.rgb /= max(c.a, 0.001);
                    half excess = saturate((dot(c.rgb, half3(0.3, 0.5, 0.2)) - half(threshold)) * half(strength));
                    sum += half4(c.rgb * excess, excess);
                }
            }
            return sum / 4;
        }
        """);

    private static readonly Lazy<SKRuntimeEffect> Blur = Effect("""
        uniform shader picture;
        uniform float softness;

        half4 main(float2 at)
        {
            half4 sum = half4(0);
            for (int x = -1; x <= 1; x++)
                for (int y = -1; y <= 1; y++) sum += picture.eval(at + float2(x, y) * softness) * half((2 - x * x) * (2 - y * y));
            return sum / 16;
        }
        """);

    // The picture is coarse, so enlarging it already blurs it a little.
    private static readonly Lazy<SKRuntimeEffect> Reflection = Effect("""
        uniform shader picture;
        uniform float softness, top, height, shine;

        half4 main(float2 at)
        {
            float2 way = float2(0.5, 1) * softness;
            half4 c = picture.eval(at) * 0.5 + picture.eval(at - way) * 0.25 + picture.eval(at + way) * 0.25;
            return c * half(shine * (1 - (at.y - top) / height));
        }
        """);

    private readonly SKPaint m_Plus = new() { BlendMode = SKBlendMode.Plus };
    private SKSurface? m_Sharp, m_Soft;

    /// <summary>Draws the glow of everything in a picture that is brighter than the threshold, in proportion to the excess.</summary>
    public void DrawGlow(SKCanvas canvas, SKImage picture, SKRect place, float threshold, float strength)
    {
        var size = (int)MathF.Ceiling(place.Width * canvas.TotalMatrix.ScaleX / CoarsenessOfGlow);
        if (m_Sharp?.Canvas.DeviceClipBounds.Width != size)
        {
            m_Sharp?.Dispose();
            m_Soft?.Dispose();
            var info = new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
            (m_Sharp, m_Soft) = (SKSurface.Create(canvas.Context, true, info), SKSurface.Create(canvas.Context, true, info));
        }
        if (m_Sharp == null || m_Soft == null) return;
        var area = SKRect.Create(size, size);
        m_Sharp.Canvas.Clear();
        Fill(m_Sharp.Canvas, area, Highlights.Value, picture, SKMatrix.CreateScale((float)size / picture.Width, (float)size / picture.Height),
            [("threshold", threshold), ("strength", strength)]);
        using var sharp = m_Sharp.Snapshot();
        m_Soft.Canvas.Clear();
        Fill(m_Soft.Canvas, area, Blur.Value, sharp, SKMatrix.Identity, [("softness", size * SoftnessOfGlow)]);
        using var soft = m_Soft.Snapshot();
        canvas.DrawImage(soft, place, Smooth, m_Plus);
    }

    /// <summary>Draws the mirrored picture of a jewel upside down on the floor, where it fades towards the player.</summary>
    /// <param name="edge">The width of the picture of the jewel itself.</param>
    public static void DrawReflection(SKCanvas canvas, SKImage picture, SKRect area, SKRect floor, float edge, float shine)
    {
        var upsideDown = new SKMatrix(area.Width / picture.Width, 0, area.Left, 0, -area.Height / picture.Height, area.Bottom, 0, 0, 1);
        Fill(canvas, floor, Reflection.Value, picture, upsideDown,
            [("softness", edge * SoftnessOfReflection), ("top", floor.Top), ("height", floor.Height), ("shine", shine)]);
    }

    public void Dispose()
    {
        m_Plus.Dispose();
        m_Sharp?.Dispose();
        m_Soft?.Dispose();
    }

    private static void Fill(SKCanvas canvas, SKRect area, SKRuntimeEffect effect, SKImage picture, SKMatrix place,
        ReadOnlySpan<(string Name, float Value)> settings)
    {
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        foreach (var (name, value) in settings) uniforms[name] = value;
        using var source = picture.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth, place);
        using var children = new SKRuntimeEffectChildren(effect) { ["picture"] = source };
        using var shader = effect.ToShader(uniforms, children);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area, paint);
    }

    private static Lazy<SKRuntimeEffect> Effect(string source) =>
        new(() => SKRuntimeEffect.CreateShader(source, out var errors) ?? throw new InvalidOperationException(errors));
}
