using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using Starveil.Backend.Tests;
using Starveil.Net;

namespace Starveil.Benchmarks;

/// <summary>
/// Measures the server's own program, on both databases, with a crowd of players who sign up, upload the levels that they have won and look around.
/// They share the machine with it.
/// </summary>
internal static class ServerReport
{
    private const int Players = 1000, AtOnce = 50;

    private static readonly string[] Looks =
    [
        "server/news?lang=en", "players/self/friends", "players/self/friend-requests", "leaderboards/players", "notifications/self",
        "players/self/rewards",
    ];

    public static void Run() => Measure().GetAwaiter().GetResult();

    private static async Task Measure()
    {
        var career = new PlayedCareer(levels: 5);
        await Measure("SQLite", database: null, career);
        if (Postgres.IsInstalled) await Measure("PostgreSQL", await Postgres.CreateDatabase(), career);
        else Console.WriteLine("PostgreSQL is not installed.");
    }

    private static async Task Measure(string name, string? database, PlayedCareer career)
    {
        var folder = Directory.CreateTempSubdirectory("starveil-load-").FullName;
        using (var server = await ServerProcess.Start(folder, database))
        {
            var alone = new Visitor(server.BaseUrl, career, []);
            await alone.Visit();
            alone = new Visitor(server.BaseUrl, career, []);
            await alone.Visit();
            Console.WriteLine($"{name}: a level is checked in {alone.MedianOf("validate"):F1} ms when nobody else is there");

            var (times, places, clock) = (new ConcurrentBag<double>(), new SemaphoreSlim(AtOnce), Stopwatch.StartNew());
            await Task.WhenAll(Enumerable.Range(0, Players).Select(async _ =>
            {
                await places.WaitAsync();
                await new Visitor(server.BaseUrl, career, times).Visit();
                places.Release();
            }));
            var sorted = times.Order().ToList();
            Console.WriteLine($"  {Players} players, {AtOnce} at once: {sorted.Count / clock.Elapsed.TotalSeconds:F0} requests a second, "
                + $"median {sorted[sorted.Count / 2]:F1} ms, 99th percentile {sorted[sorted.Count * 99 / 100]:F1} ms, {server.Memory >> 20} MB, "
                + $"{server.ProcessorTime.TotalMilliseconds / sorted.Count:F2} ms of all processors for a request");
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A player's game.</summary>
    private sealed class Visitor(Uri baseUrl, PlayedCareer career, ConcurrentBag<double> times)
    {
        private static readonly HttpClient Http = new(new SocketsHttpHandler { MaxConnectionsPerServer = AtOnce });

        private readonly List<(string Path, double Milliseconds)> m_Requests = [];
        private string? m_Token;

        public double MedianOf(string path)
        {
            var sorted = m_Requests.Where(request => request.Path.EndsWith(path, StringComparison.Ordinal))
                .Select(request => request.Milliseconds).Order().ToList();
            return sorted[sorted.Count / 2];
        }

        public async Task Visit()
        {
            var guest = new GuestRequest { deviceId = $"{Guid.NewGuid()}", build = "GOOGLE_1.0.0", country = "AT", eulaDate = DateTimeOffset.UtcNow };
            m_Token = (await Ask<CloudUserResponse>(HttpMethod.Post, "cloud/auth/anonymous", "")).idToken;
            var token = (await Ask<LoginResponseSV>(HttpMethod.Post, "auth/guest/register", MessageJson.ToJson(guest))).authToken;
            m_Token = (await Ask<CloudUserResponse>(HttpMethod.Post, "cloud/auth/custom", MessageJson.ToJson(new CloudTokenRequest(token!)))).idToken;
            await Ask<SessionResponse>(HttpMethod.Get, "players/self/session", "");
            foreach (var upload in career.Uploads)
            {
                var reply = await Ask<ValidatePlayerDataResponse>(HttpMethod.Post, "players/self/validate", upload);
                if (reply.hasErrors) throw new InvalidOperationException("The server refuses what was played.");
                foreach (var path in Looks) await Ask<object>(HttpMethod.Get, path, "");
            }
        }

        private async Task<T> Ask<T>(HttpMethod method, string path, string body)
        {
            using var request = new HttpRequestMessage(method, new Uri(baseUrl, path));
            request.Content = new StringContent(body, Encoding.UTF8, "application/json");
            if (m_Token != null) request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", m_Token);
            request.Headers.Add("Build", "GOOGLE_1.0.0");
            request.Headers.Add("DeviceId", "benchmark");
            var clock = Stopwatch.StartNew();
            using var reply = await Http.SendAsync(request);
            var text = await reply.Content.ReadAsStringAsync();
            times.Add(clock.Elapsed.TotalMilliseconds);
            m_Requests.Add((path, clock.Elapsed.TotalMilliseconds));
            reply.EnsureSuccessStatusCode();
            return MessageJson.FromJson<StarveilResponse<T>>(text).payload!;
        }
    }
}
