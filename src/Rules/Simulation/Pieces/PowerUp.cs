/*
 * Adds the kind of a power-up to the state of a board piece. The constructor keeps that kind and
 * hands everything else to the base class, while GetPieceType lets code that holds a plain Piece
 * recognise a power-up.
 */
namespace Starveil.Simulation;

/// <summary>One use of a power-up.</summary>
public sealed class PowerUp : Piece
{
    public enum POWERUP_TYPE
    {
        /// <summary>
        /// Must stay the lowest value, because the table checks of the game constants drop the
        /// first member and demand times for the others.
        /// </summary>
        UNDEFINED = 0,
        SINGLE = 1,
        ROW = 2,
        COLUMN = 3,
        SHUFFLER = 4,
        GOLDIFIER = 5,
    }

    public POWERUP_TYPE m_PowerUpType;

    public PowerUp(POWERUP_TYPE powerUpType, Vector2Int tilePosition, Vector2Double position, COLOR color, double currentFallSpeed,
        bool swapable, byte layer, long simulationID, byte pieceID, GENERATION_POSITION generationPosition,
        DRONE_TARGET_TYPE droneTargetType, TimeSpecs? timeSpecs, long creationTickTime)
        : base(tilePosition, position, color, currentFallSpeed, swapable, layer, simulationID, pieceID, generationPosition, droneTargetType,
            timeSpecs, creationTickTime)
    {
        m_PowerUpType = powerUpType;
    }

    public POWERUP_TYPE GetPowerUpType() => m_PowerUpType;

    public override TYPE GetPieceType() => TYPE.POWER_UP;
}
