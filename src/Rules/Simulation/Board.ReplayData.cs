namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Everything that is needed to play a level again to the same result.</summary>
    public sealed class ReplayData
    {
        public int m_Level { get; set; }
        public int m_Seed { get; set; }

        /// <summary>The player's accepted actions in the order made.</summary>
        public List<ReplayMove> m_Moves { get; set; } = [];
        public bool m_SuperDiscoEnabled { get; set; }

        /// <summary>The player's own boosters, in the order placed before the first move.</summary>
        public List<Booster.BOOSTER_TYPE_GENERIC> m_PreBoosters { get; set; } = [];
        public int m_Streak { get; set; }
        public double m_Difficulty { get; set; }

        public sealed class ReplayMove
        {
            public enum MOVE_TYPE
            {
                UNDEFINED = 0,
                SWITCH = 1,
                POWER_UP = 2,
                CLICK = 3,
            }

            public ReplayMove() { }

            public ReplayMove(MOVE_TYPE type, Vector2Int pos1, Vector2Int pos2, PowerUp.POWERUP_TYPE powerUp, long tick)
            {
                m_Type = type;
                m_Pos1 = pos1;
                m_Pos2 = pos2;
                m_PowerUpType = powerUp;
                m_Tick = tick;
            }

            public MOVE_TYPE m_Type { get; set; }
            public Vector2Int m_Pos1 { get; set; }

            /// <summary>The second cell of a switch, (-1, -1) for other actions.</summary>
            public Vector2Int m_Pos2 { get; set; }
            public PowerUp.POWERUP_TYPE m_PowerUpType { get; set; }

            /// <summary>The board's tick when the action was accepted: it is played again before the next tick runs.</summary>
            public long m_Tick { get; set; }
        }
    }
}
