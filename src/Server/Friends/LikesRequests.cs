/*
 * Both routes lead to Like, which differs only in whether a jewel is named. It checks the request
 * against the list of today's likes in the player's document, records the new like there and
 * answers with that list and the reward.
 */
namespace Starveil.Backend.Friends;

/// <summary>Likes for other players. Each player can give a few a day, and gets a reward for each.</summary>
internal static class LikesRequests
{
    /// <summary>
    /// Shared by likes for players, their jewels and the game's characters.
    /// </summary>
    private const int LikesADay = 5;

    /// <summary>The ids of the game's own characters begin like this. Every player has them as friends.</summary>
    private const string Character = "friend_";

    public static void MapLikes(this IEndpointRouteBuilder api)
    {
        api.MapPut("players/{id}/social-points", (string id, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Like(change, id, jewel: null)));
        api.MapPut("players/{id}/jewel-social-points", (string id, AssetId jewel, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Like(change, id, jewel)));
    }

    private static async Task<GiveSocialPointResponse> Like(PlayerChange change, string owner, AssetId? jewel)
    {
        change.RefuseBanned();
        if (owner.Length > Ids.LONGEST || jewel?.id?.Length > Ids.LONGEST) throw new Refusal(StatusCodes.Status400BadRequest);
        // Characters skip the check that the player exists, and nothing is left for them below.
        var isCharacter = owner.StartsWith(Character, StringComparison.Ordinal);
        if (!isCharacter && !await change.Work.PlayerExists(owner)) throw new Refusal(StatusCodes.Status404NotFound);
        var player = change.Document;
        // Days change at midnight UTC: after a like at 23:59, one at 00:01 starts an empty list.
        // This has to come before the list is read below, or the new like would go into the old
        // one.
        if (player.m_LastSocialPointTime.UtcDateTime.Date != change.Now.UtcDateTime.Date) player.m_DailySocialPoints = [];
        var given = player.m_DailySocialPoints;
        // Owner and jewel are compared together, so liking a player and then one of their jewels
        // counts as two likes.
        if (owner == player.id || given.Count >= LikesADay || given.Exists(like => like.m_OwnerId == owner && like.m_Id == jewel))
            throw new Refusal(StatusCodes.Status403Forbidden);

        given.Add(new() { m_OwnerId = owner, m_Id = jewel });
        player.m_LastSocialPointTime = change.Now;
        player.m_Stats.m_SocialPointsGiven++;
        if (!isCharacter) await change.LeaveFor(owner, Happening.Like, player.id);
        return new()
        {
            lastSocialPointTime = player.m_LastSocialPointTime,
            dailySocialPoints = given,
            serverEvent = change.Grant(PlayerData.SERVER_EVENTS.SERVER_ITEM, change.Rules.GetPurchaseDef(Global.GIVE_SOCIAL_POINTS_REWARD_ID)),
        };
    }
}
