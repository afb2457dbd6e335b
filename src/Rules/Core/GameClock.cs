namespace Starveil.Rules;

/// <summary>
/// The one clock of all rules, always in UTC. A test, or a server that replays what a player did at another time,
/// installs its own; that holds for the work it starts and leaves everybody else's clock alone.
/// </summary>
public static class GameClock
{
    /// <summary>By how much clocks differ that nobody has moved.</summary>
    public static readonly TimeSpan Tolerance = TimeSpan.FromMinutes(10);

    private static readonly AsyncLocal<TimeProvider?> Replacement = new();

    public static TimeProvider Source
    {
        get => Replacement.Value ?? TimeProvider.System;
        set => Replacement.Value = value;
    }

    public static DateTimeOffset UtcNow => Source.GetUtcNow();
}
