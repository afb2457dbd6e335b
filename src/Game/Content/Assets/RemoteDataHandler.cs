namespace Starveil.Content;

/// <summary>
/// Assets of one type, by id. An id is registered once, with the location of its asset. The asset is loaded on demand, and can be released and loaded
/// again.
/// </summary>
public sealed class RemoteDataHandler<T, TKey> where T : class where TKey : notnull
{
    private readonly Dictionary<TKey, CaskelData<T>> m_References = [];

    /// <summary>Registers an id. If it already has a reference, that one stays.</summary>
    public void Register(AssetReference reference, TKey id) => m_References.TryAdd(id, new CaskelData<T>(reference));

    public bool IsRegistered(TKey id) => m_References.ContainsKey(id);

    /// <summary>Calls back with the asset, or with null if the id is unknown or the asset is not available.</summary>
    public void Load(TKey id, Action<T?> result)
    {
        if (m_References.TryGetValue(id, out var entry)) entry.Load(result);
        else result(null);
    }

    /// <summary>Loads the asset, and lets a routine wait until that has succeeded or failed.</summary>
    public IEnumerator LoadRoutine(TKey id, Action<T?> result)
    {
        var isAnswered = false;
        Load(id, asset =>
        {
            isAnswered = true;
            result(asset);
        });
        yield return Wait.Until(() => isAnswered);
    }

    public void RegisterAndLoad(AssetReference reference, TKey id, Action<T?> result)
    {
        Register(reference, id);
        Load(id, result);
    }

    public IEnumerator RegisterAndLoadRoutine(AssetReference reference, TKey id, Action<T?> result)
    {
        Register(reference, id);
        return LoadRoutine(id, result);
    }

    /// <summary>The asset if it is already loaded. Does not load it.</summary>
    public T? GetLoaded(TKey id) => GetEntry(id)?.m_Data;

    public CaskelData<T>? GetEntry(TKey id) => m_References.GetValueOrDefault(id);

    /// <summary>Unloads the asset and destroys its instances. The id stays registered.</summary>
    public void Release(TKey id) => GetEntry(id)?.ReleaseAll();

    public void ReleaseAll()
    {
        foreach (var entry in m_References.Values) entry.ReleaseAll();
    }

    /// <summary>Downloads what will be needed later.</summary>
    public void EnsureDownloaded(Component caller, TKey id) => GetEntry(id)?.EnsureDownloaded(caller, static _ => { });
}
