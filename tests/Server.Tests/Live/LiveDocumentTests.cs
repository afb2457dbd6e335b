/*
 * Opens notification streams as a game does and checks what arrives on them, how many stay open,
 * and who may listen. A stream sends one message as soon as it is opened, so the tests read that
 * one first; it also proves that the server knows the stream. A second TestPlayer with the same
 * User stands for another device of the same player.
 */
using System.Net;

namespace Starveil.Backend.Tests.Live;

public sealed class LiveDocumentTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task TheGameIsNotifiedOfASessionOnAnotherDevice(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        // Nothing is sent yet: the enumerator opens the stream with the first MoveNextAsync.
        await using var versions = player.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator();
        Assert.True(await versions.MoveNextAsync());
        Assert.Equal((Notification.HashDevice(player.DeviceId), "GOOGLE_1.0.0"), (versions.Current.lastDeviceId, versions.Current.lastBuild));

        // On PostgreSQL the other device plays through another process.
        await using var other = kind == DatabaseKind.POSTGRES ? await server.StartAnother() : null;
        var sameOnTablet = new TestPlayer(other ?? server, "tablet") { User = player.User };
        await sameOnTablet.OpenSession();
        Assert.True(await versions.MoveNextAsync());
        Assert.Equal(Notification.HashDevice("tablet"), versions.Current.lastDeviceId);

        // The game on the tablet is newer. This one must learn that, and must not take the player back.
        sameOnTablet.Build = "GOOGLE_1.0.1";
        // Listening with the newer build is enough to notify the first device; no new session is
        // opened. The tablet's first message is awaited before the older stream is read, so that
        // its request has reached the server.
        await using var versionsOnTablet = sameOnTablet.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator();
        Assert.True(await versionsOnTablet.MoveNextAsync());
        Assert.True(await versions.MoveNextAsync());
        Assert.Equal("GOOGLE_1.0.1", versions.Current.lastBuild);
    }

    /// <summary>If a game reconnects again and again, its old streams must not accumulate.</summary>
    [Theory, OnSqlite]
    public async Task OnlyTheLatestStreamsOfAPlayerStayOpen(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        var streams = new List<IAsyncEnumerator<Notification>>();
        // Eleven is one more than may stay open: the last one makes the server end the first, and
        // ten remain.
        for (var i = 0; i < 11; i++)
        {
            streams.Add(player.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator());
            // Waiting for each first message fixes the order in which the server sees the streams,
            // and so which one is the oldest.
            Assert.True(await streams[^1].MoveNextAsync());
        }
        // False means that the server has ended the stream.
        Assert.False(await streams[0].MoveNextAsync());
        // A session on another device causes a notification, which each of the ten remaining
        // streams must still deliver.
        await new TestPlayer(server, "tablet") { User = player.User }.OpenSession();
        foreach (var stream in streams[1..])
        {
            Assert.True(await stream.MoveNextAsync());
            await stream.DisposeAsync();
        }
    }

    [Theory, OnSqlite]
    public async Task PlayersCannotListenToNotificationsOfOthers(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, other) = (await server.SignUp(), await server.SignUp());
        foreach (var path in new[] { $"cloud/listen/notifications/{other.Id}", "cloud/documents/teams/x/team_events/--notifications--" })
            Assert.Equal(HttpStatusCode.Forbidden, await player.Try(HttpMethod.Get, path));
    }
}
