/*
 * Follows one request for the friends list through the ways in which its token can fail: it runs
 * out, is refused, can't be renewed, or the server stays silent. The constructor signs "ada" in
 * with a token for 3600 seconds. The tests then move the game's clock, script the answers to the
 * renewal, the device login and the custom sign-in, and send the request through the shared
 * client. They judge the result by its response code and by the sign-ins that the server recorded.
 */
using System.Net;
using Starveil.App;
using Starveil.Net;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Text = Starveil.Net.WebRequestClient.RequestResponse<Starveil.Net.StarveilResponse<string>>;

namespace Starveil.Game.Tests.Net;

/// <summary>What happens to requests when the player's token expires or is rejected, or when the server doesn't respond.</summary>
public sealed class SignInTests : IDisposable
{
    private const string Friends = "GET players/self/friends", Refresh = "POST cloud/auth/refresh";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public SignInTests()
    {
        m_App = new TestApp(m_Server);
        // The answer is made once here, so each custom sign-in gets the same token until a test
        // scripts another answer. An unscripted renewal creates a new token each time.
        m_Server.On("POST cloud/auth/custom", ScriptedServer.SignedIn("ada", seconds: 3600));
        m_App.Run(m_App.Managers.m_CloudManager.m_CloudHandler.SignInCustomToken("ada", (_, _) => { }));
        m_Server.On(Friends, Answer.Ok("here"));
        // Forgets the sign-in of the set-up, so that the tests count only what they cause
        // themselves.
        m_Server.SignIns.Clear();
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ATokenIsRenewedBeforeItEnds()
    {
        // Leaves about 310 of the 3600 seconds, which is still enough to use the token as it is.
        // The 20 seconds added below leave about 290, and the renewal must come first.
        m_App.Host.World.Frame(3290);
        Assert.Equal(ResponseCode.SUCCESS, Ask());
        Assert.Empty(m_Server.SignIns);
        m_App.Host.World.Frame(20);
        Assert.Equal(ResponseCode.SUCCESS, Ask());
        Assert.Equal([Refresh], m_Server.SignIns.Select(request => request.Name));
        // Shows that the second request carried the renewed token and not merely that a renewal
        // took place.
        Assert.NotEqual(m_Server.Requests[0].Headers["Authorization"], m_Server.Requests[1].Headers["Authorization"]);
    }

    [Fact]
    public void ARefusedTokenIsRenewedOnceAndEveryRequestIsRepeated()
    {
        var old = m_App.Managers.m_CloudManager.m_CloudHandler.GetAuthToken();
        // Decides by the header, so a repeated request succeeds only if it carries the new token.
        m_Server.On(Friends, request => request.Headers["Authorization"] == $"Bearer {old}" ? HttpStatusCode.Unauthorized : Answer.Ok("here"));
        // Holds the renewal back until all three requests have been refused. Otherwise it could be
        // over before the others need it, and sharing it would not be tested.
        var renewal = m_Server.Delay(Refresh);
        var answers = Enumerable.Range(0, 3).Select(_ => new Text()).ToList();
        var requests = answers.ConvertAll(
            answer => m_App.Managers.StartRoutine(PersistentManagers.m_SVRequestsManager.Get(answer, "players/self/friends")));
        m_App.Host.RunFrames(3);
        renewal.SetResult();
        m_App.WaitFor(() => requests.TrueForAll(request => request.IsDone));
        Assert.All(answers, answer => Assert.Equal("here", answer.m_Value?.payload));
        // Three refusals, but one renewal that all of them waited for.
        Assert.Single(m_Server.SignIns);
    }

    /// <param name="device">The id in the server's response to a login by device, after it has rejected the account.</param>
    [Theory]
    [InlineData("ada", ResponseCode.SUCCESS)]
    [InlineData("bea", ResponseCode.UNAUTHORIZED)]
    [InlineData("", ResponseCode.UNAUTHORIZED)]
    public void TheDeviceLoginRestoresASessionOnlyForTheSamePlayer(string device, ResponseCode code)
    {
        // Uses up the token's whole lifetime, so the request has to renew it first.
        m_App.Host.World.Frame(3600);
        m_Server.On(Refresh, HttpStatusCode.Unauthorized);
        // For the empty id nothing is scripted, and the device login gets the default 404.
        if (device.Length > 0) m_Server.On("POST auth/guest/login", ScriptedServer.TokenFor(device));
        // Replaces the fixed answer of the constructor, which would sign "bea" in as "ada" and
        // hide the difference.
        m_Server.On("POST cloud/auth/custom", request => ScriptedServer.SignedIn(request.Read<CloudTokenRequest>().token));
        Assert.Equal(code, Ask());
        // Even when the device belongs to "bea", the game must not switch to her account.
        Assert.Equal("ada", GameUtils.GetUserId());
    }

    /// <summary>The server itself says 401 to a token that it does not know, and 404 to a device.</summary>
    [Theory]
    [InlineData(HttpStatusCode.Unauthorized, HttpStatusCode.Unauthorized)]
    [InlineData(HttpStatusCode.Unauthorized, HttpStatusCode.OK)]
    [InlineData(HttpStatusCode.NotFound, HttpStatusCode.NotFound)]
    public void AProxyThatRefusesEveryTokenSignsNobodyOut(HttpStatusCode refusal, HttpStatusCode device)
    {
        // Each case has one answer that the real server would not give: a 401 to the device, a 401
        // to a token just issued for "ada", or a 404 to the renewal. The result is then
        // SERVICE_UNAVAILABLE, whereas a 401 to the renewal with a 404 to the device counts as a
        // real UNAUTHORIZED in the test above.
        m_App.Host.World.Frame(3600);
        m_Server.On(Refresh, refusal);
        m_Server.On("POST cloud/auth/custom", refusal);
        // A bare 200 would have an empty body, so the successful case needs a prepared token.
        m_Server.On("POST auth/guest/login", device == HttpStatusCode.OK ? ScriptedServer.TokenFor("ada") : device);
        Assert.Equal(ResponseCode.SERVICE_UNAVAILABLE, Ask());
    }

    [Theory]
    [InlineData(Refresh)]
    [InlineData(Friends)]
    public void ARequestTimesOutAfterTwentySeconds(string silent)
    {
        // Only an expired token makes the request wait for a renewal, which is the silent part in
        // this case.
        if (silent == Refresh) m_App.Host.World.Frame(3600);
        m_Server.Delay(silent);
        // Starts as SUCCESS, so the error expected below must have been written by the timeout.
        var answer = new Text { m_Code = ResponseCode.SUCCESS };
        var request = m_App.Managers.StartRoutine(PersistentManagers.m_SVRequestsManager.Get(answer, "players/self/friends"));
        m_App.Host.Advance(19);
        Assert.False(request.IsDone);
        // 19 and 2 seconds make 21, just past the limit of 20.
        m_App.Host.Advance(2);
        Assert.Equal((true, ResponseCode.CONNECTION_ERROR), (request.IsDone, answer.m_Code));
        // A delay applies to one request only, so this one is answered. It also shows that a
        // renewal that timed out doesn't hold up the next.
        Assert.Equal(ResponseCode.SUCCESS, Ask());
    }

    private ResponseCode Ask()
    {
        var answer = new Text();
        m_App.Run(PersistentManagers.m_SVRequestsManager.Get(answer, "players/self/friends"));
        return answer.m_Code;
    }
}
