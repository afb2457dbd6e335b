namespace Starveil.Backend;

/// <summary>The texts of e-mails and pages, in every language of the game.</summary>
internal static class ServerTexts
{
    private const string English = "en";

    private static readonly Dictionary<string, Lazy<TranslatedTexts>> Files = Directory.GetFiles(Path.Combine(GameContent.Folder, "texts"), "*.txt")
        .ToDictionary(path => Path.GetFileNameWithoutExtension(path), path => new Lazy<TranslatedTexts>(() => Read(path)),
            StringComparer.OrdinalIgnoreCase);

    /// <summary>Returns a text in a language, or in English if the game doesn't have that language; null if there is no such text.</summary>
    public static string? Find(string id, string? language) => Files.GetValueOrDefault(language ?? English, Files[English]).Value.Find(id);

    /// <summary>
    /// Returns the first of these languages that the game has, even if only in the variant of another country; null if it has none of them.
    /// </summary>
    public static string? FindLanguage(IEnumerable<string> wanted) => wanted.Where(language => language.Length >= 2)
        .Select(language => Files.Keys.FirstOrDefault(known => known.Equals(language, StringComparison.OrdinalIgnoreCase))
            ?? Files.Keys.FirstOrDefault(known => known[..2].Equals(language[..2], StringComparison.OrdinalIgnoreCase)))
        .FirstOrDefault(known => known != null);

    private static TranslatedTexts Read(string path)
    {
        var original = Path.GetFileNameWithoutExtension(path) == English ? null : Files[English].Value;
        return new(path, original, problem => RulesLog.OnWarning?.Invoke(problem));
    }
}
