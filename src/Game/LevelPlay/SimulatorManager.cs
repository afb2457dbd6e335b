namespace Starveil.LevelPlay;

/// <summary>Shows on the screen what happens on the board.</summary>
public sealed class SimulatorManager : Component
{
    /// <summary>Makes the visuals of these kinds of pieces in advance.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds) { }
}
