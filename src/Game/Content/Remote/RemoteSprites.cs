namespace Starveil.Content;

/// <summary>Pictures on the content host, by id. Each is downloaded when it is first shown.</summary>
public sealed class RemoteSprites
{
    private readonly Dictionary<string, IPicture> m_LoadedSprites = [];

    /// <summary>Shown while a picture is loading, and if it fails to load.</summary>
    public IPicture? m_Default { get; init; }

    public IReadOnlyDictionary<string, AssetReference> m_RemoteSprites { get; init; } = new Dictionary<string, AssetReference>();

    public void SetSprite(PictureElement image, string spriteId)
    {
        if (m_LoadedSprites.TryGetValue(spriteId, out var known))
        {
            image.Picture = known;
            return;
        }
        var show = image.ShowMeanwhile(m_Default);
        if (!m_RemoteSprites.TryGetValue(spriteId, out var reference))
        {
            Log.Error($"[RemoteSprites] There is no picture \"{spriteId}\".", withStackTrace: true);
            return;
        }
        GameUtils.DataManager.m_RemoteDataManager.DownloadRemoteAsset<IPicture>(reference, picture =>
        {
            if (picture == null) return;
            m_LoadedSprites[spriteId] = picture;
            show(picture);
        });
    }
}
