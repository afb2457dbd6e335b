using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Holds everything that levels are played with, and brings a level onto the screen.</summary>
public sealed class GameplayManagers : Singleton<GameplayManagers>
{
    private Level? m_Level;

    public GameplayUIManager m_UIManager { get; } = new();
    public GameManager m_GameManager { get; } = new();
    public PowerUpsManager m_PowerUpsManager { get; } = new();
    public GameplayEffectsManager m_GameplayEffectsManager { get; } = new();
    public VisualizationManager m_VisualizationManager { get; } = new();
    public DeviceOrientationManager m_DeviceOrientationManager { get; } = new();

    private static PieceMappingContainer Mapping => GameUtils.GameLogic.m_MappingContainer!;

    /// <summary>Fetches the chosen level and its pieces.</summary>
    /// <param name="onEnd">Always called, even if there is no level. <see cref="InitializeLevel"/> then tells the player.</param>
    public IEnumerator LoadLevelAssets(Action onEnd)
    {
        var data = GameUtils.DataManager;
        m_Level = null;
        yield return data.GetLevel(GameUtils.GameLogic.GetLevelToStart(), level => m_Level = level);
        if (m_Level != null) yield return data.LoadAllPiecesAsync(m_Level.PreIDs);
        onEnd();
    }

    /// <summary>Builds the level while something covers the screen.</summary>
    public IEnumerator InitializeLevel()
    {
        PersistentManagers.Instance.m_AudioManager.PlayBackgroundMusic(AudioManager.BackgroundMusicId.GAMEPLAY, 2);
        if (m_Level != null) m_VisualizationManager.Initialize(m_Level);
        yield return m_GameManager.Initialize(m_Level);
        if (m_GameManager.m_SimulatorManager.m_GameSimulator is not { } simulator) yield break;

        m_UIManager.ShowGoldenBoosterGauge(simulator.IsGoldenBoostersEnabled());
        m_UIManager.SetupGoldenBoosterGauge(simulator.m_Board.m_BoostersCounter, simulator.m_Board.GetNeededBoostersToUpgrade());
        yield return m_UIManager.Initialize();
    }

    /// <summary>Shows the level and lets the player play.</summary>
    public IEnumerator OnShowScene()
    {
        m_PowerUpsManager.Initialize();
        yield return m_UIManager.Show();
        m_GameManager.RunSimulator();
    }

    public Level? GetCurrentLevel() => m_Level;

    public int GetCurrentLevelWidth() => m_Level!.GetBoardWidth(Mapping);

    public int GetCurrentLevelHeigth() => m_Level!.GetBoardHeight(Mapping);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        Component[] parts =
            [m_VisualizationManager, m_GameplayEffectsManager, m_GameManager, m_PowerUpsManager, m_UIManager, m_DeviceOrientationManager];
        foreach (var part in parts) Owner.AddComponent(part);
    }
}
