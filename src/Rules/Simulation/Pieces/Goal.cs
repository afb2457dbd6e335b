namespace Starveil.Simulation;

/// <summary>One goal of the running level.</summary>
public sealed class Goal
{
    /// <summary>Reached so far.</summary>
    public int m_CurrentAmount;
    public int m_NeededAmount;

    /// <summary>Goal pieces that have entered the board so far.</summary>
    public int m_SeenGoals;

    /// <summary>The template whose piece id decides which pieces count.</summary>
    public required Block m_Target;
    public bool m_Visible = true;

    /// <summary>The goal only counts and never completes the level, as the coins of a bonus level.</summary>
    public bool m_IsCounter;

    /// <summary>The reward for completing it was given.</summary>
    public bool m_HasBeenCompleted;

    public bool IsCompleted() => m_CurrentAmount >= m_NeededAmount;

    /// <summary>What is left to reach; negative once exceeded.</summary>
    public int AmountLeft() => m_IsCounter ? 0 : m_NeededAmount - m_CurrentAmount;

    public int MissingSeen() => m_NeededAmount - m_SeenGoals;

    public void Increment(int amount, bool increaseNeeded)
    {
        if (!increaseNeeded) m_CurrentAmount += amount;
        else if (!m_IsCounter) m_NeededAmount += amount;
    }

    public void Decrement(int amount)
    {
        if (!m_IsCounter) m_CurrentAmount -= amount;
    }
}
