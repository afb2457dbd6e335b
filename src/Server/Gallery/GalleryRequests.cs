using Microsoft.AspNetCore.Mvc;
using Starveil.Entrances;

namespace Starveil.Backend.Gallery;

/// <summary>Requests about the entrance of a gallery, and about the pictures that are painted for it from the player's own words.</summary>
internal static class GalleryRequests
{
    private const int LongestWish = 300, PicturesADay = 5;

    public static void MapGallery(this IEndpointRouteBuilder api)
    {
        api.MapPut("players/self/gallery-entrance", (UpdateGalleryEntranceRequest changes, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Arrange(change, changes)));
        api.MapPost("players/self/gallery-image", Paint).RequireRateLimiting(Limits.PAINTING);
        api.MapPut("players/self/gallery-image", (int slotIdx, string generationId, bool accept, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => accept ? Keep(change, slotIdx, generationId) : ThrowAway(change, generationId)));
    }

    /// <summary>Serves the pictures to everybody who has their address.</summary>
    public static void MapPictures(this IEndpointRouteBuilder app) => app.MapGet("pictures/{id}.jpg", async (
        string id, HttpContext context, Database database, Atelier atelier) =>
    {
        var picture = await database.Read(work => work.FindPicture(id)) ?? throw new Refusal(StatusCodes.Status404NotFound);
        context.Response.Headers.CacheControl = "public, max-age=31536000, immutable";
        return Results.File(await atelier.GetPicture(picture.Id, picture.Words, (int)picture.Seed, context.RequestAborted), "image/jpeg");
    });

    /// <summary>Returns the picture that the player has yet to keep or throw away; null if there is none.</summary>
    public static async Task<PlayerApi.GenerateImageResponse?> FindPendingPicture(this PlayerChange change, HttpRequest request) =>
        await change.Work.FindPendingPicture(change.PlayerId) is { } picture ? Offer(change, picture, request) : null;

    private static void Arrange(PlayerChange change, UpdateGalleryEntranceRequest changes)
    {
        change.RefuseBanned();
        var player = change.Document;
        if (changes.galleryChanged)
        {
            if (changes.galleryId is not { Length: > 0 } gallery || !IsPremade(gallery) && !player.m_GallerySlots.Contains(gallery))
                throw new Refusal(StatusCodes.Status400BadRequest);
            player.HangGallery(gallery);
        }
        if (!changes.favouritesChanged) return;
        var jewels = changes.favourites?.Select(player.GetJewelData).Distinct().ToList() ?? [];
        if (jewels.Count is < 1 or > Global.MAX_FAVOURITE_JEWELS || jewels.Count != changes.favourites!.Count || jewels.Contains(null))
            throw new Refusal(StatusCodes.Status400BadRequest);
        player.m_FavouriteJewels = changes.favourites;
    }

    /// <summary>Whether an entrance is one of those that everybody can hang.</summary>
    public static bool IsPremade(string? gallery) =>
        Enumerable.Range(0, Global.DEFAULT_GALLERY_OPTIONS).Any(number => gallery == Profile.AvatarVisuals.GetPremadeGalleryId(number));

    /// <summary>
    /// Paints a picture first and takes the ticket afterwards, so that only finished pictures cost one. Until the player decides about a picture,
    /// asking for the same words returns it again. Other words replace it, and don't cost another ticket.
    /// </summary>
    private static async Task<PlayerApi.GenerateImageResponse> Paint(
        [FromBody] string wish, Caller caller, HttpContext context, PlayerStore players, Atelier atelier)
    {
        if (string.IsNullOrWhiteSpace(wish) || wish.Length > LongestWish || EntranceArtist.Refuses(wish))
            throw new Refusal(StatusCodes.Status400BadRequest);

        // Check first: a request that will be refused should not wait in the queue.
        var (known, seed) = await players.Change(caller.Id, async change =>
        {
            var pending = await change.Work.FindPendingPicture(caller.Id);
            if (pending?.Words == wish) return (Offer(change, pending, context.Request), 0);
            await CheckRight(change, pending);
            return ((PlayerApi.GenerateImageResponse?)null, await change.Work.CountWishes(caller.Id, wish));
        });
        if (known != null) return known;

        atelier.Count(Limits.AddressOf(context));
        var id = Ids.New();
        var jpeg = await File.ReadAllBytesAsync(await atelier.GetPicture(id, wish, (int)seed, context.RequestAborted));
        return await players.Change(caller.Id, async change =>
        {
            var pending = await change.Work.FindPendingPicture(caller.Id);
            // The game has asked twice, because the first reply took too long.
            if (pending?.Words == wish) return Offer(change, pending, context.Request);
            await CheckRight(change, pending);

            PlayerData.PendingServerEvents? reward = null;
            if (pending != null)
            {
                await change.Work.ThrowPictureAway(pending.Id);
            }
            else
            {
                change.Rules.AddCurrency(Global.CURRENCY_TYPE.AI_TICKETS, -1);
                reward = change.Grant(PlayerData.SERVER_EVENTS.SERVER_ITEM, change.Rules.GetPurchaseDef(Global.GENERATE_GALLERY_REWARD_ID));
            }
            var picture = new PictureRow { Id = id, Player = caller.Id, Words = wish, Seed = seed, At = change.Now.ToUnixTimeMilliseconds() };
            await change.Work.AddPicture(picture);
            await change.Work.SetJpeg(id, jpeg);
            var offer = Offer(change, picture, context.Request);
            offer.serverEvent = reward;
            return offer;
        });
    }

    /// <param name="pending">The picture that the player has not decided about. If there is one, its ticket pays for the next picture.</param>
    private static async Task CheckRight(PlayerChange change, PictureRow? pending)
    {
        change.RefuseBanned();
        var today = new DateTimeOffset(change.Now.UtcDateTime.Date, TimeSpan.Zero);
        if (change.HasBannedImages || pending == null && change.Document.GetCurrentAITickets() < 1
            || await change.Work.CountPictures(change.PlayerId, today, change.Now) >= PicturesADay)
        {
            throw new Refusal(StatusCodes.Status403Forbidden);
        }
    }

    private static PlayerApi.GenerateImageResponse Offer(PlayerChange change, PictureRow picture, HttpRequest request) => new()
    {
        imageUrl = request.AddressOf($"pictures/{picture.Id}.jpg"),
        generationId = picture.Id,
        aiTickets = change.Document.GetCurrentAITickets(),
    };

    /// <summary>Returns a picture of this player; null if there is none with this id any more.</summary>
    private static async Task<PictureRow?> FindOwn(PlayerChange change, string id) =>
        await change.Work.FindPicture(id) is { } picture && picture.Player == change.PlayerId && picture.State != PictureRow.GONE ? picture : null;

    private static async Task<string?> Keep(PlayerChange change, int slot, string id)
    {
        change.RefuseBanned();
        var picture = await FindOwn(change, id) ?? throw new Refusal(StatusCodes.Status404NotFound);
        // The first reply was lost, and the game has asked again.
        if (picture.State == PictureRow.KEPT) return id;

        var slots = change.Document.m_GallerySlots;
        if (slot < 0 || slot >= slots.Count) throw new Refusal(StatusCodes.Status400BadRequest);
        if (Profile.AvatarVisuals.IsGeneratedGallery(slots[slot])) await change.Work.ThrowPictureAway(slots[slot]!);
        slots[slot] = change.Document.m_AvatarVisuals.m_GalleryId = id;
        await change.Work.KeepPicture(id);
        return id;
    }

    private static async Task<string?> ThrowAway(PlayerChange change, string id)
    {
        if (await FindOwn(change, id) == null) return null;
        await change.Work.ThrowPictureAway(id);
        // If the reply to a player who has kept the picture was lost, the game offers it again, and they may discard it after all.
        var slots = change.Document.m_GallerySlots;
        if (slots.IndexOf(id) is >= 0 and var slot) slots[slot] = null;
        if (change.Document.m_AvatarVisuals.m_GalleryId == id)
            change.Document.HangGallery(slots.FindLast(gallery => !string.IsNullOrEmpty(gallery)) ?? Profile.AvatarVisuals.GetPremadeGalleryId(0));
        return null;
    }
}
