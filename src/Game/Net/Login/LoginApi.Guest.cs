/*
 * Signs in a player by device in two stages: the game server answers a request about the device
 * with a token, and CloudHandler signs in with that token. LoginAsGuest needs only these two,
 * while RegisterGuest first signs in anonymously to authorise the registration. The routines pass
 * results on through local variables that their callbacks fill, so each stage must end before the
 * next one starts.
 */
using System.Text.Json;
using static Starveil.Net.Area;
using SignInResult = Starveil.Net.CloudHandler.AuthResultCode;

namespace Starveil.Net;

/// <summary>Players without an account, whom the server knows by their device.</summary>
public static partial class LoginApi
{
    /// <summary>When the player accepted the licence agreement on this device; null if the server already knows.</summary>
    private static DateTimeOffset? AcceptanceToReport
    {
        get
        {
            try
            {
                var text = PersistentManagers.Instance.Preferences.GetText(DeviceIdentity.UniqueId);
                return text.Length == 0 ? null : MessageJson.FromJson<DateTimeOffset>(text);
            }
            catch (JsonException)
            {
                // Text that is not a JSON date counts as no date. GuestRegister overwrites the
                // date under this key with the number 1 once the server has accepted it.
                return null;
            }
        }
    }

    private static IEnumerator LoginAsGuest(Action<ResponseCode, string> callback, CloudHandler handler)
    {
        // Null after the login means that it failed and the callback already knows. A success
        // without a token becomes non-null text, so the sign-in still runs and reports the
        // outcome.
        string? token = null;
        yield return GuestLogin((code, reply, message) =>
        {
            if (code == ResponseCode.SUCCESS) token = reply!.authToken ?? "";
            else callback(code, message);
        });
        if (token == null) yield break;

        yield return handler.SignInCustomToken(token, (result, message) => callback(CodeOf(result), message));

        // Failures other than a lost connection become INTERNAL_ERROR, which IsAway also counts as
        // temporary.
        static ResponseCode CodeOf(SignInResult result) => result switch
        {
            SignInResult.SUCCESS => ResponseCode.SUCCESS,
            SignInResult.CONNECTION_ERROR => ResponseCode.CONNECTION_ERROR,
            _ => ResponseCode.INTERNAL_ERROR,
        };
    }

    /// <summary>Registers the device with the server, for a player who has accepted the licence agreement.</summary>
    private static IEnumerator RegisterGuest(Action<ResponseCode, string> callback, CloudHandler handler)
    {
        var (isSignedIn, token) = (false, (string?)null);
        yield return handler.SignInAnonymous(TakeSignIn);
        if (!isSignedIn) yield break;

        if (AcceptanceToReport == null) yield return PersistentManagers.Instance.ShowEULA(sendRequest: false);
        // The anonymous token authorises the registration only. The next request to start takes
        // the one-shot header, so no other may start in between.
        Server.SetOneShotHeader("Authorization", $"Bearer {handler.GetAuthToken()}");
        yield return GuestRegister((code, reply, message) =>
        {
            if (code == ResponseCode.SUCCESS) token = reply!.authToken ?? "";
            else callback(code, message);
        });

        // End the anonymous sign-in. Otherwise, the game would look for a saved game under an id that never had one.
        handler.LogoutUser();
        if (token == null) yield break;
        yield return handler.SignInCustomToken(token, TakeSignIn);
        if (!isSignedIn) yield break;
        callback(ResponseCode.SUCCESS, "");

        // Serves both sign-ins and reports only failures, because success is final only after the
        // second one.
        void TakeSignIn(SignInResult result, string message)
        {
            isSignedIn = result == SignInResult.SUCCESS;
            if (!isSignedIn) callback(ResponseCode.HANDLED_ERROR, message.Length > 0 ? message : CloudManager.GetErrorMessage(result));
        }
    }

    internal static IEnumerator GuestLogin(Action<ResponseCode, LoginResponseSV?, string> callback) =>
        Ask<ResponseVelk<LoginResponseSV>, LoginResponseSV>(
            response => Server.PostWithBody(response, ThisGuest, "auth/guest/login"), callback, isNeeded: true);

    /// <summary>
    /// This is not an iterator: the request and its date are fixed at the call, so the agreement
    /// must have been shown by then. Without a stored date, the current time is sent.
    /// </summary>
    private static IEnumerator GuestRegister(Action<ResponseCode, LoginResponseSV?, string> callback)
    {
        var request = ThisGuest;
        request.eulaDate = AcceptanceToReport ?? GameClock.UtcNow;
        return Ask<LoginResponseSV>(response => Server.PostWithBody(response, request, "auth/guest/register"), Take, isNeeded: true);

        void Take(ResponseCode code, LoginResponseSV? reply, string message)
        {
            if (code == ResponseCode.SUCCESS)
            {
                var preferences = PersistentManagers.Instance.Preferences;
                preferences.Set(DeviceIdentity.UniqueId, 1);
                preferences.Save();
            }
            callback(code, reply, message);
        }
    }

    /// <summary>
    /// Each access builds a new request, so the date set in GuestRegister does not reach a login.
    /// </summary>
    private static GuestRequest ThisGuest => new()
    {
        deviceId = DeviceIdentity.UniqueId,
        build = PersistentManagers.GetBuildVersion(withGroup: true),
        country = DeviceIdentity.Country,
    };
}
