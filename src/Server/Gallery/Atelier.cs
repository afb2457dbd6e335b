using System.Threading.RateLimiting;
using Starveil.Entrances;

namespace Starveil.Backend.Gallery;

/// <summary>
/// Paints gallery entrances. A picture keeps a core busy for two seconds, so at most half of the cores paint, and all other requests queue. The
/// latest pictures are cached as files. Those that players can hang are also in the database; all others are painted again when somebody wants to see
/// them.
/// </summary>
internal sealed class Atelier(ServerSettings settings, Database database, ILogger<Atelier> log) : IDisposable
{
    private const int LongestLine = 20;
    private const long LargestCache = 1L << 30;

    private readonly PartitionedRateLimiter<string> m_Customers = Limits.ForPainting();
    private readonly SemaphoreSlim m_Easels = new(Math.Max(1, Environment.ProcessorCount / 2));
    private readonly string m_Folder = Directory.CreateDirectory(Path.Combine(settings.Folder, "pictures")).FullName;
    private int m_Line;

    public void Dispose() => m_Customers.Dispose();

    /// <summary>Counts a picture that is about to be painted, and refuses the request if this address has had too many.</summary>
    public void Count(string address)
    {
        if (settings.HasLimits && !m_Customers.AttemptAcquire(address).IsAcquired) throw new Refusal(StatusCodes.Status429TooManyRequests);
    }

    /// <summary>Returns the file of a picture. Paints the picture first if it is neither in the cache nor in the database.</summary>
    /// <param name="cancellation">Only has an effect until the painting starts.</param>
    public async Task<string> GetPicture(string id, string words, int seed, CancellationToken cancellation)
    {
        var file = PathOf(id);
        if (File.Exists(file))
        {
            // Marks the file as recently used, so that it stays in the cache.
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return file;
        }
        if (await database.Read(work => work.FindJpeg(id)) is { } stored)
        {
            Cache(file, stored);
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
            Cache(file, await Task.Run(() => EntranceArtist.PaintJpeg(words, seed), CancellationToken.None));
        }
        finally
        {
            m_Easels.Release();
        }
        return file;
    }

    /// <summary>
    /// Stores the pictures that earlier versions have only left in the cache. Call this before anything is painted: this version may paint something
    /// else from the same words.
    /// </summary>
    public async Task StoreCached()
    {
        var cached = Directory.GetFiles(m_Folder).Select(Path.GetFileNameWithoutExtension).ToHashSet();
        foreach (var id in (await database.Read(work => work.ListUnstoredPictures())).Where(cached.Contains))
        {
            try
            {
                var picture = await File.ReadAllBytesAsync(PathOf(id));
                await database.Change(work => work.SetJpeg(id, picture));
            }
            catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
            {
                log.LogWarning("A painted entrance can't be read: {Reason}", cause.Message);
            }
        }
    }

    private string PathOf(string id) => Path.Combine(m_Folder, id + ".jpg");

    private void Cache(string file, byte[] picture)
    {
        // Two visitors may have asked for the same picture.
        lock (m_Easels)
        {
            if (!File.Exists(file)) SafeFile.Write(file, picture);
            ForgetOldest();
        }
    }

    private void ForgetOldest()
    {
        var size = 0L;
        foreach (var file in new DirectoryInfo(m_Folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
            if ((size += file.Length) > LargestCache) file.Delete();
    }
}
