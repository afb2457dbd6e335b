namespace Starveil.Analytics;

/// <summary>Tells the makers of the game what players do in it.</summary>
public static class TrackingService
{
    /// <summary>Called once a minute with the seconds since the session began.</summary>
    public static void TrackSessionDuration(int seconds) { }

    public static void TrackLevelStart(int level) { }
}
