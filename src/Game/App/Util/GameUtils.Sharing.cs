using Starveil.Ui;

namespace Starveil.App;

public static partial class GameUtils
{
    private const float SecondsToReadPath = 2;

    /// <summary>Copies a text and an address for the player to share, saves a picture of the screen if wanted, and tells them so.</summary>
    /// <param name="onClose">Called in the next frame, even if the picture could not be saved.</param>
    public static void OpenShareSheet(string text, string url, bool withScreenshot, Action? onClose = null) =>
        OpenShareSheet($"{text} {url}".Trim(), withScreenshot ? Photograph(PersistentManagers.Instance.World) : null, onClose);

    /// <summary>Copies a text for the player to share and, if there is a picture, saves it as a file.</summary>
    public static void OpenShareSheet(string text, byte[]? picture, Action? onClose = null)
    {
        var managers = PersistentManagers.Instance;
        var path = managers.World.Device.Share(text, picture, "Starveil.jpg");
        var withoutPicture = picture != null ? LocalizedTexts.PictureNotSaved : LocalizedTexts.CopiedToClipboard;
        managers.m_AlertMessageManager.Show(
            path != null ? Texts.Fill(LocalizedTexts.CopiedWithPicture, NameOf(path)) : withoutPicture, SecondsToReadPath);
        managers.StartRoutine(Close());

        IEnumerator Close()
        {
            yield return null;
            Log.Info($"Share Sheet was closed. Result code: {(picture != null && path == null ? "FAILED" : "COMPLETED")}");
            onClose?.Invoke();
        }
    }

    /// <summary>The last two parts of a path, which are enough to find the file: "Pictures/Starveil.jpg".</summary>
    private static string NameOf(string path) => Path.Combine(Path.GetFileName(Path.GetDirectoryName(path)) ?? "", Path.GetFileName(path));

    private static byte[] Photograph(World world)
    {
        const int quality = 90;
        using var picture = new ImagePicture(Artwork.Render(canvas => world.Layers.Draw(new Frame(canvas)), scale: 1));
        return picture.ToJpeg(quality);
    }
}
