namespace Starveil.Rules;

/// <summary>
/// How designers write what is granted and what it costs. A reward is a word and a number: "SOFT 50" (any currency),
/// "BOMB 1" (boosters and power-ups), "INF_BOMB 30" and "INF_LIFES 30" (minutes), "GALLERY_SLOT 1"; or a word and an id:
/// "FRAME #3", also AVATAR, THEME, SKYBOX, JEWEL and REMOVE_AVATAR; or "ADD_BUFF DAILY_REWARD_X2". A price is a currency
/// and a number, "SOFT 300" or "MONEY 4.99", or "FREE".
/// </summary>
public static class ItemNotation
{
    /// <summary>Separates the free from the premium reward in a step of a battle pass.</summary>
    private const string Divider = "|";

    /// <summary>Reads the rewards up to the end of the line or to a divider, which it takes as well.</summary>
    public static List<PurchaseDef.Item> ReadItems(this ContentLine line)
    {
        var items = new List<PurchaseDef.Item>();
        while (!line.AtEnd && !line.Skip(Divider)) items.Add(line.ReadItem());
        return items;
    }

    /// <summary>Reads where a purchase belongs and what it costs.</summary>
    public static ShopSource ReadSource(this ContentLine line)
    {
        var source = line.Name<Global.SOURCE_TYPE>("a source");
        var currency = line.Name<Global.CURRENCY_TYPE>("a price");
        return new()
        {
            m_SourceType = source,
            m_CurrencyType = currency,
            m_Price = currency == Global.CURRENCY_TYPE.FREE ? 0 : line.Number("a price"),
        };
    }

    private static PurchaseDef.Item ReadItem(this ContentLine line)
    {
        var (word, value) = (line.Word("a reward"), line.Word("a number"));
        if (!char.IsAsciiLetter(word[0])) throw line.Error(word, "is not a reward");
        if (value.StartsWith('#') && int.TryParse(value.AsSpan(1), out int id) && IsNamedById(word, out var type)) return new(type, id, 1);
        if (word is "ADD_BUFF" or "REMOVE_BUFF" && Enum.TryParse<PlayerData.ACCOUNT_BUFFS>(value, out var buff))
        {
            return new(Enum.Parse<Global.ITEM_TYPE>(word), (int)buff, 1);
        }
        if (int.TryParse(value, out int amount) && IsCounted(word, out type, out id)) return new(type, id, amount);
        throw line.Error($"{word} {value}", "is not a reward");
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
