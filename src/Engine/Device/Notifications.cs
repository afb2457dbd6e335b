namespace Starveil.Engine;

public enum NotificationPermission { NOT_DETERMINED, DENIED, AUTHORIZED, PROVISIONAL }

/// <summary>A message that the device shows at a moment, also when the game does not run.</summary>
public sealed record Notification(string Id, string Title, string Body, DateTimeOffset At, IReadOnlyDictionary<string, string> UserInfo);

/// <summary>
/// The device's list of scheduled messages, which can be looked up before and after their moment. A desktop shows them as long as the program
/// runs, be it minimised.
/// </summary>
public sealed class Notifications(Clock clock, IDesktop desktop)
{
    private readonly List<Notification> m_All = [];
    private DateTimeOffset m_LastLook = clock.UtcNow;

    /// <summary>What the user has answered in the settings of the device.</summary>
    public NotificationPermission Permission { get; set; }

    public IReadOnlyList<Notification> Scheduled => [.. m_All.Where(notification => notification.At > clock.UtcNow)];
    public IReadOnlyList<Notification> Delivered => [.. m_All.Where(notification => notification.At <= clock.UtcNow)];

    /// <summary>Asks the user, who says yes on a desktop unless they have said no before.</summary>
    public NotificationPermission RequestPermission()
    {
        if (Permission == NotificationPermission.NOT_DETERMINED) Permission = NotificationPermission.AUTHORIZED;
        return Permission;
    }

    /// <summary>Takes the place of an earlier one with the same id.</summary>
    public void Schedule(string id, string title, string body, TimeSpan delay, IReadOnlyDictionary<string, string>? userInfo = null)
    {
        Cancel(id);
        m_All.Add(new Notification(id, title, body, clock.UtcNow + delay, userInfo ?? new Dictionary<string, string>()));
    }

    /// <summary>Shows what has come due, unless the player is looking at the program anyway. Called every frame.</summary>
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
