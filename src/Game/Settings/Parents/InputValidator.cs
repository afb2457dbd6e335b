using System.Globalization;
using System.Text.RegularExpressions;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Checks what the player types on the way to a PIN, and shows errors in the popup's own alert.</summary>
public static partial class InputValidator
{
    private const int CodeLength = 5;
    private const float SecondsOfAlert = 1;

    /// <summary>Whether mail could reach this address. The address itself is not changed.</summary>
    public static bool ValidateEmail(string email, AlertMessage alert) => IsEmail(email) || Complain(alert, LocalizedTexts.InvalidEmailFormat);

    /// <summary>Whether the code has the right length. The server checks the rest.</summary>
    public static bool ValidateVerificationCode(string code, AlertMessage alert) =>
        code.Length == CodeLength || Complain(alert, LocalizedTexts.VerificationCodeInvalid);

    internal static bool IsEmail(string email)
    {
        try
        {
            return Shape().IsMatch(Domain().Replace(email, match => match.Groups[1].Value + new IdnMapping().GetAscii(match.Groups[2].Value)));
        }
        catch (Exception problem) when (problem is ArgumentException or RegexMatchTimeoutException)
        {
            return false;
        }
    }

    private static bool Complain(AlertMessage alert, string text)
    {
        alert.Show(text, SecondsOfAlert);
        return false;
    }

    [GeneratedRegex("(@)(.+)$", RegexOptions.None, matchTimeoutMilliseconds: 200)]
    private static partial Regex Domain();

    [GeneratedRegex(@"^[^@\s]+@[^@\s]+\.[^@\s]+$", RegexOptions.IgnoreCase, matchTimeoutMilliseconds: 250)]
    private static partial Regex Shape();
}
