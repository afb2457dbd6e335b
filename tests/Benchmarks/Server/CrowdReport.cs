/*
 * Runs the same tour of requests against one server before and after its database is filled, and
 * prints the shortest time of each request side by side. Measure starts the server, sets its
 * clock, warms it up with a first tour, measures, has Crowd.Fill copy one of the visitors, and
 * measures again. Look makes the tour with new players, who really change the database: they found
 * teams, enter contests and leave. It files the times by name, and these names must be the same in
 * both tours, because the final table joins them.
 */
using System.Diagnostics;
using System.Text;
using Npgsql;
using Starveil.Backend.Tests;
using Starveil.Net;
using static Starveil.Net.PlayerApi;
using static Starveil.Net.TeamApi;

namespace Starveil.Benchmarks;

/// <summary>
/// Compares how long requests take with few players in the database and with many. Whatever takes longer with the crowd searches all of them.
/// </summary>
internal static class CrowdReport
{
    private const int Players = 300_000, FirstVisitors = 10, Visitors = 15;

    public static async Task Measure()
    {
        var (address, folder) = (await Postgres.CreateDatabase(), Directory.CreateTempSubdirectory("starveil-crowd-").FullName);
        await using (var database = NpgsqlDataSource.Create(address))
        using (var server = await ServerProcess.Start(folder, address))
        {
            // This comes before the first visitor, so that the contests that they enter, which the
            // crowd later multiplies, are those of the chosen day.
            await SetClock(server.BaseUrl);
            // The first visitors load the content and bring the townspeople.
            var first = await Look(server.BaseUrl, database, FirstVisitors);
            // Both measurements follow a fresh analysis, so PostgreSQL plans its queries with
            // statistics that fit the size of the tables.
            await Analyze();
            var few = await Look(server.BaseUrl, database, Visitors);
            var clock = Stopwatch.StartNew();
            // The last of the first visitors is the model for the crowd; by then that player has a
            // saved document and a profile to copy.
            await Crowd.Fill(database, first.Player, Players);
            Console.WriteLine($"PostgreSQL was filled with {Players} players in {clock.Elapsed.TotalSeconds:F0} s. "
                + "What requests take at least, in ms, before and after:");
            await Analyze();
            // The times of this visitor are dropped: the first requests after the fill may still
            // have to read tables and indexes from the disk.
            await Look(server.BaseUrl, database, visitors: 1);
            var many = await Look(server.BaseUrl, database, Visitors);
            // The minimum is the run least disturbed by other work on the machine. The rows appear
            // in the order in which the requests were first made.
            foreach (var (name, times) in few.Times) Console.WriteLine($"  {times.Min(),7:F1} {many.Times[name].Min(),7:F1}  {name}");

            // The database does this by itself before long.
            async Task Analyze()
            {
                // PostgreSQL refuses VACUUM within a transaction, so it is sent as a command of
                // its own.
                await using var command = database.CreateCommand("VACUUM ANALYZE");
                command.CommandTimeout = 0;
                await command.ExecuteNonQueryAsync();
            }
        }
        // The server and the connections are closed at the end of the block above, so nothing uses
        // the folder any more.
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Moves the server to a day on which all kinds of contests run.</summary>
    private static async Task SetClock(Uri server)
    {
        var now = DateTimeOffset.UtcNow;
        using var http = new HttpClient();
        // Today if it is a Wednesday, otherwise the next one. On a Friday, 3 - 5 + 7 = 5 days are
        // added; without the 7, the remainder would be negative and lead into the past.
        var wednesday = now.AddDays((DayOfWeek.Wednesday - now.DayOfWeek + 7) % 7);
        var body = new StringContent(MessageJson.ToJson(new Dictionary<string, object> { ["now"] = wednesday }), Encoding.UTF8, "application/json");
        (await http.PostAsync(new Uri(server, "../test/clock"), body)).EnsureSuccessStatusCode();
    }

    /// <summary>Has new players do everything that involves others. Returns the times by what was done, and the last player.</summary>
    private static async Task<(OrderedDictionary<string, List<double>> Times, string Player)> Look(
        Uri server, NpgsqlDataSource database, int visitors)
    {
        var (all, player) = (new OrderedDictionary<string, List<double>>(), "");
        for (var i = 0; i < visitors; i++)
        {
            var visitor = new Visitor(server, []);
            await Time("sign up", visitor.SignUp);
            player = visitor.Id;
            // The whole document is read, changed and sent back. Level 350 is the level that most
            // team lists below ask for, and the limit for the contests to enter.
            var game = (await Get<SessionResponse>("players/self/session")).player!;
            (game.m_Level, game.m_RealSoftCurrency) = (350, 10_000);
            await visitor.Ask<object>(HttpMethod.Put, "players/self", MessageJson.ToJson(game));

            // The crowd has players in AT but adds none in LI, so a large and a small country are
            // compared. In the same way, "golden" starts the names of a fifth of its teams, "old
            // 123" only a few, such as "old 1234", and "nobody" none.
            foreach (var path in new[]
            {
                "players/populars", "leaderboards/players", "leaderboards/players?country=AT", "leaderboards/players?country=LI",
                "leaderboards/teams", "leaderboards/teams?country=AT", "leaderboards/teams?country=LI",
                "teams/list?level=350&location=AT&page=1", "teams/list?level=20&location=AT&page=1", "teams/list?level=350&location=LI&page=30",
                "teams/search?name=golden&page=1", "teams/search?name=old%20123&page=1", "teams/search?name=nobody&page=1",
            }) await Get<object>(path);

            // The richest player is the partner for what follows. This request isn't timed here,
            // since the loop above has timed it already.
            var other = (await visitor.Ask<List<Profile>>(HttpMethod.Get, "leaderboards/players"))[0].uId;
            await Get<Profile>($"players/{other}/profile", "players/ID/profile");
            // The answer is kept for its id, which the withdrawal below needs.
            var request = await Time("ask for friendship", () => visitor.Ask<FriendRequest>(HttpMethod.Post, $"players/self/friends/{other}/add"));
            await Get<object>("players/self/friend-requests");
            await Time("withdraw that", () => visitor.Ask<object>(HttpMethod.Post, $"players/self/friend-requests/{request.id}/cancel"));
            await Time("like", () => visitor.Ask<object>(HttpMethod.Put, $"players/{other}/social-points?defaultFriend=False"));
            // The first 12 characters of the id give each visitor a different name.
            await Time("change the name",
                () => visitor.Ask<object>(HttpMethod.Put, "players/self/username", MessageJson.ToJson(new UsernameRequest(visitor.Id[..12]))));

            var wish = new CreateTeamRequest { name = "New Team", description = "Everybody.", type = Global.TEAM_TYPE.OPEN };
            var team = await Time("found a team", () => visitor.Ask<Team>(HttpMethod.Post, "teams", MessageJson.ToJson(wish)));
            // Makes the visitor's delayed events due at once, so that the next request for the
            // session carries them out and its time includes that work.
            await Execute($"UPDATE later SET due = 0 WHERE player = '{visitor.Id}'");
            await Time("a townsperson joins it", () => visitor.Ask<SessionResponse>(HttpMethod.Get, "players/self/session"));
            await Get<object>("teams?detailed=true");
            await Get<object>("teams/current/chat");
            await Get<object>("notifications/self");

            // The worst case for entering a contest: there is no free place in any pool.
            await Execute("UPDATE pools SET free = 0 WHERE free > 0");
            var events = (await Get<GetActiveEventsResponse>("events")).events!;
            // Only contests with a ranking have a pool and a leaderboard, and a level limit below
            // 350 admits these visitors.
            foreach (var contest in events.Where(any => any.rankingEventDef != null && any.requiredLevel < 350))
            {
                // All contests share one name, so their times land in one list and the table shows
                // the quickest entry.
                var entered = await Time("enter a contest",
                    () => visitor.Ask<SubscribeToEventResponse>(HttpMethod.Put, $"events/subscribe/{contest.id}"));
                var pool = entered.rankingEvent!.m_State.m_PoolId;
                await Get<object>($"events/leaderboard/{contest.id}/{pool}?teamId=", "events/leaderboard/ID/POOL");
            }
            await Get<object>("events/claim", "events/claim", HttpMethod.Put);
            await Time("leave the team", () => visitor.Ask<object>(HttpMethod.Post, "teams/current/leave"));

            // Measures the whole wait for the answer and adds it to the list for this name. When
            // the action throws, no time is kept and the tour ends.
            async Task<T> Time<T>(string name, Func<Task<T>> act)
            {
                var clock = Stopwatch.StartNew();
                var result = await act();
                if (!all.TryGetValue(name, out var times)) all[name] = times = [];
                times.Add(clock.Elapsed.TotalMilliseconds);
                return result;
            }

            // A path that contains an id needs a name without it; otherwise each visitor would get
            // a row of its own, which the second tour couldn't match.
            Task<T> Get<T>(string path, string? name = null, HttpMethod? method = null) =>
                Time(name ?? path, () => visitor.Ask<T>(method ?? HttpMethod.Get, path));
        }
        return (all, player);

        async Task Execute(string sql)
        {
            await using var command = database.CreateCommand(sql);
            await command.ExecuteNonQueryAsync();
        }
    }
}
