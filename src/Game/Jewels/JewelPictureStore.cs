/*
 * Stores encoded pictures in a folder named after a fingerprint of the program and its content
 * files, so a change to either leads to a new folder and stale pictures are not found. Load and
 * Save both get their path from PathOf, whose first use computes the fingerprint. Errors while
 * reading or writing a picture are logged: a failed Load counts as a missing picture, a failed
 * Save ends saving for this instance.
 */
using System.Security.Cryptography;
using SkiaSharp;

namespace Starveil.Jewels;

/// <summary>
/// Caches photographs of jewels on the disk. The folder's name is a hash of everything that they depend on: the recipes, the shaders and the program
/// itself.
/// </summary>
internal sealed class JewelPictureStore(string folder)
{
    private const string Prefix = "jewels-";
    private const int Quality = 94;

    /// <summary>
    /// Lazy because the fingerprint reads every shader and jewel file. It is computed once, so
    /// content that changes later in the run does not move the folder.
    /// </summary>
    private readonly Lazy<string> m_Folder = new(() => Path.Combine(folder, Prefix + Fingerprint()));
    private bool m_CannotSave;

    /// <summary>Loads a photograph; null if there is none or its file is damaged.</summary>
    public ImagePicture? Load(string name)
    {
        var path = PathOf(name);
        if (!File.Exists(path)) return null;
        try
        {
            return ImagePicture.Decode(File.ReadAllBytes(path));
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning($"[JewelPictureStore] {path} cannot be read and will be rendered again: {cause.Message}");
            return null;
        }
    }

    public void Save(string name, SKImage photo)
    {
        if (m_CannotSave) return;
        try
        {
            if (!Directory.Exists(m_Folder.Value)) MakeFolder();
            using var file = photo.Encode(SKEncodedImageFormat.Webp, Quality);
            SafeFile.Write(PathOf(name), file.AsSpan());
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            m_CannotSave = true;
            Log.Warning($"[JewelPictureStore] The pictures of jewels could not be cached: {cause.Message}");
        }
    }

    private void MakeFolder()
    {
        // GetDirectories throws if the parent folder is missing, which Save would take for a
        // failed write and stop saving.
        if (Directory.Exists(folder))
            foreach (var outdated in Directory.GetDirectories(folder, Prefix + "*")) Directory.Delete(outdated, recursive: true);
        Directory.CreateDirectory(m_Folder.Value);
    }

    private string PathOf(string name) => Path.Combine(m_Folder.Value, name + ".webp");

    private static string Fingerprint()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(JewelPictureStore).Module.ModuleVersionId.ToByteArray());
        // Sorted because the file system guarantees no order, and another order would give another
        // hash for the same content.
        foreach (var area in new[] { "shaders", "jewels" })
            foreach (var file in Directory.GetFiles(ContentFiles.Find(area), "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                hash.AppendData(File.ReadAllBytes(file));
        // Eight bytes give 16 hex digits, which keeps the folder's name short.
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 8));
    }
}
