namespace Starveil.Net;

/// <summary>Who the player is, and the token that proves it to the game server, which goes with every request.</summary>
public sealed partial class CloudHandler(ServerAccount account)
{
    public enum AuthResultCode { UNDEFINED = 0, SUCCESS = 1, CONNECTION_ERROR = 2, INTERNAL_ERROR = 3 }

    private Routine? m_Renewal;
    private ResponseCode m_ResultOfRenewal;

    /// <summary>The player is signed in, but cannot prove it, or not for much longer.</summary>
    public bool NeedsToken => !CurrentUserIsAnonymous() && account.IsTokenDue;

    /// <summary>The id of whoever is signed in, else <see cref="PlayerData.LOCAL_ID"/>.</summary>
    public string GetUserId() => account.CurrentUser?.Id ?? PlayerData.LOCAL_ID;

    /// <summary>Somebody is signed in, be it without an account.</summary>
    public bool IsUserLoaded() => account.CurrentUser != null;

    /// <summary>Somebody with an account is signed in and can prove it.</summary>
    public bool IsUserLogged() => account.CurrentUser is { IsAnonymous: false, Token: not null };

    /// <summary>Whoever is signed in has no account; true also for nobody.</summary>
    public bool CurrentUserIsAnonymous() => account.CurrentUser is not { IsAnonymous: false };

    /// <summary>Empty when nobody can prove who they are.</summary>
    public string GetAuthToken() => account.CurrentUser?.Token ?? "";

    /// <summary>Signs somebody in without an account, which is all that it takes to get one.</summary>
    public IEnumerator SignInAnonymous(Action<AuthResultCode, string> callback) => SignIn(account.SignInAnonymously, callback);

    /// <summary>Signs in with the token that the game server has sent.</summary>
    public IEnumerator SignInCustomToken(string token, Action<AuthResultCode, string> callback) =>
        SignIn(take => account.SignInWithToken(token, take), callback);

    /// <summary>
    /// Gets a token that holds for the player who is signed in: from the account, or else from the server, which knows the device. Whoever comes
    /// meanwhile waits for the same one.
    /// </summary>
    /// <param name="callback">
    /// Gets <see cref="ResponseCode.UNAUTHORIZED"/> when the server knows this player no more. Then the game logs in anew.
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
        var (code, id, token) = (ResponseCode.UNDEFINED, account.CurrentUser?.Id, "");
        yield return account.Renew(result => code = result);
        if (code != ResponseCode.SUCCESS && !code.IsAway)
        {
            yield return LoginApi.GuestLogin((result, reply, _) => (code, token) = (result, reply?.authToken ?? ""));
            if (code == ResponseCode.SUCCESS) yield return account.SignInWithToken(token, result => code = result, id);
        }
        if (code == ResponseCode.SUCCESS) AuthorizeRequests();
        m_ResultOfRenewal = code == ResponseCode.SUCCESS || code.IsAway ? code : ResponseCode.UNAUTHORIZED;
        if (m_ResultOfRenewal == ResponseCode.UNAUTHORIZED) PersistentManagers.Instance.OnSignInLost();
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
