/*
 * Turns one existing player into a large population by a script of SQL statements, which Fill runs
 * in order on one connection. The script first numbers the crowd in a temporary table; nearly all
 * later rows take their ids, countries, teams and times from that number. Players and teams come
 * first, then what refers to them, such as members, chat lines, friends and requests. The contests
 * are multiplied from the pools already in the database, so somebody must have entered contests
 * before, or no places are filled.
 */
using Npgsql;

namespace Starveil.Benchmarks;

/// <summary>Fills a PostgreSQL database with players who have played for a while: with their teams, chats, friends, contests and records.</summary>
internal static class Crowd
{
    /// <summary>Copies a player many times. The shares of countries, teams and likes are as uneven as among real players.</summary>
    private const string Sql = """
        CREATE TEMPORARY TABLE crowd AS SELECT
          i, 'crowd-' || i AS id, (ARRAY['US','US','US','US','DE','DE','GB','GB','FR','BR','BR','JP','IT','ES','MX','AT'])[1 + i % 16] AS country,
          CAST(1500 + 2000000 * power(random(), 8) AS BIGINT) AS wealth, 1 + i % 700 AS level,
          CAST(@teams * power(random(), 3) AS BIGINT) AS team
          FROM generate_series(1, @players) AS i;
        ANALYZE crowd;

        INSERT INTO players (id, seen, document, notes, profile, name_lower, friend_code, country, level, wealth, likes, open_gallery, last_level)
          SELECT crowd.id, seen, document, notes, profile, crowd.id, 'C' || i, crowd.country, crowd.level, crowd.wealth,
            CASE WHEN i % 10 = 0 THEN i % 97 ELSE 0 END, CASE WHEN i % 3 = 0 THEN 1 ELSE 0 END, last_level
          FROM crowd, players WHERE players.id = @player;
        INSERT INTO devices (hash, player) SELECT md5(id), id FROM crowd;

        INSERT INTO teams (id, created, name, name_lower, description, logo, type, required_level, country, wealth, moved)
          SELECT 'team-' || i, 0, 'Team', (ARRAY['night ','golden ','the ','rubies ','old '])[1 + i % 5] || i, 'Everybody.', 1, i % 2, i % 4 * 100,
            crowd.country, 0, 0
          FROM crowd WHERE i <= @teams;
        INSERT INTO members (player, team, role, joined)
          SELECT id, 'team-' || (1 + team), CASE WHEN place = 1 THEN 2 ELSE 0 END, i
          FROM (SELECT *, row_number() OVER (PARTITION BY team ORDER BY i) AS place FROM crowd) AS ranked WHERE place <= @places AND team < @teams;
        UPDATE teams SET (wealth, taken) = (
            SELECT COALESCE(SUM(wealth), 0), COUNT(*) FROM members JOIN players ON players.id = members.player WHERE members.team = teams.id)
          WHERE teams.id LIKE 'team-%';
        INSERT INTO lines (team, id, moved, type, author, entry)
          SELECT 'team-' || i, 'line-' || line, line, 2, 'crowd-1', '{}' FROM crowd, generate_series(1, 20) AS line WHERE i <= @teams;
        INSERT INTO team_requests (id, team, player, at) SELECT id, 'team-' || (1 + i % @teams), id, i FROM crowd WHERE i % 5 = 0;

        INSERT INTO friends (player, friend, since)
          SELECT id, 'crowd-' || (1 + (i + other) % @players), 0 FROM crowd, generate_series(1, 4) AS other ON CONFLICT DO NOTHING;
        INSERT INTO friend_requests (id, sender, receiver, at) SELECT id, id, 'crowd-' || (1 + (i + 9) % @players), i FROM crowd;
        INSERT INTO waiting (id, player, at, what, data) SELECT id, id, i, 'Like', 'crowd-1' FROM crowd;
        INSERT INTO later (id, player, due, what, data) SELECT id, id, 1 + 2 * CAST(@now AS BIGINT), 'TownVisits', 'crowd-1' FROM crowd;
        INSERT INTO signals (topic, kind, at) SELECT 'player/' || id, 'FRIEND_ADDED', i FROM crowd;
        INSERT INTO entries (player, at, type, payload) SELECT id, @now + entry, 1, '' FROM crowd, generate_series(1, 3) AS entry;
        INSERT INTO offers (player, offer, activated, bought) SELECT id, 'offer', i, i FROM crowd;
        INSERT INTO pictures (id, player, words, seed, state, at) SELECT id, id, 'a fox', 0, 'KEPT', 0 FROM crowd WHERE i % 5 = 0;
        INSERT INTO trackings (player, at, build, type, parameters) SELECT id, i, 'GOOGLE_1.0.0', 1, '{}' FROM crowd, generate_series(1, 5);

        CREATE TEMPORARY TABLE contests AS SELECT DISTINCT ON (event) * FROM pools;
        INSERT INTO pools (id, event, strength, free, start, until, rivals)
          SELECT event || '-pool-' || i, event, strength, 0, start - i, until, rivals FROM contests, crowd WHERE i <= @players / 20;
        INSERT INTO places (pool, player, team, points)
          SELECT event || '-pool-' || (1 + i % (@players / 20)), crowd.id, 'team-' || (1 + i % @teams), i FROM contests, crowd;
        INSERT INTO habits (player, template, a_day) SELECT crowd.id, event, i % 50 FROM contests, crowd;
        """;

    /// <param name="player">The player to copy.</param>
    public static async Task Fill(NpgsqlDataSource database, string player, int players)
    {
        // The temporary tables of the crowd and the contests exist only in the session that
        // created them, so all statements must share this connection. No transaction spans them:
        // when one fails, the work of those before it stays.
        await using var connection = await database.OpenConnectionAsync();
        // Splitting at semicolons works as long as no text or comment within the script contains
        // one. Trimming drops the white space after the last semicolon, so no empty command is
        // sent.
        foreach (var statement in Sql.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            // Zero switches the time limit off; a statement that writes rows for the whole crowd
            // may take longer than the usual limit.
            await using var command = new NpgsqlCommand(statement, connection) { CommandTimeout = 0 };
            // All five parameters are added to each statement, though many use only some of them.
            // The player must exist, as the copies are made by joining the crowd with that one
            // row; an unknown id would copy nobody.
            command.Parameters.AddWithValue("player", player);
            // The script also divides this number by 20 to get the pools of each contest: 300,000
            // players give 15,000 pools with 20 players each. At least 20 players are needed,
            // because the script takes remainders by that quotient.
            command.Parameters.AddWithValue("players", players);
            // 300,000 players give 15,000 teams. The cube of a random number makes the first ones
            // popular: any number below 0.5 gives a team below 1,875, so half of the crowd wants
            // to be in an eighth of the teams.
            command.Parameters.AddWithValue("teams", players / 20);
            // Players are ranked by number within the team that they drew. The first gets role 2,
            // and those ranked beyond this limit stay without a team, so popular teams are full
            // and others have room.
            command.Parameters.AddWithValue("places", Global.TEAM_MAX_MEMBERS);
            // Journal entries get times just after now. Delayed events become due at twice this
            // number of milliseconds since 1970, decades ahead, so none of them comes due during
            // the measurement.
            command.Parameters.AddWithValue("now", DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
            // Each statement must end before the next starts, since later ones read what earlier
            // ones wrote: the wealth of a team is summed from its members, and the contests are
            // picked out before the new pools are added.
            await command.ExecuteNonQueryAsync();
        }
    }
}
