using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>The words of the shop.</summary>
internal static class ShopTexts
{
    public static string Shop => TextFormatter.Translate("MENUS/SETTINGS/TID_SHOP");

    // Headings between the cards.
    public static string Boxes => Get("TID_BOXES");
    public static string ForTheBench => Get("TID_FOR_THE_BENCH");

    public static string Empty => Get("TID_EMPTY");
    public static string EmptyDesc => Get("TID_EMPTY_DESC");

    // What the season pass brings.
    public static string PassRewards => Get("TID_PASS_REWARDS");
    public static string PassLives => Get("TID_PASS_LIVES");

    /// <summary>Where diamonds come from when every level is won.</summary>
    public static string NightDiamonds => Get("TID_NIGHT_DIAMONDS");

    public static string StairsDone => Get("TID_STAIRS_DONE");
    public static string StairsDoneDesc => Get("TID_STAIRS_DONE_DESC");

    private static string Get(string name) => TextFormatter.Translate($"SHOP/SCREEN/{name}");
}
