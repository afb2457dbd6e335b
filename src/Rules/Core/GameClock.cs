namespace Starveil.Rules;

/// <summary>
/// The clock that all rules use, always in UTC. Tests, and servers that replay what a player did at another time, can install their own. It only
/// applies to the work that they start, not to other threads and requests.
/// </summary>
public static class GameClock
{
    /// <summary>How far the clocks of different devices can differ without anybody having changed them.</summary>
    public static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(10);

    private static readonly AsyncLocal<TimeProvider?> Replacement = new();

    public static TimeProvider Source
    {
        get => Replacement.Value ?? TimeProvider.System;
        set => Replacement.Value = value;
    }

    public static DateTimeOffset UtcNow => Source.GetUtcNow();
}
