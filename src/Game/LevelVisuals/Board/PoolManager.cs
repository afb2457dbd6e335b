namespace Starveil.LevelVisuals;

/// <summary>Hands out the visuals of pieces and takes them back, so that none has to be made while a level is played.</summary>
public sealed class PoolManager : Component
{
    /// <summary>Carries the visuals that nobody uses.</summary>
    public Body m_PoolTransform { get; } = new() { Name = "Pool" };

    /// <summary>By piece id, the visuals that were taken from a pool and have not come back.</summary>
    public Dictionary<int, List<PieceVisuals>> m_RemainingToRelease { get; } = [];

    /// <summary>Makes visuals for the pieces of the next level in advance, and lets go of those that it does not need.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds) => throw new NotImplementedException();

    /// <summary>A visual in its rest pose that shows the piece. Null when the kind of piece has no visuals, which the log then tells.</summary>
    public PieceVisuals? GetPiece(Piece logicPiece) => throw new NotImplementedException();

    /// <param name="source">Names who releases it, for the question who did so twice.</param>
    public void ReleasePiece(PieceVisuals? visual, string source) => throw new NotImplementedException();

    /// <summary>Forgets who has released what.</summary>
    public void ResetPool() => throw new NotImplementedException();

    /// <summary>Destroys every visual that nobody uses.</summary>
    public void ClearPools() => throw new NotImplementedException();

    /// <summary>Makes some objects of a pool in advance.</summary>
    public static void InitializePool<T>(Pool<T> pool, int count) where T : class => throw new NotImplementedException();
}
