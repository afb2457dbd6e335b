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
            // There is no store if the texts are shown without the running game.
            var symbol = PersistentManagers.Instance?.m_PurchaseManager.m_CurrencySymbol ?? "$";
            return TextFormatter.FormatMoney(price, symbol, decimals: 2);
        }
    }
}
