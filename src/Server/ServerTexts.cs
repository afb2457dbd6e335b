namespace Starveil.Backend;

/// <summary>The words of letters and pages, in every language of the game.</summary>
internal static class ServerTexts
{
    private const string English = "en";

    private static readonly Dictionary<string, Lazy<TranslatedTexts>> Files = Directory.GetFiles(Path.Combine(GameContent.Folder, "texts"), "*.txt")
        .ToDictionary(path => Path.GetFileNameWithoutExtension(path), path => new Lazy<TranslatedTexts>(() =>
            new(path, Path.GetFileNameWithoutExtension(path) == English ? null : Files![English].Value, problem => RulesLog.OnWarning?.Invoke(problem))));

    /// <summary>Finds texts by their ids, in English for a language that the game does not speak.</summary>
    public static Func<string, string> In(string? language)
    {
        var texts = Files.GetValueOrDefault(language ?? English, Files[English]).Value;
        return id => texts.Find(id) ?? id;
    }
}
