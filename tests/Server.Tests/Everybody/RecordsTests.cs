/*
 * Checks the bounds on what players can store and send: replays, reports, tracking records, large
 * or frequent requests and uploads that stall or break off. The tests of stored records look into
 * the database, because the replies don't tell whether a tracking record was kept. Where the
 * request limits matter, the server is started with HasLimits. The last two tests write HTTP by
 * hand through Begin, which sends only the head, so they decide when the body follows, if at all.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Starveil.Simulation;

namespace Starveil.Backend.Tests.Everybody;

public sealed class RecordsTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task OtherPlayersCanWatchOnlyTheLatestReplays(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        var first = await Upload(1);
        // The path says self, but the id alone decides: Ben gets the replay that Anna has
        // uploaded.
        Assert.Equal(1, (await ben.Get<Board.ReplayData>($"players/self/replay/{first}")).m_Level);

        // A hundred more replays, levels 2 to 101, make the first one the 101st from the end, and
        // it is no longer found.
        for (var level = 2; level <= 101; level++) await Upload(level);
        Assert.Equal(HttpStatusCode.NotFound, await ben.Try(HttpMethod.Get, $"players/self/replay/{first}"));

        Task<string> Upload(int level)
        {
            // Gives each replay a time of its own, so it is clear which one is the oldest.
            server.Clock.Advance(TimeSpan.FromSeconds(1));
            return anna.Post<string>("players/self/replay", new Board.ReplayData { m_Level = level });
        }
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task ReportsAndTrackingRecordsAreStoredOnce(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        await anna.Post<object>($"users/{ben.Id}/report?name=Ben", "not kind");
        await anna.Post<object>($"users/{ben.Id}/report");
        var reports = await server.Read(work => work.List<string>("SELECT record FROM reports"));
        // Both reports are kept although they are about the same player, and the second has
        // neither a name nor a text.
        Assert.Equal(2, reports.Count);
        Assert.Contains(reports,
            report => report.Contains("not kind", StringComparison.Ordinal) && report.Contains(ben.Id, StringComparison.Ordinal));

        var tracking = new Dictionary<string, object>
        {
            ["timestamp"] = server.Clock.GetUtcNow(),
            ["build"] = "GOOGLE_1.0.0",
            ["type"] = 9,
            ["parameters"] = new Dictionary<string, string> { ["userId"] = ben.Id }
        };
        var batch = new Dictionary<string, object> { ["trackings"] = new[] { tracking } };
        // The same batch twice, then two bodies that are no batch at all. All are answered with
        // OK, but only one record may be stored: the repeated one is dropped and the others are
        // ignored.
        foreach (var body in new object[] { batch, batch, "nonsense", new List<int>() })
            Assert.Equal(HttpStatusCode.OK, await anna.Try(HttpMethod.Post, "players/self/game-tracking", body));
        Assert.Equal(1, await server.Read(work => work.Find<long>("SELECT COUNT(*) FROM trackings")));
    }

    /// <summary>The game would send the records again if they were refused.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task TrackingRecordsPerPlayerAndDayAreLimited(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (flood, other) = (await server.SignUp(), await server.SignUp());
        // Offers 3 * 100 * 2,000 = 600,000 characters, of which little more than 200,000 are kept.
        // Each call of Send uses a type of its own, by which its records can be counted later.
        for (var i = 0; i < 3; i++) await Send(flood, i, length: 2_000, count: 100);
        var full = await Measure();
        Assert.InRange(full, 200_000, 250_000);
        // Once the day's room is used up, even a record of 10 characters is dropped.
        await Send(flood, 3, length: 10, count: 1);
        Assert.Equal(full, await Measure());

        // Others can still send theirs, and the next day brings room again. Long parameters are cut.
        await Send(other, 4, length: 50_000, count: 1);
        // Measured as growth, since the records of the first player are still there. Of 50,000
        // characters, between 4,000 and 5,000 remain.
        Assert.InRange(await Measure() - full, 4_000, 5_000);
        server.Clock.Advance(TimeSpan.FromDays(1));
        await flood.Refresh();
        await Send(flood, 5, length: 10, count: 1);
        Assert.Equal(1, await server.Read(work => work.Find<long>("SELECT COUNT(*) FROM trackings WHERE type = 5")));

        // Records from the future would never grow old enough to be deleted.
        await Send(flood, 6, length: 10, count: 1, ahead: TimeSpan.FromDays(300));
        Assert.Equal(0, await server.Read(work => work.Find<long>("SELECT COUNT(*) FROM trackings WHERE type = 6")));

        async Task Send(TestPlayer player, int type, int length, int count, TimeSpan ahead = default)
        {
            var records = Enumerable.Range(0, count).Select(i => new Dictionary<string, object>
            {
                ["timestamp"] = server.Clock.GetUtcNow().AddSeconds(i) + ahead,
                ["type"] = type,
                ["parameters"] = new Dictionary<string, string> { ["msg"] = new('x', length) },
            });
            var batch = new Dictionary<string, object> { ["trackings"] = records.ToArray() };
            // The answer is OK even when records are dropped, so each caller checks the database
            // instead.
            Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Post, "players/self/game-tracking", batch));
        }

        // The sum over an empty table is NULL, so this is called only after something has been
        // stored.
        Task<long> Measure() => server.Read(work => work.Find<long>("SELECT SUM(LENGTH(parameters)) FROM trackings"));
    }

    [Theory, OnSqlite]
    public async Task TooLargeOrTooManyRequestsAreRefused(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true });
        var player = await server.SignUp();
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge,
            await player.Try(HttpMethod.Put, "players/self/username", new UsernameRequest(new string('x', 70_000))));

        var statuses = new List<HttpStatusCode>();
        // The requests are sent one after the other. The first 90 must pass, and at least one of
        // the 30 after them must be refused.
        for (var i = 0; i < 120; i++) statuses.Add(await player.Try(HttpMethod.Get, "server/news"));
        Assert.Contains(HttpStatusCode.TooManyRequests, statuses);
        Assert.DoesNotContain(HttpStatusCode.TooManyRequests, statuses.Take(90));
    }

    /// <summary>A hundred large documents at once would use up all memory.</summary>
    [Theory, OnSqlite]
    public async Task APlayerCannotUploadManyDocumentsAtOnceOrBlockOthers(DatabaseKind kind)
    {
        // The test controls would read each request completely.
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true, HasTestControls = false });
        var player = await server.SignUp();
        var connections = new List<(NetworkStream Stream, Task<string?> Status)>();
        // Each request announces two bytes and sends none, so the server has to keep all five
        // open.
        for (var i = 0; i < 5; i++) connections.Add(await Begin(player, length: 2));
        // Without a body, only a refusal can be answered yet, so the first status to arrive is the
        // 429. The time limit makes the test fail instead of hanging.
        var refused = await Task.WhenAny(connections.Select(any => any.Status)).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.Contains("429", await refused);
        connections.RemoveAll(any => any.Status == refused);
        // These are the two announced bytes. The four remaining requests are now complete and must
        // succeed, which shows that just one of the five was refused.
        foreach (var (stream, _) in connections) await stream.WriteAsync("{}"u8.ToArray());
        foreach (var (stream, status) in connections)
        {
            Assert.Contains("200", await status.WaitAsync(TimeSpan.FromSeconds(20)));
            stream.Dispose();
        }

        // Nobody waits for others who send slowly.
        for (var i = 0; i < 5; i++) connections.Add(await Begin(await server.SignUp(), length: 30_000_000));
        var journal = $$"""{"eventsToValidate":[],"validate":true,"more":"{{new string('x', 2_000_000)}}"}""";
        Assert.Equal(HttpStatusCode.OK, await player.TryText(HttpMethod.Post, "players/self/validate", journal).WaitAsync(TimeSpan.FromSeconds(20)));
        // The list still holds the four streams from above. Disposing them a second time does no
        // harm.
        foreach (var (stream, _) in connections) stream.Dispose();

        // The local function has the same name as the method of the class and hides it, hence the
        // call by class name.
        Task<(NetworkStream, Task<string?>)> Begin(TestPlayer sender, int length) =>
            RecordsTests.Begin(server, sender, $"""
                POST /api/players/self/validate HTTP/1.1
                Content-Length: {length}
                """);
    }

    /// <summary>Players lose their connection all the time. Only the server's own faults belong in the log.</summary>
    [Theory]
    [InlineData("/api/players/self/validate")]
    [InlineData("/api/players/self/game-tracking")]
    public async Task ABrokenUploadIsNotLoggedAsAnError(string path)
    {
        // Only a server at home logs to a file.
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings => settings with
        {
            IsAtHome = true,
            HasLimits = true,
            HasTestControls = false,
        });
        // The announced 100 bytes are never sent. Because of the Expect header, the server answers
        // with an interim line when it wants the body, and the test waits for that line before it
        // breaks the connection.
        var (stream, status) = await Begin(server, await server.SignUp(), $"""
            POST {path} HTTP/1.1
            Content-Length: 100
            Expect: 100-continue
            """);
        // The server has begun to read the body.
        Assert.Contains("100 Continue", await status);
        // With a linger time of zero, closing resets the connection instead of ending it in an
        // orderly way, as when a player's network fails.
        stream.Socket.LingerState = new(enable: true, seconds: 0);
        stream.Socket.Dispose();

        // The server notices the loss in its own time, so the log is polled for up to 500 * 20 ms,
        // ten seconds. Only when the request is in the log does the absence of a failure mean
        // anything.
        for (var tries = 0; tries < 500 && !server.ReadLog().Contains($"POST {path} "); tries++) await Task.Delay(20);
        Assert.Contains($"POST {path} ", server.ReadLog());
        Assert.DoesNotContain($"{path} failed", server.ReadLog());
    }

    /// <summary>Begins a request whose body comes later. Returns the connection and the first line of the response.</summary>
    private static async Task<(NetworkStream Stream, Task<string?> Status)> Begin(TestServer server, TestPlayer sender, string head)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(IPAddress.Loopback, server.BaseUrl.Port);
        var stream = new NetworkStream(socket, ownsSocket: true);
        // The empty lines at the end of the text yield the blank line that closes the head of an
        // HTTP request. HTTP wants CRLF, whatever line endings the source has.
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"""
            {head}
            Host: localhost
            Authorization: Bearer {sender.User.idToken}
            Content-Type: application/json


            """.ReplaceLineEndings("\r\n")));
        // The read is started but not awaited, because the server may not answer before the body
        // arrives. Callers await the status when they expect it.
        return (stream, new StreamReader(stream).ReadLineAsync());
    }
}
