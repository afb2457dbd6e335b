/*
 * Collects mistakes in the jewel sets and their jewels. CheckSets looks for repeated ids, lets
 * CheckChain follow the sets from the starting one, and passes each jewel to CheckJewel. A mistake
 * does not stop the checks: Report adds it to the shared problem list. Ids are looked up in the
 * sets that the constructor filled.
 */
namespace Starveil.Rules;

public sealed partial class ContentCheck
{
    /// <summary>The least number of looks that an option of a jewel must offer.</summary>
    private const int FewestLooks = 4;

    private void CheckSets()
    {
        CheckUnique("Jewel set", m_Content.m_JewelSets, set => set.m_Id);
        CheckUnique("Jewel", m_Content.m_JewelSets.SelectMany(set => set.m_JewelDefs), jewel => jewel.m_Id);
        CheckChain();
        foreach (var set in m_Content.m_JewelSets)
        {
            if (!m_Known[Global.ITEM_TYPE.SKYBOX].Contains(set.m_DefaultSkyboxId))
            {
                Report(set, $"Jewel set {set.m_Id}", nameof(set.m_DefaultSkyboxId), $"there is no room {set.m_DefaultSkyboxId}");
            }
            if (set.m_JewelDefs.Count == 0) Report(set, $"Jewel set {set.m_Id}", nameof(set.m_JewelDefs), "no recipe belongs to it");
            set.m_JewelDefs.ForEach(CheckJewel);
        }
    }

    /// <summary>Checks that the sets form one chain from the first to the last, without gaps or loops.</summary>
    private void CheckChain()
    {
        // DistinctBy keeps the first set of each id, since ToDictionary throws on a repeated key.
        // CheckSets has already reported the repetition.
        var sets = m_Content.m_JewelSets.DistinctBy(set => set.m_Id).ToDictionary(set => set.m_Id);
        var (id, from) = (Global.STARTING_JEWEL_SET_ID, default(JewelSetDef));
        while (id != -1)
        {
            // Taking each visited set out of the dictionary ends a loop: if 1 leads to 2 and 2
            // back to 1, the second search for 1 fails and set 2 is reported.
            if (!sets.Remove(id, out var set))
            {
                // A lookup key can't be null, so this object is passed when the very first set is
                // missing.
                Report((object?)from ?? this, from == null ? "The progression" : $"Jewel set {from.m_Id}", nameof(JewelSetDef.m_NextSetId),
                    $"set {id} is missing or comes twice");
                return;
            }
            (id, from) = (set.m_NextSetId, set);
        }
    }

    private void CheckJewel(JewelDef jewel)
    {
        string name = $"Jewel {jewel.m_Id}";
        if (!m_Purchases.Contains(jewel.m_JewelCompletionReward))
        {
            Report(jewel, name, nameof(jewel.m_JewelCompletionReward), $"there is no purchase {jewel.m_JewelCompletionReward}");
        }
        if (jewel.m_IsProgression && jewel.m_StepDefs.Count == 0)
        {
            Report(jewel, name, nameof(jewel.m_StepDefs), "a jewel of the progression needs steps");
        }
        // The level after the last is still allowed: if the last is 100, 101 passes and 102 is
        // reported. Without levels m_LastLevel is null, which makes the comparison false.
        if (jewel.m_RequiredLevel > m_LastLevel + 1)
        {
            Report(jewel, name, nameof(jewel.m_RequiredLevel), $"level {jewel.m_RequiredLevel} cannot be reached: the last one is {m_LastLevel}");
        }
        foreach (var step in jewel.m_StepDefs.Where(step => step.m_Cost < 1 || step.m_Value < 1))
        {
            Report(jewel, $"{name}, step {step.m_Id}", nameof(step.m_Cost), "a step must cost something and be worth something");
        }

        // Index counts from 0, so messages call the first option "option 0".
        foreach (var (number, option) in jewel.m_CustomizationOptionDefs.Index())
        {
            if (option.m_Customizations.Length < FewestLooks)
            {
                Report(jewel, $"{name}, option {number}", nameof(option.m_Customizations), $"players must have {FewestLooks} looks to choose from");
            }
            if (option.m_Customizations.Any(look => look.m_Cost < 1))
            {
                Report(jewel, $"{name}, option {number}", nameof(JewelDef.CustomizationDef.m_Cost), "a look of its palette has no price");
            }
        }
    }
}
