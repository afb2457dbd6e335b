using System.Globalization;

namespace Starveil.Backend;

/// <summary>What operators can change: the settings in content/server.txt.</summary>
internal static class ServerContent
{
    private const string English = "en";

    private static readonly List<(string Language, ServerInfoRequests.News News)> AllNews = [];

    static ServerContent()
    {
        foreach (var line in ContentLine.ReadWhole(Path.Combine(GameContent.Folder, "server.txt")))
        {
            switch (line.Word("more"))
            {
                case "version":
                    var oldest = line.Word("the oldest version that may play");
                    if (FindFault(oldest, ProgramVersion) is { } fault) throw line.Error(oldest, fault);
                    OldestVersion = oldest;
                    break;
                case "licence":
                    LicenceDate = Day(line);
                    break;
                case "news":
                    ReadNews(line);
                    break;
                case "page":
                    Pages[line.Word("what the game calls it")] = line.Word("an address");
                    break;
                case "picture":
                    LatestPicture = Day(line);
                    break;
                case "code":
                    var code = line.Word("the code");
                    Codes[code] = new(code, line.NextIsNumber ? line.Whole("a jewel") : null, line.ReadItems());
                    break;
                case var word:
                    throw line.Error(word, "is not one of version, licence, page, picture, news, code");
            }
        }
    }

    public static string? OldestVersion { get; }

    /// <summary>The version of this server, which is also that of the game.</summary>
    private static Version ProgramVersion => typeof(ServerContent).Assembly.GetName().Version!;

    /// <summary>Players who accepted the licence agreement before this date are asked again.</summary>
    public static DateTimeOffset LicenceDate { get; }

    /// <summary>Addresses of pages that the game links to, by its names for them.</summary>
    public static Dictionary<string, string> Pages { get; } = [];

    /// <summary>The day of the latest picture on Ondine's page; null if players are not told about any.</summary>
    public static DateTimeOffset? LatestPicture { get; }

    /// <summary>What players get for a code.</summary>
    public static Dictionary<string, GiftCode> Codes { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Returns the news in a language, the newest first. If there is no translation, they are in English.</summary>
    public static List<ServerInfoRequests.News> GetNews(string? language) =>
    [
        .. AllNews.GroupBy(entry => entry.News.id).OrderByDescending(versions => versions.First().News.creationTime)
            .Select(versions => versions.OrderBy(entry => entry.Language == language ? 0 : entry.Language == English ? 1 : 2).First().News),
    ];

    /// <summary>Returns what is wrong with the oldest version that may play; null if nothing is.</summary>
    internal static string? FindFault(string oldest, Version program) =>
        !Version.TryParse(oldest, out var version) ? "is not a version such as 1.4.2"
        : version > program ? $"is newer than this program, which is {program.ToString(3)}, so nobody could play. Raise <Version> in Directory.Build.props"
        : null;

    private static DateTimeOffset Day(ContentLine line)
    {
        var word = line.Word("a day");
        return DateTimeOffset.TryParseExact(word, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var day)
            ? day
            : throw line.Error(word, "is not a day such as 2026-01-31");
    }

    private static void ReadNews(ContentLine line)
    {
        var (name, day) = (line.Word("a name"), Day(line));
        var language = line.Word("a language");
        AllNews.Add((language, new()
        {
            id = name,
            creationTime = day,
            message = new() { title = line.Word("a title"), subTitle = line.Word("a subtitle"), message = line.Word("the news") },
        }));
    }

    /// <param name="Jewel">The id of a jewel that can't be crafted; null for none.</param>
    public sealed record GiftCode(string Name, int? Jewel, List<PurchaseDef.Item> Items);
}
