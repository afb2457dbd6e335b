using Starveil.Analytics;
using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.VelkOAuthManager;

namespace Starveil.Net;

/// <summary>Links the game to an account of the platform, so that the player finds it again on every device.</summary>
public static partial class LoginApi
{
    private const int MostTriesToLink = 3, SecondsBetweenTries = 2;

    /// <summary>Held during a sign-in, so that pressing the button again does not start another one.</summary>
    private static readonly Hold ConnectInProgress = new();

    /// <summary>
    /// Signs in on the platform. If the account already has a game, the player continues with that; otherwise the present game is saved with the
    /// account. The player is told the result.
    /// </summary>
    /// <param name="urlType">The page that opens first.</param>
    public static IEnumerator ConnectPlatformAccount(OAuthUrlType urlType)
    {
        var managers = PersistentManagers.Instance;
        if (!managers.IsOnline())
        {
            GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
            yield break;
        }
        if (ConnectInProgress.IsHeld) yield break;
        using var progress = ConnectInProgress.Take(nameof(ConnectPlatformAccount));
        if (managers.m_PopupManager.PushPopup(PopupManager.PopupType.CONFIRMATION) is not { } popup) yield break;
        var (question, showing) = (popup.GetComponent<PopupConfirmationHandler>()!, popup.Showing);
        question.Setup(LocalizedTexts.InformationTitle, LocalizedTexts.WaitLogin, onConfirm: null,
            onCancel: () => managers.m_OauthManager.EndRequest(), showConfirm: false, showCancel: true, confirmText: null, LocalizedTexts.Cancel,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: false);

        var (code, token, message) = (ResponseCode.UNDEFINED, "", "");
        yield return PlatformSignIn(managers.m_CloudManager.m_CloudHandler, question, IsGone,
            (result, account, text) => (code, token, message) = (result, account, text), urlType);
        var isNew = code == ResponseCode.NOT_FOUND && !GameUtils.PlayerLocalState.HasVelkId();
        if (isNew) yield return VelkLink(token, (result, text) => (code, message) = (result, text));
        if (!IsGone()) managers.m_PopupManager.PopPopup(popup);

        switch (code)
        {
            case ResponseCode.SUCCESS:
                if (isNew) GameUtils.ShowToast(LocalizedTexts.LinkSuccessfull);
                if (isNew) TrackingService.TrackVelkIdLink();
                else TrackingService.TrackVelkIdLogin();
                managers.StartRoutine(managers.ReloadPlayer());
                break;

            // Either the player has an account already, or the account has a game.
            case ResponseCode.NOT_FOUND or ResponseCode.CONFLICT:
                GameUtils.ShowToast(LocalizedTexts.AlreadyLinked);
                break;

            case ResponseCode.DISPLAY_MSG:
                GameUtils.ShowToast(message);
                break;

            default:
                GameUtils.ShowToast($"{LocalizedTexts.Error}:{code} {message}");
                break;
        }

        // If the menus are rebuilt, the popup disappears, and the player can neither answer nor cancel.
        bool IsGone() => !popup.IsOpen || popup.Showing != showing;
    }

    /// <summary>
    /// Signs in the player who belongs to a platform account. The callback gets the account's token even if there is no such player. Players without
    /// an account are asked first, because they could not return to their present game.
    /// </summary>
    /// <param name="isGone">Whether the popup with the question has disappeared. The sign-in is given up then.</param>
    private static IEnumerator PlatformSignIn(
        CloudHandler handler, PopupConfirmationHandler question, Func<bool> isGone, Action<ResponseCode, string, string> callback,
        OAuthUrlType urlType)
    {
        var (code, token, message) = (ResponseCode.UNDEFINED, "", "");
        yield return OAuthLogin((result, account, text) => (code, token, message) = (result, account, text), urlType, isGone);
        var reply = (LoginResponseSV?)null;
        if (code == ResponseCode.SUCCESS) yield return VelkLogin(token, (result, answer, text) => (code, reply, message) = (result, answer, text));
        if (code == ResponseCode.SUCCESS && !GameUtils.PlayerLocalState.HasVelkId())
        {
            var isWanted = (bool?)null;
            question.Setup(LocalizedTexts.AlertTitle, LocalizedTexts.LeaveWorkshop, () => isWanted = true, () => isWanted = false, showConfirm: true,
                showCancel: true, LocalizedTexts.Continue, LocalizedTexts.Cancel, closeOnConfirm: false, busyOnConfirm: true, closeOnCancel: false);
            yield return Wait.Until(() => isWanted != null || isGone());
            if (isWanted != true) (code, message) = (ResponseCode.DISPLAY_MSG, "");
        }
        if (code == ResponseCode.SUCCESS)
        {
            yield return handler.SignInCustomToken(reply!.authToken ?? "", (result, text) =>
                (code, message) = (result == CloudHandler.AuthResultCode.SUCCESS ? code : ResponseCode.HANDLED_ERROR, text));
        }
        callback(code, token, message);
    }

    /// <summary>Waits until the player has signed in on the platform's page, or has given up.</summary>
    private static IEnumerator OAuthLogin(Action<ResponseCode, string, string> callback, OAuthUrlType urlType, Func<bool> isGone)
    {
        VelkOAuthDTO? result = null;
        PersistentManagers.Instance.m_OauthManager.Authenticate(answer => result ??= answer, urlType);
        yield return Wait.Until(() => result != null || isGone());
        if (result == null) PersistentManagers.Instance.m_OauthManager.EndRequest();
        if (result == null || result.error == GIVEN_UP) callback(ResponseCode.DISPLAY_MSG, "", LocalizedTexts.AuthenticateBeforeReturning);
        else callback(result.code, result.authToken ?? "", WebRequestClient.GetDefaultErrorText(result.code));
    }

    private static IEnumerator VelkLogin(string token, Action<ResponseCode, LoginResponseSV?, string> callback) =>
        Ask<ResponseVelk<LoginResponseSV>, LoginResponseSV>(
            response => Server.PostWithBody(response, new VelkAuthRequest(token), "auth/velk/login"), callback, isNeeded: true);

    /// <summary>
    /// Saves the player's game with the account. Tries again if perhaps only the answer was lost, because the server accepts the same request twice.
    /// Otherwise, the account would seem to belong to another game at the player's next attempt.
    /// </summary>
    private static IEnumerator VelkLink(string token, Action<ResponseCode, string> callback)
    {
        var (code, message, request) = (ResponseCode.UNDEFINED, "", new VelkAuthRequest(token));
        for (var tries = 0; tries == 0 || (code.IsAway && tries < MostTriesToLink); tries++)
        {
            if (tries > 0) yield return Wait.Seconds(SecondsBetweenTries);
            yield return Tell(
                response => Server.PostWithBody(response, request, "auth/velk/link"), (result, text) => (code, message) = (result, text));
        }
        callback(code, message);
    }
}
