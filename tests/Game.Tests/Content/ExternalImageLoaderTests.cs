/*
 * Tests ExternalImageLoader from the request to the picture in a row and the file on disk, against
 * a PictureServer that serves painted pictures and records its requests. Pictures are recognised
 * by their color: Load waits for the one answer of a request and ColorOf samples the result. A
 * stored avatar is named after its upload time in Unix seconds and the player id, so several tests
 * build that name themselves to find, damage or age a file.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Rules;

namespace Starveil.Game.Tests.Content;

public sealed class ExternalImageLoaderTests : IDisposable
{
    private static readonly DateTimeOffset Uploaded = new(2026, 1, 2, 3, 4, 5, TimeSpan.Zero);

    private readonly PictureServer m_Server = new();
    private readonly ErrorLog m_Log = new();
    private readonly TestApp m_App = new();

    private string Avatars => m_App.Managers.DataFolder.PathOf("LocalFiles/ExternalAvatars");

    public void Dispose()
    {
        m_App.Dispose();
        m_Log.Dispose();
        m_Server.Dispose();
    }

    [Fact]
    public void AReusedRowDoesNotShowThePreviousPlayersPicture()
    {
        var (red, blue) = (m_Server.Put("red", SKColors.Red), m_Server.Put("blue", SKColors.Blue));
        // Holds back the red answer until the test releases it, so that the older request ends
        // last.
        var slow = m_Server.Delay("red");
        var row = new PictureElement();
        ExternalImageLoader.SetExternalAvatar("anna", Uploaded, red, row);
        ExternalImageLoader.SetExternalAvatar("bert", Uploaded, blue, row);
        m_App.WaitFor(() => ColorOf(row.Picture) == SKColors.Blue, m_Log);

        slow.SetResult();
        // Waits until the red picture has really arrived; checked earlier, the row would be blue
        // in any case.
        m_App.WaitFor(() => GameUtils.DataManager.IsExternalAvatarLoaded($"{Uploaded.ToUnixTimeSeconds()}_anna"), m_Log);
        Assert.Equal(SKColors.Blue, ColorOf(row.Picture));
    }

    [Fact]
    public void APictureIsDownloadedOnceAndAgainAfterANewUpload()
    {
        var url = m_Server.Put("anna", SKColors.Red);
        Assert.Equal(SKColors.Red, ColorOf(Load("anna", Uploaded, url)));
        Assert.Equal(SKColors.Red, ColorOf(Load("anna", Uploaded, url)));
        // The restarted app must find the picture on disk, as the server still counts one request
        // after the third load.
        m_App.Restart(TimeSpan.Zero);
        Assert.Equal(SKColors.Red, ColorOf(Load("anna", Uploaded, url)));
        Assert.Single(m_Server.Requests);

        m_Server.Put("anna", SKColors.Lime);
        // The address is unchanged; the later upload time alone makes it a different picture.
        Assert.Equal(SKColors.Lime, ColorOf(Load("anna", Uploaded.AddDays(1), url)));
    }

    [Fact]
    public void OnePictureCanBeLoadedIntoManyRowsAtOnce()
    {
        var url = m_Server.Put("anna", SKColors.Red);
        PictureElement[] rows = [.. Enumerable.Range(0, 12).Select(_ => new PictureElement())];
        // The requests start before any frame runs, so twelve of them overlap for the same file.
        foreach (var row in rows) ExternalImageLoader.SetExternalAvatar("anna", Uploaded, url, row);
        m_App.WaitFor(() => rows.All(row => ColorOf(row.Picture) == SKColors.Red), m_Log);
        Assert.Equal("", m_Log.ToString());
    }

    [Theory]
    [InlineData("missing", 404, 0)]
    [InlineData("broken server", 500, 0)]
    [InlineData("a page instead of a picture", 200, 5000)]
    [InlineData("too large", 200, 17 * 1024 * 1024)]
    public void FailedDownloadsAndInvalidPicturesAreNotStored(string _, int status, int length)
    {
        // The body consists of '<' bytes, which no picture starts with; the two error cases have
        // an empty one.
        var url = m_Server.Put("anna", [.. Enumerable.Repeat((byte)'<', length)], status);
        Assert.Null(Load("anna", Uploaded, url));
        // The folder may be absent altogether, which is as good as an empty one.
        Assert.False(Directory.Exists(Avatars) && Directory.GetFiles(Avatars).Length > 0);
    }

    [Fact]
    public void APictureOfMorePixelsThanAnyScreenIsRefused()
    {
        // The picture has just 5000 pixels in total, so it is the width that gets it refused, not
        // the area or the file size.
        Assert.Null(Load("anna", Uploaded, m_Server.Put("anna", PictureServer.Paint(SKColors.Red, width: 5000, height: 1))));
    }

    [Fact]
    public void AMaliciousPlayerIdCannotChooseTheFilePath()
    {
        var url = m_Server.Put("anna", SKColors.Red);
        // The picture is still delivered, but the id must not turn up in a path below the data
        // folder.
        Assert.Equal(SKColors.Red, ColorOf(Load("/../../../evil", Uploaded, url)));
        Assert.DoesNotContain(Directory.GetFiles(m_App.Managers.DataFolder.Path, "*", SearchOption.AllDirectories), file => file.Contains("evil"));
    }

    [Fact]
    public void ADamagedFileIsDownloadedAgain()
    {
        // Must match the name the loader uses, or it would not come across the damaged file.
        var file = Path.Combine(Avatars, $"{Uploaded.ToUnixTimeSeconds()}_anna");
        Directory.CreateDirectory(Avatars);
        File.WriteAllText(file, "half a pict");
        Assert.Equal(SKColors.Red, ColorOf(Load("anna", Uploaded, m_Server.Put("anna", SKColors.Red))));
        // The file holds the bytes as the server sent them, not a newly encoded picture.
        Assert.Equal(PictureServer.Paint(SKColors.Red), File.ReadAllBytes(file));
    }

    [Fact]
    public void PicturesUnusedForTwoDaysAreDeletedExceptThePlayersOwn()
    {
        // An empty gallery slot is null and must not disturb the cleaning.
        var player = new PlayerData { id = "me", m_GallerySlots = ["mine", null] };
        player.m_AvatarVisuals.m_ImageUrlUpdateTime = Uploaded;
        var galleries = m_App.Managers.DataFolder.PathOf("LocalFiles/GeneratedGalleries");
        // The limit is 48 hours, tested with 47 and 49. The files of 500 hours are kept because
        // they belong to the player: one through a gallery slot, the other through the id and
        // upload time.
        string[] kept = [Make(galleries, "fresh.jpg", 47), Make(galleries, "mine.jpg", 500),
            Make(Avatars, $"{Uploaded.ToUnixTimeSeconds()}_me", 500), Make(Avatars, "1_anna", 47)];
        string[] old = [Make(galleries, "old.jpg", 49), Make(Avatars, "1_bert", 49)];

        ExternalImageLoader.ClearDiskCache(player);

        Assert.All(kept, file => Assert.True(File.Exists(file), file));
        Assert.All(old, file => Assert.False(File.Exists(file), file));

        static string Make(string folder, string name, int hours)
        {
            Directory.CreateDirectory(folder);
            var file = Path.Combine(folder, name);
            File.WriteAllText(file, name);
            // Age is judged by the last write time, so it is set back by hand.
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow.AddHours(-hours));
            return file;
        }
    }

    private IPicture? Load(string user, DateTimeOffset updated, string url)
    {
        // Answers are counted because null is a valid result and would look the same as no answer
        // yet.
        var (answers, result) = (0, (IPicture?)null);
        ExternalImageLoader.LoadExternalAvatar(user, updated, url,
            picture => (answers, result) = (answers + 1, picture), saveToDisk: true, readWriteTex: false);
        m_App.WaitFor(() => answers == 1, m_Log);
        return result;
    }

    private static SKColor ColorOf(IPicture? picture)
    {
        using var pixels = new SKBitmap(4, 4);
        using var canvas = new SKCanvas(pixels);
        picture?.Draw(canvas, new SKRect(0, 0, 4, 4));
        // Takes a pixel near the middle, away from edges that scaling may blend. For a null
        // picture nothing has been drawn.
        return pixels.GetPixel(2, 2);
    }
}
