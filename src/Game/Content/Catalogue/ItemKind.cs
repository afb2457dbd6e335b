using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Content;

/// <summary>
/// How players see one kind of thing that they earn and buy: its names, its picture, and what its amount means. All screens take these from here.
/// </summary>
public sealed class ItemKind
{
    private static readonly Dictionary<BoosterKind, (string Icon, Func<string> Name, Func<string> EndlessName)> Boosters = new()
    {
        [BoosterKind.DRONE] = ("<sprite name=font_butterfly>", () => LocalizedTexts.Drones, () => LocalizedTexts.InfDrones),
        [BoosterKind.ROCKET] = ("<sprite name=font_rocket>", () => LocalizedTexts.Rockets, () => LocalizedTexts.InfRockets),
        [BoosterKind.BOMB] = ("<sprite name=font_bomb>", () => LocalizedTexts.Bombs, () => LocalizedTexts.InfBombs),
        [BoosterKind.DISCO] = ("<sprite name=font_lightBall>", () => LocalizedTexts.Discoballs, () => LocalizedTexts.InfDiscoballs),
    };

    private static readonly Dictionary<PowerUpKind, (string Icon, Func<string> Name)> PowerUps = new()
    {
        [PowerUpKind.SINGLE] = ("<sprite name=font_oneBlock>", () => LocalizedTexts.Single),
        [PowerUpKind.ROW] = ("<sprite name=font_row>", () => LocalizedTexts.Row),
        [PowerUpKind.COLUMN] = ("<sprite name=font_column>", () => LocalizedTexts.Column),
        [PowerUpKind.SHUFFLER] = ("<sprite name=font_dice>", () => LocalizedTexts.Shufflers),
        [PowerUpKind.GOLDIFIER] = ("<sprite name=font_golden>", () => LocalizedTexts.Goldifiers),
    };

    private static readonly Dictionary<Currency, (string Icon, Func<string>? Name)> Currencies = new()
    {
        [Currency.SOFT] = (TextFormatter.COIN_ICON, () => LocalizedTexts.Soft),
        [Currency.HARD] = (TextFormatter.DIAMOND_ICON, () => LocalizedTexts.CurrenciesHard),
        [Currency.TRIES] = ("<sprite name=font_icon_lives>", () => LocalizedTexts.Lives),
        [Currency.WEALTH] = (TextFormatter.WEALTH_ICON, null),
        [Currency.AI_TICKETS] = (TextFormatter.TICKET_ICON, () => LocalizedTexts.AiTickets),
        [Currency.CUSTOMIZATION] = ("<sprite name=font_magic_currency>", () => TextFormatter.Translate("REWARDS/CURRENCIES/TID_CUSTOMIZATION")),
    };

    /// <summary>By the type of the item. Types that change the account without the player seeing anything have no entry.</summary>
    public static readonly Dictionary<ItemType, ItemKind> All = new()
    {
        [ItemType.GAMEPLAY_BOOSTER] = new()
        {
            KindName = _ => LocalizedTexts.Booster,
            Name = id => Boosters.GetValueOrDefault((BoosterKind)id).Name?.Invoke(),
            Icon = id => Boosters.GetValueOrDefault((BoosterKind)id).Icon,
            Picture = (assets, id) => assets.Find(id, ItemType.GAMEPLAY_BOOSTER)?.m_Image ?? assets.m_DefaultRewardImage,
        },
        [ItemType.GAMEPLAY_POWERUP] = new()
        {
            KindName = _ => LocalizedTexts.Powerup,
            Name = id => PowerUps.GetValueOrDefault((PowerUpKind)id).Name?.Invoke(),
            Icon = id => PowerUps.GetValueOrDefault((PowerUpKind)id).Icon,
            Picture = (assets, id) => assets.Find(id, ItemType.GAMEPLAY_POWERUP)?.m_Image ?? assets.m_DefaultRewardImage,
        },
        [ItemType.CURRENCY] = new()
        {
            KindName = id => (Currency)id == Currency.AI_TICKETS ? LocalizedTexts.Tickets : LocalizedTexts.Currency,
            Name = id => Currencies.GetValueOrDefault((Currency)id).Name?.Invoke(),
            Icon = id => Currencies.GetValueOrDefault((Currency)id).Icon,
            Picture = (assets, id) => assets.m_Currencies.GetValueOrDefault((Currency)id),
            Amount = amount => TextFormatter.FormatNumber(amount),
        },
        [ItemType.JEWEL] = new()
        {
            KindName = _ => LocalizedTexts.Jewelry,
            Name = id => GameUtils.DataManager.GetJewelDataDef(id)?.m_LocalizedName.ToString(),
            // Shown until the photograph of the jewel has been loaded.
            Picture = (assets, _) => assets.m_DefaultRewardImage,
            IsUnique = true,
        },
        [ItemType.INF_GAMEPLAY_BOOSTER] = new()
        {
            KindName = _ => LocalizedTexts.InfiniteBooster,
            Name = id => Boosters.GetValueOrDefault((BoosterKind)id).EndlessName?.Invoke(),
            Icon = id => Boosters.GetValueOrDefault((BoosterKind)id).Icon,
            Picture = (assets, id) => assets.Find(id, ItemType.INF_GAMEPLAY_BOOSTER)?.m_Image ?? assets.m_DefaultRewardImage,
            AmountForEver = "∞",
        },
        [ItemType.INF_LIFES] = new()
        {
            KindName = _ => LocalizedTexts.InfiniteLives,
            Name = _ => LocalizedTexts.InfiniteLives,
            Icon = _ => "<sprite name=font_icon_lives_inf>",
            Picture = (assets, _) => assets.m_InfiniteLives,
            AmountForEver = "",
        },
        [ItemType.AVATAR] = new()
        {
            KindName = _ => LocalizedTexts.Avatar,
            Name = id => GameUtils.DataManager.GetAvatarData(id)?.m_NameTID.ToString(),
            Picture = (_, id) => GameUtils.DataManager.GetAvatarData(id)?.m_Sprite,
            Reward = (picture, _) => picture == null ? null
                : new PaintedPicture((canvas, area) => canvas.Portrait(picture, GameUtils.DataManager.GetFrameData(0)?.m_Sprite, area)),
            IsUnique = true,
            IsListedByName = true,
        },
        [ItemType.FRAME] = new()
        {
            KindName = _ => LocalizedTexts.Frame,
            Name = _ => LocalizedTexts.Frame,
            Picture = (_, id) => GameUtils.DataManager.GetFrameData(id)?.m_Sprite,
            Reward = (picture, _) => picture == null ? null
                : new PaintedPicture((canvas, area) => canvas.Portrait(GameUtils.DataManager.GetAvatarData(0)?.m_Sprite, picture, area)),
            IsUnique = true,
        },
        [ItemType.THEME] = new()
        {
            KindName = _ => LocalizedTexts.Theme,
            Name = id => TextFormatter.Translate($"THEMES/TID_THEME_{id}"),
            Picture = (assets, _) => assets.m_DefaultRewardImage,
            Reward = (picture, id) => GameUtils.DataManager.GetThemeData(id) is not { } theme ? picture
                : new PaintedPicture((canvas, area) => canvas.ThemeSwatch(theme.m_Color, theme.m_Accent, area)),
            IsUnique = true,
        },
        [ItemType.SKYBOX] = new()
        {
            KindName = _ => LocalizedTexts.Skybox,
            Name = id => GameUtils.DataManager.GetSkyboxData(id)?.m_NameTID.ToString(),
            Picture = (_, id) => GameUtils.DataManager.GetSkyboxData(id)?.m_Sprite,
            IsUnique = true,
            IsListedByName = true,
        },
        [ItemType.GALLERY_SLOT] = new()
        {
            KindName = _ => LocalizedTexts.GallerySlot,
            Name = _ => LocalizedTexts.GallerySlot,
            Picture = (assets, _) => assets.m_GallerySlotImage,
            HasTag = false,
        },
    };

    /// <summary>What things of this kind are called together, by the id of one of them.</summary>
    public required Func<int, string> KindName { get; init; }

    /// <summary>What a single thing is called, by its id; null if it is unknown.</summary>
    public required Func<int, string?> Name { get; init; }

    /// <summary>The picture of a single thing, by its id; null if there is none.</summary>
    public required Func<GenericAssets, int, IPicture?> Picture { get; init; }

    /// <summary>The picture as a reward, if that differs, such as a portrait in its frame. Gets the plain picture and the id.</summary>
    public Func<IPicture?, int, IPicture?> Reward { get; private init; } = (picture, _) => picture;

    /// <summary>The icon of a single thing in texts, by its id; null if its name is written instead.</summary>
    public Func<int, string?> Icon { get; private init; } = _ => null;

    public Func<int, string> Amount { get; private init; } = amount => $"x{amount:N0}";

    /// <summary>The text in place of the amount if no time limit is shown. Null if the amount is not a time in minutes.</summary>
    public string? AmountForEver { get; private init; }

    /// <summary>Whether a player can only have one. Such things are marked as new instead of being counted.</summary>
    public bool IsUnique { get; private init; }

    /// <summary>Whether lists of rewards name the thing below its picture.</summary>
    public bool IsListedByName { get; private init; }

    /// <summary>Whether a tag on the picture says how many there are.</summary>
    public bool HasTag { get; private init; } = true;

    public bool IsEndless => AmountForEver != null;

    /// <summary>Null for types that players never see.</summary>
    public static ItemKind? Find(ItemType type) => All.GetValueOrDefault(type);

    /// <summary>Null for currencies without an icon.</summary>
    public static string? IconOf(Currency currency) => Currencies.GetValueOrDefault(currency).Icon;
}
