using System.Numerics;
using Starveil.Economy;
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using GoldSource = Starveil.LevelPlay.CollectionGoldPanel.GoldSource;

namespace Starveil.LevelPlay;

/// <summary>
/// Shows one running level after another: ticks its board in every fixed step, keeps a visual for each piece, and turns the events of the board into
/// animations. It never decides anything about the board.
/// </summary>
public sealed partial class SimulatorManager : Component
{
    private const float HalfSize = 0.75f, DoubleSize = 1.25f;

    public PoolManager m_PoolManager { get; } = new();

    /// <summary>The visuals of the pieces on the board, by simulation id.</summary>
    public Dictionary<long, PieceVisuals> m_GamePieces { get; } = [];

    /// <summary>Visuals that are part of another one, by simulation id: the cells of a container, or a chain under each of its cells.</summary>
    public Dictionary<long, PieceVisuals> m_ExtraGamePieces { get; } = [];

    /// <summary>Simulation ids of pieces that broke before they had a visual. Their visuals break as soon as they exist.</summary>
    private readonly HashSet<long> m_MissingBrokenPieces = [];

    /// <summary>Special creation data of pieces that have no visual yet, by simulation id.</summary>
    private readonly Dictionary<long, Dictionary<Piece.SPECIAL_CREATION_DATA, string>> m_SpecialCreated = [];

    private readonly HashSet<PieceVisuals> m_BrokenVisuals = [];

    private readonly SwitchTrail m_SwitchTrail = new();
    private readonly AnimatedCoinsController m_AnimatedCoinsController = new();

    public CollectionGoldPanel m_CollectionRewardPanel { get; } = new();

    /// <summary>The board's own pieces by column, row and layer. The lowest layer holds the floor.</summary>
    private Piece?[,,] m_SetupPieces = new Piece?[0, 0, 0];

    private Simulator.GameConstants m_GameConstants = new();

    /// <summary>The kinds of pieces that running live events count.</summary>
    private HashSet<int> m_EventPieceIds = [];

    /// <summary>The running level; null if no level is running.</summary>
    public Simulator? m_GameSimulator { get; internal set; }

    public Level? m_CurrentLevel { get; private set; }

    private static GameplayManagers Gameplay => GameplayManagers.Instance;
    private static GameplayUIManager Hud => Gameplay.m_UIManager;
    private static SimulatorInputManager Input => Gameplay.m_GameManager.m_SimulatorInputManager;
    private static TutorialManager Tutorials => PersistentManagers.Instance.m_TutorialManager;
    private static VisualizationConstants Constants => Gameplay.m_VisualizationManager.m_Constants;

    /// <summary>Prepares a level. The board starts with <see cref="Run"/>.</summary>
    /// <param name="pieces">The simulator's own board array, not a copy.</param>
    public void Setup(Level level, Simulator simulator, Piece?[,,] pieces)
    {
        ClearBoard();
        var rules = GameUtils.GameLogic;
        m_EventPieceIds = rules.GetListOfPiecesFromEvents();
        (m_CurrentLevel, m_GameSimulator, m_SetupPieces) = (level, simulator, pieces);
        m_GameConstants = rules.GetGameConstants()!;
        m_PraiseScore = 0;
        m_BoardWasStable = true;
        Tutorials.TryToLaunchGameplayTutorial(level.LvlIdx);
        InitializeHints();

        BuildCells();
        foreach (var piece in pieces)
        {
            if (piece is not (null or Tile) && !m_GamePieces.ContainsKey(piece.m_SimulationID)) GetOrCreatePieceVisual(piece);
        }
        m_RocketManager.InitializePools();
        Subscribe(simulator);
        m_CollectionRewardPanel.Setup(new()
        {
            [GoldSource.ACTIONS] = m_GameConstants.m_MaxGoldActions,
            [GoldSource.COINS] = level.isB ? m_GameConstants.m_MaxGoldCoins : 0,
            [GoldSource.BOOSTERS] = m_GameConstants.m_MaxGoldBoosters,
        });
    }

    /// <summary>Clears the last level and stops everything that still moves.</summary>
    public void ClearBoard()
    {
        StopRoutines();
        CancelCurrentHint();
        RestartSimulation();
        m_InputEnd?.Dispose();
        m_InputEnd = null;
        Gameplay.m_GameplayEffectsManager.EndFlights();
        m_RocketManager.Clear();
        m_DronesManager.Clear();
        m_ParticleBursts.Clear();
        m_PossibleMoves = null;

        // Includes visuals that were just leaving the board.
        var layers = Gameplay.m_GameManager.m_BoardLayerTransforms.Concat(Gameplay.m_GameManager.m_HighlightLayerTransform).ToArray();
        var visuals = AllVisuals.Concat(m_PoolManager.m_RemainingToRelease.Values.SelectMany(list => list))
            .Concat(layers.SelectMany(layer => layer.GetComponentsInChildren<PieceVisuals>()));
        foreach (var visual in visuals.ToHashSet())
        {
            if (visual.IsDestroyed || visual.GetLogicPiece() == null) continue;
            visual.Owner.KillTweens();
            m_PoolManager.ReleasePiece(visual, "Release pieces");
        }
        foreach (var layer in layers) layer.DestroyChildren();
        m_PoolManager.m_RemainingToRelease.Clear();
        m_PoolManager.ResetPool();
        m_GamePieces.Clear();
        m_ExtraGamePieces.Clear();
        m_MissingBrokenPieces.Clear();
        m_SpecialCreated.Clear();
    }

    /// <summary>Returns the visual of a piece; null if it has none yet.</summary>
    public PieceVisuals? GetPieceAt(long simulationId) => m_GamePieces.GetValueOrDefault(simulationId);

    /// <summary>Returns the visual of the piece in one layer of a cell; null if there is none or the cell is outside the board.</summary>
    public PieceVisuals? GetPieceAt(int x, int y, int layer)
    {
        var isInside = (uint)x < m_SetupPieces.GetLength(0) && (uint)y < m_SetupPieces.GetLength(1) && (uint)layer < m_SetupPieces.GetLength(2);
        return isInside && m_SetupPieces[x, y, layer] is { } piece ? GetPieceAt(piece.m_SimulationID) : null;
    }

    public void SetPieceState(long simulationId, PieceVisualState state) => GetPieceAt(simulationId)?.SetCurrentState(state);

    /// <summary>Returns the visual of a piece and creates it if necessary; null if this kind of piece has no visual.</summary>
    /// <param name="refreshGoals">Whether the piece adds to the number that its goal asks for.</param>
    /// <param name="register">Whether <see cref="GetPieceAt(long)"/> should find the visual from now on.</param>
    /// <param name="appears">Whether to play the animation with which the piece appears.</param>
    public PieceVisuals? GetOrCreatePieceVisual(Piece piece, bool refreshGoals = false, bool register = true, bool appears = true)
    {
        var id = piece.m_SimulationID;
        if (GetPieceAt(id) is { } known) return known;

        if (refreshGoals) Hud.UpdateCollectionGoalLayout(piece.m_ExternalID, -1, false);
        if (m_PoolManager.GetPiece(piece) is not { } visual) return null;
        visual.GetTransform().Position = new Vector3((float)piece.m_Position.x, (float)piece.m_Position.y, 0);
        if (register) m_GamePieces[id] = visual;
        if (appears) PlayCreation(visual, m_SpecialCreated.GetValueOrDefault(id));
        Tutorials.CheckGameplayTutorialPiece(piece);
        if (m_MissingBrokenPieces.Contains(id)) BreakPieceVisual(piece, 0, Board.BREAK_TRIGGER.UNDEFINED);
        visual.UpdateShadows(true);
        return visual;
    }

    /// <summary>Flies the visual of a piece to a target off the board. The piece still counts for its goal.</summary>
    /// <param name="onReach">Also called when the piece has no visual.</param>
    public IEnumerator MovePieceToTargetAndRelease(
        long simulationId, Vector3 target, bool destroyOnEnd, bool releaseOnEnd, bool directAnim, Action onReach)
    {
        if (GetPieceAt(simulationId) is not { } visual || visual.GetLogicPiece() is not { } piece)
        {
            onReach();
            yield break;
        }
        visual.SetCurrentState(PieceVisualState.PIECE_INTERNAL_CONTROL);
        var body = visual.GetTransform();
        var way = (target - body.WorldPosition).AsVector2().Length();
        var time = Math.Clamp(way / 7, 0.5f, 0.75f);
        yield return PerformGoToObjectiveAnimation(body, visual, target, time, destroyOnEnd, releaseOnEnd, directAnim, () =>
        {
            Hud.UpdateCollectionGoalLayout(piece.m_ExternalID, 1, true);
            onReach();
        });
        Release(visual, piece, "MovePieceToTargetAndRelease");
    }

    /// <summary>Makes the visuals of these kinds of pieces in advance.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds) => m_PoolManager.InitializePools(pieceIds);

    protected override void OnCreated()
    {
        Owner.AddComponent(m_PoolManager);
        Owner.AddComponent(m_RocketManager);
        Owner.AddComponent(m_DronesManager);
        Owner.AddComponent(m_DiscoLoopAudio);
        var board = Gameplay.m_VisualizationManager;
        board.m_Board.Add(new Body { Name = "SwitchTrail" }).AddComponent(m_SwitchTrail);
        board.m_Board.Add(m_HintEffect);
        board.m_Camera.Add(new Body { Name = "Coins", Order = 200 }).AddComponent(m_AnimatedCoinsController);
        board.m_Camera.Add(m_ImprovedBoosterSource);
    }

    /// <summary>Lets the visuals follow their pieces, unless the board is paused for something that moves them.</summary>
    protected override void OnUpdate()
    {
        if (m_GameSimulator == null || m_SimulationPause.IsHeld) return;
        foreach (var visual in m_GamePieces.Values)
        {
            try
            {
                visual.UpdateState(false);
            }
            catch (Exception cause)
            {
                // This visual will fail in every frame, so report it only once. The others still have to be updated.
                if (m_BrokenVisuals.Add(visual)) World.Faults.Report($"[SimulatorManager] {visual.Owner} cannot follow its piece", cause);
            }
        }
        m_DronesManager.UpdateManager();
    }

    private void PlayCreation(PieceVisuals visual, Dictionary<Piece.SPECIAL_CREATION_DATA, string>? special)
    {
        var isSpecial = special?.ContainsKey(Piece.SPECIAL_CREATION_DATA.CREATION) == true;
        StartRoutine(isSpecial ? visual.OnSpecialCreation(true) : visual.OnCreated(true));
        if (special == null) return;
        visual.OnCharged();
        visual.GetTransform().Scale *= special.GetValueOrDefault(Piece.SPECIAL_CREATION_DATA.SIZE) switch
        {
            "half" => HalfSize,
            "twice" => DoubleSize,
            _ => 1,
        };
    }

    /// <summary>Converts a number of the board's ticks to seconds of game time.</summary>
    private static float Seconds(int ticks) => ticks * Clock.FIXED_STEP;

    private static Wait WaitTicks(int ticks) => Wait.Seconds(Seconds(ticks));
}
