namespace Starveil.Backend.Data;

/// <summary>The pools in which players compete, their places with the points so far, and what players usually make.</summary>
internal static class PoolsTables
{
    /// <summary>Takes a place in the newest pool of an event for players of this strength that has one; null when all are full.</summary>
    public static Task<string?> TakePlace(this Work work, string contest, long strength, int size) => work.Find<string>(
        """
        UPDATE pools SET members = members + 1 WHERE members < @size AND id = (
          SELECT id FROM pools WHERE event = @contest AND strength = @strength AND members < @size ORDER BY start DESC, id LIMIT 1)
        RETURNING id
        """,
        new { contest, strength, size });

    /// <summary>Nothing happens when there is one with this id.</summary>
    public static Task AddPool(this Work work, PoolRow pool) => work.Execute(
        """
        INSERT INTO pools (id, event, strength, members, start, until, rivals)
        VALUES (@Id, @Event, @Strength, 1, @Start, @Until, @Rivals) ON CONFLICT DO NOTHING
        """,
        pool);

    public static Task<PoolRow?> FindPool(this Work work, string id) => work.Find<PoolRow>("SELECT * FROM pools WHERE id = @id", new { id });

    /// <summary>Where the members of a team compete together in an event; null when none of them does.</summary>
    public static Task<string?> FindPoolOfTeam(this Work work, string contest, string team) => work.Find<string>(
        "SELECT pools.id FROM places JOIN pools ON pools.id = places.pool WHERE places.team = @team AND pools.event = @contest",
        new { contest, team });

    /// <summary>The first one to settle a pool decides; everybody gets what was decided.</summary>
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

    /// <summary>Neither who is banned competes, nor a team that everybody has left.</summary>
    public static Task<List<PlaceRow>> GetPlaces(this Work work, string pool) => work.List<PlaceRow>(
        """
        SELECT places.player, places.team, places.points FROM places JOIN players ON players.id = places.player
        WHERE pool = @pool AND players.banned = 0 AND (team IS NULL OR team IN (SELECT id FROM teams)) ORDER BY points DESC, player
        """,
        new { pool });

    /// <summary>What a player made a day when the event took place last; 0 when they were not there.</summary>
    public static Task<long> GetHabit(this Work work, string player, string template) =>
        work.Find<long>("SELECT a_day FROM habits WHERE player = @player AND template = @template", new { player, template });

    /// <summary>What all members of a team made together.</summary>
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
    public long Start { get; init; }
    public long Until { get; init; }

    /// <summary>Who takes the places that are free, the strongest first. Their names are ids.</summary>
    public string Rivals { get; init; } = "";

    /// <summary>The final order; null until somebody has asked for it after the end.</summary>
    public string? Result { get; init; }
}

internal sealed class PlaceRow
{
    public string Player { get; init; } = "";
    public string? Team { get; init; }
    public long Points { get; init; }
}
