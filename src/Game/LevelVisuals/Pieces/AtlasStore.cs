using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>
/// Keeps the baked atlas in a folder, so that only the first start has to bake it. The file name contains a hash of the shaders and the list of
/// sprites: if either changes, the atlas is baked again.
/// </summary>
internal sealed class AtlasStore(string folder)
{
    /// <summary>Raise it when the baker's own drawing changes.</summary>
    private const int Revision = 3;

    private readonly string m_File = Path.Combine(folder, $"atlas-{Fingerprint()}.png");

    /// <summary>The saved picture, or null when there is none that fits.</summary>
    public SKImage? Load()
    {
        using var codec = File.Exists(m_File) ? SKCodec.Create(m_File) : null;
        if (codec?.Info.Height != AtlasLayout.Height) return null;

        // Decode the pixels here, because a truncated file would otherwise pass as a whole picture.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new SKBitmap(info);
        if (codec.GetPixels(info, pixels.GetPixels()) != SKCodecResult.Success)
        {
            pixels.Dispose();
            return null;
        }
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    public void Save(SKImage picture)
    {
        Directory.CreateDirectory(folder);
        foreach (var outdated in Directory.GetFiles(folder, "atlas-*")) File.Delete(outdated);
        using var pixels = picture.PeekPixels();
        using var png = pixels?.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))
            ?? throw new InvalidOperationException("The atlas cannot be written as a picture.");
        SafeFile.Write(m_File, png.AsSpan());
    }

    private static string Fingerprint()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var shader in Directory.GetFiles(ContentFiles.Find("shaders"), "*.glsl", SearchOption.AllDirectories)
            .Order(StringComparer.Ordinal))
        {
            hash.AppendData(File.ReadAllBytes(shader));
        }
        foreach (var sprite in Enum.GetValues<Sprite>()) hash.AppendData(Encoding.UTF8.GetBytes($"{sprite} {SpriteModel.Of(sprite)}"));
        return $"{Revision}-{Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 8))}";
    }
}
