using System.Globalization;
using System.Text.RegularExpressions;

namespace Starveil.Rules;

/// <summary>
/// One line of a text file that designers write, read word by word. Quotes keep several words together; commas are ignored. Every error message names
/// the file, the line and the word.
/// </summary>
public sealed partial class ContentLine(string file, int number, string text)
{
    private readonly string[] m_Words = [.. Words().Matches(text).Select(match => match.Value.Trim('"', ','))];
    private int m_Next;

    public bool AtEnd => m_Next == m_Words.Length;

    public bool NextIsNumber => !AtEnd && char.IsAsciiDigit(m_Words[m_Next][0]);

    /// <summary>File and line, as an editor shows them.</summary>
    public string Place => $"{file}, line {number}";

    /// <summary>The lines of a file that are neither empty nor comments.</summary>
    public static IEnumerable<ContentLine> Read(string path) =>
        File.ReadLines(path).Select((text, i) => (Text: text.Trim(), Number: i + 1)).Where(line => line.Text.Length > 0 && line.Text[0] != '#')
            .Select(line => new ContentLine(Path.GetFileName(path), line.Number, line.Text));

    /// <summary>
    /// Returns the lines of a file one by one. The caller must read each to its end before taking the next; throws if any words are left.
    /// </summary>
    public static IEnumerable<ContentLine> ReadWhole(string path)
    {
        foreach (var line in Read(path))
        {
            yield return line;
            if (!line.AtEnd) throw line.Error(line.Word("more"), "does not belong here");
        }
    }

    /// <summary>Returns a copy of the whole line, to be read from its first word, with some words replaced.</summary>
    public ContentLine With(IReadOnlyDictionary<string, string> replacements) =>
        new(file, number, replacements.Aggregate(text, (line, replacement) => line.Replace(replacement.Key, replacement.Value)));

    public string Word(string meaning) => AtEnd ? throw Error(m_Words[^1], $"must be followed by {meaning}") : m_Words[m_Next++];

    public float Number(string meaning) => Number(Word(meaning), m_Words[m_Next - 1]);

    /// <summary>Reads a number that is part of a word.</summary>
    public float Number(string digits, string word) =>
        float.TryParse(digits, CultureInfo.InvariantCulture, out var value) ? value : throw Error(word, "is not a number");

    public int Whole(string meaning) => Whole(Word(meaning), m_Words[m_Next - 1]);

    /// <summary>Reads a whole number that is part of a word.</summary>
    public int Whole(string digits, string word) =>
        int.TryParse(digits, CultureInfo.InvariantCulture, out int value) ? value : throw Error(word, "is not a whole number");

    /// <summary>Reads the name of a member of an enumeration.</summary>
    public T Name<T>(string meaning) where T : struct, Enum => Name<T>(Word(meaning), m_Words[m_Next - 1]);

    /// <summary>Reads a name that is part of a word.</summary>
    public T Name<T>(string name, string word) where T : struct, Enum
    {
        var names = Enum.GetNames<T>().Where(known => known is not ("UNDEFINED" or "COUNT"));
        return names.Contains(name) ? Enum.Parse<T>(name) : throw Error(word, $"is not one of {string.Join(", ", names)}");
    }

    /// <summary>Skips a word that must come next but only makes the line easier to read.</summary>
    public void Expect(string word)
    {
        string found = Word($"\"{word}\"");
        if (found != word) throw Error(found, $"should be \"{word}\"");
    }

    /// <summary>Skips an optional word; true if it was there.</summary>
    public bool Skip(string word)
    {
        bool isNext = !AtEnd && m_Words[m_Next] == word;
        m_Next += isNext ? 1 : 0;
        return isNext;
    }

    public ContentException Error(string word, string problem) => new($"{Place}: \"{word}\" {problem}.");

    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Words();
}
