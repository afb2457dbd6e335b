/*
 * Follows a painted entrance from the player's words to the picture that visitors load. A POST to
 * Paint spends a ticket and returns an offer, a PUT to the same path keeps or discards it, and the
 * session shows the pending offer, the slots and the picture on the avatar. Arrange chooses among
 * things the player already has. Some tests change rows or cached files directly to create states
 * that requests would not, such as a picture without its JPEG.
 */
using System.Diagnostics;
using System.Net;
using SkiaSharp;
using static Starveil.Net.PlayerApi;

namespace Starveil.Backend.Tests.Gallery;

/// <summary>Entrances that are painted after the players' words, and what visitors see of a gallery.</summary>
public sealed class GalleryRequestsTests
{
    private const string Paint = "players/self/gallery-image", Arrange = "players/self/gallery-entrance";

    [Theory, OnSqlite, OnPostgres]
    public async Task ATicketPaysForAllPicturesUntilThePlayerDecides(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        // One ticket covers all the pictures until the first decision, and the second pays for the
        // castle below. After that there is none left.
        var player = await SignUp(server, tickets: 2);
        Assert.Equal(HttpStatusCode.BadRequest, await player.Try(HttpMethod.Post, Paint, "a naked lady"));

        var first = await player.Post<GenerateImageResponse>(Paint, "a fox at the pier");
        var again = await player.Post<GenerateImageResponse>(Paint, "a fox at the pier");
        var other = await player.Post<GenerateImageResponse>(Paint, "a fox in the woods");
        // The count falls from 2 to 1 with the first picture and then stays, as nothing has been
        // decided. It also shows that the refused words cost nothing.
        Assert.Equal((1, 1, 1), (first.aiTickets, again.aiTickets, other.aiTickets));
        // The same words give back the same offer, so a repeated request is harmless.
        Assert.Equal(first.generationId, again.generationId);
        Assert.NotEqual(first.generationId, other.generationId);
        // The reward came with the first picture, and only once.
        Assert.Equal(1000, first.serverEvent!.m_PurchaseDef!.m_Items![0].m_Amount);
        // The ?? yields null only if neither of the later replies carries a reward.
        Assert.Null(again.serverEvent ?? other.serverEvent);

        // If the game is closed before the player has decided, they can do so after the next login.
        var session = await player.OpenSession();
        // Only the latest offer is pending; it has replaced the fox at the pier.
        Assert.Equal((other.generationId, other.imageUrl, 1),
            (session.pendingImageGeneration?.generationId, session.pendingImageGeneration?.imageUrl, session.player!.m_RealAITickets));
        using (var picture = SKBitmap.Decode(await new HttpClient().GetByteArrayAsync(other.imageUrl)))
            Assert.Equal((1080, 1920), (picture.Width, picture.Height));

        // A replaced offer can't be accepted any more, although it was painted for this player.
        Assert.Equal(HttpStatusCode.NotFound, await player.Try(HttpMethod.Put, $"{Paint}?slotIdx=0&generationId={first.generationId}&accept=True"));
        // Accepting twice gives the same answer, so a game that missed the first reply can simply
        // ask again.
        for (var attempt = 0; attempt < 2; attempt++)
            Assert.Equal(other.generationId, await player.Put<string>($"{Paint}?slotIdx=2&generationId={other.generationId}&accept=True"));
        session = await player.OpenSession();
        Assert.Null(session.pendingImageGeneration);
        // Slots count from 0, so slotIdx=2 fills the third of four and leaves the others empty.
        // Accepting also puts the picture on the avatar.
        Assert.Equal([null, null, other.generationId, null], session.player!.m_GallerySlots);
        Assert.Equal(other.generationId, session.player.m_AvatarVisuals.m_GalleryId);

        await player.Post<GenerateImageResponse>(Paint, "a castle on a turtle");
        // Discarding an unknown picture succeeds but must not touch the real offer, which the next
        // request still reads from the session.
        Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Put, $"{Paint}?slotIdx=0&generationId=unknown&accept=False"));
        Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Put,
            $"{Paint}?slotIdx=0&generationId={(await player.OpenSession()).pendingImageGeneration!.generationId}&accept=False"));
        // Discarding does not give the ticket back, so both are spent now.
        Assert.Equal(HttpStatusCode.Forbidden, await player.Try(HttpMethod.Post, Paint, "a castle on a turtle"));
    }

    /// <summary>If the reply to a player who has kept a picture is lost, they can still discard it.</summary>
    [Theory, OnSqlite]
    public async Task ADiscardedPictureDoesNotStayAtTheEntrance(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await SignUp(server, tickets: 2);
        // Index() pairs each wish with its position, which serves as the slot. Each picture is
        // accepted before the next wish, so each one costs a ticket of its own.
        foreach (var (slot, wish) in new[] { "a fox at the pier", "a castle on a turtle" }.Index())
        {
            var picture = await player.Post<GenerateImageResponse>(Paint, wish);
            await player.Put<string>($"{Paint}?slotIdx={slot}&generationId={picture.generationId}&accept=True");
        }
        var both = (await player.OpenSession()).player!.m_GallerySlots;
        // This picture has already been accepted, so discarding it has to undo that: slot 1
        // becomes empty and slot 0 stays as it was.
        Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Put, $"{Paint}?slotIdx=1&generationId={both[1]}&accept=False"));
        var now = (await player.OpenSession()).player!;
        Assert.Equal([both[0], null, null, null], now.m_GallerySlots);
        // The avatar must not point to a picture that is gone, and shows the remaining one.
        Assert.Equal(both[0], now.m_AvatarVisuals.m_GalleryId);
    }

    [Theory, OnSqlite]
    public async Task PicturesThatWerePaintedWhileTheClockWasAheadDoNotCountForToday(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await SignUp(server, tickets: 1);
        await server.Change(player.Id, async change =>
        {
            // Five rows are dated ten years after the server's own time, in Unix milliseconds. A
            // count of everything since this morning, without an upper end, would include them.
            var then = change.Now.AddYears(10).ToUnixTimeMilliseconds();
            for (var i = 0; i < 5; i++)
                await change.Work.AddPicture(new() { Id = $"{i}", Player = player.Id, Words = "a fox", State = PictureRow.GONE, At = then });
        });
        Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Post, Paint, "a fox at the pier"));
    }

    /// <summary>The next version may paint something else from the same words.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task AnAcceptedPictureNeverChanges(DatabaseKind kind)
    {
        // The folder is only known once the settings exist, so the callback notes the path and
        // returns the settings unchanged.
        var cache = "";
        await using var server = await TestServer.Start(kind, settings =>
        {
            cache = Path.Combine(settings.Folder, "pictures");
            return settings;
        });
        var player = await SignUp(server, tickets: 1);
        // This kept picture has no JPEG. Its only trace in the cache will be the broken link
        // below, and the restart has to get past it.
        await server.Change(player.Id, change => change.Work.AddPicture(new() { Id = "lost", Player = player.Id, State = PictureRow.KEPT }));
        var offer = await player.Post<GenerateImageResponse>(Paint, "a fox at the pier");
        // The picture can already be loaded before it is accepted. These bytes are what all later
        // visits are compared with.
        var chosen = await Visit();
        await player.Put<string>($"{Paint}?slotIdx=0&generationId={offer.generationId}&accept=True");
        // With other words in the row and an empty cache, painting again would show a castle.
        // Equal bytes therefore prove that the stored JPEG was used.
        await server.Read(work => work.Execute("UPDATE pictures SET words = 'a castle on a turtle'"));
        ClearCache();
        Assert.Equal(chosen, await Visit());

        // Earlier versions have only left it in the cache, together with a file that can't be read.
        File.CreateSymbolicLink(Path.Combine(cache, "lost.jpg"), "nowhere");
        // Now only the cached file has the picture. The restart must bring it back into the
        // database, because the cache is emptied again before the next visit. Clearing it before
        // the restart would destroy the last copy.
        await server.Read(work => work.Execute("UPDATE pictures SET jpeg = NULL"));
        await server.Restart();
        ClearCache();
        Assert.Equal(chosen, await Visit());

        // Nobody needs it any longer.
        await server.Change(player.Id, change => change.Work.ThrowPictureAway(offer.generationId!));
        Assert.Null(await server.Read(work => work.FindJpeg(offer.generationId!)));

        // Loads the picture as a visitor does, without logging in. The path climbs one level
        // because pictures lie beside the API and not below it. BaseUrl is read at each call, so
        // this also works after the restart.
        async Task<byte[]> Visit() => await new HttpClient().GetByteArrayAsync(new Uri(server.BaseUrl, $"../pictures/{offer.generationId}.jpg"));

        void ClearCache()
        {
            foreach (var file in Directory.GetFiles(cache)) File.Delete(file);
        }
    }

    /// <summary>
    /// The loops below only end when an offer appears, so the timeout is what stops a test that
    /// never gets one. It works through the cancellation token, which the inner loop has to check.
    /// </summary>
    [Theory(Timeout = 60_000), OnSqlite]
    public async Task APictureWhoseResponseWasLostIsOfferedAgain(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await SignUp(server, tickets: 1);
        var session = await player.OpenSession();
        // A busy machine may not even begin to paint before the player is gone, and then drops the wish.
        for (var patience = TimeSpan.FromMilliseconds(300); session.pendingImageGeneration == null; patience *= 2)
        {
            // Hangs up after 300 ms, then 600, then 1200 and so on, until a wish has got far
            // enough to be painted without its player.
            await player.HangUp(HttpMethod.Post, Paint, "a lighthouse", after: patience);
            // Painting may go on after the connection is gone, so sessions are opened for up to 15
            // seconds before another try.
            for (var clock = Stopwatch.StartNew(); session.pendingImageGeneration == null && clock.Elapsed.TotalSeconds < 15;)
            {
                TestContext.Current.CancellationToken.ThrowIfCancellationRequested();
                session = await player.OpenSession();
            }
        }
        // The lost picture has cost the ticket. The same words must still bring it back with none
        // left, and without a second charge.
        Assert.Equal(0, session.player!.m_RealAITickets);
        var answer = await player.Post<GenerateImageResponse>(Paint, "a lighthouse");
        Assert.Equal((session.pendingImageGeneration.generationId, 0), (answer.generationId, answer.aiTickets));
    }

    /// <summary>Otherwise, a single player could fill the queue, and nobody else would get a picture.</summary>
    [Theory, OnSqlite]
    public async Task APlayerCannotFillThePaintingQueue(DatabaseKind kind)
    {
        // All 40 wishes differ, because equal words could be answered with the same picture and
        // would not test the queue.
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true });
        var player = await SignUp(server, tickets: 1);
        var wishes = Enumerable.Range(0, 40).Select(i => player.Try(HttpMethod.Post, Paint, $"a fox with {i} tails")).ToList();
        // One is being painted, and one waits for it. All others are refused before that takes long.
        await foreach (var wish in Task.WhenEach(wishes).Take(38)) Assert.Equal(HttpStatusCode.TooManyRequests, await wish);
    }

    [Theory, OnSqlite]
    public async Task OnlyOwnedPicturesAndJewelsCanBeShownInTheGallery(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await SignUp(server, tickets: 0);
        var jewels = (await player.OpenSession()).player!.m_Jewels.ConvertAll(jewel => jewel.GetAssetId());
        var foreign = new AssetId { defId = 7, id = "x" };
        (HttpStatusCode, UpdateGalleryEntranceRequest)[] wishes =
        [
            (HttpStatusCode.BadRequest, new() { galleryChanged = true, galleryId = "somebody-elses" }),
            (HttpStatusCode.BadRequest, new() { galleryChanged = true, galleryId = "premade_31" }),
            (HttpStatusCode.BadRequest, new() { favouritesChanged = true, favourites = [] }),
            (HttpStatusCode.BadRequest, new() { favouritesChanged = true, favourites = [foreign] }),
            (HttpStatusCode.BadRequest, new() { favouritesChanged = true, favourites = [jewels[0], jewels[0]] }),
            // Only the parts that are marked as changed are used.
            (HttpStatusCode.OK, new() { galleryChanged = true, galleryId = "premade_7", favourites = [foreign] }),
            (HttpStatusCode.OK, new() { galleryId = "somebody-elses", favouritesChanged = true, favourites = [jewels[1], jewels[0]] }),
        ];
        // The wishes run in order on one player. The refused ones must leave no trace, and the two
        // accepted ones change different parts, so the document at the end shows both.
        foreach (var (status, wish) in wishes) Assert.Equal(status, await player.Try(HttpMethod.Put, Arrange, wish));

        var document = (await player.OpenSession()).player!;
        // A premade entrance goes to the avatar and also to the first slot. The last wish names a
        // foreign picture without marking it as changed, and must not replace it.
        Assert.Equal(("premade_7", "premade_7"), (document.m_AvatarVisuals.m_GalleryId, document.m_GallerySlots[0]));
        // Favourites keep the order in which they were sent, here the second jewel before the
        // first.
        Assert.Equal([jewels[1].defId, jewels[0].defId], document.m_FavouriteJewels.Select(jewel => jewel.defId));
    }

    /// <summary>A player with two jewels.</summary>
    private static async Task<TestPlayer> SignUp(TestServer server, int tickets)
    {
        // The tickets are set and not added, so the tests can rely on the exact number. The new
        // jewel joins the one that the account starts with.
        var player = await server.SignUp();
        await server.Change(player.Id, change =>
        {
            change.Document.m_RealAITickets = tickets;
            change.Document.m_Jewels.Add(new JewelData { defId = 1 });
        });
        return player;
    }
}
