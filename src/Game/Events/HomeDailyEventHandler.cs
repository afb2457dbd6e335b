using Starveil.Content;
using Starveil.Economy;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Rules.QuestDef;

namespace Starveil.Events;

/// <summary>The button of the daily tasks: the remaining time, and what the last level has earned in them.</summary>
public sealed class HomeDailyEventHandler : EventTile, IHomeEventHandler
{
    private int m_ShownPoints;
    private DateTimeOffset m_EndDate;

    public HomeDailyEventHandler() =>
        (Name, Sign, Tone, OnClick) = ("DailyTasks", ItemPictures.TaskList, Palette.Go, () => OpenPopup(PopupManager.PopupType.DAILY_QUESTS_POPUP));

    private static GameLogicManager Rules => GameUtils.GameLogic;

    public IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation, float animSpeed)
    {
        m_ShownPoints = ReadPoints();
        UpdateView();
        if (!skipAppearAnimation) yield return Appear(animSpeed);
    }

    public void UpdateView()
    {
        Rules.GetPlayerQuestsData(QUEST_TIME.DAILY, out _, out var quests, out m_EndDate);
        if (m_EndDate <= GameClock.UtcNow && Rules.CheckNewDailyQuests())
            Rules.GetPlayerQuestsData(QUEST_TIME.DAILY, out _, out quests, out m_EndDate);
        var tasks = GameUtils.DataManager.GetQuestGroup(QUEST_TIME.DAILY)!.m_AvaliableQuests;
        ShowTime(m_EndDate, UpdateView);
        if (PopupDailyTasksHandler.GetCurrentQuests(tasks, quests).TrueForAll(PopupDailyTasksHandler.IsDone)) ShowCompleted();
    }

    /// <summary>Shows the points for tasks that the last level has finished, and then the rewards for those points.</summary>
    public IEnumerator ShowEventIncrease(float animSpeed)
    {
        var gained = GetEventIncrease();
        if (gained > 0) yield return TakeGain(ItemPictures.TaskList, gained, animSpeed);
        MenusScreenManager.SetTrackStatusOfCurrencies(false);
        try
        {
            if (Rules.ClaimPlayerQuests(QUEST_TIME.DAILY) is { Count: > 0 } rewards)
                yield return MenusScreenManager.Instance.TryShowDailyQuestsRewards(rewards);
        }
        finally
        {
            MenusScreenManager.SetTrackStatusOfCurrencies(true);
        }
        m_ShownPoints = ReadPoints();
        UpdateView();
    }

    public int GetEventIncrease() => ReadPoints() - m_ShownPoints;

    public IEnumerator EndEvent() => Disappear();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PersistentManagers.Instance.m_OnTimerEvent += CheckForNewDay;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The managers may already be gone when the game closes.
        if (PersistentManagers.Instance is { } managers) managers.m_OnTimerEvent -= CheckForNewDay;
    }

    /// <summary>Brings the new tasks even if the countdown has stopped, because all old ones were done.</summary>
    private void CheckForNewDay()
    {
        if (m_EndDate <= GameClock.UtcNow) UpdateView();
    }

    private static int ReadPoints()
    {
        Rules.GetPlayerQuestsData(QUEST_TIME.DAILY, out var points, out _, out _);
        return points;
    }
}
