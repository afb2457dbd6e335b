using Starveil.Social;

namespace Starveil.Events;

/// <summary>A player in the contest for the most valuable collection. Every row shows the value in the ranking, even the player's own.</summary>
public sealed class LuxuryChallengeEntryHandler : LeaderboardEntryHandler
{
    public override void Setup(int position, Profile profile)
    {
        m_RankingPosition.Setup(position);
        SetupProfile(profile, position);
    }
}
