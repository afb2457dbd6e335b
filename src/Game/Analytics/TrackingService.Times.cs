namespace Starveil.Analytics;

/// <summary>How loyal players are: the days on which they come, and how long they stay.</summary>
public static partial class TrackingService
{
    private const string LastLoginDayKey = "LastLoginDay", LoginInARowKey = "LoginInARow";
    private const int FirstDays = 14;

    private static readonly int[] Streaks = [3, 5, 7, 10, 14, 30, 60];
    private static readonly int[] MinutesOfSession = [30, 60];

    /// <summary>
    /// Called once a minute with the seconds since the session began. Reports one milestone at a time, and each only once in a run.
    /// </summary>
    public static void TrackSessionDuration(int seconds)
    {
        var reached = Managers.m_ReportedMinutes;
        var next = Array.Find(MinutesOfSession, minutes => minutes > reached);
        if (next == 0 || seconds < next * 60) return;
        Managers.m_ReportedMinutes = next;
        TrackSimpleEvent($"session_duration_{next}", isForAttribution: true);
    }

    /// <summary>
    /// Reports the day of the player's visit, counted from day 1, on which they began. Each day counts only once, whoever plays on this device.
    /// </summary>
    private static void TrackLoginDay(DateTimeOffset creationTime)
    {
        var preferences = Managers.Preferences;
        var today = new DateTimeOffset(GameClock.UtcNow.UtcDateTime.Date, TimeSpan.Zero);
        var sinceCreation = (int)Math.Round((today - new DateTimeOffset(creationTime.Date, creationTime.Offset)).TotalDays);
        var (day, lastDay) = (sinceCreation + 1, preferences.GetInt(LastLoginDayKey));
        if (lastDay >= day) return;

        var inARow = lastDay < sinceCreation ? 1 : preferences.GetInt(LoginInARowKey) + 1;
        preferences.Set(LastLoginDayKey, day);
        preferences.Set(LoginInARowKey, inARow);
        preferences.Save();
        if (day <= FirstDays) TrackSimpleEvent($"day_{day}");
        if (day <= FirstDays && sinceCreation != 0 && inARow == day) TrackSimpleEvent($"day_in_a_row_{day}");
        if (Streaks.Contains(inARow)) TrackSimpleEvent($"login_in_a_row_{inARow}");
    }
}
