using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The account on the game server.</summary>
public static class UserApi
{
    /// <summary>Registers the token with which notifications reach this device.</summary>
    public static void UpdateNotificationToken(string token, Action<ResponseCode, string>? callback = null) =>
        PersistentManagers.Instance.StartRoutine(Tell(response =>
        {
            Server.SetOneShotHeader("DeviceId", DeviceIdentity.UniqueId);
            return Server.Put(response, $"users/self/notification-token?token={Escape(token)}");
        }, callback));

    /// <summary>Tells the server who recommended the game to the player.</summary>
    public static IEnumerator SetReferralCode(string referralCode, Action<ResponseCode, string>? callback = null) =>
        Tell(response => Server.Put(response, $"users/self/referral-code?referralCode={Escape(referralCode)}"), callback);

    /// <summary>E-mails a code with which a PIN can be set.</summary>
    public static IEnumerator RequestParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/request?email={Escape(email)}"), callback);

    /// <summary>E-mails a code with which a forgotten PIN can be replaced.</summary>
    public static IEnumerator ResetParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/reset?email={Escape(email)}"), callback);

    /// <summary>Sets a PIN. The callback gets its hash.</summary>
    public static IEnumerator ActivateParentalControl(string authCode, string pin, Action<ResponseCode, string?, string> callback)
    {
        var request = new ActivateParentalControlRequest(authCode, pin);
        return Ask<string>(response => Server.PutWithBody(response, request, "users/self/parental-control/activate"), callback, isNeeded: true);
    }

    public static IEnumerator DeactivateParentalControl(string pin, Action<ResponseCode, string> callback) =>
        Tell(response => Server.PutWithBody(response, new DeactivateParentalControlRequest(pin), "users/self/parental-control/deactivate"), callback);

    /// <summary>Reports a player whose gallery, name or chat message is inappropriate.</summary>
    /// <param name="generationId">The reported entrance of their gallery.</param>
    /// <param name="name">Their reported name.</param>
    /// <param name="chatMsgId">The reported chat message. Its text is in <paramref name="message"/>.</param>
    public static IEnumerator ReportUser(
        string reportedUserId, string? generationId, string? name, string? chatMsgId, string? message, Action<ResponseCode, string>? callback = null)
    {
        var query = string.Join('&', new[] { ("generationId", generationId), ("name", name), ("chatMsgId", chatMsgId) }
            .Where(part => !string.IsNullOrEmpty(part.Item2)).Select(part => $"{part.Item1}={Escape(part.Item2!)}"));
        var path = $"users/{Escape(reportedUserId)}/report" + (query == "" ? "" : "?" + query);
        return Tell(response => Server.PostWithBody(response, message, path), callback);
    }
}
