using System.Globalization;
using SkiaSharp;
using Starveil.Gallery;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>
/// Fetches pictures that belong to players: uploaded portraits and generated gallery entrances. Each is downloaded once, kept as a file, and
/// forgotten when nobody has looked at it for two days. Whatever is asked for comes also when the screen that asked has closed.
/// </summary>
public static partial class ExternalImageLoader
{
    /// <summary>How much of an entrance's size is enough for lists and popups. Each whole one takes 8 MB.</summary>
    public const float SMALL = 0.5f;

    private const int JpegQuality = 75;

    private static OrrinDataManager Data => GameUtils.DataManager;
    private static GalleryCreatorManager? Gallery => MenusScreenManager.Instance?.m_GalleryCreatorManager;

    /// <summary>Shows a player's portrait. While an uploaded one is on its way, the default one stands in.</summary>
    public static void SetProfileAvatar(Profile profile, PictureElement image)
    {
        if (profile.visuals is not { } visuals) return;
        if (visuals.AvatarIsUrl()) SetExternalAvatar(profile.uId ?? "", visuals.m_ImageUrlUpdateTime, visuals.m_ImageUrl!, image);
        else if (Data.GetAvatarData(visuals.GetAvatarId())?.m_Sprite is { } portrait) image.Picture = portrait;
    }

    /// <summary>Shows an uploaded portrait by its parts.</summary>
    public static void SetExternalAvatar(string userId, DateTimeOffset updateTime, string url, PictureElement image)
    {
        var standIn = Data.GetAvatarData(0)?.m_Sprite;
        var show = image.ShowMeanwhile(standIn);
        LoadExternalAvatar(userId, updateTime, url, picture => show(picture ?? standIn), saveToDisk: true, readWriteTex: false);
    }

    /// <summary>Shows the entrance of a player's gallery.</summary>
    /// <param name="isSmall">It does not fill the screen.</param>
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

    /// <summary>Hands over the entrance of a player's gallery, or null when it cannot be had. Without the menus nothing comes.</summary>
    /// <param name="readWriteTex">Whoever asks gets a generated picture of their own, which they must dispose.</param>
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

    /// <summary>Hands over a generated gallery entrance, or null when it cannot be had.</summary>
    /// <param name="readWriteTex">Whoever asks gets a picture of their own, which they must dispose.</param>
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

    /// <summary>Hands over a player's portrait, or null when it cannot be had.</summary>
    public static void LoadProfileAvatar(Profile? profile, Action<IPicture?> callback, bool readWriteTex)
    {
        if (profile?.visuals is not { } visuals || Data == null) return;
        if (!visuals.AvatarIsUrl()) callback(Data.GetAvatarData(visuals.GetAvatarId())?.m_Sprite);
        else LoadExternalAvatar(profile.uId ?? "", visuals.m_ImageUrlUpdateTime, visuals.m_ImageUrl!, callback, saveToDisk: true, readWriteTex);
    }

    /// <summary>Hands over an uploaded portrait, or null when it cannot be had.</summary>
    /// <param name="updateTime">Of the upload. A new one is another picture.</param>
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

    /// <summary>Downloads a picture that is kept nowhere. Whoever asks must dispose it.</summary>
    public static void DownloadImage(string url, Action<ImagePicture?> callback) => Load(file: null, url, saveToDisk: false, callback);

    /// <summary>Where the server has a generated gallery entrance. Null before it has told.</summary>
    public static string? GetGalleryUrl(string galleryId) => Data.GetURL(UrlId.GALLERY_IMAGE)?.Replace("{0}", Uri.EscapeDataString(galleryId));

    /// <summary>Keeps a picture that the player has chosen for their gallery.</summary>
    public static void SaveGallery(string galleryId, ImagePicture picture)
    {
        Data?.AddGallery(galleryId, picture);
        if (FileOfGallery(galleryId) is { } file) Save(file, picture.ToJpeg(JpegQuality));
    }

    private static string KeyOfAvatar(string userId, DateTimeOffset updateTime) =>
        string.Create(CultureInfo.InvariantCulture, $"{updateTime.ToUnixTimeSeconds()}_{userId}");
}
