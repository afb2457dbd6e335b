/*
 * Turns an item type and an id into sprite markup or a name for labels. The type decides how the
 * id is read: as a booster, power-up or currency value, as a key for GameUtils.DataManager, or as
 * part of a text id for themes; frames, gallery slots and infinite lives ignore it. FormatItems
 * builds a line per item from ItemIcon and FormatItemAmount, and ItemIcon falls back to
 * GetItemTypeName where it finds no icon. ItemTypeName stands apart: it names the kind of reward
 * and looks at the currency only to tell tickets from the rest. No state is kept between calls.
 */
using Starveil.App;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Ui;

/// <summary>Names and icons of what players earn and buy.</summary>
public static partial class TextFormatter
{
    /// <summary>
    /// GetItemTypeName returns this for a type or id without a case, and when the data manager
    /// finds no jewel, avatar or skybox. It is not translated, so it reads the same in every
    /// language. Currency.WEALTH, for example, has an icon but no name here, so asking for its name
    /// gives this text. ItemTypeName uses an empty text instead.
    /// </summary>
    private const string Unknown = "Undefined";

    /// <summary>Empty for currencies that have no icon.</summary>
    public static string CurrencyIcon(Currency currency) => currency switch
    {
        Currency.SOFT => CoinIcon,
        Currency.HARD => DiamondIcon,
        Currency.TRIES => "<sprite name=font_icon_lives>",
        Currency.WEALTH => WealthIcon,
        Currency.AI_TICKETS => TicketIcon,
        _ => "",
    };

    /// <summary>Several things with their amounts, each on a separate line.</summary>
    public static string FormatItems(IEnumerable<PurchaseDef.Item> items) =>
        string.Join('\n',
            items.Select(item => $"{ItemIcon(item.m_ItemType, item.m_ItemId)} {FormatItemAmount(item.m_ItemType, item.m_Amount, forEver: false)}"));

    /// <summary>The icon of a thing, or its name if it has no icon.</summary>
    public static string ItemIcon(ItemType type, int id)
    {
        // The casts do not check the id: a number outside the enum throws nothing and ends in the
        // inner default. An empty result means "no icon" at both levels, so a new booster or
        // power-up without a case here still shows up by name. Infinite boosters share the sprites
        // of the ordinary ones; only their names differ.
        var icon = type switch
        {
            ItemType.GAMEPLAY_BOOSTER or ItemType.INF_GAMEPLAY_BOOSTER => (BoosterKind)id switch
            {
                BoosterKind.DRONE => "<sprite name=font_butterfly>",
                BoosterKind.ROCKET => "<sprite name=font_rocket>",
                BoosterKind.BOMB => "<sprite name=font_bomb>",
                BoosterKind.DISCO => "<sprite name=font_lightBall>",
                _ => "",
            },
            ItemType.GAMEPLAY_POWERUP => (PowerUpKind)id switch
            {
                PowerUpKind.SINGLE => "<sprite name=font_oneBlock>",
                PowerUpKind.ROW => "<sprite name=font_row>",
                PowerUpKind.COLUMN => "<sprite name=font_column>",
                PowerUpKind.SHUFFLER => "<sprite name=font_dice>",
                PowerUpKind.GOLDIFIER => "<sprite name=font_golden>",
                _ => "",
            },
            // CurrencyIcon has no icon for Lustre.
            ItemType.CURRENCY => (Currency)id == Currency.CUSTOMIZATION ? "<sprite name=font_magic_currency>" : CurrencyIcon((Currency)id),
            ItemType.INF_LIFES => "<sprite name=font_icon_lives_inf>",
            _ => "",
        };
        // Types without a case above, such as jewels, avatars and themes, get their name here.
        // Theme 7 yields the text of THEMES/TID_THEME_7 or, if that is missing, TID_THEME_7 and a
        // logged warning; an unknown booster id yields Undefined.
        return icon == "" ? GetItemTypeName(type, id) : icon;
    }

    /// <summary>The name of a single thing.</summary>
    public static string GetItemTypeName(ItemType type, int id) => type switch
    {
        ItemType.GAMEPLAY_BOOSTER => (BoosterKind)id switch
        {
            BoosterKind.DRONE => LocalizedTexts.Drones,
            BoosterKind.ROCKET => LocalizedTexts.Rockets,
            BoosterKind.BOMB => LocalizedTexts.Bombs,
            BoosterKind.DISCO => LocalizedTexts.Discoballs,
            _ => Unknown,
        },
        ItemType.GAMEPLAY_POWERUP => (PowerUpKind)id switch
        {
            PowerUpKind.SINGLE => LocalizedTexts.Single,
            PowerUpKind.ROW => LocalizedTexts.Row,
            PowerUpKind.COLUMN => LocalizedTexts.Column,
            PowerUpKind.SHUFFLER => LocalizedTexts.Shufflers,
            PowerUpKind.GOLDIFIER => LocalizedTexts.Goldifiers,
            _ => Unknown,
        },
        ItemType.CURRENCY => (Currency)id switch
        {
            Currency.SOFT => LocalizedTexts.Soft,
            Currency.HARD => LocalizedTexts.CurrenciesHard,
            Currency.TRIES => LocalizedTexts.Lives,
            Currency.AI_TICKETS => LocalizedTexts.AiTickets,
            Currency.CUSTOMIZATION => Translate("REWARDS/CURRENCIES/TID_CUSTOMIZATION"),
            _ => Unknown,
        },
        ItemType.JEWEL => GameUtils.DataManager.GetJewelDataDef(id)?.m_LocalizedName.ToString() ?? Unknown,
        ItemType.AVATAR => GameUtils.DataManager.GetAvatarData(id)?.m_NameTID.ToString() ?? Unknown,
        ItemType.SKYBOX => GameUtils.DataManager.GetSkyboxData(id)?.m_NameTID.ToString() ?? Unknown,
        ItemType.FRAME => LocalizedTexts.Frame,
        ItemType.THEME => Translate($"THEMES/TID_THEME_{id}"),
        ItemType.GALLERY_SLOT => LocalizedTexts.GallerySlot,
        ItemType.INF_GAMEPLAY_BOOSTER => (BoosterKind)id switch
        {
            BoosterKind.DRONE => LocalizedTexts.InfDrones,
            BoosterKind.ROCKET => LocalizedTexts.InfRockets,
            BoosterKind.BOMB => LocalizedTexts.InfBombs,
            BoosterKind.DISCO => LocalizedTexts.InfDiscoballs,
            _ => Unknown,
        },
        ItemType.INF_LIFES => LocalizedTexts.InfiniteLives,
        _ => Unknown,
    };

    /// <summary>The name of a kind of reward; empty for kinds that are never shown.</summary>
    public static string ItemTypeName(ItemType type, Currency currency) => type switch
    {
        ItemType.GAMEPLAY_BOOSTER => LocalizedTexts.Booster,
        ItemType.GAMEPLAY_POWERUP => LocalizedTexts.Powerup,
        ItemType.CURRENCY => currency == Currency.AI_TICKETS ? LocalizedTexts.Tickets : LocalizedTexts.Currency,
        ItemType.JEWEL => LocalizedTexts.Jewelry,
        ItemType.INF_GAMEPLAY_BOOSTER => LocalizedTexts.InfiniteBooster,
        ItemType.INF_LIFES => LocalizedTexts.InfiniteLives,
        ItemType.AVATAR => LocalizedTexts.Avatar,
        ItemType.FRAME => LocalizedTexts.Frame,
        ItemType.THEME => LocalizedTexts.Theme,
        ItemType.SKYBOX => LocalizedTexts.Skybox,
        ItemType.GALLERY_SLOT => LocalizedTexts.GallerySlot,
        _ => "",
    };
}
