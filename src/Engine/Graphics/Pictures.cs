using SkiaSharp;

namespace Starveil.Engine;

/// <summary>A picture that code paints, sharp in every size.</summary>
public sealed class PaintedPicture(Action<SKCanvas, SKRect> paint) : IPicture
{
    public void Draw(SKCanvas canvas, SKRect area) => paint(canvas, area);
}

/// <summary>
/// A square picture of many fine strokes, which is painted once, in ordinary memory, when it is first shown. A graphics card takes far longer for
/// the first time.
/// </summary>
/// <param name="edge">In pixels.</param>
public sealed class FinePicture(Action<SKCanvas, SKRect> paint, int edge) : IPicture
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private SKImage? m_Image;

    public void Draw(SKCanvas canvas, SKRect area) => canvas.DrawImage(m_Image ??= Paint(), area, Smooth);

    private SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(edge, edge));
        paint(surface.Canvas, SKRect.Create(edge, edge));
        return surface.Snapshot();
    }
}

/// <summary>A picture of pixels. Where its shape is not that of the area, its edges are cut off. Once disposed it shows nothing.</summary>
public sealed class ImagePicture(SKImage image) : IPicture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    /// <summary>Files with larger pictures would fill the memory.</summary>
    private const int LargestSide = 4096;

    private SKImage? m_Image = image;

    /// <summary>Reads the picture of a file, which may come from anywhere.</summary>
    /// <param name="scale">
    /// What is enough of its size, such as a half. Photographs and paintings are read as small; other files may stay as they are.
    /// </param>
    /// <exception cref="InvalidDataException">It is none, or damaged, or too large.</exception>
    public static ImagePicture Decode(byte[] file, float scale = 1)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("It is no picture.");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (Math.Max(width, height) > LargestSide) throw new InvalidDataException($"{width} x {height} pixels are too many.");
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

    /// <summary>The picture as a file.</summary>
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
