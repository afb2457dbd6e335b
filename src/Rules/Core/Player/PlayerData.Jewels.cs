namespace Starveil.Rules;

/// <summary>The player's own jewels: getting them, crafting them and dressing them up.</summary>
public sealed partial class PlayerData
{
    /// <summary>Adds a jewel with nothing crafted yet; its base value counts towards the collection.</summary>
    public JewelData AddNewJewel(int jewelId, int jewelBaseValue)
    {
        var jewel = new JewelData { defId = jewelId };
        AddJewel(jewel);
        m_CollectionValue += jewelBaseValue;
        return jewel;
    }

    /// <summary>Takes a jewel into the collection under the first instance id that is free for its definition.</summary>
    public void AddJewel(JewelData jewel)
    {
        // A set, because a manipulated document can contain thousands of jewels.
        var taken = m_Jewels.Where(owned => !owned.IsCollectible() && owned.defId == jewel.defId).Select(owned => owned.instanceId).ToHashSet();
        int instance = 1;
        while (taken.Contains($"{instance}")) instance++;

        jewel.instanceId = $"{instance}";
        m_Jewels.Add(jewel);
    }

    /// <summary>Pays for a crafting step and records it; false if it was already done or the player can't afford it.</summary>
    public bool CompleteJewelStep(JewelDef jewelDef, JewelData jewelData, int taskId, int cost, int value)
    {
        if (m_RealHardCurrency < cost || jewelData.steps.Contains(taskId)) return false;

        jewelData.steps.Add(taskId);
        m_CollectionValue += value;
        m_HardCurrency -= cost;
        return true;
    }

    /// <summary>Unlocks an option of a jewel's part and puts it on.</summary>
    public void UnlockJewelCustomization(JewelData jewelData, int partIdx, int customizationIdx, int value)
    {
        var part = CustomizationOf(jewelData, partIdx);
        part.equippedIdx = customizationIdx;
        part.unlockedIdx ??= [];
        if (!part.unlockedIdx.Contains(customizationIdx)) part.unlockedIdx.Add(customizationIdx);

        m_CollectionValue += value;
    }

    /// <summary>Puts an option on a jewel's part; null goes back to the part's own look.</summary>
    public void EquipJewelCustomization(JewelData jewelData, int partIdx, int? customizationIdx) =>
        CustomizationOf(jewelData, partIdx).equippedIdx = customizationIdx;

    public bool HasCustomizationsUnlocked() => m_Jewels.Any(jewel => jewel.GetAmountOfCustomizationsUnlocked() > 0);

    /// <summary>The completed jewels; with <paramref name="forceOneJewel"/> the first jewel stands in when there are none.</summary>
    public List<JewelData> GetFinishedJewels(bool forceOneJewel, bool addCollectibles)
    {
        List<JewelData> finished = [.. m_Jewels.Where(jewel => jewel.IsCompleted() && (addCollectibles || !jewel.IsCollectible()))];
        if (finished.Count == 0 && forceOneJewel && m_Jewels.Count > 0) finished.Add(m_Jewels[0]);

        return finished;
    }

    /// <summary>Whether the gallery is open: the player has finished the very first jewel of the game.</summary>
    public bool HasOpenGallery() => GetFinishedJewels(forceOneJewel: false, addCollectibles: false).Any(jewel => jewel.defId == 0);

    public JewelData? GetJewelData(AssetId? assetId) => m_Jewels.Find(jewel => jewel.IsEqual(assetId));

    public JewelData? GetProgressionJewel(int defId) => m_Jewels.Find(jewel => jewel.defId == defId && !jewel.IsCollectible());

    public int GetSetProgressionStars(int setId) => m_SetProgressionStars.GetValueOrDefault($"{setId}");

    private static JewelCustomizationData CustomizationOf(JewelData jewelData, int partIdx)
    {
        jewelData.customization ??= [];
        string key = $"{partIdx}";
        if (!jewelData.customization.TryGetValue(key, out var part)) jewelData.customization[key] = part = new JewelCustomizationData();

        return part;
    }
}
