using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Rules.Tests;

/// <summary>
/// What a server does for one player: it lets them join the live events of the calendar, and pays for their places in contests
/// and for the wealth that they reach.
/// </summary>
internal sealed class StandInServer(GameLogicManager logic, Random random)
{
    // Who plays as always ends around the fifth place.
    private const int BestPlace = 3, WorstPlace = 7;

    private readonly HashSet<string> m_Joined = [];
    private readonly Dictionary<string, IEvent> m_Contests = [];
    private int m_Changes;

    private PlayerData Player => logic.m_PlayerData!;

    /// <summary>Ends the contests that are over, and joins what runs now.</summary>
    public void UpdateEvents()
    {
        var now = GameClock.UtcNow;
        foreach (var (id, contest) in m_Contests.Where(contest => contest.Value.GetEventStateBase().HasEnded(now)).ToArray())
        {
            m_Contests.Remove(id);
            int place = random.Next(BestPlace, WorstPlace + 1);
            var reward = (contest as RankingEvent)?.GetPositionBasedReward(place, false) ?? (contest as EndlessLoopEvent)?.GetReward(place);
            Grant(Change.EVENT_REWARD, reward, id);
        }

        var open = GameContent.Definitions.m_Calendar.RunningAt(now)
            .Where(run => run.Level <= Player.m_Level && now < (run.EntryEnd ?? run.End));
        foreach (var run in open)
        {
            if (m_Joined.Add(run.Id)) Join(run, now, run.Play is { } play && now + play < run.End ? now + play : run.End);
        }
    }

    public void PayNextStepOfWealth()
    {
        var step = logic.GetWealthProgressionRewards().First(step => step.m_Amount > Player.m_LastWealthRewardClaimed);
        Grant(Change.SERVER_REWARD, new PurchaseDef { m_Items = [.. step.m_Rewards] });
        Player.m_LastWealthRewardClaimed = step.m_Amount;
    }

    private void Grant(Change change, PurchaseDef? purchase, string? eventId = null) => logic.ProcessServerEventTracked(
        new PlayerData.PendingServerEvents
        {
            m_Id = ++m_Changes,
            m_Event = change,
            m_PurchaseDef = purchase,
            m_StringData = eventId == null ? null : [eventId],
        });

    private void Join(EventCalendar.Run run, DateTimeOffset start, DateTimeOffset end)
    {
        var definition = GameContent.Definitions.GetEventDefs().First(def => def.m_TemplateId == run.TemplateId);
        var joined = Player.EnterEvent(run.Id, definition, start, end);
        if (joined is RankingEvent or EndlessLoopEvent) m_Contests[run.Id] = joined;
    }
}
