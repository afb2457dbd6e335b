using Starveil.Menus;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Net;

/// <summary>
/// While the player is signed in, listens to the server's notifications for them and their team, and updates the game. The first version of each
/// document is only the starting point. Whatever changes in later versions is news.
/// </summary>
public sealed partial class NotificationManager
{
    private readonly CachedNotifications m_CachedNotifications;
    private Notification? m_LastNotification;
    private TeamNotification? m_LastTeamNotification;
    private int m_SecondsSincePoll;
    private int m_PollingInterval = 30;
    private int m_FastPollingInterval = 10;

    public NotificationManager() => m_CachedNotifications = new CachedNotifications(this);

    /// <summary>Whether the server sends notifications by itself. If none gets through, the game polls the server until the next login.</summary>
    public bool m_NotificationListeners { get; private set; }

    /// <summary>Whether the player is looking at something that other players can change.</summary>
    private static bool m_FastPolling => MenusScreenManager.Instance?.m_CurrentSection is MenuSection.CLUBS or MenuSection.SOCIAL;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static CloudHandler Cloud => Managers.m_CloudManager.m_CloudHandler;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    public void OnLogin()
    {
        OnLogOut();
        m_NotificationListeners = true;
        Cloud.SetupUserListener(OnNotificationChange, onMute: Poll);
        if (GameUtils.PlayerData?.m_CurrentTeamId is { Length: > 0 } teamId) OnTeamJoin(teamId);
    }

    public void OnLogOut()
    {
        Cloud.DisposeListeners();
        Managers.m_OnTimerEvent -= OnPollingTick;
        (m_LastNotification, m_LastTeamNotification) = (null, null);
    }

    /// <summary>Starts to listen to a team's notifications.</summary>
    public void OnTeamJoin(string teamId)
    {
        OnTeamLeave();
        if (m_NotificationListeners) Cloud.SetupTeamListener(teamId, OnTeamNotificationChange);
    }

    public void OnTeamLeave()
    {
        Cloud.DisposeTeamListener();
        m_LastTeamNotification = null;
    }

    /// <summary>
    /// Sets how often the server wants to be polled, normally and while the player is looking at what others change. Null changes nothing.
    /// </summary>
    public void SetNotificationPullingIntervals(int? seconds, int? fastSeconds)
    {
        m_PollingInterval = seconds ?? m_PollingInterval;
        m_FastPollingInterval = fastSeconds ?? m_FastPollingInterval;
    }

    private void Poll()
    {
        m_NotificationListeners = false;
        Cloud.DisposeListeners();
        Managers.StartRoutine(m_CachedNotifications.Reload());
        Managers.m_OnTimerEvent += OnPollingTick;
    }

    private void OnPollingTick()
    {
        if (++m_SecondsSincePoll < (m_FastPolling ? m_FastPollingInterval : m_PollingInterval)) return;
        m_SecondsSincePoll = 0;
        Managers.StartRoutine(m_CachedNotifications.Refresh(forceRefresh: m_FastPolling));
    }

    private void OnNotificationChange(Notification news)
    {
        if (m_LastNotification is not { } last)
        {
            m_LastNotification = news;
            return;
        }
        if (IsFromAnotherDevice(news))
        {
            Log.Info("[NotificationManager] The player has opened the game on another device", toCrashReport: true);
            OnLogOut();
            Managers.StartRoutine(Managers.OpenAccessDetectedPopupRoutine());
            return;
        }
        m_LastNotification = news;
        foreach (var change in ChangesOf<Notification.UserNotificationChange>(news.timestamps, last.timestamps)) OnUserChange(change);
        foreach (var entry in news.notifications ?? [])
        {
            if (last.notifications?.Exists(known => known.timestamp == entry.timestamp && known.type == entry.type) == true) continue;
            try
            {
                OnInstance(entry);
            }
            catch (Exception cause)
            {
                // A faulty entry must not hold up the others, and must not be handled again.
                Log.Error($"[NotificationManager] The notification {entry.type} could not be parsed: {cause.Message}");
            }
        }
    }

    private void OnTeamNotificationChange(TeamNotification news)
    {
        var last = m_LastTeamNotification;
        m_LastTeamNotification = news;
        if (last == null) return;
        foreach (var change in ChangesOf<TeamNotification.TeamNotificationChange>(news.timestamps, last.timestamps)) OnTeamChange(change);
    }

    private static bool IsFromAnotherDevice(Notification news) =>
        news.lastDeviceId is { } device && device != Notification.HashDevice(DeviceIdentity.UniqueId)
        || news.lastBuild is { } build && !PersistentManagers.IsThisVersion(build);

    /// <summary>The kinds of changes whose time is later than before. Kinds that this version does not know are skipped.</summary>
    private static IEnumerable<T> ChangesOf<T>(OrderedDictionary<string, long>? times, OrderedDictionary<string, long>? before) where T : struct, Enum
    {
        foreach (var (kind, time) in times ?? [])
        {
            if (before != null && before.TryGetValue(kind, out var known) && known >= time) continue;
            if (!Enum.TryParse<T>(kind, out var change))
            {
                Log.Error($"[NotificationManager] Unexpected notification type: {kind}");
                continue;
            }
            Log.Info($"[NotificationManager] Notification received: {kind}");
            yield return change;
        }
    }

    private sealed class CachedNotifications(NotificationManager manager) : CachedServerResource<NotificationsResponse>
    {
        protected override IEnumerator Fetch(Action<ResponseCode, NotificationsResponse?, string> callback) =>
            NotificationsApi.GetNotifications(callback);

        protected override void OnValueUpdated(NotificationsResponse? value)
        {
            if (value?.notification is { } news) manager.OnNotificationChange(news);
            if (value?.teamNotification is { } teamNews) manager.OnTeamNotificationChange(teamNews);
        }
    }
}
