namespace Starveil.Ui;

/// <summary>Times, with the units of the player's language.</summary>
public static partial class TextFormatter
{
    public const string TIMER_ICON = "<voffset=-2.5><size=125%><sprite tint=1 name=font_icon_timer></size></voffset>";

    public enum TimeUnit { Day, Hour, Minute, Second }

    public static string GetTimeUnitSuffix(TimeUnit unit) => Localization.Current.TimeUnits[(int)unit];

    /// <summary>A duration, such as "45m" or "2h 5m".</summary>
    public static string FormatMinutes(int minutes, bool withIcon)
    {
        var icon = withIcon ? TIMER_ICON : "";
        var (hours, rest) = Math.DivRem(minutes, 60);
        if (hours == 0) return icon + Time(minutes, TimeUnit.Minute);
        return icon + (rest == 0 ? Time(hours, TimeUnit.Hour) : Time(hours, TimeUnit.Hour, rest, TimeUnit.Minute));
    }

    /// <summary>The time until a moment, such as "3d 5h" or "05:07:09"; null if the moment has passed or never comes.</summary>
    public static string? FormatTimeLeft(DateTimeOffset end)
    {
        var left = end - GameClock.UtcNow;
        if (left <= TimeSpan.Zero || end == DateTimeOffset.MaxValue) return null;
        return left.Days > 0 ? Time(left.Days, TimeUnit.Day, left.Hours, TimeUnit.Hour) : left.ToString(@"hh\:mm\:ss");
    }

    /// <param name="endTicks">The ticks of a moment in UTC.</param>
    public static string? FormatTimeLeft(long endTicks) => FormatTimeLeft(new DateTimeOffset(endTicks, TimeSpan.Zero));

    /// <summary>The time until a moment in its largest unit, such as "3d"; null if the moment has passed.</summary>
    public static string? FormatTimeLeftShort(DateTimeOffset end) => (end - GameClock.UtcNow) switch
    {
        var left when left <= TimeSpan.Zero => null,
        { Days: > 0 and var days } => Time(days, TimeUnit.Day),
        { Hours: > 0 and var hours } => Time(hours, TimeUnit.Hour),
        { Minutes: > 0 and var minutes } => Time(minutes, TimeUnit.Minute),
        var left => Time(left.Seconds, TimeUnit.Second),
    };

    private static string Time(int amount, TimeUnit unit) => $"{amount}{GetTimeUnitSuffix(unit)}";

    /// <summary>Joins two units, with a space unless the language writes none between words.</summary>
    private static string Time(int amount, TimeUnit unit, int rest, TimeUnit smallerUnit) =>
        $"{Time(amount, unit)}{(Localization.Current.HasSpaces ? " " : "")}{Time(rest, smallerUnit)}";
}
