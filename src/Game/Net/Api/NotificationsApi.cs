using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>News from the game server about the player.</summary>
public static class NotificationsApi
{
    public static IEnumerator GetNotifications(Action<ResponseCode, NotificationsResponse?, string> callback) =>
        Ask<NotificationsResponse>(response => Server.Get(response, "notifications/self"), callback);
}
