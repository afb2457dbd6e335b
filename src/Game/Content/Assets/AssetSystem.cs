namespace Starveil.Content;

/// <summary>Finds the source of every asset. If a source throws, the request fails.</summary>
public sealed class AssetSystem
{
    private readonly Dictionary<string, IAssetSource> m_Sources = [];

    /// <summary>Adds a source. It replaces an earlier one of the same name.</summary>
    public void Add(string name, IAssetSource source) => m_Sources[name] = source;

    /// <summary>Adds a source of assets that are always on the device.</summary>
    public void Add(string name, Func<string, Task<object>> load) => Add(name, new LocalSource(load));

    public async Task<long> GetDownloadSize(AssetReference reference) => await SourceOf(reference).GetDownloadSize(reference.Name);

    public async Task Download(AssetReference reference, IProgress<float>? progress = null) =>
        await SourceOf(reference).Download(reference.Name, progress);

    public async Task<IReadOnlyList<AssetReference>> FindLabelled(string label)
    {
        var found = new List<AssetReference>();
        foreach (var (name, source) in m_Sources) found.AddRange((await source.FindLabelled(label)).Select(asset => new AssetReference(name, asset)));
        return found;
    }

    public Task UpdateCatalogues() => Task.WhenAll(m_Sources.Values.Select(source => source.UpdateCatalogue()));

    public async Task<object> Load(AssetReference reference) => await SourceOf(reference).Load(reference.Name);

    private IAssetSource SourceOf(AssetReference reference) =>
        reference.IsValid && m_Sources.TryGetValue(reference.Source, out var source)
            ? source
            : throw new KeyNotFoundException($"No source is registered for assets of the kind \"{reference.Source}\".");

    private sealed class LocalSource(Func<string, Task<object>> load) : IAssetSource
    {
        public Task<object> Load(string name) => load(name);
    }
}
