namespace Starveil.Simulation;

public partial class Piece
{
    public enum TYPE
    {
        UNDEFINED = 0,
        TILE = 1,
        POWER_UP = 2,
        BOOSTER = 3,
        BLOCK = 4,
    }

    /// <summary>The real colours are YELLOW to PURPLE.</summary>
    public enum COLOR
    {
        UNDEFINED = 0,
        NONE = 1,
        YELLOW = 2,
        BLUE = 3,
        RED = 4,
        GREEN = 5,
        PURPLE = 6,
        COUNT = 7,
    }

    public enum HIT_RESULT
    {
        NONE = 0,
        DESTROY = 1,
        MODIFY = 2,
        ALREADY_HIT = 3,
    }

    public enum DRONE_TARGET_TYPE
    {
        NORMAL = 0,
        UNLIMITED = 1,
        BELOW = 2,
    }

    /// <summary>Where a generated piece goes: the layer above, the same layer or the layer below its generator.</summary>
    public enum GENERATION_POSITION
    {
        UP = 0,
        REFILL = 1,
        DOWN = 2,
    }

    /// <summary>What the last falling step did with the piece.</summary>
    public enum PIECE_STATE
    {
        UNDEFINED = 0,
        MOVING = 1,
        PLACED = 2,
        BLOCKED = 3,
        STATIC = 4,
    }

    /// <summary>The keys under which the creation of an unusual piece is described to listeners.</summary>
    public enum SPECIAL_CREATION_DATA
    {
        SIZE = 0,
        CREATION = 1,
    }

    /// <summary>How a generator block creates pieces. A piece and its copies share one record.</summary>
    public sealed class GenerationSpecs
    {
        public enum GENERATION_TYPE
        {
            UNDEFINED = 0,
            RANDOM = 1,
            AREA = 2,
            RANDOM_TOP = 3,
        }

        public enum FUSION_HANDLING
        {
            UNDEFINED = 0,
            SUBSTITUTE = 1,
            FUSE = 2,
        }

        public GENERATION_TYPE m_GenerationType;
        public FUSION_HANDLING m_FusionHandling = FUSION_HANDLING.SUBSTITUTE;
        public byte m_GeneratedPieceId = NO_PIECE_ID;
        public bool m_IncrementsGoal;
        public int m_GenerationAmount;
        public int m_GenerationBreakValue = 1;
        public int m_SizeXLeft;
        public int m_SizeXRight;
        public int m_SizeYUp;
        public int m_SizeYDown;
    }

    public sealed class TimeSpecs
    {
        /// <summary>Ticks that breaking the piece takes, -1 for none of its own.</summary>
        public short m_BreakTime = -1;
    }
}
