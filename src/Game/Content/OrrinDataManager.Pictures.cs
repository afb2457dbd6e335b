namespace Starveil.Content;

/// <summary>Pictures that were fetched in this run. They end with a clearing, and whatever still shows them shows nothing then.</summary>
public sealed partial class OrrinDataManager
{
    private readonly LocalData m_LocalData = new();

    /// <summary>Null stands for a picture that could not be had.</summary>
    public void AddExternalAvatar(string key, IPicture? picture) => m_LocalData.m_LoadedAvatars[key] = picture;

    public bool IsExternalAvatarLoaded(string key) => m_LocalData.m_LoadedAvatars.ContainsKey(key);

    /// <summary>The default portrait while there is none.</summary>
    public IPicture? GetExternalAvatar(string key) =>
        m_LocalData.m_LoadedAvatars.TryGetValue(key, out var picture) ? picture : GetAvatarData(0)?.m_Sprite;

    /// <summary>Null stands for a picture that could not be had.</summary>
    public void AddGallery(string galleryId, IPicture? picture) => m_LocalData.m_LoadedGalleries[galleryId] = picture;

    public bool IsGalleryLoaded(string galleryId) => m_LocalData.m_LoadedGalleries.ContainsKey(galleryId);

    public IPicture? GetGallery(string galleryId) => m_LocalData.m_LoadedGalleries.GetValueOrDefault(galleryId);

    /// <summary>They are large, so none stays in memory while a level is played.</summary>
    public void ClearGalleries()
    {
        foreach (var picture in m_LocalData.m_LoadedGalleries.Values) (picture as IDisposable)?.Dispose();
        m_LocalData.m_LoadedGalleries.Clear();
    }

    private sealed class LocalData
    {
        public Dictionary<string, Profile>? m_TeamMembersProfiles { get; set; }
        public Dictionary<string, IPicture?> m_LoadedGalleries { get; } = [];
        public Dictionary<string, IPicture?> m_LoadedAvatars { get; } = [];
    }
}
