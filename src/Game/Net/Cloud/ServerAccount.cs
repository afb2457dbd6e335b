using static Starveil.Net.Area;

namespace Starveil.Net;

/// <summary>
/// Who is signed in with the game server, and the tokens that prove it. The id and the refresh token are kept in a file that only its owner can read,
/// so that the player's saved game is found even without a connection.
/// </summary>
public sealed class ServerAccount(DataFolder folder)
{
    private const int LongestId = 128;

    // A token is renewed this long before it expires, so that it does not expire during a request.
    private const int SecondsBeforeEnd = 300;

    private readonly string m_Path = PathIn(folder);
    private string m_RefreshToken = "";
    private double m_EndOfToken;

    public static string PathIn(DataFolder folder) => folder.PathOf("account.json");

    /// <summary>The player who is signed in; null if there is none.</summary>
    public CloudUser? CurrentUser { get; private set; }

    /// <summary>Whether the token is missing or about to expire.</summary>
    public bool IsTokenDue => CurrentUser?.Token == null || Now > m_EndOfToken;

    // Not the device's calendar, which the player can change.
    private static double Now => PersistentManagers.Instance.World.Clock.RealTime;

    /// <summary>Loads the account that is stored on the device.</summary>
    public void Load()
    {
        var kept = SafeFile.Read(m_Path, Read, (message, cause) => Log.Error($"[ServerAccount] {message}: {cause.Message}"));
        CurrentUser = kept == null ? null : new CloudUser(kept.userId, IsAnonymous: false, Token: null);
        m_RefreshToken = kept?.refreshToken ?? "";

        static KeptAccount Read(string text) => MessageJson.FromJson<KeptAccount>(text) is var account && IsId(account.userId)
            ? account
            : throw new FormatException("The file contains no account.");
    }

    /// <summary>Signs in a player of whom the server knows nothing.</summary>
    public IEnumerator SignInAnonymously(Action<ResponseCode> callback) =>
        SignIn(response => Server.Post(response, "cloud/auth/anonymous"), callback);

    /// <summary>Signs in the player to whom the game server has given this token.</summary>
    /// <param name="expectedId">If set, the sign-in of any other player fails with <see cref="ResponseCode.CONFLICT"/>.</param>
    public IEnumerator SignInWithToken(string token, Action<ResponseCode> callback, string? expectedId = null) =>
        SignIn(response => Server.PostWithBody(response, new CloudTokenRequest(token), "cloud/auth/custom"), callback, expectedId);

    /// <summary>Gets new tokens for the player who is signed in.</summary>
    public IEnumerator Renew(Action<ResponseCode> callback) =>
        SignIn(response => Server.PostWithBody(response, new CloudTokenRequest(m_RefreshToken), "cloud/auth/refresh"), callback, CurrentUser?.Id);

    public void SignOut()
    {
        (CurrentUser, m_RefreshToken) = (null, "");
        SafeFile.Delete(m_Path);
    }

    private IEnumerator SignIn(
        Func<WebRequestClient.RequestResponse<StarveilResponse<CloudUserResponse>>, IEnumerator> send, Action<ResponseCode> callback,
        string? expectedId = null)
    {
        return Ask<CloudUserResponse>(send, Take, isNeeded: true);

        void Take(ResponseCode code, CloudUserResponse? user, string message)
        {
            if (user != null && !IsId(user.userId)) code = ResponseCode.INTERNAL_ERROR;
            else if (user != null && expectedId != null && user.userId != expectedId) code = ResponseCode.CONFLICT;
            if (code == ResponseCode.SUCCESS && !Adopt(user!)) code = ResponseCode.INTERNAL_ERROR;
            callback(code);
        }
    }

    /// <summary>
    /// Makes this the current player. False if a new player could not be stored, because the next start would not find their saved game.
    /// </summary>
    private bool Adopt(CloudUserResponse user)
    {
        var isKept = user.isAnonymous || Keep(new KeptAccount { userId = user.userId, refreshToken = user.refreshToken });
        if (!isKept && user.userId != CurrentUser?.Id) return false;
        CurrentUser = new CloudUser(user.userId, user.isAnonymous, user.idToken);
        m_RefreshToken = user.refreshToken;
        m_EndOfToken = Now + user.expiresIn - SecondsBeforeEnd;
        return true;
    }

    private bool Keep(KeptAccount account)
    {
        try
        {
            SafeFile.Write(m_Path, MessageJson.ToJson(account));
            return true;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[ServerAccount] The account could not be saved: {cause.Message}");
            return false;
        }
    }

    /// <summary>Whether the id can safely be used as the name of a file.</summary>
    private static bool IsId(string? id) =>
        id is { Length: > 0 and <= LongestId } and not PlayerData.LOCAL_ID
        && id.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');

    private sealed class KeptAccount
    {
        public string userId { get; set; } = "";
        public string refreshToken { get; set; } = "";
    }
}

/// <param name="Token">Proves the player's identity to the game server; null until it has been requested in this run.</param>
public sealed record CloudUser(string Id, bool IsAnonymous, string? Token);
