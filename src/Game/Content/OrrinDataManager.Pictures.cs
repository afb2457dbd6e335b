using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>Pictures that were loaded in this run. Clearing disposes them, so that elements that still show them become empty.</summary>
public sealed partial class OrrinDataManager
{
    private readonly LocalData m_LocalData = new();

    /// <summary>Stores a picture; null if it could not be loaded.</summary>
    public void AddExternalAvatar(string key, IPicture? picture) => m_LocalData.m_LoadedAvatars[key] = picture;

    public bool IsExternalAvatarLoaded(string key) => m_LocalData.m_LoadedAvatars.ContainsKey(key);

    /// <summary>The stored picture, or the default portrait if there is none.</summary>
    public IPicture? GetExternalAvatar(string key) =>
        m_LocalData.m_LoadedAvatars.TryGetValue(key, out var picture) ? picture : GetAvatarData(0)?.m_Sprite;

    public void ClearExternalAvatars() => Clear(m_LocalData.m_LoadedAvatars);

    /// <summary>Stores a picture; null if it could not be loaded.</summary>
    public void AddGallery(string galleryId, IPicture? picture) => m_LocalData.m_LoadedGalleries[galleryId] = picture;

    public bool IsGalleryLoaded(string galleryId) => m_LocalData.m_LoadedGalleries.ContainsKey(galleryId);

    /// <summary>The stored picture, or the one for errors if there is none.</summary>
    public IPicture? GetGallery(string galleryId) => m_LocalData.m_LoadedGalleries.TryGetValue(galleryId, out var picture)
        ? picture
        : MenusScreenManager.Instance?.m_GalleryCreatorManager.m_SpriteGalleryError;

    /// <summary>Disposes all entrances. They are too large to stay in memory during a level.</summary>
    public void ClearGalleries() => Clear(m_LocalData.m_LoadedGalleries);

    /// <summary>Calls back with the picture that has this name in the catalogue, or with null if it is not available.</summary>
    public void LoadImageSequential(string key, Action<IPicture?> result) => m_RemoteSpriteAssets.Load(key, result);

    /// <summary>Loads a picture of the catalogue, and lets a routine wait for it.</summary>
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
