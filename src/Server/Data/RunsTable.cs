namespace Starveil.Backend.Data;

/// <summary>Live events that were announced in addition to those of the calendar.</summary>
internal static class RunsTable
{
    public static async Task<List<EventCalendar.Run>> ListAnnounced(this Work work, long now)
    {
        var runs = await work.List<string>("SELECT run FROM runs WHERE start <= @now AND until > @now ORDER BY start, id", new { now });
        return runs.ConvertAll(MessageJson.FromJson<EventCalendar.Run>);
    }

    /// <summary>Adds an event, or replaces the one with the same id.</summary>
    public static Task Announce(this Work work, EventCalendar.Run run) => work.Execute(
        """
        INSERT INTO runs (id, start, until, run) VALUES (@Id, @start, @until, @run)
        ON CONFLICT (id) DO UPDATE SET start = @start, until = @until, run = @run
        """,
        new { run.Id, start = run.Start.ToUnixTimeMilliseconds(), until = run.End.ToUnixTimeMilliseconds(), run = MessageJson.ToJson(run) });
}
