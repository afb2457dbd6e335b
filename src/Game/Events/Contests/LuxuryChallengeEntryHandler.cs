using Starveil.Social;

namespace Starveil.Events;

/// <summary>A player in the contest for the richest collection. Everybody counts with what the ranking has, also the player.</summary>
public sealed class LuxuryChallengeEntryHandler : LeaderboardEntryHandler
{
    public override void Setup(int position, Profile profile)
    {
        m_RankingPosition.Setup(position);
        SetupProfile(profile, position);
    }
}
