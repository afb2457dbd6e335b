using System.Security.Cryptography;
using System.Text;
using Starveil.Ui;
using static Starveil.Net.AuthAttemptResponse;
using static Starveil.Net.WebRequestClient;

namespace Starveil.Net;

/// <summary>
/// Lets the player sign in on the account platform's own page: in the browser, or on another device that reads the address from a QR code. Meanwhile,
/// asks the platform every second whether they have finished.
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

    private const int MostSeconds = 600, MostLostAnswers = 5, SizeOfQrCode = 512;
    private const string Attempts = "api/oauth/authentications", ProjectId = "starveil", AppIdentifier = "game.starveil";

    private Action<VelkOAuthDTO>? m_ResultCallback;

    /// <summary>Shows the page with this address; false if that was not possible.</summary>
    private Func<string, bool>? m_ShowPage;

    private Routine? m_SignIn;

    /// <summary>Null until the platform has registered the attempt.</summary>
    private AuthAttemptCreationResponse? m_Attempt;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Starts a sign-in, or opens the page again if one is in progress. The result goes to the latest caller.</summary>
    public void Authenticate(Action<VelkOAuthDTO> resultCallback, OAuthUrlType urlType) =>
        Begin(resultCallback, urlType, Managers.World.Device.OpenAddress);

    /// <summary>Lets the player sign in on another device, which reads the address of the page from the QR code.</summary>
    public void AuthenticateWithQR(Action<VelkOAuthDTO> resultCallback, Action<SkiaSharp.SKImage> qrCallback, OAuthUrlType urlType)
    {
        Begin(resultCallback, urlType, Show);

        bool Show(string page)
        {
            qrCallback(QrCodeTextureGenerator.Generate(page, SizeOfQrCode, SizeOfQrCode));
            return true;
        }
    }

    /// <summary>Cancels the sign-in that is in progress; false if there is none.</summary>
    public bool EndRequest()
    {
        if (m_SignIn is not { IsDone: false }) return false;
        m_SignIn.Stop();
        Fail(GIVEN_UP, ResponseCode.CONNECTION_ERROR);
        return true;
    }

    private void Begin(Action<VelkOAuthDTO> resultCallback, OAuthUrlType urlType, Func<string, bool> showPage)
    {
        (m_ResultCallback, m_ShowPage) = (resultCallback, showPage);
        if (m_SignIn is not { IsDone: false }) m_SignIn = Managers.StartRoutine(SignIn(urlType));
        else if (m_Attempt != null) showPage(PageOf(urlType));
    }

    private IEnumerator SignIn(OAuthUrlType urlType)
    {
        m_Attempt = null;
        var creation = new RequestResponse<VelkResponse<AuthAttemptCreationResponse>>();
        yield return AskPlatform(platform => platform.Post(creation, Attempts));
        m_Attempt = creation.m_Value?.payload;
        if (m_Attempt == null) Fail(creation.m_Code);
        else if (m_Attempt.status != PENDING) FailAsExpired();
        else if (!m_ShowPage!(PageOf(urlType))) Fail("No browser could open the page.", ResponseCode.INTERNAL_ERROR);
        else yield return WaitForPlayer(m_Attempt);
    }

    private IEnumerator WaitForPlayer(AuthAttemptCreationResponse attempt)
    {
        var (end, lostAnswers) = (Managers.World.Clock.RealTime + MostSeconds, 0);
        while (Managers.World.Clock.RealTime <= end)
        {
            var response = new RequestResponse<VelkResponse<AuthAttemptResponse>>();
            yield return AskPlatform(platform => platform.Get(response, $"{Attempts}/{attempt.id}"));
            switch (response.m_Value?.payload)
            {
                case { status: SUCCESS } answer:
                    yield return Finish(answer.authToken ?? "", attempt);
                    yield break;

                case { status: EXPIRED }:
                    FailAsExpired();
                    yield break;

                case not null:
                    lostAnswers = 0;
                    break;

                // Accept a few lost answers, so that the player, who is busy in the browser, does not have to start again.
                case null when response.m_Code.IsAway && ++lostAnswers <= MostLostAnswers:
                    break;

                default:
                    Fail(response.m_Code);
                    yield break;
            }
            yield return Wait.RealSeconds(1);
        }
        Fail("Error: Max polling attempts reached.", ResponseCode.TOO_MANY_REQUESTS);
    }

    private IEnumerator Finish(string encrypted, AuthAttemptCreationResponse attempt)
    {
        // In the background, because this takes several frames.
        var decryption = Task.Run(() => AuthTokenCipher.Decrypt(encrypted, attempt.key ?? ""));
        yield return decryption;
        if (decryption.Exception is { } cause)
        {
            Log.Error($"[VelkOAuthManager] {cause.GetBaseException().Message}");
            Fail($"Error decrypting auth token: {cause.InnerException!.Message}", ResponseCode.INTERNAL_ERROR);
            yield break;
        }
        m_ResultCallback!(new VelkOAuthDTO(decryption.Result, attempt.id, error: null, ResponseCode.SUCCESS));
    }

    private void Fail(string error, ResponseCode code) => m_ResultCallback!(new VelkOAuthDTO(authToken: null, m_Attempt?.id, error, code));

    private void FailAsExpired() => Fail("Error: Authentication attempt expired.", ResponseCode.PRECONDITION_FAILED);

    private void Fail(ResponseCode code)
    {
        if (code == ResponseCode.CONNECTION_ERROR) Fail("Error sending web request: no connection", code);
        else Fail($"An error ocurred: {code}", ResponseCode.INTERNAL_ERROR);
    }

    private static IEnumerator AskPlatform(Func<WebRequestClient, IEnumerator> ask)
    {
        var platform = PersistentManagers.m_SVRequestsManager.At(Site);
        platform.SetHeader("X-API-KEY", ProjectId);
        return ask(platform);
    }

    /// <summary>The platform's address, which is next to that of the game server.</summary>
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
        // Only send a hash: a guest's device id is their password, and browsers remember addresses.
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
}

/// <summary>The result of a sign-in.</summary>
/// <param name="authToken">Identifies the account to the game server.</param>
/// <param name="authId">The id of the attempt.</param>
/// <param name="error">Null after a success.</param>
public sealed record VelkOAuthDTO(string? authToken, string? authId, string? error, ResponseCode code);
