using System.Net;

namespace Starveil.Backend.Tests.Live;

public sealed class LiveDocumentTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task AnotherDeviceIsSeenByWhoeverPlays(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        await using var versions = player.Listen<Notification>($"cloud/listen/notifications/{player.Id}").GetAsyncEnumerator();
        Assert.True(await versions.MoveNextAsync());
        Assert.Equal((player.DeviceId, "GOOGLE_1.0.0"), (versions.Current.lastDeviceId, versions.Current.lastBuild));

        // On PostgreSQL the other device plays through another process.
        await using var other = kind == DatabaseKind.POSTGRES ? await server.StartAnother() : null;
        var sameOnTablet = new TestPlayer(other ?? server, "tablet") { User = player.User };
        await sameOnTablet.OpenSession();
        Assert.True(await versions.MoveNextAsync());
        Assert.Equal("tablet", versions.Current.lastDeviceId);
    }

    [Theory, OnSqlite]
    public async Task NobodyListensToOthers(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, other) = (await server.SignUp(), await server.SignUp());
        foreach (var path in new[] { $"cloud/listen/notifications/{other.Id}", "cloud/documents/teams/x/team_events/--notifications--" })
            Assert.Equal(HttpStatusCode.Forbidden, await player.Try(HttpMethod.Get, path));
    }
}
