using System.Globalization;
using SkiaSharp;
using Starveil.Gallery;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>
/// Loads pictures that belong to players: uploaded portraits and generated gallery entrances. Each is downloaded once, kept as a file, and deleted
/// when it has not been used for two days. Callbacks are called even if the screen that made the request has closed.
/// </summary>
public static partial class ExternalImageLoader
{
    /// <summary>The scale of gallery entrances in lists and popups. At full size, each of them takes 8 MB.</summary>
    public const float SMALL = 0.5f;

    private const int JpegQuality = 75;

    private static OrrinDataManager Data => GameUtils.DataManager;
    private static GalleryCreatorManager? Gallery => MenusScreenManager.Instance?.m_GalleryCreatorManager;

    /// <summary>Shows a player's portrait. While an uploaded one is loading, the default one is visible.</summary>
    public static void SetProfileAvatar(Profile profile, PictureElement image)
    {
        if (profile.visuals is not { } visuals) return;
        if (visuals.AvatarIsUrl()) SetExternalAvatar(profile.uId ?? "", visuals.m_ImageUrlUpdateTime, visuals.m_ImageUrl!, image);
        else if (Data.GetAvatarData(visuals.GetAvatarId())?.m_Sprite is { } portrait) image.Picture = portrait;
    }

    /// <summary>Shows an uploaded portrait. While it is loading, the default one is visible.</summary>
    public static void SetExternalAvatar(string userId, DateTimeOffset updateTime, string url, PictureElement image)
    {
        var standIn = Data.GetAvatarData(0)?.m_Sprite;
        var show = image.ShowMeanwhile(standIn);
        LoadExternalAvatar(userId, updateTime, url, picture => show(picture ?? standIn), saveToDisk: true, readWriteTex: false);
    }

    /// <summary>Shows the entrance of a player's gallery.</summary>
    /// <param name="isSmall">True if the picture does not fill the screen.</param>
    public static void SetProfileGalleryImage(Profile profile, PictureElement image, bool isSmall = false)
    {
        if (Gallery is not { } gallery) return;
        var show = image.ShowMeanwhile(gallery.m_SpriteGalleryLoading);
        LoadProfileGallery(profile, picture => show(picture ?? gallery.m_SpriteGalleryError), readWriteTex: false, isSmall);
    }

    /// <summary>Shows a generated gallery entrance on a button.</summary>
    public static void SetGalleryImage(string galleryId, PictureElement image)
    {
        if (Gallery is not { } gallery) return;
        var show = image.ShowMeanwhile(gallery.m_SpriteGalleryLoading);
        LoadGallery(galleryId, picture => show(picture ?? gallery.m_SpriteGalleryError), saveToDisk: true, readWriteTex: false, isSmall: true);
    }

    /// <summary>
    /// Calls back with the entrance of a player's gallery, or with null if it is not available. Without the menus, there is no call.
    /// </summary>
    /// <param name="readWriteTex">If true, the caller gets its own copy of a generated picture, and must dispose it.</param>
    public static void LoadProfileGallery(Profile? profile, Action<IPicture?> callback, bool readWriteTex, bool isSmall = false)
    {
        if (profile == null || GameUtils.PlayerLocalState is not { } state || Gallery is not { } gallery) return;
        var id = profile.isPlayer && !string.IsNullOrEmpty(state.m_GalleryId) ? state.m_GalleryId : profile.visuals?.m_GalleryId;
        if (Profile.AvatarVisuals.IsGeneratedGallery(id))
        {
            LoadGallery(id!, callback, saveToDisk: true, readWriteTex, isSmall);
            return;
        }
        Profile.AvatarVisuals.IsPremadeGallery(id, out var premade);
        gallery.FindPremadeGallery(premade, isSmall).Load(callback);
    }

    /// <summary>Calls back with a generated gallery entrance, or with null if it is not available.</summary>
    /// <param name="readWriteTex">If true, the caller gets its own copy, and must dispose it.</param>
    public static void LoadGallery(string galleryId, Action<IPicture?> callback, bool saveToDisk, bool readWriteTex, bool isSmall = false)
    {
        var key = isSmall ? $"{galleryId} small" : galleryId;
        if (!readWriteTex && Data.IsGalleryLoaded(key)) callback(Data.GetGallery(key));
        else Load(FileOfGallery(galleryId), GetGalleryUrl(galleryId), saveToDisk, Receive, isSmall ? SMALL : 1);

        void Receive(IPicture? picture)
        {
            if (!readWriteTex) Data.AddGallery(key, picture);
            callback(picture);
        }
    }

    /// <summary>Calls back with a player's portrait, or with null if it is not available.</summary>
    public static void LoadProfileAvatar(Profile? profile, Action<IPicture?> callback, bool readWriteTex)
    {
        if (profile?.visuals is not { } visuals || Data == null) return;
        if (!visuals.AvatarIsUrl()) callback(Data.GetAvatarData(visuals.GetAvatarId())?.m_Sprite);
        else LoadExternalAvatar(profile.uId ?? "", visuals.m_ImageUrlUpdateTime, visuals.m_ImageUrl!, callback, saveToDisk: true, readWriteTex);
    }

    /// <summary>Calls back with an uploaded portrait, or with null if it is not available.</summary>
    /// <param name="updateTime">The time of the upload. Each upload is a picture of its own.</param>
    public static void LoadExternalAvatar(string userId, DateTimeOffset updateTime, string url,
        Action<IPicture?> callback, bool saveToDisk, bool readWriteTex)
    {
        var key = KeyOfAvatar(userId, updateTime);
        if (!readWriteTex && Data.IsExternalAvatarLoaded(key)) callback(Data.GetExternalAvatar(key));
        else Load(FileOfAvatar(key), url, saveToDisk, Receive);

        void Receive(IPicture? picture)
        {
            if (!readWriteTex) Data.AddExternalAvatar(key, picture);
            callback(picture);
        }
    }

    /// <summary>Downloads a picture without storing it. The caller must dispose it.</summary>
    public static void DownloadImage(string url, Action<ImagePicture?> callback) => Load(file: null, url, saveToDisk: false, callback);

    /// <summary>The address of a generated gallery entrance; null until the server has said where pictures are.</summary>
    public static string? GetGalleryUrl(string galleryId) => Data.GetURL(UrlId.GALLERY_IMAGE)?.Replace("{0}", Uri.EscapeDataString(galleryId));

    /// <summary>Stores a picture that the player has chosen for their gallery.</summary>
    public static void SaveGallery(string galleryId, ImagePicture picture)
    {
        Data?.AddGallery(galleryId, picture);
        if (FileOfGallery(galleryId) is { } file) Save(file, picture.ToJpeg(JpegQuality));
    }

    private static string KeyOfAvatar(string userId, DateTimeOffset updateTime) =>
        string.Create(CultureInfo.InvariantCulture, $"{updateTime.ToUnixTimeSeconds()}_{userId}");
}
