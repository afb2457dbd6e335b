/*
 * Runs the game against a scripted server and checks which tracking records reach it, in which
 * batches, and what is kept on disk in between. Start opens the game with a save, Track adds a
 * checkpoint record, and the tests wait for or count the requests to the Tracking route. Two files
 * show the stored state: the queue of records still to be sent, and the event log events.txt.
 * Restarts and long waits run on the simulated clock.
 */
using System.Net;
using Starveil.Analytics;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Analytics;

/// <summary>The tracking records that the game sends, and when.</summary>
public sealed class TrackingTests : IDisposable
{
    private const string Tracking = "POST players/self/game-tracking";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public TrackingTests()
    {
        m_App = new TestApp(m_Server);
        m_Server.On("PUT players/self/recover", Answer.Ok());
    }

    /// <summary>
    /// The path depends on the player's id, so this is the queue of "ada" and of no other player.
    /// </summary>
    private string QueueFile => JsonFileUtility.GetGameTrackingFilePath("ada");

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void FailuresRestartsAndLoginsNeitherLoseNorDuplicateRecords()
    {
        // The first request fails with 503 and the next ones succeed, so "first" has to stay in
        // the queue and be sent again.
        m_Server.On(Tracking, HttpStatusCode.ServiceUnavailable, Answer.Ok());
        Start();
        Track("first");
        m_App.WaitFor(() => m_Server.Sent(Tracking).Count == 1);
        // The server can't be reached. This record is queued after the first one, and then the program is closed.
        Track("second");
        m_App.Restart(after: TimeSpan.FromHours(1));
        // The answer stays open until SetResult is called. "third" and the new login therefore
        // happen while the batch "first second" is still under way.
        var answer = m_Server.Delay(Tracking);
        Start();
        m_App.WaitFor(() => m_Server.Sent(Tracking).Count == 2);
        Track("third");
        // A new login must not queue the records again that are being sent.
        m_App.Run(m_App.Managers.ReloadPlayer(), m_Errors);
        answer.SetResult();
        // An accepted batch leaves an empty JSON array in the queue file.
        m_App.WaitFor(() => m_Server.Sent(Tracking).Count == 3 && ReadQueue() == "[]", m_Errors);

        // Ten more minutes give a duplicate the time to show up as a fourth request.
        m_App.Host.Advance(600);
        // Each string is one request with its checkpoint ids joined: "first" fails, goes out again
        // together with "second", and "third" follows alone. The check after it cuts the closing
        // brackets off the first body, so that the second body can begin with the same record,
        // timestamp included.
        Assert.Equal(["first", "first second", "third"], m_Server.Sent(Tracking).Select(sent =>
            string.Join(' ', sent.Read<GameTrackingRequests>().trackings.Select(record => record.parameters!["checkpointId"]))));
        // The server recognises a record that it receives twice by its content.
        Assert.StartsWith(m_Server.Sent(Tracking)[0].Body.TrimEnd(']', '}'), m_Server.Sent(Tracking)[1].Body);
        // A 503 is an ordinary reason to try again and must not be logged as a sending error.
        Assert.Equal(0, m_Errors.Count("Error sending"));
    }

    [Fact]
    public void RetriesSlowDownWhileTheServerRejectsRecords()
    {
        m_Server.On(Tracking, HttpStatusCode.BadRequest);
        Start();
        Track("something");
        m_App.Host.Advance(3600);
        // Between 10 and 25 requests in 3600 seconds means an average gap of 144 to 360 seconds:
        // the game neither gives up nor keeps asking at a short interval.
        Assert.InRange(m_Server.Sent(Tracking).Count, 10, 25);
    }

    [Fact]
    public void RecordsMadeOfflineAreSentAfterLoginDespiteADamagedQueueFile()
    {
        m_Server.IsReachable = false;
        m_App.StartOffline();
        Track("alone");
        m_App.Restart(after: TimeSpan.Zero);
        m_Server.IsReachable = true;
        m_Server.On(Tracking, Answer.Ok());
        // Half a JSON document replaces the queue of "ada" after "alone" was recorded, so the
        // record arrives only if it was kept elsewhere while offline.
        File.WriteAllText(QueueFile, "[{");
        Start();
        m_App.WaitFor(() => m_Server.Sent(Tracking).Count == 1, m_Errors);
        Assert.Equal("alone", m_Server.Sent(Tracking)[0].Read<GameTrackingRequests>().trackings.Single().parameters!["checkpointId"]);
        Assert.True(File.Exists($"{QueueFile}.damaged-1"));
    }

    [Fact]
    public void NothingIsStoredOrSentBeforeTheLicenceIsAccepted()
    {
        m_Server.On("GET server/info", Answer.Ok(new ServerInfoResponse()));
        m_App.Managers.StartRoutine(m_App.Managers.StartApplication());
        m_App.WaitFor(() => m_App.Host.Shows("Accept"));
        // The click comes while the licence is still on the screen. The minute that follows gives
        // a forbidden write or request time to happen.
        TrackingService.TrackVelkIdClick();
        m_App.Host.Advance(60);
        Assert.False(File.Exists(EventsFile));
        Assert.Empty(m_Server.Sent(Tracking));

        m_App.Host.Tap("Accept");
        m_App.WaitFor(() => File.Exists(EventsFile));
        // The first line belongs to the very start of the program, so events from before the
        // consent are held back and written afterwards, not dropped.
        Assert.Contains("itemName=06_PersistentManagersAwake_Starting time=0", File.ReadLines(EventsFile).First());
    }

    [Fact]
    public void RecordsHaveTheJsonFormatThatTheServerExpects()
    {
        m_App.StartOffline();
        var (moment, build) = (m_App.Host.Clock.UtcNow, PersistentManagers.GetBuildVersion(withGroup: false));
        // The text is compared exactly, so the order of the properties counts, and absent
        // parameters have to be written as null.
        Assert.Equal($$"""{"timestamp":{{MessageJson.ToJson(moment)}},"build":"{{build}}","type":10,"parameters":null}""",
            MessageJson.ToJson(GameTrackingRequest.FriendLeaderboardOpened()));
        Assert.EndsWith("""
            "type":13,"parameters":{"build":"b","userId":"ada","price":"4,99","parsedPrice":"499","purchaseDefId":"jar","receipt":"{}"}}
            """, MessageJson.ToJson(GameTrackingRequest.PurchaseDebug("b", "ada", "jar", "4,99", "499", "{}")));
    }

    /// <param name="days">The days on which the player opens the game, starting with the first one ever.</param>
    [Theory]
    [InlineData(new[] { 1, 1, 2, 3 }, "day_1 day_2 day_in_a_row_2 day_3 day_in_a_row_3 login_in_a_row_3")]
    [InlineData(new[] { 1, 3 }, "day_1 day_3")]
    [InlineData(new[] { 20, 21, 22, 23 }, "login_in_a_row_3")]
    public void DailyLoginsAndStreaksAreTrackedOnce(int[] days, string events)
    {
        m_App.StartOffline();
        var creation = m_App.Host.Clock.UtcNow;
        // Clears what StartOffline has stored about logins, so that the days below are counted
        // from nothing.
        m_App.Preferences.Set(DeviceIdentity.UniqueId, "");
        foreach (var key in new[] { "LastLoginDay", "LoginInARow" }) m_App.Preferences.Remove(key);
        var before = ReadEvents().Count;
        // For days 1, 1, 2, 3 the second visit on day 1 adds no event, and day 3 completes the
        // streak of three. Days 20 to 23 give one login_in_a_row_3, although the streak reaches
        // four.
        foreach (var day in days)
        {
            m_App.Host.Clock.SetUtcNow(creation.AddDays(day - 1));
            TrackingService.OnPlayerDataAdopted(creation);
        }
        // Serves as an end mark: once it is the last line, the earlier events have been written
        // too. SkipLast removes it from the comparison.
        TrackingService.TrackGalleryShare();
        m_App.WaitFor(() => ReadEvents() is [.., "gallery_share"]);
        Assert.Equal(events, string.Join(' ', ReadEvents().Skip(before).SkipLast(1)));
    }

    private string EventsFile => m_App.Managers.DataFolder.PathOf("events.txt");

    /// <summary>
    /// Cuts off the first 36 characters of each line, so a shorter line would throw. A file that
    /// doesn't exist counts as no events.
    /// </summary>
    private List<string> ReadEvents() => File.Exists(EventsFile) ? [.. File.ReadLines(EventsFile).Select(line => line[36..])] : [];

    private string? ReadQueue() => File.Exists(QueueFile) ? File.ReadAllText(QueueFile) : null;

    private void Start() => m_App.StartWithSave(player => (player.m_Level, player.m_SaveTimeTicks) = (30, 1));

    private static void Track(string checkpoint) => TrackingService.TrackCheckpoint(checkpoint);
}
