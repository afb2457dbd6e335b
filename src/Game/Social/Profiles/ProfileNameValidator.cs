using System.Globalization;
using System.Text;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>What players may call themselves. Says why not in the alert of the popup in which the name is typed.</summary>
public static class ProfileNameValidator
{
    private const int TooShort = 2;
    private const float SecondsOfAlert = 1;

    /// <summary>Lets letters and digits of every script in, as a <see cref="PopupInputStringHandler.CharacterValidator"/>.</summary>
    public static Rune? ValidateCharacter(string text, int index, Rune character, AlertMessage alert)
    {
        if (Rune.IsLetter(character) || Rune.IsDigit(character) || (index > 0 && IsMark(character))) return character;
        alert.Show(LocalizedTexts.CharacterInvalid, SecondsOfAlert);
        return null;
    }

    public static bool Validate(string name, AlertMessage alert)
    {
        if (name.Length > TooShort) return true;
        alert.Show(LocalizedTexts.ThreeChar, SecondsOfAlert);
        return false;
    }

    /// <summary>Many scripts write vowels as signs around a letter.</summary>
    private static bool IsMark(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
