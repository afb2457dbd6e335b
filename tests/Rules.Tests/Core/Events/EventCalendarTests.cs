namespace Starveil.Rules.Tests;

public class EventCalendarTests
{
    private readonly EventCalendar m_Calendar = new()
    {
        m_Turns =
        [
            new(["moths", "purse"], First: default, Every: TimeSpan.FromDays(2), Lasts: TimeSpan.FromHours(49), Level: 6, Entry: null, Play: null),
            new(["squall"], First: TimeSpan.FromDays(5), EventCalendar.Week, Lasts: TimeSpan.FromDays(2),
                Level: 14, TimeSpan.FromHours(36), TimeSpan.FromDays(1)),
        ],
    };

    [Theory]
    [InlineData("2025-01-05T23:59", "")]
    [InlineData("2025-01-06T00:00", "moths-0")]
    [InlineData("2025-01-08T00:59", "purse-1 moths-0")]
    [InlineData("2025-01-08T01:00", "purse-1")]
    [InlineData("2025-01-10T12:00", "moths-2")]
    [InlineData("2025-01-11T12:00", "moths-2 squall-0")]
    [InlineData("2026-01-04T23:59", "purse-181 squall-51")]
    public void EventsTakeTurnsForEver(string time, string expected) =>
        Assert.Equal(expected, string.Join(' ', m_Calendar.RunningAt(DateTimeOffset.Parse($"{time}Z")).Select(run => run.Id)));

    [Fact]
    public void AnEventKnowsHowLongPlayersCanJoinIt()
    {
        var squall = m_Calendar.RunningAt(new(2025, 1, 18, 1, 0, 0, TimeSpan.Zero)).Last();

        Assert.Equal((18, 20, 19), (squall.Start.Day, squall.End.Day, squall.EntryEnd!.Value.Day));
    }
}
