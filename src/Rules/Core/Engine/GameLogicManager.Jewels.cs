using System.Diagnostics.CodeAnalysis;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Rules;

/// <summary>
/// Jewels: what they are worth, in which order they are crafted, and how they are crafted, customised and given a room.
/// </summary>
public sealed partial class GameLogicManager
{
    /// <summary>The definition and the player's own jewel behind an asset id; either may be missing.</summary>
    public (JewelDef? def, JewelData? data) GetJewelData(AssetId assetId) => (GetJewelDef(assetId.defId), Player.GetJewelData(assetId));

    public JewelSetDef? GetJewelSetDef(int id) => m_LoadedJewelSets.Find(set => set.m_Id == id);

    public static bool IsJewelCompleted(JewelDef jewelDef, JewelData jewelData) => jewelData.steps.Count == jewelDef.m_StepDefs.Count;

    /// <summary>What a jewel is worth now; 0 for one that is unknown or not owned.</summary>
    public int GetJewelCurrentValue(AssetId assetId) =>
        GetJewelData(assetId) is ({ } def, { } data) ? GetJewelCurrentValue(def, data) : 0;

    /// <summary>A jewel's base value with its finished steps, unlocked customisations and likes.</summary>
    public static int GetJewelCurrentValue(JewelDef jewelDef, JewelData jewelData)
    {
        int value = jewelDef.m_BaseValue + (int)(jewelData.socialPoints * Global.SOCIAL_POINTS_VALUE_MULTIPLIER);
        foreach (var step in jewelDef.m_StepDefs) value += jewelData.steps.Contains(step.m_Id) ? step.m_Value : 0;

        // Content may since have lost parts or choices that the player once unlocked.
        foreach (var (key, part) in jewelData.customization ?? [])
        {
            if (int.TryParse(key, out int index) && jewelDef.m_CustomizationOptionDefs.ElementAtOrDefault(index) is { } option)
            {
                value += part.unlockedIdx?.Sum(choice => option.m_Customizations.ElementAtOrDefault(choice)?.m_Value ?? 0) ?? 0;
            }
        }

        return value;
    }

    /// <summary>Whether an avatar, frame, theme or room is open to the player.</summary>
    public bool IsVisualElementUnlocked(VisualType type, int id) =>
        GetVisualElementDef(type, id)?.m_UnlockType == Global.UNLOCK_TYPE.ALWAYS
        || Player.m_UnlockedVisualElements.Exists(element => element.m_Type == type && element.m_Id == id);

    /// <summary>The first jewel of the progression that the player doesn't own yet; null when all are owned.</summary>
    public JewelDef? GetNextExpectedJewel()
    {
        var owned = OwnedJewelIds();
        return ProgressionJewels().FirstOrDefault(def => !owned.Contains(def.m_Id));
    }

    /// <summary>The jewel just before the next expected one.</summary>
    public JewelData? GetNextExpectedJewelPrevious()
    {
        var owned = OwnedJewelIds();
        var last = ProgressionJewels().TakeWhile(def => owned.Contains(def.m_Id)).LastOrDefault();
        return last == null ? null : Player.GetProgressionJewel(last.m_Id);
    }

    /// <summary>The player's level from which the next jewel is offered; -1 when there is none.</summary>
    public int LevelRequiredForNextJewel() => GetNextExpectedJewel()?.m_RequiredLevel ?? -1;

    /// <summary>Whether the current jewel is finished and there is another one after it.</summary>
    public bool CanUnlockNextJewel() => GetProgressionJewel() is ({ } def, { } data) && IsJewelCompleted(def, data) && NextJewelAvailable();

    /// <summary>Puts the next jewel of the progression on the bench.</summary>
    public bool ProgressionJewelMoveToNext()
    {
        if (!CanUnlockNextJewel() || GetNextExpectedJewel() is not { } next) return false;

        Player.m_CurrentJewel = Player.AddNewJewel(next.m_Id, next.m_BaseValue).GetAssetId();
        JournalAndSave(Kind.JEWELS_NEXT);
        return true;
    }

    public bool CurrentProgressionJewelSetIsLast() => CurrentJewelSet()?.m_NextSetId == NoNextSet;

    public bool ProgressionJewelIsLastInSet() =>
        CurrentJewelSet() is { } set && set.m_JewelDefs[^1].m_Id == Player.m_CurrentJewel!.defId;

    /// <summary>Pays for a crafting step; the last one completes the jewel and, in the progression, brings its reward.</summary>
    public bool JewelTryCompleteStep(
        AssetId assetId,
        int stepId,
        [NotNullWhen(true)] out JewelDef? jewelDef,
        [NotNullWhen(true)] out JewelData? jewelData,
        [NotNullWhen(true)] out JewelDef.JewelStepDef? stepDef,
        out PurchaseDef? completeReward,
        out int previousJewelValue,
        out int currentJewelValue)
    {
        (jewelDef, jewelData) = GetJewelData(assetId);
        stepDef = jewelDef?.m_StepDefs.Find(step => step.m_Id == stepId);
        completeReward = null;
        previousJewelValue = currentJewelValue = 0;
        if (jewelDef == null || jewelData == null || stepDef == null || GetPurchaseDef(jewelDef.m_JewelCompletionReward) is not { } reward)
        {
            return false;
        }

        previousJewelValue = GetJewelCurrentValue(jewelDef, jewelData);
        currentJewelValue = previousJewelValue + stepDef.m_Value;
        if (!Player.CompleteJewelStep(jewelDef, jewelData, stepId, stepDef.m_Cost, stepDef.m_Value)) return false;

        if (IsJewelCompleted(jewelDef, jewelData))
        {
            if (jewelDef.m_IsProgression)
            {
                Player.m_Stats.m_Jewels++;
                completeReward = reward;
                ProcessPurchase(reward);
            }

            jewelData.completionDate = Player.GetCurrentTimeOffset();
        }

        JournalJewelAndSave(assetId, Kind.JEWELS_UPGRADE, $"{stepId}");
        return true;
    }

    /// <summary>
    /// Changes the looks of a finished jewel. There is one choice for each part; null is its default look. Choices that aren't unlocked yet are
    /// bought, either all or none.
    /// </summary>
    public bool JewelTryEquipCustomization(
        AssetId assetId,
        Dictionary<int, int?> customizationEquipments,
        [NotNullWhen(true)] out JewelDef? jewelDef,
        [NotNullWhen(true)] out JewelData? jewelData,
        out Dictionary<int, int> customizationsUnlocked,
        out int cost,
        out int previousJewelValue,
        out int currentJewelValue)
    {
        (jewelDef, jewelData) = GetJewelData(assetId);
        customizationsUnlocked = [];
        cost = previousJewelValue = currentJewelValue = 0;
        if (jewelDef is not { m_CustomizationOptionDefs.Count: > 0 } || jewelData == null || !IsJewelCompleted(jewelDef, jewelData))
        {
            return false;
        }

        int valueGained = 0, unlockValue = 0, unlocksNeeded = 0;
        foreach (var (part, choice) in customizationEquipments)
        {
            if (jewelDef.m_CustomizationOptionDefs.ElementAtOrDefault(part) is not { } option) return false;

            if (choice is not { } wanted) continue;

            if (option.m_Customizations.ElementAtOrDefault(wanted) is not { } customization) return false;

            if (!jewelData.IsCustomizationUnlocked(part, wanted))
            {
                customizationsUnlocked.Add(part, wanted);
                cost += customization.m_Cost;
                valueGained += customization.m_Value;
                unlockValue = Math.Max(unlockValue, customization.m_UnlockValue);
                unlocksNeeded = Math.Max(unlocksNeeded, customization.m_UnlocksNeeded);
            }
        }

        if (!JewelDef.CustomizationDef.MeetRequirementValue(Player, unlockValue)
            || !JewelDef.CustomizationDef.MeetCustomizationsRequirement(jewelData, unlocksNeeded)
            || !Player.SubstractCustomizationCurrency(cost))
        {
            return false;
        }

        CheckQuestsCustomization(customizationsUnlocked.Count);
        previousJewelValue = GetJewelCurrentValue(jewelDef, jewelData);
        currentJewelValue = previousJewelValue + valueGained;
        foreach (var (part, choice) in customizationEquipments)
        {
            if (customizationsUnlocked.TryGetValue(part, out int unlocked))
            {
                int value = jewelDef.m_CustomizationOptionDefs[part].m_Customizations[unlocked].m_Value;
                Player.UnlockJewelCustomization(jewelData, part, unlocked, value);
                Player.m_Stats.m_JewelCustomizations++;
            }
            else
            {
                Player.EquipJewelCustomization(jewelData, part, choice);
            }
        }

        JournalJewelAndSave(assetId, Kind.JEWELS_CUSTOMIZATION_EQUIP, Serialize(customizationEquipments));
        return true;
    }

    /// <summary>Shows a finished jewel in another room. A room that belongs to one set takes only that set's jewels.</summary>
    public bool JewelTryEquipRoomCustomization(
        AssetId assetId,
        int skyboxId,
        [NotNullWhen(true)] out JewelDef? jewelDef,
        [NotNullWhen(true)] out JewelData? jewelData)
    {
        (jewelDef, jewelData) = GetJewelData(assetId);
        if (jewelDef == null || jewelData == null || !IsJewelCompleted(jewelDef, jewelData)
            || !m_LoadedSkyboxes.TryGetValue(skyboxId, out var room)
            || !IsVisualElementUnlocked(VisualType.SKYBOX, skyboxId)
            || (room.m_SetEspecific && GetJewelSetDef(jewelDef.m_SetId)?.m_DefaultSkyboxId != skyboxId))
        {
            return false;
        }

        jewelData.skyboxId = skyboxId;
        JournalJewelAndSave(assetId, Kind.JEWELS_ROOM_CUSTOMIZATION_EQUIP, $"{skyboxId}");
        return true;
    }

    /// <summary>Adds a jewel that the server has granted, with its state; false if the player already has it.</summary>
    public bool ReceiveJewel(JewelData jewel)
    {
        Gaps.Fill(jewel);
        if (Player.GetJewelData(jewel.GetAssetId()) != null) return false;

        Player.m_Jewels.Add(jewel);
        Player.m_CollectionValue += GetJewelCurrentValue(jewel.GetAssetId());
        return true;
    }

    /// <summary>Removes a jewel from the player's collection and favourites, because the server has reported that it is gone.</summary>
    public JewelData? RemoveJewel(AssetId assetId)
    {
        var (def, data) = GetJewelData(assetId);
        if (data != null)
        {
            Player.m_CollectionValue -= def == null ? 0 : GetJewelCurrentValue(def, data);
            Player.m_Jewels.Remove(data);
        }

        int favourite = Player.m_FavouriteJewels.FindIndex(id => id == assetId);
        if (favourite >= 0) Player.m_FavouriteJewels.RemoveAt(favourite);

        return data;
    }

    // The jewels in crafting order, from the first set along the chain. It ends with the last set or with one that isn't registered.
    private IEnumerable<JewelDef> ProgressionJewels()
    {
        for (var set = GetJewelSetDef(Global.STARTING_JEWEL_SET_ID); set != null; set = GetJewelSetDef(set.m_NextSetId))
        {
            foreach (var def in set.m_JewelDefs) yield return def;
        }
    }

    private HashSet<int> OwnedJewelIds() => [.. Player.m_Jewels.Where(jewel => !jewel.IsCollectible()).Select(jewel => jewel.defId)];

    private JewelSetDef? CurrentJewelSet() => GetProgressionJewel() is ({ } def, _) ? GetJewelSetDef(def.m_SetId) : null;

    // The server keeps the state of collectibles itself, so what is done to one isn't journaled.
    private void JournalJewelAndSave(AssetId assetId, Kind kind, string parameter)
    {
        if (!assetId.collectible) Journal(kind, Serialize(assetId), parameter);

        Save();
    }
}
