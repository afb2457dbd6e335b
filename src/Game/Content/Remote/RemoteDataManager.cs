using System.Net.Http.Headers;
using System.Text;
using Starveil.Tutorials;

namespace Starveil.Content;

/// <summary>Downloads data that can change between two versions of the program.</summary>
public sealed class RemoteDataManager
{
    private readonly ContentHost m_Host;
    private readonly AssetReference m_AssetRefTutorialData = new(ContentHost.SOURCE, "tutorials.json");
    private readonly AssetReference m_AssetRefRemoteSprites = new(ContentHost.SOURCE, "sprites.json");
    private TutorialData? m_TutorialDataAsset;
    private RemoteSprites? m_RemoteSpritesAsset;

    public RemoteDataManager(ContentHost host)
    {
        m_Host = host;
        host.m_WebRequestHook = AddAuthorizationHeader;
    }

    /// <summary>Null until it is downloaded.</summary>
    public TutorialData? GetTutorialData() => m_TutorialDataAsset;

    /// <summary>Null until it is downloaded.</summary>
    public RemoteSprites? GetRemoteSprites() => m_RemoteSpritesAsset;

    /// <summary>Ends when both have been downloaded, or have failed.</summary>
    public IEnumerator DownloadRemoteData()
    {
        yield return Download<TutorialData>(m_AssetRefTutorialData, data => m_TutorialDataAsset = data);
        yield return Download<RemoteSprites>(m_AssetRefRemoteSprites, sprites => m_RemoteSpritesAsset = sprites);
    }

    /// <summary>Calls back with an asset, which is downloaded if necessary, or with null if it is not available.</summary>
    public void DownloadRemoteAsset<T>(AssetReference reference, Action<T?> onDownloaded) where T : class =>
        PersistentManagers.Instance.StartRoutine(Download(reference, onDownloaded));

    /// <summary>Adds the password, which proves to the host that a request comes from the game. No other server gets to see it.</summary>
    public void AddAuthorizationHeader(HttpRequestMessage request) =>
        request.Headers.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes($":{m_Host.Password}")));

    private static IEnumerator Download<T>(AssetReference reference, Action<T?> onDownloaded) where T : class
    {
        var asset = new CaskelData<T>(reference)
        {
            Complaints = ("Error trying to get download size of asset ref", "Error downloading asset ref", "Error loading assetRef"),
        };
        asset.Load(onDownloaded);
        return asset.WaitWhileLoading();
    }
}
