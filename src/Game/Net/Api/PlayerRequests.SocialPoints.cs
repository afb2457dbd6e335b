using static Starveil.Net.Area;
using static Starveil.Net.PlayerApi;

namespace Starveil.Net;

/// <summary>Likes that the player gives to others.</summary>
public static partial class PlayerRequests
{
    private const int SocialPointsPerDay = 5;

    extension(PlayerApi)
    {
        /// <summary>Whether the player may still give this player a like today; with an empty id, whether they have any likes left.</summary>
        public static SocialPointResult CanGiveSocialPoint(string ownerId) =>
            ownerId == GameUtils.PlayerData.id ? SocialPointResult.ALREADY_GIVEN : CanGive(given => given.m_OwnerId == ownerId);

        /// <summary>Whether the player may still like this jewel today.</summary>
        public static SocialPointResult CanGiveSocialPoint(string ownerId, AssetId? assetId) =>
            CanGive(given => given.m_OwnerId == ownerId && given.m_Id == assetId);

        /// <summary>Likes a player. On success, the document is updated before the callback is called.</summary>
        public static IEnumerator GiveSocialPoint(string ownerId, Action<ResponseCode, GiveSocialPointResponse?, string> callback) =>
            Ask<GiveSocialPointResponse>(response => Server.Put(response, PathTo(ownerId, "social-points")), callback, onSuccess: Remember);

        /// <summary>Likes one jewel of another player.</summary>
        public static IEnumerator GiveJewelSocialPoint(
            string ownerId, AssetId assetId, Action<ResponseCode, GiveSocialPointResponse?, string> callback) =>
            Ask<GiveSocialPointResponse>(
                response => Server.PutWithBody(response, assetId, PathTo(ownerId, "jewel-social-points")), callback, onSuccess: Remember);
    }

    private static string PathTo(string ownerId, string likes) =>
        $"players/{Escape(ownerId)}/{likes}?defaultFriend={GameUtils.IsSampleFriendId(ownerId)}";

    private static SocialPointResult CanGive(Predicate<PlayerData.SocialPoint> isTheSame)
    {
        var player = GameUtils.PlayerData;
        // The list is only cleared here, so it may still be yesterday's.
        if (!GameUtils.IsSameDay(GameClock.UtcNow, player.m_LastSocialPointTime)) player.m_DailySocialPoints.Clear();
        if (player.m_DailySocialPoints.Exists(isTheSame)) return SocialPointResult.ALREADY_GIVEN;
        return player.m_DailySocialPoints.Count < SocialPointsPerDay ? SocialPointResult.SUCCESS : SocialPointResult.MAX_SOCIAL_POINTS_GIVEN;
    }

    private static void Remember(GiveSocialPointResponse? given)
    {
        if (given == null) return;
        GameUtils.PlayerData.m_LastSocialPointTime = given.lastSocialPointTime;
        GameUtils.PlayerData.m_DailySocialPoints = given.dailySocialPoints ?? [];
    }
}
