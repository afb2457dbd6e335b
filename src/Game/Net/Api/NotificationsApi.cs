using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>What has happened to the player on the game server while they were busy on their device.</summary>
public static class NotificationsApi
{
    public static IEnumerator GetNotifications(Action<ResponseCode, NotificationsResponse?, string> callback) =>
        Ask<NotificationsResponse>(response => Server.Get(response, "notifications/self"), callback);
}
