using SkiaSharp;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;
using Requirement = Starveil.Rules.JewelSetDef.SetCompletionData.REQUIREMENT;

namespace Starveil.Content;

/// <summary>
/// The pictures and words of whatever players can be given. Items come from the server too, so one that the game does not know yet gets the
/// default picture and no words.
/// </summary>
public sealed class GenericAssets
{
    public Dictionary<BoosterKind, ElementsData> m_Boosters { get; init; } = [];
    public Dictionary<PowerUpKind, ElementsData> m_Powerups { get; init; } = [];
    public Dictionary<Global.CURRENCY_TYPE, IPicture> m_Currencies { get; init; } = [];

    /// <summary>Heaps of coins, the smallest first.</summary>
    public IReadOnlyList<GoldImage> m_Gold { get; init; } = [];

    /// <summary>The mirror ball that is stronger for a time.</summary>
    public IPicture? m_SuperLightBallSprite { get; init; }

    public IPicture? m_DefaultRewardImage { get; init; }
    public IPicture? m_GallerySlotImage { get; init; }
    public IPicture? m_InfiniteLives { get; init; }
    public Dictionary<Requirement, IPicture> m_StarGoalSprites { get; init; } = [];

    /// <summary>Bundles of a season pass, the poorest first.</summary>
    public IReadOnlyList<IPicture> m_BattlepassBundleImages { get; init; } = [];

    public IPicture? m_DailyTasksBubbleSprite { get; init; }
    public SKColor m_DailyTasksBackgroundColor { get; init; }

    /// <summary>Null for an avatar, frame or room that does not exist, and for a currency without an icon.</summary>
    public IPicture? GetItemSprite(int id, Global.ITEM_TYPE itemType)
    {
        var content = GameUtils.DataManager;
        return itemType switch
        {
            Global.ITEM_TYPE.GAMEPLAY_BOOSTER or Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER or Global.ITEM_TYPE.GAMEPLAY_POWERUP =>
                Find(id, itemType)?.m_Image ?? m_DefaultRewardImage,
            Global.ITEM_TYPE.CURRENCY => m_Currencies.GetValueOrDefault((Global.CURRENCY_TYPE)id),
            Global.ITEM_TYPE.INF_LIFES => m_InfiniteLives,
            Global.ITEM_TYPE.AVATAR => content.GetAvatarData(id)?.m_Sprite,
            Global.ITEM_TYPE.FRAME => content.GetFrameData(id)?.m_Sprite,
            Global.ITEM_TYPE.SKYBOX => content.GetSkyboxData(id)?.m_Sprite,
            Global.ITEM_TYPE.GALLERY_SLOT => m_GallerySlotImage,
            _ => m_DefaultRewardImage,
        };
    }

    // Only boosters and power-ups have words here.
    public string GetItemName(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Name}";
    public string GetItemDescription(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Description}";
    public string GetItemAction(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Action}";

    public IPicture? GetBoosterSprite(BoosterKind kind) => GetItemSprite((int)kind, Global.ITEM_TYPE.GAMEPLAY_BOOSTER);

    public IPicture? GetStarGoalSprite(Requirement kind) => m_StarGoalSprites.GetValueOrDefault(kind) ?? m_DefaultRewardImage;

    /// <summary>The smallest heap that holds so many coins, else the largest one.</summary>
    public CaskelData<IPicture>? GetGoldImage(int amount) =>
        (m_Gold.FirstOrDefault(heap => heap.m_Amount >= amount) ?? m_Gold.LastOrDefault())?.m_Image;

    /// <summary>Beyond the last one, the last.</summary>
    public IPicture? GetBattlepassBundleImage(int index) =>
        m_BattlepassBundleImages.ElementAtOrDefault(Math.Min(index, m_BattlepassBundleImages.Count - 1));

    public (IPicture? Picture, SKColor Background) GetDailyTasksBubble() => (m_DailyTasksBubbleSprite, m_DailyTasksBackgroundColor);

    private ElementsData? Find(int id, Global.ITEM_TYPE itemType)
    {
        ElementsData? found;
        switch (itemType)
        {
            case Global.ITEM_TYPE.GAMEPLAY_BOOSTER or Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER:
                found = m_Boosters.GetValueOrDefault((BoosterKind)id);
                break;
            case Global.ITEM_TYPE.GAMEPLAY_POWERUP:
                found = m_Powerups.GetValueOrDefault((PowerUpKind)id);
                break;
            default:
                return null;
        }
        if (found == null) Log.Error($"[GenericAssets] There is no {itemType} {id}.");
        return found;
    }

    /// <summary>A booster or a power-up. The description may name it by {0}; the action tells how to use it.</summary>
    public sealed record ElementsData(IPicture? m_Image, TextReference m_Name, TextReference m_Description, TextReference m_Action);

    /// <summary>A heap of coins that stands for up to so many.</summary>
    public sealed record GoldImage(int m_Amount, CaskelData<IPicture> m_Image);
}
