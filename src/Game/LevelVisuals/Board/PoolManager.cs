namespace Starveil.LevelVisuals;

/// <summary>Pools the visuals of pieces, so that none has to be created during a level.</summary>
public sealed class PoolManager : Component
{
    /// <summary>The last piece id of the floor. Holes and plain cells are drawn with the ground and need no visuals.</summary>
    private const int LastFloorId = 1;

    private readonly Dictionary<int, Pool<PieceVisuals>> m_Pools = [];

    /// <summary>Who released the visual of each piece, by simulation id.</summary>
    private readonly Dictionary<long, string> m_ReleaseSources = [];

    /// <summary>Holds the visuals that are not in use.</summary>
    public Body m_PoolTransform { get; } = new() { Name = "Pool" };

    /// <summary>The visuals that have been taken from a pool and not returned, by piece id.</summary>
    public Dictionary<int, List<PieceVisuals>> m_RemainingToRelease { get; } = [];

    /// <summary>Creates visuals for the pieces of the next level in advance, and destroys those that it does not need.</summary>
    public void InitializePools(IReadOnlyList<int> pieceIds)
    {
        foreach (var id in m_Pools.Keys)
        {
            if (pieceIds.Contains(id)) continue;
            m_Pools[id].Clear();
            GameUtils.DataManager.UnloadPiece(id);
        }

        foreach (var id in pieceIds)
        {
            if (id <= LastFloorId || m_Pools.ContainsKey(id)) continue;
            if (GameUtils.DataManager.GetPieceTemplate(id) is not { Model: { m_Poolable: true } model } template) continue;
            // Capture the template, because the pool may have to create more visuals after other pieces have been loaded.
            var pool = new Pool<PieceVisuals>(() => InstantiatePiece(template), OnGetPiece, OnReleasePiece, OnDestroyPiece, 2 * model.m_PoolSize);
            InitializePool(pool, model.m_PoolSize);
            m_Pools[id] = pool;
        }
    }

    /// <summary>Returns a visual in its rest pose that shows the piece; null, with an entry in the log, if this kind of piece has none.</summary>
    public PieceVisuals? GetPiece(Piece logicPiece)
    {
        var id = logicPiece.m_ExternalID;
        var pool = m_Pools.GetValueOrDefault(id);
        var visual = pool?.Get() ?? (GameUtils.DataManager?.GetPieceTemplate(id) is { } template ? InstantiatePiece(template) : null);
        if (visual == null) return null;
        if (pool == null) OnGetPiece(visual);

        visual.SetLogicPiece(logicPiece);
        visual.Highlight(false);
        if (pool == null) return visual;
        if (!m_RemainingToRelease.TryGetValue(id, out var remaining)) m_RemainingToRelease[id] = remaining = [];
        remaining.Add(visual);
        return visual;
    }

    /// <param name="source">The name of the caller, for the warning about a visual that is released twice.</param>
    public void ReleasePiece(PieceVisuals? visual, string source)
    {
        if (visual is not { IsDestroyed: false })
        {
            Log.Warning($"Trying to release a piece that no longer exists! Source: {source}");
            return;
        }
        if (visual.GetLogicPiece() is not { } piece)
        {
            Log.Warning($"Trying to release a piece with no logic piece! Source: {source} with name {visual.Owner.Name}");
            return;
        }

        var id = piece.m_ExternalID;
        // A visual inside another one is released with it.
        if (m_Pools.ContainsKey(id) && m_RemainingToRelease.GetValueOrDefault(id)?.Contains(visual) != true) return;

        if (!m_ReleaseSources.TryAdd(piece.m_SimulationID, source))
        {
            Log.Warning($"Piece already released from {m_ReleaseSources[piece.m_SimulationID]} and now from {source}!Id: {id}");
        }
        if (!m_Pools.TryGetValue(id, out var pool))
        {
            OnDestroyPiece(visual);
            return;
        }
        m_RemainingToRelease.GetValueOrDefault(id)?.Remove(visual);
        pool.Release(visual);
    }

    /// <summary>Clears the record of who released which visual.</summary>
    public void ResetPool() => m_ReleaseSources.Clear();

    /// <summary>Destroys all visuals that are not in use.</summary>
    public void ClearPools()
    {
        foreach (var pool in m_Pools.Values) pool.Clear();
    }

    /// <summary>Makes some objects of a pool in advance.</summary>
    public static void InitializePool<T>(Pool<T> pool, int count) where T : class
    {
        var objects = new List<T>();
        while (objects.Count < count) objects.Add(pool.Get());
        foreach (var made in objects) pool.Release(made);
    }

    protected override void OnCreated() => Owner.Add(m_PoolTransform);

    private PieceVisuals InstantiatePiece(Template<PieceVisuals> template)
    {
        var visual = template.Instantiate();
        visual.Owner.SetParent(m_PoolTransform);
        return visual;
    }

    private static void OnGetPiece(PieceVisuals visual)
    {
        visual.Owner.Active = true;
        visual.Reset();
        visual.OnTPose();
    }

    private void OnReleasePiece(PieceVisuals visual)
    {
        visual.SetLogicPiece(null);
        visual.Owner.SetParent(m_PoolTransform);
        visual.ClearAllParticles();
        visual.Owner.Active = false;
    }

    private static void OnDestroyPiece(PieceVisuals visual) => visual.Owner.Destroy();
}
