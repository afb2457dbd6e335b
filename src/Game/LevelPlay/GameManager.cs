using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Runs one level after the other, from its board to its win or its loss.</summary>
public sealed class GameManager : Component
{
    private readonly WinTransitionController m_WinTransitionController = new();

    /// <summary>Covers the board of a won level. A tap on it skips the rest of the celebration.</summary>
    private readonly Element m_SkipAnimPanel = new() { Name = "SkipWin", Solid = true, Active = false };

    private bool m_GameFinishedAnimationStarted;

    public SimulatorManager m_SimulatorManager { get; } = new();
    public SimulatorInputManager m_SimulatorInputManager { get; } = new();

    /// <summary>For each layer of the board, the body that holds its pieces.</summary>
    public List<Body> m_BoardLayerTransforms { get; } = [];

    /// <summary>For each layer of the board, the body that holds pieces lifted in front of the others and the fade.</summary>
    public List<Body> m_HighlightLayerTransform { get; } = [];

    /// <summary>For each layer of the board, the tilemap that draws it as one connected shape; null for layers of separate pieces.</summary>
    public List<Tilemap?> m_AvaliableTilemaps { get; } = [];

    /// <summary>The running level; null if the last one could not be opened.</summary>
    public Level? m_CurrentLevel { get; private set; }

    /// <summary>Whether the discos of this level are super discos.</summary>
    public bool m_IsSuperLightBallActive { get; set; }

    /// <summary>Whether the player has skipped the animation in which leftover moves become boosters.</summary>
    public bool m_SkipAnimPressed { get; private set; }

    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>
    /// Prepares a level whose pieces are loaded or being loaded. <see cref="m_CurrentLevel"/> is null afterwards if the level cannot be played.
    /// </summary>
    public IEnumerator Initialize(Level? level)
    {
        m_CurrentLevel = level;
        yield return Wait.Until(() => !GameUtils.DataManager.m_LoadingCurrentPieces);
        m_GameFinishedAnimationStarted = false;
        m_IsSuperLightBallActive = GameUtils.PlayerData.IsSuperLightBallActive();
        if (StartSimulation() is not ({ } simulator, { } goals, { } board) || level == null)
        {
            m_CurrentLevel = null;
            yield break;
        }
        m_SimulatorManager.Setup(level, simulator, board);
        SetupHud(level, goals);
        yield return m_WinTransitionController.Prepare(level.d);
    }

    public Tilemap? GetTilemap(int layer) => layer >= 0 && layer < m_AvaliableTilemaps.Count ? m_AvaliableTilemaps[layer] : null;

    /// <summary>Starts the board.</summary>
    public void RunSimulator() => m_SimulatorManager.Run();

    /// <summary>
    /// Shows the end of the level when the simulation has decided it. Returns when the board may continue, or when the level is over.
    /// </summary>
    public IEnumerator EndGameRoutine(bool levelWon)
    {
        Gameplay.m_UIManager.HideGameplaySettings();
        if (levelWon)
        {
            // By now the leftover moves have become boosters, so this save includes their gold.
            Rules.SaveMoveOnDevice();
            m_SkipAnimPressed = false;
            m_SkipAnimPanel.Active = true;
            AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.LEVEL_WON);
            Gameplay.m_UIManager.AnnounceWin();
            yield return Wait.Seconds(2);
            yield break;
        }
        Rules.TriggerEndOfLevel(onlyLocalSave: false);
        yield return Wait.Seconds(0.5f);
        // A player who declined more moves already sees this popup, which then leads out of the level.
        var popups = PersistentManagers.Instance.m_PopupManager;
        yield return popups.WaitUntilAllPopupsAreClosed();
        if (GameMenusManager.Instance.IsInGameplay) yield return popups.Show(PopupManager.PopupType.LEVEL_FAILED);
    }

    /// <summary>Shows what a won level has earned. Only the first call for a level has an effect.</summary>
    public void PlayGameFinishedAnimation()
    {
        if (m_GameFinishedAnimationStarted) return;
        m_GameFinishedAnimationStarted = true;
        m_SkipAnimPanel.Active = false;
        PersistentManagers.Instance.m_TutorialManager.ForceTutorialEnd();
        // From here on the player keeps what they see, even if the program crashes.
        Rules.SaveMoveOnDevice();
        StartRoutine(m_WinTransitionController.GameFinishedAnimation(CoinsOfLevel));
    }

    /// <summary>Continues the level after the player has bought moves.</summary>
    public void OnMovesAdded() => m_SimulatorManager.AddMovesAndKeepPlaying();

    /// <summary>Ends the level after the player has declined to buy moves.</summary>
    public void OnMovesNotAdded() => m_SimulatorManager.NoMovesAdded();

    /// <summary>Removes everything that is shown at the end of a level.</summary>
    public void Reset()
    {
        Gameplay.m_UIManager.HideGameplaySettings();
        m_SkipAnimPanel.Active = false;
        m_WinTransitionController.ResetAnimation();
    }

    /// <summary>Clears the board of the last level and stops everything that still moves there.</summary>
    public void ResetBoard()
    {
        StopRoutines();
        PersistentManagers.Instance.m_TutorialManager.ForceTutorialEnd();
        Gameplay.m_PowerUpsManager.Reset();
        m_SimulatorManager.ClearBoard();
    }

    protected override void OnCreated()
    {
        m_SkipAnimPanel.OnTap = _ => OnSkipAnimPressed();
        Owner.Add(new Canvas { Name = "Skip", Order = LevelLayers.SKIP, Children = [m_SkipAnimPanel] });
        Owner.Add(m_WinTransitionController);
        Owner.AddComponent(m_SimulatorManager);
        Owner.AddComponent(m_SimulatorInputManager);
    }

    protected override void OnAppQuit() => Rules?.TriggerEndOfLevel(onlyLocalSave: true);

    private (Simulator?, List<Goal>?, Piece?[,,]?) StartSimulation()
    {
        try
        {
            var (simulator, goals, board, error) = GameUtils.DataManager.GetGameSimulator(GameUtils.PlayerLocalState.m_PreBoostersSelected);
            if (simulator == null) Log.Error($"Simulator is null: {error}", withStackTrace: true);
            return (simulator, goals, board);
        }
        catch (Exception cause)
        {
            Log.Error($"Error while loading the level: {cause}", withStackTrace: true);
            return default;
        }
    }

    private static void SetupHud(Level level, List<Goal> goals)
    {
        var data = GameUtils.DataManager;
        var icons = goals.Where(goal => goal.m_Visible).Select(goal => data.GetPieceTemplate(goal.m_Target.m_ExternalID)!.Model.GetGoalSprite());
        Gameplay.m_UIManager.Setup(level.LvlIdx, goals, [.. icons]);
        Gameplay.m_UIManager.UpdateMoves(level.m, gameOver: false, message: null, notify: false);
    }

    /// <summary>What the player gets for the level: its reward, and the gold that they have found on the board.</summary>
    private int CoinsOfLevel() => Rules.GetWinCoins(m_CurrentLevel!.d) + (m_SimulatorManager.m_GameSimulator?.GetTotalExtraGold() ?? 0);

    private void OnSkipAnimPressed()
    {
        if (m_CurrentLevel is not { isB: false }) return;
        m_SkipAnimPressed = true;
        PlayGameFinishedAnimation();
    }
}
