using System.Globalization;

namespace Starveil.Backend;

/// <summary>What operators change: content/server.txt.</summary>
internal static class ServerContent
{
    static ServerContent()
    {
        foreach (var line in ContentLine.ReadWhole(Path.Combine(GameContent.Folder, "server.txt")))
        {
            switch (line.Word("more"))
            {
                case "version":
                    OldestVersion = line.Word("the oldest version that may play");
                    break;
                case "licence":
                    var date = line.Word("the day of the licence agreement");
                    LicenceDate = DateTimeOffset.TryParseExact(date, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var day)
                        ? day
                        : throw line.Error(date, "is not a day such as 2026-01-31");
                    break;
                case var word:
                    throw line.Error(word, "is not one of version, licence");
            }
        }
    }

    public static string? OldestVersion { get; }

    /// <summary>Whoever has accepted an older one is asked again.</summary>
    public static DateTimeOffset LicenceDate { get; }
}
