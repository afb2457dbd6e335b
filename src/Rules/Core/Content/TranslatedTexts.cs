using System.Text.RegularExpressions;

namespace Starveil.Rules;

/// <summary>
/// The texts of one language, from a file in content/texts, which explains the format. Texts that are damaged or missing in a translation are
/// reported and replaced by the English ones.
/// </summary>
public sealed partial class TranslatedTexts
{
    private readonly Dictionary<string, string> m_Texts = [];

    /// <param name="original">The English texts; null if this file contains them itself.</param>
    public TranslatedTexts(string path, TranslatedTexts? original, Action<string> report)
    {
        var file = Path.GetFileName(path);
        try
        {
            Read(path, complaint => report($"{file}, {complaint}"));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            report($"The texts of {file} cannot be read: {problem.Message}");
            m_Texts = new(original?.m_Texts ?? []);
        }
        if (original != null) Complete(original, complaint => report($"{file}: {complaint}"));
    }

    public IEnumerable<string> Ids => m_Texts.Keys;

    public string? Find(string id) => m_Texts.GetValueOrDefault(id);

    private void Read(string path, Action<string> report)
    {
        var (area, number) = ("", 0);
        foreach (var line in File.ReadLines(path).Select(line => line.Trim()))
        {
            number++;
            if (line.Length == 0 || line[0] == '#') continue;
            if (line[0] == '[' && line[^1] == ']')
            {
                area = line[1..^1];
                continue;
            }
            var parts = line.Split('=', 2, StringSplitOptions.TrimEntries);
            if (parts is not [not "", not ""])
            {
                report($"line {number}: \"{line}\" is neither an [AREA] nor a NAME = text.");
                continue;
            }
            var id = $"{area}/{parts[0]}";
            if (!m_Texts.TryAdd(id, parts[1].Replace("\\n", "\n"))) report($"line {number}: {id} is defined twice.");
        }
    }

    private void Complete(TranslatedTexts original, Action<string> report)
    {
        // A translation may contain areas that the English file lacks: the English names of definitions are part of the content.
        var areas = original.Ids.Select(AreaOf).ToHashSet();
        foreach (var id in m_Texts.Keys.Except(original.Ids).Where(id => areas.Contains(AreaOf(id)))) report($"{id} is not a text of the game.");
        foreach (var (id, english) in original.m_Texts)
        {
            if (!m_Texts.TryGetValue(id, out var text)) report($"{id} is missing.");
            else if (!FilledInPlaces(text).SequenceEqual(FilledInPlaces(english))) report($"{id} has other places or tags than the English text.");
            else continue;
            m_Texts[id] = english;
        }
    }

    private static string AreaOf(string id) => id[..id.LastIndexOf('/')];

    /// <summary>
    /// Returns the placeholders such as {0} and the tags of a text, which must be the same in all languages. Line breaks may differ.
    /// </summary>
    private static IEnumerable<string> FilledInPlaces(string text) =>
        Places().Matches(text).Select(match => match.Value).Where(place => place is not ("{nb}" or "{/nb}")).Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{[^}]*\}?|\}|<[^>]*>")]
    private static partial Regex Places();
}
