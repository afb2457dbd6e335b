using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>The account on the game server.</summary>
public static class UserApi
{
    /// <summary>Tells who has brought the player here.</summary>
    public static IEnumerator SetReferralCode(string referralCode, Action<ResponseCode, string>? callback = null) =>
        Tell(response => Server.Put(response, $"users/self/referral-code?referralCode={Escape(referralCode)}"), callback);

    /// <summary>Sends a code to an address, with which a PIN can be set.</summary>
    public static IEnumerator RequestParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/request?email={Escape(email)}"), callback);

    /// <summary>The same when there is a PIN that nobody remembers.</summary>
    public static IEnumerator ResetParentalControl(string email, Action<ResponseCode, string> callback) =>
        Tell(response => Server.Put(response, $"users/self/parental-control/reset?email={Escape(email)}"), callback);

    /// <summary>Sets a PIN, and hands over how the server keeps it.</summary>
    public static IEnumerator ActivateParentalControl(string authCode, string pin, Action<ResponseCode, string?, string> callback) =>
        Ask<string>(response => Server.PutWithBody(response, new ActivateParentalControlRequest(authCode, pin), "users/self/parental-control/activate"), callback, isNeeded: true);
}
