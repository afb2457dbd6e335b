/*
 * Checks which events a calendar has running at a given time. Each schedule starts a turn at a
 * fixed interval and takes its templates in rotation, and a run's id joins the template with a
 * turn number. RunningAt goes through the schedules in their order, so the expected texts depend
 * on the order of m_Turns.
 */
namespace Starveil.Rules.Tests;

public class EventCalendarTests
{
    private readonly EventCalendar m_Calendar = new()
    {
        m_Turns =
        [
            Turns(["moths", "purse"], "2025-01-06", until: "2026-01-05"),
            Turns(["purse", "moths", "fuse"], "2026-01-05", until: null),
            new(["squall"], new(2025, 1, 11, 0, 0, 0, TimeSpan.Zero), Until: null, EventCalendar.Week, Lasts: TimeSpan.FromDays(2),
                Level: 14, TimeSpan.FromHours(36), TimeSpan.FromDays(1)),
        ],
    };

    /// <summary>
    /// Turns start every 48 hours but last 49, so two overlap for an hour, with the newer first
    /// within one schedule. The end is exclusive: at 01:00 the older one is gone.
    /// </summary>
    [Theory]
    [InlineData("2025-01-05T23:59", "")]
    [InlineData("2025-01-06T00:00", "moths-0")]
    [InlineData("2025-01-08T00:59", "purse-1 moths-0")]
    [InlineData("2025-01-08T01:00", "purse-1")]
    [InlineData("2025-01-10T12:00", "moths-2")]
    [InlineData("2025-01-11T12:00", "moths-2 squall-0")]
    [InlineData("2026-01-04T23:59", "purse-181 squall-51")]
    // Other events take over. The last one still has its hour, and the first one is new, although it is of the same kind.
    [InlineData("2026-01-05T00:59", "purse-181 purse-182")]
    [InlineData("2026-01-05T01:00", "purse-182")]
    [InlineData("2026-01-09T12:00", "fuse-184")]
    public void EventsRunInTheirScheduledTurns(string time, string expected) =>
        Assert.Equal(expected, string.Join(' ', m_Calendar.RunningAt(DateTimeOffset.Parse($"{time}Z")).Select(run => run.Id)));

    [Fact]
    public void AnEventHasADeadlineForJoining()
    {
        // The squall's schedule is the last one, so its run comes last. Joining ends 36 hours
        // after the start on the 18th, at noon on the 19th.
        var squall = m_Calendar.RunningAt(new(2025, 1, 18, 1, 0, 0, TimeSpan.Zero)).Last();

        Assert.Equal((18, 20, 19), (squall.Start.Day, squall.End.Day, squall.EntryEnd!.Value.Day));
    }

    /// <summary>
    /// The end of a schedule limits when turns start, not how long they run. In the next schedule
    /// the turn number goes on at 182, while the templates begin again with its first.
    /// </summary>
    private static EventCalendar.Turn Turns(string[] templates, string from, string? until) => new(templates, DateTimeOffset.Parse($"{from}Z"),
        until == null ? null : DateTimeOffset.Parse($"{until}Z"), TimeSpan.FromDays(2), TimeSpan.FromHours(49), Level: 6, Entry: null, Play: null);
}
