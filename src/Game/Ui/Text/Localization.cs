namespace Starveil.Ui;

/// <summary>The languages that the game speaks, and the one that it speaks now.</summary>
public static class Localization
{
    /// <summary>In the order of <see cref="SettingsManager.GameLanguage"/>.</summary>
    public static IReadOnlyList<string> Languages { get; } = ["en", "es", "pt-BR", "ja", "zh-Hans", "ko", "de", "fr", "it"];

    /// <summary>An index into the languages.</summary>
    public static int CurrentLanguage { get; set; }
}
