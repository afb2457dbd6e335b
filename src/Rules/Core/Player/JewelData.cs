namespace Starveil.Rules;

/// <summary>A jewel that the player owns: how far it is crafted and how it is customised.</summary>
public sealed class JewelData : InstanceData
{
    /// <summary>When the last crafting step completed the jewel.</summary>
    public DateTimeOffset? completionDate { get; set; }

    /// <summary>The crafting steps done, in the order they were done.</summary>
    public List<int> steps { get; set; } = [];

    /// <summary>The customised parts by part index, written in decimal.</summary>
    public OrderedDictionary<string, JewelCustomizationData>? customization { get; set; } = [];

    /// <summary>Likes received.</summary>
    public int socialPoints { get; set; }

    /// <summary>The room the jewel is shown in; null for the default one.</summary>
    public int? skyboxId { get; set; }

    public bool IsCompleted() => completionDate != null;

    /// <summary>Whether a part may wear an option; null, the default look, is always available.</summary>
    public bool IsCustomizationUnlocked(int partIdx, int? optionIdx) =>
        optionIdx is not { } option || GetJewelCustomizationData(partIdx).unlockedIdx?.Contains(option) == true;

    /// <summary>Returns the customisation of a part. If there is none, the result is an empty record that isn't stored in the jewel.</summary>
    public JewelCustomizationData GetJewelCustomizationData(int partIdx) =>
        customization?.GetValueOrDefault(partIdx.ToString()) ?? new JewelCustomizationData();

    public int GetAmountOfCustomizationsUnlocked() => customization?.Values.Sum(part => part.unlockedIdx?.Count ?? 0) ?? 0;
}

/// <summary>How one part of a jewel is customised.</summary>
public sealed class JewelCustomizationData
{
    /// <summary>The option worn now; null for the default look.</summary>
    public int? equippedIdx { get; set; }

    /// <summary>The options the player has unlocked.</summary>
    public List<int>? unlockedIdx { get; set; } = [];
}
