using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Holds everything that a level is played with.</summary>
public sealed class GameplayManagers : Singleton<GameplayManagers>
{
    public GameManager m_GameManager { get; } = new();
    public VisualizationManager m_VisualizationManager { get; } = new();
}
