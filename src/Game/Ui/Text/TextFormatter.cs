using System.Globalization;

namespace Starveil.Ui;

/// <summary>
/// Turns amounts and times into texts for labels, with icons, so that they look the same on every screen. Features add what they name:
/// things, prices, people.
/// </summary>
public static partial class TextFormatter
{
    public const string COIN_ICON = "<sprite name=font_icon_coin>";
    public const string DIAMOND_ICON = "<sprite name=font_icon_diamond_craft>";
    public const string WEALTH_ICON = "<sprite name=font_icon_wealth>";
    public const string TICKET_ICON = "<sprite name=font_icon_atelier>";

    /// <summary>A whole number with the digit groups of the player's language, such as 12,345.</summary>
    public static string FormatNumber(double value) => Math.Round(value, MidpointRounding.AwayFromZero).ToString("N0");

    public static string FormatDiamonds(int amount, bool withIcon = false, int iconSizePercent = 100, bool disabled = false) =>
        Amount(amount, withIcon, Sized(disabled ? "<sprite name=font_icon_diamond_craft_disabled>" : DIAMOND_ICON, iconSizePercent));

    /// <param name="plus">Uses the icon with a plus, for counters that sell more when touched.</param>
    public static string FormatCoins(int amount, bool withIcon = false, bool plus = false, int iconSizePercent = 100) =>
        Amount(amount, withIcon, Sized(plus ? "<sprite name=font_icon_coins_plus>" : COIN_ICON, iconSizePercent));

    /// <param name="plus">Uses the icon with a plus, for counters that sell more when touched.</param>
    public static string FormatAiTickets(int amount, bool withIcon = false, bool plus = false) =>
        Amount(amount, withIcon, plus ? "<sprite name=font_icon_atelier_plus>" : TICKET_ICON);

    public static string FormatCustomizationCurrency(int amount, bool withIcon = false) =>
        Amount(amount, withIcon, "<sprite name=font_magic_currency>");

    /// <summary>What jewels are worth: whole dollars, whatever the currency of the store.</summary>
    public static string FormatWealth(int amount, bool withIcon = false) => (withIcon ? WEALTH_ICON : "") + FormatMoney(amount, "$", decimals: 0);

    /// <param name="basic">Uses the plain icon, in the colour of the text.</param>
    public static string FormatLikes(int amount, bool basic = false) =>
        Amount(amount, withIcon: true, basic ? "<sprite tint=1 name=font_icon_likes_basic>" : "<sprite name=font_icon_likes>");

    /// <summary>A value with its name before it.</summary>
    public static string FormatFact(string what, string value) => $"{what}{Localization.Current.Colon}{value}";

    /// <summary>An amount of money, with the symbol where the player's language has it. It never breaks between the two.</summary>
    public static string FormatMoney(double amount, string symbol, int decimals)
    {
        var format = (NumberFormatInfo)NumberFormatInfo.CurrentInfo.Clone();
        (format.CurrencySymbol, format.CurrencyDecimalDigits) = (symbol, decimals);
        return amount.ToString("C", format).Replace(' ', '\u00A0');
    }

    private static string Amount(int amount, bool withIcon, string icon) => withIcon ? $"{icon} {amount:N0}" : $"{amount:N0}";

    private static string Sized(string icon, int percent) => $"<size={percent}%>{icon}</size>";
}
