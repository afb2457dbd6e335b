namespace Starveil.Simulation;

/// <summary>
/// A drone on its way to the piece that matters most. A simple one breaks its target; a fused one carries another booster and
/// sets it off there.
/// </summary>
public sealed class EffectDrone : EffectBase
{
    /// <summary>The flight time that listeners get while there is no target.</summary>
    private const int IdleFlyTicks = 60;

    /// <summary>A board may never offer a target again; then the drone must not keep the level from ending.</summary>
    private const int MaxTicksWithoutTarget = 180;

    public Piece? m_LastDroneTarget;
    public Vector2Int m_DroneFusionTargetTile;
    public Vector2Double m_DroneStartPosition;
    public int m_DroneFlyTicks;
    public bool m_IsGolden;
    private int m_TicksWithoutTarget;

    public EffectDrone(int x, int y, short initial, short interval, Piece? source1, Piece? source2, long identifier)
        : base(
            x, y, initial, interval, source1 != null && source2 != null ? EFFECT_TYPE.DRONE_FUSION : EFFECT_TYPE.DRONE_SIMPLE,
            source1, source2, identifier) =>
        m_IsGolden = source1 is Booster { m_BoosterLevel: > 0 } || source2 is Booster { m_BoosterLevel: > 0 };

    public static bool IsNoFusionDroneTargetValid(Piece piece) =>
        piece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD }
        || (!piece.IsBlocked() && !piece.IsCompletedGoal() && !piece.IsGeneratorGoalCompleted());

    /// <summary>What the drone carries; <see cref="Booster.BOOSTER_TYPE.DRONE"/> when it flies alone.</summary>
    public Booster.BOOSTER_TYPE GetDroneType()
    {
        ReadOnlySpan<Booster.BOOSTER_TYPE> types = [Booster.BOOSTER_TYPE.ROCKET_H, Booster.BOOSTER_TYPE.ROCKET_V, Booster.BOOSTER_TYPE.BOMB];
        foreach (var type in types)
        {
            if (Carries(type)) return type;
        }
        return Booster.BOOSTER_TYPE.DRONE;
    }

    /// <summary>Whether one of the boosters that started the drone is of the type.</summary>
    public bool Carries(Booster.BOOSTER_TYPE type) =>
        (m_SourcePiece1 as Booster)?.m_BoosterType == type || (m_SourcePiece2 as Booster)?.m_BoosterType == type;

    public override List<Vector2Float> TickEffect(Board board)
    {
        if (HasStarted() && IsOnInterval()) PerformDroneTick(board);
        m_CurrentTick++;
        return Nowhere;
    }

    public override Piece? BreakTick(Board board)
    {
        if (m_IntervalTime != 0 && !IsOnInterval())
        {
            m_CurrentTick++;
            return null;
        }
        while (m_SelectedPiecesToBreak.Count > 0)
        {
            var target = m_SelectedPiecesToBreak[0];
            m_SelectedPiecesToBreak.RemoveAt(0);
            target.AddDroneToQuery(-1);
            var cell = target.GetTilePosition();
            if (m_EffectType == EFFECT_TYPE.DRONE_FUSION || board.GetPieceAt(cell.x, cell.y, target.GetLayer()) is { m_IsBlocked: false })
            {
                if (m_EffectType == EFFECT_TYPE.DRONE_FUSION || m_SelectedPiecesToBreak.Count == 0) m_EffectState = EFFECT_STATE.REMOVE;
                return target;
            }
            if (!IsNoFusionDroneTargetValid(target))
            {
                // The target is already breaking or is busy creating pieces, so the drone looks for another one.
                m_EffectState = EFFECT_STATE.PLAYING;
                return null;
            }
        }
        m_EffectState = EFFECT_STATE.REMOVE;
        return null;
    }

    private void PerformDroneTick(Board board)
    {
        if (m_SelectedPiecesToBreak.Count > 0)
        {
            var current = m_SelectedPiecesToBreak[0];
            if (m_EffectType == EFFECT_TYPE.DRONE_FUSION || IsNoFusionDroneTargetValid(current))
            {
                if (m_DroneFlyTicks + m_InitialTime < m_CurrentTick) m_EffectState = EFFECT_STATE.BREAKING;
                return;
            }
            current.AddDroneToQuery(-1);
            m_SelectedPiecesToBreak.Clear();
        }
        var target = board.GetBestDroneTargetByType(GetDroneType(), m_EffectType == EFFECT_TYPE.DRONE_FUSION, m_EffectId, m_IsGolden);
        if (target != null && target != m_SourcePiece1 && target != m_SourcePiece2)
        {
            FlyTo(target, board);
            return;
        }
        board.OnDroneTargetChanged?.Invoke(null, this, IdleFlyTicks);
        m_TicksWithoutTarget += m_IntervalTime;
        if (m_TicksWithoutTarget >= MaxTicksWithoutTarget) m_EffectState = EFFECT_STATE.REMOVE;
    }

    private void FlyTo(Piece target, Board board)
    {
        m_TicksWithoutTarget = 0;
        if (m_EffectType == EFFECT_TYPE.DRONE_FUSION) m_DroneFusionTargetTile = target.GetTilePosition();
        target.AddDroneToQuery(1);
        m_SelectedPiecesToBreak.Add(target);
        if (m_LastDroneTarget != null)
        {
            // Counts only complete flights. If a drone changes its target in the air, the new flight starts from where the last one did.
            var flights = (m_CurrentTick - m_InitialTime) / m_DroneFlyTicks;
            var last = m_LastDroneTarget.GetPosition();
            m_DroneStartPosition.x += (last.x - m_DroneStartPosition.x) * flights;
            m_DroneStartPosition.y += (last.y - m_DroneStartPosition.y) * flights;
        }
        else
        {
            var drone = m_SourcePiece1 is Booster { m_BoosterType: Booster.BOOSTER_TYPE.DRONE } ? m_SourcePiece1 : m_SourcePiece2;
            m_DroneStartPosition = (drone ?? target).GetPosition();
        }
        var position = target.GetPosition();
        var distance = m_DroneStartPosition.Distance(position.x, position.y);
        m_CurrentTick = m_InitialTime;
        int timePerTile = board.m_CurrentGameConstants.m_TimePerTile;
        m_DroneFlyTicks = Math.Max(5 * timePerTile, (int)(distance * timePerTile));
        m_LastDroneTarget = target;
        board.OnDroneTargetChanged?.Invoke(target, this, m_DroneFlyTicks);
    }
}
