namespace Starveil.Rules;

/// <summary>Lives: how many there are, when the next one comes back, and until when they are unlimited.</summary>
public sealed partial class PlayerData
{
    private const int Unlimited = int.MaxValue;
    private const long RefillTicks = Global.LIVE_REFRESH_TIME_MINS * TimeSpan.TicksPerMinute;

    /// <summary>
    /// The current number of lives; the largest integer while they are unlimited. Setting it also schedules or cancels refills. To change the number
    /// of lives, use <see cref="AddTries"/>, which works even while they are unlimited.
    /// </summary>
    internal int m_Tries
    {
        get
        {
            RefreshLives();
            return HasInfiniteLives() ? Unlimited : m_RealTries;
        }
        set
        {
            if (value < m_RealTries && HasInfiniteLives()) return;

            for (var spent = m_RealTries - value; spent > 0; spent--) QueueRefill();

            var regained = Math.Clamp(value - m_RealTries, 0, m_TimesTillNextTry.Count);
            m_TimesTillNextTry.RemoveRange(m_TimesTillNextTry.Count - regained, regained);

            m_RealTries = Math.Min(m_MaxLives, value);
            OnLivesChanged?.Invoke(m_Tries);
        }
    }

    public int GetCurrentTries() => m_Tries;

    /// <summary>Adds lives up to the maximum, or takes some; while lives are unlimited none are taken.</summary>
    public void AddTries(int amount)
    {
        RefreshLives();
        m_Tries = m_RealTries + amount;
    }

    public bool HasMaxLives() => m_RealTries >= m_MaxLives;
    public bool HasInfiniteLives() => m_InfLifesTime > GetCurrentTimeTicks() || HasBuff(ACCOUNT_BUFFS.INF_LIFES);

    /// <summary>Until when lives are unlimited; the largest number while a buff makes them so.</summary>
    public long GetInfiniteLivesTime() => HasBuff(ACCOUNT_BUFFS.INF_LIFES) ? long.MaxValue : m_InfLifesTime;

    public void AddLifesInfTime(int minutes)
    {
        m_InfLifesTime = Math.Max(m_InfLifesTime, GetCurrentTimeTicks()) + minutes * TimeSpan.TicksPerMinute;
        OnLivesChanged?.Invoke(Unlimited);
    }

    /// <summary>When the next life comes back; 0 when none is missing.</summary>
    public long GetNextLifeTimeTicks() => m_TimesTillNextTry.FirstOrDefault();

    public bool HasBuff(ACCOUNT_BUFFS buff)
    {
        // A plain loop, because everything that shows lives calls this in every frame.
        for (var i = 0; i < m_AccountBuffs?.Count; i++)
        {
            if (m_AccountBuffs[i].m_BuffId == buff) return true;
        }
        return false;
    }

    /// <summary>
    /// Adds the lives that have been refilled in the meantime, and restores the normal maximum when the battle pass that raised it is over.
    /// </summary>
    private void RefreshLives()
    {
        var before = m_RealTries;
        if (m_RealTries == m_MaxLives) m_TimesTillNextTry.Clear();
        if (HasInfiniteLives()) return;

        var now = GetCurrentTimeTicks();
        BringRefillsNearer(now);
        for (var i = m_TimesTillNextTry.Count - 1; i >= 0; i--)
        {
            if (m_TimesTillNextTry[i] > now) continue;
            m_TimesTillNextTry.RemoveAt(i);
            m_RealTries++;
        }

        if (m_MaxLives > Global.MAX_LIVES_DEFAULT && !IsBattlePassRunning(m_MaxLivesEvent))
        {
            m_MaxLivesEvent = "";
            m_MaxLives = Global.MAX_LIVES_DEFAULT;
            var missing = m_MaxLives - m_RealTries;
            if (missing > 0 && m_TimesTillNextTry.Count > missing)
            {
                m_TimesTillNextTry.RemoveRange(missing, m_TimesTillNextTry.Count - missing);
            }
        }

        m_RealTries = Math.Min(m_MaxLives, m_RealTries);
        if (m_RealTries != before) OnLivesChanged?.Invoke(m_RealTries);
    }

    /// <summary>
    /// Makes sure that there is exactly one refill time for each missing life, even in a damaged document. Also restores the maximum that a battle
    /// pass has raised, and the lives that went with it, in case it was lowered by a clock that was ahead.
    /// </summary>
    private void BoundLives()
    {
        if (m_MaxLives <= Global.MAX_LIVES_DEFAULT
            && m_SubscribedBattlepass.FirstOrDefault(any => any.Value.m_State.m_IsPremium && IsRunning(any.Value)).Key is { } pass)
        {
            (m_MaxLives, m_MaxLivesEvent) = (Global.MAX_LIVES_BATTLEPASS, pass);
            m_RealTries += Global.MAX_LIVES_BATTLEPASS - Global.MAX_LIVES_DEFAULT;
        }
        m_MaxLives = m_MaxLives > Global.MAX_LIVES_DEFAULT ? Global.MAX_LIVES_BATTLEPASS : Global.MAX_LIVES_DEFAULT;
        m_RealTries = Math.Clamp(m_RealTries, 0, m_MaxLives);
        var missing = m_MaxLives - m_RealTries;
        if (m_TimesTillNextTry.Count > missing) m_TimesTillNextTry.RemoveRange(missing, m_TimesTillNextTry.Count - missing);
        while (m_TimesTillNextTry.Count < missing) QueueRefill();
    }

    private void QueueRefill() =>
        m_TimesTillNextTry.Add((m_TimesTillNextTry.Count > 0 ? m_TimesTillNextTry[^1] : GetCurrentTimeTicks()) + RefillTicks);

    /// <summary>Moves the refills closer if the clock was set back. Otherwise, the player would have to wait that much longer.</summary>
    private void BringRefillsNearer(long now)
    {
        var tooFar = m_TimesTillNextTry.FirstOrDefault() - (now + RefillTicks);
        for (var i = 0; tooFar > 0 && i < m_TimesTillNextTry.Count; i++) m_TimesTillNextTry[i] -= tooFar;
    }
}
