using System.Globalization;

namespace Starveil.Simulation;

/// <summary>
/// A coloured piece that the player matches, or a blocker. Hits lower the break value of a blocker. It also determines whether hits, matches and
/// switches reach the pieces below it.
/// </summary>
public sealed class Block : Piece
{
    public enum BLOCK_TYPE
    {
        UNDEFINED = 0,

        /// <summary>A coloured piece.</summary>
        STANDARD = 1,

        /// <summary>A blocker.</summary>
        BLOCK = 2,
    }

    /// <summary>Handles a hit. Gets the block, the pieces that caused the hit, the cause and the cell that was hit.</summary>
    public delegate void HitHandler(Block block, List<Piece>? pieces, Board.BREAK_TRIGGER trigger, Vector2Int position);

    private static readonly Vector2Int NoCell = new(-1, -1);

    public BLOCK_TYPE m_BlockType;
    public int m_BreakableValue = 1;
    public int m_MaxBreakValue = 1;
    public bool m_MatchInmune;
    public bool m_BoosterInmune;
    public bool m_GravityInmune;

    /// <summary>A switch aimed at this cell goes to the piece below.</summary>
    public bool m_TransmitsSwitch = true;

    /// <summary>Pieces below may still match.</summary>
    public bool m_TransmitsMatch = true;
    public bool m_TransmitMatchHit;
    public bool m_TransmitBoosterHit;
    public bool m_MatchOnlySameColor;

    /// <summary>Size in cells. The block's own cell is its top left one.</summary>
    public short m_Width = 1;
    public short m_Height = 1;

    /// <summary>Which booster has already hit which cell of the block.</summary>
    public List<(long Source, Vector2Int Cell)> m_HitBoosters = [];
    public Board.BlockEvents.BlockBoardEvent[]? m_BlockEvents;

    public Block(BLOCK_TYPE blockType, Vector2Int tilePosition, Vector2Double position, COLOR color, double currentFallSpeed, bool swapable,
        byte layer, long simulationID, byte pieceID, GENERATION_POSITION generationPosition, DRONE_TARGET_TYPE droneTargetType,
        int maxBreakValue, bool isGroup, TimeSpecs? timeSpecs, long creationTickTime, short width, short height)
        : base(tilePosition, position, color, currentFallSpeed, swapable, layer, simulationID, pieceID, generationPosition, droneTargetType,
            timeSpecs, creationTickTime)
    {
        m_IsGrouped = isGroup;
        m_MaxBreakValue = maxBreakValue;
        m_BlockType = blockType;
        m_Width = width;
        m_Height = height;
    }

    /// <summary>The break value reached exactly 0.</summary>
    public event HitHandler? m_OnBlockDestroyed;
    public event HitHandler? m_OnBlockHitByBooster;
    public event HitHandler? m_OnBlockHitByMatch;

    /// <summary>A hit of either kind, before the specific event.</summary>
    public event HitHandler? m_OnBlockHit;

    private event Func<Piece, bool>? m_CanMatch;

    public void SetValues(bool matchInmune, bool boosterInmune, bool gravityInmune, bool transmitsSwitch, bool transmitsMatch,
        bool transmitsMatchHit, bool transmitsBoosterHit, bool matchOnlySameColor, Board.BlockEvents.BlockBoardEvent[]? events,
        GenerationSpecs generationSpecs, int genBreakValue)
    {
        m_MatchInmune = matchInmune;
        m_BoosterInmune = boosterInmune;
        m_GravityInmune = gravityInmune;
        m_TransmitsSwitch = transmitsSwitch;
        m_TransmitsMatch = transmitsMatch;
        m_TransmitMatchHit = transmitsMatchHit;
        m_TransmitBoosterHit = transmitsBoosterHit;
        m_MatchOnlySameColor = matchOnlySameColor;
        m_BlockEvents = events;
        m_GenerationSpecs = generationSpecs;
        m_BreakableValue = genBreakValue;
    }

    public void InitializeBreakableValue(int value) => m_BreakableValue = value;
    public int GetMaxBreakValue() => m_MaxBreakValue;
    public BLOCK_TYPE GetBlockType() => m_BlockType;
    public bool IsOnlySameColor() => m_MatchOnlySameColor;
    public Board.BlockEvents.BlockBoardEvent[]? GetEvents() => m_BlockEvents;
    public short GetWidth() => m_Width;
    public short GetHeight() => m_Height;

    /// <summary>How many cells it covers.</summary>
    public int CellCount => m_Width * m_Height;

    /// <summary>Returns a cell of the block by index, counted column by column from the top left one down.</summary>
    public Vector2Int GetCell(int index, Vector2Int corner) => new(corner.x + index / m_Height, corner.y - index % m_Height);

    public void SetExtraProperties(Dictionary<string, string>? properties) => m_ExtraProperties = properties;
    public Dictionary<string, string>? GetExtraProperties() => m_ExtraProperties;

    /// <summary>Registers a behaviour for a trigger of the block itself. Triggers of the whole board are ignored.</summary>
    public void AddEvent(Board.BlockEvents.EVENT_TRIGGER trigger, HitHandler action)
    {
        switch (trigger)
        {
            case Board.BlockEvents.EVENT_TRIGGER.BLOCK_HIT: m_OnBlockHit += action; break;
            case Board.BlockEvents.EVENT_TRIGGER.BLOCK_BREAK: m_OnBlockDestroyed += action; break;
            case Board.BlockEvents.EVENT_TRIGGER.BLOCK_HIT_BOOSTER: m_OnBlockHitByBooster += action; break;
            case Board.BlockEvents.EVENT_TRIGGER.BLOCK_HIT_MATCH: m_OnBlockHitByMatch += action; break;
        }
    }

    public void ResetEvents()
    {
        m_OnBlockDestroyed = null;
        m_OnBlockHitByBooster = null;
        m_OnBlockHitByMatch = null;
        m_OnBlockHit = null;
    }

    public void AddMatchValidation(Func<Piece, bool> canMatch) => m_CanMatch += canMatch;

    public bool CanMatchWithPiece(Piece p) => !m_MatchInmune || (m_CanMatch?.Invoke(p) ?? false);

    /// <summary>Whether a match of this gem next to the block or on it would affect the block.</summary>
    public bool AnswersMatch(Piece gem) =>
        !m_Locked && (!m_MatchOnlySameColor || gem.m_Color == m_Color) && (m_CanMatch?.Invoke(gem) ?? HasHitByMatchBehaviour());

    /// <summary>Wears the block down. Only a value of exactly 0 destroys it: a decrease beyond that does nothing more.</summary>
    public void DecreaseBreakValue(int value, List<Piece>? pieces)
    {
        m_BreakableValue -= value;
        if (m_BreakableValue == 0) m_OnBlockDestroyed?.Invoke(this, pieces, Board.BREAK_TRIGGER.UNDEFINED, NoCell);
    }

    /// <summary>The cell of the block that was hit, counted from its top left one.</summary>
    public Vector2Int CalculateRelativePosition(Vector2Int hitPosition) =>
        new((int)Math.Abs(DMath.Round(hitPosition.x - m_Position.x, 0)), (int)Math.Abs(DMath.Round(hitPosition.y - m_Position.y, 0)));

    /// <summary>Takes the size from the level's "Size" property: width, height.</summary>
    public void CheckInternalSize()
    {
        if (GetExtraProperty("Size") is not { } size) return;
        var parts = size.Split(',');
        if (parts.Length != 2 || !short.TryParse(parts[0], CultureInfo.InvariantCulture, out var width) ||
            !short.TryParse(parts[1], CultureInfo.InvariantCulture, out var height) || width < 1 || height < 1)
        {
            throw new FormatException(
                $"{Describe()} has the Size \"{size}\": it must be a width and a height, such as \"2,2\".");
        }
        m_Width = width;
        m_Height = height;
    }

    public override bool Matches(Piece? piece) =>
        piece is Block { m_BlockType: BLOCK_TYPE.STANDARD, m_IsBlocked: false, m_DiscoBlocked: false } other &&
        m_BlockType == BLOCK_TYPE.STANDARD && !m_Locked && !m_IsBlocked && !m_DiscoBlocked && other.m_Color == m_Color;

    public override bool AppliesGravity() => !m_GravityInmune;

    public override HIT_RESULT HitByBooster(long action, List<Piece> booster, Vector2Int hitPosition)
    {
        if (m_IsBlocked || m_Locked) return HIT_RESULT.NONE;

        var cell = CalculateRelativePosition(hitPosition);
        var source = booster[0];
        foreach (var hit in m_HitBoosters)
        {
            if (hit.Cell == cell && (hit.Source == source.m_SimulationID || (source.m_DiscoId != -1 && hit.Source == source.m_DiscoId)))
            {
                return HIT_RESULT.ALREADY_HIT;
            }
        }
        if (source.m_DiscoId != -1) m_HitBoosters.Add((source.m_DiscoId, cell));
        m_HitBoosters.Add((source.m_SimulationID, cell));

        m_LastActionHit = action;
        m_OnBlockHit?.Invoke(this, booster, Board.BREAK_TRIGGER.BOOSTER, hitPosition);
        m_OnBlockHitByBooster?.Invoke(this, booster, Board.BREAK_TRIGGER.BOOSTER, hitPosition);
        if (m_BoosterInmune) return HIT_RESULT.NONE;

        DecreaseBreakValue(1, booster);
        if (m_BreakableValue == 0)
        {
            // DecreaseBreakValue has already raised this event, but without the cause. Listeners that need the cause react to this one.
            m_OnBlockDestroyed?.Invoke(this, booster, Board.BREAK_TRIGGER.BOOSTER, hitPosition);
            return HIT_RESULT.DESTROY;
        }
        return m_BreakableValue > 0 ? HIT_RESULT.MODIFY : HIT_RESULT.NONE;
    }

    public override HIT_RESULT HitByMatch(COLOR color, long move, List<Piece> pieces, ref Vector2Int hitPosition)
    {
        if (m_BlockType == BLOCK_TYPE.STANDARD || m_IsBlocked || m_Locked) return HIT_RESULT.NONE;

        m_LastActionHit = move;
        m_OnBlockHit?.Invoke(this, pieces, Board.BREAK_TRIGGER.MATCH, hitPosition);
        m_OnBlockHitByMatch?.Invoke(this, pieces, Board.BREAK_TRIGGER.MATCH, hitPosition);
        if (m_MatchInmune || (m_MatchOnlySameColor && (color != m_Color || m_Color == COLOR.UNDEFINED))) return HIT_RESULT.NONE;

        DecreaseBreakValue(1, pieces);
        return m_BreakableValue switch
        {
            > 0 => HIT_RESULT.MODIFY,
            0 => HIT_RESULT.DESTROY,
            _ => HIT_RESULT.NONE,
        };
    }

    public override bool TransmitsHitByMatch() => m_TransmitMatchHit;

    /// <summary>The break value of the member at a cell of the board, or the block's own.</summary>
    public override int GetBreakValue(int x, int y)
    {
        foreach (var member in m_GroupPositions)
        {
            if (member.m_TilePosition.x == x && member.m_TilePosition.y == y) return member.GetBreakValue(0, 0);
        }
        return m_BreakableValue;
    }

    public override bool TransmitsHitByBooster() => m_TransmitBoosterHit;

    public override bool TransmitSwitch() => m_TransmitsSwitch;

    public override bool AllowsMatchBelow() => m_TransmitsMatch;

    public override bool HasHitByBoosterBehaviour() => !m_BoosterInmune || m_OnBlockHitByBooster != null || m_OnBlockHit != null;

    public override bool HasHitByMatchBehaviour() => !m_MatchInmune || m_OnBlockHitByMatch != null || m_OnBlockHit != null;

    public override void SetBreakValue(int value) => m_BreakableValue = value;

    public override void AddDroneToQuery(int value) => AddPendingDrones(value, m_BreakableValue);

    public override bool MovesDiagonally() => m_BlockType == BLOCK_TYPE.STANDARD;

    public override Block GetCopy(double posX, double posY, int tileX, int tileY, long id, long tick, byte layer)
    {
        var copy = new Block(m_BlockType, new Vector2Int(tileX, tileY), new Vector2Double(posX, posY), m_Color, m_CurrentFallSpeed, m_Swapable,
            layer, id, m_ExternalID, m_GenerationPosition, m_DroneTargetType, m_MaxBreakValue, m_IsGrouped, m_TimeSpecs, tick, m_Width, m_Height)
        {
            m_GoalReference = m_GoalReference,
            m_Name = m_Name,
        };
        copy.SetValues(m_MatchInmune, m_BoosterInmune, m_GravityInmune, m_TransmitsSwitch, m_TransmitsMatch, m_TransmitMatchHit,
            m_TransmitBoosterHit, m_MatchOnlySameColor, m_BlockEvents, m_GenerationSpecs, m_BreakableValue);
        return copy;
    }

    public override double Distance(double x, double y)
    {
        if (!IsNxM()) return base.Distance(x, y);
        var nearest = new Vector2Double(
            Math.Clamp(x, m_Position.x, m_Position.x + m_Width),
            Math.Clamp(y, m_Position.y - m_Height, m_Position.y));
        return nearest.Distance(x, y);
    }

    public override TYPE GetPieceType() => TYPE.BLOCK;

    public override bool Reset()
    {
        if (m_BreakableValue >= m_MaxBreakValue) return false;
        m_BreakableValue = m_MaxBreakValue;
        return true;
    }

    public override bool IsNxM() => m_Height >= 2 || m_Width > 1;
}
