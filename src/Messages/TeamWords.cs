/*
 * Checks team names and descriptions by length and then by permitted characters; the character
 * checks alone accept empty text, so only the length rule makes a name compulsory.
 */
using System.Text.RegularExpressions;

namespace Starveil.Net;

/// <summary>The rules for the names and descriptions of teams.</summary>
public static partial class TeamWords
{
    public const int SHORTEST_NAME = 3, LONGEST_NAME = 15, LONGEST_DESCRIPTION = 80;

    public static bool IsName(string text) => text.Length is >= SHORTEST_NAME and <= LONGEST_NAME && HasLettersOfNames(text);

    public static bool IsDescription(string text) => text.Length <= LONGEST_DESCRIPTION && HasLettersOfDescriptions(text);

    public static bool HasLettersOfNames(string text) => OfNames().IsMatch(text);

    public static bool HasLettersOfDescriptions(string text) => OfDescriptions().IsMatch(text);

    /// <summary>
    /// The \z matches at the very end alone, whereas $ would also let a final line break through.
    /// </summary>
    [GeneratedRegex(@"^[A-Za-z0-9 ]*\z")]
    private static partial Regex OfNames();

    [GeneratedRegex(@"^[A-Za-z0-9 .,:;\uFFFD?!]*\z")]
    private static partial Regex OfDescriptions();
}
