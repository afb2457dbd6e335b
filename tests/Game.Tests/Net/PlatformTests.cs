/*
 * Walks through signing in with a platform account against a scripted server. The game begins an
 * attempt, opens a page in the browser, polls until the attempt succeeds, decrypts the token with
 * the attempt's key, and then logs in or links the guest's game. The constructor scripts that path
 * and starts with the saved game of "ada" at level 30; the tests replace single answers, start the
 * routine with Connect, and let time pass until the popups and requests they expect have come.
 * Encrypt is the counterpart of AuthTokenCipher.Decrypt.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using UrlType = Starveil.Net.VelkOAuthManager.OAuthUrlType;

namespace Starveil.Game.Tests.Net;

/// <summary>Connecting the game with an account of the platform.</summary>
public sealed class PlatformTests : IDisposable
{
    /// <summary>
    /// The id at the end of the poll's path is the one that the answer to Begin gives out, so the
    /// two must match.
    /// </summary>
    private const string Begin = "POST /api/oauth/authentications", Poll = "GET /api/oauth/authentications/try-1";
    private const string Login = "POST auth/velk/login", Link = "POST auth/velk/link", Session = "GET players/self/session";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public PlatformTests()
    {
        m_App = new TestApp(m_Server);
        m_App.StartWithSave(player => player.m_Level = 30);
        // The key must be the one that Encrypt derives from, or the game can't read the token.
        m_Server.On(Begin, Answer.Ok(new AuthAttemptCreationResponse { id = "try-1", key = "key of try 1", status = "PENDING" }));
        // One answer gets lost.
        m_Server.On(Poll, Attempt("PENDING"), HttpStatusCode.BadGateway, Attempt("SUCCESS", Encrypt("account of ada")));
    }

    /// <summary>
    /// Fails unless exactly one page was opened, so a second press that opened another would be
    /// noticed.
    /// </summary>
    private Uri Page => Assert.Single(m_App.Host.Desktop.Browsed);

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void AGuestCanLinkTheirGameToANewAccount()
    {
        // The code contains characters with a meaning in a query. They have to arrive escaped, or
        // the code could replace the authId of the attempt.
        DeepLinkHandler.HandleReferalCode("bea&authId=another");
        m_Server.On("PUT players/self/recover", Answer.Ok());
        // The server has linked them, but its first answer gets lost.
        m_Server.On(Link, HttpStatusCode.ServiceUnavailable, Answer.Ok());
        m_Server.On(Session, Answer.Ok(new SessionResponse { velkId = "velk of ada", player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1) }));
        // Pressing the button several times makes no difference.
        Connect(UrlType.REGISTER_EMAIL);
        // Asks for a different page than the first press, so the signup address below shows that
        // the first one counts.
        Connect(UrlType.LOGIN);
        m_App.Host.Advance(1);
        Assert.True(m_App.Host.Shows(LocalizedTexts.WaitLogin));
        Assert.StartsWith("https://server.test/velk/signup?startSocial=email&lang=en&authId=try-1&deviceId=", Page.AbsoluteUri);
        Assert.EndsWith("&referral=bea%26authId%3Danother", Page.AbsoluteUri);
        Assert.DoesNotContain(DeviceIdentity.UniqueId, Page.AbsoluteUri);

        // The id comes with the session's answer, so the link has been made and the game has
        // loaded by then.
        m_App.WaitFor(() => GameUtils.PlayerLocalState.HasVelkId(), m_Errors);
        // The same decrypted token is sent twice, because the first answer was a failure.
        Assert.Equal(Enumerable.Repeat("""{"authToken":"account of ada"}""", 2), m_Server.Sent(Link).Select(sent => sent.Body));
        Assert.Equal("starveil", m_Server.Sent(Begin)[0].Headers["X-API-KEY"]);
        // The player's token for the game server must not go to the platform.
        Assert.DoesNotContain("Authorization", m_Server.Sent(Begin)[0].Headers.Keys);
    }

    /// <summary>The answer is there before the popup has appeared.</summary>
    [Fact]
    public void ASignInThatFailsAtOnceClosesItsPopup()
    {
        m_Server.On(Begin, HttpStatusCode.InternalServerError);
        Connect(UrlType.LOGIN);
        m_App.WaitFor(() => m_Server.Sent(Begin).Count > 0, m_Errors);
        m_App.Host.Advance(2);
        Assert.False(m_App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PlayersCanSignInAgainIfTheMenusWereRebuiltMeanwhile(bool isAsked)
    {
        // With only pending answers the menus are rebuilt while the sign-in still waits;
        // otherwise, while the game asks whether to leave the workshop.
        if (!isAsked) m_Server.On(Poll, Attempt("PENDING"));
        m_Server.On(Login, ScriptedServer.TokenFor("older-ada"));
        // The second round shows that nothing left over from the first one blocks a new sign-in.
        foreach (var _ in new[] { 1, 2 })
        {
            Connect(UrlType.LOGIN);
            m_App.WaitFor(() => m_App.Host.Shows(isAsked ? LocalizedTexts.LeaveWorkshop : LocalizedTexts.WaitLogin), m_Errors);
            m_App.Host.Advance(1);
            m_App.Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
            m_App.Host.Advance(1);
        }
        Assert.Equal(("ada", 0), (GameUtils.GetUserId(), m_Errors.Count("[PopupManager]")));
    }

    [Fact]
    public void SwitchingToTheGameOfAnotherAccountNeedsConfirmation()
    {
        m_Server.On(Login, ScriptedServer.TokenFor("older-ada"));
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("older-ada", level: 80, savedAt: 1) }));
        // Cancel comes first, so the check at the start of the second round proves that it changed
        // nothing and that the player can try again.
        foreach (var answer in new[] { LocalizedTexts.Cancel, LocalizedTexts.Continue })
        {
            Assert.Equal(("ada", false), (GameUtils.GetUserId(), m_App.Managers.m_PopupManager.HasAnyPopup()));
            Connect(UrlType.LOGIN);
            m_App.WaitFor(() => m_App.Host.Shows(LocalizedTexts.LeaveWorkshop), m_Errors);
            // The popup takes no answer while it opens.
            m_App.Host.Advance(1);
            Pictures.Save(m_App.Host, "leave-workshop");
            m_App.Host.Tap(answer);
            m_App.Host.Advance(1);
        }
        m_App.WaitFor(() => GameUtils.PlayerData is { m_Level: 80 }, m_Errors);
        Assert.Equal("older-ada", GameUtils.GetUserId());
        // The guest's game stays where it was.
        Assert.Contains("\"m_Level\":30", File.ReadAllText(JsonFileUtility.GetDataPath("ada")));
    }

    /// <summary>
    /// An unknown account (NotFound) leads on to linking, which the conflict then rejects. Any link
    /// would succeed in the second case, so the error shows that a bad request stops before it.
    /// </summary>
    [Theory]
    [InlineData(HttpStatusCode.NotFound, HttpStatusCode.Conflict, "This workshop or this account is already linked")]
    [InlineData(HttpStatusCode.BadRequest, HttpStatusCode.OK, "That didn't work:BAD_REQUEST That didn't work : 2")]
    public void ARejectedAccountShowsAnErrorAndChangesNothing(HttpStatusCode login, HttpStatusCode link, string message)
    {
        m_Server.On(Login, login);
        m_Server.On(Link, link);
        Connect(UrlType.BOTH);
        m_App.WaitFor(() => m_App.Host.Shows(message), m_Errors);
        m_App.Host.Advance(1);
        Assert.Equal(("ada", false, false), (GameUtils.GetUserId(), m_App.Managers.m_Reloading, m_App.Managers.m_PopupManager.HasAnyPopup()));
    }

    [Fact]
    public void ACancelledSignInDoesNotAffectTheNextOne()
    {
        m_Server.On(Poll, Attempt("PENDING"));
        // The first attempt doesn't get a response yet.
        m_Server.Delay(Begin);
        // This attempt is cancelled while its beginning is still unanswered.
        Connect(UrlType.LOGIN);
        m_App.Host.Advance(1);
        m_App.Host.Tap(LocalizedTexts.Cancel);
        m_App.Host.Advance(1);

        Connect(UrlType.LOGIN);
        m_App.Host.Advance(1);
        // Holds back a poll of the second attempt, so that its answer can arrive after the
        // cancellation.
        var delay = m_Server.Delay(Poll);
        m_App.Host.Advance(1);
        m_App.Host.Tap(LocalizedTexts.Cancel);
        m_App.WaitFor(() => !m_App.Managers.m_PopupManager.HasAnyPopup());

        // The result of the first attempt must not be used for the second one.
        m_Server.On(Poll, Attempt("SUCCESS", Encrypt("account of ada")));
        // The third attempt can't get beyond its beginning, so a login could only come from the
        // late answer that is released next.
        m_Server.Delay(Begin);
        Connect(UrlType.LOGIN);
        delay.SetResult();
        m_App.Host.Advance(1);
        Assert.Empty(m_Server.Sent(Login));
    }

    [Fact]
    public void ASignInTimesOutAfterTenMinutes()
    {
        m_Server.On(Poll, Attempt("PENDING"));
        var results = new List<VelkOAuthDTO>();
        m_App.Managers.m_OauthManager.Authenticate(results.Add, UrlType.LOGIN);
        // One second per frame: nothing may have happened after 590 seconds, and at 605 the limit
        // of 600 has passed.
        for (var i = 0; i < 590; i++) m_App.Host.World.Frame(1);
        Assert.Empty(results);
        for (var i = 0; i < 15; i++) m_App.Host.World.Frame(1);
        Assert.Equal(ResponseCode.TOO_MANY_REQUESTS, Assert.Single(results).code);
        // False because the timeout has already ended the request.
        Assert.False(m_App.Managers.m_OauthManager.EndRequest());
    }

    [Fact]
    public void OnlyTokensEncryptedByThePlatformAreAccepted()
    {
        // An empty text is still a valid token, and zeros at the end of a text are dropped.
        Assert.Equal("", AuthTokenCipher.Decrypt(Encrypt(""), "key of try 1"));
        Assert.Equal("Zoë", AuthTokenCipher.Decrypt(Encrypt("Zoë\0\0"), "key of try 1"));
        // Not every salt is a text.
        Assert.Equal("Zoë", AuthTokenCipher.Decrypt(Encrypt("Zoë", salt: 0xC3), "key of try 1"));

        var token = Convert.FromBase64String(Encrypt("Zoë"));
        // One place in each part: 0 in the salt, 16 in the nonce, 28 in the encrypted text and the
        // last byte in the tag. Flipping a single bit of any of them must be noticed.
        foreach (var place in new[] { 0, 16, 28, token.Length - 1 })
        {
            var changed = (byte[])token.Clone();
            changed[place] ^= 1;
            AssertRefused(Convert.ToBase64String(changed), "Decryption failed due to cryptographic error.");
        }
        // Salt, nonce and tag alone take 16 + 12 + 16 = 44 bytes, so 43 are too few to be taken
        // apart, which gives a different message.
        AssertRefused(Convert.ToBase64String(token[..43]), "An error occurred during decryption.");
        AssertRefused("Zoë", "Invalid input format. Expected Base64 string.");

        static void AssertRefused(string encrypted, string message) =>
            Assert.Equal(message, Assert.Throws<InvalidDataException>(() => AuthTokenCipher.Decrypt(encrypted, "key of try 1")).Message);
    }

    /// <summary>
    /// Only starts the routine; it proceeds as the test lets frames pass.
    /// </summary>
    private void Connect(UrlType urlType) => m_App.Managers.StartRoutine(LoginApi.ConnectPlatformAccount(urlType));

    private static Answer Attempt(string status, string? token = null) =>
        Answer.Ok(new AuthAttemptResponse { id = "try-1", status = status, authToken = token });

    /// <summary>Encrypts a text as the platform does it.</summary>
    private static string Encrypt(string text, byte salt = (byte)'s')
    {
        var salts = Enumerable.Repeat(salt, 16).ToArray();
        // The key is derived from the salt after a round trip through text. Sixteen times 's'
        // stays the same, but 0xC3 alone isn't valid UTF-8, so each becomes a replacement
        // character of three bytes, 48 in all.
        var saltText = Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(salts));
        var key = Rfc2898DeriveBytes.Pbkdf2("key of try 1"u8, saltText, 100_000, HashAlgorithmName.SHA256, 32);
        var (plain, nonce, tag) = (Encoding.UTF8.GetBytes(text), RandomNumberGenerator.GetBytes(12), new byte[16]);
        var cipher = new byte[plain.Length];
        using var aes = new AesGcm(key, 16);
        aes.Encrypt(nonce, plain, cipher, tag);
        // The salt goes out as raw bytes, not as the text used for the key, so the reader has to
        // repeat the round trip. The lengths of salt, nonce and tag are fixed, which leaves the
        // middle as the encrypted text.
        return Convert.ToBase64String([.. salts, .. nonce, .. cipher, .. tag]);
    }
}
