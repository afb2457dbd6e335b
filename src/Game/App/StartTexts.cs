/*
 * Supplies the wording for the licence and for trouble with saved data, translating at each read
 * instead of keeping the result.
 */
using Starveil.Ui;

namespace Starveil.App;

/// <summary>What the player may have to be asked or told before the game begins.</summary>
internal static class StartTexts
{
    public static string Licence => Get("TID_LICENCE");
    public static string LicenceAccept => Get("TID_LICENCE_ACCEPT");
    public static string LicenceDecline => Get("TID_LICENCE_DECLINE");

    /// <summary>The agreement, section by section, each with its heading.</summary>
    public static IEnumerable<string> LicenceSections =>
        from section in new[] { "WHAT", "MAY", "ASK", "BUY", "KEEP", "CHANGES" } select Get($"TID_LICENCE_{section}");

    /// <summary>
    /// Title of the start window both when the preferences file is blocked and when access to the
    /// data folder is denied.
    /// </summary>
    public static string SaveDamaged => Get("TID_SAVE_DAMAGED");
    public static string SaveRestored => Get("TID_SAVE_RESTORED");
    public static string SaveLost => Get("TID_SAVE_LOST");
    public static string SaveFailed => Get("TID_SAVE_FAILED");
    public static string TakeOnlineProgress => Get("TID_TAKE_ONLINE_PROGRESS");
    /// <summary>
    /// Serves as a window title and as the toast in a running game, so the wording must suit both.
    /// </summary>
    public static string OpenAlready => Get("TID_OPEN_ALREADY");
    /// <summary>
    /// Message for when the folder is claimed but its holder does not answer.
    /// </summary>
    public static string OpenAlreadyAndSilent => Get("TID_OPEN_ALREADY_SILENT");
    public static string FileBlocked => Get("TID_FILE_BLOCKED");
    public static string FileForbidden => Get("TID_FILE_FORBIDDEN");
    public static string FileInUse => Get("TID_FILE_IN_USE");

    /// <summary>
    /// Puts the shared prefix before the key, so "TID_SAVE_LOST" is looked up as
    /// "START/TID_SAVE_LOST".
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"START/{name}");
}
