using System.Globalization;
using Starveil.Analytics;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using Change = Starveil.Rules.PlayerData.SERVER_EVENTS;

namespace Starveil.Events;

/// <summary>
/// Updates the events from the server: at a login, about once an hour, and when there is an event that the player has not entered yet.
/// </summary>
public sealed partial class EventManager
{
    /// <summary>Frames never take this long. If one seems to, the clock was changed, or the device has slept.</summary>
    private static readonly TimeSpan ChangeOfClock = TimeSpan.FromHours(1);

    private const int SecondsBeforeNextTry = 10, MostSecondsBeforeNextTry = 300;

    private bool m_Updating;
    private DateTimeOffset m_LastFrame = GameClock.UtcNow;
    private bool m_ClockWasChanged;

    // Whether the server has left a question about events or rewards unanswered, and when to ask again, in real time.
    private bool m_IsServerAway;
    private double m_NextTry;
    private int m_SecondsBeforeNextTry = SecondsBeforeNextTry;

    /// <summary>Whether the events have been loaded since the login.</summary>
    public bool m_Initialized { get; private set; }

    private static PersistentManagers Managers => PersistentManagers.Instance;

    private bool IsBehind => m_IsServerAway || Managers.m_PurchaseManager.AreOffersMissing;

    /// <summary>Fetches the player's rewards after a login, and shows the events that the player takes part in.</summary>
    /// <param name="isNextTry">Whether the server left something unanswered last time. The events that it has announced stay known then.</param>
    public IEnumerator Initialize(bool isNextTry = false)
    {
        (m_IsServerAway, m_NextTry) = (false, double.MaxValue);
        if (!isNextTry) m_ActiveEvents.Clear();
        if (Managers.IsOnline()) yield return PlayerApi.GetRewards(KeepRewards);
        ApplyServerEvents();
        m_Initialized = true;

        if (Managers.m_PurchaseManager.AreOffersMissing) yield return Managers.m_PurchaseManager.UpdateOffers();
        // An update from before the login may still be waiting for the server.
        yield return Wait.Until(() => !m_Updating);
        yield return UpdateEvents(forceUpdate: true, isSetup: true);
        m_NextTry = World.Clock.RealTime + m_SecondsBeforeNextTry;
        m_SecondsBeforeNextTry = IsBehind ? Math.Min(2 * m_SecondsBeforeNextTry, MostSecondsBeforeNextTry) : SecondsBeforeNextTry;
        StartRoutine(ShowAtHome());
    }

    /// <summary>
    /// Begins again as after a login if the server did not answer then, or if the clock was changed, because other events run now. That also corrects
    /// the times in the player's document.
    /// </summary>
    protected override void OnUpdate()
    {
        var now = GameClock.UtcNow;
        m_ClockWasChanged |= (now - m_LastFrame).Duration() > ChangeOfClock;
        m_LastFrame = now;
        var isNextTryDue = IsBehind && World.Clock.RealTime > m_NextTry && Managers.IsOnline();
        if (!(m_ClockWasChanged || isNextTryDue) || m_Updating || PersistentManagers.IsInLevel) return;
        var isNextTry = !m_ClockWasChanged;
        m_ClockWasChanged = false;
        if (!m_Initialized || GameUtils.PlayerData is not { } player) return;

        player.FillGaps();
        // The buttons tell it again if their events are over by the new time.
        m_PendingUpdates.RemoveAll(update => update.m_Data is EventUpdateData { m_UpdateType: EventUpdateType.ENDED });
        StartRoutine(Initialize(isNextTry));
    }

    /// <summary>Asks the server for the events when that is due, or forced, and lets it close those that are over.</summary>
    /// <param name="isSetup">Whether this is part of a login.</param>
    public IEnumerator UpdateEvents(bool forceUpdate, bool isSetup)
    {
        if (m_Updating || !(m_Initialized || isSetup) || !Managers.IsOnline() || GameUtils.PlayerData is not { } player) yield break;
        m_Updating = true;
        try
        {
            if (forceUpdate && !isSetup) yield return Managers.m_PurchaseManager.UpdateOffers();
            if (forceUpdate || m_ActiveEvents.Exists(IsDue)) yield return EventsApi.GetActiveEvents(OnActiveEventsReceived);
            if (player.GetAllEventsStateBase(includeOld: true).Exists(entry => entry.state.m_Claimed || entry.state.m_EndDate < GameClock.UtcNow))
                yield return EventsApi.ClaimEventRewards((_, _, _) => { });
        }
        finally
        {
            m_Updating = false;
        }
        if (MenusScreenManager.Instance is not { m_HomeScreenController: var home } menus) yield break;
        home.RefreshEventsDisplay();
        home.SetupButtons();
        menus.UpdatePlayButtonInfo();
        if (!isSetup && m_PendingUpdates.Count > 0) yield return ShowToPlayerAtHome();
    }

    /// <summary>Whether there is an event that the server would enter the player for, but has not yet.</summary>
    public bool HasEventsToProcess() => m_ActiveEvents.Exists(IsOpenToPlayer);

    private static bool IsDue(EventsApi.Event announced) =>
        IsOpenToPlayer(announced) && !(announced.inscriptionEndDate < GameClock.UtcNow);

    private static bool IsOpenToPlayer(EventsApi.Event announced)
    {
        var player = GameUtils.PlayerData;
        return announced.autoActivate && announced.endDate > GameClock.UtcNow
            && PlayerData.HasRecordOf(announced.type) && player.m_Level >= announced.requiredLevel
            && player.GetActivePermanentEvent(announced.type) == "" && player.GetEvent(announced.id, announced.type) == null;
    }

    /// <summary>
    /// Shows the buttons of events, if possible before the player arrives at home. There, the buttons show what has been won. If the player has
    /// already started a level, this waits until they return.
    /// </summary>
    private static IEnumerator ShowAtHome()
    {
        yield return Wait.Until(() => MenusScreenManager.Instance != null && !Managers.m_Reloading
            && GameMenusManager.Instance is not ({ IsLoadingScene: true } or { IsInMenus: false }));
        var home = MenusScreenManager.Instance!.m_HomeScreenController;
        home.RefreshEventsDisplay();
        home.m_EventContainerManager.InitializeEvents(
            home.GetAnimsSpeed(fromGameplay: false), GameUtils.PlayerData.GetAllEventsStateBase(includeOld: false));
        Managers.m_ScheduleNotificationsManager.ScheduleEventsNotifications();
        var isArriving = GameMenusManager.Instance is { IsHandlingMenusOnShowScene: true };
        if (isArriving || !Managers.m_SceneController.IsChangingScene) yield return ShowToPlayerAtHome();
    }

    /// <summary>Shows what is new to a player who is at home already. Others see it when they arrive.</summary>
    private static IEnumerator ShowToPlayerAtHome()
    {
        yield return Wait.Until(() => GameMenusManager.Instance is not { IsHandlingMenusOnShowScene: true });
        MenusScreenManager.Instance?.RepeatHomeSequence();
    }

    private void OnActiveEventsReceived(ResponseCode code, GetActiveEventsResponse? reply, string message)
    {
        m_IsServerAway |= code.IsAway;
        var isNew = false;
        foreach (var announced in reply?.events ?? [])
        {
            var known = m_ActiveEvents.FindIndex(other => other.id == announced.id);
            if (known >= 0) m_ActiveEvents[known] = announced;
            else m_ActiveEvents.Add(announced);
            isNew |= known < 0;
        }
        if (isNew) Managers.m_ScheduleNotificationsManager.ScheduleEventsNotifications();
    }

    private void KeepRewards(ResponseCode code, List<PlayerData.PendingServerEvents>? rewards, string message)
    {
        m_IsServerAway |= code.IsAway;
        if (code is not (ResponseCode.SUCCESS or ResponseCode.CONNECTION_ERROR)) Log.Error($"Error getting player rewards: {message}");
        foreach (var reward in rewards ?? [])
            GameUtils.PlayerData.m_PendingServerEventsToValidate.TryAdd(reward.m_Id.ToString(CultureInfo.InvariantCulture), reward);
    }

    /// <summary>
    /// Applies a change from the server that no screen is waiting for. What the player has paid for is shown when they are at home.
    /// </summary>
    /// <returns>False if the change does not fit the player's document, or has already been applied.</returns>
    public bool ApplyUnseen(PlayerData.PendingServerEvents change)
    {
        if (!GameUtils.GameLogic.ProcessServerEventTracked(change)) return false;
        if (change.m_PurchaseDef is { m_Id: var id, m_Source.m_CurrencyType: Global.CURRENCY_TYPE.MONEY, m_Items: { Count: > 0 } items })
        {
            PurchaseManager.MarkAsBought(id);
            AddPendingUpdateReward($"Purchase_{change.m_Id}", LocalizedTexts.PurchaseSuccessful, "", items, RewardUpdateSource.CLAIMED_REWARD, null);
        }
        return true;
    }

    /// <summary>Applies all pending changes from the server except rewards, which wait until the player is at home to see them.</summary>
    private void ApplyServerEvents()
    {
        var waiting = GameUtils.PlayerData.m_PendingServerEventsToValidate;
        foreach (var (key, change) in waiting.ToArray())
        {
            if (change.m_Event is Change.EVENT_REWARD or Change.SERVER_REWARD) continue;
            // A change that was applied earlier, for example by the answer to a purchase, no longer waits.
            if (ApplyUnseen(change) || !waiting.ContainsKey(key)) continue;
            Log.Error($"[EventManager] The server's change {key} ({change.m_Event}) could not be applied");
            TrackingService.SendGameTracking(GameTrackingRequest.Error([key], GameUtils.PlayerData.id));
        }
    }
}
