/*
 * Runs the SQL block of the operator's manual against real databases, so that the manual itself is
 * tested. One test reads the list of tables from the database, writes rows about a player into
 * them, runs the statements and then searches each text column for the player's id. The other
 * checks what becomes of a team whose leader, and later whose last members, are deleted. Both go
 * through Delete, which puts the friend codes of the players into the documented statements.
 */
using System.Net;
using static Starveil.Net.TeamApi;

namespace Starveil.Backend.Tests.Data;

/// <summary>The statements in docs/server.md with which an operator deletes a player.</summary>
public sealed class DeletionTests
{
    /// <summary>The columns that hold the id of a player, in any table.</summary>
    private static readonly string[] OfPlayers = ["player", "friend", "sender", "receiver", "author", "topic", "record"];

    /// <summary>These hold nothing of a single player, or are filled by the server itself.</summary>
    private static readonly string[] Others = ["players", "members", "teams", "accounts", "scripts", "keys", "runs", "pools"];

    /// <summary>Also covers tables that are added later, because the test writes about the player into each of them.</summary>
    [Theory, OnSqlite, OnPostgres]
    public async Task NoTableKeepsAnythingOfThePlayer(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben) = (await server.SignUp(), await server.SignUp());
        // No row is inserted into accounts below, so Anna gets a real one here. Its id and address
        // contain her player id, which lets the search at the end find whatever is left of it.
        await server.Change(anna.Id, async change =>
        {
            change.AccountId = $"account-of-{anna.Id}";
            await change.Work.AddAccount(change.AccountId, $"{anna.Id}@home.example", "");
        });
        // The two databases describe their tables in different catalogues. PostgreSQL reports
        // types in lower case, and upper() makes them match the BIGINT and TEXT compared below.
        var columns = await server.Read(work => work.List<(string Table, string Name, string Type)>(kind == DatabaseKind.SQLITE
            ? "SELECT one.name, info.name, info.type FROM sqlite_master AS one, pragma_table_info(one.name) AS info WHERE one.type = 'table'"
            : "SELECT table_name, column_name, upper(data_type) FROM information_schema.columns WHERE table_schema = 'public'"));
        foreach (var table in columns.GroupBy(column => column.Table).Where(table => !Others.Contains(table.Key)))
        {
            var about = table.Where(column => OfPlayers.Contains(column.Name) || column.Name == "account").ToList();
            // A new table without a known column fails here, so nobody can add one without
            // deciding whether it has to be cleaned.
            Assert.True(about.Count > 0, $"Who is {table.Key} about? Delete them in docs/server.md, or add the table to the others here.");
            // One row for each column that can name a player. With player and friend in one table,
            // Anna is the player in one row and the friend in the other, so statements that check
            // just one of the two leave a row behind.
            foreach (var one in about)
            {
                // Numbers become 1, and the other columns get the name of the current column as
                // text. For friend, the row is (player = 'friend', friend = Anna's id), which
                // differs from the row for player.
                var values = table.Select(column => column.Type == "BIGINT" ? "1" : column == one ? $"'{NameIn(one.Name)}'" : $"'{one.Name}'");
                await server.Read(work => work.Execute(
                    $"INSERT INTO {table.Key} ({string.Join(", ", table.Select(column => column.Name))}) VALUES ({string.Join(", ", values)})"));
            }
        }

        await Delete(server, anna);
        foreach (var (table, name, _) in columns.Where(column => column.Type == "TEXT"))
        {
            // LIKE also finds the id inside longer values, such as a topic, a JSON record or an
            // account id. The tables that got no row above are searched as well.
            var left = await server.Read(work => work.Find<long>($"SELECT COUNT(*) FROM {table} WHERE {name} LIKE '%{anna.Id}%'"));
            Assert.True(left == 0, $"docs/server.md leaves the player in {table}.{name}.");
        }
        // Neither the old login nor a new one from the same device finds the player, while Ben can
        // still play.
        Assert.Equal(HttpStatusCode.NotFound, await anna.Try(HttpMethod.Get, "players/self/session"));
        Assert.Equal(HttpStatusCode.NotFound, await anna.Try(HttpMethod.Post, "auth/guest/login", new GuestRequest { deviceId = anna.DeviceId }));
        await ben.OpenSession();

        // The form in which each column refers to a player. A new column with another form needs a
        // case here, or its row won't resemble real data.
        string NameIn(string column) => column switch
        {
            "topic" => $"player/{anna.Id}",
            "record" => $$"""{"reporter":"{{anna.Id}}"}""",
            "account" => $"account-of-{anna.Id}",
            _ => anna.Id,
        };
    }

    [Theory, OnSqlite, OnPostgres]
    public async Task ATeamGetsANewLeaderWhenItsLeaderIsDeleted(DatabaseKind kind)
    {
        await using var server = await TestServer.Start(kind);
        var (anna, ben, cleo) = (await server.SignUp(), await server.SignUp(), await server.SignUp());
        foreach (var player in new[] { anna, ben, cleo }) await server.Change(player.Id, change => { change.Document.m_Level = 30; });
        var team = await anna.Post<Team>("teams", new CreateTeamRequest { name = "Night Shift", description = "", type = Global.TEAM_TYPE.OPEN });
        foreach (var player in new[] { ben, cleo }) await player.Post<Team>($"teams/{team.id}/join", new JoinTeamRequest(null));
        // Cleo gets the higher role although Ben is listed before her, so the new leader must be
        // chosen by role.
        await anna.Put<Team>($"teams/current/members/{cleo.Id}/change-role?role=SUB_LEADER");

        await Delete(server, anna);
        var left = await ben.Get<DetailedTeamResponse>("teams?detailed=true");
        Assert.Equal([(ben.Id, Global.TEAM_ROLE.MEMBER), (cleo.Id, Global.TEAM_ROLE.LEADER)],
            left.team!.members.Select(member => (member.Key, member.Value.role)).OrderBy(member => member.role));
        // The wealth stored with the team has to shrink by Anna's share, or it would no longer be
        // the sum over its members.
        Assert.Equal(left.members!.Sum(member => member.colValue), left.team.wealth);

        // Nobody is left to lead the team now, so the team itself and its lines must go too.
        await Delete(server, ben, cleo);
        Assert.Equal([0, 0, 0], await server.Read(work => work.List<long>(
            "SELECT COUNT(*) FROM teams UNION ALL SELECT COUNT(*) FROM lines UNION ALL SELECT COUNT(*) FROM members")));
    }

    /// <summary>
    /// Deletes the players exactly as the manual says, all in one run.
    /// </summary>
    private static async Task Delete(TestServer server, params TestPlayer[] players)
    {
        var document = await File.ReadAllTextAsync(Path.Combine(AppContext.BaseDirectory, "server.md"));
        // Takes the first SQL block of the document, so another block placed before it would be
        // run instead.
        var statements = document.Split("```sql")[1].Split("```")[0];
        // Without this text, Replace below would change nothing and the statements would not
        // concern the players of the test.
        Assert.Contains("'ABCD2345'", statements);
        await server.Read(async work =>
        {
            string[] ids = [.. players.Select(player => player.Id)];
            var codes = await work.ListAmong<string>($"SELECT friend_code FROM players WHERE id IN ({Work.AMONG})", ids);
            // For two players, the one quoted code becomes two with a comma between them, so the
            // statements must use it where SQL accepts a list.
            return await work.Execute(statements.Replace("'ABCD2345'", string.Join(", ", codes.Select(code => $"'{code}'"))));
        });
    }
}
