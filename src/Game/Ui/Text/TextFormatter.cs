namespace Starveil.Ui;

/// <summary>Turns numbers, times and amounts into the texts of labels.</summary>
public static class TextFormatter
{
    /// <summary>An amount of coins with the digit groups of the player's language, such as 1,250.</summary>
    public static string FormatCoins(int amount) => amount.ToString("N0");

    /// <summary>The time up to a moment, such as "3d 5h" or "05:07:09"; null when it has passed.</summary>
    public static string? FormatTimeLeft(DateTimeOffset end)
    {
        var left = end - GameClock.UtcNow;
        if (left <= TimeSpan.Zero || end == DateTimeOffset.MaxValue) return null;
        return left.Days > 0 ? $"{left.Days}d {left.Hours}h" : left.ToString(@"hh\:mm\:ss");
    }

    /// <summary>An amount of wealth behind its icon, such as "$12,500".</summary>
    public static string FormatWealth(int amount) => $"<sprite name=font_icon_wealth>${amount:N0}";

    /// <summary>Takes a build such as GOOGLE_1.4.2.3 apart: the first three numbers of its version, its prefix, and both as GOOGLE_1.4.2.</summary>
    public static (string Version, string Prefix, string PrefixAndVersion) SplitBuildVersion(string build)
    {
        var parts = build.Split('_');
        var version = string.Join('.', parts[^1].Split('.').Take(3));
        return (version, parts[0], $"{parts[0]}_{version}");
    }
}
