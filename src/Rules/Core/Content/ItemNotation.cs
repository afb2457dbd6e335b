using System.Globalization;

namespace Starveil.Rules;

/// <summary>
/// The short texts in which designers write rewards and prices. A reward is a word and a number: "SOFT 50" (any
/// currency), "BOMB 1" (boosters and power-ups), "INF_BOMB 30" and "INF_LIFES 30" (minutes), "GALLERY_SLOT 1"; or a word
/// and an id: "FRAME #3", also AVATAR, THEME, SKYBOX, JEWEL and REMOVE_AVATAR; or "ADD_BUFF DAILY_REWARD_X2". A price
/// follows the source of its purchase: "CUSTOM SOFT 300", "SHOP MONEY 4.99", "LEVEL FREE".
/// </summary>
public static class ItemNotation
{
    public static PurchaseDef.Item ReadItem(string text)
    {
        if (text.Split(' ') is [var word, var value])
        {
            if (value.StartsWith('#') && int.TryParse(value.AsSpan(1), out var id) && IsNamedById(word, out var type))
            {
                return new(type, id, 1);
            }
            if (word is "ADD_BUFF" or "REMOVE_BUFF" && Enum.TryParse<PlayerData.ACCOUNT_BUFFS>(value, out var buff))
            {
                return new(Enum.Parse<Global.ITEM_TYPE>(word), (int)buff, 1);
            }
            if (int.TryParse(value, out var amount) && IsCounted(word, out type, out id))
            {
                return new(type, id, amount);
            }
        }
        throw new FormatException($"there is no reward \"{text}\"");
    }

    public static ShopSource ReadSource(string text)
    {
        var words = text.Split(' ');
        var price = 0f;
        if (words.Length is 2 or 3
            && Enum.TryParse(words[0], out Global.SOURCE_TYPE source)
            && Enum.TryParse(words[1], out Global.CURRENCY_TYPE currency)
            && (currency == Global.CURRENCY_TYPE.FREE) == (words.Length == 2)
            && (words.Length == 2 || float.TryParse(words[2], NumberStyles.Float, CultureInfo.InvariantCulture, out price)))
        {
            return new() { m_SourceType = source, m_CurrencyType = currency, m_Price = price };
        }
        throw new FormatException($"there is no price \"{text}\"");
    }

    private static bool IsNamedById(string word, out Global.ITEM_TYPE type) => Enum.TryParse(word, out type)
        && type is Global.ITEM_TYPE.AVATAR or Global.ITEM_TYPE.FRAME or Global.ITEM_TYPE.THEME or Global.ITEM_TYPE.SKYBOX
            or Global.ITEM_TYPE.JEWEL or Global.ITEM_TYPE.REMOVE_AVATAR;

    private static bool IsCounted(string word, out Global.ITEM_TYPE type, out int id)
    {
        (type, id) = word switch
        {
            "INF_LIFES" => (Global.ITEM_TYPE.INF_LIFES, 0),
            "GALLERY_SLOT" => (Global.ITEM_TYPE.GALLERY_SLOT, 0),
            _ when PreBooster(word) is { } booster => (Global.ITEM_TYPE.GAMEPLAY_BOOSTER, booster),
            _ when word.StartsWith("INF_") && PreBooster(word["INF_".Length..]) is { } booster => (Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER, booster),
            _ when Enum.TryParse(word, out PowerUp.POWERUP_TYPE powerUp) && powerUp != 0 => (Global.ITEM_TYPE.GAMEPLAY_POWERUP, (int)powerUp),
            _ when Enum.TryParse(word, out Global.CURRENCY_TYPE currency)
                && currency is not (Global.CURRENCY_TYPE.UNDEFINED or Global.CURRENCY_TYPE.MONEY or Global.CURRENCY_TYPE.FREE) =>
                (Global.ITEM_TYPE.CURRENCY, (int)currency),
            _ => (Global.ITEM_TYPE.UNDEFINED, 0),
        };
        return type != Global.ITEM_TYPE.UNDEFINED;
    }

    private static int? PreBooster(string word) => word switch
    {
        "ROCKET" => (int)Booster.BOOSTER_TYPE_GENERIC.ROCKET,
        "BOMB" => (int)Booster.BOOSTER_TYPE_GENERIC.BOMB,
        "DISCO" => (int)Booster.BOOSTER_TYPE_GENERIC.DISCO,
        _ => null,
    };
}
