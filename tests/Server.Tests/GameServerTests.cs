/*
 * Checks how the server starts, stops, shares its database and copes with damage or nonsense from
 * outside. ServerProcess runs it as a process of its own, which can be killed or watched until it
 * exits with an error. GameServer.Start runs several servers on the same settings, and TestServer
 * gives a single one with adjusted settings. Tests that choose their own folder remove it as their
 * last step, so the folder of a failed run remains for a look.
 */
using System.Net;

namespace Starveil.Backend.Tests;

public sealed class GameServerTests
{
    /// <summary>Nobody waits for the server to be ready for it.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task ConfirmedChangesSurviveAServerCrash(DatabaseKind kind)
    {
        var folder = Directory.CreateTempSubdirectory("starveil-killed-").FullName;
        // Folder and database are created once, outside the loop, so that each round and the last
        // start find what the killed servers left.
        var database = kind == DatabaseKind.POSTGRES ? await Postgres.CreateDatabase() : null;
        var confirmed = new List<(TestPlayer Player, string Name)>();
        for (var round = 0; round < 3; round++)
        {
            using var server = await ServerProcess.Start(folder, database);
            var players = Enumerable.Range(0, 4).Select(_ => new TestPlayer(server.BaseUrl, $"{Guid.NewGuid()}")).ToList();
            await Task.WhenAll(players.Select(player => player.Register()));
            // These loops run until the server is gone, so they are only awaited after the kill.
            var changing = Task.WhenAll(players.Select(ChangeNames));
            // Waits for four more confirmed names, from whichever players, so that the kill falls
            // in the middle of steady writing.
            for (var before = confirmed.Count; confirmed.Count < before + players.Count;) await Task.Delay(20);
            server.Kill();
            // Each loop has to notice the end and leave before the next round counts the list
            // again.
            await changing;
        }
        Assert.NotEmpty(confirmed);

        using (var last = await ServerProcess.Start(folder, database))
        {
            // Entries of one player stay in the order they were confirmed, so the last of a group
            // is the newest name that must have survived.
            foreach (var (player, name) in confirmed.GroupBy(entry => entry.Player).Select(names => names.Last()))
            {
                var back = new TestPlayer(last.BaseUrl, player.DeviceId);
                // Login, unlike Register, needs the account to exist, so this also shows that the
                // registration has survived.
                await back.Login();
                // The response to the next change of name may have been lost.
                var now = (await back.OpenSession()).player!.m_Username!;
                // If abcdef7 was confirmed, abcdef7 and abcdef8 are both fine. An older name means
                // that a confirmed change was lost.
                Assert.True(now == name || now == NextName(name), $"{name} was confirmed, and now it is {now}.");
            }
        }
        Directory.Delete(folder, recursive: true);

        async Task ChangeNames(TestPlayer player)
        {
            try
            {
                // Names are the first six characters of the id and a counter. The loop has no end
                // of its own and is left through the exception.
                for (var name = $"{player.Id[..6]}0"; ; name = NextName(name))
                {
                    await player.Put<object>("players/self/username", new UsernameRequest(name));
                    // A name is noted only after its reply has arrived, which is what makes it
                    // confirmed. The lock is needed because four loops add to the same list.
                    lock (confirmed) confirmed.Add((player, name));
                }
            }
            catch (HttpRequestException)
            {
                // The server is gone.
            }
        }

        // Only the part after the sixth character is a number, so abcdef9 becomes abcdef10.
        static string NextName(string name) => $"{name[..6]}{int.Parse(name[6..]) + 1}";
    }

    [Theory]
    [InlineData("--database", "Host=127.0.0.1;Port=1;Username=game;Database=game")]
    [InlineData("--database", "localhost")]
    [InlineData("--urls", null)]
    [InlineData("--urls", "localhost")]
    [InlineData("--urls", "https://127.0.0.1:0")]
    [InlineData("--data", "/dev/null")]
    public async Task AFailedStartNamesTheResponsibleSetting(string setting, string? value)
    {
        using var other = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        other.Start();
        // A null stands for an address known only at run time: the one that the listener above
        // already occupies.
        value ??= $"http://{other.LocalEndpoint}";
        var folder = Directory.CreateTempSubdirectory("starveil-stuck-").FullName;
        // The setting under test comes last. For --data and --urls it repeats an option given
        // before, and the later value has to win.
        var (status, output) = await ServerProcess.RunToItsEnd(["--data", folder, "--urls", "http://127.0.0.1:0", setting, value]);

        Assert.Equal(1, status);
        // The output must be a single line that names the setting in brackets. A stack trace or a
        // second message would not match.
        Assert.Matches($"^The server can't start\\. [^\n]*\\({setting}\\)[^\n]*\n$", output);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task AContentErrorPreventsTheStartAndNamesItsLine()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-mistake-").FullName;
        // The whole program is copied, so that its content can be spoiled without disturbing other
        // tests that use the real folder.
        foreach (var file in new DirectoryInfo(AppContext.BaseDirectory).GetFiles("*", SearchOption.AllDirectories))
            file.CopyTo(Directory.CreateDirectory(Path.Combine(folder, Path.GetRelativePath(AppContext.BaseDirectory, file.DirectoryName!)))
                + $"/{file.Name}");
        foreach (var name in new[] { "events/calendar.txt", "catalogue/groups.txt", "world/people.txt", "world/chat/de.txt" })
        {
            var file = Path.Combine(folder, "content", name);
            var right = await File.ReadAllTextAsync(file);
            await File.AppendAllTextAsync(file, "\nmonth glints\n");
            var (status, output) = await ServerProcess.RunToItsEnd(["--data", folder, "--urls", "http://127.0.0.1:0"], folder);

            Assert.Equal(1, status);
            Assert.Matches($"^The server can't start\\. [^\n]*{Path.GetFileName(name)}, line {File.ReadLines(file).Count()}: [^\n]*\n$", output);
            // The file is repaired before the next one is spoiled, or the following start could
            // stop at the old mistake.
            await File.WriteAllTextAsync(file, right);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("1.4.2", null)]
    [InlineData("1.4", null)]
    [InlineData("1.4.3", "is newer than this program")]
    [InlineData("2", "is not a version")]
    public void TheOldestAllowedVersionCannotBeNewerThanTheServer(string oldest, string? fault)
    {
        var found = ServerContent.FindFault(oldest, new Version(1, 4, 2, 0));
        if (fault == null) Assert.Null(found);
        else Assert.StartsWith(fault, found);
    }

    [Theory, OnPostgres]
    public async Task ServerProcessesThatStartTogetherShareTheirKeys(DatabaseKind kind)
    {
        var database = await Postgres.CreateDatabase();
        var settings = new ServerSettings { Folder = Directory.CreateTempSubdirectory("starveil-several-").FullName, Database = database };
        // All four start at once on an empty database, so they compete to create the tables and
        // the keys.
        var servers = await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => GameServer.Start(settings)));
        var player = new TestPlayer(servers[0].BaseUrl, "device");
        await player.Register();
        foreach (var server in servers)
        {
            // The login was issued by the first server. The others can accept it only if they use
            // the same keys.
            Assert.Equal(player.Id, (await new TestPlayer(server.BaseUrl, "device") { User = player.User }.OpenSession()).player!.id);
            await server.DisposeAsync();
        }
        await using var source = Npgsql.NpgsqlDataSource.Create(database);
        await using var count = source.CreateCommand("SELECT COUNT(*) FROM keys");
        // PostgreSQL counts in 64 bits, hence 1L. Four starts may leave only one row of keys.
        Assert.Equal((kind, 1L), (DatabaseKind.POSTGRES, await count.ExecuteScalarAsync()));
        Directory.Delete(settings.Folder, recursive: true);
    }

    /// <summary>A backup can be running, which uses all tables.</summary>
    [Theory, OnPostgres]
    public async Task MigrationsWaitUntilTheirTablesAreFree(DatabaseKind kind)
    {
        var folder = Directory.CreateTempSubdirectory("starveil-waiting-").FullName;
        // Commands normally give up after one second here, while the table stays locked for about
        // three. A migration that used this limit would fail.
        var settings = new ServerSettings { Folder = folder, Database = $"{await Postgres.CreateDatabase()};Command Timeout=1", HasTown = false };
        // The first start creates the complete database. Deleting the script's entry afterwards
        // makes the next start run it again.
        await (await GameServer.Start(settings)).DisposeAsync();
        await using var source = Npgsql.NpgsqlDataSource.Create(settings.Database);
        await using (var forget = source.CreateCommand("DELETE FROM scripts WHERE name = '006-requests.sql'")) await forget.ExecuteNonQueryAsync();

        Task<GameServer>[] starts;
        // Leaving this block ends the transaction without a commit, which releases the lock. The
        // starts are declared outside so that they can be awaited after that.
        await using (var backup = await source.OpenConnectionAsync())
        {
            await using var transaction = await backup.BeginTransactionAsync();
            // Without a mode, LOCK TABLE takes the strictest lock, which even keeps readers out
            // until the transaction ends.
            await using (var use = new Npgsql.NpgsqlCommand("LOCK TABLE team_requests", backup)) await use.ExecuteNonQueryAsync();
            // One of them runs the script, and the other one waits for that.
            starts = [GameServer.Start(settings), GameServer.Start(settings)];
            await Task.Delay(TimeSpan.FromSeconds(3));
        }

        // A start that gave up while waiting would throw here.
        foreach (var server in await Task.WhenAll(starts)) await server.DisposeAsync();
        Assert.Equal(DatabaseKind.POSTGRES, kind);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A long journal blocks the other requests of its player, but nobody else's.</summary>
    [Theory, OnPostgres]
    public async Task OnePlayersRequestsDoNotUseUpAllDatabaseConnections(DatabaseKind kind)
    {
        // With five connections and at most five seconds to wait for one, a shortage shows up as a
        // failed request and not as a slow test.
        await using var server = await TestServer.Start(kind,
            settings => settings with { Database = $"{settings.Database};Maximum Pool Size=5;Timeout=5" });
        var (busy, other) = (await server.SignUp(), await server.SignUp());
        var end = new TaskCompletionSource();
        // The change stays open until end is set, and holds back everything else that concerns
        // this player.
        var journal = server.Change(busy.Id, _ => end.Task);
        // ToList sends all requests now. Twenty are four times the pool, so if each kept a
        // connection while it waits, nothing would be left for the other player.
        var waiting = Enumerable.Range(0, 20).Select(_ => busy.OpenSession()).ToList();
        for (var i = 0; i < 10; i++) await other.OpenSession();
        // None of the waiting requests may have finished, or the other player's ten sessions would
        // prove nothing.
        Assert.DoesNotContain(waiting, request => request.IsCompleted);

        // Once the change ends, the requests that had to wait must all still succeed.
        end.SetResult();
        await journal;
        await Task.WhenAll(waiting);
    }

    /// <summary>Otherwise, a web page in the player's browser could reach the server through its own host name.</summary>
    [Theory, OnSqlite]
    public async Task AHomeServerRefusesForeignHostNames(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { IsAtHome = true });
        using var http = new HttpClient();
        Assert.Equal(HttpStatusCode.OK, await Ask(null));
        Assert.Equal(HttpStatusCode.Forbidden, await Ask("evil.example"));

        async Task<HttpStatusCode> Ask(string? host)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server.BaseUrl, "server/info"));
            // Both requests go to the same address and differ only in this header. With null,
            // HttpClient takes the host from the address.
            request.Headers.Host = host;
            using var reply = await http.SendAsync(request);
            return reply.StatusCode;
        }
    }

    /// <summary>The game brings its player back, as it does after the database was deleted.</summary>
    [Theory]
    [InlineData("the whole file")]
    [InlineData("pages in the middle")]
    [InlineData("a document")]
    public async Task AHomeServerSetsADamagedDatabaseAside(string damaged)
    {
        var path = "";
        await using var server = await TestServer.Start(DatabaseKind.SQLITE, settings =>
        {
            path = Path.Combine(settings.Folder, "game.db");
            return settings with { IsAtHome = true };
        });
        var player = await server.SignUp();
        byte[] contents = [];
        // The file is spoiled inside Restart, so that the server meets the damage when it opens
        // its database again.
        await server.Restart(() =>
        {
            contents = File.ReadAllBytes(path);
            // Of 90000 bytes, the second case overwrites 30000 to 59999. The last one starts at
            // the quotation mark before the property name and turns its first four characters into
            // xxxx, so that one document is no longer valid JSON while the rest of the file stays
            // as it was.
            var (start, length) = damaged switch
            {
                "the whole file" => (0, contents.Length),
                "pages in the middle" => (contents.Length / 3, contents.Length / 3),
                _ => (contents.AsSpan().LastIndexOf("m_FavouriteJewels"u8) - 1, 4),
            };
            contents.AsSpan(start, length).Fill((byte)'x');
            File.WriteAllBytes(path, contents);
        });
        // The same device must be able to register again, which needs a working database.
        await new TestPlayer(server, player.DeviceId).Register();
        // The damaged file is kept byte for byte under a new name, so nothing that could still be
        // rescued from it is lost.
        Assert.Equal(contents, await File.ReadAllBytesAsync(path + ".discarded-1"));
    }

    /// <summary>Requests that the game never sends get a client error, and don't count as failures of the server.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task AMalformedRequestIsRefused(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind, settings => settings with { HasPracticeStore = true });
        var player = await server.SignUp();
        await server.Change(player.Id, change => { change.Document.m_Level = 100; });
        (HttpMethod Method, string Path, string? Body)[] requests =
        [
            (HttpMethod.Put, "players/self/username", "null"), (HttpMethod.Put, "players/self/username", "{"),
            (HttpMethod.Put, "players/self/username", null),
            (HttpMethod.Post, "teams", """{"name":null,"description":""}"""), (HttpMethod.Put, "players/self/promo-code", null),
            (HttpMethod.Post, "players/self/mint", """{"type":1,"id":null}"""), (HttpMethod.Post, "players/self/mint", """{"type":"x"}"""),
            (HttpMethod.Post, "players/self/jewels/current/customize", """{"id":null}"""),
            (HttpMethod.Post, "players/self/jewels/current/upgrade", """{"id":null}"""),
            (HttpMethod.Put, "players/self/gallery-entrance", """{"favouritesChanged":true,"favourites":[null]}"""),
            (HttpMethod.Post, "shop/samsung/purchases", "[null]"), (HttpMethod.Post, "shop/google/purchase", """{"token":null}"""),
            (HttpMethod.Post, "players/self/validate",
                """{"playerData":{},"eventsToValidate":[null,{"m_Event":1,"m_Params":null}],"validate":true}"""),
            (HttpMethod.Put, "players/self/recover", """{"playerDataString":"{}","validate":true}"""),
            (HttpMethod.Put, "players/self/recover", """{"playerDataString":null}"""),
            (HttpMethod.Post, "players/self/game-tracking", """{"trackings":[null]}"""),
            (HttpMethod.Post, "players/self/friends?friendCode=%00", null),
            (HttpMethod.Post, "cloud/auth/custom", """{"token":null}"""), (HttpMethod.Post, "auth/guest/login", """{"deviceId":null}"""),
            (HttpMethod.Post, "auth/velk/login", """{"authToken":"x"}"""),
            (HttpMethod.Put, "users/self/parental-control/activate", """{"authCode":null,"pin":null}"""),
            (HttpMethod.Put, "users/self/parental-control/request?email=nobody", null), (HttpMethod.Get, "teams/list?level=x", null),
            (HttpMethod.Get, "teams/search?name=a&page=-5", null),
            (HttpMethod.Get, "players/profiles", null), (HttpMethod.Put, "players/none/jewel-social-points", """{"defId":-1,"id":null}"""),
            (HttpMethod.Post, "players/self/replay", "null"), (HttpMethod.Post, "players/self/replay", "{}"),
        ];
        // No browser sends these to a page.
        requests =
        [
            .. requests, (HttpMethod.Post, "../velk/login", "{}"), (HttpMethod.Post, "../velk/collection/login", "x"),
            (HttpMethod.Post, "../velk/collection/give", null),
        ];
        // Failures are collected, so that one run names all the requests that cause them and not
        // just the first.
        var failed = new List<string>();
        foreach (var (method, path, body) in requests)
        {
            // The body goes out as plain text, because a serializer could never produce something
            // like a single brace.
            var status = await player.TryText(method, path, body);
            // Only a status of 500 or above counts, so a request that is accepted or quietly
            // ignored passes as well.
            if (status >= HttpStatusCode.InternalServerError) failed.Add($"{method} {path} {body}: {status}");
        }
        Assert.Empty(failed);
    }
}
