using System.Globalization;
using System.Text;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Checks the names that players choose. If a name is refused, the alert of the popup says why.</summary>
public static class ProfileNameValidator
{
    private const int TooShort = 2;
    private const float SecondsOfAlert = 1;

    /// <summary>Accepts letters and digits of every script. Used as a <see cref="PopupInputStringHandler.CharacterValidator"/>.</summary>
    public static Rune? ValidateCharacter(string text, int index, Rune character, AlertMessage alert)
    {
        if (Rune.IsLetter(character) || Rune.IsDigit(character) || (index > 0 && IsMark(character))) return character;
        alert.Show(LocalizedTexts.CharacterInvalid, SecondsOfAlert);
        return null;
    }

    /// <param name="alert">If null, a toast says why the name is refused.</param>
    public static bool Validate(string name, AlertMessage? alert)
    {
        if (name.Length > TooShort) return true;
        if (alert == null) GameUtils.ShowToast(LocalizedTexts.ThreeChar);
        else alert.Show(LocalizedTexts.ThreeChar, SecondsOfAlert);
        return false;
    }

    /// <summary>Whether a character is a mark that belongs to a letter. Many scripts write vowels in this way.</summary>
    private static bool IsMark(Rune character) =>
        Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
