using System.Globalization;

namespace Starveil.Entrances;

/// <summary>Finds the known words in a text, with or without spaces between them.</summary>
internal static partial class Reader
{
    private static readonly string[] KoreanEndings =
    [
        "", "이", "가", "은", "는", "을", "를", "의", "에", "에서", "로", "으로", "와", "과", "도", "들", "들이", "들과", "들의",
        "속", "속의", "속에", "위", "위의", "위에", "밑", "옆", "인", "처럼",
    ];

    /// <summary>Finds the known words between two punctuation marks, and returns the unknown ones.</summary>
    private static string ReadPart(string part, int language, List<(Entry Entry, int From, int To)> found, ref int place)
    {
        var strange = "";
        var tokens = Text.Plain(part).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var exact = Text.Plain(part, keepsAccents: true).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < tokens.Length;)
        {
            var token = tokens[i];
            var isEastern = token.Any(Text.IsEastern) || token.Any(Text.IsKorean);
            var taken = 0;
            for (var count = Math.Min(5, tokens.Length - i); count > (isEastern ? 1 : 0) && taken == 0; count--)
            {
                var spelled = Vocabulary.Look(string.Join(' ', exact[i..(i + count)]), language);
                if ((spelled ?? Vocabulary.Find(string.Join(' ', tokens[i..(i + count)]), language)) is { } entry)
                {
                    if (Text.IsEmoji(token))        // two fox emoji mean two foxes
                    {
                        while (i + count < tokens.Length && tokens[i + count] == token) count++;
                        found.Add((new("number", Math.Min(count, 7).ToString(CultureInfo.InvariantCulture)), place, place));
                    }
                    // "Un cerdo rosa" is a pink pig, but "una rosa" is a rose.
                    var isPink = token == "rosa" && language is >= Vocabulary.SPANISH and <= Vocabulary.PORTUGUESE && found.Count > 0
                        && found[^1].To == place && found[^1].Entry.Kind is "building" or "animal" or "thing";
                    if (entry.Kind != "nothing") found.Add((isPink ? new("colour", "F088AE") : entry, place, place + count));
                    if (entry is { Kind: "nothing", Name: "pause" }) place += Pause;
                    taken = count;
                }
            }
            if (taken == 0 && isEastern) strange += Within(token, language, found, ref place);
            else if (taken == 0 && !Compound(token, language, found, place)) strange += token;
            place += Math.Max(1, taken);
            i += Math.Max(1, taken);
        }
        place += Pause;
        return strange;
    }

    /// <summary>Splits compound words, as in German. Both halves must be known, except in a German text.</summary>
    private static bool Compound(string word, int language, List<(Entry, int, int)> found, int place)
    {
        Entry? Half(string half) =>
            Vocabulary.Find(half, language) is { Kind: not ("nothing" or "without" or "relation" or "article") } entry ? entry : null;

        for (var cut = 3; cut <= word.Length - 3; cut++)
        {
            if (word.Length < 7 || Half(word[cut..]) is not { } tail) continue;
            var first = word[..cut];
            if ((Half(first) ?? (first.Length > 4 && first[^1] == 's' ? Half(first[..^1]) : null)) is not { } head) continue;
            found.Add((head, place, place + 1));
            found.Add((tail, place, place + 1));
            return true;
        }
        // The last part of a German word says what the thing is, so that part is enough.
        for (var cut = 3; language == Vocabulary.GERMAN && cut <= word.Length - 4; cut++)
        {
            if (Half(word[cut..]) is not { } tail) continue;
            found.Add((tail, place, place + 1));
            return true;
        }
        return false;
    }

    /// <summary>Finds words in a text without spaces, the longest first, and returns what is left.</summary>
    private static string Within(string token, int language, List<(Entry, int, int)> found, ref int place)
    {
        var rest = "";
        for (var i = 0; i < token.Length;)
        {
            var taken = 0;
            for (var length = Math.Min(8, token.Length - i); length > 0 && taken == 0; length--)
            {
                if (Vocabulary.Look(token.Substring(i, length), language) is not { } entry) continue;
                // A single Korean syllable is only a word if nothing but an ending follows.
                if (length == 1 && Text.IsKorean(token[i]) && (i > 0 || !KoreanEndings.Contains(token[1..]))) continue;
                if (entry.Kind != "nothing") found.Add((entry, place, place + 1));
                taken = length;
            }
            if (taken == 0) rest += token[i];
            if (taken > 0 || !Text.IsKorean(token[i])) place++;
            i += Math.Max(1, taken);
        }
        return rest.Length > 3 ? rest : "";
    }
}
