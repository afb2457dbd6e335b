namespace Starveil.Net;

/// <summary>Knows who the player is, and has the token that proves it to the game server with every request.</summary>
public sealed partial class CloudHandler(ServerAccount account)
{
    public enum AuthResultCode { UNDEFINED = 0, SUCCESS = 1, CONNECTION_ERROR = 2, INTERNAL_ERROR = 3 }

    private Routine? m_Renewal;
    private ResponseCode m_ResultOfRenewal;

    /// <summary>Whether the player is signed in, but their token is missing or about to expire.</summary>
    public bool NeedsToken => !CurrentUserIsAnonymous() && account.IsTokenDue;

    /// <summary>The id of the player who is signed in; <see cref="PlayerData.LOCAL_ID"/> if there is none.</summary>
    public string GetUserId() => account.CurrentUser?.Id ?? PlayerData.LOCAL_ID;

    /// <summary>Whether a player is signed in, with or without an account.</summary>
    public bool IsUserLoaded() => account.CurrentUser != null;

    /// <summary>Whether a player with an account is signed in and has a token.</summary>
    public bool IsUserLogged() => account.CurrentUser is { IsAnonymous: false, Token: not null };

    /// <summary>Whether the player has no account. Also true if nobody is signed in.</summary>
    public bool CurrentUserIsAnonymous() => account.CurrentUser is not { IsAnonymous: false };

    /// <summary>The player's token; empty if there is none.</summary>
    public string GetAuthToken() => account.CurrentUser?.Token ?? "";

    /// <summary>Signs the player in without an account. This is the first step to getting one.</summary>
    public IEnumerator SignInAnonymous(Action<AuthResultCode, string> callback) => SignIn(account.SignInAnonymously, callback);

    /// <summary>Signs in with the token that the game server has sent.</summary>
    public IEnumerator SignInCustomToken(string token, Action<AuthResultCode, string> callback) =>
        SignIn(take => account.SignInWithToken(token, take), callback);

    /// <summary>
    /// Gets a valid token for the player who is signed in: renews the old one, or else asks the server, which knows the device. Simultaneous calls
    /// share one request.
    /// </summary>
    /// <param name="callback">
    /// Gets <see cref="ResponseCode.UNAUTHORIZED"/> if the server no longer knows this player. The game then logs in again.
    /// </param>
    public IEnumerator RequestToken(Action<ResponseCode> callback)
    {
        if (m_Renewal is not { IsDone: false }) m_Renewal = PersistentManagers.Instance.StartRoutine(Renew());
        yield return m_Renewal;
        callback(m_ResultOfRenewal);
    }

    public void LogoutUser()
    {
        Log.Info("Logging out user");
        account.SignOut();
        PersistentManagers.m_SVRequestsManager.RemoveHeader("Authorization");
    }

    private IEnumerator Renew()
    {
        m_ResultOfRenewal = ResponseCode.CONNECTION_ERROR;
        var (code, id, token, isForgotten) = (ResponseCode.UNDEFINED, account.CurrentUser?.Id, "", false);
        yield return account.Renew(result => code = result);
        if (code == ResponseCode.UNAUTHORIZED)
        {
            yield return LoginApi.GuestLogin((result, reply, _) => (code, token) = (result, reply?.authToken ?? ""));
            isForgotten = code == ResponseCode.NOT_FOUND;
            if (code == ResponseCode.SUCCESS)
                yield return account.SignInWithToken(token, result => (code, isForgotten) = (result, result == ResponseCode.CONFLICT), id);
        }
        if (code == ResponseCode.SUCCESS) AuthorizeRequests();
        // Any other refusal comes from something between game and server, such as a proxy, and decides nothing.
        m_ResultOfRenewal = isForgotten ? ResponseCode.UNAUTHORIZED
            : code == ResponseCode.SUCCESS || code.IsAway ? code : ResponseCode.SERVICE_UNAVAILABLE;
        if (isForgotten) PersistentManagers.Instance.OnSignInLost();
    }

    private IEnumerator SignIn(Func<Action<ResponseCode>, IEnumerator> signIn, Action<AuthResultCode, string> callback)
    {
        var code = ResponseCode.UNDEFINED;
        yield return signIn(result => code = result);
        if (code == ResponseCode.SUCCESS && IsUserLogged()) AuthorizeRequests();
        if (code == ResponseCode.SUCCESS) callback(AuthResultCode.SUCCESS, "");
        else if (code == ResponseCode.CONNECTION_ERROR) callback(AuthResultCode.CONNECTION_ERROR, "");
        else callback(AuthResultCode.INTERNAL_ERROR, "An error ocurred: Check your credentials and connection ");
    }

    private void AuthorizeRequests()
    {
        PersistentManagers.m_SVRequestsManager.SetHeader("Authorization", $"Bearer {GetAuthToken()}");
        Log.Info($"[CloudHandler] Signed in as {GetUserId()}", toCrashReport: true);
    }
}
