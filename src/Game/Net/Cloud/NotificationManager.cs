using System.Text.Json;

namespace Starveil.Net;

/// <summary>
/// Asks the server every now and then what has happened to the player, as long as he is signed in, and lets the game follow. The first answer
/// only tells how things stand; what differs in the next ones is news.
/// </summary>
public sealed partial class NotificationManager
{
    private readonly CachedNotifications m_CachedNotifications;
    private Notification? m_LastNotification;
    private TeamNotification? m_LastTeamNotification;
    private int m_SecondsSincePoll;
    private int m_PollingInterval = 30;

    public NotificationManager() => m_CachedNotifications = new CachedNotifications(this);

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static GameLogicManager Rules => GameUtils.GameLogic;

    public void OnLogin()
    {
        OnLogOut();
        Managers.m_OnTimerEvent += OnPollingTick;
        Managers.StartRoutine(m_CachedNotifications.Reload());
    }

    public void OnLogOut()
    {
        Managers.m_OnTimerEvent -= OnPollingTick;
        (m_LastNotification, m_LastTeamNotification) = (null, null);
    }

    /// <summary>The team's news begin with how things stand there.</summary>
    public void OnTeamJoin(string teamId) => m_LastTeamNotification = null;

    /// <summary>The next team begins with how things stand there.</summary>
    public void OnTeamLeave() => m_LastTeamNotification = null;

    /// <summary>The server wants to be asked that often, or does not mind.</summary>
    public void SetNotificationPullingIntervals(int? seconds) => m_PollingInterval = seconds ?? m_PollingInterval;

    private void OnPollingTick()
    {
        if (++m_SecondsSincePoll < m_PollingInterval) return;
        m_SecondsSincePoll = 0;
        Managers.StartRoutine(m_CachedNotifications.Refresh(forceRefresh: false));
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
            catch (JsonException cause)
            {
                Log.Error($"[NotificationManager] Nobody understands this {entry.type}: {cause.Message}");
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
        news.lastDeviceId is { } device && device != DeviceIdentity.UniqueId || news.lastBuild is { } build && !PersistentManagers.IsThisVersion(build);

    /// <summary>What has a later time than before. Kinds that this version does not know yet are left out.</summary>
    private static IEnumerable<T> ChangesOf<T>(OrderedDictionary<string, long>? times, OrderedDictionary<string, long>? before) where T : struct, Enum
    {
        foreach (var (kind, time) in times ?? [])
        {
            if (before != null && before.TryGetValue(kind, out var known) && known >= time) continue;
            if (Enum.TryParse<T>(kind, out var change)) yield return change;
            else Log.Error($"[NotificationManager] Unexpected notification type: {kind}");
        }
    }

    private sealed class CachedNotifications(NotificationManager manager) : CachedServerResource<NotificationsResponse>
    {
        protected override IEnumerator Fetch(Action<ResponseCode, NotificationsResponse?, string> callback) => NotificationsApi.GetNotifications(callback);

        protected override void OnValueUpdated(NotificationsResponse? value)
        {
            if (value?.notification is { } news) manager.OnNotificationChange(news);
            if (value?.teamNotification is { } teamNews) manager.OnTeamNotificationChange(teamNews);
        }
    }
}
