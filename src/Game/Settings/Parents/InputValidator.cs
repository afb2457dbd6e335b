using System.Globalization;
using System.Text.RegularExpressions;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Checks what the player types on the way to a PIN, and complains in the popup's own alert.</summary>
public static partial class InputValidator
{
    private const int CodeLength = 5;
    private const float SecondsOfAlert = 1;

    /// <summary>An address that mail could reach. It is sent as it was typed.</summary>
    public static bool ValidateEmail(string email, AlertMessage alert) => IsEmail(email) || Complain(alert, LocalizedTexts.InvalidEmailFormat);

    /// <summary>The code that was sent to that address.</summary>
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
