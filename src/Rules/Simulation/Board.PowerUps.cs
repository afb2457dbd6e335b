namespace Starveil.Simulation;

/// <content>Power-ups act at once and use no move.</content>
public sealed partial class Board
{
    public void ApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE type) => throw new NotImplementedException();
}
