using System.Text.Json.Serialization;

namespace Starveil.Simulation;

/// <summary>What a designer says about one kind of piece, and how pieces are made of it.</summary>
public sealed class PieceDef
{
    /// <summary>What designers call it.</summary>
    [JsonPropertyName("Name")]
    public string m_Name = "";

    public bool m_Switchable;
    public Piece.COLOR m_Color;
    public Piece.GENERATION_POSITION m_GenerationPosition = Piece.GENERATION_POSITION.REFILL;
    public Piece.DRONE_TARGET_TYPE m_DroneTargetType;
    public int m_MaxBreakValue = 1;
    public int m_GenerationBreakValue = 1;
    public Piece.TYPE m_PieceType;
    public Booster.BOOSTER_TYPE m_BoosterType;
    public Piece.TimeSpecs m_TimeSpecs = new();
    public Tile.TILE_TYPE m_TileType;
    public Block.BLOCK_TYPE m_BlockType;
    public bool m_MatchInmune;
    public bool m_BoosterInmune;
    public bool m_GravityInmune;
    public bool m_TransmitsSwitch;
    public bool m_AllowsMatchBelow = true;
    public bool m_TransmitMatchHit;
    public bool m_TransmitBoosterHit;
    public bool m_MatchOnlySameColor;
    public bool m_IsGroup;
    public short m_Width = 1;
    public short m_Heigth = 1;

    /// <summary>The block has behaviours; without it <see cref="m_BlockEvents"/> are cleared.</summary>
    public bool m_EventTriggers;
    public Board.BlockEvents.BlockBoardEvent[]? m_BlockEvents;

    /// <summary>The block makes pieces; without it <see cref="m_GenerationSpecs"/> name none.</summary>
    public bool m_IsGenerator;
    public Piece.GenerationSpecs m_GenerationSpecs = new();

    /// <summary>
    /// The layer of a level on which pieces of this kind stand: the floor, the lining under the gems, the gems, what covers a gem, and
    /// what hangs over several.
    /// </summary>
    public int GetLayer() => m_PieceType == Piece.TYPE.TILE ? 0
        : m_TransmitsSwitch ? 1
        : m_AllowsMatchBelow ? 2
        : m_Width == 1 ? 3 : 4;

    /// <summary>Creates a piece that isn't on the board yet; null if this kind can't be on a board.</summary>
    public Piece? GetPiece(byte pieceId)
    {
        var piece = Create(pieceId);
        piece?.m_Name = m_Name;
        return piece;
    }

    private Piece? Create(byte pieceId) => m_PieceType switch
    {
        Piece.TYPE.TILE => new Tile(m_TileType, default, default, m_Color, 0, m_Switchable, Piece.NO_LAYER, -1, pieceId, m_GenerationPosition,
            m_DroneTargetType, m_TimeSpecs, 0),
        Piece.TYPE.BOOSTER => new Booster(m_BoosterType, default, default, m_Color, 0, m_Switchable, Piece.NO_LAYER, -1, pieceId,
            m_GenerationPosition, m_DroneTargetType, m_TimeSpecs, 0, 0),
        Piece.TYPE.BLOCK => GetBlock(pieceId),
        _ => null,
    };

    private Block GetBlock(byte pieceId)
    {
        if (!m_EventTriggers) m_BlockEvents = null;
        if (!m_IsGenerator)
        {
            m_GenerationSpecs.m_GenerationType = Piece.GenerationSpecs.GENERATION_TYPE.UNDEFINED;
            m_GenerationSpecs.m_GeneratedPieceId = Piece.NO_PIECE_ID;
        }

        var block = new Block(m_BlockType, default, default, m_Color, 0, m_Switchable, Piece.NO_LAYER, -1, pieceId, m_GenerationPosition,
            m_DroneTargetType, m_MaxBreakValue, m_IsGroup, m_TimeSpecs, 0, m_Width, m_Heigth);
        block.SetValues(m_MatchInmune, m_BoosterInmune, m_GravityInmune, m_TransmitsSwitch, m_AllowsMatchBelow, m_TransmitMatchHit,
            m_TransmitBoosterHit, m_MatchOnlySameColor, m_BlockEvents, m_GenerationSpecs, m_GenerationBreakValue);
        return block;
    }
}
