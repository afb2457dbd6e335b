/*
 * Drives the whole start of the game on a headless host: licence, saved game, server info, login
 * and menus. The server is absent (null), unreachable, or scripted to give certain answers. Open
 * starts as a new player at once, whereas OpenWithSave only prepares a licence and a save, so that
 * a test can damage files or script answers before it calls Start. The tests then wait for a
 * notice or a stage, answer it, and check the player, the files and the requests sent.
 */
using System.Net;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.App.Managers;

/// <summary>The way from the first frame to the menus, with and without a server.</summary>
public sealed class StartTests : IDisposable
{
    private const string GuestLogin = "POST auth/guest/login", Session = "GET players/self/session", Info = "GET server/info";

    private readonly ScriptedServer m_Server = new();
    private readonly ErrorLog m_Errors = new();
    /// <summary>
    /// Set by Open or OpenWithSave and not by the constructor, so App and Host can be used only
    /// after one of them. Dispose copes with a test that fails earlier.
    /// </summary>
    private TestApp? m_App;

    private TestApp App => m_App!;
    private HeadlessHost Host => App.Host;

    public void Dispose()
    {
        m_App?.Dispose();
        m_Errors.Dispose();
    }

    [Fact]
    public void ANewPlayerAcceptsTheLicenceOnceAndIsInTheFirstLevel()
    {
        Open(server: null);
        App.WaitFor(() => Host.Shows("Accept"));
        Host.Advance(1);
        Pictures.Save(Host, "licence");
        // No player exists before the licence is accepted.
        Assert.Null(GameUtils.PlayerData);
        Host.Tap("Accept");
        // A new player goes straight into a level, without passing through the menus.
        App.WaitFor(() => GameMenusManager.Instance is { IsInGameplay: true });
        Assert.Equal((1, "local"), (GameUtils.PlayerData!.m_Level, GameUtils.PlayerData.id));
        Assert.Equal(GameUtils.GameLogic.GetJewelCurrentValue(GameUtils.PlayerData.m_CurrentJewel!), GameUtils.PlayerData.GetTotalWealth());
        // Accepting stores the date under this key. The key's presence is what keeps the licence
        // away after the restart, and declining leaves it unset.
        Assert.Equal(Host.Clock.UtcNow.Date, MessageJson.FromJson<DateTimeOffset>(App.Preferences.GetText(DeviceIdentity.UniqueId)).Date);

        App.Restart(TimeSpan.FromDays(1));
        Start();
        WaitForPlayer();
        Assert.False(Host.Shows("Accept"));
    }

    [Fact]
    public void DecliningTheLicenceClosesTheGame()
    {
        Open(server: null);
        App.WaitFor(() => Host.Shows("Decline"));
        Host.Advance(1);
        Host.Tap("Decline");
        Assert.True(Host.World.IsClosing);
        Assert.False(App.Preferences.Has(DeviceIdentity.UniqueId));
    }

    [Theory]
    [InlineData("half a docum", true, 7)]
    [InlineData("half a docum", false, 1)]
    [InlineData("{}", true, 7)]
    [InlineData("""{"m_Level":30}""", true, 7)]
    [InlineData("""{"m_Jewels":[{}]}""", false, 1)]
    public void ADamagedSaveIsSetAsideAndThePlayerIsTold(string damaged, bool hasPreviousCopy, int level)
    {
        OpenWithSave(server: null, player => player.m_Level = 7);
        var path = JsonFileUtility.GetPlayerDataFilePath();
        // SafeFile.Write keeps the file it replaces, here the save with level 7, as a previous
        // copy. WriteAllText overwrites the only save, so the player starts again at level 1. Text
        // that is valid JSON counts as damaged as well if the player in it is incomplete, such as
        // "{}".
        if (hasPreviousCopy) SafeFile.Write(path, damaged);
        else File.WriteAllText(path, damaged);

        Start();
        Reply(StartTexts.SaveDamaged, hasPreviousCopy ? StartTexts.SaveRestored : StartTexts.SaveLost, LocalizedTexts.Accept);
        WaitForPlayer();
        Assert.Equal(level, GameUtils.PlayerData.m_Level);
        // The damaged text is kept unchanged under a new name.
        Assert.Equal(damaged, File.ReadAllText(path + ".damaged-1"));
    }

    /// <summary>A virus scanner or another user may have locked the file.</summary>
    [Theory]
    [InlineData("local.dat")]
    [InlineData("account.json")]
    public void TheStartCanBeRetriedIfAFileIsLocked(string name)
    {
        OpenWithSave(server: null, player => player.m_Level = 7);
        var path = App.Managers.DataFolder.PathOf(name);
        // FileShare.None shuts out any other opening of the file, also from this process.
        // OpenOrCreate is needed because account.json may not exist yet.
        using (new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
        {
            Start();
            // The first notice is answered while the file is still locked, so it has to come back.
            // The second is left open and answered after the lock is gone.
            for (var i = 0; i < 2; i++)
            {
                WaitForNotice(StartTexts.SaveDamaged);
                Assert.Contains(name, Host.Describe());
                if (i == 0) Host.Tap(LocalizedTexts.MenusTryAgain);
            }
        }
        // Opening the lock may have created an empty account.json, which would get in the way of
        // the next try. If there is none, Delete does nothing.
        File.Delete(App.Managers.DataFolder.PathOf("account.json"));
        Host.Tap(LocalizedTexts.MenusTryAgain);
        WaitForPlayer();
        Assert.Equal(7, GameUtils.PlayerData.m_Level);
    }

    [Fact]
    public void AFailedSaveIsRetriedUntilItSucceeds()
    {
        OpenWithSave(server: null);
        Start();
        WaitForMenus();
        App.CloseWhatWaitsAtHome();
        var path = JsonFileUtility.GetPlayerDataFilePath();
        // A save is first written to a file with this ending. A directory of the same name makes
        // that step fail.
        var obstacle = Directory.CreateDirectory(path + ".new");
        GameUtils.PlayerData.m_Username = "Ada";
        GameUtils.GameLogic.Save();
        WaitForNotice(StartTexts.SaveDamaged);
        Assert.True(Host.Shows(StartTexts.SaveFailed));
        obstacle.Delete();
        // Nobody answers the notice: the game has to repeat the save by itself once the obstacle
        // is gone.
        App.WaitFor(() => File.ReadAllText(path).Contains("Ada"));

        obstacle.Create();
        GameUtils.PlayerData.m_Username = "Bea";
        GameUtils.GameLogic.Save();
        obstacle.Delete();
        // No frame runs after the obstacle is removed, so closing the host has to write what is
        // still unsaved.
        Host.Dispose();
        Assert.Contains("Bea", File.ReadAllText(path));
    }

    [Fact]
    public void ASaveOfAnotherBuildOpensAtOnceWhenThereIsNoServer()
    {
        OpenWithSave(server: null, player => player.lastBuild = "GOOGLE_0.9.0.2");
        Start();
        WaitForPlayer();
        // With no server at all there is nothing to wait for, so the save of the other build is
        // opened without a question.
        Assert.False(App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Fact]
    public void ASaveOfAnotherBuildWaitsForTheServerWhenThereIsOne()
    {
        OpenWithSave(m_Server, player => player.lastBuild = "GOOGLE_0.9.0.2");
        // Unreachable is not the same as absent: the game expects this server and doesn't open the
        // save without it. Trying again in the same state leads to the same notice.
        m_Server.IsReachable = false;
        Start();
        Reply(LocalizedTexts.LocalVersionMissmatch, LocalizedTexts.LocalDataOutdated, LocalizedTexts.MenusTryAgain);
        WaitForNotice(LocalizedTexts.LocalVersionMissmatch);
        Assert.Null(GameUtils.PlayerData);

        m_Server.IsReachable = true;
        m_Server.On("PUT players/self/recover", Answer.Ok());
        LetPlayerIn(level: 30);
        Host.Tap(LocalizedTexts.MenusTryAgain);
        WaitForPlayer();
        Assert.True(App.Managers.IsOnline());
    }

    [Fact]
    public void TheStartCanBeRetriedAfterAServerError()
    {
        OpenWithSave(m_Server);
        // The first request gets the 500 and the second the real answer. Its redirect is reported
        // in the log but doesn't stop the login, and its flags still take effect.
        m_Server.On(Info, HttpStatusCode.InternalServerError,
            Answer.Ok(new ServerInfoResponse { redirect = "ELSEWHERE", flags = new() { ["FACEBOOK"] = true } }));
        LetPlayerIn(level: 30);
        Start();
        Reply(LocalizedTexts.NetworkError, LocalizedTexts.ConnectionError, LocalizedTexts.MenusTryAgain);
        WaitForPlayer();
        Assert.True(App.Managers.IsOnline() && App.Managers.m_OrrinDataManager.GetFlag("FACEBOOK"));
        Assert.Contains("ELSEWHERE", m_Errors.ToString());
    }

    [Theory]
    [InlineData("<html><h1>502 Bad Gateway</h1></html>")]
    [InlineData("""{"payload":{"urls":{"DEF""")]
    [InlineData(null)]
    public void TheSavedGameOpensIfTheServersResponseIsInvalidOrMissing(string? reply)
    {
        OpenWithSave(m_Server);
        foreach (var request in new[] { Info, GuestLogin }) m_Server.On(request, new Answer(HttpStatusCode.OK, reply ?? ""));
        // A null reply stands for a server that doesn't answer: the request stays open until the
        // game gives up. One Delay covers one request, so the second try needs another.
        if (reply == null) m_Server.Delay(Info);
        Start();
        WaitForNotice(LocalizedTexts.NetworkError);
        if (reply == null) m_Server.Delay(Info);
        Host.Tap(LocalizedTexts.MenusTryAgain);
        WaitForMenus();
        // Level 2 is the one that OpenWithSave gives the local save.
        Assert.Equal(2, GameUtils.PlayerData.m_Level);

        // The game keeps trying to reach the server without disturbing the player.
        App.CloseWhatWaitsAtHome();
        Host.Advance(120);
        // Two minutes of play must bring further logins beyond the first ones, and none of the
        // failures may open a popup.
        Assert.True(m_Server.Sent(GuestLogin).Count > 2);
        Assert.False(App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOutdatedBuildOpensTheStorePageAndCloses(bool isToldBeforeTheLogin)
    {
        OpenWithSave(m_Server);
        // The game learns that it is outdated either from the forced version in the server info
        // or, when that is empty, from the 412 that answers the login. Both have to end in the
        // same notice, the same page and the closing of the game.
        m_Server.On(Info, Answer.Ok(new ServerInfoResponse
        {
            urls = new() { ["SV_GOOGLE_PLAY"] = "https://store.test/starveil" },
            lastForcedVersion = isToldBeforeTheLogin ? "99.0" : "",
        }));
        m_Server.On(GuestLogin, HttpStatusCode.PreconditionFailed);
        Start();
        Reply(LocalizedTexts.UpdateRequired, LocalizedTexts.UpdateRequiredMessage, LocalizedTexts.UpdateRequiredConfirm);
        App.WaitFor(() => Host.World.IsClosing);
        // Single also makes sure that the page is opened only once.
        Assert.Equal("https://store.test/starveil", Assert.Single(Host.Desktop.Browsed).AbsoluteUri);
        Assert.Null(GameUtils.PlayerData);
    }

    [Fact]
    public void AnOutdatedBuildDoesNotLogInAfterReconnecting()
    {
        OpenWithSave(m_Server);
        m_Server.IsReachable = false;
        App.LogIn(m_Errors);
        m_Server.IsReachable = true;
        m_Server.On(Info, Answer.Ok(new ServerInfoResponse { lastForcedVersion = "99.0" }));
        Reply(LocalizedTexts.UpdateRequired, LocalizedTexts.UpdateRequiredMessage, LocalizedTexts.UpdateRequiredConfirm);
        App.WaitFor(() => Host.World.IsClosing);
        // After reconnecting, the server info is evaluated before the login, so the forced version
        // keeps the login request from being sent.
        Assert.Empty(m_Server.Sent(GuestLogin));
    }

    [Theory]
    [InlineData(true, 30)]
    [InlineData(false, 2)]
    public void ARejectedLoginIsRetriedTwiceBeforeAnErrorIsShown(bool isMended, int level)
    {
        OpenWithSave(m_Server);
        m_Server.On(Info, Answer.Ok(new ServerInfoResponse()));
        m_Server.On(GuestLogin, HttpStatusCode.BadRequest);
        Start();
        WaitForNotice(LocalizedTexts.Error);
        // Three requests are the first one and its two repeats.
        Assert.Equal(3, m_Server.Sent(GuestLogin).Count);
        if (isMended) LetPlayerIn(level: 30);
        Host.Tap(LocalizedTexts.MenusTryAgain);
        WaitForPlayer();
        // If the server has been mended, the next try logs in and brings level 30. Otherwise the
        // game opens the local save with level 2 and stays offline.
        Assert.Equal((isMended, level), (App.Managers.IsOnline(), GameUtils.PlayerData.m_Level));
    }

    [Theory]
    [InlineData(HttpStatusCode.InternalServerError)]
    [InlineData(HttpStatusCode.ServiceUnavailable)]
    [InlineData(HttpStatusCode.TooManyRequests)]
    [InlineData(HttpStatusCode.BadGateway)]
    public void TheGameStartsWithoutANoticeIfTheServerIsUnavailable(HttpStatusCode status)
    {
        OpenWithSave(m_Server);
        m_Server.On(Info, Answer.Ok(new ServerInfoResponse()));
        m_Server.On(GuestLogin, status);
        App.LogIn(m_Errors);
        // These statuses count as an unavailable server and not as a rejection, so there is one
        // login request without quick repeats, and the local save opens.
        Assert.Equal((2, 1), (GameUtils.PlayerData.m_Level, m_Server.Sent(GuestLogin).Count));
        Assert.False(App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Fact]
    public void ThePlayerIsLoggedInDuringPlayOnceTheServerIsReachable()
    {
        OpenWithSave(m_Server);
        m_Server.IsReachable = false;
        App.LogIn(m_Errors);
        Assert.False(App.Managers.IsOnline());
        Host.Advance(30);
        Assert.Empty(m_Server.Requests);

        m_Server.IsReachable = true;
        m_Server.On("PUT players/self/recover", Answer.Ok());
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level: 1) }));
        // Keeps the object in use before the login. Logging in during play has to change this
        // object and not replace it, so that whoever holds it sees the new id.
        var played = GameUtils.PlayerData;
        App.WaitFor(() => played.id == "ada");
        Assert.Same(played, GameUtils.PlayerData);
    }

    [Fact]
    public void AReloadRecreatesTheMenusAndCanBeRetriedAfterAFailure()
    {
        OpenWithSave(server: null);
        Start();
        WaitForMenus();
        var (menus, player, popups) = (GameMenusManager.Instance, GameUtils.PlayerData, App.Managers.m_PopupManager);
        var failures = 1;
        Host.World.Faults.Reported += (_, _) => { };
        // The first call finds 1, throws and leaves 0, so the second call creates the menus.
        App.Managers.m_SceneController.m_MenusScene = () => failures-- > 0 ? throw new InvalidDataException("No such picture") : MenusScene.Create();
        App.Managers.Reload();
        // The second call comes while the first reload is running and must not start another.
        // Otherwise two sets of menus could remain.
        App.Managers.Reload();
        WaitForNotice(LocalizedTexts.Error);
        // The old menus are already gone when the notice appears, so the retry has to build them
        // from nothing.
        Assert.True(menus.IsDestroyed);
        Host.Tap(LocalizedTexts.MenusTryAgain);
        App.WaitFor(() => !App.Managers.m_Reloading, m_Errors);
        WaitForMenus();
        // A reload reads the player again but keeps the popup manager, which has to show the
        // notice in the meantime.
        Assert.NotSame(player, GameUtils.PlayerData);
        Assert.Same(popups, App.Managers.m_PopupManager);
        Assert.Single(Host.Root.GetComponentsInChildren<GameMenusManager>());
        Assert.True(App.Managers.m_InputManager.IsInputEnabled());
    }

    private void Open(ScriptedServer? server)
    {
        m_App = new TestApp(server);
        Start();
    }

    /// <summary>A player who has been here before: with a licence and a saved game.</summary>
    private void OpenWithSave(ScriptedServer? server, Action<PlayerData>? prepare = null)
    {
        m_App = new TestApp(server);
        // Any value under this key counts as an accepted licence.
        App.Preferences.Set(DeviceIdentity.UniqueId, 1);
        App.WaitFor(App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        var player = TestApp.CreatePlayer("local", level: 2);
        // Runs after the player is created and before it is written, so a test can override level
        // 2 or the build.
        prepare?.Invoke(player);
        SafeFile.Write(JsonFileUtility.GetPlayerDataFilePath(), MessageJson.ToJson(player));
    }

    private void Start() => App.Managers.StartRoutine(App.Managers.StartApplication());

    /// <summary>
    /// Scripts a login that succeeds as "ada". It can be called while a notice is open, and the
    /// next try then gets these answers.
    /// </summary>
    private void LetPlayerIn(int level)
    {
        m_Server.On(GuestLogin, ScriptedServer.TokenFor("ada"));
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = TestApp.CreatePlayer("ada", level, savedAt: 1) }));
    }

    private void WaitForPlayer() => App.WaitFor(() => GameUtils.PlayerData != null, m_Errors);

    /// <summary>
    /// The menus' instance can exist while the scene is still changing, so both conditions are
    /// needed.
    /// </summary>
    private void WaitForMenus() => App.WaitFor(() => GameMenusManager.Instance != null && !App.Managers.m_SceneController.IsChangingScene, m_Errors);

    private void WaitForNotice(string title)
    {
        // A title can be on the screen while its popup is still moving. Waiting for the end of the
        // transition lets the next tap reach the button.
        App.WaitFor(() => Host.Shows(title) && !App.Managers.m_PopupManager.m_IsInTransition, m_Errors);
    }

    /// <summary>Waits for a notice and answers it, although nothing else takes the player's input yet.</summary>
    private void Reply(string title, string message, string answer)
    {
        WaitForNotice(title);
        // The description of the screen becomes the failure message, which shows what appeared in
        // place of the expected text.
        Assert.True(Host.Shows(message), Host.Describe());
        Host.Tap(answer);
    }
}
