/*
 * Supplies the wording for paying and for the practice store's window, translated anew at each
 * read instead of being stored.
 */
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>What players read when they pay.</summary>
internal static class StoreTexts
{
    public static string Practice => Get("TID_PRACTICE");
    public static string NoMoney => Get("TID_NO_MONEY");
    public static string Purse => Get("TID_PURSE");
    public static string PurseTooSmall => Get("TID_PURSE_TOO_SMALL");
    public static string Back => Get("TID_BACK");
    public static string Buy => Get("TID_BUY");
    public static string OnItsWay => Get("TID_ON_ITS_WAY");
    public static string NoAnswer => Get("TID_NO_ANSWER");

    /// <summary>
    /// Uses the same key prefix as ShopTexts: TID_BUY becomes SHOP/SCREEN/TID_BUY.
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"SHOP/SCREEN/{name}");
}
