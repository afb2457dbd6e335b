using System.IO.Pipelines;
using System.Net;
using Starveil.Net;

namespace Starveil.Game.Tests.Net;

/// <summary>
/// The game server in the hands of a test: it answers what the test has prepared, fails and keeps the game waiting on command, and
/// remembers what it was sent. It gives every player the tokens that are asked for. Without delays an answer arrives in the frame of the request.
/// </summary>
internal sealed class ScriptedServer : HttpMessageHandler
{
    private readonly Dictionary<string, Queue<Func<Request, Answer>>> m_Script = [];
    private readonly Dictionary<string, TaskCompletionSource> m_Delays = [];
    private readonly Dictionary<string, Stream> m_Streams = [];

    /// <summary>What the server was sent, in order.</summary>
    public List<Request> Requests { get; } = [];

    /// <summary>The requests for tokens that it was sent, in order.</summary>
    public List<Request> SignIns { get; } = [];

    /// <summary>What it answers where nothing was prepared.</summary>
    public Answer Otherwise { get; set; } = HttpStatusCode.NotFound;

    /// <summary>Whether the server can be reached. If not, not even its name can be resolved.</summary>
    public bool IsReachable { get; set; } = true;

    public WebRequestClient CreateClient() => new("https://server.test/api/", this)
    {
        m_LookUp = _ => IsReachable ? Task.CompletedTask : Task.FromException(new HttpRequestException()),
    };

    /// <summary>Prepares the answers to a request such as "GET server/info", one after the other. The last one holds from then on.</summary>
    public void On(string request, params Func<Request, Answer>[] answers) => m_Script[request] = new(answers);

    /// <summary>Prepares answers that do not depend on what was sent, one after the other. The last one holds from then on.</summary>
    public void On(string request, params Answer[] answers) => On(request, [.. answers.Select(answer => (Func<Request, Answer>)(_ => answer))]);

    /// <summary>Delays the response to a request until the test completes the task.</summary>
    public TaskCompletionSource Delay(string request) => m_Delays[request] = new();

    /// <summary>Opens a stream for a live document, such as "notifications/ada", to which the test can write.</summary>
    public StreamWriter OpenStream(string document)
    {
        var pipe = new Pipe();
        m_Streams[$"GET cloud/listen/{document}"] = pipe.Reader.AsStream();
        return new StreamWriter(pipe.Writer.AsStream()) { AutoFlush = true };
    }

    /// <summary>What was sent to an address, in order.</summary>
    public List<Request> Sent(string request) => Requests.FindAll(sent => sent.Name == request);

    /// <summary>What the server gives a player to sign in with.</summary>
    public static Answer TokenFor(string userId) => Answer.Ok(new LoginResponseSV { authToken = userId });

    /// <summary>How the server answers every sign-in.</summary>
    public static Answer SignedIn(string userId, bool isAnonymous = false, int seconds = 3600) => Answer.Ok(new CloudUserResponse
    {
        userId = userId,
        isAnonymous = isAnonymous,
        idToken = $"{userId} {Guid.NewGuid():N}",
        refreshToken = userId,
        expiresIn = seconds,
    });

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage message, CancellationToken cancellation)
    {
        var body = await message.Content!.ReadAsStringAsync(cancellation);
        var headers = message.Headers.Concat(message.Content.Headers).ToDictionary(header => header.Key, header => string.Join(", ", header.Value));
        var request = new Request(message.Method.Method, message.RequestUri!.PathAndQuery["/api/".Length..], headers, body);
        (request.Path.StartsWith("cloud/auth/") ? SignIns : Requests).Add(request);
        if (m_Delays.Remove(request.Name, out var delay)) await delay.Task.WaitAsync(cancellation);
        if (!IsReachable) throw new HttpRequestException(HttpRequestError.ConnectionError);

        if (m_Streams.Remove(request.Name, out var stream)) return new HttpResponseMessage { Content = new StreamContent(stream) };
        var answers = m_Script.GetValueOrDefault(request.Name);
        var answer = answers is null or { Count: 0 } ? AnswerByItself(request) : (answers.Count > 1 ? answers.Dequeue() : answers.Peek())(request);
        return new HttpResponseMessage(answer.Status) { Content = new StringContent(answer.Body) };
    }

    private Answer AnswerByItself(Request request) => request.Path switch
    {
        "cloud/auth/anonymous" => SignedIn("somebody", isAnonymous: true),
        "cloud/auth/custom" or "cloud/auth/refresh" => SignedIn(request.Read<CloudTokenRequest>().token),
        _ => Otherwise,
    };

    /// <param name="Path">Behind the address of the server, with its query.</param>
    internal sealed record Request(string Method, string Path, Dictionary<string, string> Headers, string Body)
    {
        /// <summary>Method and path without the query, as the script calls it.</summary>
        public string Name => $"{Method} {Path.Split('?')[0]}";

        public T Read<T>() => MessageJson.FromJson<T>(Body);
    }

    internal sealed record Answer(HttpStatusCode Status, string Body = "")
    {
        public static implicit operator Answer(HttpStatusCode status) => new(status);

        /// <summary>Success, in the server's envelope.</summary>
        public static Answer Ok(object? payload = null) =>
            new(HttpStatusCode.OK, MessageJson.ToJson(new StarveilResponse<object> { payload = payload }));
    }
}
