using System.Globalization;
using System.Text;

namespace Starveil.Backend.Players;

/// <summary>The rules for the names of players.</summary>
internal static class PlayerNames
{
    private const int Shortest = 3;

    /// <summary>Allows letters and digits of any script, and the combining marks that follow them.</summary>
    public static bool IsAllowed(string? name)
    {
        if (name is not { Length: >= Shortest and <= Global.USERNAME_CHARACTER_LIMIT }) return false;
        var isFirst = true;
        foreach (var character in name.EnumerateRunes())
        {
            if (!Rune.IsLetterOrDigit(character) && (isFirst || !IsMark(character))) return false;
            isFirst = false;
        }
        return true;
    }

    private static bool IsMark(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
