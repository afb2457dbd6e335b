/*
 * Looks up the texts of the home screen by key through TextFormatter, each under the common prefix
 * MENUS/HOME/.
 */
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>The texts of the home screen.</summary>
internal static class HomeTexts
{
    public static string NextJewel => Get("TID_NEXT_JEWEL");
    public static string NextSet => Get("TID_NEXT_SET");
    public static string SetComplete => Get("TID_SET_COMPLETE");
    public static string Ranking => Get("TID_RANKING");

    // The popups that may wait for the player.
    public static string DailyLogin => Get("TID_DAILY_LOGIN");
    public static string RewardsDoubled => Get("TID_REWARDS_DOUBLED");
    public static string RateUs => Get("TID_RATE_US");
    public static string RateUsDesc => Get("TID_RATE_US_DESC");
    public static string Rate => Get("TID_RATE");

    /// <summary>
    /// NextJewel, for example, asks for MENUS/HOME/TID_NEXT_JEWEL. The properties store nothing, so
    /// each read translates again, whereas a button given the text keeps what it got.
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"MENUS/HOME/{name}");
}
