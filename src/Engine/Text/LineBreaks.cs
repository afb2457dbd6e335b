using System.Globalization;

namespace Starveil.Engine;

/// <summary>Where a line may end: after spaces and hyphens, and between Chinese and Japanese characters.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．：；！？）」』】〕〉》”’%‰…‥ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々";
    private const string NeverLast = "（「『【〔〈《“‘$¥";

    /// <summary>Whether the character at an index may begin a line.</summary>
    public static bool IsAllowedBefore(string text, int index)
    {
        if (index == 0 || index >= text.Length) return false;
        var (before, after) = (text[index - 1], text[index]);
        if (IsSpace(after)) return false;
        if (IsSpace(before) || before is '\u200B' or '\u2013' or '\u2014') return true;
        if (before == '-') return index > 1 && char.IsLetter(text[index - 2]) && char.IsLetter(after);
        if (!IsIdeograph(before) && !IsIdeograph(after)) return false;
        return !NeverFirst.Contains(after) && !NeverLast.Contains(before) && !char.IsLowSurrogate(after)
            && char.GetUnicodeCategory(after) is not (UnicodeCategory.NonSpacingMark or UnicodeCategory.Format or UnicodeCategory.ClosePunctuation);
    }

    /// <summary>A space that may hang over the end of a line.</summary>
    public static bool IsSpace(char letter) => letter is ' ' or '\t' or '\u3000';

    // Korean is written with spaces between its words and breaks there.
    private static bool IsIdeograph(char letter) => letter is >= '\u2E80' and <= '\uA4CF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF01' and <= '\uFF60';
}
