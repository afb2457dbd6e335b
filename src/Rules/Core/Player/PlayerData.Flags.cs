namespace Starveil.Rules;

/// <summary>What the player has already seen or been given once.</summary>
public sealed partial class PlayerData
{
    // The lowest bit is the game's intro; the menu tutorials follow it.
    private const int GameIntroBit = 0;

    public bool GetMenusTutorialFlag(int flag) => GetFlag(flag + 1);

    public void SetMenusTutorialFlag(int flag, bool value) => SetFlag(flag + 1, value);

    public bool GetGameIntroFlag() => GetFlag(GameIntroBit);

    public void SetGameIntroFlag(bool value) => SetFlag(GameIntroBit, value);

    /// <summary>Remembers the highest wealth title shown; true when this one is higher than any before.</summary>
    public bool SetLastLuxeIncreaseSeen(int titleWealth)
    {
        bool higher = titleWealth > m_LastLuxeIncreaseSeen;
        m_LastLuxeIncreaseSeen = Math.Max(m_LastLuxeIncreaseSeen, titleWealth);
        return higher;
    }

    public bool CanClaimOneTimeReward(Global.ONE_TIME_REWARD_FLAG id) => !HasClaimedOneTimeReward(id);

    public bool HasClaimedOneTimeReward(Global.ONE_TIME_REWARD_FLAG id) => m_OneTimeRewards.ElementAtOrDefault((int)id) > 0;

    public void MarkOneTimeReward(Global.ONE_TIME_REWARD_FLAG id)
    {
        while (m_OneTimeRewards.Count <= (int)id) m_OneTimeRewards.Add(0);

        m_OneTimeRewards[(int)id] = GetCurrentTimeOffset().ToUnixTimeMilliseconds();
    }

    /// <summary>
    /// Whether the player can claim the daily reward. A claim is recorded with the midnight (UTC) before it, so the next reward is available at the
    /// next midnight.
    /// </summary>
    public bool IsDailyRewardAvailable() => m_Level >= Global.DAILY_REWARDS_UNLOCK_LEVEL
        && GetCurrentTimeOffset() - dailyRewardTime >= TimeSpan.FromDays(1);

    private bool GetFlag(int bit) => (m_MenusTutorialFlags & (1 << bit)) != 0;

    private void SetFlag(int bit, bool value) =>
        m_MenusTutorialFlags = value ? m_MenusTutorialFlags | (1 << bit) : m_MenusTutorialFlags & ~(1 << bit);
}
