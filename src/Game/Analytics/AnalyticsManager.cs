namespace Starveil.Analytics;

/// <summary>Measures how long each part of the start takes.</summary>
public sealed class AnalyticsManager
{
    public enum TimeTrackingType { MANAGER_EVENT }

    public void SendTimeTrackingEvent(string label, float time, TimeTrackingType type) { }
}
