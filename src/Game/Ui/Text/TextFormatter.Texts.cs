using System.Globalization;
using Starveil.App;

namespace Starveil.Ui;

/// <summary>Texts that the content refers to by id, and how they fit into their labels.</summary>
public static partial class TextFormatter
{
    /// <summary>A text in the current language, or in another one. If it does not exist, this logs a warning and returns an empty text.</summary>
    public static string TryTranslate(string id, int? language = null)
    {
        if (Localization.Find(id, language) is { } text) return text;
        Log.Warning($"[TextFormatter] There is no text {id}");
        return "";
    }

    /// <summary>A text in the current language, or in another one. If it does not exist, the last part of its id.</summary>
    public static string Translate(string id, int? language = null) =>
        TryTranslate(id, language) is { Length: > 0 } text ? text : id.Split('/')[^1];

    /// <summary>Breaks a short title at its spaces, and makes every line as wide as the widest word.</summary>
    /// <param name="lineSpacing">The height of a line, as a fraction of that of its letters.</param>
    public static string EqualWidthLines(string text, Label label, float lineSpacing)
    {
        var lines = text.Split(' ').ToList();
        if (lines.Count == 1) return text;
        var widths = lines.ConvertAll(word => label.Style.Measure(word));
        var widest = widths.Max();
        if (lines.Count > 2)
        {
            var space = label.Style.Measure(" ");
            for (var i = FindLineToMerge(widths, widest); i >= 0; i = FindLineToMerge(widths, widest))
            {
                lines[i] += $"\u00A0{lines[i + 1]}";
                widths[i] += widths[i + 1] + space;
                lines.RemoveAt(i + 1);
                widths.RemoveAt(i + 1);
            }
        }
        return string.Join('\n', lines.Select((line, i) =>
            (i + 1 < lines.Count ? $"<line-height={Percent(i + 1, lineSpacing)}>" : "") + $"<size={Percent(i, 1)}>{line}</size>"));

        // Markup needs a decimal point in every language.
        string Percent(int line, float factor) => string.Create(CultureInfo.InvariantCulture, $"{100 * widest / widths[line] * factor}%");
    }

    /// <summary>
    /// Returns the first of two neighbouring lines that look better as one: together they hardly exceed the widest word, or one of them would be much
    /// larger than the rest. -1 if all lines can stay.
    /// </summary>
    public static int FindLineToMerge(IReadOnlyList<float> widths, float widest)
    {
        if (widths.Count < 2) return -1;
        var narrowest = 0;
        for (var i = 1; i < widths.Count; i++)
        {
            if (widths[i] < widths[narrowest]) narrowest = i;
        }
        var isNextNarrower = narrowest == 0 || (narrowest + 1 < widths.Count && widths[narrowest + 1] < widths[narrowest - 1]);
        var partner = isNextNarrower ? narrowest + 1 : narrowest - 1;
        var fits = widths.Count > 2 && (widths[narrowest] + widths[partner]) / widest <= 1.1f;
        return fits || widths[narrowest] / widest < 0.4f ? Math.Min(narrowest, partner) : -1;
    }

    /// <summary>
    /// Splits a build such as GOOGLE_1.4.2.3 into the first three numbers of its version, its prefix, and both together: GOOGLE_1.4.2.
    /// </summary>
    public static (string Version, string Prefix, string PrefixAndVersion) SplitBuildVersion(string build)
    {
        var parts = build.Split('_');
        var version = string.Join('.', parts[^1].Split('.').Take(3));
        return (version, parts[0], $"{parts[0]}_{version}");
    }

    /// <summary>The code points of a text, such as "U+0041 U+1F48E", to find out what a player has typed.</summary>
    public static string ListCodePoints(string? text) => string.Join(' ', (text ?? "").EnumerateRunes().Select(rune => $"U+{rune.Value:X4}"));
}
