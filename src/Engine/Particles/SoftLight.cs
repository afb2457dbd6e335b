/*
 * Paints a radial fade once into a shared one-picture sheet, from which trails and particles
 * without pictures are drawn.
 */
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A white dot that fades towards its edge, used for glints, sparks and trails.</summary>
internal static class SoftLight
{
    private const int Size = 64;

    public static readonly SpritePicture Picture = new(new SpriteSheet(Paint()), new SKRect(0, 0, Size, Size));

    private static SKImage Paint()
    {
        const float middle = Size / 2f;
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        SKColor[] fade = [SKColors.White, SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(35), SKColors.White.WithAlpha(0)];
        // Alpha falls to 150 at 8 pixels from the middle and to 0 at 32; Clamp continues that last
        // colour, so the square's corners stay transparent.
        using var shader = SKShader.CreateRadialGradient(new SKPoint(middle, middle), middle, fade, [0, 0.25f, 0.6f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        // The image stays valid after the surface is disposed.
        return surface.Snapshot();
    }
}
