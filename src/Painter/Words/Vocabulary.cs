namespace Starveil.Entrances;

/// <summary>The meaning of a known word: a kind, such as "animal", and a name, such as "fox".</summary>
internal sealed record Entry(string Kind, string Name)
{
    /// <summary>Whether the word is a plural.</summary>
    public bool IsMany { get; init; }

    /// <summary>Whether the word names a thing in the picture, which can have a colour, a number and a relation to other things.</summary>
    public bool IsSolid => Kind is "building" or "animal" or "plant" or "thing";

    /// <summary>Whether the word describes the thing that follows.</summary>
    public bool Describes => Kind is "colour" or "number" or "size" or "mood";
}

/// <summary>The words that the painter understands, in all languages at once.</summary>
internal static class Vocabulary
{
    /// <summary>The meaning of a word in each language. First is its meaning in texts of any other language.</summary>
    private sealed record Meaning(Entry First, Entry?[] In);

    /// <summary>The name for people in general, who are painted as several different figures.</summary>
    public const string PEOPLE = "people";

    // Columns of the table, which has nine languages and emoji.
    public const int ENGLISH = 0, GERMAN = 1, SPANISH = 3, PORTUGUESE = 5, JAPANESE = 6, KOREAN = 7, CHINESE = 8;

    private const int Columns = 10;

    private static readonly Dictionary<string, Meaning> Known = [];

    // The plural endings of the European languages, and what replaces them in the singular.
    private static readonly (string Ending, string Instead)[] PluralEndings =
    [
        ("ies", "y"), ("ves", "f"), ("ves", "fe"), ("men", "man"), ("oes", "ao"), ("aes", "ao"), ("ais", "al"), ("aux", "al"),
        ("es", ""), ("s", ""), ("en", ""), ("n", ""), ("er", ""), ("e", ""), ("x", ""), ("i", "o"), ("i", "e"), ("i", "a"), ("e", "a"), ("he", "a"),
    ];

    // Plurals that can't be recognised by their ending.
    private static readonly HashSet<string> Many =
        ["geese", "mice", "children", "women", "men", "oxen", "sheep", "deer", "cattle", "uomini", "buoi"];

    static Vocabulary()
    {
        Tables.Read("words.txt", line =>
        {
            var cells = line.Split('|');
            var head = cells[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var painted = head[0] switch
            {
                "place" => Place.All.ContainsKey(head[1]),
                "building" => Buildings.All.ContainsKey(head[1]),
                "animal" => Figure.All.ContainsKey(head[1]) || head[1] == PEOPLE,
                "view" => Composition.All.ContainsKey(head[1]),
                "plant" or "thing" or "relation" or "part" or "hour" or "season" or "weather" or "mood" => true,
                "colour" or "number" or "size" or "article" or "without" or "nothing" => true,
                _ => false,
            };
            if (!painted) throw new FormatException($"The painter has no {head[0]} \"{head[1]}\".");
            foreach (var (language, cell) in cells.Skip(1).Index())
                foreach (var written in cell.Split(',', StringSplitOptions.TrimEntries)) Learn(head, language, written);
        });
    }

    private static void Learn(string[] head, int language, string written)
    {
        var word = Text.Plain(written);
        if (word.Length == 0) return;
        // In Japanese, Korean and Chinese, "on" or "without" follows the thing that it refers to, unless the table marks it with a <.
        var follows = head[0] is "relation" or "without" && written[0] != '<' && word.Any(letter => Text.IsEastern(letter) || Text.IsKorean(letter));
        var entry = new Entry(head[0], follows ? head[1] + '~' : head[1]);
        entry = entry with { IsMany = Many.Contains(word) || Singular(word, language) is { } one && one.Name == entry.Name };
        foreach (var key in new[] { word, Text.Plain(written, keepsAccents: true) })
        {
            if (!Known.TryGetValue(key, out var meaning)) Known[key] = meaning = new Meaning(entry, new Entry?[Columns]);
            meaning.In[language] ??= entry;
        }
    }

    /// <summary>Returns the language that most of the words belong to. Many words exist in several languages, with different meanings.</summary>
    public static int LanguageOf(string text)
    {
        if (text.Any(letter => letter is >= '\u3040' and <= '\u30FF')) return JAPANESE;
        if (text.Any(Text.IsKorean)) return KOREAN;
        if (text.Any(Text.IsEastern)) return CHINESE;
        var votes = new float[Columns];
        foreach (var word in Text.Plain(text, keepsAccents: true).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!Known.TryGetValue(word, out var meaning) && !Known.TryGetValue(Text.Plain(word), out meaning)
                && !Known.TryGetValue(Text.Plain(word).TrimEnd('s'), out meaning)) continue;
            var shared = meaning.In.Count(entry => entry != null);
            for (var i = 0; i < Columns; i++) if (meaning.In[i] != null) votes[i] += 1f / shared;
        }
        return Math.Max(ENGLISH, Array.IndexOf(votes, votes.Max()));
    }

    /// <summary>
    /// Returns the meaning of a word in a text of this language. Words of other languages count, too, except small ones, which are easily confused.
    /// </summary>
    public static Entry? Look(string word, int language)
    {
        if (!Known.TryGetValue(word, out var meaning)) return null;
        if (meaning.In[language] is { } own) return own;
        var isSmall = word.Length < 4 && char.IsAsciiLetter(word[0]) || meaning.First.Kind is "nothing" or "without" or "article"
            || meaning.First.Kind == "relation" && word.Length < 7;
        return isSmall ? null : meaning.First;
    }

    /// <summary>Finds a word in the table, either as it is or without its plural ending.</summary>
    public static Entry? Find(string word, int language)
    {
        if (Look(word, language) is { } entry) return entry;
        return word != "been" && Singular(word, language) is { } one ? one with { IsMany = true } : null;
    }

    private static Entry? Singular(string word, int language)
    {
        foreach (var (ending, instead) in PluralEndings)
        {
            if (word.Length - ending.Length < 3 || !word.EndsWith(ending, StringComparison.Ordinal)) continue;
            if (Look(word[..^ending.Length] + instead, language) is { Kind: not ("nothing" or "without" or "relation") } one) return one;
        }
        return null;
    }
}
