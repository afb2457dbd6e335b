namespace Starveil.Backend.Data;

/// <summary>
/// What others did for a player and what is due later, and the contents of live documents: when each kind of thing last changed, and their entries.
/// </summary>
internal static class HappeningsTables
{
    /// <summary>Nothing is scheduled further ahead. What is due later than this was scheduled when the clock was ahead.</summary>
    private static readonly long LongestWait = (long)TimeSpan.FromDays(7).TotalMilliseconds;

    /// <summary>Deletes and returns everything that has happened to a player so far, the oldest first.</summary>
    public static async Task<List<HappeningRow>> TakeHappenings(this Work work, string player, long now)
    {
        var waiting = await work.List<HappeningRow>("DELETE FROM waiting WHERE player = @player RETURNING at, what, data", new { player });
        var due = await work.List<HappeningRow>(
            "DELETE FROM later WHERE player = @player AND (due <= @now OR due > @latest) RETURNING due AS at, what, data",
            new { player, now, latest = now + LongestWait });
        return [.. waiting.Concat(due).OrderBy(row => row.At)];
    }

    public static Task AddWaiting(this Work work, string player, string what, string data, long at) => work.Execute(
        "INSERT INTO waiting (id, player, at, what, data) VALUES (@id, @player, @at, @what, @data)", new { id = Ids.New(), player, at, what, data });

    public static Task AddLater(this Work work, string player, string what, string data, long due) => work.Execute(
        "INSERT INTO later (id, player, due, what, data) VALUES (@id, @player, @due, @what, @data)", new { id = Ids.New(), player, due, what, data });

    /// <summary>Returns when the next thing is due for the player; null if there is none.</summary>
    public static Task<long?> FindNextDue(this Work work, string player) =>
        work.Find<long?>("SELECT MIN(due) FROM later WHERE player = @player", new { player });

    /// <summary>Moves a timestamp to now, or ahead by 1 if it is already there, so that it always grows. Returns the new value.</summary>
    public static Task<long> Signal(this Work work, string topic, string kind, long now) => work.Find<long>(
        """
        INSERT INTO signals (topic, kind, at) VALUES (@topic, @kind, @now)
        ON CONFLICT (topic, kind) DO UPDATE SET at = CASE WHEN signals.at >= @now THEN signals.at + 1 ELSE @now END
        RETURNING at
        """,
        new { topic, kind, now });

    public static Task<List<SignalRow>> GetSignals(this Work work, string topic) =>
        work.List<SignalRow>("SELECT kind, at FROM signals WHERE topic = @topic ORDER BY kind", new { topic });

    public static Task AddEntry(this Work work, string player, long at, Notification.NotificationInstance entry) => work.Execute(
        "INSERT INTO entries (player, at, type, id, payload) VALUES (@player, @at, @type, @id, @payload)",
        new { player, at, type = (long)entry.type, entry.id, entry.payload });

    public static Task<List<EntryRow>> GetEntries(this Work work, string player, long since, int most) => work.List<EntryRow>(
        "SELECT at, type, id, payload FROM entries WHERE player = @player AND at > @since ORDER BY at DESC LIMIT @most", new { player, since, most });

    public static Task ForgetEntries(this Work work, long before) => work.Execute("DELETE FROM entries WHERE at <= @before", new { before });
}

internal sealed class HappeningRow
{
    public long At { get; init; }
    public string What { get; init; } = "";
    public string Data { get; init; } = "";
}

internal sealed class SignalRow
{
    public string Kind { get; init; } = "";
    public long At { get; init; }
}

internal sealed class EntryRow
{
    public long At { get; init; }
    public long Type { get; init; }
    public string? Id { get; init; }
    public string? Payload { get; init; }
}
