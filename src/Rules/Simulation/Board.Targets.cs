namespace Starveil.Simulation;

/// <content>Where drones fly.</content>
public sealed partial class Board
{
    /// <summary>What a cell is worth to a drone, and the state of its top piece that the weight was worked out for.</summary>
    internal struct TileWeight
    {
        public long m_PieceID;

        /// <summary>-1 while the entry holds nothing.</summary>
        public long m_LastMoveTick;
        public long m_LastAction;
        public int m_Weight;
        public int m_BreakValue;
        public bool m_IsLocked;
    }

    /// <summary>The target of a drone by what it carries, or none.</summary>
    internal Piece? GetBestDroneTargetByType(Booster.BOOSTER_TYPE type, bool isFusion, long effectId, bool golden) =>
        throw new NotImplementedException();
}
