namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>What caused a change of the board.</summary>
    public enum BREAK_TRIGGER
    {
        UNDEFINED = 0,

        /// <summary>The player's own match.</summary>
        MATCH = 1,
        BOOSTER = 2,

        /// <summary>A match that came about by itself.</summary>
        AUTO_MATCH = 3,
        DISCO_BALL = 4,

        /// <summary>A behaviour of a block.</summary>
        EVENT = 5,
        GENERATION_ADDITIVE = 6,
        GENERATION_PREVENTIVE = 7,
        END_OF_MATCH_CONVERSION = 8,
    }

    /// <summary>
    /// A queued change of the board, which is applied when its ticks have elapsed. Its lists belong to it: they come from the pool and are returned
    /// when the change has been applied. Null stands for an empty list.
    /// </summary>
    public sealed class BoardUpdateEvent
    {
        /// <summary>Where a booster's effect hits.</summary>
        public List<Vector2Float>? m_Positions = [];

        /// <summary>Broken because a neighbour or an effect hit them.</summary>
        public List<Piece>? m_PiecesBrokenByHit;

        /// <summary>Broken by the match or the effect itself.</summary>
        public List<Piece>? m_BrokenPieces;

        /// <summary>Boosters that go off.</summary>
        public List<Piece>? m_HitBoosters;

        /// <summary>Changed without breaking.</summary>
        public List<Piece>? m_ModifiedPieces;

        /// <summary>The matched pieces, or the booster, that caused the change.</summary>
        public List<Piece>? m_TriggerPieces;

        /// <summary>Collected into a goal.</summary>
        public List<Piece>? m_CollectedPieces;

        /// <summary>Back in play once the change is applied.</summary>
        public List<Piece>? m_UnblockedPieces;

        /// <summary>Cells to empty.</summary>
        public List<(int x, int y, int layer)>? m_RemovedPieces;
        public Piece? m_GeneratedBooster;
        public List<Piece>? m_GeneratedPieces;
        public short m_NeededTicks;

        /// <summary>The ticks that views have to show the change.</summary>
        public short m_NeededAnimTicks;
        public bool m_AffectsBoard;
        public long m_BEventId = -1;
        public BREAK_TRIGGER m_Trigger;

        /// <summary>Takes what breaks or goes off out of play.</summary>
        public void BlockPieces()
        {
            Block(m_BrokenPieces);
            Block(m_PiecesBrokenByHit);
            Block(m_HitBoosters);
        }

        private static void Block(List<Piece>? pieces)
        {
            if (pieces == null) return;
            foreach (var piece in pieces) piece.m_IsBlocked = true;
        }
    }
}
