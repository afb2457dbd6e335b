using System.Globalization;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>Prices in texts.</summary>
public static class PriceTexts
{
    extension(TextFormatter)
    {
        public static string FormatPrice(PurchaseDef def) => def.m_Source?.m_CurrencyType switch
        {
            Global.CURRENCY_TYPE.SOFT => TextFormatter.FormatCoins((int)def.m_Source.m_Price, withIcon: true),
            Global.CURRENCY_TYPE.HARD => TextFormatter.FormatDiamonds((int)def.m_Source.m_Price, withIcon: true),
            Global.CURRENCY_TYPE.AI_TICKETS => TextFormatter.FormatAiTickets((int)def.m_Source.m_Price, withIcon: true),
            Global.CURRENCY_TYPE.CUSTOMIZATION => TextFormatter.FormatCustomizationCurrency((int)def.m_Source.m_Price, withIcon: true),
            Global.CURRENCY_TYPE.MONEY when def.m_Source.m_Price > 0 => FormatMoney(def.m_Source.m_Price),
            _ => LocalizedTexts.Free.ToUpperInvariant(),
        };

        /// <summary>An amount in the currency of the store, written as in the player's language.</summary>
        public static string FormatMoney(float price)
        {
            var format = (NumberFormatInfo)NumberFormatInfo.CurrentInfo.Clone();
            // There is no store if the texts are shown without the running game.
            format.CurrencySymbol = PersistentManagers.Instance?.m_PurchaseManager.m_CurrencySymbol ?? "$";
            // The format of some languages has no decimals, because their countries do not use cents.
            if (price % 1 != 0) format.CurrencyDecimalDigits = 2;
            return price.ToString("C", format);
        }
    }
}
