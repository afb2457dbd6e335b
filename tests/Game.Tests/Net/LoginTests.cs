/*
 * Tests which game the player ends up with when a login brings together a local game, an account
 * and the server's copy. The scripted server plays the authentication, recover and session
 * requests, and its list of requests shows which path the login took. A test first sets up the
 * local side with SignIn, PlayOffline and Restart, then scripts the answers, and finally calls
 * Login, which waits for the result code. After RELOAD, the caller has to drop the loaded player
 * and log in again. Games without an account are kept under the id "local".
 */
using System.Net;
using System.Text.Json.Nodes;
using Starveil.App;
using Starveil.Net;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using Request = Starveil.Game.Tests.Net.ScriptedServer.Request;

namespace Starveil.Game.Tests.Net;

public sealed class LoginTests : IDisposable
{
    private const string GuestLogin = "POST auth/guest/login", GuestRegister = "POST auth/guest/register";
    private const string Session = "GET players/self/session", Recover = "PUT players/self/recover";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public LoginTests()
    {
        m_App = new TestApp(m_Server);
        // The data collection has to be loaded before the rules can work with a player, and the
        // cloud manager is set up before a login. Restart repeats both steps.
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded, m_Errors);
        m_App.Managers.m_CloudManager.Setup();
        AcceptLicence();
    }

    /// <summary>
    /// Both are looked up on each access, because a login can put another player object in place
    /// and a restart brings new managers. A stored reference could be out of date.
    /// </summary>
    private GameLogicManager Rules => m_App.Managers.m_OrrinDataManager.m_GameLogicManager;
    private PlayerData? Played => Rules.m_PlayerData;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ANewPlayerIsRegisteredOnceAndStaysSignedIn()
    {
        // The guest login is left unscripted, so the server doesn't know this device and the game
        // goes on to register it.
        m_Server.On(GuestRegister, ScriptedServer.TokenFor("ada"));
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1), suggestedAB = Global.ABTestingIDs.B }));
        Assert.Equal(ResponseCode.SUCCESS, Login());

        Assert.Equal([GuestLogin, GuestRegister, Session], m_Server.Requests.Select(request => request.Name));
        var (register, session) = (m_Server.Requests[1], m_Server.Requests[2]);
        // The date sent is the moment at which the constructor accepted the licence, as the clock
        // hasn't moved since.
        Assert.Equal(m_App.Host.Clock.UtcNow, register.Read<JsonObject>()["eulaDate"]!.GetValue<DateTimeOffset>());
        Assert.StartsWith("Bearer ", register.Headers["Authorization"]);
        // The registration already carries a token, but the session has to use the one that the
        // registration returned.
        Assert.NotEqual(register.Headers["Authorization"], session.Headers["Authorization"]);
        Assert.Equal(register.Read<JsonObject>()["deviceId"]!.GetValue<string>(), session.Headers["DeviceId"]);
        Assert.Equal(("ada", Global.ABTestingIDs.B, Kind.START_SESSION),
            (Played!.id, Played.abSelection, Played.m_PendingEventsToValidate![^1].m_Event));

        // In the next run, the player is still signed in, and the saved game can be loaded without a connection.
        m_Server.Requests.Clear();
        // After the restart there is no login or registration request, since the account is
        // remembered. The saved game is sent to recover before the session is requested.
        Restart();
        Assert.Equal("ada", GameUtils.GetUserId());
        Assert.NotNull(Rules.LoadLocal(JsonFileUtility.GetPlayerDataFilePath()));
        m_Server.On(Recover, Answer.Ok());
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1, savedAt: 1) }));
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal([Recover, Session], m_Server.Requests.Select(request => request.Name));
    }

    [Fact]
    public void AGuestWhomTheServerKnowsGetsTheirGameBack()
    {
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        // The server's level 30 game is taken as it is, without a registration or an upload. The
        // hash of the PIN goes to the local state, not into the player's data.
        m_Server.On(Session,
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1), parentalControlPinHash = "hash" }));
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal((30, "hash"), (Played!.m_Level, Rules.m_PlayerLocalState.m_ParentalControlPinHash));
        Assert.Equal([GuestLogin, Session], m_Server.Requests.Select(request => request.Name));
    }

    /// <summary>The server has lost its data, or it is a different server.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGameThatTheServerHasLostIsMovedToANewAccount(bool isPlayed)
    {
        SignIn("old");
        PlayOffline(level: 40, id: "old");
        // If the game isn't being played, it exists only on disk, and the login has to find it
        // there.
        if (!isPlayed) Restart();
        // Refreshing the old account's token is refused with 401, which makes the game register a
        // new account.
        m_Server.On("POST cloud/auth/refresh", HttpStatusCode.Unauthorized);
        // Recover accepts only tokens of the new account, so an upload under the old one can't
        // make the test pass.
        m_Server.On(Recover, request => request.Headers["Authorization"].StartsWith("Bearer new ") ? Answer.Ok() : HttpStatusCode.Unauthorized);
        m_Server.On(GuestRegister, ScriptedServer.TokenFor("new"));
        // The first session belongs to the fresh account at level 1. After the upload, the second
        // one returns the moved game at level 40.
        m_Server.On(Session,
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("new", level: 1) }),
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("new", level: 40, savedAt: 1) }));
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal(("new", "new", 40), (GameUtils.GetUserId(), Played!.id, Played.m_Level));
        // The old account's file must be gone, otherwise the same game would exist twice.
        Assert.Equal(["new.dat"], Directory.GetFiles(m_App.Managers.DataFolder.Path, "*.dat").Select(Path.GetFileName));
    }

    [Fact]
    public void AGamePlayedWithoutAnAccountIsUploadedAtLogin()
    {
        PlayOffline(level: 7);
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        // The server's player has no savedAt, so it is a fresh account and not a saved game. That
        // is why the local level 7 is uploaded instead of being replaced.
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1) }));
        // The answer adds a journal entry while the upload is under way. The entry must survive,
        // because the uploaded document can't contain it.
        m_Server.On(Recover, WhileThePlayerGoesOn);
        Assert.Equal(ResponseCode.SUCCESS, Login());

        var sent = m_Server.Sent(Recover).Single();
        // The uploaded document already has the id of the account, so the game is renamed from
        // "local" to "ada" before it is sent.
        var document = JsonNode.Parse(sent.Read<ValidateDataRequest>().playerDataString!)!;
        Assert.Equal(("ada", 7), ((string?)document["id"], (int)document["m_Level"]!));
        // The request names the build that last saved the game, as set by PlayOffline, not the
        // build that is running.
        Assert.Equal("GOOGLE_0.9.0", sent.Headers["Build"]);
        Assert.Equal(("ada", 7), (Played!.id, Played.m_Level));
        // The server has already received the start of the session, but not the later entries.
        Assert.Equal([Kind.SET_PROFILE], Played.m_PendingEventsToValidate!.Select(entry => entry.m_Event));
        Assert.False(File.Exists(JsonFileUtility.GetDataPath("local")));
        Assert.Contains("\"id\":\"ada\"", File.ReadAllText(JsonFileUtility.GetDataPath("ada")));
    }

    [Fact]
    public void AGameOfThePreviousRunIsUploadedAtLogin()
    {
        PlayOffline(level: 7);
        // Unlike the test above, nothing is in memory at the login, so the local game has to come
        // from its file.
        Restart();
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        m_Server.On(Recover, Answer.Ok());
        m_Server.On(Session,
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1) }),
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 7, savedAt: 1) }));
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal(7, Played!.m_Level);
        Assert.False(File.Exists(JsonFileUtility.GetDataPath("local")));
    }

    [Fact]
    public void AGameOnTheServerWinsOverOneWithoutAnAccount()
    {
        PlayOffline(level: 7);
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        // A failed request in between must not change which game wins.
        m_Server.On(Session, HttpStatusCode.ServiceUnavailable,
            Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1) }));
        // The failed attempt leaves the local game in play. It must not mark that game as
        // belonging to the account, or it would win over level 30 the next time.
        Assert.Equal(ResponseCode.SERVICE_UNAVAILABLE, Login());
        Assert.Equal(7, Played!.m_Level);
        Assert.Equal(ResponseCode.RELOAD, Login());
        // The old game is saved once more after the decision, as can happen before a reload. That
        // must not bring it back at the next login.
        Rules.Save();
        Rules.SetPlayerData(null, "", OnSave: null, saveLocal: true);
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal(30, Played!.m_Level);
        // The other game is renamed, not deleted.
        Assert.Contains("\"m_Level\":7", File.ReadAllText(JsonFileUtility.GetDataPath("local") + ".discarded-1"));
    }

    [Theory]
    [InlineData(HttpStatusCode.BadRequest, ResponseCode.RECOVER_FAILED)]
    [InlineData((HttpStatusCode)521, ResponseCode.SUCCESS)]
    public void ARejectedGameFailsTheLoginExceptOnAVersionMismatch(HttpStatusCode verdict, ResponseCode code)
    {
        SignIn("ada");
        PlayOffline(level: 7, id: "ada");
        m_Server.On(Recover, verdict);
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 5, savedAt: 1) }));
        Assert.Equal(code, Login());
        Assert.Equal(7, Played!.m_Level);
        Assert.Equal(code == ResponseCode.SUCCESS, m_Server.Sent(Session).Count > 0);
    }

    /// <summary>A proxy has refused a request, but the server still knows the player. The game repeats requests whose token was refused.</summary>
    [Theory]
    [InlineData(Recover, HttpStatusCode.NotFound, 1)]
    [InlineData(Recover, HttpStatusCode.Unauthorized, 2)]
    [InlineData(Recover, HttpStatusCode.Forbidden, 1)]
    [InlineData(Session, HttpStatusCode.NotFound, 1)]
    public void ABriefRefusalCostsNoProgress(string request, HttpStatusCode refusal, int times)
    {
        // The account and the local game both belong to "ada", so the login starts with an upload
        // rather than a guest login.
        SignIn("ada");
        PlayOffline(level: 7, id: "ada");
        // The guest login still returns "ada", which lets the game find out that the account
        // exists after a refusal.
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        var answers = new Dictionary<string, Answer>
        {
            [Recover] = Answer.Ok(),
            [Session] = Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 7, savedAt: 1) }),
        };
        // The refusal comes first, as often as given, and then the normal answer. With 401 it
        // comes twice, so that the automatic repeat is refused as well. The other request gets its
        // normal answer at once.
        foreach (var (name, answer) in answers) m_Server.On(name, [.. Enumerable.Repeat<Answer>(refusal, name == request ? times : 0), answer]);
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal(("ada", "ada", 7), (GameUtils.GetUserId(), Played!.id, Played.m_Level));
    }

    /// <summary>The game then continues without the server at once, instead of trying again behind the loading screen.</summary>
    [Theory]
    [InlineData("POST cloud/auth/refresh")]
    [InlineData(Recover)]
    public void AProxyThatFindsNoServerMeansThatTheServerIsAway(string request)
    {
        SignIn("ada");
        PlayOffline(level: 7, id: "ada");
        // Unlike a 401, a 404 from the token refresh says nothing about the account. The player
        // therefore stays "ada" and isn't moved to a new account.
        m_Server.On(request, HttpStatusCode.NotFound);
        Assert.Equal(ResponseCode.SERVICE_UNAVAILABLE, Login());
        Assert.Equal("ada", GameUtils.GetUserId());
    }

    [Fact]
    public void AGameWithAHigherLevelOnTheServerReplacesTheLocalOne()
    {
        SignIn("ada");
        PlayOffline(level: 7, id: "ada");
        m_Server.On(Recover, Answer.Ok());
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 30, savedAt: 1) }));
        // The upload is accepted, but the session returns level 30 against the local 7. The login
        // doesn't swap the game under the player but asks for a reload, which the next line
        // carries out.
        Assert.Equal(ResponseCode.RELOAD, Login());
        Rules.SetPlayerData(null, "", OnSave: null, saveLocal: true);
        Assert.Equal(ResponseCode.SUCCESS, Login());
        Assert.Equal(30, Played!.m_Level);
    }

    [Fact]
    public void ALoginWithoutAConnectionKeepsTheLocalGame()
    {
        SignIn("ada");
        PlayOffline(level: 7, id: "ada");
        // The number of journal entries is noted first, since a failed login may neither drop
        // entries nor add one for the start of a session.
        var journal = Played!.m_PendingEventsToValidate!.Count;
        m_Server.IsReachable = false;
        Assert.Equal(ResponseCode.CONNECTION_ERROR, Login());
        Assert.Equal((7, journal), (Played.m_Level, Played.m_PendingEventsToValidate.Count));
    }

    [Fact]
    public void AGameOfAnUnsupportedBuildIsNotUploaded()
    {
        PlayOffline(level: 7);
        Restart();
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        // The first session request names the build of the saved game and is refused with 412. The
        // game then repeats it with its own build and leaves out the upload.
        m_Server.On(Session, HttpStatusCode.PreconditionFailed, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1) }));
        Assert.Equal(ResponseCode.SUCCESS, Login());
        var builds = m_Server.Sent(Session).Select(sent => sent.Headers["Build"]);
        Assert.Equal(["GOOGLE_0.9.0", PersistentManagers.GetBuildVersion(withGroup: false)], builds);
        Assert.Empty(m_Server.Sent(Recover));
    }

    /// <summary>
    /// The user id becomes part of a file name, as in "new.dat", so it can't be empty or contain a
    /// path. "local" is already taken by games without an account.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("local")]
    [InlineData("../../etc/passwd")]
    public void ALoginWithAnInvalidUserIdFails(string userId)
    {
        m_Server.On(GuestLogin, ScriptedServer.TokenFor(userId));
        Assert.Equal(ResponseCode.INTERNAL_ERROR, Login());
        Assert.Equal("local", GameUtils.GetUserId());
    }

    [Fact]
    public void AFailedRegistrationLeavesNobodySignedIn()
    {
        // As the guest login is unscripted, the login reaches the registration, and its failure
        // must leave the id at "local".
        m_Server.On(GuestRegister, HttpStatusCode.InternalServerError);
        Assert.Equal(ResponseCode.INTERNAL_SERVER_ERROR, Login());
        Assert.Equal("local", GameUtils.GetUserId());
    }

    /// <summary>
    /// Answers an upload, but first adds an entry to the journal of the player in memory, as if the
    /// game went on during the request.
    /// </summary>
    private Answer WhileThePlayerGoesOn(Request request)
    {
        Rules.m_PlayerData!.m_PendingEventsToValidate!.Add(new PlayerData.PendingEvents { m_Event = Kind.SET_PROFILE });
        return Answer.Ok();
    }

    /// <summary>
    /// Runs one login to its end and returns its code. The message is ignored, and the result stays
    /// null until the callback has come, which ends the wait.
    /// </summary>
    private ResponseCode Login()
    {
        ResponseCode? result = null;
        m_App.Managers.StartRoutine(LoginApi.Login(m_App.Managers.m_CloudManager, Rules, (code, _) => result = code));
        m_App.WaitFor(() => result != null, m_Errors);
        return result!.Value;
    }

    private void AcceptLicence() => m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));

    private void Restart()
    {
        // The preferences are saved before the restart, since the accepted licence is stored there
        // and isn't set again afterwards.
        m_App.Preferences.Save();
        m_App.Restart(TimeSpan.FromMinutes(1));
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded, m_Errors);
        m_App.Managers.m_CloudManager.Setup();
    }

    /// <summary>
    /// Signs in through the cloud handler alone, with the user id as the token. No session is
    /// requested and no game is loaded, so the login under test still has all of that to do.
    /// </summary>
    private void SignIn(string userId)
    {
        m_App.Run(m_App.Managers.m_CloudManager.m_CloudHandler.SignInCustomToken(userId, (_, _) => { }));
    }

    private void PlayOffline(int level, string id = "local")
    {
        var player = TestApp.CreatePlayer(id, level);
        // This is deliberately not the running build, so that tests can tell from the Build header
        // which of the two a request has named.
        player.lastBuild = "GOOGLE_0.9.0";
        LoginApi.AdoptPlayerData(Rules, player);
    }
}
