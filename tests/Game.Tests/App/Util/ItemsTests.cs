/*
 * Checks how rewards are merged for display and how points fill a segmented progress bar.
 */
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.App.Util;

public sealed class ItemsTests
{
    [Fact]
    public void RewardsAreMergedByItemAndSortedByType()
    {
        Item[] items =
        [
            new(ItemType.SKYBOX, 1, 1), new(ItemType.JEWEL, 7, 1), new(ItemType.INF_LIFES, 0, 30), new(ItemType.CURRENCY, 1, 100),
            new(ItemType.AVATAR, 9, 1), new(ItemType.GAMEPLAY_BOOSTER, 5, 1), new(ItemType.JEWEL, 3, 1), new(ItemType.GAMEPLAY_POWERUP, 3, 1),
            new(ItemType.CURRENCY, 1, 50), new(ItemType.INF_GAMEPLAY_BOOSTER, 2, 15), new(ItemType.GAMEPLAY_BOOSTER, 2, 1),
        ];
        // Entries with the same type and id are added up, here 100 + 50 = 150 of currency. Types
        // follow a fixed display order, and ids rise within a type.
        Assert.Equal(
            [
                "GAMEPLAY_POWERUP 3 x1", "CURRENCY 1 x150", "GAMEPLAY_BOOSTER 2 x1", "GAMEPLAY_BOOSTER 5 x1", "INF_GAMEPLAY_BOOSTER 2 x15",
                "INF_LIFES 0 x30", "JEWEL 3 x1", "JEWEL 7 x1", "AVATAR 9 x1", "SKYBOX 1 x1",
            ],
            GameUtils.MergeItems(items).Select(item => $"{item.m_ItemType} {item.m_ItemId} x{item.m_Amount}"));
        // The input item still has 100, so the sum was not written into the caller's item.
        Assert.Equal(100, items[3].m_Amount);
    }

    /// <summary>
    /// The array holds the length of each segment, not running totals, so the bar is full at 10 +
    /// 60 = 70. For 40 points the first half is full and 30 of 60 fill half of the second: 0.5 +
    /// 0.25 = 0.75. More points stay at 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 0.25)]
    [InlineData(10, 0.5)]
    [InlineData(40, 0.75)]
    [InlineData(70, 1)]
    [InlineData(900, 1)]
    public void ProgressBarSegmentsAreEquallyWide(int points, float filled) => Assert.Equal(filled, GameUtils.SegmentedProgress(points, [10, 60]));
}
