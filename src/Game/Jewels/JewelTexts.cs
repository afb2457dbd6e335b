/*
 * Maps each text to a translation key and looks it up through TextFormatter. The properties keep
 * nothing, so every read translates again and returns what TextFormatter gives at that moment.
 * Three private helpers put the path of a group before the key: SCREEN, COLLECTION or VIEWER, all
 * under JEWELRY. Texts that live outside JEWELRY spell out their whole path instead.
 */
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The texts of the screens around jewels.</summary>
internal static class JewelTexts
{
    /// <summary>The level is filled in.</summary>
    public static string LevelForNextJewel => Get("TID_LEVEL_FOR_NEXT_JEWEL");

    public static string TapAgainToSkip => Get("TID_TAP_AGAIN_TO_SKIP");

    /// <summary>On the button that puts the next jewel on the bench.</summary>
    public static string Begin => Get("TID_BEGIN");

    /// <summary>
    /// Like and Liked are separate keys, so a caller picks one by state instead of altering the
    /// text.
    /// </summary>
    public static string Like => GetOfViewer("TID_LIKE");
    public static string Liked => GetOfViewer("TID_LIKED");
    public static string TakePhoto => GetOfViewer("TID_TAKE_PHOTO");
    public static string ChooseJewel => GetOfViewer("TID_CHOOSE_JEWEL");
    public static string SeeItMade => GetOfViewer("TID_SEE_IT_MADE");
    public static string Share => GetOfViewer("TID_SHARE");
    public static string Close => GetOfViewer("TID_CLOSE");
    public static string Discard => GetOfViewer("TID_DISCARD");
    public static string Certificate => GetOfViewer("TID_CERTIFICATE");
    public static string Statistics => GetOfViewer("TID_STATISTICS");
    public static string Looks => GetOfViewer("TID_LOOKS");
    public static string FinishedOn => GetOfViewer("TID_FINISHED_ON");
    public static string Steps => GetOfViewer("TID_STEPS");
    public static string DiamondsUsed => GetOfViewer("TID_DIAMONDS_USED");
    public static string StonesSet => GetOfViewer("TID_STONES_SET");
    public static string Metal => GetOfViewer("TID_METAL");

    public static string Essential => GetOfCollection("TID_ESSENTIAL");
    public static string Exclusive => GetOfCollection("TID_EXCLUSIVE");
    public static string MarketplaceLocked => GetOfCollection("TID_MARKETPLACE_LOCKED");
    /// <summary>
    /// This and Trade belong to different groups of POPUPS, so no helper fits them.
    /// MarketplaceLocked, in contrast, is a text of the collection.
    /// </summary>
    public static string Marketplace => TextFormatter.Translate("POPUPS/MARKETPLACE/TID_MARKETPLACE");
    public static string Trade => TextFormatter.Translate("POPUPS/BUTTONS/TID_TRADE");
    public static string NextStar => GetOfCollection("TID_NEXT_STAR");

    public static string YourJewels => GetOfCollection("TID_YOUR_JEWELS");
    public static string YourJewelsDescription => GetOfCollection("TID_YOUR_JEWELS_DESC");

    // What happened to a jewel. Each has a placeholder for its name.
    public static string Received => TextFormatter.Translate("NOTIFICATIONS/JEWELS/TID_RECEIVED");
    /// <summary>
    /// Translate gets no name here, so the placeholder is left for the caller to fill.
    /// </summary>
    public static string Sold => TextFormatter.Translate("NOTIFICATIONS/JEWELS/TID_SOLD");
    public static string Owned => TextFormatter.Translate("NOTIFICATIONS/JEWELS/TID_OWNED");

    /// <summary>
    /// The group is part of the key: TID_BEGIN becomes JEWELRY/SCREEN/TID_BEGIN. A key passed to
    /// the wrong helper still compiles but asks for a different path.
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"JEWELRY/SCREEN/{name}");
    private static string GetOfCollection(string name) => TextFormatter.Translate($"JEWELRY/COLLECTION/{name}");
    private static string GetOfViewer(string name) => TextFormatter.Translate($"JEWELRY/VIEWER/{name}");
}
