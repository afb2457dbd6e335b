using System.Net;
using System.Net.Http.Headers;
using System.Text.Json;

namespace Starveil.Net;

/// <summary>
/// Sends requests to the game server and reports their results in a <see cref="RequestResponse{T}"/>. Without an address, every request fails at
/// once, as it would without a connection.
/// </summary>
public sealed partial class WebRequestClient : IDisposable
{
    private const int SecondsToAnswer = 20, SecondsToAnswerAtStart = 10;
    private const long LongestReply = 64 * 1024 * 1024;

    // A long journal takes time to send, and to check on the server.
    private const int BytesASecond = 50_000;

    private readonly HttpClient m_Http;
    private readonly OrderedDictionary<string, string> m_Headers = new() { ["Content-Type"] = "application/json" };
    private readonly OrderedDictionary<string, string> m_OneShotHeaders = [];

    /// <param name="baseUrl">The address to which every path is added, with a slash at the end, such as https://game.example/api/.</param>
    /// <param name="handler">Answers requests in place of the network.</param>
    public WebRequestClient(string? baseUrl, HttpMessageHandler? handler = null)
    {
        m_BaseUrl = baseUrl;
        // No redirects: the headers identify the player, so no other server may get them.
        m_Http = new HttpClient(handler ?? new SocketsHttpHandler { AllowAutoRedirect = false })
        {
            MaxResponseContentBufferSize = LongestReply,
            Timeout = Timeout.InfiniteTimeSpan,
        };
    }

    private WebRequestClient(string baseUrl, HttpClient http) => (m_BaseUrl, m_Http) = (baseUrl, http);

    /// <summary>Creates a client for another server, which learns nothing about the player.</summary>
    public WebRequestClient At(string baseUrl) => new(baseUrl, m_Http);

    /// <summary>
    /// Creates a client for the server in the argument <c>--server URL</c>, or else for the usual server, or else for one that is started in this
    /// process. With the argument <c>--offline</c>, there is no server.
    /// </summary>
    public static WebRequestClient Create(IReadOnlyList<string> arguments, DataFolder data)
    {
        const string meaning = "the address of a game server, such as https://game.example/api/,";
        if (arguments.Contains("--offline")) return new WebRequestClient(baseUrl: null);
        if (Arguments.Find(arguments, "--server", meaning) is not { } address)
        {
            return PersistentManagers.GetSVServerURL(PersistentManagers.BackendEnvironment.PROD) is { } usual
                ? new WebRequestClient(usual)
                : new WebRequestClient(baseUrl: null) { HomeServer = new HomeServer(data) };
        }
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https"))
            throw new SetupException($"\"{address}\" is not the address of a game server, such as https://game.example/api/.");
        return new WebRequestClient(address.TrimEnd('/') + "/");
    }

    /// <summary>The result of a request. The caller creates it, and it is complete when the request's routine has ended.</summary>
    public sealed class RequestResponse<T>
    {
        public ResponseCode m_Code { get; set; }
        public T? m_Value { get; set; }

        /// <summary>When the request was sent, in real time.</summary>
        public double m_SentAt { get; set; }
    }

    /// <summary>The server in this process; null if there is another server, or none.</summary>
    public HomeServer? HomeServer { get; internal init; }

    /// <summary>The address of the server. A new one does not affect requests that have already been sent.</summary>
    public string? m_BaseUrl { get; set; }

    public void Dispose()
    {
        m_Http.Dispose();
        HomeServer?.Dispose();
    }

    /// <summary>Adds a header to every request from now on.</summary>
    public void SetHeader(string name, string value) => m_Headers[name] = value;

    public void RemoveHeader(string name) => m_Headers.Remove(name);

    /// <summary>Adds a header to the next request only, where it replaces a permanent one.</summary>
    public void SetOneShotHeader(string name, string value) => m_OneShotHeaders[name] = value;

    public IEnumerator Get<T>(RequestResponse<T> response, string path) => Send(response, HttpMethod.Get, path, []);
    public IEnumerator Post<T>(RequestResponse<T> response, string path) => Send(response, HttpMethod.Post, path, []);
    public IEnumerator Put<T>(RequestResponse<T> response, string path) => Send(response, HttpMethod.Put, path, []);

    /// <param name="seconds">How long the server may take to answer.</param>
    public IEnumerator PostWithBody<T, TBody>(RequestResponse<T> response, TBody body, string path, int seconds = SecondsToAnswer) =>
        Send(response, HttpMethod.Post, path, Write(body), seconds);

    public IEnumerator PutWithBody<T, TBody>(RequestResponse<T> response, TBody body, string path) =>
        Send(response, HttpMethod.Put, path, Write(body));

    private static byte[] Write<T>(T body) => body == null ? [] : JsonSerializer.SerializeToUtf8Bytes(body, MessageJson.Writing);

    private IEnumerator Send<T>(RequestResponse<T> response, HttpMethod method, string path, byte[] body, int seconds = SecondsToAnswer) =>
        Send(response, method, path, headers => Exchange(response, method, path, headers, body, seconds));

    /// <param name="exchange">Sends the request with these headers and reports the result in the response.</param>
    private IEnumerator Send<T>(RequestResponse<T> response, HttpMethod method, string path, Func<Dictionary<string, string>, IEnumerator> exchange)
    {
        if (PersistentManagers.IsQuitting) yield break;
        (response.m_Code, response.m_Value) = (ResponseCode.CONNECTION_ERROR, default);
        // One-shot headers belong to this request, even if it has to wait.
        var ownHeaders = new Dictionary<string, string>(m_OneShotHeaders);
        m_OneShotHeaders.Clear();
        if (m_BaseUrl == null) yield break;

        var code = ResponseCode.SUCCESS;
        yield return RequestOrder.WaitFor(method, path, refusal => code = refusal);
        var token = m_Headers.GetValueOrDefault("Authorization");
        if (code == ResponseCode.SUCCESS)
        {
            // Queries and bodies can contain tokens and codes, which must not be logged.
            Log.Info($"{method} {path.Split('?')[0]}");
            yield return exchange(HeadersWith(ownHeaders));
            if (response.m_Code != ResponseCode.UNAUTHORIZED || token == null || RequestOrder.IsForStrangers(path)) yield break;

            // The server no longer accepts the token. Get a new one, unless another request has already done so.
            if (m_Headers.GetValueOrDefault("Authorization") == token)
                yield return PersistentManagers.Instance.m_CloudManager.m_CloudHandler.RequestToken(result => code = result);
        }
        if (code == ResponseCode.SUCCESS) yield return exchange(HeadersWith(ownHeaders));
        else response.m_Code = code;
    }

    private Dictionary<string, string> HeadersWith(Dictionary<string, string> ownHeaders)
    {
        var headers = new Dictionary<string, string>(m_Headers);
        foreach (var (name, value) in ownHeaders) headers[name] = value;
        return headers;
    }

    private IEnumerator Exchange<T>(
        RequestResponse<T> response, HttpMethod method, string path, Dictionary<string, string> headers, byte[] body, int seconds)
    {
        var (managers, patience) = (PersistentManagers.Instance, new CancellationTokenSource());
        // Players should not have to look at the loading screen for long.
        if (managers.m_LoadingScreenManager.IsCovering) seconds = SecondsToAnswerAtStart;
        response.m_SentAt = managers.World.Clock.RealTime;
        var end = response.m_SentAt + seconds + body.Length / BytesASecond;
        var answer = Ask<T>(CreateRequest(method, m_BaseUrl + path, headers, body), patience.Token);
        yield return Wait.Until(() => answer.IsCompleted || managers.World.Clock.RealTime > end);
        if (!answer.IsCompleted) patience.Cancel();
        (response.m_Code, response.m_Value) = answer.IsCompletedSuccessfully ? answer.Result : (ResponseCode.CONNECTION_ERROR, default);
    }

    private static HttpRequestMessage CreateRequest(HttpMethod method, string url, Dictionary<string, string> headers, byte[] body)
    {
        var request = new HttpRequestMessage(method, url) { Content = new ByteArrayContent(body) };
        foreach (var (name, value) in headers)
        {
            HttpHeaders owner = name == "Content-Type" ? request.Content.Headers : request.Headers;
            owner.TryAddWithoutValidation(name, value);
        }
        return request;
    }

    /// <summary>Runs in the background, so that a long reply does not cost a frame. Never throws: every problem has a code.</summary>
    private async Task<(ResponseCode, T?)> Ask<T>(HttpRequestMessage request, CancellationToken patience)
    {
        try
        {
            using (request)
            using (var reply = await m_Http.SendAsync(request, patience).ConfigureAwait(false))
            {
                var code = CodeOf(reply.StatusCode);
                return code == ResponseCode.SUCCESS ? (code, await Read<T>(reply.Content).ConfigureAwait(false)) : (code, default);
            }
        }
        catch (HttpRequestException cause)
            when (cause.HttpRequestError is HttpRequestError.InvalidResponse or HttpRequestError.ConfigurationLimitExceeded)
        {
            return (ResponseCode.INTERNAL_ERROR, default);
        }
        catch (Exception cause) when (cause is HttpRequestException or IOException or OperationCanceledException)
        {
            return (ResponseCode.CONNECTION_ERROR, default);
        }
        catch (Exception cause)
        {
            // An unreadable reply must not pass for an answer. It may be a page from some other server, or incomplete.
            Log.Error($"[WebRequestClient] The reply to {request.RequestUri?.AbsolutePath} could not be parsed: {cause.GetType().Name}");
            return (ResponseCode.INTERNAL_ERROR, default);
        }
    }

    private static async Task<T?> Read<T>(HttpContent content)
    {
        var body = await content.ReadAsByteArrayAsync().ConfigureAwait(false);
        return body.Length == 0 ? default : JsonSerializer.Deserialize<T>(new MemoryStream(body), MessageJson.Reading);
    }

    private static ResponseCode CodeOf(HttpStatusCode status) => (int)status switch
    {
        200 => ResponseCode.SUCCESS,
        208 => ResponseCode.ALREADY_REPORTED,
        400 => ResponseCode.BAD_REQUEST,
        401 => ResponseCode.UNAUTHORIZED,
        403 => ResponseCode.FORBIDDEN,
        404 => ResponseCode.NOT_FOUND,
        409 => ResponseCode.CONFLICT,
        412 => ResponseCode.PRECONDITION_FAILED,
        429 => ResponseCode.TOO_MANY_REQUESTS,
        500 => ResponseCode.INTERNAL_SERVER_ERROR,
        423 or 503 => ResponseCode.SERVICE_UNAVAILABLE,
        521 => ResponseCode.VERSION_MISMATCH,
        _ => ResponseCode.INTERNAL_ERROR,
    };
}
