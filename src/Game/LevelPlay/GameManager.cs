namespace Starveil.LevelPlay;

/// <summary>Runs one level, from the first move to the end.</summary>
public sealed class GameManager : Component
{
    public SimulatorManager m_SimulatorManager { get; } = new();

    /// <summary>For each layer of the board, what carries its pieces.</summary>
    public List<Body> m_BoardLayerTransforms { get; } = [];

    /// <summary>For each layer of the board, what carries pieces that are lifted before the others.</summary>
    public List<Body> m_HighlightLayerTransform { get; } = [];
}
