namespace Starveil.Rules;

/// <summary>The stocks of pre-level boosters and power-ups.</summary>
public sealed partial class PlayerData
{
    internal const int PreBoosterKinds = 3;
    internal const int PowerUpKinds = 5;

    public void AddBooster(int itemId, int amount)
    {
        if (TryGetPreBooster(itemId, out var index)) m_PreBoosters[index] += amount;
        OnPreBoostersChanged?.Invoke();
    }

    /// <summary>Makes a pre-level booster unlimited for a number of minutes, in addition to any time that is left.</summary>
    public void AddPowerUpInfTime(int itemId, int minutes)
    {
        if (TryGetPreBooster(itemId, out var index))
        {
            m_InfPreBoostersTimes[index] = Math.Max(m_InfPreBoostersTimes[index], GetCurrentTimeTicks()) + minutes * TimeSpan.TicksPerMinute;
            OnPowerUpsChanged?.Invoke();
        }
    }

    /// <summary>How many of a pre-level booster there are, or until when it is unlimited.</summary>
    public (int Count, bool Infinite, long InfiniteUntil) GetBoosterAmount(Booster.BOOSTER_TYPE_GENERIC kind)
    {
        if (!TryGetPreBooster((int)kind, out var index)) return (0, false, 0);
        var until = m_InfPreBoostersTimes[index];
        return until > GetCurrentTimeTicks() ? (Unlimited, true, until) : (m_PreBoosters[index], false, 0);
    }

    /// <summary>Takes one pre-level booster from the stock; an unlimited one stays.</summary>
    public bool UseBooster(Booster.BOOSTER_TYPE_GENERIC kind)
    {
        var (count, infinite, _) = GetBoosterAmount(kind);
        if (count < 1) return false;
        if (!infinite && TryGetPreBooster((int)kind, out var index)) m_PreBoosters[index]--;
        return true;
    }

    public void AddPowerUp(int itemId, int amount)
    {
        if (TryGetPowerUp(itemId, out var index))
        {
            m_PowerUps[index] += amount;
            OnPowerUpsChanged?.Invoke();
        }
    }

    public int GetPowerUpAmount(PowerUp.POWERUP_TYPE kind) => TryGetPowerUp((int)kind, out var index) ? m_PowerUps[index] : 0;

    /// <summary>Takes one power-up from the stock.</summary>
    public bool UsePowerUp(PowerUp.POWERUP_TYPE kind)
    {
        if (!TryGetPowerUp((int)kind, out var index) || m_PowerUps[index] < 1) return false;
        m_PowerUps[index]--;
        OnPowerUpsChanged?.Invoke();
        return true;
    }

    // Purchases identify boosters and power-ups by the value of their kind. Drones are not pre-level boosters.
    private static bool TryGetPreBooster(int itemId, out int index)
    {
        index = itemId - (int)Booster.BOOSTER_TYPE_GENERIC.ROCKET;
        return index is >= 0 and < PreBoosterKinds;
    }

    private static bool TryGetPowerUp(int itemId, out int index)
    {
        index = itemId - (int)PowerUp.POWERUP_TYPE.SINGLE;
        return index is >= 0 and < PowerUpKinds;
    }
}
