using System.Diagnostics.CodeAnalysis;

namespace Starveil.Simulation;

/// <summary>
/// Anything that stands on the board of a running level. At rest its continuous position equals its cell; while it
/// falls, the position follows the cell.
/// </summary>
public partial class Piece
{
    public const byte NO_PIECE_ID = 255;
    public const byte NO_LAYER = 255;
    public const int NOT_HELD = 255;

    public GENERATION_POSITION m_GenerationPosition = GENERATION_POSITION.REFILL;
    public GenerationSpecs m_GenerationSpecs = new();
    public TimeSpecs? m_TimeSpecs = new();
    public Dictionary<string, string>? m_ExtraProperties;
    public COLOR m_Color = COLOR.NONE;
    public bool m_Swapable = true;
    public bool m_IsGrouped;
    public DRONE_TARGET_TYPE m_DroneTargetType = DRONE_TARGET_TYPE.NORMAL;
    public PIECE_STATE m_LastState = PIECE_STATE.UNDEFINED;

    /// <summary>The piece slides diagonally at its next move.</summary>
    public bool m_DiagMove;
    public Goal? m_GoalReference;
    public long m_CreationTickTime = 1;
    public Vector2Int m_TilePosition;
    public Vector2Double m_Position;
    public byte m_Layer = NO_LAYER;

    /// <summary>The row at which an animation holds the piece, <see cref="NOT_HELD"/> otherwise.</summary>
    public int m_AnimY = NOT_HELD;
    public List<Piece> m_GroupPositions = [];
    public Vector2Int m_Direction;

    /// <summary>A disco has claimed the piece: it neither matches nor can be used.</summary>
    public bool m_DiscoBlocked;
    public int m_PendingDrones;

    /// <summary>Out of play: being broken, a booster that has fired, or waiting under a generated piece.</summary>
    public bool m_IsBlocked;
    public long m_LastActionHit = -1;
    public long m_LastMoveMoved = -1;
    public long m_LastTimePlaced = -1;

    /// <summary>In cells per tick.</summary>
    public double m_CurrentFallSpeed;

    /// <summary>Locked by a block behaviour or by the level: the piece ignores hits.</summary>
    public bool m_Locked;

    public Piece() { }

    public Piece(Vector2Int tilePosition, Vector2Double position, COLOR color, double currentFallSpeed, bool swapable, byte layer,
        long simulationID, byte pieceID, GENERATION_POSITION generationPosition, DRONE_TARGET_TYPE droneTargetType, TimeSpecs? timeSpecs,
        long creationTickTime)
    {
        m_TilePosition = tilePosition;
        m_Position = position;
        m_Color = color;
        m_CurrentFallSpeed = currentFallSpeed;
        m_Swapable = swapable;
        m_Layer = layer;
        m_SimulationID = simulationID;
        m_ExternalID = pieceID;
        m_GenerationPosition = generationPosition;
        m_DroneTargetType = droneTargetType;
        m_TimeSpecs = timeSpecs;
        m_CreationTickTime = creationTickTime;
        m_LastMoveTickTime = creationTickTime;
    }

    /// <summary>The tick of the last change of cell: the newest of a match decides where its booster appears.</summary>
    public long m_LastMoveTickTime { get; set; } = 1;

    /// <summary>A second source id of a booster that a double disco made, -1 for none.</summary>
    public long m_DiscoId { get; set; } = -1;

    /// <summary>Unique within the running level; views know their piece by it.</summary>
    public long m_SimulationID { get; set; } = -1;

    /// <summary>The kind of the piece in the level's piece catalogue.</summary>
    public byte m_ExternalID { get; set; } = NO_PIECE_ID;

    /// <summary>What designers call the element, for error messages.</summary>
    public string m_Name { get; set; } = "";

    public virtual bool Matches(Piece? piece) => false;

    public virtual bool AppliesGravity() => true;

    public virtual HIT_RESULT HitByBooster(long move, List<Piece> booster, Vector2Int hitPosition)
    {
        if (m_IsBlocked || m_Locked) return HIT_RESULT.NONE;
        m_LastActionHit = move;
        return HIT_RESULT.DESTROY;
    }

    public virtual HIT_RESULT HitByMatch(COLOR color, long move, List<Piece> pieces, ref Vector2Int hitPosition)
    {
        if (!m_IsBlocked && !m_Locked) m_LastActionHit = move;
        return HIT_RESULT.NONE;
    }

    public virtual bool TransmitsHitByMatch() => false;

    public virtual int GetBreakValue(int x, int y) => m_IsBlocked ? 0 : 1;

    public virtual bool TransmitsHitByBooster() => true;

    public virtual bool TransmitSwitch() => false;

    public virtual bool AllowsMatchBelow() => false;

    public virtual bool HasHitByBoosterBehaviour() => true;

    public virtual bool HasHitByMatchBehaviour() => false;

    public virtual void SetBreakValue(int value) { }

    /// <summary>Counts a drone on its way here, as long as the piece can take it.</summary>
    public virtual void AddDroneToQuery(int value) => AddPendingDrones(value, 1);

    public virtual bool MovesDiagonally() => false;

    public virtual Piece GetCopy(double posX, double posY, int tileX, int tileY, long id, long tick, byte layer) => new()
    {
        m_Color = m_Color,
        m_CreationTickTime = m_CreationTickTime,
        m_CurrentFallSpeed = m_CurrentFallSpeed,
        m_ExternalID = m_ExternalID,
        m_Name = m_Name,
        m_Swapable = m_Swapable,
        m_GenerationSpecs = m_GenerationSpecs,
        m_GenerationPosition = m_GenerationPosition,
        m_IsGrouped = m_IsGrouped,
        m_GoalReference = m_GoalReference,
        m_SimulationID = id,
        m_Position = new Vector2Double(posX, posY),
        m_TilePosition = new Vector2Int(tileX, tileY),
        m_Layer = layer,
        m_LastMoveTickTime = tick,
    };

    public virtual double Distance(double x, double y) => m_Position.Distance(x, y);

    public virtual TYPE GetPieceType() => TYPE.UNDEFINED;

    /// <summary>Restores a worn piece; false when there was nothing to restore.</summary>
    public virtual bool Reset() => false;

    /// <summary>The piece covers several cells.</summary>
    public virtual bool IsNxM() => false;

    /// <summary>Returns the element and its cell, for error messages about the design of a level.</summary>
    public string Describe() => $"{m_Name} ({m_ExternalID}) at {m_TilePosition}";

    public COLOR GetColor() => m_Color;
    public void SetColor(COLOR color) => m_Color = color;
    public byte GetLayer() => m_Layer;
    public void SetLayer(byte layer) => m_Layer = layer;
    public ref readonly Vector2Int GetTilePosition() => ref m_TilePosition;
    public ref readonly Vector2Double GetPosition() => ref m_Position;

    public void SetTilePosition(int x, int y) => m_TilePosition.Copy(x, y);

    public void SetTilePosition(int x, int y, long tickTime, double startSpeed, bool resetSpeed)
    {
        m_TilePosition.Copy(x, y);
        m_LastMoveTickTime = tickTime;
        if (resetSpeed && m_LastState == PIECE_STATE.STATIC) m_CurrentFallSpeed = startSpeed;
    }

    public void SetPosition(Vector2Double newTile) => m_Position = newTile;

    public void SetPosition(double x, double y, long move)
    {
        m_Position = new Vector2Double(x, y);
        m_LastMoveMoved = move;
    }

    public bool IsMoving() => m_Position.y != m_TilePosition.y;
    public bool IsBlocked() => m_IsBlocked;
    public bool IsSwitchable() => m_Swapable;
    public bool IsGroup() => m_IsGrouped;
    public bool IsDiscoSelected() => m_DiscoBlocked;
    public bool IsAnimBlocked() => m_AnimY != NOT_HELD;
    public void SetAnimBlockState(int blockedY) => m_AnimY = blockedY;
    public void SetDiagMove(bool value) => m_DiagMove = value;
    public bool GetPieceDiagMove() => m_DiagMove;
    public void SetCreationTime(long tick) => m_CreationTickTime = tick;
    public long GetCreationTick() => m_CreationTickTime;
    public GENERATION_POSITION GetGenerationPosition() => m_GenerationPosition;
    public GenerationSpecs GetGenerationSpecs() => m_GenerationSpecs;
    public DRONE_TARGET_TYPE GetDroneTargetType() => m_DroneTargetType;
    public void SetGroupPieces(List<Piece> pieces) => m_GroupPositions = pieces;
    public List<Piece> GetGroupPieces() => m_GroupPositions;

    public void SetAsGoal(Goal? goal) => m_GoalReference = goal;

    [MemberNotNullWhen(true, nameof(m_GoalReference))]
    public bool IsGoal() => m_GoalReference != null;

    public bool IsCompletedGoal() => IsGoal() && m_GoalReference.IsCompleted();

    /// <summary>The piece only makes goal pieces, and enough of them have entered the board.</summary>
    public bool IsGeneratorGoalCompleted() =>
        IsGoal() && m_GoalReference.m_Target.m_ExternalID != m_ExternalID && !m_GenerationSpecs.m_IncrementsGoal &&
        m_GoalReference.MissingSeen() < 1;

    public COLOR GetGoalColor() => IsGoal() ? m_GoalReference.m_Target.m_Color : COLOR.NONE;

    public void SetExtraProperty(string key, string value) => (m_ExtraProperties ??= [])[key] = value;

    public string? GetExtraProperty(string key) => m_ExtraProperties?.GetValueOrDefault(key);

    /// <summary>Takes the direction from the level's "Dir" property.</summary>
    public void SetDirection() => m_Direction = GetExtraProperty("Dir") switch
    {
        "Up" => new Vector2Int(0, 1),
        "Down" => new Vector2Int(0, -1),
        "Left" => new Vector2Int(-1, 0),
        "Right" => new Vector2Int(1, 0),
        _ => m_Direction,
    };

    public Vector2Int GetDirection() => m_Direction;

    /// <summary>One tick of falling towards the piece's cell, or towards the row at which an animation holds it.</summary>
    public PIECE_STATE GraviTick(double acceleration, double maxSpeed, long currentTick) =>
        m_LastState = Fall(acceleration, maxSpeed, currentTick);

    protected void AddPendingDrones(int value, int most)
    {
        if (m_DroneTargetType != DRONE_TARGET_TYPE.UNLIMITED && m_PendingDrones + value <= most) m_PendingDrones += value;
    }

    private PIECE_STATE Fall(double acceleration, double maxSpeed, long currentTick)
    {
        if (m_IsBlocked) return PIECE_STATE.BLOCKED;
        if (!IsMoving() || !AppliesGravity())
        {
            // Lifted in the middle of a slide, a piece can reach its row before its column.
            DriftToColumn();
            return PIECE_STATE.STATIC;
        }
        if (m_CurrentFallSpeed < maxSpeed) m_CurrentFallSpeed = Math.Min(maxSpeed, DMath.Add(m_CurrentFallSpeed, acceleration));

        var held = IsAnimBlocked();
        var targetRow = held ? m_AnimY : m_TilePosition.y;
        m_Position.y = Math.Max(targetRow, DMath.Sub(m_Position.y, m_CurrentFallSpeed));
        DriftToColumn();

        if (m_Position.y != targetRow || (!held && m_Position.x != m_TilePosition.x)) return PIECE_STATE.MOVING;
        m_CurrentFallSpeed = 0;
        if (held) return PIECE_STATE.STATIC;
        m_LastTimePlaced = currentTick;
        return PIECE_STATE.PLACED;
    }

    private void DriftToColumn()
    {
        if (m_Position.x != m_TilePosition.x)
        {
            m_Position.x = m_Position.x < m_TilePosition.x
                ? Math.Min(m_TilePosition.x, DMath.Add(m_Position.x, m_CurrentFallSpeed))
                : Math.Max(m_TilePosition.x, DMath.Sub(m_Position.x, m_CurrentFallSpeed));
        }
    }
}
