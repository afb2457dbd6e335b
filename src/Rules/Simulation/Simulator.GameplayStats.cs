namespace Starveil.Simulation;

public partial class Simulator
{
    /// <summary>
    /// What happened in one level. It travels to the server inside the player's journal, so its property names are part of
    /// the format. Pieces are counted by piece id, power-ups by the name of their type.
    /// </summary>
    public class GameplayStats
    {
        public Dictionary<int, int> m_BrokenPieces { get; set; } = [];
        public Dictionary<int, List<long>> m_BrokenPiecesIDs { get; set; } = [];
        public Dictionary<int, int> m_CreatedPieces { get; set; } = [];
        public Dictionary<int, int> m_CreatedGoldenPieces { get; set; } = [];
        public Dictionary<string, int> m_PowerUpsUsed { get; set; } = [];
        public List<(Booster.BOOSTER_TYPE_GENERIC, Booster.BOOSTER_TYPE_GENERIC)> m_FusionsMade { get; set; } = [];
        public Dictionary<string, int> m_OtherPowerUpsUsed { get; set; } = [];
        public Dictionary<string, int> m_FreePowerUpsUsed { get; set; } = [];
        public List<int> m_PreBoostersUsed { get; set; } = [];
        public List<int> m_StreakPreBoostersGiven { get; set; } = [];
        public List<int> m_OtherPreBoostersGiven { get; set; } = [];
        public List<Goal> m_Goals { get; set; } = [];
        public int m_MovesMade { get; set; }
        public int m_AutoShuffles { get; set; }
        public int m_MaximumMoves { get; set; }
        public int m_CoinsBroken { get; set; }
        public int m_EndOfLevelGold { get; set; }
        public int m_ActionsGold { get; set; }
        public string? m_Difficulty { get; set; }
        /// <summary>Seconds of simulated play.</summary>
        public float m_Time { get; set; }
        public bool m_IsWin { get; set; }
        public int m_LevelId { get; set; }
        public bool m_IsEndlessLoop { get; set; }
        public int m_EndlessLoopRound { get; set; } = -1;
        public long m_LevelSeed { get; set; }
        public int m_StartStreak { get; set; }
        public bool m_IsTutorialLevel { get; set; }
        public Global.ABTestingIDs m_ABId { get; set; }
    }
}
