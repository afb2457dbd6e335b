using System.Globalization;
using System.Text;

namespace Starveil.Entrances;

/// <summary>Brings words into the form that the tables use: lower case, no accents, and one space between them.</summary>
internal static class Text
{
    private const string Accented = "àáâãäåāçèéêëēìíîïīñòóôõöōùúûüūýÿ", Bare = "aaaaaaaceeeeeiiiiinoooooouuuuuyy";

    public static string Plain(string text)
    {
        var plain = new StringBuilder();
        foreach (var letter in text.ToLowerInvariant().Replace("ß", "ss"))
        {
            var kind = CharUnicodeInfo.GetUnicodeCategory(letter);
            // Japanese marks belong to their letters; the others are accents.
            if (kind == UnicodeCategory.NonSpacingMark && letter < 0x3000) continue;
            var accented = Accented.IndexOf(letter);
            if (accented >= 0) plain.Append(Bare[accented]);
            else plain.Append(char.IsLetterOrDigit(letter) || kind == UnicodeCategory.NonSpacingMark || letter == 'ー' ? letter : ' ');
        }
        return string.Join(' ', plain.ToString().Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>Whether a letter is Chinese or Japanese. Both are written without spaces.</summary>
    public static bool IsEastern(char letter) => letter is >= '\u3040' and <= '\u30FF' or >= '\u3400' and <= '\u9FFF';

    public static bool IsKorean(char letter) => letter is >= '\uAC00' and <= '\uD7A3';

    /// <summary>Returns a hash that is the same on every machine and in every run.</summary>
    public static int Hash(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text) hash = (hash ^ letter) * 16777619u;
        hash ^= hash >> 15;
        return (int)(hash * 2246822519u & 0x7FFFFFFF);
    }
}
