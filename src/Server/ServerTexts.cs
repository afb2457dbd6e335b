namespace Starveil.Backend;

/// <summary>The words of letters and pages, in every language of the game.</summary>
internal static class ServerTexts
{
    private const string English = "en";

    private static readonly Dictionary<string, Lazy<TranslatedTexts>> Files = Directory.GetFiles(Path.Combine(GameContent.Folder, "texts"), "*.txt")
        .ToDictionary(path => Path.GetFileNameWithoutExtension(path), path => new Lazy<TranslatedTexts>(() => Read(path)),
            StringComparer.OrdinalIgnoreCase);

    /// <summary>A text in a language, or in English when the game does not speak that; null when nobody has written it.</summary>
    public static string? Find(string id, string? language) => Files.GetValueOrDefault(language ?? English, Files[English]).Value.Find(id);

    /// <summary>The first of some languages that the game speaks, if need be as it is spoken elsewhere; null when it speaks none of them.</summary>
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
