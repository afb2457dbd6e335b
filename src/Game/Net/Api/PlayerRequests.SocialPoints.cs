using static Starveil.Net.PlayerApi;

namespace Starveil.Net;

/// <summary>Likes that the player gives to others.</summary>
public static partial class PlayerRequests
{
    private const int SocialPointsPerDay = 5;

    extension(PlayerApi)
    {
        /// <summary>Whether the player may still give a like to somebody today; with an empty id, whether he may give any.</summary>
        public static SocialPointResult CanGiveSocialPoint(string ownerId)
        {
            var player = GameUtils.PlayerData;
            if (ownerId == player.id) return SocialPointResult.ALREADY_GIVEN;
            // The list is yesterday's until somebody asks.
            if (!GameUtils.IsSameDay(GameClock.UtcNow, player.m_LastSocialPointTime)) player.m_DailySocialPoints.Clear();
            if (player.m_DailySocialPoints.Exists(given => given.m_OwnerId == ownerId)) return SocialPointResult.ALREADY_GIVEN;
            return player.m_DailySocialPoints.Count < SocialPointsPerDay ? SocialPointResult.SUCCESS : SocialPointResult.MAX_SOCIAL_POINTS_GIVEN;
        }
    }
}
