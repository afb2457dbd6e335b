/*
 * Describes the floor of a cell as a piece with a tile kind, so that it shares position, layer and
 * ids with whatever else lies on the board. The constructor stores the kind, and GetCopy clones
 * the tile to another cell.
 */
namespace Starveil.Simulation;

/// <summary>The floor of one cell.</summary>
public sealed class Tile : Piece
{
    public enum TILE_TYPE
    {
        UNDEFINED = 0,

        /// <summary>The cell takes no pieces.</summary>
        OBSTACLE = 1,
        STANDARD = 2,
    }

    public TILE_TYPE m_TileType;

    public Tile(TILE_TYPE tileType, Vector2Int tilePosition, Vector2Double position, COLOR color, double currentFallSpeed, bool swapable,
        byte layer, long simulationID, byte pieceID, GENERATION_POSITION generationPosition, DRONE_TARGET_TYPE droneTargetType,
        TimeSpecs? timeSpecs, long creationTickTime)
        : base(tilePosition, position, color, currentFallSpeed, swapable, layer, simulationID, pieceID, generationPosition, droneTargetType,
            timeSpecs, creationTickTime)
    {
        m_TileType = tileType;
    }

    public TILE_TYPE GetTileType() => m_TileType;

    public override TYPE GetPieceType() => TYPE.TILE;

    /// <summary>
    /// Place, layer, id and creation tick come from the caller, the rest from this tile. The name
    /// is no constructor argument, so it is carried over separately.
    /// </summary>
    public override Tile GetCopy(double posX, double posY, int tileX, int tileY, long id, long tick, byte layer) =>
        new(m_TileType, new Vector2Int(tileX, tileY), new Vector2Double(posX, posY), m_Color, m_CurrentFallSpeed, m_Swapable, layer, id,
            m_ExternalID, m_GenerationPosition, m_DroneTargetType, m_TimeSpecs, tick)
        {
            m_Name = m_Name,
        };
}
