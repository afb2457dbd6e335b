using System.Globalization;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>The languages of the game, and the current one. The texts of a language are read from their file when they are first needed.</summary>
public static class Localization
{
    private const int English = 0;

    private static readonly Lazy<TranslatedTexts>[] Files;

    static Localization() => Files = [.. Languages.Select((name, language) => new Lazy<TranslatedTexts>(() =>
        new(ContentFiles.Find($"texts/{name}.txt"), language == English ? null : Files![English].Value, problem => Log.Error(problem))))];

    /// <summary>In the order of <see cref="SettingsManager.GameLanguage"/>.</summary>
    public static IReadOnlyList<string> Languages { get; } = ["en", "es", "pt-BR", "ja", "zh-Hans", "ko", "de", "fr", "it"];

    /// <summary>
    /// The index of the current language. It also decides how numbers are formatted, and which form of the characters that Chinese and Japanese share
    /// is used.
    /// </summary>
    public static int CurrentLanguage
    {
        get;
        set
        {
            field = value;
            Fonts.Language = Languages[value];
            CultureInfo.CurrentCulture = Texts.CultureOf(Languages[value]);
        }
    }

    /// <summary>The short name of the current language, such as pt-BR.</summary>
    public static string CurrentCode => Languages[CurrentLanguage];

    /// <summary>Reads the files of all languages in the background, for screens that show more than one.</summary>
    public static void ReadAhead() => Task.Run(() => Array.ForEach(Files, file => _ = file.Value));

    /// <summary>A text in the current language, or in another one; null if it does not exist.</summary>
    public static string? Find(string id, int? language = null) =>
        Files[language ?? CurrentLanguage].Value.Find(id)?.Replace("{nb}", "<nobr>").Replace("{/nb}", "</nobr>");
}
