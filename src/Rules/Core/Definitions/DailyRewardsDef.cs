namespace Starveil.Rules;

/// <summary>The daily login rewards: a first run that is given once, then a cycle that repeats for ever.</summary>
public sealed class DailyRewardsDef
{
    private const int DaysPerWeek = 7;

    public List<DailyReward> m_InitialRewards = [];
    public List<DailyReward> m_CyclicRewards = [];

    /// <summary>The reward after a number of earlier claims.</summary>
    public DailyReward GetDailyReward(int dailyRewardAmount)
    {
        var (rewards, index) = Find(dailyRewardAmount);
        return rewards[index];
    }

    /// <summary>Returns the week that contains the next reward of a player who has claimed this many before, for display.</summary>
    public List<DailyReward> GetDailyRewards(int dailyRewardAmount)
    {
        var (rewards, index) = Find(dailyRewardAmount);
        var start = index / DaysPerWeek * DaysPerWeek;
        return rewards.GetRange(start, Math.Min(DaysPerWeek, rewards.Count - start));
    }

    private (List<DailyReward> Rewards, int Index) Find(int dailyRewardAmount) => dailyRewardAmount < m_InitialRewards.Count
        ? (m_InitialRewards, dailyRewardAmount)
        : (m_CyclicRewards, (dailyRewardAmount - m_InitialRewards.Count) % m_CyclicRewards.Count);

    /// <summary>What one day grants.</summary>
    public struct DailyReward
    {
        public List<PurchaseDef.Item> m_Items;
    }
}
