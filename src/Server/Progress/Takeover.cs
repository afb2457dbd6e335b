using Starveil.Backend.Data;
using Starveil.Backend.Gallery;
using Starveil.Backend.Players;

namespace Starveil.Backend.Progress;

/// <summary>
/// Takes over a game that was played without a server, or with another one. It can no longer be checked, so the player keeps it as it is, except for
/// what only a server can give.
/// </summary>
internal static class Takeover
{
    public static async Task Apply(PlayerChange change, PlayerData game)
    {
        if (GameLogicManager.FindDamage(game) != null) throw new Refusal(StatusCodes.Status400BadRequest);
        var journal = game.m_PendingEventsToValidate ?? [];
        game.m_PendingEventsToValidate = null;

        var begun = change.Document;
        Belongings.Limit(game, change.Rules);
        ForgetServers(game);
        change.Replace(game);
        (game.country, game.lastLoginTime) = (begun.country, begun.lastLoginTime);
        if (game.creationTime > begun.creationTime) game.creationTime = begun.creationTime;
        (game.velkId, game.friendCode, game.friends) = (begun.velkId, begun.friendCode, begun.friends);
        (game.m_CurrentTeamId, game.m_CurrentTeamName) = (begun.m_CurrentTeamId, begun.m_CurrentTeamName);
        await KeepName(change, game);
        // The rules work out the player's wealth from the jewels that are left.
        _ = change.Rules;

        // Skip the journal: it may come from an older version. If the game sends it again with new entries, only those are checked.
        change.Notes.Upload = Upload.Of(journal, Verdict.ACCEPTED, until: 0);
        game.m_SaveTimeTicks = Math.Max(game.m_SaveTimeTicks, 1);
        change.Settle();
    }

    private static async Task KeepName(PlayerChange change, PlayerData game)
    {
        var lower = game.m_Username?.ToLowerInvariant() ?? "";
        var isKept = PlayerNames.IsAllowed(game.m_Username) && await change.Work.IsNameFree(lower, change.PlayerId);
        (game.m_Username, game.m_UsernameLower, game.m_UsernameChanged) = isKept ? (game.m_Username, lower, game.m_UsernameChanged) : ("", "", false);
    }

    /// <summary>Replaces the lists instead of clearing them: a made-up document may lack them.</summary>
    private static void ForgetServers(PlayerData game)
    {
        foreach (var jewel in game.m_Jewels.FindAll(jewel => jewel.IsCollectible())) LoseCertificate(game, jewel);
        // Everybody can see the favourites, so they must be valid.
        game.m_FavouriteJewels.RemoveAll(favourite => game.GetJewelData(favourite) == null);
        game.m_FavouriteJewels = [.. game.m_FavouriteJewels.DistinctBy(game.GetJewelData).Take(Global.MAX_FAVOURITE_JEWELS)];
        foreach (var jewel in game.m_Jewels) jewel.socialPoints = 0;
        game.polCollectibles = [];
        game.m_DailySocialPoints = [];

        game.m_SubscribedBattlepass = [];
        game.m_SubscribedEndlessLoop = [];
        game.m_SubscribedProgressivePurchase = [];
        game.m_SubscribedGenericEvents = [];
        game.m_SubscribedRankingEvents = [];
        game.permanentEventsSubscribed = [];
        game.m_PendingServerEventsToValidate = [];

        // Pictures from another server don't exist here, and other players must not be sent to unknown addresses.
        game.m_GallerySlots = [.. game.m_GallerySlots.Select(_ => (string?)null)];
        game.m_AvatarVisuals ??= new();
        if (!GalleryRequests.IsPremade(game.m_AvatarVisuals.m_GalleryId)) game.m_AvatarVisuals.m_GalleryId = null;
        (game.m_AvatarVisuals.m_ImageUrl, game.m_AvatarVisuals.m_ImageId) = (null, Math.Max(0, game.m_AvatarVisuals.m_ImageId));
    }

    /// <summary>Removes the certificate of a jewel. The player keeps the jewel, which is their own work.</summary>
    private static void LoseCertificate(PlayerData game, JewelData jewel)
    {
        var favourite = game.m_FavouriteJewels.FindIndex(jewel.IsEqual);
        game.m_Jewels.Remove(jewel);
        jewel.collectibleData = null;
        game.AddJewel(jewel);
        if (favourite >= 0) game.m_FavouriteJewels[favourite] = jewel.GetAssetId();
    }
}
