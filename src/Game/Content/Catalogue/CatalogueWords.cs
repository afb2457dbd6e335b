/*
 * Loads the words and colours of the catalogue into one table for each kind of definition. The
 * constructor goes through the lines of the text files, and Read picks the table by the first word
 * of a line, with ReadGift and Text taking the rest of it apart. The tables are filled during
 * construction; after that, callers use them directly or through Find, which reports a missing
 * entry to the same delegate as the constructor.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;
using AbGroup = Starveil.Rules.Global.ABTestingIDs;
using Gift = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;

namespace Starveil.Content;

/// <summary>
/// The names and colours of what the rules define, from the files in content/catalogue. A line that is faulty or missing is reported and skipped. The
/// thing has no name then, but the game still runs.
/// </summary>
internal sealed class CatalogueWords
{
    private readonly Action<string> m_Report;

    public CatalogueWords(string folder, Action<string> report)
    {
        m_Report = report;
        // GetFiles promises no order, so the paths are sorted to make the result repeatable. The
        // order matters: where Read assigns by key, a later line replaces an earlier one, and
        // Titles keeps the order of the lines.
        foreach (var line in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).SelectMany(ContentLine.Read))
        {
            // The try is inside the loop so that a ContentException ends only its own line. Other
            // exceptions leave the constructor.
            try
            {
                Read(line);
            }
            catch (ContentException problem)
            {
                report(problem.Message);
            }
        }
    }

    public Dictionary<Global.RARITY, RarityDataDef> Rarities { get; } = [];
    public Dictionary<int, (TextReference Name, SKColor Tag)> Sets { get; } = [];
    public Dictionary<int, TextReference> Stories { get; } = [];
    public Dictionary<string, (TextReference Name, TextReference Description, TextReference Action)> Items { get; } = [];
    public Dictionary<string, TextReference> Tasks { get; } = [];
    public Dictionary<Gift, (TextReference Title, TextReference Subtitle, int From, int? Below)> Gifts { get; } = [];
    public List<TitlesData.TitleConfig> Titles { get; } = [];
    public Dictionary<int, (SKColor Ground, SKColor Accent)> Themes { get; } = [];
    public OrderedDictionary<AbGroup, int> Groups { get; } = [];

    /// <summary>Returns the words for a definition, and reports it if there are none.</summary>
    public T? Find<TKey, T>(Dictionary<TKey, T> words, TKey key, string what) where TKey : notnull
    {
        if (words.TryGetValue(key, out var found)) return found;
        m_Report($"Nothing in content/catalogue is said about {what} {key}.");
        // For a table of tuples this is a tuple of default values, not null, so a check for null
        // does not detect the missing entry.
        return default;
    }

    private void Read(ContentLine line)
    {
        var word = line.Word("more");
        switch (word)
        {
            case "rarity":
                var rarity = line.Name<Global.RARITY>("a rarity");
                Rarities[rarity] = new(Text(line, "a name", $"JEWELRY/RARITIES/TID_{rarity}"), line.Colour());
                break;
            case "set":
                var set = line.Whole("a number");
                Sets[set] = (Text(line, "a name", $"JEWELRY/SETS/TID_SET_{set}"), line.Colour());
                break;
            case "story":
                var jewel = line.Whole("the number of a jewel");
                Stories[jewel] = Text(line, "its story", $"JEWELRY/STORIES/TID_JEWEL_{jewel}");
                break;
            case "item":
                var item = line.Word("a booster or a power-up");
                // Tuple elements are evaluated from left to right, so the line has to give the
                // name, the effect and the use in this order.
                Items[item] = (Text(line, "a name", $"ITEMS/NAMES/TID_{item}"), Text(line, "what it does", $"ITEMS/DESCRIPTIONS/TID_{item}"),
                    Text(line, "how it is used", $"ITEMS/ACTIONS/TID_{item}"));
                break;
            case "task":
                var task = line.Word("the name of a task");
                // Only the text id is in upper case. A task written as collect is stored under
                // collect, with the id TASKS/TID_COLLECT.
                Tasks[task] = Text(line, "what to do", $"TASKS/TID_{task.ToUpperInvariant()}");
                break;
            case "gift":
                ReadGift(line);
                break;
            case "title":
                var wealth = line.Whole("an amount of wealth");
                Titles.Add(new() { m_Wealth = wealth, m_Tid = Text(line, "a title", $"TITLES/TID_{wealth}") });
                break;
            case "theme":
                // The index is evaluated before the right side, so the number comes first, then
                // the ground colour, then the accent.
                Themes[line.Whole("a number")] = (line.Colour(), line.Colour());
                break;
            case "group":
                TestGroups.ReadGroup(line, Groups);
                break;
            default:
                throw line.Error(word, "is not one of rarity, set, story, item, task, gift, title, theme, group");
        }
        // The case has taken the words it knows by now, so whatever is left is an error.
        if (!line.AtEnd) throw line.Error(line.Word("more"), "does not belong here");
    }

    private void ReadGift(ContentLine line)
    {
        var gift = line.Name<Gift>("an occasion");
        var (title, subtitle) = (Text(line, "a title", $"GIFTS/TITLES/TID_{gift}"), Text(line, "a subtitle", $"GIFTS/SUBTITLES/TID_{gift}"));
        var keys = new ContentKeys(line);
        // Below is null without its key, which keeps a missing value apart from 0.
        Gifts[gift] = (title, subtitle, keys.Whole("from", 1), keys.Has("below") ? keys.Whole("below", 0) : null);
        keys.RequireAllKnown("gift");
    }

    /// <summary>
    /// Pairs the next word of the line with an id that the caller built from the key, so the key
    /// has to be read first.
    /// </summary>
    private static TextReference Text(ContentLine line, string meaning, string id) => new(id, line.Word(meaning));
}
