namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>How the difficulty of a group of players moves with wins and losses.</summary>
    public sealed class DifficultySetup
    {
        public int m_LevelStart;
        public float m_DefaultDifficulty = 1.0f;
        public float m_MinDifficulty = 0.3f;
        public float m_MaxDifficulty = 1.7f;
        public int m_LoseStreakDifficultyThreshold = 3;
        public float m_DifficultyHardLevelsOffsetIncreaseOnWin = 0.1f;
        public float m_DifficultyHardLevelsOffsetDecreaseOnLose = 0.2f;
        public float m_DifficultyHardLevelsOffsetDecreaseOnLoseBelow0 = 0.05f;
        public float m_DifficultySuperHardLevelsOffsetIncreaseOnWin = 0.1f;
        public float m_DifficultySuperHardLevelsOffsetDecreaseOnLose = 0.2f;
        public float m_DifficultySuperHardLevelsOffsetDecreaseOnLoseBelow0 = 0.05f;
        public float m_DifficultyDecreaseOnLose = 0.1f;
    }

    /// <summary>The difficulty of the running level: the choice of new colours follows it.</summary>
    public sealed class GameDifficulty
    {
        public double m_CurrentDifficulty;
        public DifficultySetup m_CurrentDifficultySetup = new();
    }

    public int GetSeed() => m_Random.m_Seed;

    public List<VelkRandom.EntryValues> GeneratedValues() => m_Random.m_GeneratedValues;

    public void CheckValues(List<VelkRandom.EntryValues> entryValues) => m_Random.m_ValuesToCheck = entryValues;

    /// <summary>The share of one completed goal in a reward for all of them.</summary>
    public int GetGoalCompletedReward(int amount)
    {
        var goals = 0;
        foreach (var goal in m_Goals) goals += !goal.m_IsCounter && goal.m_Visible ? 1 : 0;
        return amount / Math.Max(1, goals);
    }

    /// <summary>Boosters to make before the next one comes out golden.</summary>
    public int GetNeededBoostersToUpgrade() => m_CurrentGameConstants.m_UpgradedBoosterRequirement;

    public int GetCurrentBoostersToUpgrade() => m_BoostersCounter;
}
