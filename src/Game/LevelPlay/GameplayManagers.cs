using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Holds everything that levels are played with, and brings a level on the screen.</summary>
public sealed class GameplayManagers : Singleton<GameplayManagers>
{
    public GameplayUIManager m_UIManager { get; } = new();
    public GameManager m_GameManager { get; } = new();
    public PowerUpsManager m_PowerUpsManager { get; } = new();
    public GameplayEffectsManager m_GameplayEffectsManager { get; } = new();
    public VisualizationManager m_VisualizationManager { get; } = new();

    /// <summary>Fetches the chosen level and its pieces.</summary>
    public IEnumerator LoadLevelAssets(Action onEnd) => throw new NotImplementedException();

    /// <summary>Builds the level behind whatever covers the screen.</summary>
    public IEnumerator InitializeLevel() => throw new NotImplementedException();

    /// <summary>Shows the level and lets the player play.</summary>
    public IEnumerator OnShowScene() => throw new NotImplementedException();

    public Level? GetCurrentLevel() => throw new NotImplementedException();

    public int GetCurrentLevelWidth() => throw new NotImplementedException();

    public int GetCurrentLevelHeigth() => throw new NotImplementedException();
}
