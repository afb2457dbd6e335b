using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using QuestType = Starveil.Rules.QuestDef.QUEST_TYPE;

namespace Starveil.Rules;

/// <summary>
/// The daily tasks. They are drawn by date, so everybody gets the same ones; levels and customisations advance them. Their points unlock the rewards
/// of the group and are kept when the day ends.
/// </summary>
public sealed partial class GameLogicManager
{
    private const int AnyColour = -1;

    private static readonly int[] ColourPieceIds = [2, 3, 4, 5, 6];

    /// <summary>Draws the day's tasks when they are due; true when it did.</summary>
    public bool CheckNewDailyQuests() =>
        Player.m_Level >= Global.DAILY_TASKS_UNLOCK && CheckUpdateQuestsState(Player.GetCurrentTimeOffset());

    public bool CheckUpdateQuestsState(DateTimeOffset now)
    {
        var previous = QuestsOf(QuestDef.QUEST_TIME.DAILY);
        if (!m_LoadedPlayerQuestGroup.ContainsKey(QuestDef.QUEST_TIME.DAILY)
            || (previous?.m_Quests != null && now - previous.m_Quests.m_StartDate < TimeSpan.FromDays(1)))
        {
            return false;
        }

        Player.m_UserQuests[$"{QuestDef.QUEST_TIME.DAILY}"] = new PlayerData.PlayerQuestsProgress
        {
            m_CurrentPoints = previous?.m_CurrentPoints ?? 0,
            m_LastClaimedPoints = previous?.m_LastClaimedPoints ?? 0,
            m_Quests = new PlayerData.CurrentQuests
            {
                m_StartDate = MidnightBefore(now),
                m_QStates = GetNewQuestStates(QuestDef.QUEST_TIME.DAILY, Global.DAILY_QUESTS_AMOUNT, seed: now.Year * now.DayOfYear),
            },
        };
        JournalAndSave(Kind.QUEST_REFRESH);
        return true;
    }

    /// <summary>Draws tasks of different types. The order of the draws must be the same in the game and on the server.</summary>
    public List<PlayerData.QuestState> GetNewQuestStates(QuestDef.QUEST_TIME time, int amount, int seed)
    {
        var quests = m_LoadedPlayerQuestGroup[time].m_Quests;
        var byType = quests.GroupBy(quest => quest.m_QuestType).ToDictionary(group => group.Key, group => group.ToList());
        var types = byType.Keys.ToList();

        var random = new Board.VelkRandom(seed);
        foreach (var type in types.Order()) Shuffle(byType[type], random);

        Shuffle(types, random);
        return [.. types.Take(amount).Select(type => new PlayerData.QuestState { m_Id = byType[type][0].m_Id })];
    }

    /// <summary>What the tasks screen shows: the period's points, each task's progress and id, and when new ones come.</summary>
    public void GetPlayerQuestsData(
        QuestDef.QUEST_TIME time,
        out int userState,
        out List<(int value, string id)> currentQuests,
        out DateTimeOffset endDate)
    {
        var progress = QuestsOf(time);
        userState = progress?.m_CurrentPoints ?? -1;
        currentQuests = [.. progress?.m_Quests?.m_QStates.Select(state => (state.m_CurrentValue, state.m_Id)) ?? []];
        endDate = progress?.m_Quests?.m_StartDate.AddDays(1) ?? DateTimeOffset.MinValue;
    }

    /// <summary>Grants every reward that the points have reached since the last claim; null when the period has no tasks.</summary>
    public List<PurchaseDef>? ClaimPlayerQuests(QuestDef.QUEST_TIME time)
    {
        if (QuestsOf(time) is not { } progress || !m_LoadedPlayerQuestGroup.TryGetValue(time, out var group)) return null;

        int reached = group.m_Reward.FirstUnreached(progress.m_CurrentPoints, stackable: true, out _);
        int claimed = group.m_Reward.FirstUnreached(progress.m_LastClaimedPoints, stackable: true, out _);
        List<PurchaseDef> rewards = [.. group.m_Reward.Take(reached).Skip(claimed).Select(step => step.f)];
        rewards.ForEach(reward => ProcessPurchase(reward));
        if (rewards.Count > 0) progress.m_LastClaimedPoints = progress.m_CurrentPoints;

        // A finished group starts over with the points left.
        if (progress.m_CurrentPoints >= group.GetTotalPointsNeeded())
        {
            progress.m_CurrentPoints -= group.GetTotalPointsNeeded();
            progress.m_LastClaimedPoints = 0;
        }

        if (rewards.Count > 0) JournalAndSave(Kind.QUEST_CLAIM, $"{time}");

        return rewards;
    }

    /// <summary>Counts customisations bought.</summary>
    public void CheckQuestsCustomization(int amount) =>
        AdvanceQuests(quest => quest.m_QuestType == QuestType.UNLOCK_CUSTOMIZATIONS ? amount : 0);

    /// <summary>Counts what happened in a level.</summary>
    public void CheckQuestsGameplay(Simulator.GameplayStats? stats)
    {
        if (stats != null) AdvanceQuests(quest => AmountOf(quest, stats));
    }

    // A task that reaches its amount earns its points once and then counts no further.
    private void AdvanceQuests(Func<QuestDef, int> amountOf)
    {
        foreach (var (period, progress) in Player.m_UserQuests)
        {
            foreach (var state in progress.m_Quests?.m_QStates ?? [])
            {
                if (FindQuest(period, state.m_Id) is not { } quest)
                {
                    RulesLog.Warning($"The {period} task {state.m_Id} is no longer in the catalogue. It is skipped.");
                    continue;
                }

                if (state.m_CurrentValue >= quest.m_Amount) continue;

                state.m_CurrentValue += amountOf(quest);
                if (state.m_CurrentValue >= quest.m_Amount) progress.m_CurrentPoints += quest.m_Points;
            }
        }
    }

    private int AmountOf(QuestDef quest, Simulator.GameplayStats stats) => quest.m_QuestType switch
    {
        QuestType.CREATE_BOOSTERS when quest.m_BoosterIsGolden => CountBoosters(quest.m_Booster, stats.m_CreatedGoldenPieces),
        QuestType.CREATE_BOOSTERS => CountBoosters(quest.m_Booster, stats.m_CreatedPieces),
        QuestType.FUSE_BOOSTERS => stats.m_FusionsMade.Count,
        QuestType.BREAK_COLOR_PIECES => quest.m_PieceId == AnyColour
            ? ColourPieceIds.Sum(id => stats.m_CreatedPieces.GetValueOrDefault(id))
            : stats.m_CreatedPieces.GetValueOrDefault(quest.m_PieceId),
        QuestType.WIN_LEVELS when stats.m_IsWin => 1,
        QuestType.GAMEPLAY_COINS when stats.m_IsWin => GoldOf(stats) + GetWinCoins(DifficultyOf(stats)),
        _ => 0,
    };

    private static int CountBoosters(PreBooster kind, Dictionary<int, int> counts)
    {
        int[] pieceIds = kind switch
        {
            PreBooster.BOMB => [7],
            PreBooster.ROCKET => [8, 9],
            PreBooster.DISCO => [10],
            PreBooster.DRONE => [11],
            PreBooster.UNDEFINED => [7, 8, 9, 10, 11],
            _ => [],
        };
        return pieceIds.Sum(id => counts.GetValueOrDefault(id));
    }

    private static Level.DIFFICULTY DifficultyOf(Simulator.GameplayStats stats) =>
        Enum.TryParse(stats.m_Difficulty, out Level.DIFFICULTY named) ? named : Level.DIFFICULTY.NORMAL;

    private QuestDef? FindQuest(string period, string? id) =>
        Enum.TryParse(period, out QuestDef.QUEST_TIME time) && m_LoadedPlayerQuestGroup.TryGetValue(time, out var group)
            ? group.m_Quests.Find(quest => quest.m_Id == id)
            : null;

    private PlayerData.PlayerQuestsProgress? QuestsOf(QuestDef.QUEST_TIME time) => Player.m_UserQuests.GetValueOrDefault($"{time}");
}
