using System.Diagnostics;

namespace Starveil.Analytics;

/// <summary>Measures how long each part of the start takes.</summary>
public sealed class AnalyticsManager
{
    public enum TimeTrackingType { MANAGER_EVENT }

    public void SendTimeTrackingEvent(string label, float time, TimeTrackingType type) { }

    /// <summary>Waits for something and reports how long that took.</summary>
    /// <param name="label">Such as "17_Login".</param>
    /// <param name="awaited">Whatever a routine can yield.</param>
    public IEnumerator Measure(string label, object awaited)
    {
        var start = Stopwatch.GetTimestamp();
        SendTimeTrackingEvent($"{label}_Starting", 0, TimeTrackingType.MANAGER_EVENT);
        yield return awaited;
        SendTimeTrackingEvent($"{label}_Ended", (float)Stopwatch.GetElapsedTime(start).TotalSeconds, TimeTrackingType.MANAGER_EVENT);
    }
}
