using Starveil.Net;
using Starveil.Ui;
using static Starveil.Events.EventDataDef;

namespace Starveil.Events;

/// <summary>The buttons of events, offers and tasks around the jewel, by the id of the event or offer.</summary>
public sealed class EventContainerManager : Component
{
    private const string DailyQuests = "Daily_Quests";
    private const int FullSide = 5;

    private readonly OrderedDictionary<string, IHomeEventHandler> m_HomeEvents = [];

    /// <summary>Columns of buttons beside the jewel, and a bar above it.</summary>
    public Column m_LeftContainer { get; } = new() { Name = "EventsLeft" };
    public Column m_RightContainer { get; } = new() { Name = "EventsRight" };
    public Column m_TopContainer { get; } = new()
    {
        Name = "EventsTop",
        AlignY = Align.START,
        Margin = new Edges(Space.MARGIN, 196, Space.MARGIN, 0),
    };

    private static EventManager Hub => PersistentManagers.Instance.m_EventManager;

    /// <summary>
    /// Shows the buttons of the events that the player takes part in, after a login. New events get their buttons later, together with the news.
    /// </summary>
    public void InitializeEvents(float animSpeed, IReadOnlyList<(EventStateBase State, EventDefBase? Definition, string Id, EVENT_TYPE Type)> events)
    {
        foreach (var (state, definition, id, type) in events)
        {
            var isCompleted = type == EVENT_TYPE.SOLO_PROGRESSION && GameUtils.PlayerData.GetGenericEvent(id)?.GetNextClaimCost().target == -1;
            // Other pending updates do not create a button. They may be left over from before the connection was lost, when the event had one.
            if (isCompleted || Hub.GetPendingUpdates().Exists(IsNews)) continue;
            if (GameUtils.DataManager.GetEventDataDef(definition?.m_TemplateId) is not { } template)
            {
                Log.Error($"EventDataDef is null for event {id} with templateId {definition?.m_TemplateId}");
                continue;
            }
            var canOpen = !HasEvent(id) && !IsTaken(id) && (!template.RequiresConnection || PersistentManagers.Instance.IsOnline());
            if (template.m_OpenPopupOnBubbleAppear && canOpen) Hub.AddPendingUpdateEvent(id, EventUpdateType.POPUP_ONLY, type, openPopup: true);
            StartRoutine(HandlePlayerDataEvent(id, type, definition, state, waitInitialize: false, showAnimation: false, animSpeed));

            bool IsNews(PendingEventUpdate update) => update.m_Id == id && update.m_Data is EventUpdateData { m_UpdateType: EventUpdateType.NEW };
        }

        // Whether the player has already taken every step of an offer.
        static bool IsTaken(string id) =>
            GameUtils.PlayerData.GetProgressivePurchaseEvent(id) is { } offer && offer.GetNextStep() >= offer.m_Def?.m_MainProgression?.Count;
    }

    /// <summary>Shows the button of an event that the player takes part in, or refreshes it.</summary>
    /// <param name="waitInitialize">Whether to wait until the button has appeared.</param>
    public IEnumerator HandlePlayerDataEvent(string id, EVENT_TYPE type, EventDefBase? definition, EventStateBase? state,
        bool waitInitialize, bool showAnimation, float animSpeed)
    {
        var isOver = state?.IsRunning(GameClock.UtcNow) != true;
        if (m_HomeEvents.TryGetValue(id, out var present))
        {
            if (isOver) Hub.AddPendingUpdateEvent(id, EventUpdateType.ENDED, type, openPopup: false);
            // Such as a contest of a team that the player has left on another device.
            else if (state is { m_Claimed: true, m_Reward: null }) RemoveEvent(id);
            else present.UpdateView();
            yield break;
        }
        if (isOver || state is { m_Claimed: true, m_Reward: null }) yield break;
        if (GameUtils.DataManager.GetEventDataDef(definition?.m_TemplateId)
            is not { m_EventHandler: { } template, m_HomePosition: not EventHomePosition.NONE } shown) yield break;

        var handler = Add(id, template.Instantiate(), shown.m_HomePosition);
        var appearance = handler.InitializeEvent(id, type, state!.m_EndDate, !showAnimation, animSpeed);
        if (waitInitialize) yield return appearance;
        else StartRoutine(appearance);
        handler.UpdateView();
    }

    /// <summary>Shows the button of an offer, or removes it once the offer has been bought for good.</summary>
    public void CreateOrUpdatePurchaseEvent(ShopApi.PurchaseResponse offer)
    {
        var isOffered = !(offer.bought && offer.oneTime);
        if (m_HomeEvents.TryGetValue(offer.id, out var present))
        {
            if (isOffered) present.UpdateView();
            else PersistentManagers.Instance.StartRoutine(EndAndRemoveEvent(offer.id));
        }
        else if (isOffered)
        {
            var appearance = Add(offer.id, new HomePurchaseEventHandler(), EventHomePosition.RIGHT)
                .InitializeEvent(offer.id, EVENT_TYPE.LIMITED_TIME_OFFER, endDate: null, skipAppearAnimation: false, animSpeed: 1);
            // New players are in their first level when the offers arrive.
            if (IsActive) StartRoutine(appearance);
        }
    }

    /// <param name="newQuestsAvailable">Whether to animate the appearance of the button.</param>
    public IEnumerator CreateOrUpdateQuestEvents(bool newQuestsAvailable)
    {
        if (m_HomeEvents.TryGetValue(DailyQuests, out var present))
        {
            present.UpdateView();
            yield break;
        }
        yield return Add(DailyQuests, new HomeDailyEventHandler(), EventHomePosition.RIGHT)
            .InitializeEvent(DailyQuests, EVENT_TYPE.LIMITED_TIME_OFFER, endDate: null, !newQuestsAvailable, animSpeed: 1);
    }

    public bool HasEvent(string id) => m_HomeEvents.ContainsKey(id);

    /// <summary>Takes a button away at once.</summary>
    public void RemoveEvent(string id)
    {
        if (m_HomeEvents.Remove(id, out var handler)) Destroy(handler);
    }

    public void ClearAllEvents()
    {
        foreach (var handler in m_HomeEvents.Values) Destroy(handler);
        m_HomeEvents.Clear();
    }

    /// <summary>Plays the last animation of a button and removes it.</summary>
    public IEnumerator EndAndRemoveEvent(string id)
    {
        if (!m_HomeEvents.Remove(id, out var handler)) yield break;
        try
        {
            yield return handler.EndEvent();
        }
        finally
        {
            Destroy(handler);
        }
    }

    /// <summary>Updates the badge on an event's button after a reward has been claimed in the popup.</summary>
    public void UpdateEventUnclaimed(string id) => m_HomeEvents.GetValueOrDefault(id)?.UpdateUnclaimedBubble();

    public void UpdateEventBubbles()
    {
        foreach (var handler in m_HomeEvents.Values.ToArray()) handler.UpdateView();
    }

    /// <summary>Lets each button show what the last level has won there, one after the other.</summary>
    public IEnumerator ShowEventRewards(float animSpeed)
    {
        foreach (var handler in m_HomeEvents.Values.ToArray())
            // A new login removes all buttons, even while they are showing something.
            if (!handler.GetObject().IsDestroyed) yield return handler.ShowEventIncrease(animSpeed);
    }

    public int GetAmountOfBubblesRequiringProgress() => m_HomeEvents.Values.Count(handler => handler.GetEventIncrease() > 0);

    private IHomeEventHandler Add(string id, IHomeEventHandler handler, EventHomePosition position)
    {
        m_HomeEvents[id] = handler;
        ContainerOf(position).Add(handler.GetObject());
        return handler;
    }

    /// <summary>Returns the container for a new button. If its side is full, it goes to the other side, if there is room.</summary>
    private Element ContainerOf(EventHomePosition position)
    {
        var (own, other) = position switch
        {
            EventHomePosition.LEFT => (m_LeftContainer, m_RightContainer),
            EventHomePosition.RIGHT => (m_RightContainer, m_LeftContainer),
            _ => (m_TopContainer, m_TopContainer),
        };
        return own.Children.Count >= FullSide && other.Children.Count < FullSide ? other : own;
    }

    private static void Destroy(IHomeEventHandler handler) => handler.GetObject().Destroy();
}
