using System.Net.Http.Headers;
using System.Text;
using Starveil.Tutorials;

namespace Starveil.Content;

/// <summary>Fetches data that the makers may change between two versions of the program.</summary>
public sealed class RemoteDataManager(AssetSystem assets, ContentHost host)
{
    private readonly AssetReference m_AssetRefTutorialData = new(ContentHost.SOURCE, "tutorials.json");
    private readonly AssetReference m_AssetRefRemoteSprites = new(ContentHost.SOURCE, "sprites.json");
    private TutorialData? m_TutorialDataAsset;
    private RemoteSprites? m_RemoteSpritesAsset;

    /// <summary>Null until it is downloaded.</summary>
    public TutorialData? GetTutorialData() => m_TutorialDataAsset;

    /// <summary>Null until it is downloaded.</summary>
    public RemoteSprites? GetRemoteSprites() => m_RemoteSpritesAsset;

    /// <summary>Ends when both have come or cannot be had.</summary>
    public IEnumerator DownloadRemoteData()
    {
        host.m_WebRequestHook = AddAuthorizationHeader;
        yield return Download<TutorialData>(m_AssetRefTutorialData, data => m_TutorialDataAsset = data);
        yield return Download<RemoteSprites>(m_AssetRefRemoteSprites, sprites => m_RemoteSpritesAsset = sprites);
    }

    /// <summary>Hands over an asset, after its download if there has to be one, or null when it cannot be had.</summary>
    public void DownloadRemoteAsset<T>(AssetReference reference, Action<T?> onDownloaded) where T : class =>
        PersistentManagers.Instance.StartRoutine(Download(reference, onDownloaded));

    /// <summary>Shows the host that a request comes from the game. No other server gets to see the password.</summary>
    public void AddAuthorizationHeader(HttpRequestMessage request) =>
        request.Headers.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes($":{host.Password}")));

    private IEnumerator Download<T>(AssetReference reference, Action<T?> onDownloaded) where T : class
    {
        var size = assets.GetDownloadSize(reference);
        yield return size;
        if (!size.IsCompletedSuccessfully)
        {
            Fail($"Error trying to get download size of asset ref {reference}", size);
            yield break;
        }
        if (size.Result > 0)
        {
            var download = assets.Download(reference);
            yield return download;
            if (!download.IsCompletedSuccessfully)
            {
                Fail($"Error downloading asset ref {reference}", download);
                yield break;
            }
        }
        var asset = assets.Load(reference);
        yield return asset;
        if (asset.IsCompletedSuccessfully && asset.Result is T result) onDownloaded(result);
        else Fail($"Error loading assetRef {reference}", asset);

        void Fail(string message, Task request)
        {
            Log.Error($"{message}: {request.Exception?.InnerException?.Message}", withStackTrace: true);
            onDownloaded(null);
        }
    }
}
