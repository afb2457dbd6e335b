/*
 * Tests how players sign in and stay signed in: with tokens, after a restart, under a limit per
 * network, and with device ids that are kept unreadable. The tests drive a TestPlayer against a
 * TestServer and move its clock to let tokens expire. Where a state can't be reached by requests,
 * they write it into the player's notes or the database.
 */
using System.Net;

namespace Starveil.Backend.Tests.SignIn;

/// <summary>
/// Each test starts a server of its own, so clocks, limits and players don't mix.
/// </summary>
public sealed class SignInTests
{
    [Theory, OnSqlite, OnPostgres]
    public async Task PlayersCanContinueAfterAServerRestart(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        // Kept apart, so that the check after Login compares with the player from before the
        // restart.
        var id = player.Id;
        await server.Restart();

        // This uses the token from before the restart. The refresh token and the login by device
        // are tried after it, in that order, because each replaces the tokens before it.
        var session = await player.OpenSession();
        Assert.Equal((id, 1, 600), (session.player!.id, session.player.m_Level, session.player.m_RealSoftCurrency));
        await player.Refresh();
        Assert.Equal(id, (await player.OpenSession()).player!.id);
        await player.Login();
        Assert.Equal(id, player.Id);
    }

    /// <summary>By the clock of the device, the licence does not exist yet.</summary>
    [Theory, OnSqlite]
    public async Task TheNewLicenceIsAcceptedOnceAlthoughTheClockIsBehind(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        server.Clock.AdjustTime(server.Clock.GetUtcNow().AddYears(-10));
        await player.Login();
        // Acceptance is dated by the wrong clock, ten years back, which leaves the licence due.
        // Accepting it through the request happens by the same clock, so storing that time alone
        // would leave EULAUpdate true.
        await server.Change(player.Id, change => change.Notes.AcceptedLicence = change.Now);
        Assert.True((await player.OpenSession()).EULAUpdate);
        await player.Put<object>("users/self/eula");
        Assert.False((await player.OpenSession()).EULAUpdate);
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task ExpiredTokensAreRefused(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var player = await server.SignUp();
        // After 61 minutes the access token has expired but the refresh token has not. That one is
        // refused 401 days after its renewal.
        server.Clock.Advance(TimeSpan.FromMinutes(61));

        Assert.Equal(HttpStatusCode.Unauthorized, await player.Try(HttpMethod.Get, "players/self/session"));
        await player.Refresh();
        Assert.Equal(HttpStatusCode.OK, await player.Try(HttpMethod.Get, "players/self/session"));
        server.Clock.Advance(TimeSpan.FromDays(401));
        Assert.Equal(HttpStatusCode.Unauthorized,
            await player.Try(HttpMethod.Post, "cloud/auth/refresh", new CloudTokenRequest(player.User.refreshToken)));
    }

    /// <summary>Anybody can have any number of tokens to register with, and of IPv6 addresses.</summary>
    [Theory, OnSqlite]
    public async Task AnonymousSignInsAreLimitedPerNetwork(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasLimits = true });
        // The networks differ in the fourth group, so they are two /64 blocks. Each of the 120
        // sign-ins has another address, and the 121st is refused although its address is new. The
        // second network then starts from zero.
        foreach (var network in new[] { "2001:db8:1:2::", "2001:db8:1:3::" })
        {
            var user = new CloudUserResponse();
            for (var i = 1; i <= 120; i++) user = await At($"{network}{i}").Post<CloudUserResponse>("cloud/auth/anonymous");
            Assert.Equal(HttpStatusCode.TooManyRequests, await At($"{network}121").Try(HttpMethod.Post, "cloud/auth/anonymous"));

            TestPlayer At(string address) => new(server, "device") { User = user, Address = address };
        }
    }

    /// <summary>The id of a device is enough to sign in as its player. Earlier servers have stored it.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task DeviceIdsAreNotStoredInPlainText(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (player, other) = (await server.SignUp(), await server.SignUp());
        Assert.DoesNotContain(player.DeviceId, await ReadNotes());

        // The value holds escaped quotes, a comma and an escaped letter, so a removal that stops
        // at the first quote would leave "quoted" behind.
        await server.Read(work => work.Execute("""
            UPDATE players SET notes = replace(notes, '{"Device":', '{"DeviceId":"a \"quoted\", d\u00EAvice","Device":') WHERE id = @Id
            """, new { player.Id }));
        // Replacing does nothing if the text isn't found. Without this check, the last search
        // could succeed for that reason.
        Assert.Contains("quoted", await ReadNotes());
        // Once its entry is gone, the script runs again at the restart. The other player's notes
        // have no such id and must survive it too.
        await server.Read(work => work.Execute("DELETE FROM scripts WHERE name = '004-devices.sql'"));
        await server.Restart();
        Assert.DoesNotContain("quoted", await ReadNotes());
        foreach (var any in new[] { player, other }) Assert.Equal(any.Id, (await any.OpenSession()).player!.id);

        async Task<string> ReadNotes() => string.Join('\n', await server.Read(work => work.List<string>("SELECT notes FROM players")));
    }
}
