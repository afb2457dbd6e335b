using System.Security.Cryptography;
using System.Text;

namespace Starveil.Settings;

/// <summary>
/// Compares PINs, and makes whoever guesses wait. The count stays until the right one comes, whatever is closed meanwhile, and the wait is kept
/// as the seconds that are left of it, so that no clock shortens it.
/// </summary>
internal static class PinTries
{
    private const string CountKey = "pin_tries", PauseKey = "pin_pause";
    private const int Most = 5, SecondsOfPause = 60;

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    public static bool ArePaused => Preferences.GetInt(PauseKey) > 0;

    /// <summary>Whether it is the PIN. A wrong one may begin a pause.</summary>
    public static bool IsRight(string pin)
    {
        // Before anything is compared, so that nobody saves a try by ending the program.
        var count = Preferences.GetInt(CountKey) + 1;
        Preferences.Set(CountKey, count % Most);
        Preferences.Set(PauseKey, count == Most ? SecondsOfPause : 0);
        Preferences.Save();
        if (GenerateSha512(pin) != GameUtils.PlayerLocalState.m_ParentalControlPinHash) return false;
        Forget();
        return true;
    }

    /// <summary>Whoever knows the PIN, or has set a new one, begins anew.</summary>
    public static void Forget()
    {
        Preferences.Remove(CountKey);
        Preferences.Remove(PauseKey);
        Preferences.Save();
    }

    /// <summary>A second of the game has passed.</summary>
    public static void CountDown()
    {
        if (ArePaused) Preferences.Set(PauseKey, Preferences.GetInt(PauseKey) - 1);
    }

    /// <summary>How the server keeps a PIN.</summary>
    public static string GenerateSha512(string text) =>
        text.Length == 0 ? "" : Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(text)));
}
