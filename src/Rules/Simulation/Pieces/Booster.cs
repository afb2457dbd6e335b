namespace Starveil.Simulation;

/// <summary>A special piece of the board: a drone, a rocket, a bomb or a disco.</summary>
public partial class Booster
{
    public enum BOOSTER_TYPE_GENERIC
    {
        UNDEFINED = 0, DRONE = 1, ROCKET = 2, BOMB = 3, DISCO = 4,
    }
}
