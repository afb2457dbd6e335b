namespace Starveil.Backend.Data;

/// <summary>The pools in which players compete, their places with the points so far, and how many points players usually make.</summary>
internal static class PoolsTables
{
    /// <summary>Takes a place in the newest pool for players of this strength that has one left, and returns its id; null if all are full.</summary>
    public static Task<string?> TakePlace(this Work work, string contest, long strength) => work.Find<string>(
        """
        UPDATE pools SET free = free - 1 WHERE free > 0 AND id = (
          SELECT id FROM pools WHERE event = @contest AND strength = @strength AND free > 0 ORDER BY start DESC, id LIMIT 1)
        RETURNING id
        """,
        new { contest, strength });

    /// <summary>Adds a pool, unless there already is one with this id.</summary>
    public static Task AddPool(this Work work, PoolRow pool) => work.Execute(
        """
        INSERT INTO pools (id, event, strength, free, start, until, rivals)
        VALUES (@Id, @Event, @Strength, @Free, @Start, @Until, @Rivals) ON CONFLICT DO NOTHING
        """,
        pool);

    public static Task<PoolRow?> FindPool(this Work work, string id) => work.Find<PoolRow>("SELECT * FROM pools WHERE id = @id", new { id });

    /// <summary>Returns the pool in which the members of a team compete; null if none of them has entered the event.</summary>
    public static Task<string?> FindPoolOfTeam(this Work work, string contest, string team) => work.Find<string>(
        "SELECT pools.id FROM places JOIN pools ON pools.id = places.pool WHERE places.team = @team AND pools.event = @contest",
        new { contest, team });

    /// <summary>Stores the result of a pool unless it already has one, and returns the stored result, which is the same for everybody.</summary>
    public static async Task<string> SettlePool(this Work work, string id, string result)
    {
        await work.Execute("UPDATE pools SET result = @result WHERE id = @id AND result IS NULL", new { id, result });
        return (await work.Find<string>("SELECT result FROM pools WHERE id = @id", new { id }))!;
    }

    public static Task AddPlace(this Work work, string pool, string player, string? team) => work.Execute(
        "INSERT INTO places (pool, player, team, points) VALUES (@pool, @player, @team, 0) ON CONFLICT DO NOTHING", new { pool, player, team });

    /// <summary>The team for which a player competes, or has competed.</summary>
    public static Task<string?> FindTeamOfPlace(this Work work, string pool, string player) =>
        work.Find<string>("SELECT team FROM places WHERE pool = @pool AND player = @player", new { pool, player });

    public static Task SetPoints(this Work work, string pool, string player, long points) =>
        work.Execute("UPDATE places SET points = @points WHERE pool = @pool AND player = @player", new { pool, player, points });

    /// <summary>Returns the places of a pool, the leader first, without those of banned players and deleted teams.</summary>
    public static Task<List<PlaceRow>> GetPlaces(this Work work, string pool) => work.List<PlaceRow>(
        """
        SELECT places.player, places.team, places.points
        FROM places JOIN players ON players.id = places.player LEFT JOIN teams ON teams.id = places.team
        WHERE pool = @pool AND players.banned = 0 AND (places.team IS NULL OR teams.id IS NOT NULL) ORDER BY points DESC, player
        """,
        new { pool });

    /// <summary>Returns how many points a day the player made when the event last took place; 0 if they did not take part.</summary>
    public static Task<long> GetHabit(this Work work, string player, string template) =>
        work.Find<long>("SELECT a_day FROM habits WHERE player = @player AND template = @template", new { player, template });

    /// <summary>Returns how many points a day the members of a team made together.</summary>
    public static Task<long> GetHabitOfTeam(this Work work, string team, string template) => work.Find<long>(
        """
        SELECT CAST(COALESCE(SUM(a_day), 0) AS BIGINT) FROM habits JOIN members ON members.player = habits.player
        WHERE team = @team AND template = @template
        """,
        new { team, template });

    public static Task SetHabit(this Work work, string player, string template, long points) => work.Execute(
        """
        INSERT INTO habits (player, template, a_day) VALUES (@player, @template, @points)
        ON CONFLICT (player, template) DO UPDATE SET a_day = @points
        """,
        new { player, template, points });

    public static async Task ForgetPools(this Work work, long before)
    {
        await work.Execute("DELETE FROM places WHERE pool IN (SELECT id FROM pools WHERE until < @before)", new { before });
        await work.Execute("DELETE FROM pools WHERE until < @before", new { before });
    }
}

internal sealed class PoolRow
{
    public string Id { get; init; } = "";
    public string Event { get; init; } = "";
    public long Strength { get; init; }

    /// <summary>How many more players can enter.</summary>
    public long Free { get; init; }

    public long Start { get; init; }
    public long Until { get; init; }

    /// <summary>The townspeople or teams that fill the free places, as JSON, the strongest first. Their names are ids.</summary>
    public string Rivals { get; init; } = "";

    /// <summary>The final standings; null until they are first needed after the end.</summary>
    public string? Result { get; init; }
}

internal sealed class PlaceRow
{
    public string Player { get; init; } = "";
    public string? Team { get; init; }
    public long Points { get; init; }
}
