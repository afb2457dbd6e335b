namespace Starveil.Rules;

/// <summary>What the screens ask about the player's jewels and sets.</summary>
public sealed partial class GameLogicManager
{
    public List<JewelData> GetOwnedJewelsFromSet(int setId, bool onlyCompleted) =>
        Player.m_Jewels.FindAll(jewel => GetJewelDef(jewel.defId)?.m_SetId == setId && (!onlyCompleted || jewel.IsCompleted()));

    /// <summary>The jewel on the bench, with its definition.</summary>
    public (JewelDef? def, JewelData? data) GetProgressionJewel() =>
        Player.m_CurrentJewel is { } current && GetJewelData(current) is ({ } def, var data) ? (def, data) : (null, null);

    /// <summary>Returns the finished steps: the document's own list, not a copy.</summary>
    public List<int>? GetJewelCompletedStepIds(AssetId assetId) => Player.GetJewelData(assetId)?.steps;

    /// <summary>The steps that can be worked on now.</summary>
    public List<int> GetJewelAvailableStepIds(AssetId assetId) => [.. AvailableSteps(assetId).Select(step => step.m_Id)];

    public bool JewelHasMoreSteps(AssetId assetId) => GetJewelData(assetId) is ({ } def, { } data) && !IsJewelCompleted(def, data);

    /// <summary>The price of the first step that can be worked on now; 0 when there is none.</summary>
    public int GetJewelUpgradeCost(AssetId assetId) => AvailableSteps(assetId).FirstOrDefault()?.m_Cost ?? 0;

    /// <summary>Whether every step that must come first is done.</summary>
    public static bool JewelHasStepDependencies(JewelDef.JewelStepDef step, JewelData jewelData) =>
        step.m_Deps.TrueForAll(jewelData.steps.Contains);

    /// <summary>Whether the player can afford a step that can be worked on now.</summary>
    public bool JewelCanBeUpgraded(AssetId assetId) => AvailableSteps(assetId).Any(step => step.m_Cost <= Player.m_RealHardCurrency);

    /// <summary>The set and id of the next jewel of the progression, or -1 for both.</summary>
    public (int setId, int jewelId) GetNextSetAndJewelIDs() => GetNextExpectedJewel() is { } next ? (next.m_SetId, next.m_Id) : (-1, -1);

    public bool NextJewelAvailable() => GetNextExpectedJewel() != null;

    /// <summary>Whether a jewel may be turned into a collectible: one of the player's own that doesn't belong to the progression.</summary>
    public static bool CanBeMinted(
        PlayerData playerData,
        AssetId jewelAsset,
        IReadOnlyDictionary<int, JewelDef> jewelDatabase,
        List<JewelSetDef> jewelSetDatabase) =>
        !jewelAsset.collectible && playerData.GetJewelData(jewelAsset) != null
        && jewelDatabase.TryGetValue(jewelAsset.defId, out var def) && !def.m_IsProgression
        && jewelSetDatabase.Exists(set => set.m_Id == def.m_SetId);

    /// <summary>Whether the set's next star is earned.</summary>
    public bool CanClaimSetProgression(JewelSetDef setDef) => NextStar(setDef) is { } star && IsStarEarned(setDef, star);

    public bool CanClaimAnySetProgression() => m_LoadedJewelSets.Exists(CanClaimSetProgression);

    /// <summary>Returns the player's progress towards a star's requirement. Only finished jewels count.</summary>
    public int GetStarProgress(JewelSetDef setDef, JewelSetDef.SetCompletionData.REQUIREMENT requirement)
    {
        var jewels = GetOwnedJewelsFromSet(setDef.m_Id, onlyCompleted: true);
        var values = jewels.Select(jewel => GetJewelCurrentValue(GetJewelDef(jewel.defId)!, jewel));
        return requirement switch
        {
            JewelSetDef.SetCompletionData.REQUIREMENT.JEWELS_COMPLETED => jewels.Count,
            JewelSetDef.SetCompletionData.REQUIREMENT.JEWEL_WEALTH => values.DefaultIfEmpty().Max(),
            JewelSetDef.SetCompletionData.REQUIREMENT.TOTAL_WEALTH => values.Sum(),
            JewelSetDef.SetCompletionData.REQUIREMENT.UNLOCK_CUSTOMIZATIONS => jewels.Sum(jewel => jewel.GetAmountOfCustomizationsUnlocked()),
            _ => int.MaxValue,
        };
    }

    private IEnumerable<JewelDef.JewelStepDef> AvailableSteps(AssetId assetId) => GetJewelData(assetId) is ({ } def, { } data)
        ? def.m_StepDefs.Where(step => !data.steps.Contains(step.m_Id) && JewelHasStepDependencies(step, data))
        : [];

    // A set may have lost stars since the player claimed them, so more can be claimed than there are.
    private JewelSetDef.SetCompletionData? NextStar(JewelSetDef setDef)
    {
        int claimed = Player.GetSetProgressionStars(setDef.m_Id);
        return claimed < setDef.m_SetCompletionData.Count ? setDef.m_SetCompletionData[claimed] : null;
    }

    private bool IsStarEarned(JewelSetDef setDef, JewelSetDef.SetCompletionData star) =>
        GetStarProgress(setDef, star.m_RequirementType) >= star.m_RequirementAmount;
}
