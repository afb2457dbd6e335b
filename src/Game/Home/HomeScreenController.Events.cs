using Starveil.Events;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>
/// Updates that wait until the player is home, and are then shown one after another. Any that could not be shown or granted keep waiting.
/// </summary>
public sealed partial class HomeScreenController
{
    private const float SecondsAroundPopup = 0.5f;

    /// <summary>The speed of the animations by the number of updates to show. The last one also applies to more.</summary>
    private static readonly float[] Speeds = [0, 1, 1.5f, 2, 3];

    private static EventManager Hub => PersistentManagers.Instance.m_EventManager;

    /// <summary>Rebuilds the buttons of offers and daily tasks, and refreshes all others.</summary>
    public void RefreshEventsDisplay()
    {
        RefreshOffers();
        GameUtils.GameLogic.GetPlayerQuestsData(QuestDef.QUEST_TIME.DAILY, out _, out var quests, out var endDate);
        // Runs on the managers, because the home screen may be hidden before the button has appeared.
        if (quests.Count > 0 && endDate > GameClock.UtcNow)
            PersistentManagers.Instance.StartRoutine(m_EventContainerManager.CreateOrUpdateQuestEvents(newQuestsAvailable: false));
        m_EventContainerManager.UpdateEventBubbles();
    }

    public void RemoveEvent(string id) => m_EventContainerManager.RemoveEvent(id);

    public void ClearAllEvents() => m_EventContainerManager.ClearAllEvents();

    /// <summary>Opens the popups of running events that are shown at every start of the game.</summary>
    public IEnumerator HandlePopupEvents()
    {
        RefreshOffers();
        var updates = Hub.GetPendingUpdates();
        foreach (var update in updates.ToArray().Reverse())
        {
            if (update.m_Data is not EventUpdateData { m_UpdateType: EventUpdateType.POPUP_ONLY } data
                || !m_EventContainerManager.HasEvent(data.m_EventId))
                continue;
            if (data.m_OpenPopup)
            {
                if (GameUtils.PlayerData.GetEventDefBase(data.m_EventId, data.m_EventType) == null) continue;
                yield return ShowPopup(data);
            }
            updates.Remove(update);
            if (MenusScreenManager.Instance.m_CurrentSection != MenusScreenManager.MenuSection.HOME) yield break;
        }
    }

    /// <summary>Lets the buttons of new events appear and opens their popups.</summary>
    public IEnumerator HandleNewEvents(float animSpeed)
    {
        var player = GameUtils.PlayerData;
        yield return Handle<EventUpdateData>(data => data.m_UpdateType == EventUpdateType.NEW && Hub.m_Initialized, ShowNewEvent);

        var areNew = GameUtils.GameLogic.CheckNewDailyQuests();
        GameUtils.GameLogic.GetPlayerQuestsData(QuestDef.QUEST_TIME.DAILY, out _, out var quests, out _);
        if (quests.Count > 0) yield return m_EventContainerManager.CreateOrUpdateQuestEvents(areNew);

        IEnumerator ShowNewEvent(EventUpdateData data)
        {
            yield return m_EventContainerManager.HandlePlayerDataEvent(data.m_EventId, data.m_EventType,
                player.GetEventDefBase(data.m_EventId, data.m_EventType),
                player.GetEventStateBase(data.m_EventId, data.m_EventType), waitInitialize: true, showAnimation: true, animSpeed);
            if (!data.m_OpenPopup) yield break;
            yield return Wait.Seconds(SecondsAroundPopup);
            yield return ShowPopup(data);
        }
    }

    /// <summary>Removes the buttons of events that have ended.</summary>
    public IEnumerator HandleEndedEvents() =>
        Handle<EventUpdateData>(data => data.m_UpdateType == EventUpdateType.ENDED && m_EventContainerManager.HasEvent(data.m_EventId),
            data => m_EventContainerManager.EndAndRemoveEvent(data.m_EventId));

    /// <summary>Grants and shows the waiting rewards, until the player does something else.</summary>
    public IEnumerator HandleRewards()
    {
        foreach (var update in Hub.GetPendingUpdates().FindAll(update => update.m_Kind == PendingUpdateKind.REWARD)) yield return ShowReward(update);
    }

    /// <summary>Grants and shows a waiting reward. It keeps waiting if it cannot be granted, or if the player is doing something else.</summary>
    public IEnumerator ShowReward(PendingEventUpdate update)
    {
        if (MenusScreenManager.Instance.ShouldStopHomeSequence() || !Grant((RewardUpdateData)update.m_Data, out var template)) yield break;
        // The reward is granted now, whether or not the player stays to see it.
        Hub.GetPendingUpdates().Remove(update);
        var reward = (RewardUpdateData)update.m_Data;
        yield return MenusScreenManager.Instance.ShowPendingReward(reward.m_Title, reward.m_Subtitle, reward.m_Items, eventDataDef: template);

        static bool Grant(RewardUpdateData reward, out EventDataDef? template)
        {
            var (isGranted, templateId) = (true, reward.m_SourceId);
            if (reward.m_Source == RewardUpdateSource.SERVER_EVENT)
            {
                (isGranted, templateId) = (GameUtils.GameLogic.ProcessServerEventTracked(reward.m_SourceId!), null);
            }
            else if (reward.m_Source == RewardUpdateSource.EVENT)
            {
                (isGranted, _, _, var definition) = GameUtils.GameLogic.ClaimReward(reward.m_SourceId!);
                templateId = definition?.m_TemplateId;
            }
            template = templateId == null ? null : GameUtils.DataManager.GetEventDataDef(templateId);
            return isGranted;
        }
    }

    /// <summary>Shows what the last level has earned in each event.</summary>
    public IEnumerator ShowEventsProgress(float animSpeed) => m_EventContainerManager.ShowEventRewards(animSpeed);

    /// <summary>The speed at which events are shown, which depends on how many have something to show.</summary>
    public float GetAnimsSpeed(bool fromGameplay)
    {
        var count = Hub.GetPendingUpdates().Count(update => update.m_Data is EventUpdateData { m_UpdateType: EventUpdateType.NEW });
        if (fromGameplay) count += m_EventContainerManager.GetAmountOfBubblesRequiringProgress();
        return Speeds[Math.Min(count, Speeds.Length - 1)];
    }

    /// <summary>Shows all updates of a kind that are accepted, including those that arrive meanwhile.</summary>
    private static IEnumerator Handle<T>(Predicate<T> accept, Func<T, IEnumerator> show) where T : class, IPendingUpdate
    {
        var updates = Hub.GetPendingUpdates();
        for (var i = 0; i < updates.Count;)
        {
            var update = updates[i];
            if (update.m_Data is not T data || !accept(data))
            {
                i++;
                continue;
            }
            yield return show(data);
            updates.Remove(update);
        }
    }

    private static IEnumerator ShowPopup(EventUpdateData data)
    {
        var definition = GameUtils.PlayerData.GetEventDefBase(data.m_EventId, data.m_EventType);
        if (GameUtils.DataManager.GetEventDataDef(definition?.m_TemplateId) is not { m_PopupType: not PopupManager.PopupType.UNDEFINED } shown)
            yield break;
        yield return Popups.Show(shown.m_PopupType,
            popup => popup.GetComponent<EventPopupBase>()!.InitializeSessionStart(data.m_EventId, data.m_EventType));
        yield return Popups.WaitUntilAllPopupsAreClosed();
        yield return Wait.Seconds(SecondsAroundPopup);
    }

    private void RefreshOffers()
    {
        foreach (var offer in GameUtils.DataManager.GetAvailablePurchases() ?? [])
        {
            if (!offer.limitedTime || offer.purchaseDef.m_Source?.m_SourceType == Global.SOURCE_TYPE.EVENT) continue;
            if (offer.endDate <= GameClock.UtcNow) m_EventContainerManager.RemoveEvent(offer.id);
            else m_EventContainerManager.CreateOrUpdatePurchaseEvent(offer);
        }
    }
}
