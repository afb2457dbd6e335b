using System.Globalization;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>The languages that the game speaks, and the one that it speaks now. Each is read from its file when it is first needed.</summary>
public static class Localization
{
    private const int English = 0;

    private static readonly Lazy<TranslatedTexts>[] Files;

    static Localization() => Files = [.. Languages.Select((name, language) => new Lazy<TranslatedTexts>(() =>
        new(ContentFiles.Find($"texts/{name}.txt"), language == English ? null : Files![English].Value, problem => Log.Error(problem))))];

    /// <summary>In the order of <see cref="SettingsManager.GameLanguage"/>.</summary>
    public static IReadOnlyList<string> Languages { get; } = ["en", "es", "pt-BR", "ja", "zh-Hans", "ko", "de", "fr", "it"];

    /// <summary>An index into the languages. Numbers and borrowed letters follow it.</summary>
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

    /// <summary>Reads the files of all languages in the background, for whoever will show more than one.</summary>
    public static void ReadAhead() => Task.Run(() => Array.ForEach(Files, file => _ = file.Value));

    /// <summary>A text in the current language, or in another one; null when nobody has written it.</summary>
    public static string? Find(string id, int? language = null) =>
        Files[language ?? CurrentLanguage].Value.Find(id)?.Replace("{nb}", "<nobr>").Replace("{/nb}", "</nobr>");
}
