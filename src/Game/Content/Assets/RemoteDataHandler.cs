namespace Starveil.Content;

/// <summary>
/// Assets of one type by their ids. An id is registered once, with the place of its asset, and stays registered: it is loaded on demand and can be
/// released and loaded again.
/// </summary>
public sealed class RemoteDataHandler<T, TKey> where T : class where TKey : notnull
{
    private readonly Dictionary<TKey, CaskelData<T>> m_References = [];

    /// <summary>The first reference of an id stays.</summary>
    public void Register(AssetReference reference, TKey id) => m_References.TryAdd(id, new CaskelData<T>(reference));

    public bool IsRegistered(TKey id) => m_References.ContainsKey(id);

    /// <summary>Hands over the asset, or null when the id is unknown or its asset cannot be had.</summary>
    public void Load(TKey id, Action<T?> result)
    {
        if (m_References.TryGetValue(id, out var entry)) entry.Load(result);
        else result(null);
    }

    /// <summary>Hands over the asset, and lets a routine wait until the load has ended in whatever way.</summary>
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

    /// <summary>The asset if it is loaded. Nothing is loaded for it.</summary>
    public T? GetLoaded(TKey id) => GetEntry(id)?.m_Data;

    public CaskelData<T>? GetEntry(TKey id) => m_References.GetValueOrDefault(id);

    /// <summary>Ends the asset and its instances; the id stays registered.</summary>
    public void Release(TKey id) => GetEntry(id)?.ReleaseAll();

    public void ReleaseAll()
    {
        foreach (var entry in m_References.Values) entry.ReleaseAll();
    }

    /// <summary>Fetches early what will be needed later.</summary>
    public void EnsureDownloaded(Component caller, TKey id) => GetEntry(id)?.EnsureDownloaded(caller, static _ => { });
}
