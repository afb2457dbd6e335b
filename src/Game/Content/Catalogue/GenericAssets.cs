using SkiaSharp;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;
using Requirement = Starveil.Rules.JewelSetDef.SetCompletionData.REQUIREMENT;

namespace Starveil.Content;

/// <summary>
/// The pictures and words for whatever players can get. The server may send items that this version does not know; they have the default picture and
/// no words.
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

    /// <summary>Bundles of a season pass, the least valuable first.</summary>
    public IReadOnlyList<IPicture> m_BattlepassBundleImages { get; init; } = [];

    public IPicture? m_DailyTasksBubbleSprite { get; init; }
    public SKColor m_DailyTasksBackgroundColor { get; init; }

    /// <summary>The picture of an item. Null for an avatar, frame or room that does not exist, and for a currency without an icon.</summary>
    public IPicture? GetItemSprite(int id, Global.ITEM_TYPE itemType) =>
        ItemKind.Find(itemType) is { } kind ? kind.Picture(this, id) : m_DefaultRewardImage;

    // Only boosters and power-ups have words here.
    public string GetItemName(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Name}";
    public string GetItemDescription(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Description}";
    public string GetItemAction(int id, Global.ITEM_TYPE itemType) => $"{Find(id, itemType)?.m_Action}";

    public IPicture? GetBoosterSprite(BoosterKind kind) => GetItemSprite((int)kind, Global.ITEM_TYPE.GAMEPLAY_BOOSTER);

    public IPicture? GetStarGoalSprite(Requirement kind) => m_StarGoalSprites.GetValueOrDefault(kind) ?? m_DefaultRewardImage;

    /// <summary>The smallest heap that holds this many coins, or else the largest one.</summary>
    public CaskelData<IPicture>? GetGoldImage(int amount) =>
        (m_Gold.FirstOrDefault(heap => heap.m_Amount >= amount) ?? m_Gold.LastOrDefault())?.m_Image;

    /// <summary>The picture of a bundle. An index beyond the last bundle returns the last one.</summary>
    public IPicture? GetBattlepassBundleImage(int index) =>
        m_BattlepassBundleImages.ElementAtOrDefault(Math.Min(index, m_BattlepassBundleImages.Count - 1));

    public (IPicture? Picture, SKColor Background) GetDailyTasksBubble() => (m_DailyTasksBubbleSprite, m_DailyTasksBackgroundColor);

    /// <summary>A booster or a power-up. Unknown ones are reported.</summary>
    internal ElementsData? Find(int id, Global.ITEM_TYPE itemType)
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

    /// <summary>A booster or a power-up. {0} in the description stands for its name. The action says how to use it.</summary>
    public sealed record ElementsData(IPicture? m_Image, TextReference m_Name, TextReference m_Description, TextReference m_Action);

    /// <summary>A heap of coins that stands for amounts up to this one.</summary>
    public sealed record GoldImage(int m_Amount, CaskelData<IPicture> m_Image);
}
