namespace Starveil.Content;

/// <summary>
/// An asset that is loaded when it is first needed. Simultaneous requests share one load: each gets one answer on the main thread, and a failure is
/// logged once. After a failure, only a new request tries again.
/// </summary>
public sealed class CaskelData<T>(AssetReference reference = default) where T : class
{
    private Template<T>? m_Template;

    /// <summary>Whether the asset is being checked or downloaded.</summary>
    public bool m_Downloading { get; private set; }

    /// <summary>Whether the asset is being loaded, which includes its download.</summary>
    public bool m_Loading { get; private set; }

    public bool m_Loaded { get; private set; }

    /// <summary>Whether everything that the asset needs is known to be on the device.</summary>
    public bool m_UpToDate { get; private set; }

    public AssetReference m_Reference { get; set; } = reference;

    /// <summary>The asset while it is loaded. For scene objects, it is the model that is copied, which is not in the scene itself.</summary>
    public T? m_Data { get; private set; }

    /// <summary>The living instances, oldest first.</summary>
    public List<T> m_References { get; } = [];

    /// <summary>Why the last load has failed.</summary>
    public Exception? Error { get; private set; }

    /// <summary>The log messages for a failed check, download and load.</summary>
    public (string Check, string Download, string Load) Complaints { get; init; } =
        ("AssetReference failed to get size.", "AssetReference failed to download.", "AssetReference failed to load.");

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static AssetSystem Assets => Managers.m_OrrinDataManager.m_Assets;

    /// <summary>Calls back with the asset, or with null if it is not available.</summary>
    public void Load(Action<T?> result)
    {
        if (m_Loading)
        {
            // Started on the managers, because the screen that asks may close.
            Managers.StartRoutine(WaitForLoad(result));
            return;
        }
        if (m_Loaded)
        {
            result(m_Data);
            return;
        }
        m_Loading = true;
        Error = null;
        EnsureDownloaded(Managers, isPresent =>
        {
            if (isPresent)
            {
                Managers.StartRoutine(LoadAsset(result));
                return;
            }
            m_Loading = false;
            result(null);
        });
    }

    /// <summary>Downloads the asset if necessary. Calls back with true if everything is on the device.</summary>
    /// <param name="caller">Runs the routine that waits, if another caller has already started the download.</param>
    public void EnsureDownloaded(Component caller, Action<bool> resultCallback)
    {
        if (m_UpToDate) resultCallback(true);
        else if (m_Downloading) caller.StartRoutine(WaitForDownload(resultCallback));
        else Managers.StartRoutine(Download(resultCallback));
    }

    /// <summary>Creates an instance below a parent, or at the root of the scene. The result is only called if there is an instance.</summary>
    public void Instantiate(Component caller, Action<T> result, SceneObject? parent = null, Action? failed = null)
    {
        Load(asset =>
        {
            if (asset != null && TryInstantiate(parent ?? caller.World.Root) is { } instance) result(instance);
            else failed?.Invoke();
        });
    }

    /// <summary>
    /// Destroys an instance, or the newest one if it is null. Also unloads the asset if that was the last instance and
    /// <paramref name="releaseAsset"/> is true. An asset that has no instances is always unloaded.
    /// </summary>
    public void Release(T? instance, bool releaseAsset)
    {
        if (m_Loading)
        {
            Log.Error("Trying to unload an asset while it is loading.", withStackTrace: true);
            return;
        }
        if (m_Template != null)
        {
            ReleaseInstance(instance);
            if (m_References.Count > 0 || !releaseAsset) return;
        }
        ReleaseAsset();
    }

    /// <summary>Destroys all instances and unloads the asset.</summary>
    public void ReleaseAll()
    {
        foreach (var instance in m_References) ObjectOf(instance).Destroy();
        m_References.Clear();
        ReleaseAsset();
    }

    public IEnumerator WaitWhileLoading()
    {
        yield return Wait.Until(() => !m_Loading);
    }

    public IEnumerator WaitForLoad(Action<T?> result)
    {
        yield return WaitWhileLoading();
        result(m_Data);
    }

    public IEnumerator WaitForDownload(Action<bool> resultCallback)
    {
        yield return Wait.Until(() => !m_Downloading);
        resultCallback(m_UpToDate);
    }

    private static SceneObject ObjectOf(T instance) => instance as SceneObject ?? (instance as Component)!.Owner;

    private IEnumerator Download(Action<bool> resultCallback)
    {
        m_Downloading = true;
        var size = Assets.GetDownloadSize(m_Reference);
        yield return size;
        if (!size.IsCompletedSuccessfully)
        {
            Fail(Complaints.Check, size.Exception!.InnerException!);
        }
        else if (size.Result > 0)
        {
            var download = Assets.Download(m_Reference);
            yield return download;
            m_UpToDate = download.IsCompletedSuccessfully;
            if (!m_UpToDate) Fail(Complaints.Download, download.Exception!.InnerException!);
        }
        else
        {
            m_UpToDate = true;
        }
        m_Downloading = false;
        resultCallback(m_UpToDate);
    }

    private IEnumerator LoadAsset(Action<T?> result)
    {
        var request = Assets.Load(m_Reference);
        yield return request;
        m_Loading = false;
        try
        {
            Take(request.GetAwaiter().GetResult());
        }
        catch (Exception cause)
        {
            Fail(Complaints.Load, cause);
        }
        result(m_Data);
    }

    private void Take(object asset)
    {
        m_Template = asset as Template<T>;
        m_Data = m_Template?.Model ?? asset as T ?? throw new InvalidCastException($"The asset is a {asset.GetType().Name}, not a {typeof(T).Name}.");
        m_Loaded = true;
    }

    private T? TryInstantiate(SceneObject parent)
    {
        try
        {
            var instance = m_Template?.Instantiate() ?? throw new InvalidOperationException($"{typeof(T).Name} cannot be instantiated.");
            parent.Add(ObjectOf(instance));
            m_References.Add(instance);
            return instance;
        }
        catch (Exception cause)
        {
            Fail(Complaints.Load, cause);
            return null;
        }
    }

    private void ReleaseInstance(T? instance)
    {
        if (instance == null || ObjectOf(instance).IsDestroyed)
        {
            if (m_References.Count == 0) return;
            instance = m_References[^1];
        }
        if (m_References.Remove(instance)) ObjectOf(instance).Destroy();
        else Log.Error("Cant unload a non registered reference", withStackTrace: true);
    }

    private void ReleaseAsset()
    {
        (m_Data as IDisposable)?.Dispose();
        m_Template = null;
        m_Data = null;
        m_Loaded = false;
    }

    private void Fail(string message, Exception cause)
    {
        Error = cause;
        // A stack trace does not help with a faulty file.
        Log.Error($"{message} {m_Reference}: {cause.Message}", withStackTrace: cause is not (IOException or ContentException));
    }
}
