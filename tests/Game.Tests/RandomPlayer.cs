using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Numerics;
using System.Text.RegularExpressions;
using SkiaSharp;
using Starveil.App;
using Starveil.Game.Tests.LevelPlay;
using Starveil.Game.Tests.Net;
using Starveil.Game.Tests.Shop;
using Starveil.Game.Tests.Tutorials;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests;

/// <summary>
/// Looks for dead ends: taps through the whole game at random, with the real server behind a connection that often fails, and reports where players
/// could only end the program. Also reports errors in the log.
/// </summary>
/// <remarks>
/// A tool, not a test. It only runs on request, because the same seed leads to another game on a slower machine. These environment variables change
/// the game: SEED, MINUTES, LEVEL or, for a saved game, the path of its file in SAVE, and SERVER, which is "public" or "home".
/// </remarks>
public sealed class RandomPlayer : IDisposable
{
    private const int StepsInReport = 40, LinesOfError = 15;

    /// <summary>How long a request can take to fail.</summary>
    private const int SecondsToFail = 20;

    /// <summary>After this time the player gives up. Some screens wait for several requests.</summary>
    private const int SecondsToTry = 6 * SecondsToFail;

    private static readonly Regex FailedRequest = new(
        $@"^Error |^Failed to |^\[VelkOAuthManager\]|{string.Join('|', Enum.GetNames<ResponseCode>())}");

    private readonly int m_Seed = int.Parse(Setting("SEED", $"{Random.Shared.Next(10_000)}"));
    private readonly Random m_Random;
    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    private readonly RealServer m_Server;
    private readonly Connection m_Connection;
    private readonly Pupil m_Pupil;

    /// <summary>What the player has done so far.</summary>
    private readonly List<string> m_Steps = [];

    /// <summary>How often the player has tapped each control. They prefer those that they don't know.</summary>
    private readonly Dictionary<string, int> m_Taps = [];

    /// <summary>For each problem that is only one if it lasts: its details, and since when they have been the same.</summary>
    private readonly Dictionary<string, (string? State, double Since)> m_States = [];

    /// <summary>By the first line of the problem, so that each is reported once.</summary>
    private readonly Dictionary<string, string> m_Reports = [];

    /// <summary>In seconds that the player has played.</summary>
    private double m_Now, m_LastFaults = -SecondsToFail;

    /// <summary>How much of the log has been read.</summary>
    private int m_ReadErrors;

    public RandomPlayer()
    {
        m_Random = new Random(m_Seed);
        m_Server = RealServer.Start(m_App.Calendar);
        m_Connection = new Connection(m_Server, m_Seed);
        m_App.CreateClient = Setting("SERVER", "public") == "home" ? CreateClientAtHome : CreateClient;
        m_App.IsInRealTime = () => IsServerAtWork;
        m_Pupil = new Pupil(m_App);
        Log.ShowsWarnings = false;
        GameUtils.AreTutorialsSkipped = false;
    }

    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private Input Input => m_App.Host.World.Input;
    private bool IsServerAtWork => m_Connection.IsAtWork || PersistentManagers.m_SVRequestsManager.HomeServer is { HasStarted: false };

    [Fact(Explicit = true)]
    public void PlayersNeverGetStuck()
    {
        try
        {
            Play(minutes: double.Parse(Setting("MINUTES", "2"), CultureInfo.InvariantCulture));
        }
        catch (Exception fault)
        {
            Report(fault.ToString());
        }
        Assert.True(m_Reports.Count == 0, string.Join("\n\n", m_Reports.Values));
    }

    public void Dispose()
    {
        PersistentManagers.m_SVRequestsManager.HomeServer?.Dispose();
        m_App.Dispose();
        m_Connection.Dispose();
        m_Errors.Dispose();
    }

    private static string Setting(string name, string otherwise) => Environment.GetEnvironmentVariable(name) ?? otherwise;

    private WebRequestClient CreateClient() => new(m_Server.BaseUrl.AbsoluteUri, m_Connection);

    /// <summary>At home, the game starts its own server, which ends with it.</summary>
    private WebRequestClient CreateClientAtHome()
    {
        PersistentManagers.m_SVRequestsManager.HomeServer?.Dispose();
        return new(baseUrl: null, m_Connection) { HomeServer = new HomeServer(m_App.Managers.DataFolder, m_App.Calendar) };
    }

    private void Play(double minutes)
    {
        WriteSavedGame();
        // The day decides which events are running.
        Start(TimeSpan.FromDays(500 + m_Random.Next(100)));
        for (var since = Stopwatch.StartNew(); since.Elapsed.TotalMinutes < minutes;)
        {
            if (m_Random.Next(100) == 0) Note($"{m_Connection.ChangeWeather()} % of the requests fail");
            if (m_Random.Next(200) == 0) Sleep(TimeSpan.FromHours(m_Random.Next(30)));
            Act();
            Run(frames: m_Random.Next(4) switch { 0 => 1, 1 => 6, 2 => 20, _ => 70 });
            if (IsStuck() || m_App.Host.World.IsClosing || m_Random.Next(500) == 0) Start(TimeSpan.FromMinutes(m_Random.Next(600)));
        }
    }

    private void WriteSavedGame()
    {
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded, m_Errors);
        var player = Setting("SAVE", "") is { Length: > 0 } path
            ? GameLogicManager.ParseDocument(File.ReadAllText(path))!
            : TestApp.CreatePlayer(PlayerData.LOCAL_ID, int.Parse(Setting("LEVEL", "24")));
        (player.id, player.m_SaveTimeTicks) = (PlayerData.LOCAL_ID, 1);
        SafeFile.Write(JsonFileUtility.GetDataPath(player.id), MessageJson.ToJson(player));
    }

    private void Start(TimeSpan after)
    {
        Note("start the program");
        m_Connection.PercentOfFaults = 0;
        m_States.Clear();
        m_App.Restart(after);
        GameClock.Source = new FineClock(m_App.Calendar);
        m_App.Host.World.Faults.Reported += (message, cause) => Report($"{message}: {cause}");
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        // Without a window, nobody can photograph the jewels.
        m_App.Managers.m_OrrinDataManager.m_Assets.Add(JewelPictures.SOURCE,
            _ => Task.FromResult<object>(new ImagePicture(SKImage.Create(new SKImageInfo(1, 1)))));
        // The player confirms each payment at once.
        m_App.Managers.m_PurchaseManager.m_DeviceStore = new FaultyStore(m_App.Managers.DataFolder);
        m_App.Begin();
    }

    /// <summary>The computer sleeps while the program is open. Events end meanwhile, and others begin.</summary>
    private void Sleep(TimeSpan time)
    {
        Note($"sleep for {time.TotalHours} hours");
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow + time);
    }

    private void Act()
    {
        if (m_App.Managers.m_TutorialManager.InProgress && m_Random.Next(4) == 0)
        {
            Note("do what the lesson shows");
            m_Pupil.DoWhatIsShown();
        }
        else if (IsOnBoard() && m_Random.Next(4) > 0)
        {
            if (LevelSession.CanMove()) MakeMove();
        }
        else if (FindControls() is { Count: > 0 } controls && m_Random.Next(10) > 0)
        {
            Tap(m_Random.Next(4) switch
            {
                0 => controls.Find(control => control.Name == "Play") ?? controls[0],
                1 => controls[m_Random.Next(controls.Count)],
                _ => controls.MinBy(CountTaps)!,
            });
        }
        else
        {
            var (from, to) = (AnyPoint(), AnyPoint());
            Note($"drag from {from:0} to {to:0}");
            m_App.Host.Drag(from, to - from);
        }
    }

    private void MakeMove()
    {
        Note("make a move");
        var board = LevelSession.Levels.m_SimulatorManager;
        var moves = board.m_PossibleMoves!;
        board.ApplyBotAction(new GameAI.GameAction(m_Random.Next(5) == 0 ? moves[m_Random.Next(moves.Count)] : moves.MaxBy(ValueOf)!, 0));
    }

    /// <summary>What a move is worth to somebody who likes explosions. Players who win see more of the game.</summary>
    private static int ValueOf(Board.PossibleMatchData move) => move.m_MatchType switch
    {
        Board.PossibleMatchData.MATCH_TYPE.FUSION => 100,
        Board.PossibleMatchData.MATCH_TYPE.CLICK => 1,
        _ => 2 * (int)move.m_BoosterType,
    };

    private void Tap(Element control)
    {
        Note($"tap {NameOf(control)}");
        m_Taps[KeyOf(control)] = CountTaps(control) + 1;
        for (var taps = m_Random.Next(5) == 0 ? 2 : 1; taps > 0; taps--) m_App.Host.Tap(MiddleOf(control));
        if (control is TextFieldBase) m_App.Host.Type(m_Random.Next(3) switch { 0 => "1234", 1 => "ada@example.com", _ => "Ada" });
    }

    private void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            m_App.Host.RunFrames();
            m_Now += 1.0 / 60;
            ReportErrors();
            if (IsServerAtWork) Thread.Sleep(2);
        }
    }

    /// <summary>Whether the player has tried for long enough, and can only end the program.</summary>
    private bool IsStuck() =>
        Lasts("A popup does not close", Popups.GetCurrentPopup()?.Owner.Name)
        | Lasts("The input is blocked", Input.IsBlocked ? string.Join(", ", Input.SoftBlock.Holders.Concat(Input.HardBlock.Holders)) : null)
        | Lasts("There is nothing to tap", FindControls().Count == 0 ? "" : null)
        | Lasts("The board does not react", IsOnBoard() && !LevelSession.CanMove() ? "" : null);

    /// <param name="state">Null if all is well.</param>
    private bool Lasts(string problem, string? state)
    {
        if (!m_States.TryGetValue(problem, out var last) || last.State != state) m_States[problem] = last = (state, m_Now);
        if (state == null || m_Now - last.Since < SecondsToTry) return false;
        Report($"{problem}: {state}");
        return true;
    }

    private void ReportErrors()
    {
        var log = m_Errors.ToString();
        var news = log[m_ReadErrors..].Trim();
        m_ReadErrors = log.Length;
        // During a level, the log says nothing about a login that has failed.
        if (m_Connection.PercentOfFaults > 0 || m_Now < m_LastFaults + SecondsToFail && PersistentManagers.IsInLevel) m_LastFaults = m_Now;
        // What players are told belongs in the log, and so do failed requests. A shop that opens too early is filled when the offers arrive.
        var isExpected = Enum.TryParse<ResponseCode>(news.Split(':')[0], out _) || news.StartsWith("No offers found")
            || m_Now < m_LastFaults + SecondsToFail && FailedRequest.IsMatch(news.Split('\n')[0]);
        if (news != "" && !isExpected) Report(news);
    }

    /// <summary>Notes a problem, with the steps that have led to it and a picture, unless it is known.</summary>
    private void Report(string problem)
    {
        var lines = problem.Split('\n');
        var name = $"seed-{m_Seed}-step-{m_Steps.Count}";
        if (!m_Reports.TryAdd(WithoutNumbers(lines[0]), $"{name}: {string.Join('\n', lines.Take(LinesOfError))}\nThe last steps:\n  "
            + string.Join("\n  ", m_Steps.TakeLast(StepsInReport)))) return;
        Pictures.Save(m_App.Host, name);
    }

    private void Note(string step) => m_Steps.Add($"{Popups.GetCurrentPopup()?.Owner.Name}: {step}");

    private bool IsOnBoard() => GameMenusManager.Instance is { IsInGameplay: true } && !Popups.HasAnyPopup();

    /// <summary>Everything that the player can tap.</summary>
    private List<Element> FindControls() => m_App.Host.Root.GetComponentsInChildren<Element>()
        .Where(element => element is ButtonBase or ToggleBase or TextFieldBase || element.OnTap != null)
        .Where(element => element.IsVisible && IsTouched(element)).ToList();

    private bool IsTouched(Element element)
    {
        var at = Input.At(MiddleOf(element));
        while (at != null && at != element) at = at.Parent;
        return at != null;
    }

    private Vector2 AnyPoint() => new(m_Random.NextSingle() * Canvas.WIDTH, m_Random.NextSingle() * Canvas.HEIGHT);

    private static Vector2 MiddleOf(Element element) => new(element.CanvasArea.MidX, element.CanvasArea.MidY);

    private int CountTaps(Element element) => m_Taps.GetValueOrDefault(KeyOf(element));

    private string KeyOf(Element element) => WithoutNumbers($"{Popups.GetCurrentPopup()?.Owner.Name} {NameOf(element)}");

    private static string WithoutNumbers(string text) => Regex.Replace(text, @"[\da-f]{4,}|\d+", "#");

    private static string NameOf(Element element)
    {
        var texts = element.GetComponentsInChildren<Element>().Select(part => part.ShownText);
        return $"{element.Parent?.Name}/{element.Name} '{texts.FirstOrDefault(text => text != null)}'";
    }

    /// <summary>As on a real device, no two readings are the same, even within a frame. The server relies on that.</summary>
    private sealed class FineClock(TimeProvider clock) : TimeProvider
    {
        private long m_Readings;

        public override DateTimeOffset GetUtcNow() => clock.GetUtcNow().AddTicks(Interlocked.Increment(ref m_Readings));
    }

    /// <summary>A connection with good and bad times.</summary>
    private sealed class Connection(RealServer server, int seed) : DelegatingHandler(server)
    {
        private readonly Random m_Random = new(seed);
        private int m_Late;

        public int PercentOfFaults { get; set; }

        /// <summary>Whether a response is on its way.</summary>
        public bool IsAtWork => server.IsAtWork || m_Late > 0;

        public int ChangeWeather() => PercentOfFaults = PercentOfFaults > 0 ? 0 : Draw(3) switch { 0 => 20, 1 => 50, _ => 100 };

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            var fault = Draw(100) < PercentOfFaults ? Draw(5) : -1;
            if (fault == 0) throw new HttpRequestException(HttpRequestError.ConnectionError);
            if (fault == 1) return new(HttpStatusCode.InternalServerError);
            if (fault == 2) return new(HttpStatusCode.Unauthorized);

            var response = await base.SendAsync(request, cancellation);
            // The server has done its work, but the game never learns about it.
            if (fault == 3) await Task.Delay(Timeout.Infinite, cancellation);
            if (fault == 4) await Delay(Draw(900), cancellation);
            return response;
        }

        private async Task Delay(int milliseconds, CancellationToken cancellation)
        {
            Interlocked.Increment(ref m_Late);
            try
            {
                await Task.Delay(milliseconds, cancellation);
            }
            finally
            {
                Interlocked.Decrement(ref m_Late);
            }
        }

        /// <summary>Requests are sent from several threads.</summary>
        private int Draw(int below)
        {
            lock (m_Random) return m_Random.Next(below);
        }
    }
}
