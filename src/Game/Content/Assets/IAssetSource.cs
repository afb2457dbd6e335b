namespace Starveil.Content;

/// <summary>
/// Has assets of one kind: reads them from files, makes them by code or fetches them from a server. It is asked on the main thread, where it may
/// use the graphics card before it first awaits anything; long work belongs on another thread.
/// </summary>
public interface IAssetSource
{
    /// <summary>The bytes that have to be downloaded before the asset can be loaded.</summary>
    Task<long> GetDownloadSize(string name) => Task.FromResult(0L);

    Task Download(string name) => Task.CompletedTask;

    /// <summary>Gives a new one each time, which ends with whoever has asked for it. Scene objects come as a <see cref="Template{T}"/>.</summary>
    Task<object> Load(string name);
}
