using static Starveil.Rules.GameplayProgressiveEventDefBase;

namespace Starveil.Backend.Events;

/// <summary>An event in which a player competes with others, be it a ranking or an endless loop.</summary>
internal sealed class Contest
{
    private readonly RankingEvent? m_Ranking;
    private readonly EndlessLoopEvent? m_Loop;

    public Contest(string id, IEvent record)
    {
        (Id, State) = (id, record.GetEventStateBase());
        (m_Ranking, m_Loop) = (record as RankingEvent, record as EndlessLoopEvent);
        Definition = (GameplayProgressiveEventDefBase)record.GetEventDefBase()!;
    }

    public string Id { get; }
    public EventStateBase State { get; }
    public GameplayProgressiveEventDefBase Definition { get; }
    public EventDefBase.POOL_TYPE Kind => State.GetPoolType();
    public bool IsOfTeams => Kind is EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP;
    public bool RanksWealth => Definition.m_ConditionType == CONDITION_TYPE.WEALTH;

    /// <summary>Empty for players who have left the team that they competed for.</summary>
    public string PoolId
    {
        get => m_Ranking?.m_State.m_PoolId ?? m_Loop?.m_State.m_PoolId ?? "";
        set
        {
            m_Ranking?.m_State.m_PoolId = value;
            m_Loop?.m_State.m_PoolId = value;
        }
    }

    /// <summary>The contests that a player is in, always in the same order, or two players who touch their pools at once could wait for each other.</summary>
    public static IEnumerable<Contest> Of(PlayerData player) =>
        from any in player.m_SubscribedRankingEvents.Select(any => new Contest(any.Key, any.Value))
            .Concat(player.m_SubscribedEndlessLoop.Select(any => new Contest(any.Key, any.Value)))
        where any.PoolId != ""
        orderby any.PoolId
        select any;

    public int CountPoints(PlayerData player) => RanksWealth ? player.GetTotalWealth() : m_Ranking?.GetEventProgression() ?? m_Loop!.GetEventProgression();

    public PurchaseDef? GetReward(int place) => m_Ranking?.GetPositionBasedReward(place, isSecondary: false) ?? m_Loop?.GetReward(place);
}
