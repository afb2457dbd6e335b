using static Starveil.Rules.GameplayProgressiveEventDefBase;

namespace Starveil.Backend.Events;

/// <summary>An event in which a player competes with others, be it a ranking or an endless loop.</summary>
internal sealed class Contest
{
    private readonly EndlessLoopEvent? m_Loop;

    public Contest(string id, IEvent record)
    {
        (Id, Record, State) = (id, record, record.GetEventStateBase());
        (Ranking, m_Loop) = (record as RankingEvent, record as EndlessLoopEvent);
        Definition = (GameplayProgressiveEventDefBase)record.GetEventDefBase()!;
    }

    public string Id { get; }
    public IEvent Record { get; }
    public EventStateBase State { get; }
    public GameplayProgressiveEventDefBase Definition { get; }

    /// <summary>Null for an endless loop.</summary>
    public RankingEvent? Ranking { get; }

    public EventDefBase.POOL_TYPE Kind => State.GetPoolType();
    public bool IsOfTeams => Kind is EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP;

    /// <summary>
    /// How many places a pool has: one for the player and one for each rival. There are no rivals if the event has been removed from the content.
    /// </summary>
    public int Size => (GameContent.Definitions.m_Rivals.GetValueOrDefault(Definition.m_TemplateId!)?.Count ?? 0) + 1;

    public bool RanksWealth => Definition.m_ConditionType == CONDITION_TYPE.WEALTH;

    /// <summary>The pool in which the player competes; empty if they have left the team that they competed for.</summary>
    public string PoolId
    {
        get => Ranking?.m_State.m_PoolId ?? m_Loop?.m_State.m_PoolId ?? "";
        set
        {
            Ranking?.m_State.m_PoolId = value;
            m_Loop?.m_State.m_PoolId = value;
        }
    }

    /// <summary>
    /// Returns the contests that a player is in, always in the same order, so that two players who update their pools at once don't cause a deadlock.
    /// </summary>
    public static IEnumerable<Contest> Of(PlayerData player) => player.m_SubscribedRankingEvents.Select(any => new Contest(any.Key, any.Value))
        .Concat(player.m_SubscribedEndlessLoop.Select(any => new Contest(any.Key, any.Value)))
        .Where(any => any.PoolId != "").OrderBy(any => any.PoolId, StringComparer.Ordinal);

    /// <summary>Returns the player's points in each pool. After the end of a contest for wealth, what the player owns no longer counts.</summary>
    public static Dictionary<string, int> CountPoints(PlayerData player, DateTimeOffset now) =>
        Of(player).Where(any => !any.State.m_Claimed && !(any.RanksWealth && any.State.HasEnded(now)))
            .ToDictionary(any => any.PoolId, any => any.CountPoints(player));

    public int CountPoints(PlayerData player) =>
        RanksWealth ? player.GetTotalWealth() : Ranking?.GetEventProgression() ?? m_Loop!.GetEventProgression();

    /// <summary>
    /// Returns the reward for a place. An endless loop has one for every place. A ranking only rewards players with points, because the game enters
    /// everybody.
    /// </summary>
    public PurchaseDef? GetReward(int place, int points) => m_Loop != null ? m_Loop.GetReward(place)
        : points > 0 ? Ranking!.GetPositionBasedReward(place, isSecondary: false) : null;
}
