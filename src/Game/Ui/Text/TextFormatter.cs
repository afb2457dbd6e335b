using System.Globalization;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Ui;

/// <summary>
/// Turns amounts, things, times and people into texts for labels, with icons, so that they look the same on every screen. Whatever players have
/// written is escaped.
/// </summary>
public static partial class TextFormatter
{
    private const string CoinIcon = "<sprite name=font_icon_coin>";
    private const string DiamondIcon = "<sprite name=font_icon_diamond_craft>";
    private const string WealthIcon = "<sprite name=font_icon_wealth>";
    private const string TicketIcon = "<sprite name=font_icon_atelier>";

    /// <summary>A whole number with the digit groups of the player's language, such as 12,345.</summary>
    public static string FormatNumber(double value) => Math.Round(value, MidpointRounding.AwayFromZero).ToString("N0");

    public static string FormatDiamonds(int amount, bool withIcon = false, int iconSizePercent = 100, bool disabled = false) =>
        Amount(amount, withIcon, Sized(disabled ? "<sprite name=font_icon_diamond_craft_disabled>" : DiamondIcon, iconSizePercent));

    /// <param name="plus">Uses the icon with a plus, for counters that sell more when touched.</param>
    public static string FormatCoins(int amount, bool withIcon = false, bool plus = false, int iconSizePercent = 100) =>
        Amount(amount, withIcon, Sized(plus ? "<sprite name=font_icon_coins_plus>" : CoinIcon, iconSizePercent));

    /// <param name="plus">Uses the icon with a plus, for counters that sell more when touched.</param>
    public static string FormatAiTickets(int amount, bool withIcon = false, bool plus = false) =>
        Amount(amount, withIcon, plus ? "<sprite name=font_icon_atelier_plus>" : TicketIcon);

    public static string FormatCustomizationCurrency(int amount, bool withIcon = false) =>
        Amount(amount, withIcon, "<sprite name=font_magic_currency>");

    /// <summary>What jewels are worth: whole dollars, whatever the currency of the store.</summary>
    public static string FormatWealth(int amount, bool withIcon = false) => (withIcon ? WealthIcon : "") + FormatMoney(amount, "$", decimals: 0);

    /// <param name="basic">Uses the plain icon, in the colour of the text.</param>
    public static string FormatLikes(int amount, bool basic = false) =>
        Amount(amount, withIcon: true, basic ? "<sprite tint=1 name=font_icon_likes_basic>" : "<sprite name=font_icon_likes>");

    /// <summary>The amount of a reward; empty for things of which a player can only have one.</summary>
    /// <param name="forEver">True if there is no time limit to show.</param>
    public static string FormatItemAmount(ItemType type, int amount, bool forEver) => type switch
    {
        ItemType.CURRENCY => FormatNumber(amount),
        ItemType.INF_GAMEPLAY_BOOSTER => forEver ? "∞" : FormatMinutes(amount, withIcon: false),
        ItemType.INF_LIFES => forEver ? "" : FormatMinutes(amount, withIcon: false),
        ItemType.JEWEL or ItemType.AVATAR or ItemType.FRAME or ItemType.THEME or ItemType.SKYBOX => "",
        _ => $"x{amount:N0}",
    };

    /// <summary>A value with its name before it. In French, there is a space before the colon.</summary>
    public static string FormatFact(string what, string value) => Localization.CurrentCode == "fr" ? $"{what} : {value}" : $"{what}: {value}";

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
