using System.Net;

namespace Starveil.Backend.Tests;

public sealed class GameServerTests
{
    /// <summary>Nobody waits for the server to be ready for it.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task WhatItHasConfirmedOutlivesAKill(DatabaseKind kind)
    {
        var folder = Directory.CreateTempSubdirectory("starveil-killed-").FullName;
        var database = kind == DatabaseKind.POSTGRES ? await Postgres.CreateDatabase() : null;
        var confirmed = new List<(TestPlayer Player, string Name)>();
        for (var round = 0; round < 3; round++)
        {
            using var server = await ServerProcess.Start(folder, database);
            var players = Enumerable.Range(0, 4).Select(_ => new TestPlayer(server.BaseUrl, $"{Guid.NewGuid()}")).ToList();
            await Task.WhenAll(players.Select(player => player.Register()));
            var changing = Task.WhenAll(players.Select(ChangeNames));
            for (var before = confirmed.Count; confirmed.Count < before + players.Count;) await Task.Delay(20);
            server.Kill();
            await changing;
        }
        Assert.NotEmpty(confirmed);

        using (var last = await ServerProcess.Start(folder, database))
        {
            foreach (var (player, name) in confirmed.GroupBy(entry => entry.Player).Select(names => names.Last()))
            {
                var back = new TestPlayer(last.BaseUrl, player.DeviceId);
                await back.Login();
                // The answer to the next name can have been lost.
                var now = (await back.OpenSession()).player!.m_Username!;
                Assert.True(now == name || now == NextName(name), $"{name} was confirmed, and now it is {now}.");
            }
        }
        Directory.Delete(folder, recursive: true);

        async Task ChangeNames(TestPlayer player)
        {
            try
            {
                for (var name = $"{player.Id[..6]}0"; ; name = NextName(name))
                {
                    await player.Put<object>("players/self/username", new UsernameRequest(name));
                    lock (confirmed) confirmed.Add((player, name));
                }
            }
            catch (HttpRequestException)
            {
                // The server is gone.
            }
        }

        static string NextName(string name) => $"{name[..6]}{int.Parse(name[6..]) + 1}";
    }

    [Theory, OnPostgres]
    public async Task ProcessesThatStartAtOnceShareTheirKeys(DatabaseKind kind)
    {
        var database = await Postgres.CreateDatabase();
        var settings = new ServerSettings { Folder = Directory.CreateTempSubdirectory("starveil-several-").FullName, Database = database };
        var servers = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => GameServer.Start(settings)));
        var player = new TestPlayer(servers[0].BaseUrl, "device");
        await player.Register();
        foreach (var server in servers)
        {
            Assert.Equal(player.Id, (await new TestPlayer(server.BaseUrl, "device") { User = player.User }.OpenSession()).player!.id);
            await server.DisposeAsync();
        }
        await using var source = Npgsql.NpgsqlDataSource.Create(database);
        await using var count = source.CreateCommand("SELECT COUNT(*) FROM keys");
        Assert.Equal((kind, 1L), (DatabaseKind.POSTGRES, await count.ExecuteScalarAsync()));
        Directory.Delete(settings.Folder, recursive: true);
    }

    /// <summary>A page in the player's browser could reach it under a name of its own.</summary>
    [Theory, OnSqlite]
    public async Task AtHomeItAnswersThisDeviceOnly(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { IsAtHome = true });
        using var http = new HttpClient();
        Assert.Equal(HttpStatusCode.OK, await Ask(null));
        Assert.Equal(HttpStatusCode.Forbidden, await Ask("evil.example"));

        async Task<HttpStatusCode> Ask(string? host)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server.BaseUrl, "server/info"));
            request.Headers.Host = host;
            using var reply = await http.SendAsync(request);
            return reply.StatusCode;
        }
    }
}
