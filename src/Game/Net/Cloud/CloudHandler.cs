namespace Starveil.Net;

/// <summary>Who the player is, and the token that proves it to the game server.</summary>
public sealed class CloudHandler(ICloudAuthentication authentication)
{
    public enum AuthResultCode { UNDEFINED = 0, SUCCESS = 1, CONNECTION_ERROR = 2, INTERNAL_ERROR = 3 }

    /// <summary>The id of whoever is signed in, else <see cref="PlayerData.LOCAL_ID"/>.</summary>
    public string GetUserId() => authentication.CurrentUser?.Id ?? PlayerData.LOCAL_ID;

    /// <summary>Somebody is signed in, be it without an account.</summary>
    public bool IsUserLoaded() => authentication.CurrentUser != null;

    /// <summary>Somebody with an account is signed in and can prove it.</summary>
    public bool IsUserLogged() => authentication.CurrentUser is { IsAnonymous: false, Token: not null };

    /// <summary>Whoever is signed in has no account; true also for nobody.</summary>
    public bool CurrentUserIsAnonymous() => authentication.CurrentUser is not { IsAnonymous: false };

    /// <summary>Empty when nobody can prove who he is.</summary>
    public string GetAuthToken() => authentication.CurrentUser?.Token ?? "";

    /// <summary>Signs somebody in without an account, which is all that it takes to get one.</summary>
    public IEnumerator SignInAnonymous(Action<AuthResultCode, string> callback) => SignIn(authentication.SignInAnonymously, callback);

    /// <summary>Signs in with the token that the game server has sent.</summary>
    public IEnumerator SignInCustomToken(string token, Action<AuthResultCode, string> callback) =>
        SignIn(() => authentication.SignInWithToken(token), callback);

    public void LogoutUser()
    {
        Log.Info("Logging out user");
        authentication.SignOut();
        PersistentManagers.m_SVRequestsManager.RemoveHeader("Authorization");
    }

    private static IEnumerator SignIn(Func<Task> signIn, Action<AuthResultCode, string> callback)
    {
        var attempt = Attempt(signIn);
        yield return attempt;
        var (code, message) = attempt.Result;
        callback(code, message);
    }

    private static async Task<(AuthResultCode, string)> Attempt(Func<Task> signIn)
    {
        try
        {
            await signIn().ConfigureAwait(false);
            return (AuthResultCode.SUCCESS, "");
        }
        catch (HttpRequestException)
        {
            return (AuthResultCode.CONNECTION_ERROR, "");
        }
        catch (Exception cause)
        {
            return (AuthResultCode.INTERNAL_ERROR, $"An error ocurred: Check your credentials and connection \n{cause.GetBaseException().Message}");
        }
    }
}
