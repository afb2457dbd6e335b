/*
 * Models a special board piece with a type, a level and a coin reward, and decides how it answers
 * hits. PieceDef creates it at level 0 with no layer and simulation id -1; GetCopy gives a
 * duplicate its own cell, layer and id. The hit methods only stamp the move and return a verdict,
 * so acting on DESTROY is up to the caller.
 */
namespace Starveil.Simulation;

/// <summary>A special piece that fires effects.</summary>
public sealed class Booster : Piece
{
    /// <summary>
    /// The numbers don't line up with BOOSTER_TYPE_GENERIC, so convert by name and not by cast: 3
    /// is ROCKET_V here but BOMB there.
    /// </summary>
    public enum BOOSTER_TYPE
    {
        UNDEFINED = 0,
        DRONE = 1,
        ROCKET_H = 2,
        ROCKET_V = 3,
        BOMB = 4,
        DISCO = 5,
    }

    /// <summary>The kinds in order of strength; both rockets are one kind.</summary>
    public enum BOOSTER_TYPE_GENERIC
    {
        UNDEFINED = 0,
        DRONE = 1,
        ROCKET = 2,
        BOMB = 3,
        DISCO = 4,
    }

    public BOOSTER_TYPE m_BoosterType;
    public int m_CurrentSize;
    public bool m_IsRewarded;

    /// <summary>The coins that the booster carries.</summary>
    public int m_RewardAmount;

    /// <summary>0 for an ordinary booster, 1 for a golden one.</summary>
    public int m_BoosterLevel;

    /// <summary>Whether the booster is waiting to be triggered automatically. Until then, hits and the player's input are ignored.</summary>
    public bool m_IsInmune;

    public Booster(BOOSTER_TYPE boosterType, Vector2Int tilePosition, Vector2Double position, COLOR color, double currentFallSpeed,
        bool swapable, byte layer, long simulationID, byte pieceID, GENERATION_POSITION generationPosition,
        DRONE_TARGET_TYPE droneTargetType, TimeSpecs? timeSpecs, int boosterLevel, long creationTickTime)
        : base(tilePosition, position, color, currentFallSpeed, swapable, layer, simulationID, pieceID, generationPosition, droneTargetType,
            timeSpecs, creationTickTime)
    {
        m_BoosterType = boosterType;
        m_BoosterLevel = boosterLevel;
    }

    /// <summary>The same two boosters, in either order.</summary>
    public static bool IsSamePair((BOOSTER_TYPE, BOOSTER_TYPE) pair, (BOOSTER_TYPE First, BOOSTER_TYPE Second) other) =>
        pair == other || pair == (other.Second, other.First);

    public BOOSTER_TYPE GetBoosterType() => m_BoosterType;
    public int GetBoosterLevel() => m_BoosterLevel;
    public void SetBoosterLevel(int level) => m_BoosterLevel = level;
    public bool IsRewarded() => m_IsRewarded;
    public int GetRewardAmount() => m_RewardAmount;
    public int GetSize() => m_CurrentSize;

    /// <summary>
    /// Replaces the amount instead of adding to it: 5 and then 3 leaves 3.
    /// </summary>
    public void SetRewarded(bool rewarded, int amount)
    {
        m_IsRewarded = rewarded;
        m_RewardAmount = amount;
    }

    public override TYPE GetPieceType() => TYPE.BOOSTER;

    public override bool MovesDiagonally() => true;

    public override HIT_RESULT HitByBooster(long move, List<Piece> booster, Vector2Int hitPosition)
    {
        // An ignored hit leaves m_LastActionHit as it was.
        if (m_IsBlocked || m_IsInmune) return HIT_RESULT.NONE;
        m_LastActionHit = move;
        return HIT_RESULT.DESTROY;
    }

    /// <summary>
    /// A match never destroys a booster: the result is NONE either way, and only the stamped move
    /// tells that the hit was accepted.
    /// </summary>
    public override HIT_RESULT HitByMatch(COLOR color, long move, List<Piece> pieces, ref Vector2Int hitPosition)
    {
        if (!m_IsBlocked && !m_IsInmune) m_LastActionHit = move;
        return HIT_RESULT.NONE;
    }

    /// <summary>
    /// The copy starts at rest, with tick as both its creation and last move time. Type, colour and
    /// level carry over; reward, size and the blocked and immune flags return to their defaults.
    /// The TimeSpecs object is shared, so changing it affects both boosters.
    /// </summary>
    public override Booster GetCopy(double posX, double posY, int tileX, int tileY, long id, long tick, byte layer) =>
        new(m_BoosterType, new Vector2Int(tileX, tileY), new Vector2Double(posX, posY), m_Color, 0, m_Swapable, layer, id, m_ExternalID,
            m_GenerationPosition, m_DroneTargetType, m_TimeSpecs, m_BoosterLevel, tick)
        {
            m_Name = m_Name,
        };
}
