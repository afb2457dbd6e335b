namespace Starveil.Engine;

/// <summary>
/// Finds the parts of a text that are read from right to left. This is the usual algorithm for bidirectional text, but without explicit control
/// characters, which are neither in the game's texts nor in names.
/// </summary>
internal static class ReadingOrder
{
    private enum Kind : byte { NEUTRAL, LEFT, RIGHT, NUMBER }

    /// <summary>Returns a level for each character of a paragraph: odd levels are read from right to left. Null if there are none.</summary>
    /// <param name="isOwnText">Whether the game wrote the text. It then reads from left to right, even if it begins with an Arabic name.</param>
    public static byte[]? Levels(ReadOnlySpan<char> text, bool isOwnText = false)
    {
        var isMixed = false;
        foreach (var letter in text) isMixed |= IsRightToLeft(letter);
        if (!isMixed) return null;

        var kinds = new Kind[text.Length];
        for (var i = 0; i < text.Length; i++) kinds[i] = KindOf(text, i);
        var paragraph = isOwnText && kinds.Contains(Kind.LEFT) ? Kind.LEFT : Array.Find(kinds, kind => kind is Kind.LEFT or Kind.RIGHT);

        // Numbers take the direction of the letters before them. Neutral characters between two parts of one direction take that direction.
        var (strong, last) = (paragraph, paragraph);
        var levels = new byte[text.Length];
        for (var i = 0; i < text.Length; i++)
        {
            if (kinds[i] == Kind.NEUTRAL)
            {
                var end = i;
                while (end < text.Length && kinds[end] == Kind.NEUTRAL) end++;
                var next = end == text.Length ? paragraph : kinds[end] == Kind.NUMBER ? strong : kinds[end];
                var between = next == last ? next : paragraph;
                for (; i < end; i++) levels[i] = Level(between, paragraph);
                if (i == text.Length) break;
            }
            if (kinds[i] != Kind.NUMBER) strong = kinds[i];
            last = strong;
            levels[i] = kinds[i] == Kind.NUMBER && strong == Kind.RIGHT ? (byte)2 : Level(strong, paragraph);
        }
        PairBrackets(text, levels);
        return levels;
    }

    /// <summary>Gives every closing bracket the level of its opening one.</summary>
    private static void PairBrackets(ReadOnlySpan<char> text, byte[] levels)
    {
        var open = new Stack<int>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] is '(' or '[') open.Push(i);
            else if (text[i] is ')' or ']' && open.TryPop(out var start)) levels[i] = levels[start];
        }
    }

    private static byte Level(Kind kind, Kind paragraph) => kind == Kind.RIGHT ? (byte)1 : paragraph == Kind.RIGHT ? (byte)2 : (byte)0;

    private static Kind KindOf(ReadOnlySpan<char> text, int index)
    {
        var letter = text[index];
        if (IsRightToLeft(letter)) return Kind.RIGHT;
        if (char.IsDigit(letter)) return Kind.NUMBER;
        if (char.IsLetter(letter) || char.IsSurrogate(letter)) return Kind.LEFT;
        var isInNumber = letter is '.' or ',' or ':' or '/' && index > 0 && index + 1 < text.Length
            && char.IsDigit(text[index - 1]) && char.IsDigit(text[index + 1]);
        return isInNumber ? Kind.NUMBER : Kind.NEUTRAL;
    }

    private static bool IsRightToLeft(char letter) =>
        letter is >= '\u0590' and <= '\u08FF' and not (>= '\u0660' and <= '\u0669') or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFE';
}
