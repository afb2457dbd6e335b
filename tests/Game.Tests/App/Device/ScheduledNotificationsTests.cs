/*
 * Checks which notifications are scheduled on the simulated device, and for when, as settings,
 * permission, lives, likes and a streak change. The tests start the app offline, change the player
 * or the manager, and read the result from the device through Ids, Find and DaysTo.
 */
using Starveil.App;
using static Starveil.App.ScheduleNotificationsManager;

namespace Starveil.Game.Tests.App.Device;

/// <summary>The notifications that invite the player back into the game.</summary>
public sealed class ScheduledNotificationsTests : IDisposable
{
    /// <summary>
    /// The ids that a plain start schedules. Ids is sorted, so this list has to stay in sorted
    /// order for the direct comparison.
    /// </summary>
    private static readonly string[] Away = [NOTIFICATION_DAYS + 1, NOTIFICATION_DAYS + 3, NOTIFICATION_DAYS + 5, NOTIFICATION_WELCOMEBACK];

    private readonly TestApp m_App = new();

    private static PlayerData Player => GameUtils.PlayerData;
    private ScheduleNotificationsManager Manager => m_App.Managers.m_ScheduleNotificationsManager;
    private Notifications Device => m_App.Host.World.Device.Notifications;
    private IEnumerable<string> Ids => Device.Scheduled.Select(notification => notification.Id).Order();

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void NotificationsAreScheduledUnlessThePlayerDisablesThem()
    {
        m_App.StartOffline();
        Assert.Equal(Away, Ids);
        // Slightly less than 3 is allowed, since the clock may have moved on since the scheduling.
        Assert.InRange(DaysTo(NOTIFICATION_DAYS + 3), 2.99, 3);

        Manager.SetNotificationsEnabled(false);
        m_App.Restart(TimeSpan.FromMinutes(10));
        m_App.StartOffline();
        // The lost life would normally schedule a notification. It appears only after
        // notifications are enabled again, so enabling them has to look at the player's present
        // state. The restart before it shows that the choice is stored.
        Player.AddTries(-1);
        Assert.Empty(Ids);
        Manager.SetNotificationsEnabled(true);
        Assert.Equal([.. Away.Append(NOTIFICATION_FULL_LIVES).Order()], Ids);
    }

    [Fact]
    public void NothingIsScheduledIfTheDeviceDeniesNotifications()
    {
        Device.Permission = NotificationPermission.DENIED;
        m_App.StartOffline();
        Assert.Empty(Ids);
        Assert.False(Manager.NotificationsAreEnabled());
    }

    [Fact]
    public void NotificationsAnnounceWhenLivesAndLikesAreFullAgain()
    {
        m_App.StartOffline();
        Player.AddTries(-2);
        // Two missing lives take twice the refresh time, and dividing by the 1440 minutes of a day
        // gives days.
        Assert.Equal(2 * Global.LIVE_REFRESH_TIME_MINS / (24 * 60.0), DaysTo(NOTIFICATION_FULL_LIVES), precision: 3);
        // With a day of endless lives there is nothing to wait for, so the notification goes.
        Player.AddLifesInfTime(24 * 60);
        Assert.DoesNotContain(NOTIFICATION_FULL_LIVES, Ids);

        Player.m_LastSocialPointTime = m_App.Host.Clock.UtcNow;
        // The check comes before each like is added, so four likes schedule nothing and the fifth
        // does. Half a day from noon puts the notification at midnight.
        for (var like = 1; like <= 5; like++)
        {
            Assert.DoesNotContain(NOTIFICATION_FULL_LIKES, Ids);
            Player.m_DailySocialPoints.Add(new() { m_OwnerId = $"{like}" });
            Player.NotifyLikeGiven();
        }
        // The clock of a test begins at noon.
        Assert.Equal(0.5, DaysTo(NOTIFICATION_FULL_LIKES), precision: 2);
    }

    [Fact]
    public void AStreakChangesTheTextOfNotificationsButNotTheirTime()
    {
        m_App.StartOffline();
        var (text, at) = (Find(NOTIFICATION_DAYS + 3).Body, Find(NOTIFICATION_DAYS + 3).At);
        // Five hours pass, so a time counted afresh from now would differ from the one kept in
        // "at".
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddHours(5));
        Player.m_Level = Global.MARIBELS_GIFT_EVENT_UNLOCK;
        Player.OnLevelLose();
        Assert.NotEqual(text, Find(NOTIFICATION_DAYS + 3).Body);
        Assert.Equal(at, Find(NOTIFICATION_DAYS + 3).At);
    }

    /// <summary>
    /// Single throws if the id is absent or scheduled twice, so each lookup checks that too.
    /// </summary>
    private Notification Find(string id) => Device.Scheduled.Single(notification => notification.Id == id);

    private double DaysTo(string id) => (Find(id).At - m_App.Host.Clock.UtcNow).TotalDays;
}
