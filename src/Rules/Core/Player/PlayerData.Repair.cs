namespace Starveil.Rules;

/// <summary>Documents come from files and servers, and may be incomplete, damaged or made up. One that is sound stays as it is.</summary>
public sealed partial class PlayerData
{
    /// <summary>The maximum of all amounts. There is still room above it for everything that a level, the shop or an event can add.</summary>
    internal const int MaxAmount = 1_000_000_000;

    private const int MaxStreak = 1_000_000;

    /// <summary>The maximum time for which lives and boosters can be unlimited. Purchases add up, but hardly to more than this.</summary>
    private static readonly TimeSpan LongestUnlimited = TimeSpan.FromDays(365);

    /// <summary>
    /// Unlimited lives and boosters are only shortened if they last longer than this. Otherwise, the clock may be behind now, and the player would
    /// lose what they have paid for.
    /// </summary>
    private static readonly TimeSpan LongestDoubt = TimeSpan.FromDays(7);

    /// <summary>
    /// Gives a document what it lacks, all the way down, and brings every value into its bounds. What depends on content is left to the rules.
    /// </summary>
    public void FillGaps()
    {
        // The journal is left out because it can be long. Only servers read it, and they check each entry.
        var journal = m_PendingEventsToValidate ?? [];
        journal.RemoveAll(entry => entry == null);
        m_PendingEventsToValidate = null;
        id ??= LOCAL_ID;
        Gaps.Fill(this);
        m_PendingEventsToValidate = journal;

        BoundProgress();
        BoundStocks();
        BoundEvents();
        BoundTimes();
        BoundLives();
    }

    private void BoundProgress()
    {
        m_Streak = Math.Clamp(m_Streak, -MaxStreak, MaxStreak);
        welcomeBackCount = Amount(welcomeBackCount);
        dailyRewardAmount = Amount(dailyRewardAmount);
        if (!Enum.IsDefined(abSelection)) abSelection = Global.ABTestingIDs.DEFAULT;

        foreach (var (set, stars) in m_SetProgressionStars.ToArray()) m_SetProgressionStars[set] = Amount(stars);
        foreach (var jewel in m_Jewels) jewel.socialPoints = Amount(jewel.socialPoints);
        foreach (var tasks in m_UserQuests.Values)
        {
            (tasks.m_CurrentPoints, tasks.m_LastClaimedPoints) = (Amount(tasks.m_CurrentPoints), Amount(tasks.m_LastClaimedPoints));
            foreach (var task in tasks.m_Quests?.m_QStates ?? []) task.m_CurrentValue = Amount(task.m_CurrentValue);
        }
    }

    private void BoundStocks()
    {
        m_RealSoftCurrency = Amount(m_RealSoftCurrency);
        m_RealHardCurrency = Amount(m_RealHardCurrency);
        m_RealCustomizationCurrency = Amount(m_RealCustomizationCurrency);
        m_RealAITickets = Amount(m_RealAITickets);
        m_RealPlayerExtraWealth = Amount(m_RealPlayerExtraWealth);
        m_PreBoosters = Stock(m_PreBoosters, PreBoosterKinds);
        m_PowerUps = Stock(m_PowerUps, PowerUpKinds);

        static List<int> Stock(List<int> amounts, int kinds) =>
            [.. Enumerable.Range(0, kinds).Select(kind => Amount(amounts.ElementAtOrDefault(kind)))];
    }

    private void BoundEvents()
    {
        foreach (var pass in m_SubscribedBattlepass.Values) pass.m_State.m_CurrentPoints = Amount(pass.m_State.m_CurrentPoints);
        foreach (var ranking in m_SubscribedRankingEvents.Values) ranking.m_State.m_Progression = Amount(ranking.m_State.m_Progression);
        foreach (var loop in m_SubscribedEndlessLoop.Values)
        {
            (loop.m_State.m_Progression, loop.m_State.m_Loops) = (Amount(loop.m_State.m_Progression), Math.Clamp(loop.m_State.m_Loops, 0, MaxStreak));
        }
        foreach (var tasks in m_SubscribedGenericEvents.Values)
        {
            tasks.m_State.m_CurrentPoints = Amount(tasks.m_State.m_CurrentPoints);
            tasks.m_State.m_LastClaimedSlot = Amount(tasks.m_State.m_LastClaimedSlot);
        }
        foreach (var offer in m_SubscribedProgressivePurchase.Values)
        {
            offer.m_State.m_CurrentPoints = Amount(offer.m_State.m_CurrentPoints);
            offer.m_State.m_LastClaimedSlot = Amount(offer.m_State.m_LastClaimedSlot);
        }
    }

    /// <summary>
    /// Corrects times in the future, which are left over from when the clock was ahead. Events in the future are moved to the present, and whatever
    /// lasts until a later time is shortened by as much as the clock was ahead.
    /// </summary>
    private void BoundTimes()
    {
        var now = GetCurrentTimeOffset();
        m_InfPreBoostersTimes = [.. Enumerable.Range(0, PreBoosterKinds).Select(kind => m_InfPreBoostersTimes.ElementAtOrDefault(kind))];
        // After a device's battery was empty, its clock shows a time before the game existed. The document is right then, not the clock.
        if (now < EventCalendar.Beginning) return;
        var (today, latest, doubtful) = (GameLogicManager.MidnightBefore(now), now + GameClock.Tolerance, (now + LongestDoubt).UtcTicks);

        m_StartSessionTime = Past(m_StartSessionTime, now);
        lastTeamLivesRequestTime = Past(lastTeamLivesRequestTime, now);
        lastTeamLikesRequestTime = Past(lastTeamLikesRequestTime, now);
        m_LastSocialPointTime = Past(m_LastSocialPointTime, now);
        dailyRewardTime = Past(dailyRewardTime, today);
        foreach (var tasks in m_UserQuests.Values) tasks.m_Quests?.m_StartDate = Past(tasks.m_Quests.m_StartDate, today);

        var ahead = m_SaveTimeTicks > latest.UtcTicks ? m_SaveTimeTicks - now.UtcTicks : 0;
        m_SaveTimeTicks -= ahead;
        m_InfLifesTime = Until(m_InfLifesTime);
        m_InfPreBoostersTimes = m_InfPreBoostersTimes.ConvertAll(Until);

        DateTimeOffset Past(DateTimeOffset time, DateTimeOffset otherwise) => time > latest ? otherwise : time;

        long Until(long time) => Math.Clamp(time > doubtful ? time - ahead : time, 0, (now + LongestUnlimited).UtcTicks);
    }

    private static int Amount(int amount) => Math.Clamp(amount, 0, MaxAmount);
}
