using Starveil.Content;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A player in the ranking of an event, with their points and what their place brings.</summary>
public sealed class EventLeaderboardEntryHandler : LeaderboardEntryHandler
{
    private readonly EventStanding m_Standing;

    /// <param name="isCrew">All rows are members of one team, which need not be named in each.</param>
    public EventLeaderboardEntryHandler(bool isCrew = false, bool hasRewards = true) : this(new EventStanding(hasRewards), isCrew) { }

    private EventLeaderboardEntryHandler(EventStanding standing, bool isCrew) : base(standing.Score, standing.Reward) =>
        (m_Standing, m_TextTeam.Active) = (standing, !isCrew);

    /// <param name="reward">Whoever has no points yet gets none.</param>
    public void SetupWithScore(IPicture? icon, int position, Profile profile, int points, PurchaseDef.Item? reward)
    {
        Setup(position, profile);
        m_Standing.Setup(icon, TextFormatter.FormatNumber(points), reward != null && points > 0 ? [reward] : [], hideDuration: true);
    }

    /// <summary>Shows everybody as the ranking has them.</summary>
    public override void Setup(int position, Profile profile)
    {
        m_RankingPosition.Setup(position);
        SetupProfile(profile, position);
    }
}
