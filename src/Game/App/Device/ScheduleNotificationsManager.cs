/*
 * Keeps the device's list of pending notifications in step with the player document, the live
 * events and the player's own switch. ScheduleAll is the centre: Initialize, a login, the switch
 * and the return from the device's settings lead to it, and it subscribes to the document before
 * it fills the list. Afterwards, changes to lives, likes or the streak redo only the notifications
 * they affect. Scheduling is guarded by CanSchedule, and notifications keep fixed ids by which
 * they are found or cancelled again.
 */
using System.Globalization;
using Starveil.Events;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>
/// Schedules notifications that call the player back to the game: when their lives are full, after days away, and during live events.
/// </summary>
public sealed class ScheduleNotificationsManager : Manager
{
    /// <summary>
    /// The days and event constants are prefixes. Three days away gives notification_days_3, and
    /// the second notification of an event with id 7 gives notification_event_7-1.
    /// </summary>
    public const string NOTIFICATION_FULL_LIVES = "notification_full_lives", NOTIFICATION_FULL_LIKES = "notification_full_likes",
        NOTIFICATION_DAYS = "notification_days_", NOTIFICATION_WELCOMEBACK = "notification_welcomeback", NOTIFICATION_EVENT = "notification_event_";

    private const string ALREADY_REQUESTED_PERMISSION = "already_requested_permission", NOTIFICATIONS_ENABLED = "notifications";
    private const string OriginalDateTime = "originalDateTime";

    /// <summary>
    /// Delays in days, and also the suffixes of the ids. RescheduleDaysNotifications takes 0 to
    /// mean that no entry matched, so 0 must not be added here.
    /// </summary>
    private static readonly int[] DaysAway = [1, 3, 5];

    /// <summary>
    /// The document whose events already lead here. ScheduleAll runs many times for the same one,
    /// and without this check each run would add the handlers again.
    /// </summary>
    private PlayerData? m_Followed;

    protected override string TimeLabel => "10_ScheduleNotification";

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PlayerData Player => GameUtils.PlayerData;
    private Notifications Device => World.Device.Notifications;

    /// <summary>Whether notifications are on in the game and on the device, and a player is loaded.</summary>
    private bool CanSchedule => NotificationsAreEnabled() && NotificationsAreEnabledOnDevice() && Player != null;

    public override void AddDependencies() => AddDependency(Managers.m_OrrinDataManager);

    public override void Initialize()
    {
        BeginInitialization();
        // A device asks its user once and remembers the answer.
        var permission = Device.RequestPermission();
        if (!Managers.Preferences.Has(ALREADY_REQUESTED_PERMISSION))
        {
            Managers.Preferences.Set(ALREADY_REQUESTED_PERMISSION, 1);
            // On the first run the device's answer becomes the setting in the game. This call also
            // saves the marker set above, and schedules everything or cancels everything.
            SetNotificationsEnabled(permission == NotificationPermission.AUTHORIZED);
        }
        else
        {
            ScheduleAll();
        }
        FinishInitialization();
    }

    /// <summary>Whether the player has switched notifications on in the settings.</summary>
    public bool NotificationsAreEnabled() => Managers.Preferences.GetInt(NOTIFICATIONS_ENABLED) > 0;

    public bool NotificationsAreEnabledOnDevice() => Device.Permission == NotificationPermission.AUTHORIZED;

    /// <summary>
    /// Stores 1 for on and -1 for off, which NotificationsAreEnabled tells apart by the sign. The
    /// value must be stored before ScheduleAll runs, because CanSchedule reads it back.
    /// </summary>
    public void SetNotificationsEnabled(bool enabled)
    {
        Managers.Preferences.Set(NOTIFICATIONS_ENABLED, enabled ? 1 : -1);
        Managers.Preferences.Save();
        if (enabled) ScheduleAll();
        else Device.CancelAll();
    }

    /// <summary>Called by the settings when the player returns from the device's own settings.</summary>
    public void GetSettingsWithCallback(Action<NotificationPermission> callback)
    {
        // The callback runs first, so a setting that it changes already counts when ScheduleAll
        // checks CanSchedule.
        callback(Device.Permission);
        ScheduleAll();
    }

    /// <summary>Schedules everything again for the document that has just been loaded.</summary>
    public void SchedulePlayerNotificationsOnLogin() => ScheduleAll();

    /// <summary>Call this when the live events have been loaded or have changed.</summary>
    public void ScheduleEventsNotifications()
    {
        // ScheduleAll can get here before the event manager is ready. Nothing is scheduled then,
        // and the call made after the events have loaded catches up.
        if (!CanSchedule || !Managers.m_EventManager.m_Initialized) return;
        foreach (var (state, definition, id, _) in Player.GetAllEventsStateBase(includeOld: false))
        {
            var template = definition?.m_TemplateId ?? "";
            // An event without a known definition yields an empty list and is passed over.
            var notifications = GameUtils.DataManager.GetEventDataDef(template)?.m_ScheduledNotifications ?? [];
            foreach (var (i, notification) in notifications.Index())
            {
                // Skips timings that have no moment for this event, and moments that have already
                // passed.
                if (MomentOf(notification.m_Type, state, template) is not { } moment || moment < GameClock.UtcNow) continue;
                Schedule($"{NOTIFICATION_EVENT}{id}-{i}", TextFormatter.Translate(notification.m_Title), TextFormatter.Translate(notification.m_Body),
                    moment - GameClock.UtcNow);
            }
        }
    }

    public void CancelNotification(string id) => Device.Cancel(id);

    private void ScheduleAll()
    {
        // Comes before the check, so that the document is followed even while notifications are
        // off. The handlers check CanSchedule themselves and start to work once it holds.
        if (GameUtils.PlayerData is { } player) Follow(player);
        if (!CanSchedule) return;
        Device.RemoveDelivered();
        // The delays count from now, so each run moves these notifications further away from a
        // player who keeps coming back.
        foreach (var days in DaysAway) ScheduleDaysNotification(days, TimeSpan.FromDays(days));
        Schedule(NOTIFICATION_WELCOMEBACK, LocalizedTexts.WelcomebackTitle, LocalizedTexts.WelcomebackBody,
            TimeSpan.FromHours(Global.GetWelcomeBackConfig(Player.welcomeBackCount).Hours));
        ScheduleFullLivesNotification();
        ScheduleFullLikesNotification();
        ScheduleEventsNotifications();
    }

    /// <summary>Subscribes once to each document. It is discarded when another one is loaded, so there is no need to unsubscribe.</summary>
    private void Follow(PlayerData player)
    {
        if (player == m_Followed) return;
        m_Followed = player;
        player.OnLivesChanged += _ => ScheduleFullLivesNotification();
        player.OnLikeGiven += ScheduleFullLikesNotification;
        player.OnStreakChanged += RescheduleDaysNotifications;
    }

    private void ScheduleFullLivesNotification()
    {
        if (!CanSchedule) return;
        // The last entry is the moment, in ticks, when the final missing life returns. An empty
        // list gives 0, which makes the delay negative and so cancels the notification.
        var refill = Player.m_TimesTillNextTry.LastOrDefault();
        var delay = new TimeSpan(refill - GameClock.UtcNow.Ticks);
        // The && binds first: infinite lives make the notification pointless only if they last
        // beyond the refill.
        var isPointless = Player.HasMaxLives() || delay < TimeSpan.Zero || Player.HasInfiniteLives() && refill < Player.GetInfiniteLivesTime();
        if (isPointless) Device.Cancel(NOTIFICATION_FULL_LIVES);
        else Schedule(NOTIFICATION_FULL_LIVES, LocalizedTexts.FullLivesRefilledTitle, LocalizedTexts.FullLivesRefilledBody, delay);
    }

    /// <summary>Players who have given all of today's likes get new ones at midnight.</summary>
    private void ScheduleFullLikesNotification()
    {
        if (!CanSchedule) return;
        var now = GameClock.UtcNow;
        // The time left of the current day. If the day began at 00:00 and it is 22:30, the delay
        // is 90 minutes.
        var delay = GameUtils.StartOfDay(now).AddDays(1) - now;
        if (PlayerApi.CanGiveSocialPoint("") != PlayerApi.SocialPointResult.MAX_SOCIAL_POINTS_GIVEN) Device.Cancel(NOTIFICATION_FULL_LIKES);
        else Schedule(NOTIFICATION_FULL_LIKES, LocalizedTexts.FullLikesRefilledTitle, LocalizedTexts.FullLikesRefilledBody, delay);
    }

    private void ScheduleDaysNotification(int days, TimeSpan delay)
    {
        // The arms are tried in order, so an active gift wins over the help progress, and both win
        // over the texts chosen by the number of days. Of those, only 5 has its own.
        var (title, body) = days switch
        {
            _ when Player.HasMaribelsGiftActive() => (LocalizedTexts.MaribelHelpActiveTitle, LocalizedTexts.MaribelHelpActiveBody),
            _ when Player.CanAccessMaribelsHelp() => (
                LocalizedTexts.MaribelHelpProgressTitle,
                Texts.Fill(LocalizedTexts.MaribelHelpProgressBody, Player.NeededLevelsToAccessMaribelsGift())),
            5 => (LocalizedTexts.Notifications5DaysTitle, LocalizedTexts.Notifications5DaysBody),
            _ => (LocalizedTexts.Notifications3DaysTitle, LocalizedTexts.Notifications3DaysBody),
        };
        Schedule(NOTIFICATION_DAYS + days, title, body, delay);
    }

    /// <summary>A streak changes what the later notifications say, but not when they arrive.</summary>
    private void RescheduleDaysNotifications()
    {
        if (!CanSchedule) return;
        foreach (var notification in Device.Scheduled)
        {
            // Finds the number of days whose id matches, or 0 if it is another kind of
            // notification. The one for the first day is left as it is.
            var days = Array.Find(DaysAway, days => days > 1 && notification.Id == NOTIFICATION_DAYS + days);
            // Passing the time that remains keeps the moment of arrival. If the notification for
            // day 3 is due in 20 hours, it is scheduled again with 20 hours and not with three
            // days.
            if (days > 0) ScheduleDaysNotification(days, notification.At - GameClock.UtcNow);
        }
    }

    /// <summary>
    /// Most timings count from the dates in the player's own event state. Half way uses the dates
    /// of the live event instead, and gives null if that event is not active: a run from day 1 to
    /// day 5 gives day 3.
    /// </summary>
    private static DateTimeOffset? MomentOf(EventNotificationTiming timing, EventStateBase state, string template) => timing switch
    {
        EventNotificationTiming.ONE_DAY_BEFORE_END => state.m_EndDate.AddDays(-1),
        EventNotificationTiming.ONE_HOUR_BEFORE_END => state.m_EndDate.AddHours(-1),
        EventNotificationTiming.ONE_DAY_AFTER_START => state.m_InscriptionDate.AddDays(1),
        EventNotificationTiming.HALF_WAY_EVENT when FindLive(template) is { } live => live.startDate + (live.endDate - live.startDate) / 2,
        _ => null,
    };

    private static EventsApi.Event? FindLive(string template) =>
        Managers.m_EventManager.GetActiveEvents().Find(live => live.GetTemplateId() == template);

    /// <summary>
    /// Does nothing if the title or the body is empty; an earlier notification with the same id is
    /// not cancelled here.
    /// </summary>
    private void Schedule(string id, string title, string body, TimeSpan delay)
    {
        if (title.Length == 0 || body.Length == 0) return;
        Log.Info($"Notification {id} scheduled in {delay.TotalSeconds}s: {title} - {body}");
        // The moment of scheduling, not of arrival, in the culture-independent round-trip format.
        // It travels with the notification as data.
        var scheduledAt = GameClock.UtcNow.UtcDateTime.ToString("O", CultureInfo.InvariantCulture);
        Device.Schedule(id, title, body, delay, new Dictionary<string, string> { [OriginalDateTime] = scheduledAt });
    }
}
