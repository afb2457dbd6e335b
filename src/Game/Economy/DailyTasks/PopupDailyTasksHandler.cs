using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Rules.QuestDef;
using Task = (int Progress, Starveil.Economy.QuestDataDef Quest);

namespace Starveil.Economy;

/// <summary>Today's tasks, and the rewards for their points. There is nothing to claim here: rewards are given automatically after a level.</summary>
[Popup(PopupManager.PopupType.DAILY_QUESTS_POPUP, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupDailyTasksHandler : CustomPopupBehaviour
{
    /// <summary>Returns the player's tasks with their definitions. A task that is no longer in the catalogue is left out.</summary>
    public static List<Task> GetCurrentQuests(IReadOnlyList<QuestDataDef> available, IReadOnlyList<(int value, string id)> current) =>
    [
        .. from state in current
           let quest = available.FirstOrDefault(quest => quest.m_Id == state.id)
           where quest != null
           select (state.value, quest),
    ];

    public static bool IsDone(Task task) => task.Progress >= task.Quest.m_NeededAmount;

    protected internal override void Setup()
    {
        GameUtils.GameLogic.GetPlayerQuestsData(QUEST_TIME.DAILY, out var points, out var current, out var endDate);
        var group = GameUtils.DataManager.GetQuestGroup(QUEST_TIME.DAILY)!;
        var tasks = GetCurrentQuests(group.m_AvaliableQuests, current);
        m_Paper.Title = LocalizedTexts.DailyTasks;
        m_TimerHandler.Setup(endDate, OnTimerEnded, TimerHandler.TimerStyle.GREEN, CountdownTimer.CountdownEndState.COMPLETED);
        m_Track.Setup(points, group.m_Reward.logicProgression);
        foreach (var (i, slot) in m_TaskSlots.Index())
        {
            slot.Active = i < tasks.Count;
            if (slot.Active) slot.Setup($"{tasks[i].Quest.m_Description}", tasks[i].Progress, tasks[i].Quest.m_NeededAmount);
        }
        ShowTasks(areAllDone: tasks.TrueForAll(IsDone));
    }

    protected internal override void OnAfterOpen() =>
        GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.DAILY_TASKS_OPEN, markDone: true);

    private void OnTimerEnded() => PersistentManagers.Instance.m_PopupManager.PopPopup(m_PopupHandler);
}
