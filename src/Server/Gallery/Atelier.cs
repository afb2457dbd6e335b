using Starveil.Entrances;

namespace Starveil.Backend.Gallery;

/// <summary>
/// Paints gallery entrances. A picture keeps a core busy for two seconds, so at most half of the cores paint, and all other requests queue. The
/// latest pictures are cached as files; older ones are painted again when somebody wants to see them.
/// </summary>
internal sealed class Atelier(ServerSettings settings)
{
    private const int LongestLine = 20;
    private const long LargestCache = 1L << 30;

    private readonly SemaphoreSlim m_Easels = new(Math.Max(1, Environment.ProcessorCount / 2));
    private readonly string m_Folder = Directory.CreateDirectory(Path.Combine(settings.Folder, "pictures")).FullName;
    private int m_Line;

    /// <summary>Returns the file of a picture. Paints the picture first if it is not in the cache.</summary>
    /// <param name="cancellation">Only has an effect until the painting starts.</param>
    public async Task<string> GetPicture(string id, string words, int seed, CancellationToken cancellation)
    {
        var file = Path.Combine(m_Folder, id + ".jpg");
        if (File.Exists(file))
        {
            // Marks the file as recently used, so that it stays in the cache.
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
            // Two visitors may have asked for the same picture.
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
