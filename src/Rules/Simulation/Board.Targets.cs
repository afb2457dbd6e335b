using BoosterType = Starveil.Simulation.Booster.BOOSTER_TYPE;

namespace Starveil.Simulation;

/// <content>
/// Finds the targets of drones. Each cell has a weight, which says how much a hit there helps with the goals. Depending on what a drone carries, it
/// flies to the best cell, cross, square, row or column; among equals, the choice is random. Weights are cached until the top piece of the cell
/// changes.
/// </content>
public sealed partial class Board
{
    /// <summary>The weight of a cell, and the state of its top piece for which it was computed.</summary>
    internal struct TileWeight
    {
        public long m_PieceID;

        /// <summary>-1 while the entry holds nothing.</summary>
        public long m_LastMoveTick;
        public long m_LastAction;
        public int m_Weight;
        public int m_BreakValue;
        public bool m_IsLocked;

        public void Clear() => (m_Weight, m_BreakValue, m_LastMoveTick, m_LastAction, m_IsLocked) = (0, 0, -1, 0, false);
    }

    /// <summary>The penalty for a row or column that another drone is already carrying a rocket to.</summary>
    private const int TakenLinePenalty = 1000;

    private readonly List<Piece> m_BestTargets = [];
    private int m_BestTargetValue;

    /// <summary>The target of a drone by what it carries, or none.</summary>
    internal Piece? GetBestDroneTargetByType(BoosterType type, bool isFusion, long effectId, bool golden) => type switch
    {
        BoosterType.DRONE => golden ? GetBestCrossTarget(radius: 1) : GetBestDroneTarget(),
        BoosterType.ROCKET_H => GetBestRocketRowTarget(isFusion, effectId, golden),
        BoosterType.ROCKET_V => GetBestRocketColumnTarget(isFusion, effectId, golden),
        BoosterType.BOMB => GetBestBombTarget(radius: 2, isFusion, effectId),
        _ => null,
    };

    internal Piece? GetBestDroneTarget()
    {
        ForgetBestTargets();
        List<Piece>? completed = null;
        foreach (var pieces in m_CurrentGoalInScreen.Values)
        {
            foreach (var piece in pieces.Values)
            {
                if (!IsInBounds(piece.m_Position.x, piece.m_Position.y)) continue;
                if (piece.m_IsGrouped)
                {
                    foreach (var member in piece.m_GroupPositions) OfferCell(member);
                }
                else if (piece.m_DroneTargetType == Piece.DRONE_TARGET_TYPE.BELOW)
                {
                    OfferPieceBelow(piece);
                }
                else if (piece.IsCompletedGoal() && !piece.m_GoalReference!.m_IsCounter)
                {
                    m_WeightsCache[piece.m_TilePosition.x, piece.m_TilePosition.y].m_Weight = 0;
                    (completed ??= []).Add(piece);
                }
                else
                {
                    OfferCell(piece);
                }
            }
        }
        foreach (var piece in completed ?? []) m_CurrentGoalInScreen[piece.m_ExternalID].Remove(piece.m_SimulationID);
        return DrawBestTarget() ?? GetAvaliableRandomPieceNotDroneTarget();

        void OfferCell(Piece piece)
        {
            var (x, y) = (piece.m_TilePosition.x, piece.m_TilePosition.y);
            if (CanTakeDrone(piece) && piece.m_Position.y <= m_BoardSizeY - 1 && !piece.m_IsBlocked && !piece.m_DiscoBlocked
                && !IsOutOfReach(GetTopPieceAt(x, y)))
            {
                OfferTarget(piece, GetWeight(x, y));
            }
        }

        // Curtains, vaults and wedding rings are goals, too, but a hit does nothing there. Drones that reach further can help with the cells around.
        static bool IsOutOfReach(Piece? top) =>
            top is { m_DroneTargetType: not Piece.DRONE_TARGET_TYPE.BELOW } && !top.HasHitByBoosterBehaviour();
    }

    internal Piece? GetBestCrossTarget(int radius)
    {
        ForgetBestTargets();
        foreach (var pieces in m_CurrentGoalInScreen.Values)
        {
            foreach (var piece in pieces.Values)
            {
                if (piece.m_IsBlocked || !IsInBounds(piece.m_Position.x, piece.m_Position.y)) continue;
                if (!piece.m_IsGrouped && piece.m_DroneTargetType == Piece.DRONE_TARGET_TYPE.BELOW)
                {
                    OfferPieceBelow(piece);
                    continue;
                }
                OfferAreas(piece, radius, GetCrossValue, isFused: false);
            }
        }
        return DrawBestTarget() ?? GetAvaliableRandomPiece();
    }

    internal Piece? GetBestBombTarget(int radius, bool isFusion, long effectId)
    {
        ForgetBestTargets();
        foreach (var pieces in m_CurrentGoalInScreen.Values)
        {
            foreach (var piece in pieces.Values)
            {
                if (!piece.m_IsBlocked && IsInBounds(piece.m_Position.x, piece.m_Position.y) && !IsTaken(piece.m_TilePosition))
                {
                    OfferAreas(piece, radius, GetBombAreaValue, isFused: true);
                }
            }
        }
        return DrawBestTarget() ?? GetAvaliableRandomPiece();

        bool IsTaken(Vector2Int cell)
        {
            foreach (var effect in m_EffectEvents)
            {
                if (IsRivalOf(effect, BoosterType.BOMB, isFusion, effectId) && ((EffectDrone)effect).m_DroneFusionTargetTile == cell)
                {
                    return true;
                }
            }
            return false;
        }
    }

    internal Piece? GetBestRocketRowTarget(bool isFusion, long effectId, bool golden)
    {
        var row = GetBestRocketLine(isRow: true, isFusion, effectId, golden);
        return row < 0
            ? GetAvaliableRandomPieceNotDroneTarget()
            : GetAvaliableRandomPieceNotDroneTargetByRow(row) ?? GetPhantomTarget(m_BoardSizeX / 2, row);
    }

    internal Piece? GetBestRocketColumnTarget(bool isFusion, long effectId, bool golden)
    {
        var column = GetBestRocketLine(isRow: false, isFusion, effectId, golden);
        return column < 0
            ? GetAvaliableRandomPieceNotDroneTarget()
            : GetAvaliableRandomPieceNotDroneTargetByColumn(column) ?? GetPhantomTarget(column, m_BoardSizeY / 2);
    }

    /// <summary>The row or column where a rocket does most for the goals, or -1. The lowest one wins a tie.</summary>
    private int GetBestRocketLine(bool isRow, bool isFusion, long effectId, bool golden)
    {
        var values = new int[isRow ? m_BoardSizeY : m_BoardSizeX];
        Array.Fill(values, -1);
        foreach (var effect in m_EffectEvents)
        {
            if (IsRivalOf(effect, isRow ? BoosterType.ROCKET_H : BoosterType.ROCKET_V, isFusion, effectId))
            {
                values[LineOf(((EffectDrone)effect).m_DroneFusionTargetTile)] -= TakenLinePenalty;
            }
        }
        foreach (var pieces in m_CurrentGoalInScreen.Values)
        {
            foreach (var piece in pieces.Values)
            {
                if (!piece.m_IsBlocked && IsInBounds(piece.m_Position.x, piece.m_Position.y)) AddLineValues(piece);
            }
        }
        return GetHighestLine(values, golden);

        int LineOf(Vector2Int cell) => isRow ? cell.y : cell.x;

        void AddLineValues(Piece piece)
        {
            var cell = piece.m_TilePosition;
            if (piece.m_DroneTargetType == Piece.DRONE_TARGET_TYPE.BELOW) AddLinesBelow(piece);
            if (piece.m_IsGrouped)
            {
                foreach (var member in piece.m_GroupPositions)
                {
                    if (CanTakeDrone(member))
                    {
                        values[LineOf(member.m_TilePosition)] += GetWeight(member.m_TilePosition.x, member.m_TilePosition.y);
                    }
                }
            }
            else if (CanTakeDrone(piece))
            {
                var cells = piece is Block block && block.IsNxM() ? (isRow ? block.m_Height : block.m_Width) : 1;
                for (var k = 0; k < cells; k++)
                {
                    var covered = isRow ? new Vector2Int(cell.x, cell.y - k) : new Vector2Int(cell.x + k, cell.y);
                    values[LineOf(covered)] += GetWeight(covered.x, covered.y);
                }
            }
        }

        void AddLinesBelow(Piece piece)
        {
            var cell = piece.m_TilePosition;
            if (!isRow)
            {
                values[cell.x] += 2;
                return;
            }
            for (var row = cell.y - 1; row >= 0; row--)
            {
                if (m_Board[cell.x, row, piece.m_Layer] is { m_DroneTargetType: not Piece.DRONE_TARGET_TYPE.BELOW })
                {
                    values[row] += 2;
                    break;
                }
            }
            if (cell.y > 0) values[cell.y - 1]++;
        }
    }

    /// <summary>Returns the line with the highest value. A golden rocket also hits the lines on both sides.</summary>
    internal static int GetHighestLine(int[] values, bool golden)
    {
        var best = -1;
        var bestValue = int.MinValue;
        for (var line = 0; line < values.Length; line++)
        {
            var value = values[line];
            if (value < 0) continue;
            if (golden) value += (line > 0 ? values[line - 1] : 0) + (line < values.Length - 1 ? values[line + 1] : 0);
            if (value > bestValue) (best, bestValue) = (line, value);
        }
        return best;
    }

    /// <summary>Whether an effect is another fused drone that carries a booster of the type.</summary>
    private static bool IsRivalOf(EffectBase effect, BoosterType type, bool isFusion, long effectId) =>
        isFusion && effectId != -1 && effect.m_EffectId != effectId
        && effect is EffectDrone { m_EffectType: EffectBase.EFFECT_TYPE.DRONE_FUSION } drone && drone.Carries(type);

    private static bool CanTakeDrone(Piece piece) => piece.m_PendingDrones < piece.GetBreakValue(0, 0);

    private void ForgetBestTargets()
    {
        m_BestTargets.Clear();
        m_BestTargetValue = 0;
    }

    private void OfferTarget(Piece piece, int value)
    {
        if (value > m_BestTargetValue)
        {
            m_BestTargets.Clear();
            m_BestTargetValue = value;
        }
        if (value == m_BestTargetValue && value > 0) m_BestTargets.Add(piece);
    }

    /// <summary>One of the best targets; the draw is made even when there is only one.</summary>
    private Piece? DrawBestTarget() => m_BestTargets.Count > 0 ? m_BestTargets[m_Random.Next(m_BestTargets.Count)] : null;

    /// <summary>Considers a goal piece, or each member of its group, as a target, with the value of the area around it.</summary>
    private void OfferAreas(Piece piece, int radius, Func<int, int, int, int> getValue, bool isFused)
    {
        if (!piece.m_IsGrouped)
        {
            OfferArea(piece);
            return;
        }
        foreach (var member in piece.m_GroupPositions) OfferArea(member);

        void OfferArea(Piece target)
        {
            // A single drone turns away from pieces that need no more hits, and would choose the same piece again and again.
            if (CanTakeDrone(target) && (isFused || EffectDrone.IsNoFusionDroneTargetValid(target)))
                OfferTarget(target, getValue(target.m_TilePosition.x, target.m_TilePosition.y, radius));
        }
    }

    /// <summary>For a goal piece that must be brought down: considers the first piece below it where a hit would help.</summary>
    private void OfferPieceBelow(Piece goalPiece)
    {
        var cell = goalPiece.m_TilePosition;
        for (var row = cell.y - 1; row >= 0; row--)
        {
            if (GetTopPieceAt(cell.x, row)
                    is { m_DroneTargetType: not Piece.DRONE_TARGET_TYPE.BELOW, m_IsBlocked: false, m_DiscoBlocked: false } piece
                && piece.m_PendingDrones < goalPiece.GetBreakValue(0, 0) && piece.HasHitByBoosterBehaviour()
                && !(piece.m_DroneTargetType == Piece.DRONE_TARGET_TYPE.UNLIMITED && piece.IsCompletedGoal()))
            {
                OfferTarget(piece, piece.GetBreakValue(0, 0) == 1 ? 3 : 2);
                return;
            }
        }
    }

    private int GetCrossValue(int x, int y, int radius)
    {
        var value = 0;
        for (var i = -radius; i <= radius; i++) value += GetWeightIfPlayable(x + i, y) + (i != 0 ? GetWeightIfPlayable(x, y + i) : 0);
        return value;
    }

    private int GetBombAreaValue(int x, int y, int radius)
    {
        var value = 0;
        for (var i = -radius; i <= radius; i++)
        {
            for (var j = -radius; j <= radius; j++) value += GetWeightIfPlayable(x + i, y + j);
        }
        return value;
    }

    private int GetWeightIfPlayable(int x, int y) => IsInBoundsAndNotBlocked(x, y) ? GetWeight(x, y) : 0;

    private int GetWeight(int x, int y)
    {
        UpdateWeightsPoint(x, y);
        return m_WeightsCache[x, y].m_Weight;
    }

    /// <summary>Works out the weight of a cell again if its top piece has changed.</summary>
    internal Piece? UpdateWeightsPoint(int x, int y)
    {
        ref var entry = ref m_WeightsCache[x, y];
        var top = GetTopPieceAt(x, y);
        if (top == null || top.IsGeneratorGoalCompleted() || top.m_Locked)
        {
            if (top != null || entry.m_LastMoveTick != -1) entry.Clear();
            return top;
        }
        var breakValue = top.GetBreakValue(x, y);
        if (entry.m_PieceID == top.m_SimulationID && entry.m_LastMoveTick == top.m_LastMoveTickTime && entry.m_LastAction == top.m_LastActionHit
            && entry.m_IsLocked == top.m_IsBlocked && entry.m_BreakValue == breakValue)
        {
            return top;
        }
        var weight = 0;
        for (int layer = top.m_Layer; layer > 0; layer--)
        {
            if (m_Board[x, y, layer] is not { m_IsBlocked: false } piece) continue;
            var hit = piece;
            if (piece.m_IsGrouped)
            {
                if (GetMemberAt(piece, x, y) is not { } member) return null;
                hit = member;
            }
            weight += GetGoalWeight(piece, hit, piece.GetBreakValue(x, y) - hit.m_PendingDrones);
            if (!hit.TransmitsHitByBooster()) break;
        }
        entry.m_BreakValue = breakValue;
        entry.m_LastMoveTick = top.m_LastMoveTickTime;
        entry.m_Weight = weight;
        entry.m_LastAction = top.m_LastActionHit;
        entry.m_PieceID = top.m_SimulationID;
        entry.m_IsLocked = top.m_Locked;
        return top;
    }

    private static Piece? GetMemberAt(Piece group, int x, int y)
    {
        var cell = new Vector2Int(x, y);
        foreach (var member in group.m_GroupPositions)
        {
            if (member.m_TilePosition == cell) return member;
        }
        return null;
    }

    /// <summary>What one hit on a piece does for the goals. It counts more where matches can't reach, and where it finishes the piece.</summary>
    private static int GetGoalWeight(Piece piece, Piece hit, int hitsLeft)
    {
        if (!piece.IsGoal() || piece.IsCompletedGoal() || hitsLeft <= 0) return 0;
        var goal = piece.m_GoalReference;
        var specs = piece.m_GenerationSpecs;
        var makesOtherPieces = specs.m_GenerationType != Piece.GenerationSpecs.GENERATION_TYPE.UNDEFINED
            && specs.m_GeneratedPieceId != goal.m_Target.m_ExternalID;
        if (makesOtherPieces && !specs.m_IncrementsGoal && goal.MissingSeen() < 1) return 0;
        var finishes = hitsLeft == 1 && (makesOtherPieces || piece.m_DroneTargetType != Piece.DRONE_TARGET_TYPE.UNLIMITED);
        return 1 + (hit.HasHitByMatchBehaviour() ? 0 : 2) + (finishes ? 1 : 0);
    }

    /// <summary>Returns a dummy piece as the target of a drone in a line without pieces. It is never placed on the board.</summary>
    private Piece? GetPhantomTarget(int x, int y)
    {
        const int Emerald = 4;
        const byte PlayingLayer = 2;
        var template = m_StandardPieces.Find(piece => piece.m_ExternalID == Emerald);
        return template == null ? null : GetPieceCopyWrapper(template, x, y, x, y, PlayingLayer, trackAsCreated: false);
    }

    private Piece? GetAvaliableRandomPiece() => DrawPiece(() =>
        GetTopPieceAt(m_Random.Next(m_BoardSizeX), m_Random.Next(m_BoardSizeY)) is { m_IsBlocked: false } piece ? piece : null);

    private Piece? GetAvaliableRandomPieceNotDroneTarget() => DrawPiece(() =>
        GetTopPieceAt(m_Random.Next(m_BoardSizeX), m_Random.Next(m_BoardSizeY)) is { m_IsBlocked: false, m_PendingDrones: < 1 } piece
        && piece.m_Position.y <= m_BoardSizeY - 1 && piece.HasHitByBoosterBehaviour() ? piece : null);

    private Piece? GetAvaliableRandomPieceNotDroneTargetByColumn(int column) =>
        DrawPiece(() => GetTopPieceAt(column, m_Random.Next(m_BoardSizeY)));

    private Piece? GetAvaliableRandomPieceNotDroneTargetByRow(int row) =>
        DrawPiece(() => GetTopPieceAt(m_Random.Next(m_BoardSizeX), row));

    /// <summary>Draws again and again, up to a limit, until a draw gives a piece inside the board.</summary>
    private Piece? DrawPiece(Func<Piece?> draw)
    {
        for (var attempt = 0; attempt <= m_MaxRandomLoop; attempt++)
        {
            if (draw() is { } piece && IsInBounds(piece.m_Position.x, piece.m_Position.y)) return piece;
        }
        return null;
    }
}
