using System.Globalization;

namespace Starveil.Engine;

/// <summary>
/// Finds where a line may end: after spaces and hyphens, and between Chinese and Japanese characters. Japanese reads best if a
/// word stays together with the particles and endings that follow it. So lines break between such phrases, and inside a phrase
/// only if there is no other way.
/// </summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．：；！？）」』】〕〉》”’%‰…‥ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々";
    private const string NeverLast = "（「『【〔〈《“‘$¥";

    private const string PhraseEnds = " \t\u3000\u200B-\u2013\u2014、。！？を";

    // If a single one of these is between two words, it belongs to the first word. Other letters join the two, as in 受け取る.
    private const string Particles = "はがをにのとでもへや";

    private const string PolitePrefixes = "おご";

    // The characters do not show where a Chinese word ends, but these always belong to the word before them.
    private const string ChineseEndings = "的了们个吗呢吧着";

    /// <summary>Whether the character at an index may begin a line.</summary>
    public static bool IsAllowedBefore(string text, int index)
    {
        if (index == 0 || index >= text.Length) return false;
        var (before, after) = (text[index - 1], text[index]);
        if (IsSpace(after)) return false;
        if (IsSpace(before) || before is '\u200B' or '\u2013' or '\u2014') return true;
        // Not in "e-mail".
        if (before == '-') return index > 2 && char.IsLetter(text[index - 3]) && char.IsLetter(text[index - 2]) && char.IsLetter(after);
        if (!IsIdeograph(before) && !IsIdeograph(after)) return false;
        return !NeverFirst.Contains(after) && !NeverLast.Contains(before) && !char.IsLowSurrogate(after)
            && char.GetUnicodeCategory(after) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.Format or UnicodeCategory.ClosePunctuation);
    }

    /// <summary>Whether a line that begins at this index, where that is allowed, would split a phrase.</summary>
    public static bool IsInsidePhrase(string text, int index, bool isJapanese)
    {
        var (before, after) = (text[index - 1], text[index]);
        if (!isJapanese) return ChineseEndings.Contains(after);
        if (PhraseEnds.Contains(before)) return false;
        if (PolitePrefixes.Contains(after) && index + 1 < text.Length && IsKanji(text[index + 1])) return false;
        // Endings are written in hiragana, and most words begin with other letters.
        if (!IsHiragana(before) || IsHiragana(after) || PolitePrefixes.Contains(before)) return true;
        return !Particles.Contains(before) && (index < 2 || !IsHiragana(text[index - 2]));
    }

    /// <summary>Whether a text is Japanese: it contains kana, which Chinese does not have.</summary>
    public static bool IsJapanese(string text) => text.AsSpan().ContainsAnyInRange('\u3041', '\u30FA');

    /// <summary>Whether a character is a space, which may extend beyond the end of a line.</summary>
    public static bool IsSpace(char letter) => letter is ' ' or '\t' or '\u3000';

    private static bool IsHiragana(char letter) => letter is >= '\u3041' and <= '\u309F';
    private static bool IsKanji(char letter) => letter is >= '\u4E00' and <= '\u9FFF';

    // Korean is written with spaces between its words and breaks there.
    private static bool IsIdeograph(char letter) =>
        letter is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF01' and <= '\uFF60';
}
