using Starveil.Content;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A team in the ranking of an event, with its points and the reward for its place.</summary>
public sealed class EventLeaderboardTeamEntryHandler : LeaderboardTeamEntryHandler
{
    private readonly EventStanding m_Standing;

    public EventLeaderboardTeamEntryHandler() : this(new EventStanding()) { }

    private EventLeaderboardTeamEntryHandler(EventStanding standing) : base(standing.Score, standing.Reward) => m_Standing = standing;

    public void SetupWithScore(IPicture? icon, int position, TeamApi.Team team, int points, PurchaseDef.Item? reward)
    {
        Setup(position, team);
        m_Standing.Setup(icon, TextFormatter.FormatNumber(points), reward != null ? [reward] : [], hideDuration: true);
    }
}
