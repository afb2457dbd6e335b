using Starveil.Content;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A player in the ranking of an event, with their points and the reward for their place.</summary>
public sealed class EventLeaderboardEntryHandler : LeaderboardEntryHandler
{
    private readonly EventStanding m_Standing;

    /// <param name="isCrew">Whether all rows are members of one team, so that its name can be left out.</param>
    public EventLeaderboardEntryHandler(bool isCrew = false, bool hasRewards = true) : this(new EventStanding(hasRewards), isCrew) { }

    private EventLeaderboardEntryHandler(EventStanding standing, bool isCrew) : base(standing.Score, standing.Reward) =>
        (m_Standing, m_TextTeam.Active) = (standing, !isCrew);

    /// <param name="reward">The reward for the place. Players without points do not get it.</param>
    public void SetupWithScore(IPicture? icon, int position, Profile profile, int points, PurchaseDef.Item? reward)
    {
        Setup(position, profile);
        m_Standing.Setup(icon, TextFormatter.FormatNumber(points), reward != null && points > 0 ? [reward] : [], hideDuration: true);
    }

    /// <summary>Shows the data of the ranking in every row, even in the player's own.</summary>
    public override void Setup(int position, Profile profile)
    {
        m_RankingPosition.Setup(position);
        SetupProfile(profile, position);
    }
}
