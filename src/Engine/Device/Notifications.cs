namespace Starveil.Engine;

public enum NotificationPermission { NOT_DETERMINED, DENIED, AUTHORIZED, PROVISIONAL }

/// <summary>A message that the device shows at a given time, even if the game is not running.</summary>
public sealed record Notification(string Id, string Title, string Body, DateTimeOffset At, IReadOnlyDictionary<string, string> UserInfo);

/// <summary>
/// The notifications of the device, both scheduled and delivered. A desktop shows them only while the program is
/// running, even if it is minimised.
/// </summary>
public sealed class Notifications(Clock clock, IDesktop desktop)
{
    private readonly List<Notification> m_All = [];
    private DateTimeOffset m_LastLook = clock.UtcNow;

    /// <summary>What the user has allowed in the settings of the device.</summary>
    public NotificationPermission Permission { get; set; }

    public IReadOnlyList<Notification> Scheduled => [.. m_All.Where(notification => notification.At > clock.UtcNow)];
    public IReadOnlyList<Notification> Delivered => [.. m_All.Where(notification => notification.At <= clock.UtcNow)];

    /// <summary>Asks the user for permission. A desktop grants it without asking, unless it has been denied before.</summary>
    public NotificationPermission RequestPermission()
    {
        if (Permission == NotificationPermission.NOT_DETERMINED) Permission = NotificationPermission.AUTHORIZED;
        return Permission;
    }

    /// <summary>Schedules a notification, in place of one with the same id that has not been shown yet.</summary>
    public void Schedule(string id, string title, string body, TimeSpan delay, IReadOnlyDictionary<string, string>? userInfo = null)
    {
        Cancel(id);
        m_All.Add(new Notification(id, title, body, clock.UtcNow + delay, userInfo ?? new Dictionary<string, string>()));
    }

    /// <summary>Shows the notifications that are due, unless the player is looking at the game anyway. Called every frame.</summary>
    public void ShowDue(bool isPlayerHere)
    {
        var (last, now) = (m_LastLook, m_LastLook = clock.UtcNow);
        if (isPlayerHere) return;
        for (var i = 0; i < m_All.Count; i++)
            if (m_All[i].At > last && m_All[i].At <= now) desktop.Notify(m_All[i].Title, m_All[i].Body);
    }

    public void Cancel(string id) => m_All.RemoveAll(notification => notification.Id == id && notification.At > clock.UtcNow);
    public void CancelAll() => m_All.RemoveAll(notification => notification.At > clock.UtcNow);
    public void RemoveDelivered() => m_All.RemoveAll(notification => notification.At <= clock.UtcNow);
}
