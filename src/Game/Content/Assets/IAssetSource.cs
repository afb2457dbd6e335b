namespace Starveil.Content;

/// <summary>
/// Has assets of one kind: reads them from files, makes them by code or fetches them from a server. It is asked on the main thread, where it may
/// use the graphics card before it first awaits anything; long work belongs on another thread.
/// </summary>
public interface IAssetSource
{
    /// <summary>The bytes that have to be downloaded before the asset can be loaded.</summary>
    Task<long> GetDownloadSize(string name) => Task.FromResult(0L);

    /// <param name="progress">Hears how far it is, from 0 to 1, on any thread.</param>
    Task Download(string name, IProgress<float>? progress) => Task.CompletedTask;

    /// <summary>The names of all assets that belong together.</summary>
    Task<IReadOnlyList<string>> FindLabelled(string label) => Task.FromResult<IReadOnlyList<string>>([]);

    /// <summary>Asks anew what there is, where that changes.</summary>
    Task UpdateCatalogue() => Task.CompletedTask;

    /// <summary>Gives a new one each time, which ends with whoever has asked for it. Scene objects come as a <see cref="Template{T}"/>.</summary>
    Task<object> Load(string name);
}
