/*
 * Runs the game against a scripted server and checks how journal entries are batched, sent,
 * retried and removed, and how corrections and rejections reach the player. The constructor logs
 * in as a level 5 player and lets the first validation finish, so a test starts with an idle
 * validator and an empty request list. A test then scripts the next answer, writes entries to the
 * journal and saves, which triggers the validation request. Time moves only through the host, and
 * held answers are released by hand, which fixes the order of events.
 */
using System.Net;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Game.Tests.App.Managers;

/// <summary>What the server is sent of a running game, and what becomes of its answers.</summary>
public sealed class ValidationTests : IDisposable
{
    private const string Validate = "POST players/self/validate", Session = "GET players/self/session";
    private const Kind Start = Kind.GAMEPLAY_START_LEVEL, Switch = Kind.GAMEPLAY_SWITCH, End = Kind.GAMEPLAY_END_LEVEL, Click = Kind.GAMEPLAY_CLICK;

    private readonly ScriptedServer m_Server = new();
    private readonly ErrorLog m_Errors = new();
    private readonly TestApp m_App;

    public ValidationTests()
    {
        m_App = new TestApp(m_Server);
        // The device id and the loaded data collection come before the login, and the answers for
        // each login request are scripted before LogIn starts.
        m_App.Preferences.Set(DeviceIdentity.UniqueId, 1);
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        m_Server.On("GET server/info", Answer.Ok(new ServerInfoResponse()));
        m_Server.On("POST auth/guest/login", ScriptedServer.TokenFor("ada"));
        m_Server.On("PUT players/self/recover", Answer.Ok());
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = CreatePlayer(level: 5) }));
        m_Server.On(Validate, Answer.Ok(new ValidatePlayerDataResponse()));
        m_App.LogIn(m_Errors);
        m_App.WaitFor(() => !m_App.Managers.IsValidating());
        // The login itself causes requests. Clearing them here lets the tests count only their
        // own.
        m_Server.Requests.Clear();
    }

    /// <summary>
    /// Read anew on each use, because a correction or a reload replaces the player data and with it
    /// the list.
    /// </summary>
    private static List<PlayerData.PendingEvents> Journal => GameUtils.PlayerData.m_PendingEventsToValidate!;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    /// <summary>
    /// Each row has a journal and the number of entries taken from its front. A batch stops after
    /// the first finished level, so two finished levels give 2 of 4 entries. Entries before an
    /// unfinished level still go out: SET_PROFILE, Start, Click gives 1.
    /// </summary>
    public static TheoryData<Kind[], int> Journals => new()
    {
        { [], 0 },
        { [Start, Switch, End, Start, Click], 3 },
        { [Start, Click], 0 },
        { [Kind.SET_PROFILE, Start, Click], 1 },
        { [Kind.SET_PROFILE, Kind.SET_PROFILE], 2 },
        { [Start, End, Start, End], 2 },
    };

    [Theory]
    [MemberData(nameof(Journals))]
    public void EntriesOfALevelAreSentOnlyAfterItHasEnded(Kind[] journal, int sent) =>
        Assert.Equal(journal.Take(sent), KindsOf(PersistentManagers.GetValidationBatch([.. journal.Select(Entry)])));

    [Fact]
    public void SavingSendsNewEntriesOnceAndOneLevelPerRequest()
    {
        // All entries have the same time. Entries that are added later must not be removed together with those that were sent.
        Write(Start, Switch, End, Start, End, Start, Click);
        // The answer is held back, so the second Save happens while the first request is under way
        // and must not start another one.
        var running = m_Server.Delay(Validate);
        GameUtils.GameLogic.Save();
        Write(Click);
        GameUtils.GameLogic.Save();
        Assert.Single(m_Server.Sent(Validate));

        running.SetResult();
        m_App.WaitFor(() => !m_App.Managers.IsValidating());
        var sent = m_Server.Sent(Validate).Select(request => KindsOf(request.Read<ValidateDataRequest>().eventsToValidate!));
        // The first finished level goes out alone and the second follows in its own request,
        // without a further Save. The unfinished third level stays in the journal, including the
        // Click written while the first request was running.
        Assert.Equal([[Start, Switch, End], [Start, End]], sent);
        Assert.Equal([Start, Click, Click], KindsOf(Journal));
    }

    [Fact]
    public void AForcedValidationIsSentWithoutNewEntries()
    {
        // Even with an empty journal this sends a request. It carries the player data, but its
        // validate flag is false.
        m_App.Managers.HandlePlayerDataValidation(forceNotValidate: true);
        m_App.WaitFor(() => !m_App.Managers.IsValidating());
        var request = m_Server.Sent(Validate).Single().Read<ValidateDataRequest>();
        Assert.Equal((0, false, "ada"), (request.eventsToValidate!.Count, request.validate, request.playerData!.id));
    }

    [Fact]
    public void EntriesAreSentAgainIfTheServerWasUnreachable()
    {
        m_Server.IsReachable = false;
        Write(Kind.SET_PROFILE);
        GameUtils.GameLogic.Save();
        // The first retry comes 10 seconds after the failure: at 9 seconds there is still one
        // request and the entry is kept, at 11 the second one has succeeded and emptied the
        // journal.
        m_App.Host.Advance(9);
        Assert.Equal((1, 1), (m_Server.Sent(Validate).Count, Journal.Count));
        m_Server.IsReachable = true;
        m_App.Host.Advance(2);
        Assert.Equal((2, 0), (m_Server.Sent(Validate).Count, Journal.Count));
    }

    /// <param name="status">A proxy can also say that there is no server, or that it lets nobody through.</param>
    [Theory]
    [InlineData(HttpStatusCode.ServiceUnavailable)]
    [InlineData(HttpStatusCode.NotFound)]
    [InlineData(HttpStatusCode.Forbidden)]
    public void RetriesSlowDownSilentlyWhileTheServerIsUnavailable(HttpStatusCode status)
    {
        m_Server.On(Validate, status);
        Write(Kind.SET_PROFILE);
        GameUtils.GameLogic.Save();
        var tries = new List<int>();
        for (var minute = 0; minute < 10; minute++)
        {
            // The gaps double from 10 to 160 seconds and then stay at 300. The first minute counts
            // 3 because it holds the immediate try of Save and the retries at 10 and 30 seconds.
            // The sixth minute holds the one at 310, and the next at 610 lies beyond the ten
            // minutes.
            m_App.Host.Advance(60);
            tries.Add(m_Server.Sent(Validate).Count);
            m_Server.Requests.Clear();
        }
        // After 10, 30, 70, 150, 310 and then every 300 seconds.
        Assert.Equal([3, 1, 1, 0, 0, 1, 0, 0, 0, 0], tries);
        Assert.False(m_App.Managers.m_PopupManager.HasAnyPopup());

        // Requests that depend on the validation start it at once, instead of waiting for the next try.
        m_Server.On(Validate, Answer.Ok(new ValidatePlayerDataResponse()));
        m_Server.On("POST teams", Answer.Ok());
        m_App.Run(PersistentManagers.m_SVRequestsManager.Post(new WebRequestClient.RequestResponse<StarveilResponse>(), "teams"));
        // The order matters: the waiting entry reaches the server before the request that depends
        // on it.
        Assert.Equal([Validate, "POST teams"], m_Server.Requests.Select(request => request.Name));
    }

    [Fact]
    public void RepeatedRejectionsShowAnErrorAfterTheLevelAndReloadTheGame()
    {
        m_App.OpenMenus();
        m_App.CloseWhatWaitsAtHome();
        m_App.WaitFor(() => !m_App.Managers.IsValidating());
        // Set only after the menus are open and idle, so that the rejections hit the entry written
        // below and not a validation from opening the menus.
        m_Server.On(Validate, HttpStatusCode.BadRequest);
        Write(Kind.SET_PROFILE);
        GameUtils.GameLogic.Save();
        m_App.Run(GameMenusManager.Instance.StartLevelRoutine());
        m_App.Host.Advance(60);
        // A minute of rejections has passed, but the error is held back while a level is running.
        Assert.False(m_App.Managers.m_PopupManager.HasAnyPopup());

        GameMenusManager.Instance.GoToMenus();
        // Waits for the end of the popup's transition as well, so that the close button is tapped
        // on a popup at rest.
        m_App.WaitFor(() => m_App.Host.Shows(LocalizedTexts.UnknownError) && !m_App.Managers.m_PopupManager.m_IsInTransition);
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = CreatePlayer(level: 3) }));
        m_App.Host.Tap(m_App.Managers.m_PopupManager.GetCurrentPopup()!.m_CloseButton!);
        // The pattern is simply false while the player data is null, so the wait also works in the
        // middle of a reload. Level 3 can only come from the new session answer.
        m_App.WaitFor(() => GameUtils.PlayerData is { m_Level: 3 }, m_Errors);
    }

    [Fact]
    public void ACorrectionByTheServerReplacesThePlayerDataAndReloadsTheMenus()
    {
        // This value lives in the local state and not in the player data, so it shows that a
        // correction leaves the local state alone.
        GameUtils.PlayerLocalState.m_ParentalControlPinHash = "hash";
        m_Server.On(Validate,
            Answer.Ok(new ValidatePlayerDataResponse { hasErrors = true, clockTampering = true, playerData = CreatePlayer(level: 4) }));
        Write(Kind.SET_PROFILE, Start, Click);
        GameUtils.GameLogic.Save();
        m_App.WaitFor(() => m_App.Host.Shows(LocalizedTexts.ErrorClock));
        Assert.Equal((4, "hash"), (GameUtils.PlayerData.m_Level, GameUtils.PlayerLocalState.m_ParentalControlPinHash));
        // The corrected data starts from the server's copy, yet the entries of the unfinished
        // level are carried over. Only SET_PROFILE, which was sent, is gone.
        Assert.Equal([Start, Click], KindsOf(Journal));

        m_App.Host.Advance(1);
        m_Server.Requests.Clear();
        // Scripted before the popup is closed, since closing it reloads the game and asks for the
        // session again.
        m_Server.On(Session, Answer.Ok(new SessionResponse { player = CreatePlayer(level: 3) }));
        m_App.Host.Tap(m_App.Managers.m_PopupManager.GetCurrentPopup()!.m_CloseButton!);
        m_App.WaitFor(() => GameUtils.PlayerData is { m_Level: 3 }, m_Errors);
    }

    [Fact]
    public void AValidationResponseDuringAReloadIsIgnored()
    {
        // Two answers are held: the validation is under way when the reload starts, and the
        // delayed session keeps the reload from finishing before the validation answer arrives.
        // Level 5 then proves that the level 4 correction was dropped.
        var running = m_Server.Delay(Validate);
        m_Server.On(Validate, Answer.Ok(new ValidatePlayerDataResponse { hasErrors = true, playerData = CreatePlayer(level: 4) }));
        Write(Kind.SET_PROFILE);
        GameUtils.GameLogic.Save();
        m_App.Managers.Reload();
        m_Server.Delay(Session);
        running.SetResult();
        m_App.Host.Advance(1);
        Assert.Equal(5, GameUtils.PlayerData.m_Level);
        Assert.False(m_App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Fact]
    public void CorrectionsByTheServerWaitUntilTheLevelEnds()
    {
        m_App.OpenMenus();
        m_App.CloseWhatWaitsAtHome();
        m_App.WaitFor(() => !m_App.Managers.IsValidating());
        var running = m_Server.Delay(Validate);
        m_Server.On(Validate, Answer.Ok(new ValidatePlayerDataResponse { hasErrors = true, playerData = CreatePlayer(level: 4) }));
        Write(Kind.SET_PROFILE);
        GameUtils.GameLogic.Save();
        // The level starts while the answer is held, so the correction arrives in the middle of
        // play. It is applied, together with its popup, only after GoToMenus.
        m_App.Run(GameMenusManager.Instance.StartLevelRoutine());
        running.SetResult();
        m_App.Host.Advance(1);
        Assert.Equal((5, false), (GameUtils.PlayerData.m_Level, m_App.Managers.m_PopupManager.HasAnyPopup()));

        GameMenusManager.Instance.GoToMenus();
        m_App.WaitFor(() => m_App.Host.Shows(LocalizedTexts.ValidationError));
        // Without clockTampering the general validation text is shown. The level is replaced and
        // no current game is left.
        Assert.Equal((4, null), (GameUtils.PlayerData.m_Level, GameUtils.GameLogic.GetCurrentGame()));
    }

    private static PlayerData CreatePlayer(int level) => TestApp.CreatePlayer("ada", level, savedAt: 1);

    private static void Write(params Kind[] entries) => Journal.AddRange(entries.Select(Entry));

    /// <summary>
    /// Only the kind is set, so entries of the same kind are alike and tests can compare journals
    /// by their kinds and order.
    /// </summary>
    private static PlayerData.PendingEvents Entry(Kind kind) => new() { m_Event = kind };

    private static IEnumerable<Kind> KindsOf(List<PlayerData.PendingEvents> journal) => journal.Select(entry => entry.m_Event);
}
