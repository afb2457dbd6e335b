namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Advances the board by one tick, 1/60 of a second.</summary>
    public void Tick() => throw new NotImplementedException();
}
