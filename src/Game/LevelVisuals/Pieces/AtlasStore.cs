using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Starveil.LevelVisuals;

/// <summary>
/// Keeps the baked atlas in a folder. The file name contains a hash of the shaders and the list of sprites: if either changes, the atlas is baked
/// again. The game comes with a baked atlas, so players have to wait for that only if the file in content/pictures is outdated.
/// </summary>
internal sealed class AtlasStore(string folder)
{
    /// <summary>The files in content/shaders that draw pieces, besides the sculptures.</summary>
    private static readonly string[] Shaders = ["facets", "gem", "gem_vertex", "quad_vertex", "sculpture", "studio"];

    /// <summary>Raise it when the baker's own drawing changes.</summary>
    private const int Revision = 3;

    private readonly string m_File = Path.Combine(folder, $"atlas-{Fingerprint()}.png");

    /// <summary>The atlas that comes with the game.</summary>
    public static AtlasStore Shipped => new(ContentFiles.Find("pictures"));

    /// <summary>The saved picture, or null when there is none that fits.</summary>
    public SKImage? Load()
    {
        using var codec = File.Exists(m_File) ? SKCodec.Create(m_File) : null;
        if (codec?.Info.Height != AtlasLayout.Height) return null;

        // Decode the pixels here, because a truncated file would otherwise pass as a whole picture.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new SKBitmap(info);
        Memory.ExpectFilling(pixels.GetPixels(), pixels.ByteCount);
        if (codec.GetPixels(info, pixels.GetPixels()) != SKCodecResult.Success)
        {
            pixels.Dispose();
            return null;
        }
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    /// <param name="small">Takes ten times as long for a file that is a quarter smaller.</param>
    public void Save(SKImage picture, bool small = false)
    {
        Directory.CreateDirectory(folder);
        foreach (var outdated in Directory.GetFiles(folder, "atlas-*")) File.Delete(outdated);
        using var pixels = picture.PeekPixels();
        var options = small ? new SKPngEncoderOptions(SKPngEncoderFilterFlags.AllFilters, 9) : new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1);
        using var png = pixels?.Encode(options) ?? throw new InvalidOperationException("The atlas cannot be encoded as an image.");
        SafeFile.Write(m_File, png.AsSpan());
    }

    private static string Fingerprint()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var sculptures = Directory.GetFiles(ContentFiles.Find("shaders/sculptures"), "*.glsl").Order(StringComparer.Ordinal);
        foreach (var shader in Shaders.Select(name => ContentFiles.Find($"shaders/{name}.glsl")).Concat(sculptures))
            hash.AppendData(File.ReadAllBytes(shader));
        foreach (var sprite in Enum.GetValues<Sprite>()) hash.AppendData(Encoding.UTF8.GetBytes($"{sprite} {SpriteModel.Of(sprite)}"));
        return $"{Revision}-{Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 8))}";
    }
}
