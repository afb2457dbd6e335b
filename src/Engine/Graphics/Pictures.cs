using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture that is painted by code, sharp at any size.</summary>
/// <param name="prepare">See <see cref="IPicture.Prepare"/>. Null if there is nothing to prepare.</param>
public sealed class PaintedPicture(Action<SKCanvas, SKRect> paint, Func<bool>? prepare = null) : IPicture
{
    public void Draw(SKCanvas canvas, SKRect area) => paint(canvas, area);

    public bool Prepare() => prepare?.Invoke() != false;
}

/// <summary>
/// A square picture with many fine strokes. It is painted only once, when it is first shown, and in main memory: a graphics card would take
/// far longer for the first time.
/// </summary>
/// <param name="edge">The length of a side in pixels.</param>
public sealed class FinePicture(Action<SKCanvas, SKRect> paint, int edge) : IPicture
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private Task<SKImage>? m_Image;

    public void Draw(SKCanvas canvas, SKRect area) => canvas.DrawImage((m_Image ??= Task.FromResult(Paint())).Result, area, Smooth);

    public bool Prepare() => (m_Image ??= Task.Run(Paint)).IsCompleted;

    private SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(edge, edge));
        paint(surface.Canvas, SKRect.Create(edge, edge));
        return surface.Snapshot();
    }
}

/// <summary>A bitmap. It fills the whole area, and its edges are cut off if the proportions differ. Once disposed, it shows nothing.</summary>
public sealed class ImagePicture(SKImage image) : IPicture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>The largest side that is accepted. Files with larger pictures could fill the memory.</summary>
    private const int LargestSide = 4096;

    private SKImage? m_Image = image;

    /// <summary>Decodes an image file, which may come from an untrusted source.</summary>
    /// <param name="scale">
    /// The part of the full size that is enough, such as a half. Formats such as JPEG are decoded at that size;
    /// others may keep their full size.
    /// </param>
    /// <exception cref="InvalidDataException">The file is not an image, or it is damaged or too large.</exception>
    public static ImagePicture Decode(byte[] file, float scale = 1)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("Not an image.");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (Math.Max(width, height) > LargestSide) throw new InvalidDataException($"The image is too large: {width} x {height} pixels.");
        var size = codec.GetScaledDimensions(scale);
        using var pixels = SKBitmap.Decode(codec, new SKImageInfo(size.Width, size.Height)) ?? throw new InvalidDataException("It is damaged.");
        pixels.SetImmutable();
        return new ImagePicture(SKImage.FromBitmap(pixels));
    }

    public void Draw(SKCanvas canvas, SKRect area)
    {
        if (m_Image == null) return;
        var scale = MathF.Max(area.Width / m_Image.Width, area.Height / m_Image.Height);
        var (width, height) = (area.Width / scale, area.Height / scale);
        canvas.DrawImage(m_Image, SKRect.Create((m_Image.Width - width) / 2, (m_Image.Height - height) / 2, width, height), area, Smooth);
    }

    /// <summary>Returns the picture as a JPEG file.</summary>
    public byte[] ToJpeg(int quality)
    {
        using var data = m_Image!.Encode(SKEncodedImageFormat.Jpeg, quality);
        return data.ToArray();
    }

    public void Dispose()
    {
        m_Image?.Dispose();
        m_Image = null;
    }
}
