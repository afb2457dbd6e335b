/*
 * Downloads files from a local web server through RemoteDataManager and RemoteContentDownloader,
 * and checks passwords, caching, damaged replies and progress reports. Offer publishes a file
 * together with a catalogue that gives its size and hash, Connect makes the client start afresh
 * with that server, and Get downloads a picture and waits for the answer. Disturb makes a reply
 * stop halfway. A second, scripted server plays the game's own server, whose reachability decides
 * whether the user counts as offline.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using SkiaSharp;
using Starveil.Content;
using Starveil.Game.Tests.Net;
using static Starveil.Content.ContentDownloadState;

namespace Starveil.Game.Tests.Content;

/// <summary>What the content host has, in a program that knows its address and its password.</summary>
public sealed class RemoteContentTests : IDisposable
{
    private readonly PictureServer m_Server = new();
    private readonly ScriptedServer m_GameServer = new();
    private readonly ErrorLog m_Log = new();
    /// <summary>
    /// Collects all files offered so far, since each Offer publishes the complete catalogue anew.
    /// </summary>
    private readonly Dictionary<string, object> m_Catalogue = [];
    private readonly List<string> m_Reports = [];
    private readonly TestApp m_App;
    private RemoteDataManager m_Remote = null!;

    public RemoteContentTests()
    {
        m_App = new TestApp(m_GameServer);
        Connect();
    }

    private AssetSystem Assets => m_App.Managers.m_OrrinDataManager.m_Assets;

    public void Dispose()
    {
        m_App.Dispose();
        m_Log.Dispose();
        // The picture server goes last; closing it also releases the replies that it still holds
        // back.
        m_Server.Dispose();
    }

    [Fact]
    public void RemoteDataIsDownloadedWithThePasswordDespiteMissingFiles()
    {
        // The list mentions gone.png, which is never offered, and tutorials.json is missing
        // altogether. Neither may keep lamp.png from loading.
        Offer("sprites.json", """{"lamp": "lamp.png", "gone": "gone.png"}""");
        Offer("lamp.png", PictureServer.Paint(SKColors.Red));
        m_App.Run(m_Remote.DownloadRemoteData(), m_Log);
        Assert.Null(m_Remote.GetTutorialData());
        Assert.Equal(1, m_Log.Count("Error trying to get download size of asset ref remote/tutorials.json"));
        // The password is part of the address given to the host, and has to arrive as a header
        // with each request.
        Assert.All(m_Server.Requests, request => Assert.Equal("Basic OnNlY3JldA==", request.Authorization));

        var (lamp, gone) = (new PictureElement(), new PictureElement());
        m_Remote.GetRemoteSprites()!.SetSprite(lamp, "lamp");
        m_Remote.GetRemoteSprites()!.SetSprite(gone, "gone");
        // The two errors are the one about tutorials.json from above and the one about gone.png,
        // so waiting for the second means that both pictures are settled.
        m_App.WaitFor(() => lamp.Picture != null && m_Log.Count("Error") == 2, m_Log);
        Assert.Null(gone.Picture);
    }

    [Fact]
    public void AFileIsDownloadedOnceAndAgainAfterAChange()
    {
        Offer("lamp.png", PictureServer.Paint(SKColors.Red));
        Assert.NotNull(Get("lamp.png"));
        Assert.NotNull(Get("lamp.png"));
        // The second Get was served from the stored copy.
        Assert.Single(m_Server.Requests, request => request.Path == "lamp.png");

        Offer("lamp.png", PictureServer.Paint(SKColors.Blue));
        // The client learns of the new hash only by updating its catalogue; the stored picture
        // then no longer matches and is fetched again.
        m_App.Run(RemoteContentDownloader.InitializeAndUpdateCatalogs(), m_Log);
        Assert.NotNull(Get("lamp.png"));
        Assert.Equal(2, m_Server.Requests.Count(request => request.Path == "lamp.png"));
    }

    [Theory]
    [InlineData(503, "")]
    [InlineData(200, "<html>Please log in to the hotel's network</html>")]
    [InlineData(200, """{"lamp.png":{"size":12}}""")]
    [InlineData(200, "cut off")]
    [InlineData(200, "silent")]
    public void ThePreviousCatalogueIsUsedIfTheNewOneIsInvalidOrMissing(int status, string reply)
    {
        Offer("lamp.png", PictureServer.Paint(SKColors.Red));
        Assert.NotNull(Get("lamp.png"));

        m_Server.Put("catalogue.json", Encoding.UTF8.GetBytes(reply), status);
        Disturb("catalogue.json", reply);
        // Connecting again creates a new host and manager, so the catalogue and the picture must
        // come from what was stored before.
        Connect();
        Assert.NotNull(Get("lamp.png"));
        Assert.Single(m_Server.Requests, request => request.Path == "lamp.png");
    }

    [Theory]
    [InlineData("another file")]
    [InlineData("too long")]
    [InlineData("cut off")]
    [InlineData("silent")]
    public void FilesThatDoNotMatchTheCatalogueAreRejected(string fault)
    {
        var lamp = PictureServer.Paint(SKColors.Red);
        Offer("lamp.png", lamp);
        // Put replaces the file without touching the catalogue, which Offer would update. The
        // catalogue therefore still describes the red picture.
        if (fault == "another file") m_Server.Put("lamp.png", PictureServer.Paint(SKColors.Blue));
        // A single extra byte is enough for a rejection, even though the beginning is a valid
        // picture.
        if (fault == "too long") m_Server.Put("lamp.png", [.. lamp, 0]);
        Disturb("lamp.png", fault);
        Assert.Null(Get("lamp.png"));
        Assert.Equal(1, m_Log.Count("Error downloading asset ref remote/lamp.png"));
    }

    [Fact]
    public void ConcurrentRequestsForTheSameFileAllSucceed()
    {
        Offer("lamp.png", PictureServer.Paint(SKColors.Red));
        var pictures = new List<IPicture?>();
        // All eight requests are made before a frame runs, so they overlap.
        for (var i = 0; i < 8; i++) m_Remote.DownloadRemoteAsset<IPicture>(new(ContentHost.SOURCE, "lamp.png"), pictures.Add);
        m_App.WaitFor(() => pictures.Count == 8, m_Log);
        Assert.DoesNotContain(null, pictures);
    }

    [Fact]
    public void EveryDownloadReportsItsResultOnce()
    {
        Offer("red.png", PictureServer.Paint(SKColors.Red), "lamps");
        Offer("blue.png", PictureServer.Paint(SKColors.Blue), "lamps");
        m_App.Run(RemoteContentDownloader.DownloadLabelRoutine("lamps", _ => { }, Report), m_Log);
        m_App.Run(RemoteContentDownloader.DownloadLabelRoutine("lamps", _ => { }, Report), m_Log);
        // The second run finds both files stored, so it reports success without a download. The
        // blank at the end comes from the missing message.
        Assert.Equal(["DOWNLOADING ", "SUCCESS ", "SUCCESS "], m_Reports);

        m_Reports.Clear();
        RemoteContentDownloader.DownloadReference(new(ContentHost.SOURCE, "gone.png"), Report);
        m_App.WaitFor(() => m_Reports.Count > 0);
        // Only the game server becomes unreachable, while the content host would still answer. The
        // user counts as offline all the same, and no request may be sent.
        m_GameServer.IsReachable = false;
        var requests = m_Server.Requests.Count;
        m_App.Run(RemoteContentDownloader.DownloadReferenceRoutine(new(ContentHost.SOURCE, "red.png"), _ => { }, Report), m_Log);
        Assert.Equal(["FAILED The content host has no gone.png.", "FAILED Offline user"], m_Reports);
        Assert.Equal(requests, m_Server.Requests.Count);
    }

    private void Report(ContentDownloadState state, string? message) => m_Reports.Add($"{state} {message}");

    private void Connect()
    {
        var address = m_Server.Address.Replace("http://", "http://:secret@", StringComparison.Ordinal);
        // Replies that never end are given up after this time, so a short limit keeps those tests
        // quick.
        var host = new ContentHost(address) { Patience = TimeSpan.FromSeconds(1) };
        Assets.Add(ContentHost.SOURCE, host);
        m_Remote = new RemoteDataManager(host);
    }

    /// <summary>
    /// Call this before the download, because the server looks for a delay while it answers. A
    /// "silent" reply stops after half of its bytes. For "cut off" the second Delay replaces the
    /// first with a task that has already failed, so the connection is aborted at that point. Other
    /// values change nothing.
    /// </summary>
    private void Disturb(string name, string fault)
    {
        if (fault is "cut off" or "silent") m_Server.Delay(name);
        if (fault == "cut off") m_Server.Delay(name).SetException(new IOException(fault));
    }

    private void Offer(string name, string text) => Offer(name, Encoding.UTF8.GetBytes(text));

    private void Offer(string name, byte[] file, params string[] labels)
    {
        m_Server.Put(name, file);
        // Size and hash are taken from the offered bytes, so a file is valid until a test replaces
        // it with Put.
        m_Catalogue[name] = new { size = file.Length, hash = Convert.ToHexString(SHA256.HashData(file)), labels };
        m_Server.Put("catalogue.json", JsonSerializer.SerializeToUtf8Bytes(m_Catalogue));
    }

    private IPicture? Get(string name)
    {
        // The flag is separate from the picture because null is an answer too: it means that the
        // download failed.
        var (isAnswered, picture) = (false, (IPicture?)null);
        m_Remote.DownloadRemoteAsset<IPicture>(new(ContentHost.SOURCE, name), answer => (isAnswered, picture) = (true, answer));
        m_App.WaitFor(() => isAnswered, m_Log);
        return picture;
    }
}
