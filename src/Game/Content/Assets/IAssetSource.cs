namespace Starveil.Content;

/// <summary>
/// Provides assets of one kind: reads them from files, creates them in code or downloads them. It is called on the main thread, where it may use the
/// graphics card before its first await. Long work belongs on another thread.
/// </summary>
public interface IAssetSource
{
    /// <summary>The bytes that have to be downloaded before the asset can be loaded.</summary>
    Task<long> GetDownloadSize(string name) => Task.FromResult(0L);

    /// <param name="progress">Receives the progress, from 0 to 1, on any thread.</param>
    Task Download(string name, IProgress<float>? progress) => Task.CompletedTask;

    /// <summary>The names of all assets that have this label.</summary>
    Task<IReadOnlyList<string>> FindLabelled(string label) => Task.FromResult<IReadOnlyList<string>>([]);

    /// <summary>Updates the list of assets, if it can change.</summary>
    Task UpdateCatalogue() => Task.CompletedTask;

    /// <summary>
    /// Loads the asset. Each call returns a new one, which belongs to the caller. Scene objects are returned as a <see cref="Template{T}"/>.
    /// </summary>
    Task<object> Load(string name);
}
