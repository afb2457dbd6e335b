/*
 * Splits a line into words and hands them out through a cursor that Word moves. Number, Name and
 * Expect build on Word, so a caller must ask in the order in which the line is written. Read
 * numbers the lines before it drops blanks and comments, so that messages match the file. Error
 * builds the exception and leaves throwing to the caller.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Starveil.Jewels;

public sealed class RecipeException(string message) : Exception(message);

/// <summary>One line of a data file, taken word by word. Every complaint names file, line and word.</summary>
public sealed partial class RecipeLine(string file, int number, string text)
{
    private readonly string[] m_Words = [.. Words().Matches(text).Select(m => m.Value.Trim('"', ','))];
    private int m_Next;

    public bool AtEnd => m_Next == m_Words.Length;

    /// <summary>
    /// At the end the last word is blamed, which needs a line with at least one word; Read drops
    /// the blank ones.
    /// </summary>
    public string Word(string meaning) => AtEnd ? throw Error(m_Words[^1], $"must be followed by {meaning}") : m_Words[m_Next++];

    /// <summary>
    /// Arguments are evaluated left to right, so m_Next - 1 is already the word just taken.
    /// </summary>
    public float Number(string meaning) => Number(Word(meaning), m_Words[m_Next - 1]);

    public float Number(string digits, string word) =>
        float.TryParse(digits, CultureInfo.InvariantCulture, out var value) ? value : throw Error(word, "is not a number");

    public T Name<T>(string meaning) where T : struct, Enum
    {
        var word = Word(meaning);
        return Enum.TryParse<T>(word, true, out var value) ? value : throw Error(word, $"is not one of {string.Join(", ", Enum.GetNames<T>()).ToUpperInvariant()}");
    }

    /// <summary>Skips a word that only helps reading.</summary>
    public void Expect(string word)
    {
        var found = Word($"\"{word}\"");
        if (found != word) throw Error(found, $"should be \"{word}\"");
    }

    public RecipeException Error(string word, string problem) => new($"{file}, line {number}: \"{word}\" {problem}");

    /// <summary>The lines of a text file that are neither empty nor comments.</summary>
    public static IEnumerable<RecipeLine> Read(string path) =>
        File.ReadLines(path).Select((text, i) => (Text: text.Trim(), Line: i + 1)).Where(l => l.Text.Length > 0 && l.Text[0] != '#')
            .Select(l => new RecipeLine(Path.GetFileName(path), l.Line, l.Text));

    /// <summary>
    /// The quoted form stands first, so "a b" is one word where \S+ alone would give two.
    /// </summary>
    [GeneratedRegex("\"[^\"]*\"|\\S+")]
    private static partial Regex Words();
}
