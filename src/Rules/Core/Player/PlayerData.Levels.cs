namespace Starveil.Rules;

/// <summary>What the result of a level does to the player, and the gift for a streak of wins.</summary>
public sealed partial class PlayerData
{
    /// <summary>Counts a win: the streak grows, the life that the level took comes back, and outside a loop there is a diamond.</summary>
    public void OnLevelWin(bool increaseLevel, bool inEndlessLoop, bool returnLife = true)
    {
        if (m_Streak < 0)
        {
            m_Streak = 1;
        }
        else
        {
            m_Stats.m_FistTimeWins++;
            m_Streak++;
        }
        OnStreakChanged?.Invoke();

        if (returnLife) AddTries(1);
        if (!inEndlessLoop) m_HardCurrency++;
        if (increaseLevel) m_Level++;
    }

    public void OnLevelLose()
    {
        m_Streak = Math.Min(m_Streak, 0) - 1;
        OnStreakChanged?.Invoke();
    }

    public bool IsPlaying() => m_Playing;

    public bool CanAccessMaribelsHelp() => m_Level >= Global.MARIBELS_GIFT_EVENT_UNLOCK;
    public bool HasMaribelsGiftActive() => CanAccessMaribelsHelp() && m_Streak > 0;

    /// <summary>The wins still needed to start the gift.</summary>
    public int NeededLevelsToAccessMaribelsGift() => Math.Max(0, Global.MARIBELS_GIFT_START_STREAK - Math.Max(0, m_Streak));

    // The super light ball is not part of the game any more.
    public bool CanAccessSuperLightBall() => false;
    public bool IsSuperLightBallActive() => false;
}
