using System.Globalization;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>The current language, and the texts of all languages. Each file of texts is read when it is first needed.</summary>
public static class Localization
{
    private const int English = 0;

    private static readonly Lazy<TranslatedTexts>[] Files = [.. Languages.All.Select((language, index) => new Lazy<TranslatedTexts>(() => new(
        ContentFiles.Find($"texts/{language.Code}.txt"), index == English ? null : Files![English].Value, problem => Log.Error(problem))))];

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
            Fonts.Language = Current.Code;
            CultureInfo.CurrentCulture = Texts.GetCulture(Current.DigitGap, Current.DecimalPoint, Current.IsMoneyLast, Current.ShortDate);
        }
    }

    public static Language Current => Languages.All[CurrentLanguage];
    public static string CurrentCode => Current.Code;

    /// <summary>Reads the files of all languages in the background, for screens that show more than one.</summary>
    public static void ReadAhead() => Task.Run(() => Array.ForEach(Files, file => _ = file.Value));

    /// <summary>A text in the current language, or in another one; null if it does not exist.</summary>
    public static string? Find(string id, int? language = null) =>
        Files[language ?? CurrentLanguage].Value.Find(id)?.Replace("{nb}", "<nobr>").Replace("{/nb}", "</nobr>");
}
