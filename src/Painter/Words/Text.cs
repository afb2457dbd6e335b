using System.Globalization;
using System.Text;

namespace Starveil.Entrances;

/// <summary>Brings words into the form that the tables use: lower case, one space between them, and usually no accents.</summary>
internal static class Text
{
    private const string Accented = "àáâãäåāçèéêëēìíîïīñòóôõöōùúûüūýÿ", Bare = "aaaaaaaceeeeeiiiiinoooooouuuuuyy";

    public static string Plain(string text, bool keepsAccents = false)
    {
        var plain = new StringBuilder();
        foreach (var rune in text.ToLowerInvariant().Replace("ß", "ss").EnumerateRunes())
        {
            var kind = Rune.GetUnicodeCategory(rune);
            // Every emoji becomes a separate word. The characters that only change its look are dropped.
            if (kind == UnicodeCategory.OtherSymbol && rune != Rune.ReplacementChar) plain.Append(' ').Append(rune).Append(' ');
            if (rune.Value is 0x200D or >= 0xFE00 and <= 0xFE0F || !rune.IsBmp) continue;
            var letter = (char)rune.Value;
            // Japanese marks belong to their letters; the others are accents.
            if (kind == UnicodeCategory.NonSpacingMark && letter < 0x3000) continue;
            var accented = keepsAccents ? -1 : Accented.IndexOf(letter);
            if (accented >= 0) plain.Append(Bare[accented]);
            else plain.Append(char.IsLetterOrDigit(letter) || kind == UnicodeCategory.NonSpacingMark || letter == 'ー' ? letter : ' ');
        }
        return string.Join(' ', plain.ToString().Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>Whether a letter is Chinese or Japanese. Both are written without spaces.</summary>
    public static bool IsEastern(char letter) => letter is >= '\u3040' and <= '\u30FF' or >= '\u3400' and <= '\u9FFF';

    public static bool IsKorean(char letter) => letter is >= '\uAC00' and <= '\uD7A3';

    public static bool IsEmoji(string word) =>
        char.IsSurrogate(word[0]) || CharUnicodeInfo.GetUnicodeCategory(word[0]) == UnicodeCategory.OtherSymbol;

    /// <summary>Returns a hash that is the same on every machine and in every run.</summary>
    public static int Hash(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text) hash = (hash ^ letter) * 16777619u;
        hash ^= hash >> 15;
        return (int)(hash * 2246822519u & 0x7FFFFFFF);
    }
}
