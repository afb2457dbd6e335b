using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The account on the game server.</summary>
public static class UserApi
{
    /// <summary>Tells where messages for this device can be sent.</summary>
    public static void UpdateNotificationToken(string token, Action<ResponseCode, string>? callback = null) =>
        PersistentManagers.Instance.StartRoutine(Tell(response =>
        {
            Server.SetOneShotHeader("DeviceId", DeviceIdentity.UniqueId);
            return Server.Put(response, $"users/self/notification-token?token={Escape(token)}");
        }, callback));

    /// <summary>Tells who has brought the player here.</summary>
    public static IEnumerator SetReferralCode(string referralCode, Action<ResponseCode, string>? callback = null) =>
        Tell(response => Server.Put(response, $"users/self/referral-code?referralCode={Escape(referralCode)}"), callback);

    /// <summary>Sends a code to an address, with which a PIN can be set.</summary>
    public static IEnumerator RequestParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/request?email={Escape(email)}"), callback);

    /// <summary>Sends a code to an address, with which a forgotten PIN can be replaced.</summary>
    public static IEnumerator ResetParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/reset?email={Escape(email)}"), callback);

    /// <summary>Sets a PIN, and hands over how the server keeps it.</summary>
    public static IEnumerator ActivateParentalControl(string authCode, string pin, Action<ResponseCode, string?, string> callback)
    {
        var request = new ActivateParentalControlRequest(authCode, pin);
        return Ask<string>(response => Server.PutWithBody(response, request, "users/self/parental-control/activate"), callback, isNeeded: true);
    }

    public static IEnumerator DeactivateParentalControl(string pin, Action<ResponseCode, string> callback) =>
        Tell(response => Server.PutWithBody(response, new DeactivateParentalControlRequest(pin), "users/self/parental-control/deactivate"), callback);

    /// <summary>Tells the makers of the game that somebody shows or says what is not right.</summary>
    /// <param name="generationId">The entrance of their gallery.</param>
    /// <param name="name">What they call themselves.</param>
    /// <param name="chatMsgId">What they have written in the chat, and its words in <paramref name="message"/>.</param>
    public static IEnumerator ReportUser(
        string reportedUserId, string? generationId, string? name, string? chatMsgId, string? message, Action<ResponseCode, string>? callback = null)
    {
        var query = string.Join('&', new[] { ("generationId", generationId), ("name", name), ("chatMsgId", chatMsgId) }
            .Where(part => !string.IsNullOrEmpty(part.Item2)).Select(part => $"{part.Item1}={Escape(part.Item2!)}"));
        var path = $"users/{Escape(reportedUserId)}/report" + (query == "" ? "" : "?" + query);
        return Tell(response => Server.PostWithBody(response, message, path), callback);
    }
}
