namespace Starveil.Simulation;

/// <content>The gold that the player's actions earn during a level.</content>
public sealed partial class Board
{
    /// <summary>What earned gold.</summary>
    public enum REWARDED_ACTION
    {
        UNDEFINED = 0,

        /// <summary>The player's match made a booster.</summary>
        PLAYER_BOOSTER = 1,

        /// <summary>A cascade's match made no booster.</summary>
        AUTO_MATCH = 2,

        /// <summary>A cascade's match made a booster.</summary>
        AUTO_BOOSTER = 3,
        BOOSTER_COMBINATION = 4,
        CHAIN1_GLEAMING = 5,
        CHAIN2_OPULENT = 6,
        CHAIN3_FLAWLESS = 7,
        GOAL_COMPLETED = 8,
    }

    /// <summary>
    /// Adds what an action earns, up to the level's cap. The reward is drawn even when the cap is reached: the generator advances
    /// the same for everyone.
    /// </summary>
    internal void IncreaseActionGold(REWARDED_ACTION action, List<Piece>? piecesImplied, Goal? goal, short delay)
    {
        if (m_EndGameBoostersStarted || (action == REWARDED_ACTION.GOAL_COMPLETED && goal is not { m_Visible: true, m_IsCounter: false }))
        {
            return;
        }

        var pool = m_CurrentGameConstants.GetRewardPool(action) ?? [];
        var reward = action switch
        {
            REWARDED_ACTION.PLAYER_BOOSTER => DrawBoosterReward(pool, (Booster)piecesImplied![0]),
            REWARDED_ACTION.BOOSTER_COMBINATION => DrawFusionReward(pool, (Booster)piecesImplied![0], (Booster)piecesImplied[1]),
            _ when pool.Count == 0 => 0,
            REWARDED_ACTION.GOAL_COMPLETED => GetGoalCompletedReward(Math.Max(pool[0].m_MinReward, pool[0].m_MaxReward)),
            _ => m_Random.Next(pool[0].m_MinReward, pool[0].m_MaxReward),
        };

        var room = m_CurrentGameConstants.m_MaxGoldActions - m_ActionExtraGold;
        var amount = Math.Min(reward * m_CurrentGameConstants.GetDifficultyMultiplier(m_LevelDifficulty), room);
        m_ActionExtraGold += amount;
        if (amount >= 1) OnExtraCoinReceived?.Invoke(amount, piecesImplied, delay, action, goal);
    }

    private int DrawBoosterReward(List<Simulator.GameConstants.ActionRewards> pool, Booster booster)
    {
        var entry = pool.Find(entry => entry.m_Booster1 == booster.m_BoosterType);
        return entry == null ? 0 : MultiplyIfGolden(m_Random.Next(entry.m_MinReward, entry.m_MaxReward), booster);
    }

    private int DrawFusionReward(List<Simulator.GameConstants.ActionRewards> pool, Booster booster1, Booster booster2)
    {
        var (type1, type2) = (booster1.m_BoosterType, booster2.m_BoosterType);
        var entry = pool.Find(entry => Booster.IsSamePair((entry.m_Booster1, entry.m_Booster2), (type1, type2)));
        return entry == null
            ? 0
            : MultiplyIfGolden(MultiplyIfGolden(m_Random.Next(entry.m_MinReward, entry.m_MaxReward), booster1), booster2);
    }

    private int MultiplyIfGolden(int reward, Booster booster) =>
        booster.m_BoosterLevel > 0 ? (int)(m_CurrentGameConstants.m_BoosterGoldenMultiplier * reward) : reward;
}
