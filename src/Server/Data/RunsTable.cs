namespace Starveil.Backend.Data;

/// <summary>Live events that were announced, beside those of the calendar.</summary>
internal static class RunsTable
{
    public static async Task<List<EventCalendar.Run>> ListAnnounced(this Work work, long now) =>
        (await work.List<string>("SELECT run FROM runs WHERE start <= @now AND until > @now ORDER BY start, id", new { now })).ConvertAll(MessageJson.FromJson<EventCalendar.Run>);

    public static Task Announce(this Work work, EventCalendar.Run run) => work.Execute(
        "INSERT INTO runs (id, start, until, run) VALUES (@Id, @start, @until, @run)",
        new { run.Id, start = run.Start.ToUnixTimeMilliseconds(), until = run.End.ToUnixTimeMilliseconds(), run = MessageJson.ToJson(run) });
}
