using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>Gifts that an account gets once, by their occasion.</summary>
public sealed class OneTimeRewardsData
{
    public Dictionary<Global.ONE_TIME_REWARD_FLAG, RewardData> m_Rewards { get; init; } = [];

    public sealed class RewardData
    {
        public TextReference m_Title { get; init; } = TextReference.None;
        public TextReference m_Subtitle { get; init; } = TextReference.None;
        public List<PurchaseDef.Item> m_Items { get; init; } = [];

        /// <summary>The first player level at which the gift is given.</summary>
        public int m_LevelReq { get; init; }

        /// <summary>Whether the gift is only given below <see cref="m_MaxLevel"/>.</summary>
        public bool m_HasMaxLevel { get; init; }
        public int m_MaxLevel { get; init; }

        public bool IsFor(int playerLevel) => playerLevel >= m_LevelReq && !(m_HasMaxLevel && playerLevel >= m_MaxLevel);
    }
}
