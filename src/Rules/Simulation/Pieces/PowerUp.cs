namespace Starveil.Simulation;

/// <summary>The board piece that stands for one use of a power-up.</summary>
public partial class PowerUp
{
    public enum POWERUP_TYPE
    {
        UNDEFINED = 0, SINGLE = 1, ROW = 2, COLUMN = 3, SHUFFLER = 4, GOLDIFIER = 5,
    }
}
