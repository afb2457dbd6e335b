namespace Starveil.Rules;

/// <summary>A task: something to do a number of times within a period.</summary>
public sealed class QuestDef
{
    public string m_Id = "";

    /// <summary>The booster that counts; UNDEFINED for any.</summary>
    public Booster.BOOSTER_TYPE_GENERIC m_Booster;

    public bool m_BoosterIsGolden;

    /// <summary>The piece that counts; -1 for any colour.</summary>
    public int m_PieceId;

    public QUEST_TYPE m_QuestType;
    public QUEST_TIME m_QuestTime;

    /// <summary>How often it must be done.</summary>
    public int m_Amount;

    /// <summary>The points earned by completing the task.</summary>
    public int m_Points;

    public enum QUEST_TYPE
    {
        CREATE_BOOSTERS = 0, FUSE_BOOSTERS = 1, BREAK_COLOR_PIECES = 2, WIN_LEVELS = 3, GAMEPLAY_COINS = 4, UNLOCK_CUSTOMIZATIONS = 5,
    }

    /// <summary>The period a task belongs to.</summary>
    public enum QUEST_TIME
    {
        DAILY = 0, WEEKLY = 1, ACHIEVEMENT = 2,
    }
}

/// <summary>The tasks of one period and the rewards for their points.</summary>
public sealed class QuestGroup
{
    public List<QuestDef> m_Quests = [];

    /// <summary>The rewards in order, each with the points of its step.</summary>
    public List<Level.Pair<PurchaseDef, int>> m_Reward = [];

    public int GetTotalPointsNeeded() => m_Reward.Sum(step => step.s);
}
