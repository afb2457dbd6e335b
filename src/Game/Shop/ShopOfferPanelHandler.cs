using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Shop;

/// <summary>The items of one kind in an offer, with their amount or duration below.</summary>
public sealed class ShopOfferPanelHandler : Element
{
    private readonly Row m_Rewards = new() { Justify = Justify.CENTER };
    private readonly Label m_Text = new() { Flow = new TextFlow { Wraps = false } };

    public ShopOfferPanelHandler(TextStyle style, SKColor color)
    {
        (m_Text.Style, m_Text.Color) = (style, color);
        Children = [new Column { Gap = 4, Children = [m_Rewards, m_Text] }];
    }

    /// <summary>Whether several items are placed a little above and below each other, to save width.</summary>
    public bool IsScattered { get; init; }

    public TextFinish? Finish { get => m_Text.Finish; init => m_Text.Finish = value; }

    /// <summary>Groups the items of an offer by kind, with coins first. Each currency is its own kind.</summary>
    public static List<List<Item>> Group(IEnumerable<Item> items) =>
        [.. items.GroupBy(PlaceOf).OrderBy(kind => kind.Key).Select(kind => kind.ToList())];

    /// <summary>Returns the amounts or durations of the items, or just one if they are all the same.</summary>
    public static string AmountOf(IReadOnlyList<Item> items)
    {
        var amounts = items.Select(item => TextFormatter.FormatItemAmount(item.m_ItemType, item.m_Amount, forEver: false)).ToList();
        return amounts.Distinct().Count() == 1 ? amounts[0] : string.Join("  ", amounts);
    }

    /// <param name="size">The size of a single item. Several items are smaller.</param>
    public void Setup(IReadOnlyList<Item> items, float size)
    {
        m_Rewards.Height = size;
        size *= items.Count switch { 1 => 1, 2 => 0.86f, _ => 0.74f };
        m_Rewards.DestroyChildren();
        m_Rewards.Gap = IsScattered && items.Count > 1 ? -size * 0.12f : 0;
        foreach (var (i, item) in items.Index())
        {
            var reward = m_Rewards.Add(new RewardHandler(size) { HasTag = false, AlignY = Align.CENTER });
            if (IsScattered && items.Count > 1) reward.Position = new Vector2(0, (i % 2 == 0 ? 0.2f : -0.2f) * size);
            reward.Setup(item);
        }
        m_Text.Text = AmountOf(items);
    }

    private static int PlaceOf(Item item) => item.m_ItemType switch
    {
        ItemType.CURRENCY => (Currency)item.m_ItemId switch
        {
            Currency.SOFT => 0,
            Currency.AI_TICKETS => 1,
            Currency.HARD => 2,
            Currency.CUSTOMIZATION => 3,
            _ => 4,
        },
        ItemType.GAMEPLAY_BOOSTER => 5,
        ItemType.INF_GAMEPLAY_BOOSTER => 6,
        ItemType.GAMEPLAY_POWERUP => 7,
        ItemType.INF_LIFES => 8,
        _ => 100 + (int)item.m_ItemType,
    };
}
