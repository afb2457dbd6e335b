using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The words on the season pass.</summary>
public static class PassTexts
{
    // Headings over the two columns of rewards. The second one is a button until the pass has been bought.
    public static string ForEverybody => Get("TID_FOR_EVERYBODY");
    public static string Activate => Get("TID_ACTIVATE");
    public static string Active => Get("TID_ACTIVE");

    /// <summary>{0}: the price.</summary>
    public static string ActivateFor => Get("TID_ACTIVATE_FOR");

    public static string KeysHow => Get("TID_KEYS_HOW");
    public static string AboutPass => Get("TID_ABOUT_PASS");
    public static string AtOnce => Get("TID_AT_ONCE");
    public static string OnTheWay => Get("TID_ON_THE_WAY");
    public static string SeeSet => Get("TID_SEE_SET");

    private static string Get(string name) => TextFormatter.Translate($"SEASONAL_PASSES/SCREEN/{name}");
}
