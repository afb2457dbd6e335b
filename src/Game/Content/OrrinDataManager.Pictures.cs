using Starveil.Menus;
using Starveil.Ui;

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

    public void ClearExternalAvatars() => Clear(m_LocalData.m_LoadedAvatars);

    /// <summary>Null stands for a picture that could not be had.</summary>
    public void AddGallery(string galleryId, IPicture? picture) => m_LocalData.m_LoadedGalleries[galleryId] = picture;

    public bool IsGalleryLoaded(string galleryId) => m_LocalData.m_LoadedGalleries.ContainsKey(galleryId);

    /// <summary>The picture of a missing one while there is none.</summary>
    public IPicture? GetGallery(string galleryId) => m_LocalData.m_LoadedGalleries.TryGetValue(galleryId, out var picture)
        ? picture
        : MenusScreenManager.Instance?.m_GalleryCreatorManager.m_SpriteGalleryError;

    /// <summary>They are large, so none stays in memory while a level is played.</summary>
    public void ClearGalleries() => Clear(m_LocalData.m_LoadedGalleries);

    /// <summary>Hands over the picture that the catalogue has under a name, or null when it cannot be had.</summary>
    public void LoadImageSequential(string key, Action<IPicture?> result) => m_RemoteSpriteAssets.Load(key, result);

    /// <summary>Hands over a picture of the catalogue, and lets a routine wait for it.</summary>
    public IEnumerator LoadImageRoutine(string key, Action<IPicture?> result) => m_RemoteSpriteAssets.LoadRoutine(key, result);

    private static void Clear(Dictionary<string, IPicture?> pictures)
    {
        foreach (var picture in pictures.Values) (picture as IDisposable)?.Dispose();
        pictures.Clear();
    }

    private sealed class LocalData
    {
        public Dictionary<string, Profile>? m_TeamMembersProfiles { get; set; }
        public Dictionary<string, IPicture?> m_LoadedGalleries { get; } = [];
        public Dictionary<string, IPicture?> m_LoadedAvatars { get; } = [];
    }
}
