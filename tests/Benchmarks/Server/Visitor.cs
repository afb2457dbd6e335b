/*
 * Plays one game client against a running server: it signs up, posts each upload of a career and
 * then fetches a fixed list of pages. Every request goes through Ask, which attaches the current
 * token and records the duration both in the bag handed in and in the visitor's own list, from
 * which MedianOf reads. SignUp sets the token and Id that later requests rely on, so Visit awaits
 * it first. The own list has no lock, so a visitor sends one request after another, while the
 * concurrent bag can be shared.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using Starveil.Net;

namespace Starveil.Benchmarks;

/// <summary>A player's game, which measures how long the server takes to reply.</summary>
/// <param name="times">Where to add the duration of each request, in milliseconds.</param>
internal sealed class Visitor(Uri baseUrl, ConcurrentBag<double> times)
{
    private const int MostConnections = 50;

    /// <summary>
    /// Shared by all visitors, so connections are reused. When all 50 are busy, a request waits for
    /// one, and that wait is part of its measured time.
    /// </summary>
    private static readonly HttpClient Http = new(new SocketsHttpHandler { MaxConnectionsPerServer = MostConnections });

    private static readonly string[] Looks =
    [
        "server/news?lang=en", "players/self/friends", "players/self/friend-requests", "leaderboards/players", "notifications/self",
        "players/self/rewards",
    ];

    private readonly List<(string Path, double Milliseconds)> m_Requests = [];
    private string? m_Token;

    public string Id { get; private set; } = "";

    /// <summary>
    /// Takes the upper middle for an even count: of four durations it returns the third smallest.
    /// At least one recorded path must end in the given text, as an empty list has no middle.
    /// </summary>
    public double MedianOf(string path)
    {
        var sorted = m_Requests.Where(request => request.Path.EndsWith(path, StringComparison.Ordinal))
            .Select(request => request.Milliseconds).Order().ToList();
        return sorted[sorted.Count / 2];
    }

    /// <summary>Signs up, uploads a career and looks around after each level.</summary>
    public async Task Visit(PlayedCareer career)
    {
        await SignUp();
        foreach (var upload in career.Uploads)
        {
            var reply = await Ask<ValidatePlayerDataResponse>(HttpMethod.Post, "players/self/validate", upload);
            if (reply.hasErrors) throw new InvalidOperationException("The server refuses what was played.");
            foreach (var path in Looks) await Ask<object>(HttpMethod.Get, path);
        }
    }

    public async Task<PlayerData> SignUp()
    {
        var guest = new GuestRequest { deviceId = $"{Guid.NewGuid()}", build = "GOOGLE_1.0.0", country = "AT", eulaDate = DateTimeOffset.UtcNow };
        // Each answer feeds the next request: the anonymous token authorizes the registration,
        // whose token is then exchanged for the final one.
        m_Token = (await Ask<CloudUserResponse>(HttpMethod.Post, "cloud/auth/anonymous")).idToken;
        var token = (await Ask<LoginResponseSV>(HttpMethod.Post, "auth/guest/register", MessageJson.ToJson(guest))).authToken;
        var user = await Ask<CloudUserResponse>(HttpMethod.Post, "cloud/auth/custom", MessageJson.ToJson(new CloudTokenRequest(token!)));
        (m_Token, Id) = (user.idToken, user.userId);
        return (await Ask<SessionResponse>(HttpMethod.Get, "players/self/session")).player!;
    }

    public async Task<T> Ask<T>(HttpMethod method, string path, string body = "")
    {
        using var request = new HttpRequestMessage(method, new Uri(baseUrl, path));
        request.Content = new StringContent(body, Encoding.UTF8, "application/json");
        if (m_Token != null) request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", m_Token);
        request.Headers.Add("Build", "GOOGLE_1.0.0");
        request.Headers.Add("DeviceId", "benchmark");
        var clock = Stopwatch.StartNew();
        using var reply = await Http.SendAsync(request);
        var text = await reply.Content.ReadAsStringAsync();
        // Recorded before the status is checked, so refused requests count too.
        times.Add(clock.Elapsed.TotalMilliseconds);
        m_Requests.Add((path, clock.Elapsed.TotalMilliseconds));
        if (!reply.IsSuccessStatusCode) throw new HttpRequestException($"{method} {path} was answered with {reply.StatusCode}.");
        return MessageJson.FromJson<StarveilResponse<T>>(text).payload!;
    }
}
