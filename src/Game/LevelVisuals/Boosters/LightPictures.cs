using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>White shapes of light, from which the effects of boosters are made.</summary>
public static class LightPictures
{
    /// <summary>The width and height of each picture in pixels.</summary>
    public const int SIZE = 128;

    private static readonly SpriteSheet Sheet = new(Paint(Tail, Wave, Star));

    /// <summary>The trail of something that flies fast to the right: bright at the right end.</summary>
    public static readonly SpritePicture Streak = At(0);

    /// <summary>A thin circle, soft on the inside: the front of a blast.</summary>
    public static readonly SpritePicture Ring = At(1);

    /// <summary>A star with four points, like the glint of a facet.</summary>
    public static readonly SpritePicture Glint = At(2);

    private static SpritePicture At(int index) => new(Sheet, SKRect.Create(index * SIZE, 0, SIZE, SIZE));

    private static SKImage Paint(params Action<SKCanvas>[] shapes)
    {
        using var surface = SKSurface.Create(new SKImageInfo(shapes.Length * SIZE, SIZE, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        for (var i = 0; i < shapes.Length; i++)
        {
            canvas.Save();
            // One pixel stays free on each side, so that neighbours do not shine through.
            canvas.ClipRect(SKRect.Create(i * SIZE + 1, 1, SIZE - 2, SIZE - 2));
            canvas.Translate((i + 0.5f) * SIZE, SIZE / 2f);
            canvas.Scale(SIZE / 2f - 1);
            shapes[i](canvas);
            canvas.Restore();
        }
        return surface.Snapshot();
    }

    private static void Tail(SKCanvas canvas)
    {
        using var shape = new SKPathBuilder();
        shape.MoveTo(-1, 0);
        shape.CubicTo(0, -0.12f, 0.6f, -0.42f, 0.86f, -0.36f);
        shape.ArcTo(new SKPoint(0.14f, 0.36f), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, new SKPoint(0.86f, 0.36f));
        shape.CubicTo(0.6f, 0.42f, 0, 0.12f, -1, 0);
        using var path = shape.Detach();
        Fill(canvas, path, 0.10f, Along(-1, Fade(0, 90, 255)));
        canvas.Scale(1, 0.4f);
        Fill(canvas, path, 0.05f, Along(-0.6f, Fade(0, 120, 255)));

        static SKShader Along(float start, SKColor[] fade) =>
            SKShader.CreateLinearGradient(new SKPoint(start, 0), new SKPoint(0.9f, 0), fade, SKShaderTileMode.Clamp);
    }

    private static void Wave(SKCanvas canvas)
    {
        float[] places = [0, 0.45f, 0.78f, 0.89f, 0.94f, 1];
        using var shader = SKShader.CreateRadialGradient(SKPoint.Empty, 1, Fade(0, 0, 60, 255, 110, 0), places, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawPaint(paint);
    }

    private static void Star(SKCanvas canvas)
    {
        using var shape = new SKPathBuilder();
        shape.MoveTo(0, -1);
        foreach (var (x, y) in ((float, float)[])[(1, 0), (0, 1), (-1, 0), (0, -1)]) shape.CubicTo(0, 0, 0, 0, x, y);
        using var path = shape.Detach();
        Fill(canvas, path, 0.02f, SKShader.CreateRadialGradient(SKPoint.Empty, 1, Fade(255, 255, 90, 0), SKShaderTileMode.Clamp));
        using var shader = SKShader.CreateRadialGradient(SKPoint.Empty, 0.35f, Fade(180, 50, 0), SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawCircle(0, 0, 0.35f, paint);
    }

    private static void Fill(SKCanvas canvas, SKPath path, float softness, SKShader shader)
    {
        using (shader)
        {
            using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader, MaskFilter = blur };
            canvas.DrawPath(path, paint);
        }
    }

    private static SKColor[] Fade(params byte[] strengths) => [.. strengths.Select(SKColors.White.WithAlpha)];
}
