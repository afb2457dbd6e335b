/*
 * Plays the part of another player or device against a real server while a logged-in game is
 * running, and checks that the game reacts. The constructor logs in and waits until the
 * notification stream is open and its first document has had time to arrive, since only later
 * changes count as news. Ask then sends requests with a client of its own, and the tests wait for
 * the effect in the game's caches, popups or world.
 */
using System.Net.Http.Headers;
using System.Text;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Game.Tests.Net;

/// <summary>What others do on the real server reaches the game at once.</summary>
public sealed class NeighbourTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly RealServer m_Server;
    /// <summary>
    /// Doesn't go through the RealServer handler, so these requests look to the server like those
    /// of somebody else.
    /// </summary>
    private readonly HttpClient m_Http = new();
    private readonly ErrorLog m_Errors = new();

    public NeighbourTests()
    {
        m_Server = RealServer.Start(m_App.Calendar);
        m_App.CreateClient = m_Server.CreateClient;
        // An open stream no longer counts as a request at work, so IsAtWork would be false while
        // the game waits for news.
        m_App.IsInRealTime = () => true;
        m_App.Restart(TimeSpan.FromDays(1000));
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        m_App.Host.RunFrames();
        m_App.LogIn(m_Errors);
        // The first version tells how things stand.
        m_App.WaitFor(() => m_Server.IsListenedTo, m_Errors);
        m_App.Run(Wait());

        static IEnumerator Wait()
        {
            yield return Engine.Wait.RealSeconds(0.5);
        }
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        m_Server.Dispose();
        m_Http.Dispose();
    }

    [Fact]
    public void AFriendRequestArrivesWhileThePlayerPlays()
    {
        // Each step needs the token of the one before: an anonymous user registers as a guest, and
        // the guest's authToken is exchanged for the idToken that sends the friend request.
        var newcomer = Ask<CloudUserResponse>("cloud/auth/anonymous");
        var guest = new GuestRequest { deviceId = "next door", eulaDate = m_App.Host.Clock.UtcNow };
        var login = Ask<LoginResponseSV>("auth/guest/register", guest, newcomer.idToken);
        var neighbour = Ask<CloudUserResponse>("cloud/auth/custom", new CloudTokenRequest(login.authToken!));
        Ask<PlayerApi.FriendRequest>($"players/self/friends/{GameUtils.GetUserId()}/add", body: null, neighbour.idToken);
        // Ask returns only after the server has replied, so the two seconds cover just the way of
        // the news to the game.
        var sent = m_App.Host.Clock.RealTime;
        m_App.WaitFor(m_App.Managers.m_GameCachesManager.m_FriendRequestsManager.HasReceivedRequests, m_Errors);
        Assert.InRange(m_App.Host.Clock.RealTime - sent, 0, 2);
    }

    [Fact]
    public void ASecondDeviceOfThePlayerStopsTheFirst()
    {
        // Borrows the game's own refresh token, so the server sees the same player, but with the
        // device id that Ask sends.
        var kept = MessageJson.FromJson<CloudTokens>(File.ReadAllText(ServerAccount.PathIn(m_App.Managers.DataFolder)));
        var elsewhere = Ask<CloudUserResponse>("cloud/auth/refresh", new CloudTokenRequest(kept.refreshToken));
        Ask<SessionResponse>("players/self/session", body: null, elsewhere.idToken, HttpMethod.Get);
        m_App.WaitFor(() => m_App.Host.Shows(LocalizedTexts.AccessDetected) && !m_App.Managers.m_PopupManager.m_IsInTransition, m_Errors);
        Pictures.Save(m_App.Host, "open-elsewhere");
        m_App.Host.Tap(m_App.Managers.m_PopupManager.GetCurrentPopup()!.m_CloseButton!);
        m_App.WaitFor(() => m_App.Host.World.IsClosing);
    }

    /// <summary>Asks the server past the game.</summary>
    private T Ask<T>(string path, object? body = null, string token = "", HttpMethod? method = null)
    {
        // The path must not begin with a slash, which would drop any path of the base address.
        var request = new HttpRequestMessage(method ?? HttpMethod.Post, new Uri(m_Server.BaseUrl, path));
        if (token.Length > 0) request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        request.Headers.Add("Build", PersistentManagers.GetBuildVersion(withGroup: false));
        request.Headers.Add("DeviceId", "another device");
        request.Content = new StringContent(body == null ? "" : MessageJson.ToJson(body), Encoding.UTF8, "application/json");
        using var reply = m_Http.Send(request);
        Assert.True(reply.IsSuccessStatusCode, $"{path}: {reply.StatusCode}");
        return MessageJson.FromJson<StarveilResponse<T>>(new StreamReader(reply.Content.ReadAsStream()).ReadToEnd()).payload!;
    }

    /// <summary>
    /// Reads just the one value needed from the account file, so the property has to be spelled
    /// like its key there.
    /// </summary>
    private sealed class CloudTokens
    {
        public string refreshToken { get; set; } = "";
    }
}
