using System.Diagnostics;

namespace Starveil.Analytics;

/// <summary>Measures how long each part of the start takes.</summary>
public sealed class AnalyticsManager
{
    // Measurements from before the player has accepted the licence.
    private readonly List<Action> m_Pending = [];
    private bool m_IsInitialized;

    public enum TimeTrackingType { MANAGER_EVENT }

    public void SendTimeTrackingEvent(string label, float time, TimeTrackingType type)
    {
        if (m_IsInitialized) PersistentManagers.Instance.m_EventLog.Add("start", $"{type}", ("itemName", label), ("time", time));
        else m_Pending.Add(() => SendTimeTrackingEvent(label, time, type));
    }

    /// <summary>Called when the player has accepted the licence. Reports everything that has been measured so far.</summary>
    public void Initialize()
    {
        m_IsInitialized = true;
        foreach (var report in m_Pending) report();
        m_Pending.Clear();
    }

    /// <summary>Waits for something and reports how long that took.</summary>
    /// <param name="label">Such as "17_Login".</param>
    /// <param name="awaited">Whatever a routine can yield.</param>
    public IEnumerator Measure(string label, object awaited)
    {
        var start = Begin(label);
        yield return awaited;
        End(label, start);
    }

    /// <summary>Does some work at once and reports how long that took.</summary>
    public void Measure(string label, Action work)
    {
        var start = Begin(label);
        work();
        End(label, start);
    }

    private long Begin(string label)
    {
        SendTimeTrackingEvent($"{label}_Starting", 0, TimeTrackingType.MANAGER_EVENT);
        return Stopwatch.GetTimestamp();
    }

    private void End(string label, long start) =>
        SendTimeTrackingEvent($"{label}_Ended", (float)Stopwatch.GetElapsedTime(start).TotalSeconds, TimeTrackingType.MANAGER_EVENT);
}
