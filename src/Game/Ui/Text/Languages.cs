namespace Starveil.Ui;

/// <summary>A language of the game.</summary>
/// <param name="Code">The short name, such as pt-BR, which is also the name of the file with the texts.</param>
/// <param name="Name">The English name in capitals, which is part of the id of its translations.</param>
/// <param name="TimeUnits">By <see cref="TextFormatter.TimeUnit"/>.</param>
public sealed record Language(string Code, string Name, string[] TimeUnits)
{
    /// <summary>The device languages for which the game chooses this one, without the country.</summary>
    public string[] DeviceLanguages { get; init; } = [Code.Split('-')[0]];

    /// <summary>What separates the digits of large numbers.</summary>
    public string DigitGap { get; init; } = ",";

    public string DecimalPoint { get; init; } = ".";

    /// <summary>Whether the sign of the currency follows the amount.</summary>
    public bool IsMoneyLast { get; init; }

    public string ShortDate { get; init; } = "M/d/yyyy";

    /// <summary>Whether there are spaces between words.</summary>
    public bool HasSpaces { get; init; } = true;

    /// <summary>What separates a name from its value.</summary>
    public string Colon { get; init; } = ": ";
}

/// <summary>The languages of the game. A new one needs an entry at the end, a file of texts, and its name in all files of texts.</summary>
public static class Languages
{
    private const string ThinSpace = "\u202F";

    /// <summary>In the order of <see cref="SettingsManager.GameLanguage"/>. Devices store the position, so the order must never change.</summary>
    public static readonly List<Language> All =
    [
        new("en", "ENGLISH", ["d", "h", "m", "s"]),
        new("es", "SPANISH", ["d", "h", "m", "s"])
        {
            DeviceLanguages = ["es", "eu", "ca"], DigitGap = ".", DecimalPoint = ",", IsMoneyLast = true, ShortDate = "dd/MM/yyyy",
        },
        new("pt-BR", "PORTUGUESE", ["d", "h", "m", "s"]) { DigitGap = ".", DecimalPoint = ",", ShortDate = "dd/MM/yyyy" },
        new("ja", "JAPANESE", ["日", "時間", "分", "秒"]) { ShortDate = "yyyy/M/d", HasSpaces = false },
        new("zh-Hans", "CHINESE", ["天", "小时", "分", "秒"]) { ShortDate = "yyyy/M/d", HasSpaces = false },
        new("ko", "KOREAN", ["일", "시간", "분", "초"]) { ShortDate = "yyyy. M. d." },
        new("de", "GERMAN", ["T", "Std", "Min", "Sek"]) { DigitGap = ".", DecimalPoint = ",", IsMoneyLast = true, ShortDate = "d.M.yyyy" },
        new("fr", "FRENCH", ["j", "h", "m", "s"])
        {
            DigitGap = ThinSpace, DecimalPoint = ",", IsMoneyLast = true, ShortDate = "dd/MM/yyyy", Colon = " : ",
        },
        new("it", "ITALIAN", ["g", "h", "m", "s"]) { DigitGap = ".", DecimalPoint = ",", IsMoneyLast = true, ShortDate = "dd/MM/yyyy" },
    ];
}
