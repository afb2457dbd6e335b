using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>
/// Shows one running level after another: moves its board on by one tick with every fixed step, keeps a visual for each of its pieces, and
/// turns what the board tells into animations. It never decides anything about the board.
/// </summary>
public sealed partial class SimulatorManager : Component
{
    public PoolManager m_PoolManager { get; } = new();

    /// <summary>By simulation id, the visuals of the pieces that are on the board.</summary>
    public Dictionary<long, PieceVisuals> m_GamePieces { get; } = [];

    /// <summary>By simulation id, visuals inside others: the cells of a container, a chain under each of its cells.</summary>
    public Dictionary<long, PieceVisuals> m_ExtraGamePieces { get; } = [];

    /// <summary>Pieces that broke before they had a visual. It breaks as soon as it is there.</summary>
    private readonly HashSet<long> m_MissingBrokenPieces = [];

    /// <summary>By simulation id, what is special about pieces that have no visual yet.</summary>
    private readonly Dictionary<long, Dictionary<Piece.SPECIAL_CREATION_DATA, string>> m_SpecialCreated = [];

    /// <summary>The board's own pieces by column, row and layer. The lowest layer holds the floor.</summary>
    private Piece?[,,] m_SetupPieces { get; set; } = new Piece?[0, 0, 0];

    /// <summary>The running level; null outside of one.</summary>
    public Simulator? m_GameSimulator { get; set; }

    public Level? m_CurrentLevel { get; private set; }

    private Simulator.GameConstants m_GameConstants { get; set; } = new();

    public ParticlesQualityHandler.ParticleQualityLevel m_CurrentParticlesLevel { get; } = ParticlesQualityHandler.ParticleQualityLevel.DISABLED;

    /// <summary>
    /// Whoever shows something that the board has to wait for holds this: with <c>using</c> in his routine, so that it also ends with the level.
    /// </summary>
    public Hold m_SimulationPause { get; } = new();

    /// <summary>Prepares a level. The board moves from <see cref="Run"/> on.</summary>
    /// <param name="pieces">The simulator's own board.</param>
    public void Setup(Level level, Simulator simulator, Piece?[,,] pieces) => throw new NotImplementedException();

    public void Run() => throw new NotImplementedException();

    /// <summary>Nothing falls, breaks or flies, so that the player may leave or use a power-up.</summary>
    public bool IsBoardStable() => m_GameSimulator?.IsBoardStable() == true;

    /// <summary>The visual of a piece; null while it has none.</summary>
    public PieceVisuals? GetPieceAt(long simulationId) => m_GamePieces.GetValueOrDefault(simulationId);

    public PieceVisuals? GetPieceAt(int x, int y, int layer) => throw new NotImplementedException();

    public void SetPieceState(long simulationId, PieceVisualState state) => GetPieceAt(simulationId)?.SetCurrentState(state);

    /// <summary>The visual of a piece, made if it has none yet. Null for a kind of piece that nobody has drawn.</summary>
    /// <param name="refreshGoals">The piece adds to what its goal asks for.</param>
    /// <param name="register">Keeps it as the visual of that piece.</param>
    public PieceVisuals? GetOrCreatePieceVisual(Piece piece, bool refreshGoals = false, bool register = true) => throw new NotImplementedException();

    /// <summary>Sends the visual of a piece away from the board.</summary>
    /// <param name="onReach">Also called when the piece has no visual.</param>
    public IEnumerator MovePieceToTargetAndRelease(long simulationId, Vector3 target, bool destroyOnEnd, bool releaseOnEnd, bool directAnim, Action onReach)
    {
        onReach();
        yield break;
    }

    /// <summary>Makes the visuals of these kinds of pieces in advance.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds) => m_PoolManager.InitializePools(pieceIds);

    public void AddParticlesPlaying(int amount, DateTimeOffset expiry) { }

    /// <summary>Seconds of game time that a number of the board's ticks takes.</summary>
    private static float Seconds(int ticks) => ticks * Clock.FIXED_STEP;

    private static Wait WaitTicks(int ticks) => Wait.Seconds(Seconds(ticks));
}
