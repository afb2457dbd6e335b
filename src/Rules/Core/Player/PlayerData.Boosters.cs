namespace Starveil.Rules;

/// <summary>Pre-level boosters and power-ups.</summary>
public sealed partial class PlayerData
{
    public void AddBooster(int itemId, int amount) => throw new NotImplementedException();

    /// <summary>Makes a pre-level booster unlimited for so many minutes more.</summary>
    public void AddPowerUpInfTime(int itemId, int minutes) => throw new NotImplementedException();

    public (int Count, bool Infinite, long InfiniteUntil) GetBoosterAmount(Booster.BOOSTER_TYPE_GENERIC kind) =>
        throw new NotImplementedException();

    public bool UseBooster(Booster.BOOSTER_TYPE_GENERIC kind) => throw new NotImplementedException();

    public void AddPowerUp(int itemId, int amount) => throw new NotImplementedException();
    public int GetPowerUpAmount(PowerUp.POWERUP_TYPE kind) => throw new NotImplementedException();
    public bool UsePowerUp(PowerUp.POWERUP_TYPE kind) => throw new NotImplementedException();
}
