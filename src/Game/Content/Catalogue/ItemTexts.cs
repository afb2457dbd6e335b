using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Content;

/// <summary>What players earn and buy, in texts.</summary>
public static class ItemTexts
{
    private const string Unknown = "Undefined";

    extension(TextFormatter)
    {
        /// <summary>Empty for currencies that have no icon, and for Lustre.</summary>
        public static string CurrencyIcon(Currency currency) => currency == Currency.CUSTOMIZATION ? "" : ItemKind.IconOf(currency) ?? "";

        /// <summary>Several things with their amounts, each on a separate line.</summary>
        public static string FormatItems(IEnumerable<PurchaseDef.Item> items) => string.Join('\n', items.Select(item =>
            $"{ItemIcon(item.m_ItemType, item.m_ItemId)} {FormatItemAmount(item.m_ItemType, item.m_Amount, forEver: false)}"));

        /// <summary>The icon of a thing, or its name if it has no icon.</summary>
        public static string ItemIcon(ItemType type, int id) => ItemKind.Find(type)?.Icon(id) ?? GetItemTypeName(type, id);

        /// <summary>The name of a single thing.</summary>
        public static string GetItemTypeName(ItemType type, int id) => ItemKind.Find(type)?.Name(id) ?? Unknown;

        /// <summary>The name of a kind of reward; empty for kinds that are never shown.</summary>
        public static string ItemTypeName(ItemType type, Currency currency) => ItemKind.Find(type)?.KindName((int)currency) ?? "";

        /// <summary>The amount of a reward; empty for things of which a player can only have one.</summary>
        /// <param name="forEver">True if there is no time limit to show.</param>
        public static string FormatItemAmount(ItemType type, int amount, bool forEver) => ItemKind.Find(type) switch
        {
            { IsUnique: true } => "",
            { AmountForEver: { } always } => forEver ? always : TextFormatter.FormatMinutes(amount, withIcon: false),
            { } kind => kind.Amount(amount),
            null => $"x{amount:N0}",
        };
    }
}
