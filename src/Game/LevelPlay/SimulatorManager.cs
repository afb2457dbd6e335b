using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Shows on the screen what happens on the board.</summary>
public sealed class SimulatorManager : Component
{
    public PoolManager m_PoolManager { get; } = new();
    public Simulator? m_GameSimulator { get; set; }

    /// <summary>By simulation id, visuals inside others: the cells of a container, a chain under each of its cells.</summary>
    public Dictionary<long, PieceVisuals> m_ExtraGamePieces { get; } = [];

    public ParticlesQualityHandler.ParticleQualityLevel m_CurrentParticlesLevel { get; } = ParticlesQualityHandler.ParticleQualityLevel.DISABLED;

    /// <summary>Makes the visuals of these kinds of pieces in advance.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds) => m_PoolManager.InitializePools(pieceIds);

    public void AddParticlesPlaying(int amount, DateTimeOffset expiry) { }

    public void SetPieceState(long simulationId, PieceVisualState state) { }

    public IEnumerator MovePieceToTargetAndRelease(long simulationId, Vector3 target, bool destroyOnEnd, bool releaseOnEnd, bool directAnim, Action onReach)
    {
        onReach();
        yield break;
    }
}
