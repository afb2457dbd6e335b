using System.Security.Cryptography;
using System.Text;

namespace Starveil.Settings;

/// <summary>
/// Compares PINs, and makes players who guess wait. The count stays until the right PIN comes, even if the game is closed meanwhile. The wait is
/// stored as the seconds that are left, so that changing the clock does not shorten it.
/// </summary>
internal static class PinTries
{
    private const string CountKey = "pin_tries", PauseKey = "pin_pause";
    private const int Most = 5, SecondsOfPause = 60;

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    public static bool ArePaused => Preferences.GetInt(PauseKey) > 0;

    /// <summary>Whether this is the PIN. A wrong one may begin a pause.</summary>
    public static bool IsRight(string pin)
    {
        // Count the try before comparing, so that nobody can save one by killing the program.
        var count = Preferences.GetInt(CountKey) + 1;
        Preferences.Set(CountKey, count % Most);
        Preferences.Set(PauseKey, count == Most ? SecondsOfPause : 0);
        Preferences.Save();
        if (GenerateSha512(pin) != GameUtils.PlayerLocalState.m_ParentalControlPinHash) return false;
        Forget();
        return true;
    }

    /// <summary>Ends the pause and resets the count, after the right PIN or a new one.</summary>
    public static void Forget()
    {
        Preferences.Remove(CountKey);
        Preferences.Remove(PauseKey);
        Preferences.Save();
    }

    /// <summary>Called after every second of game time.</summary>
    public static void CountDown()
    {
        if (ArePaused) Preferences.Set(PauseKey, Preferences.GetInt(PauseKey) - 1);
    }

    /// <summary>Returns the hash of a PIN, which is what the server stores.</summary>
    public static string GenerateSha512(string text) =>
        text.Length == 0 ? "" : Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(text)));
}
