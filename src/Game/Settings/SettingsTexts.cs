/*
 * Looks up texts by key, most of them under MENUS/SETTINGS and two among the texts of the server's
 * pages. Nothing is cached: a property asks TextFormatter.Translate on each read, so it follows
 * the current language. A label keeps the string it was given, so the popups read these properties
 * again when they are set up.
 */
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>The texts of the side menu and of the settings.</summary>
internal static class SettingsTexts
{
    public static string Settings => Get("TID_SETTINGS");
    public static string Vibration => Get("TID_VIBRATION");
    public static string Hints => Get("TID_HINTS");
    public static string Notifications => Get("TID_NOTIFICATIONS");
    public static string Language => Get("TID_LANGUAGE");
    public static string Parents => Get("TID_PARENTS");
    public static string Account => Get("TID_ACCOUNT");
    public static string Support => Get("TID_SUPPORT");
    public static string About => Get("TID_ABOUT");
    public static string AboutDesc => Get("TID_ABOUT_DESC");
    public static string Pages => Get("TID_PAGES");
    public static string Shop => Get("TID_SHOP");
    public static string Boutique => Get("TID_BOUTIQUE");
    public static string JoinUs => Get("TID_JOIN_US");
    public static string Purchases => Get("TID_PURCHASES");
    public static string Chat => Get("TID_CHAT");
    public static string ParentsWithPin => Get("TID_PARENTS_WITH_PIN");
    public static string ParentsWithoutPin => Get("TID_PARENTS_WITHOUT_PIN");
    public static string NewPin => Get("TID_NEW_PIN");
    public static string OnceMore => Get("TID_ONCE_MORE");

    // Shared with the web pages that these buttons open.
    public static string SignUp => TextFormatter.Translate("SERVER/PAGES/TID_SIGNUP");
    public static string LogIn => TextFormatter.Translate("SERVER/PAGES/TID_LOGIN");

    /// <summary>
    /// Puts the path in front, so TID_SHOP becomes MENUS/SETTINGS/TID_SHOP. The names are plain
    /// strings, which the compiler can't check against the texts.
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"MENUS/SETTINGS/{name}");
}
