namespace Starveil.LevelPlay;

/// <summary>Runs one level, from the first move to the end.</summary>
public sealed class GameManager : Component
{
    public SimulatorManager m_SimulatorManager { get; } = new();
}
