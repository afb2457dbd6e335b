using System.Net;
using System.Net.Http.Headers;
using System.Net.ServerSentEvents;
using System.Text;

namespace Starveil.Backend.Tests;

/// <summary>A player's game, as far as the server sees it.</summary>
internal sealed class TestPlayer(Func<Uri> findServer, string deviceId)
{
    private static readonly DateTimeOffset AcceptedLicence = new(2026, 2, 1, 0, 0, 0, TimeSpan.Zero);

    private static readonly HttpClient Http = new() { Timeout = TimeSpan.FromSeconds(30) };

    /// <summary>Knows why a request has failed; null for a server in a process of its own.</summary>
    private readonly TestServer? m_Server;

    public TestPlayer(TestServer server, string deviceId) : this(() => server.BaseUrl, deviceId) => m_Server = server;

    public TestPlayer(Uri baseUrl, string deviceId) : this(() => baseUrl, deviceId) { }

    public string DeviceId => deviceId;

    /// <summary>The tokens that the next requests use.</summary>
    public CloudUserResponse User { get; set; } = new();

    public string Id => User.userId;

    public string Build { get; set; } = "GOOGLE_1.0.0";

    /// <summary>The address that a proxy says the player has; null if there is no proxy.</summary>
    public string? Address { get; init; }

    public async Task Register()
    {
        User = await Post<CloudUserResponse>("cloud/auth/anonymous");
        var request = new GuestRequest { deviceId = deviceId, build = Build, country = "AT", eulaDate = AcceptedLicence };
        await SignIn((await Post<LoginResponseSV>("auth/guest/register", request)).authToken!);
    }

    public async Task Login() => await SignIn((await Post<LoginResponseSV>("auth/guest/login", new GuestRequest { deviceId = deviceId })).authToken!);

    public async Task Refresh() => User = await Post<CloudUserResponse>("cloud/auth/refresh", new CloudTokenRequest(User.refreshToken));

    public Task<SessionResponse> OpenSession() => Get<SessionResponse>("players/self/session");

    public Task<T> Get<T>(string path) => Ask<T>(HttpMethod.Get, path, null);
    public Task<T> Post<T>(string path, object? body = null) => Ask<T>(HttpMethod.Post, path, body);
    public Task<T> Put<T>(string path, object? body = null) => Ask<T>(HttpMethod.Put, path, body);

    /// <summary>The status with which a request ends.</summary>
    public async Task<HttpStatusCode> Try(HttpMethod method, string path, object? body = null)
    {
        using var reply = await Send(method, path, body);
        return reply.StatusCode;
    }

    /// <summary>The same with a body that is sent as it stands, whatever it says.</summary>
    public async Task<HttpStatusCode> TryText(HttpMethod method, string path, string? body)
    {
        using var reply = await Send(method, path, body == null ? null : new StringContent(body, Encoding.UTF8, "application/json"));
        return reply.StatusCode;
    }

    /// <summary>The status with which a request ends, and the length of the response.</summary>
    public async Task<(HttpStatusCode Status, int Length)> Measure(HttpMethod method, string path, string? body)
    {
        using var reply = await Send(method, path, body == null ? null : new StringContent(body, Encoding.UTF8, "application/json"));
        return (reply.StatusCode, (await reply.Content.ReadAsByteArrayAsync()).Length);
    }

    /// <summary>Sends a request and is gone before the answer comes.</summary>
    public async Task HangUp(HttpMethod method, string path, object body, TimeSpan after)
    {
        using var patience = new CancellationTokenSource(after);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Send(method, path, body, patience.Token));
    }

    /// <summary>The versions of a live document, without the pings, for as long as the test asks for more.</summary>
    public async IAsyncEnumerable<T> Listen<T>(string path)
    {
        using var reply = await Send(HttpMethod.Get, path, null);
        reply.EnsureSuccessStatusCode();
        await foreach (var item in SseParser.Create(await reply.Content.ReadAsStreamAsync()).EnumerateAsync())
            if (item.EventType == "document") yield return MessageJson.FromJson<T>(item.Data);
    }

    private async Task SignIn(string token) => User = await Post<CloudUserResponse>("cloud/auth/custom", new CloudTokenRequest(token));

    private async Task<T> Ask<T>(HttpMethod method, string path, object? body)
    {
        using var reply = await Send(method, path, body);
        if (reply.StatusCode != HttpStatusCode.OK)
        {
            var log = reply.StatusCode == HttpStatusCode.InternalServerError ? m_Server?.ReadLog() : "";
            throw new HttpRequestException($"{method} {path} was answered with {reply.StatusCode}. {log}", null, reply.StatusCode);
        }
        return MessageJson.FromJson<StarveilResponse<T>>(await reply.Content.ReadAsStringAsync()).payload!;
    }

    private Task<HttpResponseMessage> Send(HttpMethod method, string path, object? body, CancellationToken patience = default)
    {
        var request = new HttpRequestMessage(method, new Uri(findServer(), path));
        if (User.idToken.Length > 0) request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", User.idToken);
        request.Headers.Add("Build", Build);
        request.Headers.Add("DeviceId", deviceId);
        if (Address != null) request.Headers.Add("X-Forwarded-For", Address);
        request.Content = body as HttpContent ?? new StringContent(body == null ? "" : MessageJson.ToJson(body), Encoding.UTF8, "application/json");
        return Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience);
    }
}
