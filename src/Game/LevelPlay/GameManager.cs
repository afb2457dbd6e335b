using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Runs one level after the other, from its board to its win or its loss.</summary>
public sealed class GameManager : Component
{
    private readonly WinTransitionController m_WinTransitionController = new();

    /// <summary>Lies over the board of a won level, for those who want to go on at once.</summary>
    private readonly Element m_SkipAnimPanel = new() { Name = "SkipWin", Solid = true, Active = false };

    private bool m_GameFinishedAnimationStarted;

    public SimulatorManager m_SimulatorManager { get; } = new();
    public SimulatorInputManager m_SimulatorInputManager { get; } = new();

    /// <summary>For each layer of the board, what carries its pieces.</summary>
    public List<Body> m_BoardLayerTransforms { get; } = [];

    /// <summary>For each layer of the board, what carries pieces that are lifted before the others and before the fade.</summary>
    public List<Body> m_HighlightLayerTransform { get; } = [];

    /// <summary>For each layer of the board, what joins over its cells; null where nothing does.</summary>
    public List<Tilemap?> m_AvaliableTilemaps { get; } = [];

    /// <summary>Null when the last one that was asked for could not be opened.</summary>
    public Level? m_CurrentLevel { get; private set; }

    /// <summary>The discos of this level are super ones.</summary>
    public bool m_IsSuperLightBallActive { get; set; }

    /// <summary>The player did not want to see how leftover moves become boosters.</summary>
    public bool m_SkipAnimPressed { get; private set; }

    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    /// <summary>
    /// Prepares a level whose pieces are loaded or on their way. Without one that can be played, <see cref="m_CurrentLevel"/> is null.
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

    /// <summary>Lets the board move.</summary>
    public void RunSimulator() => m_SimulatorManager.Run();

    /// <summary>The simulation has decided. Ends when the board may go on, or when the level is over.</summary>
    public IEnumerator EndGameRoutine(bool levelWon)
    {
        Gameplay.m_UIManager.HideGameplaySettings();
        if (levelWon)
        {
            // The leftover moves have become boosters, and their gold is the player's.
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
        // After declined moves the popup is there already, and then it leads away from here.
        var popups = PersistentManagers.Instance.m_PopupManager;
        yield return popups.WaitUntilAllPopupsAreClosed();
        if (GameMenusManager.Instance.IsInGameplay) yield return popups.Show(PopupManager.PopupType.LEVEL_FAILED);
    }

    /// <summary>The won level is over: shows what it has brought. Only the first call of a level counts.</summary>
    public void PlayGameFinishedAnimation()
    {
        if (m_GameFinishedAnimationStarted) return;
        m_GameFinishedAnimationStarted = true;
        m_SkipAnimPanel.Active = false;
        PersistentManagers.Instance.m_TutorialManager.ForceTutorialEnd();
        // What the picture shows is the player's, whatever happens to the program before they go on.
        Rules.SaveMoveOnDevice();
        StartRoutine(m_WinTransitionController.GameFinishedAnimation(CoinsOfLevel));
    }

    /// <summary>The player has bought moves.</summary>
    public void OnMovesAdded() => m_SimulatorManager.AddMovesAndKeepPlaying();

    /// <summary>The player has declined to buy moves.</summary>
    public void OnMovesNotAdded() => m_SimulatorManager.NoMovesAdded();

    /// <summary>Takes everything away that belongs to the end of a level.</summary>
    public void Reset()
    {
        Gameplay.m_UIManager.HideGameplaySettings();
        m_SkipAnimPanel.Active = false;
        m_WinTransitionController.ResetAnimation();
    }

    /// <summary>Takes the board of the last level away, with all that still moves.</summary>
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
