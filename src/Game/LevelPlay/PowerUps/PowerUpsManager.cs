namespace Starveil.LevelPlay;

/// <summary>The power-up that the player has chosen, and what it does on the board.</summary>
public sealed class PowerUpsManager : Component
{
    /// <summary>A power-up waits for its cell.</summary>
    public bool IsPowerUpActive => false;

    /// <summary>Uses the chosen power-up at a cell. Where that is not possible it goes on waiting.</summary>
    public bool Click(int x, int y) => throw new NotImplementedException();

    /// <summary>Shows and applies a power-up.</summary>
    public IEnumerator PowerUpSequence(PowerUp.POWERUP_TYPE type, int x, int y) => throw new NotImplementedException();
}
