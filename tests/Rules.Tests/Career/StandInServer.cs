using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;
using PoolType = Starveil.Rules.EventDefBase.POOL_TYPE;

namespace Starveil.Rules.Tests;

/// <summary>
/// What a server does for one player: it lets him join the live events of the calendar, pays for the places that he reaches
/// in contests, and grants what the rules leave to it.
/// </summary>
internal sealed class StandInServer(ServerDatabase content, GameLogicManager logic, Random random)
{
    private readonly HashSet<string> m_Joined = [];
    private readonly Dictionary<string, RankingEvent> m_Contests = [];
    private int m_Changes;

    private PlayerData Player => logic.m_PlayerData!;

    /// <summary>Ends the contests that are over, and joins what runs now.</summary>
    public void UpdateEvents()
    {
        var now = GameClock.UtcNow;
        foreach (var (id, contest) in m_Contests.Where(contest => contest.Value.m_State.HasEnded(now)).ToArray())
        {
            m_Contests.Remove(id);
            Grant(Change.EVENT_REWARD, contest.GetPositionBasedReward(PlaceIn(contest), isSecondary: false), id);
        }

        foreach (var run in content.m_Calendar.RunningAt(now).Where(run => run.Level <= Player.m_Level && now < (run.EntryEnd ?? run.End)))
        {
            if (m_Joined.Add(run.Id))
            {
                Join(run, now, run.Play is { } play && now + play < run.End ? now + play : run.End);
            }
        }
    }

    /// <summary>Pays for a like given, a gallery entrance painted or a step of wealth reached.</summary>
    public void Grant(string purchaseId) => Grant(Change.SERVER_REWARD, logic.GetPurchaseDef(purchaseId));

    public void Grant(ProgressionDef.ProgressionData step) => Grant(Change.SERVER_REWARD, new PurchaseDef { m_Items = [.. step.m_Rewards] });

    private void Grant(Change change, PurchaseDef? purchase, string? eventId = null) => logic.ProcessServerEventTracked(
        new PlayerData.PendingServerEvents { m_Id = ++m_Changes, m_Event = change, m_PurchaseDef = purchase, m_StringData = eventId == null ? null : [eventId] });

    private void Join(EventCalendar.Run run, DateTimeOffset start, DateTimeOffset end)
    {
        switch (content.GetEventDefs().First(def => def.m_TemplateId == run.TemplateId))
        {
            case GenericEvent.GenericEventDef def:
                (Player.m_SubscribedGenericEvents[run.Id] = new()).InitializeData(def, start, end);
                break;
            case BattlePassEvent.BattlePassDef def:
                (Player.m_SubscribedBattlepass[run.Id] = new()).InitializeData(def, start, end);
                break;
            case ProgressivePurchaseEvent.ProgressivePurchaseDef def:
                (Player.m_SubscribedProgressivePurchase[run.Id] = new()).InitializeData(def, start, end);
                break;
            case EndlessLoopEvent.EndlessLoopDef def:
                (Player.m_SubscribedEndlessLoop[run.Id] = new()).InitializeData(def, start, end);
                break;
            case RankingEvent.RankingEventDef def:
                (m_Contests[run.Id] = Player.m_SubscribedRankingEvents[run.Id] = new()).InitializeData(def, start, end);
                break;
        }
    }

    /// <summary>Who plays as always ends in the middle of the better half.</summary>
    private int PlaceIn(RankingEvent contest) => contest.m_State.m_PoolType == PoolType.SINGLE ? random.Next(3, 8) : random.Next(2, 8);
}
