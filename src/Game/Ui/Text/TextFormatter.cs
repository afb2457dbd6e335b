namespace Starveil.Ui;

/// <summary>Turns numbers, times and amounts into the texts of labels.</summary>
public static class TextFormatter
{
    /// <summary>The time up to a moment, such as "3d 5h" or "05:07:09"; null when it has passed.</summary>
    public static string? FormatTimeLeft(DateTimeOffset end)
    {
        var left = end - GameClock.UtcNow;
        if (left <= TimeSpan.Zero || end == DateTimeOffset.MaxValue) return null;
        return left.Days > 0 ? $"{left.Days}d {left.Hours}h" : left.ToString(@"hh\:mm\:ss");
    }
}
