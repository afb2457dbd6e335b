using Starveil.Entrances;

namespace Starveil.Backend.Gallery;

/// <summary>
/// Paints entrances, which keeps a core busy for two seconds: half of them paint, and everybody else waits in line. The latest pictures are kept as
/// files; any other is painted again when somebody wants to see it.
/// </summary>
internal sealed class Atelier(ServerSettings settings)
{
    private const int LongestLine = 20;
    private const long LargestCache = 1L << 30;

    private readonly SemaphoreSlim m_Easels = new(Math.Max(1, Environment.ProcessorCount / 2));
    private readonly string m_Folder = Directory.CreateDirectory(Path.Combine(settings.Folder, "pictures")).FullName;
    private int m_Line;

    /// <summary>The file of a picture, after it has been painted if need be.</summary>
    /// <param name="cancellation">Counts only while nobody paints yet.</param>
    public async Task<string> GetPicture(string id, string words, int seed, CancellationToken cancellation)
    {
        var file = Path.Combine(m_Folder, id + ".jpg");
        if (File.Exists(file))
        {
            // It counts as used.
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return file;
        }
        try
        {
            if (Interlocked.Increment(ref m_Line) > LongestLine + m_Easels.CurrentCount) throw new Refusal(StatusCodes.Status503ServiceUnavailable);
            await m_Easels.WaitAsync(cancellation);
        }
        finally
        {
            Interlocked.Decrement(ref m_Line);
        }
        try
        {
            var picture = await Task.Run(() => EntranceArtist.PaintJpeg(words, seed), CancellationToken.None);
            // Two visitors can have asked for the same one.
            lock (m_Easels)
            {
                if (!File.Exists(file)) SafeFile.Write(file, picture);
                ForgetOldest();
            }
        }
        finally
        {
            m_Easels.Release();
        }
        return file;
    }

    private void ForgetOldest()
    {
        var size = 0L;
        foreach (var file in new DirectoryInfo(m_Folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
            if ((size += file.Length) > LargestCache) file.Delete();
    }
}
