using System.Reflection;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Starveil.Audio;

/// <summary>
/// Keeps rendered sounds as files that any player of sounds opens. Their folder is named by the source code of the synthesiser and the
/// scores, so that a change of it asks for new ones.
/// </summary>
internal sealed class SoundStore(string folder)
{
    private const int SealLength = SHA256.HashSizeInBytes;

    /// <summary>What is larger, in bytes, stays in its file: pieces of music.</summary>
    private const int LargestInMemory = 4 << 20;

    private static readonly string Fingerprint =
        typeof(SoundStore).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(entry => entry.Key == "SoundFingerprint").Value!;

    private readonly string m_Folder = Path.Combine(folder, Fingerprint);
    private bool m_CannotSave;

    /// <summary>Null when there is no such sound or its file is damaged.</summary>
    public ISamples? Load(string name)
    {
        var path = PathOf(name);
        if (!File.Exists(path)) return null;
        try
        {
            var header = Header([]);
            using (var file = File.OpenRead(path))
            {
                file.ReadAtLeast(header, header.Length, throwOnEndOfStream: false);
                if (file.Length > LargestInMemory)
                {
                    var length = (int)(file.Length - header.Length);
                    if (header.AsSpan().SequenceEqual(Header(length, SHA256.HashData(file))))
                        return new SamplesInFile(File.OpenHandle(path), header.Length, length / sizeof(short) / 2);
                }
                else
                {
                    var samples = new short[Math.Max(0, file.Length - header.Length) / sizeof(short)];
                    var data = MemoryMarshal.AsBytes(samples.AsSpan());
                    file.ReadAtLeast(data, data.Length, throwOnEndOfStream: false);
                    if (header.AsSpan().SequenceEqual(Header(data))) return new SamplesInMemory(samples);
                }
            }
            Log.Warning($"[SoundStore] {path} is damaged and will be made again.");
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[SoundStore] {path} cannot be read and will be made again: {cause.Message}");
        }
        return null;
    }

    public void Save(string name, short[] samples)
    {
        if (m_CannotSave) return;
        try
        {
            if (!Directory.Exists(m_Folder)) MakeFolder();
            var data = MemoryMarshal.AsBytes(samples.AsSpan());
            SafeFile.Write(PathOf(name), [.. Header(data), .. data]);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            m_CannotSave = true;
            Log.Warning($"[SoundStore] The sounds could not be cached: {cause.Message}");
        }
    }

    /// <summary>Makes room for this state of the synthesiser in place of all others.</summary>
    private void MakeFolder()
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(m_Folder);
    }

    private string PathOf(string name) => Path.Combine(m_Folder, name + ".wav");

    /// <summary>The header of a WAV file, with a hash by which damaged samples are detected.</summary>
    private static byte[] Header(ReadOnlySpan<byte> data) => Header(data.Length, SHA256.HashData(data));

    private static byte[] Header(int length, byte[] seal)
    {
        var header = new MemoryStream();
        using var writer = new BinaryWriter(header);
        writer.Write("RIFF"u8);
        writer.Write(4 + 8 + 16 + 8 + SealLength + 8 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)2);
        writer.Write(SoundMixer.RATE);
        writer.Write(SoundMixer.RATE * 4);
        writer.Write((short)4);
        writer.Write((short)16);
        writer.Write("seal"u8);
        writer.Write(SealLength);
        writer.Write(seal);
        writer.Write("data"u8);
        writer.Write(length);
        return header.ToArray();
    }
}
