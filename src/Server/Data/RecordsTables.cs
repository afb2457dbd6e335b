namespace Starveil.Backend.Data;

/// <summary>What the server only stores for others: replays for players, and reports and usage records for the operator.</summary>
internal static class RecordsTables
{
    /// <summary>Adds a replay, and deletes the player's oldest ones beyond the limit.</summary>
    public static async Task AddReplay(this Work work, string id, string player, string replay, long at, int most)
    {
        await work.Execute("INSERT INTO replays (id, player, at, replay) VALUES (@id, @player, @at, @replay)", new { id, player, at, replay });
        await work.Execute(
            """
            DELETE FROM replays WHERE player = @player
              AND id NOT IN (SELECT id FROM replays WHERE player = @player ORDER BY at DESC, id LIMIT @most)
            """,
            new { player, most });
    }

    public static Task<string?> FindReplay(this Work work, string id) => work.Find<string>("SELECT replay FROM replays WHERE id = @id", new { id });

    public static Task AddReport(this Work work, string record, long at) =>
        work.Execute("INSERT INTO reports (id, at, record) VALUES (@id, @at, @record)", new { id = Ids.New(), at, record });

    /// <summary>Adds a usage record, unless it is already there: the game sends its records again if the reply gets lost.</summary>
    public static Task AddTracking(this Work work, string player, long at, string build, long type, string parameters) => work.Execute(
        """
        INSERT INTO trackings (player, at, build, type, parameters) SELECT @player, @at, @build, @type, @parameters
        WHERE NOT EXISTS (SELECT 1 FROM trackings WHERE player = @player AND at = @at AND type = @type AND parameters = @parameters)
        """,
        new { player, at, build, type, parameters });

    /// <summary>Counts what a player sends, and returns how many bytes they had already sent within a day.</summary>
    public static async Task<long> CountTracked(this Work work, string player, long bytes, long now, long dayAgo) => await work.Find<long>(
        """
        INSERT INTO tracked (player, since, bytes) VALUES (@player, @now, @bytes)
        ON CONFLICT (player) DO UPDATE
          SET since = CASE WHEN tracked.since > @dayAgo THEN tracked.since ELSE @now END,
              bytes = CASE WHEN tracked.since > @dayAgo THEN tracked.bytes ELSE 0 END + @bytes
        RETURNING bytes
        """,
        new { player, bytes, now, dayAgo }) - bytes;

    public static Task ForgetTracked(this Work work, long before) => work.Execute("DELETE FROM tracked WHERE since <= @before", new { before });

    public static Task ForgetTrackings(this Work work, long before) => work.Execute("DELETE FROM trackings WHERE at < @before", new { before });
}
