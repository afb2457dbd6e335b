/*
 * Builds one ranking row around an EventStanding, whose score and reward cells the base class
 * places and this class fills.
 */
using System.Globalization;
using Starveil.Content;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A player in the ranking of an endless loop, with all rewards for their place.</summary>
public sealed class LeaderboardEndlessEntryHandler : LeaderboardEntryHandler
{
    private readonly EventStanding m_Standing;

    public LeaderboardEndlessEntryHandler() : this(new EventStanding()) { }

    /// <summary>
    /// The two elements go to the base constructor, so the standing must exist before it runs and
    /// is handed in as a parameter.
    /// </summary>
    private LeaderboardEndlessEntryHandler(EventStanding standing) : base(standing.Score, standing.Reward) => m_Standing = standing;

    public void Setup(IPicture? icon, int position, Profile profile, int points, PurchaseDef? reward)
    {
        Setup(position, profile);
        m_Standing.Setup(icon, points.ToString(CultureInfo.InvariantCulture), reward?.m_Items ?? [], hideDuration: false);
    }
}
