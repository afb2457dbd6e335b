namespace Starveil.Content;

public static partial class ExternalImageLoader
{
    private const string Galleries = "LocalFiles/GeneratedGalleries/", Avatars = "LocalFiles/ExternalAvatars/", Jpeg = ".jpg";

    private const int LargestFile = 16 * 1024 * 1024, LongestId = 128;

    private static readonly TimeSpan KeptUnused = TimeSpan.FromHours(48);

    private static readonly HttpClient Http = new(new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(10) })
    {
        Timeout = TimeSpan.FromSeconds(60),
        MaxResponseContentBufferSize = LargestFile,
    };

    private static readonly Lock Writing = new();

    /// <summary>Deletes pictures that have not been used for two days, except for the player's own portrait and gallery entrances.</summary>
    public static void ClearDiskCache(PlayerData playerData)
    {
        var visuals = playerData.m_AvatarVisuals;
        Clear(Galleries, [.. playerData.m_GallerySlots.Select(id => id + Jpeg)]);
        Clear(Avatars, [KeyOfAvatar(playerData.id ?? "", visuals.m_ImageUrlUpdateTime)]);
    }

    private static void Clear(string folder, HashSet<string> kept)
    {
        try
        {
            var files = Directory.CreateDirectory(PathOf(folder)).GetFiles();
            Log.Info($"[ExternalImageLoader] {files.Length} pictures in {folder}");
            foreach (var file in files)
            {
                if (kept.Contains(file.Name) || DateTime.UtcNow - file.LastWriteTimeUtc <= KeptUnused) continue;
                Log.Info($"[ExternalImageLoader] Delete {file.FullName}");
                file.Delete();
            }
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Old images could not be deleted: {cause.Message}");
        }
    }

    private static string PathOf(string name) => PersistentManagers.Instance.DataFolder.PathOf(name);

    private static string? FileOfGallery(string galleryId) => IsFileName(galleryId) ? PathOf(Galleries + galleryId + Jpeg) : null;

    private static string? FileOfAvatar(string key) => IsFileName(key) ? PathOf(Avatars + key) : null;

    /// <summary>Whether an id can safely be used as the name of a file. Ids come from other players and from the server.</summary>
    private static bool IsFileName(string id) =>
        id.Length is > 0 and <= LongestId && id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_' or '.' or '@');

    /// <param name="file">Where the picture is stored; null if it cannot be stored.</param>
    /// <param name="url">Null until the server has said where pictures are.</param>
    /// <param name="scale">The size that is needed, as a fraction of the full one.</param>
    private static void Load(string? file, string? url, bool saveToDisk, Action<ImagePicture?> callback, float scale = 1) =>
        PersistentManagers.Instance.StartRoutine(LoadRoutine(file, url, saveToDisk, callback, scale));

    private static IEnumerator LoadRoutine(string? file, string? url, bool saveToDisk, Action<ImagePicture?> callback, float scale)
    {
        var picture = Task.Run(() => ReadOrDownload(file, url, saveToDisk, scale));
        yield return picture;
        callback(picture.Result);
    }

    /// <summary>Runs in the background. Never throws: null if the picture is not available.</summary>
    private static async Task<ImagePicture?> ReadOrDownload(string? file, string? url, bool saveToDisk, float scale)
    {
        if (file != null && File.Exists(file) && Read(file, scale) is { } known) return known;
        if (string.IsNullOrEmpty(url)) return null;
        try
        {
            var bytes = await Http.GetByteArrayAsync(url).ConfigureAwait(false);
            // Decode first, so that only real pictures are stored.
            var picture = ImagePicture.Decode(bytes, scale);
            if (saveToDisk && file != null) Save(file, bytes);
            return picture;
        }
        catch (Exception cause)
        {
            Log.Error($"Error downloading image: {cause.Message}");
            return null;
        }
    }

    private static ImagePicture? Read(string file, float scale)
    {
        try
        {
            var picture = ImagePicture.Decode(File.ReadAllBytes(file), scale);
            // Mark the file as used, so that it is not deleted.
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return picture;
        }
        catch (Exception cause)
        {
            Log.Error($"Failed to load texture: {cause.Message}");
            return null;
        }
    }

    private static void Save(string file, byte[] bytes)
    {
        try
        {
            // A screen can show the same player in many places, each of which has asked for the picture.
            lock (Writing) SafeFile.Write(file, bytes);
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Error($"An image could not be cached: {cause.Message}");
        }
    }
}
