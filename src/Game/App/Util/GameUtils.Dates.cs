namespace Starveil.App;

public static partial class GameUtils
{
    /// <summary>Midnight of the date's own calendar day, as UTC.</summary>
    public static DateTimeOffset StartOfDay(DateTimeOffset date) => new(date.Date, TimeSpan.Zero);

    /// <summary>The beginning of the date's hour.</summary>
    public static DateTimeOffset TruncateToHour(DateTimeOffset date) => StartOfDay(date).AddHours(date.Hour);

    /// <summary>Whether both dates have the same calendar day, each in its own offset.</summary>
    public static bool IsSameDay(DateTimeOffset a, DateTimeOffset b) => a.Date == b.Date;
}
