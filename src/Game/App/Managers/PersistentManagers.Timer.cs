using Starveil.Analytics;

namespace Starveil.App;

/// <summary>The tick of every countdown, and how long the player has been playing.</summary>
public sealed partial class PersistentManagers
{
    private const string StartSessionKey = "startSession", EndSessionKey = "endSession";
    private const int Unknown = -1, SecondsBetweenReports = 60;

    private int m_TimerTicks;
    private bool m_IsPaused;

    /// <summary>
    /// Raised once a second of game time. There are no ticks while the game is paused, and they are not made up for, so read the clock to show a time
    /// left. An exception in one handler does not stop the others.
    /// </summary>
    public event Action? m_OnTimerEvent;

    /// <summary>The longest playing time that was reported in this run.</summary>
    internal int m_ReportedMinutes { get; set; }

    /// <summary>How many seconds the previous run lasted; null if unknown.</summary>
    public int? m_PreviousSessionDuration { get; set; }

    private static int UnixSeconds => (int)GameClock.UtcNow.ToUnixTimeSeconds();

    protected override void OnAppFocus(bool hasFocus) => Log.Info($"[PersistentManagers] Focus: {hasFocus}", toCrashReport: true);

    protected override void OnAppPause(bool isPaused)
    {
        m_IsPaused = isPaused;
        Log.Info($"[PersistentManagers] Pause: {isPaused}", toCrashReport: true);
        if (!isPaused)
        {
            // The time away does not count as played.
            var (start, end) = (Preferences.GetInt(StartSessionKey, Unknown), Preferences.GetInt(EndSessionKey, Unknown));
            if (start == Unknown || end == Unknown) return;
            Preferences.Set(StartSessionKey, start + UnixSeconds - end);
        }
        Preferences.Set(EndSessionKey, UnixSeconds);
        Preferences.Save();
    }

    private void StartSession()
    {
        var (start, end) = (Preferences.GetInt(StartSessionKey, Unknown), Preferences.GetInt(EndSessionKey, Unknown));
        if (start != Unknown && end != Unknown) m_PreviousSessionDuration = end - start;
        Preferences.Set(StartSessionKey, UnixSeconds);
        Preferences.Set(EndSessionKey, Unknown);
        Preferences.Save();
    }

    private IEnumerator PerSecondTimer()
    {
        var second = Wait.Seconds(1);
        while (true)
        {
            yield return second;
            if (m_IsPaused) continue;
            World.Faults.Raise(m_OnTimerEvent, nameof(m_OnTimerEvent));
            if (++m_TimerTicks < SecondsBetweenReports) continue;
            m_TimerTicks = 0;
            World.Faults.Raise(ReportSession, nameof(m_OnTimerEvent));
        }
    }

    private void ReportSession()
    {
        Preferences.Set(EndSessionKey, UnixSeconds);
        var start = Preferences.GetInt(StartSessionKey, Unknown);
        if (start != Unknown) TrackingService.TrackSessionDuration(UnixSeconds - start);
    }
}
