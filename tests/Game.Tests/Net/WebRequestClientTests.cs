/*
 * Checks the HTTP client beneath the API calls: which headers and body it sends, how it turns a
 * status and a body into a RequestResponse, how it reads the server address, and that waiting
 * doesn't stop the game's frames. Most tests go through Ask, which creates the response object,
 * lets the client's routine fill it and returns it. They use the client that TestApp sets up on
 * the scripted server. One test creates its own client and talks to a local HttpListener, because
 * redirects and the bytes on the wire need a real connection.
 */
using System.Net;
using System.Net.Sockets;
using Starveil.App;
using Starveil.Net;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Text = Starveil.Net.WebRequestClient.RequestResponse<Starveil.Net.StarveilResponse<string>>;

namespace Starveil.Game.Tests.Net;

public sealed class WebRequestClientTests : IDisposable
{
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public WebRequestClientTests() => m_App = new TestApp(m_Server);

    /// <summary>
    /// A property rather than a field, so the client is looked up at each use, after the
    /// constructor has built the app.
    /// </summary>
    private static WebRequestClient Client => PersistentManagers.m_SVRequestsManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    /// <summary>
    /// A one-shot header wins over a lasting one of the same name for a single request, after which
    /// the lasting value is back: "once", then "lasting".
    /// </summary>
    [Fact]
    public void ARequestCarriesItsBodyAndTheCurrentHeaders()
    {
        Client.SetHeader("Build", "lasting");
        Client.SetOneShotHeader("Build", "once");
        // The line break would start a header of its own if it were sent as it is, so no header
        // named "Evil" may arrive.
        Client.SetOneShotHeader("OS", "Täst 1.0\r\nEvil: yes");
        Ask(response => Client.PutWithBody(response, new ValidateDataRequest { playerDataString = "é\"", validate = true }, "players/self?a=1"));
        Ask(response => Client.Get(response, "teams"));

        var (first, second) = (m_Server.Requests[0], m_Server.Requests[1]);
        Assert.Equal(("PUT", "players/self?a=1", "once"), (first.Method, first.Path, first.Headers["Build"]));
        // Fields that are null are written too, and "é" is sent as itself while the quotation mark
        // is escaped.
        Assert.Equal("""{"playerData":null,"playerDataString":"é\"","eventsToValidate":null,"validate":true}""", first.Body);
        Assert.Equal(("GET", "teams", "lasting"), (second.Method, second.Path, second.Headers["Build"]));
        Assert.All(m_Server.Requests, request => Assert.Equal("application/json", request.Headers["Content-Type"]));
        Assert.All(m_Server.Requests, request => Assert.DoesNotContain("Evil", request.Headers.Keys));
        Assert.DoesNotContain("OS", second.Headers.Keys);
    }

    /// <summary>
    /// Only 200 counts as success: 201 and 204 become INTERNAL_ERROR like any status without a code
    /// of its own. Both 423 and 503 mean SERVICE_UNAVAILABLE. A newly supported status needs a row
    /// here.
    /// </summary>
    [Theory]
    [InlineData(200, ResponseCode.SUCCESS)]
    [InlineData(201, ResponseCode.INTERNAL_ERROR)]
    [InlineData(204, ResponseCode.INTERNAL_ERROR)]
    [InlineData(208, ResponseCode.ALREADY_REPORTED)]
    [InlineData(302, ResponseCode.INTERNAL_ERROR)]
    [InlineData(400, ResponseCode.BAD_REQUEST)]
    [InlineData(401, ResponseCode.UNAUTHORIZED)]
    [InlineData(403, ResponseCode.FORBIDDEN)]
    [InlineData(404, ResponseCode.NOT_FOUND)]
    [InlineData(409, ResponseCode.CONFLICT)]
    [InlineData(412, ResponseCode.PRECONDITION_FAILED)]
    [InlineData(423, ResponseCode.SERVICE_UNAVAILABLE)]
    [InlineData(429, ResponseCode.TOO_MANY_REQUESTS)]
    [InlineData(500, ResponseCode.INTERNAL_SERVER_ERROR)]
    [InlineData(502, ResponseCode.INTERNAL_ERROR)]
    [InlineData(503, ResponseCode.SERVICE_UNAVAILABLE)]
    [InlineData(521, ResponseCode.VERSION_MISMATCH)]
    public void TheHttpStatusDeterminesTheResponseCode(int status, ResponseCode code)
    {
        // The body is the same for each status. Its own "code" must not influence the result, and
        // the unknown field "new" must not make it unreadable.
        m_Server.On("GET teams", new Answer((HttpStatusCode)status, """{"code":2,"payload":"said","new":[1]}"""));
        var response = Ask(response => Client.Get(response, "teams"));
        Assert.Equal(code, response.m_Code);
        // The payload is handed on only with a success, although the server sends it each time.
        Assert.Equal(code == ResponseCode.SUCCESS ? "said" : null, response.m_Value?.payload);
    }

    /// <summary>
    /// An empty body with a 200 is a success whose m_Value is null, so callers have to expect null
    /// even after SUCCESS. A web page, JSON that breaks off and a payload of the wrong type are
    /// errors.
    /// </summary>
    [Theory]
    [InlineData("", ResponseCode.SUCCESS)]
    [InlineData("<html>Please log in to the hotel's network</html>", ResponseCode.INTERNAL_ERROR)]
    [InlineData("""{"code":12,"payload":"cut o""", ResponseCode.INTERNAL_ERROR)]
    [InlineData("""{"code":12,"payload":{"of another":"kind"}}""", ResponseCode.INTERNAL_ERROR)]
    public void AnInvalidResponseBodyIsAnErrorButAnEmptyOneIsNot(string body, ResponseCode code)
    {
        m_Server.On("GET teams", new Answer(HttpStatusCode.OK, body));
        var response = Ask(response => Client.Get(response, "teams"));
        Assert.Equal((code, null), (response.m_Code, response.m_Value));
    }

    [Fact]
    public void WithoutAConnectionARequestFailsAndTheNextOneCanSucceed()
    {
        m_Server.On("GET teams", Answer.Ok("here"));
        // Makes both the request and the name lookup behind IsOnline fail.
        m_Server.IsReachable = false;
        Assert.Equal(ResponseCode.CONNECTION_ERROR, Ask(response => Client.Get(response, "teams")).m_Code);
        Assert.False(IsOnline());

        m_Server.IsReachable = true;
        Assert.True(IsOnline());
        Assert.Equal("here", Ask(response => Client.Get(response, "teams")).m_Value?.payload);
    }

    [Fact]
    public void NoRequestIsSentWithoutAServerAddress()
    {
        Client.m_BaseUrl = null;
        Client.SetOneShotHeader("Build", "once");
        Assert.Equal(ResponseCode.CONNECTION_ERROR, Ask(response => Client.Get(response, "teams")).m_Code);
        // The scripted server can be reached here, so it is the missing address alone that makes
        // the answer false.
        Assert.False(IsOnline());
        Assert.Empty(m_Server.Requests);
    }

    /// <summary>
    /// The address ends in exactly one slash, added if missing and not doubled if present, since
    /// paths such as "teams" are put right behind it. Other arguments before it are skipped, and
    /// "--offline" gives no address at all.
    /// </summary>
    [Theory]
    [InlineData(null, "--offline")]
    [InlineData("https://game.example/api/", "--server", "https://game.example/api")]
    [InlineData("http://localhost:8080/api/", "--data", "x", "--server", "http://localhost:8080/api/")]
    public void TheServerAddressIsReadFromTheArguments(string? url, params string[] arguments) =>
        Assert.Equal(url, WebRequestClient.Create(arguments, m_App.Managers.DataFolder).m_BaseUrl);

    /// <summary>
    /// Covers a missing value, a value without a scheme and a scheme other than http or https. The
    /// message must show the player what an address begins with.
    /// </summary>
    [Theory]
    [InlineData("--server")]
    [InlineData("--server", "game.example")]
    [InlineData("--server", "file:///etc/passwd")]
    public void AnInvalidServerAddressIsRejected(params string[] arguments) =>
        Assert.Contains("https://", Assert.Throws<SetupException>(() => WebRequestClient.Create(arguments, m_App.Managers.DataFolder)).Message);

    [Fact]
    public void ASlowResponseDoesNotBlockTheGame()
    {
        m_Server.On("GET teams", Answer.Ok("late"));
        var delay = m_Server.Delay("GET teams");
        var response = new Text();
        var routine = m_App.Managers.StartRoutine(Client.Get(response, "teams"));
        // The answer is held back during these frames. A client that waited for it on the game's
        // thread would never return from here.
        m_App.Host.RunFrames(10);
        Assert.False(routine.IsDone);

        delay.SetResult();
        m_App.WaitFor(() => routine.IsDone);
        Assert.Equal("late", response.m_Value?.payload);
    }

    [Fact]
    public async Task RequestsReachARealServerAndDoNotFollowRedirects()
    {
        using var server = new HttpListener();
        var address = $"http://localhost:{FindFreePort()}/api/";
        server.Prefixes.Add(address);
        server.Start();
        // Created without the scripted handler, so it opens real connections.
        var client = new WebRequestClient(address);
        client.SetHeader("Authorization", "Bearer secret");

        // GetContext blocks until a request arrives, so it runs on another thread while Ask drives
        // the game on this one.
        var answer = Task.Run(() => Serve(context => context.Response.Redirect(address + "elsewhere")));
        // The redirect itself is the answer and ends as an error. Were it followed, the
        // Authorization header could travel to an address chosen by the response.
        Assert.Equal(ResponseCode.INTERNAL_ERROR, Ask(response => client.Get(response, "teams")).m_Code);
        // Ends in a space because a GET has no body to put behind it.
        Assert.Equal("GET /api/teams application/json Bearer secret ", await answer);

        answer = Task.Run(() => Serve(context => context.Response.OutputStream.Write("{\"payload\":\"thanks\"}"u8)));
        Assert.Equal("thanks", Ask(response => client.PutWithBody(response, "Grüße", "teams?a=b%26c")).m_Value?.payload);
        // The string is sent as JSON, hence the quotation marks, and its umlauts survive because
        // StreamReader decodes UTF-8. RawUrl shows that the "%26" was not unescaped on the way.
        Assert.Equal("PUT /api/teams?a=b%26c application/json Bearer secret \"Grüße\"", await answer);

        server.Stop();
        Assert.Equal(ResponseCode.CONNECTION_ERROR, Ask(response => client.Get(response, "teams")).m_Code);

        // Answers exactly one request, so it has to be started again for each one.
        string Serve(Action<HttpListenerContext> reply)
        {
            var context = server.GetContext();
            var request = context.Request;
            using var body = new StreamReader(request.InputStream);
            // The request is read in full before the reply, and Close then sends the response that
            // the client is waiting for.
            var said = $"{request.HttpMethod} {request.RawUrl} {request.ContentType} {request.Headers["Authorization"]} {body.ReadToEnd()}";
            reply(context);
            context.Response.Close();
            return said;
        }
    }

    private static int FindFreePort()
    {
        // Port 0 lets the system choose a free one. The number is read before the listener is
        // disposed, which releases the port for the server.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    private Text Ask(Func<Text, IEnumerator> send)
    {
        var response = new Text();
        m_App.Run(send(response));
        return response;
    }

    /// <summary>
    /// The value starts as null, so a check that never calls back throws at the end instead of
    /// passing as offline.
    /// </summary>
    private bool IsOnline()
    {
        bool? isOnline = null;
        m_App.Run(Client.CheckInternetByDns(reached => isOnline = reached));
        return isOnline!.Value;
    }
}
