/*
 * Tests how jewels that a player owns are identified, compared and customised. GetAssetId gives
 * the identity as definition, id and kind, and IsEqual compares by the same three, for a jewel as
 * well as for an AssetId. The last test covers the queries on customisations, which must leave the
 * jewel as it was.
 */
namespace Starveil.Rules.Tests;

public class OwnedInstanceTests
{
    private static readonly JewelData Plain = new() { defId = 7, instanceId = "2" };
    private static readonly JewelData Minted = new() { defId = 7, instanceId = "2", collectibleData = new() { id = "abc" } };

    [Fact]
    public void AMintedJewelIsIdentifiedByItsMarketplaceId()
    {
        Assert.True(Plain.GetAssetId() == new AssetId { defId = 7, id = "2" });
        Assert.True(Minted.GetAssetId() == new AssetId { defId = 7, id = "abc", collectible = true });
    }

    [Fact]
    public void InstancesAreEqualIfDefinitionKindAndIdMatch()
    {
        Assert.True(Plain.IsEqual(new JewelData { defId = 7, instanceId = "2" }));
        // The instance ids 2 and 5 differ, but for a minted jewel the marketplace id counts
        // instead.
        Assert.True(Minted.IsEqual(new JewelData { defId = 7, instanceId = "5", collectibleData = new() { id = "abc" } }));
        Assert.False(Plain.IsEqual(new JewelData { defId = 8, instanceId = "2" }));
        // The id is "2" on both sides, but one is a marketplace id and the other an instance id,
        // so the kind keeps them apart.
        Assert.False(Plain.IsEqual(new JewelData { defId = 7, collectibleData = new() { id = "2" } }));
        Assert.False(Plain.IsEqual(new AssetId { defId = 7, id = "2", collectible = true }));
        Assert.False(Plain.IsEqual((AssetId?)null));
        Assert.True((AssetId?)null == null && Plain.GetAssetId() != null);
    }

    [Fact]
    public void QueryingAnUncustomisedPartDoesNotChangeTheJewel()
    {
        var jewel = new JewelData
        {
            customization = new()
            {
                ["0"] = new() { unlockedIdx = [1, 2] },
                ["3"] = new() { unlockedIdx = [0] },
                ["4"] = new() { unlockedIdx = null },
            },
        };

        // Part 1 has no entry, so the result is an empty one that must not be added to the
        // dictionary.
        Assert.Null(jewel.GetJewelCustomizationData(1).equippedIdx);

        Assert.Equal(3, jewel.customization.Count);
        // The parts have 2, 1 and 0 unlocked looks; a null list counts as none.
        Assert.Equal(3, jewel.GetAmountOfCustomizationsUnlocked());
        // Look 2 is unlocked for part 0 but not for part 1, which has no entry. A null look counts
        // as unlocked even there.
        var unlocked = new[] { (0, (int?)2), (1, 2), (1, null) }.Select(look => jewel.IsCustomizationUnlocked(look.Item1, look.Item2));
        Assert.Equal([true, false, true], unlocked);
        Assert.Equal(0, new JewelData { customization = null }.GetAmountOfCustomizationsUnlocked());
    }
}
