using System.Security.Cryptography;
using System.Text;
using Starveil.Ui;
using static Starveil.Net.AuthAttemptResponse;

namespace Starveil.Net;

/// <summary>
/// Lets the player sign in on the account platform's own page: in the browser, or on another device that reads the address from the screen. Then it
/// asks every second whether they have done it.
/// </summary>
public sealed class VelkOAuthManager
{
    /// <summary>The page that opens first.</summary>
    public enum OAuthUrlType
    {
        LOGIN = 0,
        REGISTER = 1,

        /// <summary>The player chooses.</summary>
        BOTH = 2,

        REGISTER_FACEBOOK = 3,
        REGISTER_GOOGLE = 4,
        REGISTER_APPLE = 5,
        REGISTER_EMAIL = 6,
    }

    /// <summary>The error of a sign-in that the player has given up.</summary>
    public const string GIVEN_UP = "FOCUSED_GAME";

    private const int MostSeconds = 600, SizeOfQrCode = 512;
    private const string Attempts = "api/oauth/authentications", ProjectId = "starveil", AppIdentifier = "game.starveil";

    private Action<VelkOAuthDTO>? m_ResultCallback;
    private Action<string>? m_ShowPage;
    private AuthAttemptCreationResponse? m_Attempt;
    private string? m_Status;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Begins to sign in, or opens the page again while the player is at it. The result goes to whoever has asked last.</summary>
    public void Authenticate(Action<VelkOAuthDTO> resultCallback, OAuthUrlType urlType) => Begin(resultCallback, urlType, OpenBrowser);

    /// <summary>Signs in on another device: the picture holds the address of the page.</summary>
    public void AuthenticateWithQR(Action<VelkOAuthDTO> resultCallback, Action<SkiaSharp.SKImage> qrCallback, OAuthUrlType urlType) =>
        Begin(resultCallback, urlType, page => qrCallback(QrCodeTextureGenerator.Generate(page, SizeOfQrCode, SizeOfQrCode)));

    /// <summary>Gives up a sign-in that is under way; false when there is none.</summary>
    public bool EndRequest()
    {
        if (m_Status != PENDING) return false;
        Fail(GIVEN_UP, ResponseCode.CONNECTION_ERROR);
        return true;
    }

    private void Begin(Action<VelkOAuthDTO> resultCallback, OAuthUrlType urlType, Action<string> showPage)
    {
        (m_ResultCallback, m_ShowPage) = (resultCallback, showPage);
        if (m_Status == PENDING) showPage(PageOf(urlType));
        else Managers.StartRoutine(SignIn(urlType));
    }

    private IEnumerator SignIn(OAuthUrlType urlType)
    {
        AuthAttemptCreationResponse? attempt = null;
        yield return Ask<AuthAttemptCreationResponse>(HttpMethod.Post, Attempts, reply => attempt = reply);
        if (attempt == null) yield break;
        (m_Attempt, m_Status) = (attempt, attempt.status);
        if (m_Status != PENDING)
        {
            Fail("Error: Authentication attempt expired.", ResponseCode.PRECONDITION_FAILED);
            yield break;
        }
        m_ShowPage!(PageOf(urlType));

        var end = Managers.World.Clock.RealTime + MostSeconds;
        while (m_Status == PENDING && m_Attempt == attempt)
        {
            AuthAttemptResponse? answer = null;
            yield return Ask<AuthAttemptResponse>(HttpMethod.Get, $"{Attempts}/{attempt.id}", reply => answer = reply);
            // Whoever has given up meanwhile, or begun anew, does not want this answer any more.
            if (m_Status != PENDING || m_Attempt != attempt) yield break;
            if (answer?.status == SUCCESS) yield return Finish(answer.authToken ?? "", attempt);
            else if (answer?.status == EXPIRED) Fail("Error: Authentication attempt expired.", ResponseCode.PRECONDITION_FAILED);
            else if (Managers.World.Clock.RealTime > end) Fail("Error: Max polling attempts reached.", ResponseCode.TOO_MANY_REQUESTS);
            else yield return Wait.RealSeconds(1);
        }
    }

    private IEnumerator Finish(string encrypted, AuthAttemptCreationResponse attempt)
    {
        // Beside the game, for it takes some frames.
        var decryption = Task.Run(() => AuthTokenCipher.Decrypt(encrypted, attempt.key ?? ""));
        yield return decryption;
        if (m_Status != PENDING) yield break;
        if (decryption.Exception is { } cause)
        {
            Log.Error($"[VelkOAuthManager] {cause.GetBaseException().Message}");
            Fail($"Error decrypting auth token: {cause.InnerException!.Message}", ResponseCode.INTERNAL_ERROR);
            yield break;
        }
        m_Status = SUCCESS;
        m_ResultCallback!(new VelkOAuthDTO(decryption.Result, attempt.id, error: null, ResponseCode.SUCCESS));
    }

    private void Fail(string error, ResponseCode code)
    {
        m_Status = EXPIRED;
        m_ResultCallback!(new VelkOAuthDTO(authToken: null, m_Attempt?.id, error, code));
    }

    private IEnumerator Ask<T>(HttpMethod method, string path, Action<T> onSuccess)
    {
        var platform = PersistentManagers.m_SVRequestsManager.At(Site);
        platform.SetHeader("X-API-KEY", ProjectId);
        var response = new WebRequestClient.RequestResponse<VelkResponse<T>>();
        yield return method == HttpMethod.Post ? platform.Post(response, path) : platform.Get(response, path);
        if (response.m_Value is { payload: { } payload }) onSuccess(payload);
        else if (response.m_Code == ResponseCode.CONNECTION_ERROR) Fail("Error sending web request: no connection", response.m_Code);
        else Fail($"An error ocurred: {response.m_Code}", ResponseCode.INTERNAL_ERROR);
    }

    /// <summary>The platform's pages and its service lie beside the game server's.</summary>
    private static string Site => new Uri(new Uri(PersistentManagers.m_SVRequestsManager.m_BaseUrl!), "../velk/").AbsoluteUri;

    private string PageOf(OAuthUrlType urlType)
    {
        var page = urlType switch
        {
            OAuthUrlType.LOGIN => "/login?",
            OAuthUrlType.REGISTER => "/signup?",
            OAuthUrlType.REGISTER_FACEBOOK => "/signup?startSocial=facebook&",
            OAuthUrlType.REGISTER_GOOGLE => "/signup?startSocial=google&",
            OAuthUrlType.REGISTER_APPLE => "/signup?startSocial=apple&",
            OAuthUrlType.REGISTER_EMAIL => "/signup?startSocial=email&",
            _ => "?",
        };
        // A guest's device id is their password, and browsers remember addresses.
        var device = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"page {DeviceIdentity.UniqueId}")));
        var query = new List<(string Key, string Value)>
        {
            ("lang", Localization.CurrentCode.ToLowerInvariant()),
            ("authId", m_Attempt!.id ?? ""),
            ("deviceId", device),
            ("orrinPlatform", OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "macos" : "linux"),
            ("appIdentifier", AppIdentifier),
        };
        if (DeepLinkHandler.GetDeepLinkReferralParam() is { Length: > 0 } referral) query.Add(("referral", referral));
        return Site.TrimEnd('/') + page + string.Join('&', query.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"));
    }

    private void OpenBrowser(string page)
    {
        if (!Managers.World.Device.OpenAddress(page)) Fail("No browser opened the page.", ResponseCode.INTERNAL_ERROR);
    }
}

/// <summary>What has become of a sign-in.</summary>
/// <param name="authToken">Names the account to the game server.</param>
/// <param name="authId">The attempt.</param>
/// <param name="error">Null after a success.</param>
public sealed record VelkOAuthDTO(string? authToken, string? authId, string? error, ResponseCode code);
