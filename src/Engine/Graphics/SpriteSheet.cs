using System.Collections.Concurrent;
using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A part of a sheet, in pixels of its full size.</summary>
public readonly record struct SpritePicture(SpriteSheet Sheet, SKRect Area)
{
    /// <summary>Paints a picture on a new sheet that contains nothing else. The size is in pixels.</summary>
    public static SpritePicture Paint(int width, int height, Action<SKCanvas> paint)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        paint(surface.Canvas);
        return new SpritePicture(new SpriteSheet(surface.Snapshot()), SKRect.Create(width, height));
    }
}

/// <summary>
/// Many pictures in one image. Besides the full-size image, the sheet keeps one that is scaled to the size at which bodies show most of its
/// pictures: that one looks sharp, and hundreds of sprites can be drawn from it quickly.
/// </summary>
/// <param name="tile">
/// The size in pixels of the tiles that the sheet consists of. When the sheet is scaled, their edges stay on whole pixels. If 0, the sheet is
/// always drawn from its full size.
/// </param>
public sealed class SpriteSheet(SKImage full, int tile = 0) : IDisposable
{
    /// <summary>How many pictures are drawn before the scale is checked again: about a second of a full board.</summary>
    private const int Patience = 4000;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>The pictures drawn in full quality, cut out so that the graphics card does not have to load the whole sheet for them.</summary>
    private readonly ConcurrentDictionary<SKRect, SKImage> m_Cut = [];

    private SKImage? m_Fitted;
    private int m_Drawn;

    // The scale that most drawn pictures need. Each picture votes for or against it; when no votes are left, the next picture's scale takes over.
    private float m_Wanted;
    private int m_Votes;

    /// <summary>The image that bodies are drawn from.</summary>
    internal SKImage Fitted => m_Fitted ?? full;

    /// <summary>The scale of <see cref="Fitted"/> relative to the full-size image.</summary>
    internal float Scale { get; private set; } = 1;

    /// <summary>Draws a picture into an area of the canvas, in the best quality at any size. Does nothing if the sheet has no such picture.</summary>
    public void Draw(SKCanvas canvas, SKRect picture, SKRect area)
    {
        if (!new SKRect(0, 0, full.Width, full.Height).Contains(picture)) return;
        canvas.DrawImage(m_Cut.GetOrAdd(picture, static (cut, full) => full.Subset(SKRectI.Round(cut)), full), area, Smooth);
    }

    /// <summary>Draws many pictures in one call, in the same quality.</summary>
    public void Draw(SKCanvas canvas, SKRect[] pictures, SKRotationScaleMatrix[] places) => canvas.DrawAtlas(full, pictures, places, Smooth);

    /// <summary>Paints over the image that bodies are drawn from, in pixels of the full size. This lasts until <see cref="Refit"/>.</summary>
    public void Retouch(Stage stage, Action<SKCanvas> paint)
    {
        if (m_Fitted is not { } image) return;
        using var surface = stage.Offscreen(image.Width, image.Height);
        stage.Paint(surface, canvas =>
        {
            canvas.Clear();
            canvas.DrawImage(image, 0, 0, new SKSamplingOptions());
            canvas.Scale(Scale);
            paint(canvas);
        });
        image.Dispose();
        m_Fitted = surface.Snapshot();
    }

    /// <summary>Drops the image that bodies are drawn from. A new one is made when it is needed.</summary>
    public void Refit()
    {
        m_Fitted?.Dispose();
        (m_Fitted, Scale) = (null, 1);
    }

    public void Dispose()
    {
        m_Fitted?.Dispose();
        foreach (var picture in m_Cut.Values) picture.Dispose();
        full.Dispose();
    }

    /// <summary>Must be called before a picture is drawn, with the pixels on the screen per pixel of the full size.</summary>
    internal void ShownAt(float scale, SKCanvas canvas)
    {
        if (tile == 0) return;
        var fitting = MathF.Min(MathF.Ceiling(scale * tile / 2) * 2 / tile, 1);
        if (m_Votes == 0) m_Wanted = fitting;
        m_Votes += fitting == m_Wanted ? 1 : -1;
        if (m_Fitted != null && ++m_Drawn < Patience) return;

        if (m_Wanted != Scale && (m_Fitted == null || m_Votes > Patience / 4)) FitTo(m_Wanted, canvas);
        m_Drawn = m_Votes = 0;
    }

    private void FitTo(float scale, SKCanvas canvas)
    {
        var (width, height) = ((int)MathF.Ceiling(full.Width * scale), (int)MathF.Ceiling(full.Height * scale));
        using var fitted = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        full.ScalePixels(fitted.PeekPixels(), Smooth);
        fitted.SetImmutable();
        m_Fitted?.Dispose();
        m_Fitted = SKImage.FromBitmap(fitted);
        Scale = scale;
    }
}
